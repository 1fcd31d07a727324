/*
 * Shows a row of app cards that come from the server and opens their screenshots or video in place
 * of the row. OnStart asks for the list, and ShowCards keeps the reply in appListInfos and spawns
 * one card per app in the same order. From then on OnClick finds the app by the pressed card's
 * place among its siblings and hands it to ImgsInit, VideoInit or GoAppDownload. OpenDetail and
 * CloseDetail switch between the cards and the detail view, and Adaptation sets the layout's
 * offset again whenever the cards return.
 */
#include "app/family/app_list.h"

#include "base/application_util.h"
#include "base/json_data_converter.h"
#include "content/async_image.h"
#include "engine/gfx/screen.h"
#include "engine/input/event_system.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "net/api.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/services.h"

SC_CLASS(AppListUi, Component, MainCanvs, rectViewport, AppContent, MainPage, ImgPage, Title_img, hint, pageView,
         pageControl, Vp, ImgUrl_List, Img_Length, OnClick, ImgsInit, VideoInit, GoAppDownload, Adaptation, pageChanged,
         OnFinish)

namespace {

constexpr float kHeight = 720, kCardStep = 464, kMargin = 74, kCardTop = -137;
constexpr Vec2 kLeftButton{89, -433}, kRightButton{245, -433};  // positions when there are only two buttons

// What differs between screen shapes. The first row whose limit is below the screen's height over width applies.
struct Shape {
    float limit;
    std::optional<Vec2> title;  // none: stays where it is
    // Says which of an app's three lists fits this shape; ImgsInit applies it to an app with ".*".
    std::vector<std::string> AppListInfo::*screenshots;
    float pageWidth, contentHeight;
    bool fillsCanvas;  // pages are as large as the whole layout
};
// Keep the limits falling, since the first match wins: 4:3 gives 0.75 and takes the first row,
// 16:9 gives 0.5625 and the second, 19.5:9 gives 0.46 and the last. The last limit must stay 0, so
// that a match exists and ShapeOfScreen can dereference the result.
const Shape kShapes[] = {
    {0.7f, Vec2(-265, 236), &AppListInfo::images3, 1024, kHeight, true},
    {0.4999f, Vec2(-137, 236), &AppListInfo::images1, 1280, kHeight, true},
    {0, {}, &AppListInfo::images2, ApplicationUtil::DesignWidth, 768, false},
};
const Shape& ShapeOfScreen() {
    float aspect = float(Screen::Height()) / float(Screen::Width());
    Log("f: " + NumberText(aspect));
    return *std::ranges::find_if(kShapes, [=](auto& shape) { return aspect > shape.limit; });
}

void SetPicture(SceneObject& object, const std::string& url) {
    AsyncImageBehaviour::Instance()->SetImage(url, object.Get<Image>());
}

// Entries that aren't text are dropped, so the result can be shorter than the server's list, and
// later texts move up.
std::vector<std::string> Texts(const Json& list) {
    std::vector<std::string> texts;
    for (size_t i = 0; i < list.Count(); ++i)
        if (auto item = list[i]; item.GetKind() == Json::Kind::Text) texts.push_back(item.To<std::string>());
    return texts;
}

}  // namespace

// ---------- The server's reply

void AppListInfo::JsonMap(const Json& reply) {
    using Get = JsonDataConverter;
    appId = Get::GetInt(reply, "app_id");
    status = Get::GetInt(reply, "status");
    app_state = Get::GetInt(reply, "self");
    // Pairs each key with the member it fills. A new text field needs only a row here.
    const std::pair<const char*, std::string*> texts[] = {{"name", &name},
                                                          {"image", &image},
                                                          {"intro", &intro},
                                                          {"file_url", &file_url},
                                                          {"video_url", &video_url},
                                                          {"ios_download_url", &ios_download_url},
                                                          {"android_download_url", &android_download_url},
                                                          {"package_name", &package_name}};
    for (auto& [key, text] : texts) *text = Get::GetString(reply, key);
    images1 = Texts(reply["images1"]);
    images2 = Texts(reply["images2"]);
    images3 = Texts(reply["images3"]);
}

// The callback is taken by value because it must survive the wait for the reply. It runs on
// failure too, with ok false and the server's message; code 0 is the one that counts as success.
Task<> AppListDal::GetList(Callback callback) {
    auto reply = co_await Api(CourseOf(AppType::Chinese)).Get("v1/app-family/list");
    Log("text: " + reply.text);
    auto apps = reply.List<AppListInfo>();
    callback(apps.Code == 0, apps.ErrMsg, apps.Data);
}

// ---------- Cards

void AppListUi::OnWake() {
    if (auto* video = Find("Video")) Vp = video->Get<VideoPlayer>();
    Adaptation();
}

void AppListUi::Adaptation() {
    // Turns pixels into layout units. If 1280 units of the 1559 are visible, the layout moves
    // right by (1559 - 1280) / 2 = 139.5, which brings its left end to the screen's left edge, and
    // the viewport is cut to 1280.
    float width = float(Screen::Width()) / ApplicationUtil::GetScaleFactor();
    MainCanvs->SetAnchoredPosition({(float(ApplicationUtil::DesignWidth) - width) / 2, 0});
    rectViewport->SetInset(Edge::Left, 0, width);
    rectViewport->SetInset(Edge::Top, 0, kHeight);
}

void AppListUi::OnStart() {
    if (auto& place = ShapeOfScreen().title) Title_img->SetLocalPosition(*place);
    Vp->SetLoop(true);
    Vp->reachedEnd.Add(this, &AppListUi::OnFinish);
    // A video that can't be played returns to the cards the same way as one that has ended, so
    // nobody is left in an empty detail view.
    Vp->failed.Add(this, [this](VideoPlayer*) {
        CloseDetail();
        GameManager::Instance()->ShowMsg("视频打不开，请检查网络后再试。");
    });
    if (UsageStatistics::moduleOpened) UsageStatistics::moduleOpened("appFamily");
    Start(appListDal.GetList([this](bool ok, const std::string& message, const std::vector<AppListInfo>& apps) {
        // The hint also shows when the request succeeds but brings no apps. Its text is replaced
        // only on failure, so in that case it keeps the text it already had.
        hint->SetActive(apps.empty());
        if (!ok) Ref(hint->GetBelow<Text>())->text = message;
        ShowCards(apps);
    }));
}

void AppListUi::ShowCards(const std::vector<AppListInfo>& apps) {
    appListInfos = apps;
    // Leaves one margin before the first card: three cards need 464 * 3 + 74 = 1466, and the third
    // starts at 74 + 464 * 2 = 1002.
    AppContent->SetSizeOffset({kCardStep * float(apps.size()) + kMargin, kHeight});
    for (size_t i = 0; i < apps.size(); ++i) {
        // OnClick takes the card's sibling index as an index into appListInfos. So spawn the cards
        // in list order, and put nothing before them in AppContent.
        auto* card = Spawn("Prefabs/AppList/List_0", AppContent);
        card->name = std::to_string(i);
        card->SetLocalScale(1);
        card->SetLocalPosition({kMargin + kCardStep * float(i), kCardTop, 0});
        SetPicture(*card->FindBelow("bg"), apps[i].image);
        if (apps[i].status == 1) ShowButtons(*card, apps[i]);
    }
}

void AppListUi::ShowButtons(SceneObject& card, const AppListInfo& app) {
    auto *pictures = card.Find("ImageBt"), *video = card.Find("VideoBt"), *download = card.Find("DownBt");
    for (auto* button : {pictures, video, download}) button->Need<Button>()->onClick.Add(this, &AppListUi::OnClick);
    pictures->SetActive(true);
    download->SetActive(true);
    video->SetActive(!app.video_url.empty());
    // Without a video the middle button is hidden, and the other two move to close the gap.
    if (app.video_url.empty()) {
        pictures->SetLocalPosition(kLeftButton);
        download->SetLocalPosition(kRightButton);
    }
    // The button stays visible but can't be pressed, and its first child, the label, says that the
    // app is already there.
    if (app.app_state == 1) {
        download->Need<Button>()->interactable = false;
        Ref(download->Child(0))->Need<Text>()->text = "已下载";
    }
}

void AppListUi::OnClick() {
    auto* pressed = EventSystem::Current() ? EventSystem::Current()->Selected() : nullptr;
    if (!pressed) return;
    // The same button leaves the scene from the cards, but only closes the detail view when that
    // is open. It must be handled before the index is worked out, because it doesn't sit in a
    // card.
    if (pressed->name == "btnBack") return MainPage->IsActive() ? PackageSceneHelper::LoadCourseScene() : CloseDetail();
    int index = Ref(pressed->Parent())->SiblingIndex();
    if (index >= int(appListInfos.size())) return;
    auto& app = appListInfos[size_t(index)];
    if (pressed->name == "ImageBt") ImgsInit(index);
    if (pressed->name == "VideoBt") VideoInit(index);
    if (pressed->name == "DownBt")
        GoAppDownload(index, app.package_name, app.android_download_url, app.ios_download_url);
}

void AppListUi::GoAppDownload(int down_index, const std::string& package_name, const std::string& and_url,
                              const std::string&) {
    // The count isn't waited for, so a slow reply doesn't delay the store.
    Start(CountDownload(appListInfos.at(size_t(down_index)).appId));
    ApplicationUtil::GoAppStore(package_name, and_url);
}

Task<> AppListUi::CountDownload(int appId) {
    auto reply = co_await Api(CourseOf(AppType::Chinese))
                     .Get("v1/stats/app-click", {{"source", "chinese"}, {"app_id", std::to_string(appId)}});
    Log("AppListClick text = " + reply.text);
}

// ---------- Screenshots and video

void AppListUi::ImgsInit(int Obj_index) {
    auto& shape = ShapeOfScreen();
    ImgUrl_List = appListInfos.at(size_t(Obj_index)).*shape.screenshots;
    Img_Length = int(ImgUrl_List.size());
    Log("Img_Length: " + std::to_string(Img_Length));
    // Returns before anything is changed, so the cards stay on the screen.
    if (ImgUrl_List.empty()) return GameManager::Instance()->ShowMsg("这个应用还没有图片。");
    auto* content = ImgPage->Need("Viewport/Content");
    if (shape.fillsCanvas) MainCanvs->SetSize({shape.pageWidth, kHeight});
    // The pages lie side by side, so five screenshots at a page width of 1024 need 5120, and the
    // last starts at 4096.
    content->SetSize({shape.pageWidth * float(Img_Length), shape.contentHeight});
    for (int i = 0; i < Img_Length; ++i) {
        auto* page = Spawn("Prefabs/AppList/Image", content);
        page->SetLocalScale(1);
        if (shape.fillsCanvas) page->SetSize({shape.pageWidth, kHeight});
        page->SetLocalPosition({shape.pageWidth * float(i), 0, 0});
        SetPicture(*page, ImgUrl_List[size_t(i)]);
        Ref(page->Child(0))->SetActive(false);
    }
    OpenDetail();
    ImgPage->SetActive(true);
    // Set before the data is bound, so that a page change during binding would already reach
    // pageChanged.
    pageView->OnPageChanged = [this](int index) { pageChanged(index); };
    pageView->BindingData();
    pageControl->BindingPage(Img_Length);
}

void AppListUi::VideoInit(int index) {
    Vp->url = appListInfos.at(size_t(index)).video_url;
    Vp->Play();
    OpenDetail();
}

void AppListUi::pageChanged(int index) {
    Log("pageChange index=" + std::to_string(index));
    pageControl->pageChanged(index);
}
void AppListUi::OnFinish(VideoPlayer*) { CloseDetail(); }

void AppListUi::OpenDetail() {
    MainPage->SetActive(false);
    // Takes back the shift from Adaptation, which is meant for the wide row of cards.
    MainCanvs->SetAnchoredPosition({});
}

// Serves the back button, the end of a video and a failed video, so it has to cope with either
// kind of detail. It undoes what ImgsInit and OpenDetail have set: the layout's size and offset,
// the pages and the visible parts.
void AppListUi::CloseDetail() {
    // Goes back to the first page while the pages still exist. After a video there may have been
    // no pages at all, hence the check.
    if (!pageView->Stops().empty()) pageView->pageTo(0);
    MainCanvs->SetSize({float(ApplicationUtil::DesignWidth), kHeight});
    pageControl->BindingPage(0);
    // Otherwise the next app's screenshots would be added to these.
    for (auto* page : ImgPage->Need("Viewport/Content")->Children()) Destroy(page);
    ImgPage->SetActive(false);
    if (Vp->IsPlaying()) Vp->Stop();
    Adaptation();
    MainPage->SetActive(true);
}
