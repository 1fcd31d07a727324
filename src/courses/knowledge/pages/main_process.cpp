/*
 * Leads a child through the knowledge course: albums, the items of an album, the page of one item,
 * and its three parts. Each page is opened by a task given to `Turn`, which stops the one before,
 * so one page flow runs at a time; `asking` holds the separate requests for parents. `level` says
 * which page is open and decides what the back button and the pointing finger do. `request_index`
 * and `select_index` carry the chosen album and item from page to page, and `blockFrame` shuts out
 * taps while covers or pages move away.
 */
#include "courses/knowledge/pages/main_process.h"

#include "account/membership.h"
#include "account/panels.h"
#include "base/native_host.h"
#include "courses/knowledge/pages/finished_parts.h"
#include "courses/knowledge/pages/named_sound.h"
#include "courses/knowledge/pages/request_base.h"
#include "courses/knowledge/report/report_performance.h"
#include "engine/input/input.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"
#include "shell/scene_pause.h"

SC_CLASS(MainProcess, Component, level1, level2, level3, tiles, completePng, uncompletePng, loading, blockFrame, UserHead, textLoginStatus,
         headBottom, BG, backCanvas, BGAudio, helper, finger, files, perfermance, question, summary, report, other_clip, EndingLevel1, EndingLevel2,
         EndingLevel3, BackClick, ConfirmBackToMenu, OpenReport, OpenInformation, UserCenter, UserSetting, CurrentLevel)

namespace {

constexpr char kErrorTimes[] = "NET_ERROR_TIMES";  // how often in a row the screen started without a network
constexpr int kMostAlerts = 2;
constexpr int kParts = 3;
constexpr double kInvitationSeconds = 4;  // until a child that does nothing hears what comes next
constexpr double kFingerSeconds = 9;      // and until the finger shows it
constexpr char kClosedPart[] = "block_unLearning_audio";

}  // namespace

// ---------- Start

void MainProcess::OnStart() {
    ConnectParts();
    InitUserInfo();
    // Gestures play once, and this brings the helper back to rest after each.
    helper->onComplete.Add(this, [this](auto&) { helper->Play("idle"); });
    Gesture("greet");
    Say("opening", other_clip[7]);
    lastTouch = Time::Now();
    FinishedParts::getInstance().Send();
    // Not given to `Turn`, because a change of page would stop it and `ShowInformation` waits for
    // its result.
    Start(FetchSettings());
    Opening();
}

void MainProcess::ConnectParts() {
    for (auto& part : {perfermance, question, summary}) {
        part->GetItem = [this] { return OpenItem(); };
        part->SetLevel = [this](IPerformance& opened) {
            // The part itself reports through this that it is open; `Open` doesn't touch `level`.
            level = &opened == perfermance ? Level::Play : &opened == question ? Level::Question : Level::Summary;
        };
        // The item is looked up when the part reports, not when it is connected, so one connection
        // serves all items.
        part->Post = [this](const std::string& name) { FinishedParts::getInstance().Add({OpenItem().album_id, OpenItem().item_id, name}); };
        part->HideBackButton = WhileHere([this](const std::string& state) { HideBackButton(state); });
        part->backtoMenu = [this](IPerformance& closed) { BackToLevel3(closed); };
    }
    summary->completePanel->homeCallback = WhileHere([this] { BackToHome(); });
    summary->completePanel->openCollectPage = WhileHere([this] {
        OpenReportedCollect(OpenItem().item_id);
        summary->completePanel->OnClickHome();
    });
}

Task<> MainProcess::FetchSettings() { server = co_await RequestBase::RequestSetting(); }

void MainProcess::InitUserInfo() {
    bool isBound = !CommonMembership::Instance().Mobile().empty();
    textLoginStatus->SetActive(!isBound);
    headBottom->SetActive(isBound);
}

// ---------- Albums

void MainProcess::Opening() {
    level = Level::Level_1;
    UserHead->SetActive(true);
    if (Network::Reachability() != Reach::None) {
        Preferences::SetInt(kErrorTimes, 0);
        return Turn(OpenAlbums());
    }
    Turn(WaitForNetwork());
    int times = Preferences::GetInt(kErrorTimes);
    // With a count of 0 or 1 the alert appears, from 2 on the screen just waits. The count grows
    // when the alert's action runs, and a start with a network sets it back to 0.
    if (times >= kMostAlerts) return;
    GameManager::Instance()->ShowNetworkAlert("检测到网络不稳定，请更换网络后，再重试", {}, [times] {
        Preferences::SetInt(kErrorTimes, times + 1);
        ReloadScene();
    });
}

Task<> MainProcess::WaitForNetwork() {
    ShowLoading(true);
    while (Network::Reachability() == Reach::None) co_await Seconds(1);
    // Part of the same task, so leaving the page also ends the loading of the albums.
    co_await OpenAlbums();
}

Task<> MainProcess::OpenAlbums() {
    ShowLoading(true);
    auto albums = co_await RequestBase::RequestLevelList();
    ShowLoading(false);
    if (albums.empty()) co_return GameManager::Instance()->ShowMsg("题目暂未上传");
    std::vector<Cover> covers;
    int middle = 0;
    for (auto& album : albums) {
        // Coming back from an album puts it in the middle again. If it isn't in the list, the
        // first one is there.
        if (album.album_id == request_index) middle = int(covers.size());
        bool isFinished = finishedAlbums.contains(album.album_id);
        covers.push_back({"item" + std::to_string(album.album_id), album.name_image, album.name_mp3, album.image, isFinished});
    }
    level1->Show(std::move(covers), middle);
}

void MainProcess::EndingLevel1(SceneObject* album) {
    if (blockFrame->IsActive()) return;
    // Undoes the naming in `OpenAlbums`: "item12" gives album 12. The two must change together.
    request_index = std::atoi(album->name.c_str() + std::strlen("item"));
    PlayOnce(other_clip[1]);
    Silence("opening");
    Turn(LeaveAlbums(album));
}

Task<> MainProcess::LeaveAlbums(SceneObject* album) {
    // A task stopped between the two `Block` calls would leave the screen blocked. This is why the
    // handlers of taps on covers, tiles and the back button return early while `blockFrame` is
    // active.
    Block(true);
    HideBackButton("back_button_change");
    co_await level1->Leave(album);
    Block(false);
    co_await OpeningLevel2(Centre::FirstUnfinished);
}

// ---------- Items of an album

Task<> MainProcess::OpeningLevel2(Centre centre) {
    level = Level::Level_2;
    UserHead->SetActive(false);
    ShowLoading(true);
    cache_data = co_await RequestBase::RequestLevel2List(request_index);
    if (cache_data.empty()) {
        GameManager::Instance()->ShowMsg("题目暂未上传");
        // Leads back to the albums, and `Turn` takes the loading sign away. `EndingLevel2` ignores
        // calls while the screen is blocked, so the callers have to unblock it before they come
        // here.
        co_return EndingLevel2(nullptr);
    }
    auto progress = co_await RequestBase::GetAlbumProgress(request_index);
    ShowLoading(false);

    std::vector<Cover> covers;
    std::optional<int> firstUnfinished;
    for (auto& item : cache_data) {
        int place = int(covers.size());
        bool isFinished = std::ranges::any_of(progress, [&](auto& p) { return p.item_id == item.item_id && p.finish != 0; });
        // If the first two of four items are finished, this is 2. If all are, it stays empty: the
        // album is noted as finished and the row starts at 0.
        if (!isFinished && !firstUnfinished) firstUnfinished = place;
        auto& picture = isFinished ? item.finish_image : item.normal_image;
        // These names count from 1 and aren't read back; the choice is found by its place in the
        // row. Albums carry their id instead.
        covers.push_back({"item" + std::to_string(place + 1), item.name_image, item.name_mp3, picture, isFinished});
    }
    if (!firstUnfinished) finishedAlbums.insert(request_index);
    level2->Show(std::move(covers), centre == Centre::OpenItem ? select_index : firstUnfinished.value_or(0));
}

void MainProcess::EndingLevel2(SceneObject* item) {
    if (blockFrame->IsActive()) return;
    // No item means the way back to the albums.
    if (!item) {
        HideBackButton("back_button_home");
        level2->Hide();
        return Opening();
    }
    PlayOnce(other_clip[3]);
    // Needed before the task starts: `OpeningLevel3` shows the title at this place, and the way
    // back puts this item in the middle.
    select_index = level2->PlaceOf(item);
    Turn(LeaveItems(item));
}

Task<> MainProcess::LeaveItems(SceneObject* item) {
    Block(true);
    co_await level2->Leave(item);
    BG->Play("BG_fade_out");
    Block(false);
    co_await OpeningLevel3();
}

// ---------- One item

Task<> MainProcess::OpeningLevel3() {
    level = Level::Level_3;
    // A copy, as the item is used again after several waits.
    auto item = OpenItem();
    auto picture = files->Picture(item.zhishi_image);
    tiles[0]->sprite = picture ? picture : Load<Sprite>("knowledge/cover");  // until it comes
    // Otherwise the tiles would show the progress of the item before until the reply comes.
    cache_net_progress = {};
    ShowTiles();
    level3->object->SetActive(true);
    level3->Play("level3_item_appear");
    PlayOnce(other_clip[0]);
    Say("item_clip", files->Voice(item.name_mp3));
    // The row is hidden by now, but it still has its covers and lends its title to this page.
    level2->ShowTitleOf(select_index);
    ShowLoading(true);
    cache_net_progress = co_await RequestBase::GetProgress(item.album_id, item.item_id);
    ShowLoading(false);
    ShowTiles();
    Gesture("point");
    // Waits as long as it takes, so the invitation below can't come before the picture.
    co_await files->WaitFor({item.zhishi_image}, INFINITY);
    tiles[0]->sprite = files->Picture(item.zhishi_image);
    co_await Seconds(kInvitationSeconds);
    while (Find("item_clip") || Find(kClosedPart)) co_await NextFrame();  // the child has asked for something
    // Clips 4, 5 and 6 invite to video, question and summary; with all three finished nothing is
    // said. The level is checked because the report can open while this task goes on.
    if (int part = NextPart(); part < kParts && level == Level::Level_3) Say("item_clip", other_clip[size_t(4 + part)]);
}

// The first one that isn't finished.
int MainProcess::NextPart() const {
    return cache_net_progress.video == 0 ? 0 : cache_net_progress.question == 0 ? 1 : cache_net_progress.summary == 0 ? 2 : kParts;
}

// A part opens when the one before it was finished. The next one hops.
void MainProcess::ShowTiles() {
    bool finished[] = {cache_net_progress.video != 0, cache_net_progress.question != 0, cache_net_progress.summary != 0};
    // Places in `uncompletePng` for closed parts. With just the video finished, the first tile
    // gets `completePng[0]`, the second `uncompletePng[1]` and hops, and the third is closed with
    // `uncompletePng[4]`.
    constexpr size_t kClosed[] = {0, 3, 4};
    bool isOpen = true;
    for (size_t part = 0; part < std::size(finished); ++part) {
        auto& tile = tiles[part + 1];
        tile->sprite = finished[part] ? completePng[part] : uncompletePng[isOpen ? part : kClosed[part]];
        tile->Need<KeyframePlayer>()->Play(int(part) == NextPart() ? "next" : "idle");
        isOpen = finished[part];
    }
}

void MainProcess::EndingLevel3(SceneObject* tile) {
    if (blockFrame->IsActive()) return;
    if (!tile) {
        level3->Play("level3_item_disappear");
        BG->Play("BG_fade_in");
        return Turn(LeaveItemPage());
    }
    // Until the progress has arrived, finished parts would look unfinished and open ones closed.
    if (loading->IsActive() || level != Level::Level_3) return;
    Silence(kClosedPart);
    Silence("item_clip");
    // Tile 0 is the picture, which says its name again; 1 to 3 are the parts.
    int part = tile->SiblingIndex();
    if (part == 0) return Say("item_clip", files->Voice(OpenItem().name_mp3));
    // The first part is open from the start, the second needs the video and the third the
    // question. Tapping the third with just the video finished plays the voice for closed parts.
    bool isOpen = part == 1 || (part == 2 ? cache_net_progress.video : cache_net_progress.question) != 0;
    if (!isOpen) return Say(kClosedPart, other_clip[9]);
    PlayOnce(other_clip[3]);
    Open(part == 1 ? *perfermance : part == 2 ? *question : *summary);
}

Task<> MainProcess::LeaveItemPage() {
    Silence(kClosedPart);
    Block(true);
    // `EndingLevel3` has started the movement, and hiding the page earlier would cut it off.
    co_await Seconds(level3->StateLength());
    level3->object->SetActive(false);
    Block(false);
    co_await OpeningLevel2(Centre::OpenItem);
}

// ---------- The parts of an item

void MainProcess::Open(IPerformance& part) {
    // The page's task may still be waiting to speak its invitation, which would sound into the
    // part.
    turning.Stop();
    BGAudio->SetActive(false);
    part.Init();
}

IPerformance* MainProcess::OpenPart() const {
    return level == Level::Play ? perfermance : level == Level::Question ? question : level == Level::Summary ? summary : nullptr;
}

void MainProcess::BackToLevel3(IPerformance& part) {
    Turn(OpeningLevel3());
    part.completePanel->Close();
    part.Close();
    BGAudio->SetActive(true);
}

// From the end of an item to the next one.
void MainProcess::BackToHome() {
    summary->Close();
    BGAudio->SetActive(true);
    level3->object->SetActive(false);
    BG->Play("BG_fade_in");
    // Skips the item's page: with its summary done, the next unfinished item comes to the middle.
    Turn(OpeningLevel2(Centre::FirstUnfinished));
}

// ---------- The way back

void MainProcess::BackClick() {
    if (blockFrame->IsActive()) return;
    switch (level) {
        case Level::Level_1:
            StudyTime::Of(AppType::Knowledge).PausePlay();
            return PackageSceneHelper::LoadScene("MainNewScene");
        case Level::Level_2: return EndingLevel2(nullptr);
        case Level::Level_3: return EndingLevel3(nullptr);
        case Level::Report:
            // A reply that comes after the report is closed mustn't open a page of the host any
            // more.
            asking.Stop();
            report->Close();
            level = lastLevel;
            // `OpenReport` has changed the button; on the other levels that look stays.
            if (level == Level::Level_1) HideBackButton("back_button_home");
            return UserHead->SetActive(level == Level::Level_1);
        default: break;
    }
    // Both answers to the question lead to `ConfirmBackToMenu`, which ends this pause.
    ScenePause::Begin();
    Say("ReturnVoice", Load<AudioClip>("Audios/Common/return"));
    GameManager::Instance()->AskChild("确定要退出吗？", "ui/home", WhileHere([this] { ConfirmBackToMenu(true); }),
                                      WhileHere([this] { ConfirmBackToMenu(false); }));
}

void MainProcess::ConfirmBackToMenu(bool leaves) {
    Silence("ReturnVoice");
    ScenePause::End();
    // Without an open part there is nothing to close, and just the voice and the pause end.
    if (auto* part = OpenPart(); part && leaves) BackToLevel3(*part);
}

// ---------- For parents

void MainProcess::OpenReport() {
    if (blockFrame->IsActive() || loading->IsActive()) return;
    UserHead->SetActive(false);
    // Kept for `BackClick`, which returns to this level. The task of the page underneath goes on.
    lastLevel = std::exchange(level, Level::Report);
    HideBackButton("back_button_change");
    report->Init();
}

void MainProcess::OpenInformation() {
    asking = Start(ShowInformation());
}
// The address comes with the settings, which may still be on their way when a parent taps.
Task<> MainProcess::ShowInformation() {
    while (!server) co_await NextFrame();
    CallHost("KonwledgeIntroduce", {server->h5_url});
}

void MainProcess::OpenReportedCollect(int item_id) {
    asking = Start(Share(item_id));
}
Task<> MainProcess::Share(int item_id) {
    auto reply = co_await RequestBase::RequestShare(item_id);
    CallHost("KonwledgeShare", {reply});
}

void MainProcess::UserCenter() {
    // With a number already bound there is nothing to do here.
    if (!CommonMembership::Instance().Mobile().empty()) return;
    HideBackButton("back_button_none");  // otherwise it would cover the panel
    auto* panel = Spawn(kPhoneBindingPanel, backCanvas->object)->Need<PhoneBindingPanel>();
    panel->bindingSuccess = WhileHere([this] { InitUserInfo(); });
    panel->actionBack = WhileHere([this] { HideBackButton("back_button_home"); });
}
void MainProcess::UserSetting() {
    GameManager::Instance()->ShowParentalgate([] { OpenScene("KnowSettingScene"); });
}

// ---------- Help

SceneObject* MainProcess::WhatToTap() const {
    if (loading->IsActive() || blockFrame->IsActive()) return nullptr;
    if (level == Level::Level_1) return level1->NextEntry();
    // In an album that is all finished, the finger shows the way back to the others.
    if (level == Level::Level_2) return finishedAlbums.contains(request_index) ? backCanvas->object->Find("btnBack") : level2->NextEntry();
    // One further than the part, since tile 0 is the picture.
    return level == Level::Level_3 && NextPart() < kParts ? tiles[size_t(NextPart() + 1)]->object : nullptr;
}

// After a while without a touch, a finger points at what to tap next.
void MainProcess::OnFrame() {
    if (Input::PointerIsHeld()) lastTouch = Time::Now();
    // Looked up in each frame, so the finger follows a target that moves and vanishes when the
    // page loads, is blocked or gives way to a part or the report.
    auto* target = Time::Now() - lastTouch > kFingerSeconds ? WhatToTap() : nullptr;
    finger->SetActive(target != nullptr);
    if (target) finger->SetPosition(target->Position());
}

// ---------- Small things

void MainProcess::Turn(Task<> task) {
    turning.Stop();
    // The stopped task may have left the sign on. This has to come before the start, or it would
    // hide the sign of the new task.
    ShowLoading(false);
    turning = Start(std::move(task));
}
void MainProcess::Block(bool blocked) { blockFrame->SetActive(blocked); }
void MainProcess::ShowLoading(bool shown) { loading->SetActive(shown); }
void MainProcess::Gesture(const std::string& animation) { helper->Play(animation, 1); }
void MainProcess::HideBackButton(const std::string& state) {
    if (backCanvas) backCanvas->Play(state);  // may be gone when a part ends with the scene
}
