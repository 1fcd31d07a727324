/*
 * Tries the learning settings by what the course then does, not by what is stored. Each row of the
 * table names a course, a key, a choice and one of the probes, which are the methods that return
 * bool. The test taps the choice on the settings screen, runs the probe, restarts the program and
 * runs the probe again. A probe therefore has to work twice in a row and sets up its own scene,
 * clock or network.
 */
#include "../account/family.h"
#include "account/user_api_spell.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "content/download_permission.h"
#include "content/spell_catalogue.h"
#include "courses/english/main/english_main_new_view.h"
#include "courses/english/main/english_video_behaviour.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/toolbar.h"
#include "courses/literacy/map/level_item.h"
#include "courses/literacy/test/exam_hint_dialog.h"
#include "courses/math/level/math_level_tool.h"
#include "courses/math/map/math_level_item.h"
#include "courses/pinyin/level_scene_ui.h"
#include "engine/run/folders.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/ui/scroll_view.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/limits/study_limiter.h"
#include "progress/stores/english_study_progress_service.h"
#include "progress/stores/math_study_progress_service.h"
#include "progress/stores/progress_service.h"
#include "progress/stores/study_progress_service.h"
#include "settings/learning_settings.h"
#include "shell/game_manager_spell.h"

namespace {

// The values also pick the scene in OpenSettings, so their order there matters.
constexpr auto L = AppType::Chinese, P = AppType::Spell, E = AppType::English, M = AppType::Math, K = AppType::Knowledge;

// A family whose child has done two levels of each course and plays another one.
class Settings : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
    }
    void TearDown() override {
        // The probes for downloads switch to mobile data, so the network is put back before the
        // family is torn down.
        Network::SetReachability(Reach::Local);
        Family::TearDown();
    }

    void LogIn() {
        for (auto course : {L, E, M, K})
            CourseMembership::Of(course).SetUserInfo(Get(Make<UserApi>(CourseOf(course))->MobileLoginByOther("13800000038")).Data);
        MembershipPinYin::Instance().SetUser(Get(Make<UserDalSpell>()->MobileLogin("13800000038")).Data);
        // With levels 1 and 2 done, 3 is the next in order and 4 skips one. The probes below count
        // on exactly this.
        for (int level : {1, 2}) {
            StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
            MathStudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
            EnglishStudyProgressService::getInstance().UpdateProgressForLevel(level, EnglishStudyType::Game, 1);
            ProgressService::getInstance().UpdateProgressForLevel(level, LevelResTypeSpell::Game, 100);
        }
    }

    static void OpenSettings(AppType course) {
        currentAppType = course;
        if (course == P) {
            Open("SettingPanels");
            Spawn("Prefabs/Main/SettingUI", Find("CanvasPopup"));
            PlayFor(0.5);
            // Pinyin keeps these settings behind a tab of its panel, while the other courses open
            // them as a scene.
            PlayStoryStep("tap Menu/system");
        } else {
            // Indexed by the value of AppType; the empty entry is Pinyin's, which took the other
            // branch.
            constexpr const char* kScenes[] = {"SettingScene", "", "EnglishSettingScene", "MathSettingScene", "KnowSettingScene"};
            GameManager::DestoryInstance();
            Open(kScenes[int(course)]);
        }
        PlayFor(0.5);
    }

    // As a parent does it: the row comes into view, and a finger goes to the choice.
    static void Tap(const std::string& key, int choice) {
        auto* row = Find(key);
        // A failed assertion leaves Tap alone; the caller goes on and runs its probe with the
        // setting unchanged.
        ASSERT_TRUE(row) << key;
        auto* view = row->GetInParents<ScrollView>();
        auto* content = row->Parent();
        // The part of the list that doesn't fit into the view; zero or less means that nothing
        // scrolls.
        float hidden = content->Size().y - view->object->Size().y;
        float above = -row->AnchoredPosition().y - view->object->Size().y / 2;
        // Position 1 is the top and 0 the bottom, and the row should come to the middle. With a
        // list of 1000, a view of 400 and a row at -500, hidden is 600 and above is 300, which
        // gives 0.5. A row at -100 gives a negative value, which is clamped and stays at the top.
        view->SetVerticalPosition(hidden > 0 ? 1 - Clamp01(above / hidden) : 1);
        PlayFor(0.1);
        auto* control = row->Find("Switch") ? "/Switch" : nullptr;
        // A row has a switch, a list of options or a slider. A switch is tapped once whatever the
        // choice says, so its rows in the table must name the state that one tap leads to.
        PlayStoryStep("tap " + key + (control ? control : row->Find("Options") ? "/Options/Choice" + std::to_string(choice) : "/Slider/Stops/Choice" + std::to_string(choice)));
        // Turning some settings on asks for consent first, and without this tap the choice
        // wouldn't be made.
        if (Shows("开启")) PlayStoryStep("tap GameManagerSpell/PanelMessage/PanelMessageBg/btnConfirm");
        PlayFor(0.1);
    }

public:
    // ---------- What the course does

    bool RestsAfterHalfAnHour() {
        Open("ComingSoonScene");
        SpellCourse::Instance().SetPlaySpell("1");
        StudyTime::Of(currentAppType).BeginPlay();
        // The wall clock jumps instead of the test waiting: 31 minutes pass the limit of half an
        // hour, and 6 more are enough for the rest to end.
        Time::SetWall(Time::Wall() + 31 * 60);
        StudyTime::Of(currentAppType).CheckPlayTime();
        PlayFor(0.1);
        bool rests = ActiveSceneName().ends_with("RestScene");
        Time::SetWall(Time::Wall() + 6 * 60);
        StudyTime::Of(currentAppType).CheckPlayTime();
        PlayFor(1);
        // True needs both halves: a rest that began and one that was over in time. A course
        // without a limit already fails the first.
        return rests && !ActiveSceneName().ends_with("RestScene");
    }

    // The third one, after the child has done enough new ones today.
    bool OpensOneMoreLevel() {
        switch (currentAppType) {
            case L:
                // The Chinese course is given five finished levels for today, the others one,
                // before the third level is tried.
                for (int i = 0; i < 5; ++i) ChineseStudyTimeService::getInstance().SetLastCompleteTime();
                return OpensLevel(3);
            case P: {
                StudyTimeServiceSpell::getInstance().SetLastCompleteTime();
                Open("SettingPanels");
                auto* screen = Spawn("Prefabs/Main/LevelSceneUI", Find("CanvasPopup"))->Need<LevelSceneUI>();
                screen->SetBinding(3);
                screen->BeginStudy();
                // The refusal shows as a message, so its absence means that the level may open.
                return !Shows("一天只能游戏一个关卡，明天再来玩吧");
            }
            default: StudyLimiter::Of(currentAppType).SetLastCompleteTime(); return OpensLevel(3);
        }
    }
    bool OpensLevelOutOfOrder() { return OpensLevel(4); }
    bool OpensLevel(int level) {
        if (currentAppType == E) {
            Open("EnglishMainSceneNew");
            FindComponent<EnglishMainNewView>()->ClickPart(0, level);
            PlayFor(0.1);
            return !Shows("一天只能学习一个关卡，明天再来玩吧");
        }
        Open(currentAppType == L ? "MainScene" : "MathMainScene");
        // The map needs time to build its items before one of them can be asked.
        PlayFor(2);
        // Here one item answers for whatever level it is given, while mathematics asks the item of
        // that very level.
        if (currentAppType == L) return Ref(FindComponent<MLevelItem>())->CheckPermissions(level);
        return Find("levelItem" + std::to_string(level), true)->Need<MathLevelItem>()->CheckPermissions(level);
    }

    // A lesson that is new to the child.
    bool LetsSkipALesson() {
        // Levels 1 and 2 are done, so a button to skip would show for them for another reason.
        LevelSceneHelper::LevelId = 3;
        if (currentAppType == L) {
            Spawn("Prefabs/Level/Toolbar")->GetBelow<Toolbar>()->SetStatus(ToolbarStatus::Study);
            // The Chinese toolbar is judged by whether the button can be found, the one of
            // mathematics by whether it is active.
            return Find("btnNext");
        }
        if (currentAppType == M) {
            auto* bar = Spawn("MathPrefabs/Level/MathLevelTool")->Need<MathLevelTool>();
            bar->SetStatus(MathLevelTool::LevelToolStatus::Lesson, 0);
            return bar->btnNext->IsActive();
        }
        auto way = Make<LoadVideoSceneCtrl>();
        way->VideoNameList = {"lesson.mp4"};
        way->VideoList = {Folders::Packaged() + "/video/vom_hops.mp4"};
        LoadingCtrl::getInstance().AddScene(way);
        LoadingCtrl::getInstance().GoLoading();
        // Loading takes a varying time, so this waits for the scene, but ten seconds at the
        // longest.
        for (int i = 0; i < 100 && ActiveSceneName() != "EnglishVideoScene"; ++i) PlayFor(0.1);
        PlayFor(0.1);
        return Ref(FindComponent<EnglishVideoBehaviour>())->btnSkin->IsActive();
    }

    bool DeclinesATestAlone() {
        Ref dialog = Spawn("Prefabs/MainFirstSkip/ExamHintDialog")->Need<ExamHintDialog>();
        dialog->ClickClose();
        PlayFor(0.1);
        // The Ref turns false when the dialog is destroyed. If a parent has to confirm first, the
        // dialog is still there and the answer is false.
        return !dialog;
    }

    bool FetchesOverMobileData() {
        Network::SetReachability(Reach::Mobile);
        // Clears the days on which a reminder was shown, so that one from an earlier probe can't
        // change this answer.
        ApplicationUtil::AlreadyRemind4GDay = ApplicationUtil::AlreadyRemind4GDayMath = ApplicationUtil::AlreadyRemind4GDayEnglish = 0;
        if (currentAppType != P) return DownloadHelper::CheckPermissions(currentAppType, {}, {}, true);
        Open("SettingPanels");
        // Pinyin asks in a message box from inside a task, so the probe starts the task and looks
        // for the question instead of reading a result.
        GameManagerSpell::Instance()->Start(AskForPinyin());
        PlayFor(0.1);
        return !Shows("当前的网络不是Wi-Fi网络，继续可能会产生流量资费，是否确定要继续");
    }
    // Drops the result, since the host is given a task without a value.
    static Task<> AskForPinyin() { (void)co_await DownloadHelper::AskForSpellLevel(); }
    bool FetchesAheadOverMobileData() {
        Network::SetReachability(Reach::Mobile);
        auto pack = std::make_shared<LocalLevelResInfo>();
        pack->LevelId = 9, pack->ResType = LevelResTypeSpell::Game, pack->LevelFile = Deployment("host.packs") + "9";
        auto& ahead = DownloadLevelServiceSpell::getInstance();
        ahead.AddItem(pack);
        ahead.StartDownload();
        // Read right after the start, so the answer is whether the download was let through, not
        // whether it succeeded. It is then stopped, so that nothing goes on into the next probe.
        bool begins = ahead.IsDownloading;
        ahead.StopDownload();
        return begins;
    }

    bool PlaysMusic() { return ApplicationUtil::EnablePlayBgAudio(); }
    bool PlaysSounds() { return ApplicationUtil::EnablePlayEffectAudio(); }
};

TEST_F(Settings, EveryCourseObeysEachOfItsSwitchesAtOnceAndTheNextDay) {
    struct Case {
        AppType course;
        const char* key;
        int choice;
        // The probes are public because the test, a class derived from this fixture, may not form
        // &Settings::name for protected members.
        bool (Settings::*does)();
        bool answer;
    };
    using U = UserDefaultKey;
    // The choice is the position in the row, counted from 0, and the last value is what the probe
    // must return. Some settings appear more than once to show that the choice makes the
    // difference: TimeLimit 2 brings no rest and 1 does, and PassTeaching lets a new lesson be
    // skipped with 2 but not with 0 or 1.
    const Case cases[] = {
        {L, U::TimeLimit, 2, &Settings::RestsAfterHalfAnHour, false},
        {L, U::TimeLimit, 1, &Settings::RestsAfterHalfAnHour, true},
        {L, U::LevelLimit, 0, &Settings::OpensOneMoreLevel, false},
        {L, U::LevelLimit, 2, &Settings::OpensOneMoreLevel, true},
        {L, U::PassTeaching, 0, &Settings::LetsSkipALesson, false},
        {L, U::PassTeaching, 1, &Settings::LetsSkipALesson, false},
        {L, U::PassTeaching, 2, &Settings::LetsSkipALesson, true},
        {L, U::LearnInOrder, 1, &Settings::OpensLevelOutOfOrder, false},
        {L, U::ExamNeedVerify, 0, &Settings::DeclinesATestAlone, true},
        {L, U::Allow4GDownload, 1, &Settings::FetchesOverMobileData, false},
        {L, U::DownloadCheckByParent, 1, &Settings::FetchesOverMobileData, false},
        {L, U::BgAudioIndex, 0, &Settings::PlaysMusic, false},
        {L, U::EffectAudioIndex, 0, &Settings::PlaysSounds, false},

        {M, U::TimeLimit, 1, &Settings::RestsAfterHalfAnHour, true},
        {M, U::LevelLimit, 0, &Settings::OpensOneMoreLevel, false},
        {M, U::PassTeaching, 2, &Settings::LetsSkipALesson, true},
        {M, U::FreeModeIndex, 0, &Settings::OpensLevelOutOfOrder, false},
        {M, U::Allow4GDownload, 1, &Settings::FetchesOverMobileData, false},
        {M, U::DownloadCheckByParent, 1, &Settings::FetchesOverMobileData, false},
        {M, U::BgAudioIndex, 0, &Settings::PlaysMusic, false},
        {M, U::EffectAudioIndex, 0, &Settings::PlaysSounds, false},

        {E, U::TimeLimit, 1, &Settings::RestsAfterHalfAnHour, true},
        {E, U::LevelLimit, 1, &Settings::OpensOneMoreLevel, false},
        {E, U::PassTeaching, 2, &Settings::LetsSkipALesson, true},
        {E, U::Allow4GDownload, 1, &Settings::FetchesOverMobileData, false},
        {E, U::DownloadCheckByParent, 1, &Settings::FetchesOverMobileData, false},

        {K, U::TimeLimit, 1, &Settings::RestsAfterHalfAnHour, true},

        {P, U::TimeLimit, 1, &Settings::RestsAfterHalfAnHour, true},
        {P, AppConstSpell::UserDefault_SettingLevelLimit, 0, &Settings::OpensOneMoreLevel, false},
        {P, AppConstSpell::UserDefault_Setting4GAlert, 1, &Settings::FetchesOverMobileData, false},
        {P, AppConstSpell::UserDefault_Setting4GBgDownload, 1, &Settings::FetchesAheadOverMobileData, true},
        {P, AppConstSpell::UserDefault_SettingPlayBgAudio, 0, &Settings::PlaysMusic, false},
    };
    std::set<std::string> tried;
    for (auto& [course, name, choice, does, answer] : cases) {
        // Names ending in "_Spell" are already complete keys. The others are shared by several
        // courses, and the course turns them into its own, Pinyin's time limit included.
        auto key = std::string(name).ends_with("_Spell") ? name : CourseOf(course).Key(name);
        SCOPED_TRACE(key + " " + std::to_string(choice));
        tried.insert(key);
        // A new phone for each row, so that a choice from the row before can't decide this one.
        BuyPhone();
        LogIn();
        OpenSettings(course);
        Tap(key, choice);
        EXPECT_EQ((this->*does)(), answer);
        RestartProgram();
        // Set again after the restart, because the probes choose their scenes and services by it.
        currentAppType = course;
        EXPECT_EQ((this->*does)(), answer) << "after a restart";
        // A probe may have left the network on mobile data, and the next row has to log in first.
        Network::SetReachability(Reach::Local);
    }
    // A visible setting without a row above fails here, so whoever adds one must also add a probe
    // for what it does.
    for (auto& setting : LearningSetting::All()) EXPECT_TRUE(setting.isHidden || tried.contains(setting.key)) << setting.key << " was never tried";
}

}  // namespace
