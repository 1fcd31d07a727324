/*
 * Asks for confirmation and then resets whichever course is open. Reset picks the way by
 * `currentAppType`: literacy and maths hand over to their progress services, while Knowledge and
 * Pinyin run here as background tasks with a loading message. For literacy and Pinyin, local
 * counters and screens follow only after the main reset has succeeded.
 */
#include "settings/course_reset.h"

#include "account/learned_today.h"
#include "account/membership.h"
#include "account/login_step.h"
#include "base/preference_keys.h"
#include "courses/knowledge/pages/request_base.h"
#include "courses/pinyin/main_level_ui.h"
#include "courses/pinyin/main_ui.h"
#include "engine/io/preferences.h"
#include "progress/exam_lists.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/rewards/ranks.h"
#include "progress/rewards/trophies.h"
#include "progress/stores/math_study_progress_service.h"
#include "progress/stores/progress_service.h"
#include "progress/stores/study_progress_service.h"
#include "settings/panels.h"

namespace {

constexpr char kWaiting[] = "正在重置课程", kDone[] = "重置课程成功";

// The tests start over too, but only after the characters have.
void ForgetLiteracy() {
    Trophies::DeleteCache();
    SetLearnedToday(0);
    for (auto* key : {UserDefaultKey::LearnTotalCount, UserDefaultKey::LearnTotalTemp, UserDefaultKey::LearnExamTemp}) Preferences::SetInt(key, 0);
    ChineseStudyTimeService::getInstance().Forget();
    // Not waited for, and its outcome is ignored, so `done` doesn't depend on the tests' reset.
    SettingsHost().Start(Ignore(ExamDal::SetExamProgress(0, 0)));
}

// Finishes the reset even if a parent stops waiting and leaves the course: the servers finish it too.
template <class T> Task<T> RunToTheEnd(Task<T> reset) {
    SettingsHost().ShowLoading(kWaiting);
    auto answer = co_await std::move(reset);
    SettingsHost().HideLoading();
    co_return answer;
}

Task<> ResetKnowledge(Action done) {
    bool isClean = co_await RunToTheEnd(RequestBase::CleanProgress());
    if (!isClean) co_return;  // people have been told why
    SettingsHost().ShowMsg(kDone);
    done();
}

Task<> ResetPinyin(Action done) {
    auto left = co_await RunToTheEnd(ProgressService::getInstance().Reset());
    // The error's own text is shown if it has one, else a general message.
    if (!left) co_return SettingsHost().ShowMsg(left.Error().message.empty() ? "重置课程失败！" : left.Error().message);
    auto& child = MembershipPinYin::Instance().CurLoginUser;
    // A success carries the number of resets left. It is stored before `done` runs, because the
    // learning settings then read ResetCount again to label their reset row and to close it at 0.
    if (child) child->ResetCount = *left;
    // These screens may not be open, so each is refreshed only if it is found.
    if (auto* main = FindComponent<MainUIPinYin>()) main->UpdateUserInfo();
    if (auto* levels = FindComponent<MainLevelUI>()) levels->refreshUI();
    if (auto* ranks = FindComponent<MainRankUI>()) ranks->Refresh();
    SettingsHost().ShowMsg(kDone);
    done();
}

void Reset(Action done) {
    switch (currentAppType) {
        case AppType::Chinese:
            // The service calls back only after a success, so the flag needs no check.
            return StudyProgressService::getInstance().ResetProgress([done](bool) {
                ForgetLiteracy();
                done();
            });
        case AppType::Math: return MathStudyProgressService::getInstance().ResetProgress();
        case AppType::Knowledge: return RunInBackground(ResetKnowledge(done));
        case AppType::Spell: return RunInBackground(ResetPinyin(done));
        case AppType::English: return;  // has no reset
    }
}

}  // namespace

void ResetCourse(Action done) {
    SettingsHost().ShowConfirmBox("重置课程后会删除所有学习进度，是否继续？", [done] { Reset(done); }, {}, TextAlign::MiddleCenter, "重置", "取消");
}
