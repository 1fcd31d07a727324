/*
 * Builds on Family to give settings tests a logged-in child with progress and a way to work the
 * settings by story steps. SetUp doesn't log in, so a derived fixture calls LogIn itself before it
 * opens a course with OpenSettings. Play then passes its steps on one at a time and turns "yes"
 * and "no" into taps on whichever message box is up.
 */
#pragma once
#include "../account/family.h"
#include "account/user_api_spell.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/ui/button.h"
#include "progress/stores/english_study_progress_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "progress/stores/progress_service.h"
#include "progress/stores/study_progress_service.h"

// A family whose child has done two levels of each course, and whose parents look behind the gears.
class Parents : public Family {
protected:
    static constexpr auto L = AppType::Chinese, P = AppType::Spell, E = AppType::English, M = AppType::Math, K = AppType::Knowledge;

    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
    }
    void TearDown() override {
        Network::SetReachability(Reach::Local);
        Family::TearDown();
    }

    void LogIn() {
        // Pinyin is missing here because its user comes from another service and goes into a
        // membership of its own.
        for (auto course : {L, E, M, K})
            CourseMembership::Of(course).SetUserInfo(Get(Make<UserApi>(CourseOf(course))->MobileLoginByOther("13800000038")).Data);
        MembershipPinYin::Instance().SetUser(Get(Make<UserDalSpell>()->MobileLogin("13800000038")).Data);
        for (int level : {1, 2}) {
            // Four stores get levels 1 and 2. Knowledge gets none here, so a test that needs
            // progress there adds it.
            StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
            MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
            EnglishStudyProgressService::getInstance().UpdateProgressForLevel(level, EnglishStudyType::Game, 1);
            ProgressService::getInstance().UpdateProgressForLevel(level, LevelResTypeSpell::Game, 100);
        }
    }

    static void OpenSettings(AppType course) {
        currentAppType = course;
        GameManager::DestoryInstance();
        if (course == P) {
            Open("SettingPanels");
            Spawn("Prefabs/Main/SettingUI", Find("CanvasPopup"));
        } else {
            // Indexed by the value of AppType, so the order must follow that enum; the empty name
            // holds the place of Pinyin, which took the branch above.
            constexpr const char* kScenes[] = {"SettingScene", "", "EnglishSettingScene", "MathSettingScene", "KnowSettingScene"};
            Open(kScenes[int(course)]);
        }
        PlayFor(0.5);
    }

    static bool ShowsMessageBox() { return !Shown({"btnCancel", "btnCancel2"}).empty(); }
    // Steps of a story; "yes" and "no" answer the box that shows.
    static void Play(std::initializer_list<std::string> steps) {
        for (auto& step : steps) {
            // The path is looked up when its turn comes, since an earlier step may have opened the
            // box. Without a box the path is empty, so check ShowsMessageBox first where one may
            // be missing.
            PlayStoryStep(step == "yes" ? "tap " + Shown({"btnConfirm"}) : step == "no" ? "tap " + Shown({"btnCancel", "btnCancel2"}) : step);
            PlayFor(0.1);
        }
    }

private:
    static std::string Shown(std::initializer_list<std::string_view> names) {
        for (auto* button : FindAll<Button>())
            if (std::ranges::find(names, button->object->name) != names.end()) return button->object->Path();
        return {};
    }
};
