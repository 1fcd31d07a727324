/*
 * Takes the child through a page: a tap on the microphone opens a recording, a second tap or the
 * end of the time closes it, and Judge and Marking decide what follows. The host records and sends
 * its score to GetScore, whose static callback and score link it to MicManager. Save closes the
 * page and brings the next one or ends the game. GlobalManager::error counts the failures on the
 * page, and GlobalManager::stop blocks taps while a result is judged or the skip panel asks.
 */
#include "courses/english/talk/follow_record.h"

#include "base/native_host.h"
#include "base/preference_keys.h"
#include "courses/english/talk/follow_stage.h"
#include "courses/level/level_scene_helper.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/skeleton/armature_view.h"
#include "progress/stores/english_study_progress_service.h"
#include "shell/game_manager.h"

SC_CLASS(FollowTalk::GetScore, Component, _instance, _score, Mp3File, ScoreCallback)
SC_CLASS(FollowTalk::MicManager, Component, _instance, mic, _animation, _bgAnim, Bg_Image, ring, touch_anim, record_anim, save_anim, record_time,
         total_record_time, local_wait_time, startRecord, isStartRecord, Touch, PlaySkeletonAnim, Save)
SC_CLASS(FollowTalk::SkipRecord, Component, _instance, panel, button, CanTouch, lockLevel, SetLockLevel, ShowSkip, Touch, Confirm, Cancel)

namespace FollowTalk {
namespace {

constexpr double kGood = 40;          // a score above this is a good reading
constexpr int kAttempts = 2;          // scored attempts for each page and day
constexpr double kPageLeaves = 2;     // seconds

}  // namespace

// ---------- What the host says

void GetScore::ScoreCallback(const std::string& score) {
    // "85+a.mp3" gives the score 85 and the file a.mp3. A reply that ends in "+" names no
    // recording and clears hasMicrophone.
    auto parts = Split(score, "+");
    // Set first, so a reply with an error counts as 0 and doesn't leave the last score standing.
    _score = "0";
    hasMicrophone = !score.ends_with("+");
    if (parts.size() > 1 && parts[0].find("error") == std::string::npos) {
        Log("--------分数-----" + parts[0]);
        _score = parts[0];
        Mp3File = parts[1];
    }
    // An error runs the callback too, which ends the wait. It is emptied before the call, so it
    // can't run twice.
    if (auto waiting = std::exchange(callback, {})) waiting();
}

// The host replies to an object by its name, so a late reply misses the renamed object. The next recording uses the new name.
void GetScore::StopListening() {
    callback = {};
    object->name = "Score" + std::to_string(++answersMissed);
}

// ---------- Recording

void MicManager::PlaySkeletonAnim(int id, bool loop) { _animation->Play(std::to_string(id), loop ? 0 : -1); }

void MicManager::Invite() {
    PlaySkeletonAnim(touch_anim, true);
    mic->Need<RayerButton>()->Interactable = true;
}

void MicManager::Touch() {
    if (GlobalManager::stop || GlobalManager::_instance->HasEnded()) return;
    if (startRecord) return Check();
    startRecord = isStartRecord = GlobalManager::record = true;
    PlaySkeletonAnim(record_anim, true);
    _bgAnim->object->SetActive(true);
    _bgAnim->Play(std::to_string(save_anim), 0);
    Bg_Image->SetActive(true);
    SkipRecord::_instance->CanTouch = true;
    Record();
}

void MicManager::Record() {
    GetScore::_score = "0";
    hasAnswer = false;
    // After two failures, or two attempts today, the microphone still plays its part but the host
    // isn't called, so no answer will come; Judge treats the same two cases without waiting for
    // one.
    if (GlobalManager::error >= kAttempts || GlobalManager::_instance->AttemptsToday() >= kAttempts) return;
    GetScore::callback = WhileHere([this] { hasAnswer = true; });
    auto sentence = GlobalManager::_instance->GetText().at(size_t(GlobalManager::step));
    CallHost("StartRecordNative", {sentence, GetScore::_instance->object->name, "ScoreCallback"});
}

void MicManager::OnFrame() {
    if (!startRecord || !isStartRecord) return;
    record_time += Time::Delta();
    ring->fillAmount = record_time / total_record_time;
    if (record_time >= total_record_time) Check();
}

void MicManager::Rest() {
    // Resets only the state and the display; the host is not told until StopRecordNative or
    // resolveStopRecord is called.
    startRecord = isStartRecord = GlobalManager::record = false;
    record_time = 0;
    PlaySkeletonAnim(1, false);
    _bgAnim->Stop();
    _bgAnim->object->SetActive(false);
    ring->fillAmount = 0;
    Bg_Image->SetActive(false);
    SkipRecord::_instance->CanTouch = false;
}

void MicManager::Check() {
    Rest();
    GlobalManager::stop = true;
    Start(Judge());
}

// ---------- Scoring

Task<> MicManager::Judge() {
    if (Network::Reachability() == Reach::None) {
        // The name changes before the host is told to stop, so a reply to that call misses. The
        // turn then counts as a failure with a score of 0, but uses none of the day's attempts.
        GetScore::_instance->StopListening();
        CallHost("resolveStopRecord");
        GetScore::_score = "0";
        co_await TellNoNetwork();
    } else if (GlobalManager::error < kAttempts) {
        if (GlobalManager::_instance->AttemptsToday() >= kAttempts) co_return Save();
        // No reply in time, or no microphone: the page ends without coins, and no attempt is
        // counted.
        if (!co_await AwaitScore() || !GetScore::hasMicrophone) co_return Save();
        auto& lesson = *GlobalManager::_instance;
        lesson.use_chance->Raise(lesson.id, GlobalManager::step, lesson.Pages());
    }
    // After two failures the score is still "0" from Record, so Marking ends the page with one
    // coin.
    co_await Marking();
}

// Tells the parent once a visit, unless they ask to be reminded.
Task<> MicManager::TellNoNetwork() {
    if (Preferences::GetInt(kNetworkAlert) != 0) co_return;
    Async<> seen;
    GameManager::Instance()->ShowNetworkAlert("网络不好，请联系家长", kNetworkAlert, [seen] { seen.Resolve(); });
    co_await seen;
}

Task<bool> MicManager::AwaitScore() {
    CallHost("StopRecordNative");
    for (float waited = 0; !hasAnswer; waited += Time::Delta()) {
        if (waited >= local_wait_time) {
            // Otherwise a late reply would be taken as the answer to the next recording.
            GetScore::_instance->StopListening();
            CallHost("resolveStopRecord");
            co_return false;
        }
        co_await NextFrame();
    }
    co_return true;
}

Task<> MicManager::Marking() {
    auto& voices = *HintClips::_instance;
    auto& player = ClipManager::_instance->player;
    double score = 0;
    bool isGood = ParseNumber(GetScore::_score, score) && score > kGood;
    if (isGood) {
        player->Play(voices.GetRandomRightClip());
        voices.PlayAnimForRightWait();
        co_await Reward(GlobalManager::error == 0 ? 3 : 2);
        voices.PlayAnimForRightContinue(WhileHere([this] { Save(); }));
    } else if (GlobalManager::error < kAttempts) {
        co_await TryAgain();
    } else {
        player->Play(voices.wrong_clip.at(4));
        voices.PlayAnimForNextWait();
        co_await Reward(1);
        voices.PlayAnimForNextContinue(WhileHere([this] { Save(); }));
    }
}

Task<> MicManager::Reward(int coins) {
    Async<> collected;
    LevelSceneHelper::ShowGoldCollector(coins, -1, [collected] { collected.Resolve(); });
    co_await collected;
}

Task<> MicManager::TryAgain() {
    auto& voices = *HintClips::_instance;
    auto& player = ClipManager::_instance->player;
    // error rises after its value is used: the first failure plays clip 0 and the second clip 1.
    // Then error is 2, and the next turn isn't scored.
    auto knock = voices.wrong_clip.at(3), encouragement = voices.wrong_clip.at(size_t(GlobalManager::error++));
    voices.PlayAnimForWrongWait();
    for (auto& voice : {knock, encouragement}) {
        if (voice) player->Play(voice);
        co_await Seconds(LengthOf(voice.Get()));
    }
    voices.PlayAnimForWrongContinue(WhileHere([this] { Start(Turn()); }));
}
Task<> MicManager::Turn() {
    co_await ClipManager::_instance->Repeat();
    // Touch returns at once while stop is set, and Check has set it, so stop must be false again
    // by now.
    Touch();
}

void MicManager::Save() {
    Rest();
    GlobalManager::stop = true;
    // The next page gets its own two tries.
    GlobalManager::error = 0;
    auto& bar = *ToolBarProcessManager::_instance;
    if (bar.IsLast()) {
        Log("下一个场景");
        GlobalManager::_instance->UpdateToServer();
        return GlobalManager::_instance->End();
    }
    PanelManager::_instance->MoveLeft();
    // The delay must outlast the slide, whose time depends on PanelManager::speed; otherwise the
    // page would jump to the right while still moving.
    After(kPageLeaves, [] {
        PanelManager::_instance->SetRight();
        ToolBarProcessManager::_instance->Next();
        ClipManager::_instance->Next();
        PageViewManger::_instance->Setup();
    });
}

void MicManager::Release() {
    startRecord = isStartRecord = GlobalManager::record = false;
    GetScore::callback = {};
    GetScore::_score = "0";
    CallHost("resolveStopRecord");
}
void MicManager::OnDestroy() { Preferences::SetInt(kNetworkAlert, 0); }

// ---------- Skipping

void SkipRecord::OnStart() {
    panel->SetActive(false);
    lockLevel = Preferences::GetInt(EnglishUserDefaultKey::PassTeaching);
    SetLockLevel(lockLevel);
}

// 0: only a lesson that was finished before can be skipped; 1: none; 2: all.
void SkipRecord::SetLockLevel(int level) {
    bool isDone = EnglishStudyProgressService::getInstance().CompleteGame(GlobalManager::_instance->id);
    // Can only hide the button; ShowSkip brings it back.
    if (level == 1 || (level == 0 && !isDone)) button->SetActive(false);
}

void SkipRecord::Ask(bool isAsking) {
    panel->SetActive(isAsking);
    GlobalManager::stop = isAsking;
    // Freezes the time without ending the recording: asked after 2 of the 6 seconds, the child has
    // 4 left after Cancel.
    MicManager::_instance->isStartRecord = !isAsking;
}
void SkipRecord::Touch() {
    if (CanTouch) Ask(true);
}
void SkipRecord::Cancel() {
    if (CanTouch) Ask(false);
}
void SkipRecord::Confirm() {
    // A second tap finds CanTouch false, so the game is ended once.
    if (!std::exchange(CanTouch, false)) return;
    panel->SetActive(false);
    MicManager::_instance->Release();
    GlobalManager::_instance->UpdateToServer();
    GlobalManager::_instance->End();
}

}  // namespace FollowTalk
