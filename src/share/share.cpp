/*
 * Collects what is to be shared, shows a panel with one button for each way, and passes the choice
 * to the host as text. The Show methods store the content in the component's fields, and the
 * buttons read those fields when they are clicked, so one panel serves any number of shares.
 * SharePoster puts the making of a picture in front of this. The static methods at the end do the
 * sending and need no panel, which lets other code call them directly.
 */
#include "share/share.h"

#include "base/native_host.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "shell/game_manager.h"
#include "shell/services.h"

SC_CLASS(Share, Component, shareUI, shareUrl, shareTitle, shareDescription, shareThumbImageUrl, shareingType, ShowShareUrlUI,
         ShowShareImageUI, wxpyShareBtnClick, wxpyqShareBtnClick, QQShareBtnClick, wxpyBtnClick, wxpyqBtnClick, qqBtnClick, chooseBtnClick)
SC_CLASS(BookShare, Share)

namespace {

constexpr int kLink = 1, kPicture = 2;
constexpr char kFriend[] = "0", kMoments[] = "1";

// Lets the rooms below share links.
struct Installation {
    // Runs while the program's static objects are set up, so the hook is in place before any scene
    // can use it.
    Installation() {
        Sharing::showUrl = [](SceneObject* parent, const ShareLink& link) {
            parent->GetOrAdd<Share>()->ShowShareUrlUI(parent, link.url, link.title, link.description, link.thumbImageUrl);
        };
    }
} installation;

}  // namespace

void Share::ShowShareUrlUI(SceneObject* parent, const std::string& url, const std::string& title, const std::string& description,
                           const std::string& thumbImageUrl) {
    shareUrl = url;
    shareTitle = title;
    shareDescription = description;
    shareThumbImageUrl = thumbImageUrl;
    shareingType = kLink;
    Show(parent);
}
void Share::ShowShareImageUI(SceneObject* parent, const std::string& path) {
    ShowShareUrlUI(parent, path, "", "", "");
    // Set last, because ShowShareUrlUI has just marked the content as a link. The picture's path
    // travels in shareUrl.
    shareingType = kPicture;
}

void Share::Show(SceneObject* parent) {
    GameManager::Instance()->HideBtnBackNoStatus();  // it would cover the panel
    // An existing panel is only switched on again. Its buttons were bound when it was made, and
    // binding them twice would send everything twice.
    if (shareUI) return shareUI->SetActive(true);
    shareUI = Spawn(Template(), parent);
    // Each template, including the one a subclass names, must contain the four objects bound
    // below, each with a Button.
    auto bind = [&](const char* name, void (Share::*click)()) { shareUI->FindBelow(name)->Need<Button>()->onClick.Add(this, click); };
    bind("wxpy", &Share::wxpyBtnClick);
    bind("wxpyq", &Share::wxpyqBtnClick);
    bind("qq", &Share::qqBtnClick);
    bind("choose", &Share::chooseBtnClick);
}
void Share::chooseBtnClick() {
    shareUI->SetActive(false);
    auto* host = GameManager::Instance();
    // Show hid the back button without clearing its status. It comes back only if the status says
    // it was showing.
    if (host->GetIsShowStatus()) host->SetBtnBackCustom([](SceneObject* button) { button->SetActive(true); });
}

// ---------- Posters

void Share::SharePoster(SceneObject* parent, PosterOrder order) {
    if (!making.IsRunning()) making = Start(MakeAndShow(parent, std::move(order)));
}
Task<> Share::MakeAndShow(Ref<SceneObject> parent, PosterOrder order) {
    auto poster = co_await WritePoster(std::move(order));
    // The parent can be destroyed while the poster is being made. Then neither the panel nor an
    // error appears, though a finished file stays on disk.
    if (!parent) co_return;
    if (poster) ShowShareImageUI(parent, *poster);
    else GameManager::Instance()->ShowMsg(poster.Error().message);
}

// ---------- To the host

void Share::wxpyBtnClick() { wxpyShareBtnClick(shareingType, shareUrl, shareTitle, shareDescription, shareThumbImageUrl); }
void Share::wxpyqBtnClick() { wxpyqShareBtnClick(shareingType, shareUrl, shareTitle, shareDescription, shareThumbImageUrl); }
void Share::qqBtnClick() { QQShareBtnClick(shareingType, shareUrl, shareTitle, shareDescription, shareThumbImageUrl); }

void Share::wxpyShareBtnClick(int type, const std::string& url, const std::string& title, const std::string& description,
                              const std::string& thumbImageUrl) {
    Log("分享到微信朋友");
    // Friends and Moments use the same host message, and the last argument tells them apart.
    // qqShare below has no such argument.
    CallHost("weChatShare", {std::to_string(type), url, title, description, thumbImageUrl, kFriend});
}
void Share::wxpyqShareBtnClick(int type, const std::string& url, const std::string& title, const std::string& description,
                               const std::string& thumbImageUrl) {
    Log("分享到微信朋友圈");
    CallHost("weChatShare", {std::to_string(type), url, title, description, thumbImageUrl, kMoments});
}
void Share::QQShareBtnClick(int type, const std::string& url, const std::string& title, const std::string& description,
                            const std::string& thumbImageUrl) {
    Log("分享到QQ朋友");
    CallHost("qqShare", {std::to_string(type), url, title, description, thumbImageUrl});
}
