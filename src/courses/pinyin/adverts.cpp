/*
 * Fetches, stores and shows pictures that the servers choose. GetSplashAd writes the advert's URLs
 * to the preferences and its picture to a folder; AdvertPicture later reads both from there, so
 * showing it needs no connection. CanvasPopupUI downloads a missing picture before it opens the
 * dialog, and MainGift does its own loading into a separate folder.
 */
#include "courses/pinyin/adverts.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/json_data_converter.h"
#include "base/kept_picture.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/system/device.h"
#include "net/api.h"
#include "shell/spell_scenes.h"

SC_CLASS(AdvertPicture, Component, picture, textTime, OnClickAd, Close)
SC_CLASS(CanvasPopupUI, Component)
SC_CLASS(MainGift, Component, gift, imgGift, loading, loadingImage, path, GetFileName, OnClickClose)

namespace {

using Keys = SpellPreferenceNames;

}  // namespace

// ---------- Pictures

void SplashAdInfo::JsonMap(const Json& reply) {
    Image = JsonDataConverter::GetString(reply, "image");
    Link = JsonDataConverter::GetString(reply, "link");
}

// Ends in a slash, because file names are appended directly.
std::string AdService::GetSavePath() { return PathHelperSpell::GetSaveDirectory() + "Ad/"; }
std::string AdService::GetFileName(const std::string& url) { return PictureFileName(url); }
bool AdService::ExistsAdImage(const std::string& url) { return !url.empty() && FileExists(GetSavePath() + GetFileName(url)); }
// Failure isn't reported: callers find out by asking ExistsAdImage afterwards.
Task<> AdService::DownloadAdImage(std::string url) {
    (void)MakeFolders(GetSavePath());
    (void)co_await LoadPicture(url, GetSavePath() + GetFileName(url));
}

Task<> AdService::GetSplashAd() {
    HttpFields query{{"device", ApplicationUtilSpell::GetDevice()}, {"platform", "android"}};
    auto reply = co_await Api(CourseOf(AppType::Spell)).Get("v1/ad", query);
    auto answer = reply.Model<SplashAdInfo>();
    constexpr int kNone = -1;  // no advert at the moment
    // A failed request or an unknown code leaves the stored advert as it was. kNone carries on, so
    // that an answer without a picture overwrites the stored URLs with empty ones.
    if (!reply.ok || (answer.Code != 0 && answer.Code != kNone)) co_return;
    auto& advert = answer.Data;
    if (advert.Image.empty()) advert.Link.clear();
    Preferences::SetText(Keys::UserDefault_SplashAdImage, advert.Image);
    Preferences::SetText(Keys::UserDefault_SplashAdLink, advert.Link);
    if (!advert.Image.empty() && !ExistsAdImage(advert.Image)) co_await DownloadAdImage(advert.Image);
}

// ---------- Showing them

void AdvertPicture::OnStart() {
    // `textTime` is set for the splash and null for the dialog; this decides between the two
    // throughout the class.
    auto url = Preferences::GetText(textTime ? Keys::UserDefault_SplashAdImage : Keys::UserDefault_MainSceneAdImage);
    if (!AdService::ExistsAdImage(url)) return Close();
    Start(ShowPicture(url));
    // The handle is kept so that OnClickAd can stop the countdown.
    if (textTime) counting = After(1, [this] { CountDown(); });
}

Task<> AdvertPicture::ShowPicture(std::string url) {
    auto texture = co_await ReadPicture(AdService::GetSavePath() + AdService::GetFileName(url));
    if (texture) picture->sprite = Make<Sprite>(texture);
}

// Runs once a second. `num` starts at 5, so the first call shows 4 and the fifth shows 0 and
// closes, without starting another wait.
void AdvertPicture::CountDown() {
    textTime->text = std::to_string(--num) + "秒";
    if (num == 0) return Close();
    counting = After(1, [this] { CountDown(); });
}

void AdvertPicture::OnClickAd() {
    auto link = Preferences::GetText(textTime ? Keys::UserDefault_SplashAdLink : Keys::UserDefault_MainSceneAdLink);
    // If no browser opens, nothing changes and a splash goes on counting.
    if (link.empty() || !OpenInBrowser(link)) return;
    if (!textTime) return Close();
    // Otherwise the splash would move on to the next scene behind the browser. OnAppFocus closes
    // it when the user comes back.
    counting.Stop();
    clickAd = true;
}

void AdvertPicture::OnAppFocus(bool hasFocus) {
    // The flag is left alone when focus is lost, and cleared on return, so that later changes of
    // focus don't close the splash again.
    if (hasFocus && std::exchange(clickAd, false)) Close();
}

void AdvertPicture::Close() {
    // The splash is a stage of the start and has to lead on to the next scene, while the dialog
    // just disappears from the main screen.
    if (textTime) LoadSpellScene("OpenVideoScene", false);
    else Destroy(object);
}

Task<> CanvasPopupUI::CheckMainSceneAd() {
    auto url = Preferences::GetText(Keys::UserDefault_MainSceneAdImage);
    if (Preferences::GetInt(Keys::UserDefault_MainSceneAdEnable) != 1 || url.empty()) co_return;
    if (!AdService::ExistsAdImage(url)) co_await AdService::DownloadAdImage(url);
    if (AdService::ExistsAdImage(url)) Spawn("Prefabs/MainScene/MainSceneAD", object);
}

// ---------- The gift

void MainGift::OnStart() {
    path = PathHelperSpell::GetSaveDirectory() + "ImageCache/";
    Start(Show(Preferences::GetText(Keys::UserDefault_GiftImage)));
}

Task<> MainGift::Show(std::string url) {
    auto file = path + GetFileName(url);
    gift->SetActive(false);
    // A cached picture needs no wheel, as it is read from the file.
    loading->SetActive(!FileExists(file));
    (void)MakeFolders(path);
    auto picture = co_await LoadPicture(url, file);
    if (!picture) co_return;
    imgGift->sprite = Make<Sprite>(picture, Vec2());
    gift->SetActive(true);
    loading->SetActive(false);
}

void MainGift::OnFrame() {
    constexpr float kDegreesASecond = -200;
    // Scaled by the frame's duration, so a full turn takes 1.8 seconds at any frame rate.
    if (loading->IsActive()) loadingImage->SetAngles(loadingImage->Angles() + Vec3(0, 0, kDegreesASecond * Time::Delta()));
}
