/*
 * Runs the medal cabinet: a medal sets itself up from its object's name, and a tap sends a saying
 * or a hint to the `TrophyManager` above it, which shows the balloon and plays the voice. A medal
 * counts as won if its flag is stored or its count has reached the total. The count is read once,
 * in `OnStart`, but the flag again at each tap.
 */
#include "progress/rewards/trophy_manager.h"

#include "engine/scene/resources.h"
#include "progress/rewards/trophies.h"
#include "progress/rewards/trophy_animation_controller.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/package_scene_helper.h"

SC_CLASS(TrophyManager, Component, hint, audio, ClickClose)
SC_CLASS(TrophyHintManager, Component, m_hintText, ShowHint, SetText)
SC_CLASS(TrophyStateInfo, Component, medal, veil, counter, m_currentNum, m_totalNum, OnClick)

namespace {

constexpr const char* kSayings[Trophies::kCount] = {
    "天才就是99%的汗水加1%的灵感", "读书破万卷，下笔如有神",   "书山有路勤为径，学海无涯苦作舟", "学如逆水行舟，不进则退",
    "聪明在于勤奋，天才在于积累",   "重复是学习之母",           "少壮不努力，老大徒伤悲",         "三人行，必有我师焉",
    "学而时习之，不亦说乎？",       "知识就是力量",             "学习从来无捷径，循序渐进登高峰",
};

}  // namespace

void TrophyManager::Say(const std::string& words) {
    // Without this, an earlier `Speak` could hide the new balloon when its own time runs out.
    speaking.Stop();
    speaking = Start(Speak(words));
}
Task<> TrophyManager::Speak(std::string words) {
    constexpr double kLeast = 3;  // seconds that the balloon stays, even without a voice
    double end = Time::Now() + kLeast;
    hint->SetText(words);
    hint->ShowHint(true);
    // The text is also the clip's name, so a changed saying needs a clip to match.
    co_await AudioHelper::PlayAndWait(audio, "Trophy/" + words);
    // A voice of 1 second leaves 2 to wait; one of 5 seconds leaves none.
    co_await Seconds(std::max(0.0, end - Time::Now()));
    hint->ShowHint(false);
}
void TrophyManager::ClickClose() { PackageSceneHelper::LoadMainScene(); }

void TrophyStateInfo::OnStart() {
    int64_t number = 0;
    // "item3" gives 3. `substr` throws for a name shorter than "item".
    ParseNumber(std::string_view(object->name).substr(std::string_view("item").size()), number);
    id = std::clamp(int(number), 1, Trophies::kCount);
    GetLocalData();
    TrophyAnimationController::SetLook(*medal, id);
    counter->object->Parent()->SetActive(id != Trophies::kNextDay);
    counter->text = std::to_string(m_currentNum) + "/" + std::to_string(m_totalNum);
    SetAble(Trophies::GetCache(id) || CheckTrophyProcess());
}

void TrophyStateInfo::GetLocalData() {
    if (id == Trophies::kNextDay) {
        m_totalNum = 1;
        m_currentNum = Trophies::GetCache(id);
        return;
    }
    m_totalNum = Trophies::Threshold(id);
    // Capped for the counter: 35 characters show as 20/20 on medal 4.
    m_currentNum = std::min(m_totalNum, int(StudyProgressService::getInstance().GetListNoExam().size()));
}

// It may also have been won on another device.
void TrophyStateInfo::OnClick() {
    bool isGot = Trophies::GetCache(id) || CheckTrophyProcess();
    medal->Play("2");
    object->GetInParents<TrophyManager>()->Say(isGot ? kSayings[id - 1] : "还没有获得这个奖杯哦");
}
