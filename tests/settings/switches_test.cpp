/*
 * Taps settings as a parent does and checks that the courses obey them, at once and after a
 * restart on the next day. A table pairs a course, a setting and a choice with one of the
 * fixture's methods and the answer expected from it. Those methods act out a piece of a course,
 * such as playing for half an hour or opening one more level, and return whether it went through.
 * Many choose their scenes by currentAppType, so that has to be set before they are called.
 */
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
#include "engine/ui/scroll_view.h"
#include "parents.h"
#include "progress/limits/chinese_study_time_service.h"
#include "progress/limits/study_limiter.h"
#include "settings/learning_settings.h"
#include "shell/game_manager_spell.h"

namespace {

// Holds the tap on a settings row and the questions about a course. The questions are public
// because a test class derived from this one may not write &Switches::name for a protected member,
// and they share one signature so that the table can point to them.
class Switches : public Parents {
protected:
    // Scrolls the row into view and taps the choice, as a parent does.
    static void Tap(const std::string& key, int choice) {
        // A missing row ends Tap but not the test that called it, as ASSERT_TRUE returns from this
        // function only.
        auto* row = Find(key);
        ASSERT_TRUE(row) << key;
        auto* view = row->GetInParents<ScrollView>();
        auto* content = row->Parent();
        // Brings the row to the middle of the view. With content 2000 high, a view of 800 and the
        // row 1000 down, 1200 is hidden and 600 has to pass above, which gives 0.5; 1 is the top.
        // Rows near an end are clamped, and content that fits stays at 1 without a division by
        // zero.
        float hidden = content->Size().y - view->object->Size().y;
        float above = -row->AnchoredPosition().y - view->object->Size().y / 2;
        view->SetVerticalPosition(hidden > 0 ? 1 - Clamp01(above / hidden) : 1);
        PlayFor(0.1);
        std::string place = "/Choice" + std::to_string(choice);
        // A row is a switch, a set of options or a slider. The switch has a single button, so
        // choice plays no part in tapping it.
        for (auto& part : {"/Switch" + std::string(), "/Options" + place, "/Slider/Stops" + place})
            if (Find(key + part)) PlayStoryStep("tap " + key + part);
        if (Shows("开启")) Play({"yes"});
        PlayFor(0.1);
    }

public:
    // ---------- What the course does

    bool RestsAfterHalfAnHour() {
        Open("ComingSoonScene");
        SpellCourse::Instance().SetPlaySpell("1");
        StudyTime::Of(currentAppType).BeginPlay();
        // The clock jumps 31 minutes and later 6 more. True needs both: the rest scene came after
        // the first jump and was gone after the second.
        Time::SetWall(Time::Wall() + 31 * 60);
        StudyTime::Of(currentAppType).CheckPlayTime();
        PlayFor(0.1);
        bool rests = ActiveSceneName().ends_with("RestScene");
        Time::SetWall(Time::Wall() + 6 * 60);
        StudyTime::Of(currentAppType).CheckPlayTime();
        PlayFor(1);
        return rests && !ActiveSceneName().ends_with("RestScene");
    }

    // Whether level 3 opens after the child has done enough new ones today.
    bool OpensOneMoreLevel() {
        switch (currentAppType) {
            case L:
                // The Chinese course records five finished levels before it tries the next one,
                // the other courses a single one.
                for (int i = 0; i < 5; ++i) ChineseStudyTimeService::getInstance().SetLastCompleteTime();
                return OpensLevel(3);
            case P: {
                StudyTimeServiceSpell::getInstance().SetLastCompleteTime();
                Open("SettingPanels");
                auto* screen = Spawn("Prefabs/Main/LevelSceneUI", Find("CanvasPopup"))->Need<LevelSceneUI>();
                screen->SetBinding(3);
                screen->BeginStudy();
                return !Shows("一天只能游戏一个关卡，明天再来玩吧");
            }
            default: StudyLimiter::Of(currentAppType).SetLastCompleteTime(); return OpensLevel(3);
        }
    }
    // Level 3 is the next new one, so opening 4 means passing over a level.
    bool OpensLevelOutOfOrder() { return OpensLevel(4); }
    bool OpensLevel(int level) {
        if (currentAppType == E) {
            Open("EnglishMainSceneNew");
            FindComponent<EnglishMainNewView>()->ClickPart(0, level);
            PlayFor(0.1);
            return !Shows("一天只能学习一个关卡，明天再来玩吧");
        }
        Open(currentAppType == L ? "MainScene" : "MathMainScene");
        PlayFor(2);
        if (currentAppType == L) return Ref(FindComponent<MLevelItem>())->CheckPermissions(level);
        return Find("levelItem" + std::to_string(level), true)->Need<MathLevelItem>()->CheckPermissions(level);
    }

    // Whether a lesson that is new to the child can be skipped.
    bool LetsSkipALesson() {
        LevelSceneHelper::LevelId = 3;
        if (currentAppType == L) {
            Spawn("Prefabs/Level/Toolbar")->GetBelow<Toolbar>()->SetStatus(ToolbarStatus::Study);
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
        // Waits up to 10 played seconds for the scene, since the button can't be looked up before
        // it is there.
        for (int i = 0; i < 100 && ActiveSceneName() != "EnglishVideoScene"; ++i) PlayFor(0.1);
        PlayFor(0.1);
        return Ref(FindComponent<EnglishVideoBehaviour>())->btnSkin->IsActive();
    }

    bool DeclinesATestAlone() {
        Ref dialog = Spawn("Prefabs/MainFirstSkip/ExamHintDialog")->Need<ExamHintDialog>();
        dialog->ClickClose();
        PlayFor(0.1);
        // The Ref turns empty when its object is destroyed, so an empty one means that the dialog
        // has closed.
        return !dialog;
    }

    bool FetchesOverMobileData() {
        Network::SetReachability(Reach::Mobile);
        ApplicationUtil::AlreadyRemind4GDay = ApplicationUtil::AlreadyRemind4GDayMath = ApplicationUtil::AlreadyRemind4GDayEnglish = 0;
        if (currentAppType != P) return DownloadHelper::CheckPermissions(currentAppType, {}, {}, true);
        Open("SettingPanels");
        // The question may wait for a parent's answer, so it runs as a task beside the test, and
        // the warning on the screen tells the result.
        GameManagerSpell::Instance()->Start(AskForPinyin());
        PlayFor(0.1);
        return !Shows("当前的网络不是Wi-Fi网络，继续可能会产生流量资费，是否确定要继续");
    }
    static Task<> AskForPinyin() { (void)co_await DownloadHelper::AskForSpellLevel(); }
    bool FetchesAheadOverMobileData() {
        Network::SetReachability(Reach::Mobile);
        auto pack = std::make_shared<LocalLevelResInfo>();
        pack->LevelId = 9;
        pack->ResType = LevelResTypeSpell::Game;
        pack->LevelFile = Deployment("host.packs") + "9";
        auto& ahead = DownloadLevelServiceSpell::getInstance();
        ahead.AddItem(pack);
        ahead.StartDownload();
        // Read before another frame passes and then stopped, so the answer doesn't depend on a
        // server.
        bool begins = ahead.IsDownloading;
        ahead.StopDownload();
        return begins;
    }

    bool PlaysMusic() { return ApplicationUtil::EnablePlayBgAudio(); }
    bool PlaysSounds() { return ApplicationUtil::EnablePlayEffectAudio(); }
};

TEST_F(Switches, TakeEffectAtOnceAndTheNextDay) {
    // One tap and its consequence: once choice has been tapped for key in course, does must return
    // answer.
    struct Case {
        AppType course;
        const char* key;
        int choice;
        bool (Switches::*does)();
        bool answer;
    };
    using U = UserDefaultKey;
    // For a switch, choice is the state that a single tap leads to, so it must be the opposite of
    // the default. UserDefault_Setting4GAlert starts on and is listed with 0;
    // UserDefault_SettingLevelLimit starts off and is listed with 1, which lifts the limit.
    const Case cases[] = {
        {L, U::TimeLimit, 2, &Switches::RestsAfterHalfAnHour, false},
        {L, U::TimeLimit, 1, &Switches::RestsAfterHalfAnHour, true},
        {L, U::LevelLimit, 0, &Switches::OpensOneMoreLevel, false},
        {L, U::LevelLimit, 2, &Switches::OpensOneMoreLevel, true},
        {L, U::PassTeaching, 0, &Switches::LetsSkipALesson, false},
        {L, U::PassTeaching, 1, &Switches::LetsSkipALesson, false},
        {L, U::PassTeaching, 2, &Switches::LetsSkipALesson, true},
        {L, U::LearnInOrder, 1, &Switches::OpensLevelOutOfOrder, false},
        {L, U::ExamNeedVerify, 0, &Switches::DeclinesATestAlone, true},
        {L, U::Allow4GDownload, 1, &Switches::FetchesOverMobileData, false},
        {L, U::DownloadCheckByParent, 1, &Switches::FetchesOverMobileData, false},
        {L, U::BgAudioIndex, 0, &Switches::PlaysMusic, false},
        {L, U::EffectAudioIndex, 0, &Switches::PlaysSounds, false},

        {M, U::TimeLimit, 1, &Switches::RestsAfterHalfAnHour, true},
        {M, U::LevelLimit, 0, &Switches::OpensOneMoreLevel, false},
        {M, U::PassTeaching, 2, &Switches::LetsSkipALesson, true},
        {M, U::FreeModeIndex, 0, &Switches::OpensLevelOutOfOrder, false},
        {M, U::Allow4GDownload, 1, &Switches::FetchesOverMobileData, false},
        {M, U::DownloadCheckByParent, 1, &Switches::FetchesOverMobileData, false},
        {M, U::BgAudioIndex, 0, &Switches::PlaysMusic, false},
        {M, U::EffectAudioIndex, 0, &Switches::PlaysSounds, false},

        {E, U::TimeLimit, 1, &Switches::RestsAfterHalfAnHour, true},
        {E, U::LevelLimit, 1, &Switches::OpensOneMoreLevel, false},
        {E, U::PassTeaching, 2, &Switches::LetsSkipALesson, true},
        {E, U::Allow4GDownload, 1, &Switches::FetchesOverMobileData, false},
        {E, U::DownloadCheckByParent, 1, &Switches::FetchesOverMobileData, false},

        {K, U::TimeLimit, 1, &Switches::RestsAfterHalfAnHour, true},

        {P, U::TimeLimit, 1, &Switches::RestsAfterHalfAnHour, true},
        {P, AppConstSpell::UserDefault_SettingLevelLimit, 1, &Switches::OpensOneMoreLevel, true},
        {P, AppConstSpell::UserDefault_Setting4GAlert, 0, &Switches::FetchesOverMobileData, true},
        {P, AppConstSpell::UserDefault_Setting4GBgDownload, 1, &Switches::FetchesAheadOverMobileData, true},
        {P, AppConstSpell::UserDefault_SettingPlayBgAudio, 0, &Switches::PlaysMusic, false},
    };
    std::set<std::pair<AppType, std::string>> tried;
    for (auto& [course, name, choice, does, answer] : cases) {
        // Names ending in _Spell are complete keys already; the others are turned into the
        // course's own key.
        auto key = std::string(name).ends_with("_Spell") ? name : CourseOf(course).Key(name);
        SCOPED_TRACE(key + " " + std::to_string(choice));
        tried.emplace(course, key);
        BuyPhone();
        LogIn();
        OpenSettings(course);
        if (course == P) PlayStoryStep("tap Menu/system");
        Tap(key, choice);
        for (auto& setting : LearningSetting::All())
            if (setting.course == course && setting.key == key) EXPECT_EQ(setting.Chosen(), choice) << "a tap turns a switch around";
        EXPECT_EQ((this->*does)(), answer);
        RestartProgram();
        // The method acts out its whole scene again on the new day; what must have survived the
        // restart is the setting.
        Time::SetWall(Time::Wall() + 24 * 60 * 60);
        currentAppType = course;
        EXPECT_EQ((this->*does)(), answer) << "the next day";
        // The questions about mobile data leave the network on mobile, which would carry over into
        // the next case.
        Network::SetReachability(Reach::Local);
    }
    // A setting that isn't hidden needs a row in the table above; a new one without it fails here.
    for (auto& setting : LearningSetting::All()) EXPECT_TRUE(setting.special.isHidden || tried.contains({setting.course, setting.key})) << setting.key << " was never tried";
}

// Nothing is tapped but the menu, so screen and behaviour must agree on the defaults: the level
// switch is off and one more level is refused, the alert is on and mobile data brings the warning.
TEST_F(Switches, OfThePinyinCourseShowTheirStateAndChangeOnlyWhenTapped) {
    LogIn();
    OpenSettings(P);
    PlayStoryStep("tap Menu/system");
    auto isOn = [](const char* key) { return Find(key)->GetBelow<Toggle>()->IsOn(); };
    EXPECT_FALSE(isOn(AppConstSpell::UserDefault_SettingLevelLimit));
    EXPECT_TRUE(isOn(AppConstSpell::UserDefault_Setting4GAlert));
    EXPECT_FALSE(OpensOneMoreLevel());
    EXPECT_FALSE(FetchesOverMobileData());
}

}  // namespace
