/*
 * Runs the videos of a level as a chain. The base class takes the list from the course, starts the
 * first video and then has the level load behind it; each end, skip or failure calls
 * PlayNextVideo(), and after the last video ChangeScene() opens the next scene. One subclass
 * drives a `VideoPlayer` with its own bar and chapter marks, the other sends commands to the host
 * application and waits for its callbacks. The single videos stand apart: they play one file,
 * chosen by a shared type, and then open the scene belonging to that type.
 */
#include "courses/pinyin/spell_lesson_videos.h"

#include <fmt/format.h>

#include "base/file_util.h"
#include "base/kept_picture.h"
#include "base/message_keys.h"
#include "base/native_host.h"
#include "content/spell_catalogue.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "net/diagnostics.h"
#include "net/json_helper.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

SC_RECORD(VideoSliceInfo, frame, image)
SC_RECORD(VideoConfigInfo, lessonframeCount, lessonslice)
SC_CLASS(SpellLessonVideos, Component)
SC_CLASS(VideoPlayBehaviour, SpellLessonVideos, videoPlayer, goTool, goTool2, goProgressBg, imgProgress, textTime, imgBtnPlay, imgBtnPlay2,
         spritePlay, spritePause, btnSkin, btnSkin2, ClickBtnPlay, btnSkinClick, ClickCanvas, ClickSlice)
SC_CLASS(HevcVideoBehaviour, SpellLessonVideos, FinishPlayCallback, PlayFirstFrameCallback, SkinCallback, ClickBackCallback)
SC_CLASS(SingleHevcVideoBehaviour, Component, isOpeningVideo, FinishPlayCallback, SkinCallback, ClickBackCallback, CloseVideo)

namespace {

constexpr char kLesson[] = "lesson_1.mp4", kTrailer[] = "trailer.mp4";
// Counted in calls of OnFrame(), so the time depends on the frame rate: about 3 seconds at 60
// frames per second, 6 at 30.
constexpr int kBarFrames = 180;
constexpr Vec2 kThumbnailSize{90, 50};
constexpr float kThumbnailHeight = 35;  // above the centre of the bar

Value CallSpellHost(std::string_view method, const std::vector<std::string>& arguments = {}) {
    return NativeHost::Instance().Call(HostTarget::SpellBridge, method, arguments);
}
std::string Flag(bool value) { return value ? "1" : "0"; }

// Removes the clouds with which the host application covered the change to this scene.
void RemoveClouds() {
    if (auto* host = GameManagerSpell::Instance()) host->HideTransitionNative();
}

}  // namespace

// ---------- Shared by both screens

void SpellLessonVideos::OnStart() {
    // Listens before the loading is started below, so that its completion can't be missed.
    Messenger::AddListener(MsgConstSpell::LoadAllResourceComplete, this, &SpellLessonVideos::LoadResourceComplete);
    auto& course = SpellCourse::Instance();
    auto list = course.GetVideoList();
    if (!list) return ChangeScene();
    videoList = *list;
    PlayNextVideo();
    course.LoadBehindVideos(*object);
}

void SpellLessonVideos::PlayNextVideo() {
    // `videoIndex` is already one ahead while a video plays: it is 1 during the first. In a list
    // of two, the call after the second video finds 2 and changes the scene.
    if (videoIndex >= int(videoList.size())) return ChangeScene();
    videoName = videoList[videoIndex++];
    isPlaying = true;
    ShowVideo();
}

void SpellLessonVideos::ChangeScene() { SpellCourse::Instance().ChangeSceneForVideoScene(*object); }

std::string SpellLessonVideos::VideoPath(const std::string& fileName) const {
    return LevelResListServiceSpell::getInstance().GetVideoPath(SpellCourse::Instance().LevelId(), fileName);
}

// ---------- Played by the app itself

void VideoPlayBehaviour::OnStart() {
    if (auto* host = GameManagerSpell::Instance()) host->HideButtonBar();  // which pauses games, not videos
    btnSkin->SetActive(false);
    btnSkin2->SetActive(false);
    videoPlayer->reachedEnd.Add(this, [this](VideoPlayer*) { PlayNextVideo(); });
    videoPlayer->prepared.Add(this, [this](VideoPlayer*) { ShowScreen(); });
    // A film that fails may never become prepared, so the screen is uncovered here too before
    // moving on.
    videoPlayer->failed.Add(this, [this](VideoPlayer*) {
        ShowScreen();
        PlayNextVideo();
    });
    // Comes last because it starts the first video, whose events need the handlers above.
    SpellLessonVideos::OnStart();
}

void VideoPlayBehaviour::ShowScreen() {
    // Only the first film to start or fail removes the clouds; later calls find the flag cleared.
    if (std::exchange(isCovered, false)) RemoveClouds();
}

void VideoPlayBehaviour::ShowVideo() {
    // The prefix decides which bar a tap opens, whereas only "lesson_1.mp4" has its bar open from
    // the start and gets chapter marks. "trailer.mp4" therefore begins without a bar, and a tap
    // opens `goTool2`.
    isLessonVideo = videoName.starts_with("lesson");
    bool hasChapters = videoName == kLesson;
    goTool->SetActive(hasChapters);
    goTool2->SetActive(false);
    autoHideUITime = kBarFrames;
    if (hasChapters) ShowChapters();
    videoPlayer->url = PathOfAddress(VideoPath(videoName));
    videoPlayer->Play();
    SetPlaying(true);
}

void VideoPlayBehaviour::ShowChapters() {
    std::string text = FileUtil::LoadFile(PathOfAddress(VideoPath(VIDEO_CONFIG_NAME)));
    auto config = text.empty() ? Result<VideoConfigInfo>(Failure{}) : JsonHelper::getModel<VideoConfigInfo>(text);
    // Without a readable description the film plays with no marks. A frame count of 0 also ends
    // here, as it is the divisor below.
    if (!config || config->lessonframeCount == 0) return;
    float width = goProgressBg->Size().x;
    for (auto& slice : config->lessonslice) {
        std::string picture = PathOfAddress(VideoPath("slice/" + slice.image));
        // A chapter whose picture has no plain file name or doesn't exist is left out; the others
        // still get their marks.
        if (!IsPlainFileName(slice.image) || !FileExists(picture)) continue;
        auto* mark = Spawn("PinYinPrefabs/ImageButton", goProgressBg);
        // Positions count from the centre of the bar. On a bar 800 wide, frame 300 of 1200 lies at
        // 800 * 300 / 1200 - 400 = -200, a quarter of the way along.
        mark->SetLocalPosition({width * float(slice.frame) / float(config->lessonframeCount) - width / 2, kThumbnailHeight, 1});
        mark->SetSize(kThumbnailSize);
        // The frame number is copied into the handler, because `config` is gone when the child
        // taps.
        mark->Need<Button>()->onClick.Add(this, [this, frame = int(slice.frame)] { ClickSlice(frame); });
        arrSlice.push_back(mark);
        Start(ShowThumbnail(mark->Get<Image>(), picture));
    }
}

Task<> VideoPlayBehaviour::ShowThumbnail(Ref<Image> image, std::string path) {
    auto picture = co_await ReadPicture(path);
    // The mark may have been destroyed while the file was being read, so the reference is checked
    // after the wait.
    if (image && picture) image->sprite = Make<Sprite>(picture);
}

// Pauses the film during a question, such as whether to leave.
void VideoPlayBehaviour::WaitForAnswer() {
    auto* host = GameManagerSpell::Instance();
    bool isAsked = host && host->HavePopupCanvas();
    // Only a film that was running is marked for resuming; one the child had paused stays paused
    // after the question. `isPlaying` keeps its value throughout, so the play button doesn't
    // change.
    if (isAsked && videoPlayer->IsPlaying()) {
        videoPlayer->Pause();
        waitsForAnswer = true;
    } else if (!isAsked && std::exchange(waitsForAnswer, false)) {
        videoPlayer->Play();
    }
}

void VideoPlayBehaviour::OnFrame() {
    WaitForAnswer();
    if (!Bar()->IsActive() && Input::KeyWentDown(Key::Back)) showUI();  // also shows the back button
    // The frame count is a divisor, so the bar and the clock wait until it is known.
    if (videoPlayer->IsPlaying() && videoPlayer->FrameCount() > 0) {
        imgProgress->fillAmount = float(videoPlayer->GetFrame()) / float(videoPlayer->FrameCount());
        textTime->text = getTimeString(int(videoPlayer->GetTime()));
    }
    if (autoHideUITime < 0) return;
    // The comparison uses the value before the decrement: at 0 the bar is hidden and the counter
    // becomes -1, which stops the countdown. Each showUI() starts it again at 180.
    if (autoHideUITime-- == 0) hideUI();
}

// Minutes aren't split into hours: 75 gives "1:15", 5 gives "0:05" and 3600 gives "60:00".
std::string VideoPlayBehaviour::getTimeString(int seconds) { return fmt::format("{}:{:02}", seconds / 60, seconds % 60); }

// Keeps the flag, the player and the pictures of both play buttons in step; calling the player
// directly changes only the film.
void VideoPlayBehaviour::SetPlaying(bool playing) {
    isPlaying = playing;
    if (playing) videoPlayer->Play();
    else videoPlayer->Pause();
    imgBtnPlay->sprite = imgBtnPlay2->sprite = playing ? spritePause : spritePlay;
}

void VideoPlayBehaviour::ClickBtnPlay() { SetPlaying(!isPlaying); }

void VideoPlayBehaviour::btnSkinClick() {
    // Pausing before the question means WaitForAnswer() finds no running film and won't resume it,
    // which leaves that to the cancel handler.
    videoPlayer->Pause();
    auto* host = GameManagerSpell::Instance();
    if (!host) return PlayNextVideo();
    // The question may outlive this screen, so both handlers check the reference before using it.
    Ref<VideoPlayBehaviour> self(this);
    auto confirm = [self] { if (self) self->PlayNextVideo(); };
    auto cancel = [self] { if (self) self->SetPlaying(true); };
    host->AskChild("小朋友，你确定要跳过吗？", "ui/skip", confirm, cancel);
}

void VideoPlayBehaviour::ClickCanvas() {
    if (Bar()->IsActive()) hideUI();
    else showUI();
}

void VideoPlayBehaviour::showUI() {
    Bar()->SetActive(true);
    if (auto* host = GameManagerSpell::Instance()) host->ShowBtnBack();
    autoHideUITime = kBarFrames;
}
void VideoPlayBehaviour::hideUI() {
    // Hides both bars, whichever of them Bar() currently selects.
    goTool->SetActive(false);
    goTool2->SetActive(false);
    if (auto* host = GameManagerSpell::Instance()) host->HideBtnBack();
}

void VideoPlayBehaviour::ClickSlice(int frame) {
    if (videoPlayer) videoPlayer->SetFrame(frame);
}

void VideoPlayBehaviour::LoadResourceComplete() {
    btnSkin->SetActive(true);
    btnSkin2->SetActive(true);
}

// ---------- Played by the host application

void HevcVideoBehaviour::OnStart() {
    // Must precede the shared start: without a video list, that asks for the transition at once
    // and relies on this listener to open the next scene.
    Messenger::AddListener(MsgConstSpell::FinishShowTransition, this, &HevcVideoBehaviour::FinishShowTransition);
    AndroidDebug::AndroidLog("showVideoUi");
    SpellLessonVideos::OnStart();
}

void HevcVideoBehaviour::ShowVideo() {
    AndroidDebug::AndroidLog("PlayVideo");
    int level = SpellCourse::Instance().LevelId();
    bool isLesson = videoName == kLesson;
    bool isPackaged = level == 1 && LevelResListServiceSpell::getInstance().CheckVideoInBundle(1, videoName);
    // `videoIndex` already points past the current video. In a list of two, the first is sent with
    // "has previous" 0 and "has next" 1, the second with 1 and 0.
    bool hasNext = videoIndex < int(videoList.size());
    AndroidDebug::AndroidLog(hasNext ? "haveNextVideo true" : "haveNextVideo false");
    if (!isLesson) AndroidDebug::AndroidLog("showVieoNoProgressCmd");
    CallSpellHost(isLesson ? "showVieoWithProgressCmd" : "showVieoNoProgressCmd",
                  {ApplicationUtil::AddFileProtocol(VideoPath(videoName)), Flag(isPackaged), Flag(isLesson), Flag(videoIndex > 1),
                   Flag(hasNext), Flag(videoName != kTrailer)});
    if (!isLesson) return AndroidDebug::AndroidLog(isPackaged ? "showVieoNoProgressCmd1" : "showVieoNoProgressCmd2");
    std::string chapters = FileUtil::LoadFile(PathOfAddress(VideoPath(VIDEO_CONFIG_NAME)));
    // The chapters follow the command that shows the video, and only for the first lesson; an
    // empty or missing description sends nothing.
    if (!chapters.empty()) CallSpellHost("getVideoInfo", {chapters, std::to_string(level)});
}

void HevcVideoBehaviour::ChangeScene() {
    auto* host = GameManagerSpell::Instance();
    // After the trailer, or without a host object, the scene changes directly. Otherwise the
    // clouds are requested first, and FinishShowTransition() completes the change once they are
    // reported shown.
    if (videoName == kTrailer || !host) return SpellLessonVideos::ChangeScene();
    int category = ApplicationUtil::GetCategory(SpellCourse::Instance().LevelId());
    host->ShowTransitionNative(true, "HevcVideoBehaviour", category - 1);
}
void HevcVideoBehaviour::FinishShowTransition(const std::string& receiver) {
    // The message carries the name given with the request, so transitions requested by others are
    // ignored.
    if (receiver == "HevcVideoBehaviour") SpellLessonVideos::ChangeScene();
}

void HevcVideoBehaviour::LoadResourceComplete() { CallSpellHost("LoadResComplete"); }

void HevcVideoBehaviour::FinishPlayCallback() {
    // Also covers a video that ends without having reported its first frame, which would otherwise
    // leave the clouds up.
    RemoveClouds();
    PlayNextVideo();
}
void HevcVideoBehaviour::PlayFirstFrameCallback() { RemoveClouds(); }
void HevcVideoBehaviour::ClickBackCallback() { SpellNavigation::GoMainScene(true); }

void SingleHevcVideoBehaviour::OnStart() {
    using enum SingleVideoTypeSpell;
    auto& type = ApplicationUtilSpell::singleVideoType;
    // Stored in the shared type, not just used here, because GoBack() reads it again to find the
    // scene.
    if (isOpeningVideo) type = Opening;
    if (type == Opening) SpellCourse::Instance().RequestSettings();
    // Indexed by the value of the type, like `kScenes` in GoBack(). A new type needs an entry at
    // the same position in both tables.
    static constexpr const char* kFiles[] = {"open.mp4", "write.mp4", "dictionary1.mp4", "dictionary2.mp4"};
    std::string address = Folders::Packaged() + "/PinYin/res/SingleVideo/" + kFiles[int(type)];
    CallSpellHost("showOpeningVieoCmd", {ApplicationUtil::AddFileProtocol(address), Flag(type == Opening)});
}

void SingleHevcVideoBehaviour::GoBack() {
    static constexpr const char* kScenes[] = {"LaunchScene", "WriteListScene", "DictionaryScene", "DictionaryScene"};
    LoadSpellScene(kScenes[int(ApplicationUtilSpell::singleVideoType)], true);
}
