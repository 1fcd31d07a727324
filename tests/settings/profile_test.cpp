/*
 * Plays parents who edit a child's profile, start courses over and read the Pinyin panel, then
 * compares what the screen shows with what the servers and the local memberships hold. Kept asks
 * the servers anew at each call, so it tells a saved change from one that merely shows.
 * Standin::Misbehave makes a path fail or answer late until BehaveWell, while PlayedServers gives
 * one fixed answer. Several tests depend on that timing: a late answer must meet a page, tab or
 * course that has changed meanwhile.
 */
#include <fstream>

#include "../net/server.h"
#include "account/membership.h"
#include "account/screens/gates/parent_pages.h"
#include "account/screens/login/binding_phone.h"
#include "account/screens/login/mobile_login.h"
#include "courses/knowledge/pages/finished_parts.h"
#include "courses/pinyin/lesson_texts.h"
#include "courses/pinyin/main_ui.h"
#include "engine/gfx/screen.h"
#include "parents.h"
#include "progress/lesson_service.h"
#include "settings/course_settings.h"
#include "settings/learning_settings.h"
#include "settings/panels.h"
#include "settings/pinyin/message_list_ui.h"
#include "shell/package_scene_helper.h"
#include "standin/tables.h"

namespace {

class Profile : public Parents {
protected:
    void SetUp() override {
        Parents::SetUp();
        LogIn();
    }

    // The user as the servers have stored it.
    UserInfo Kept(AppType course) { return Get(Make<UserApi>(CourseOf(course))->GetUserInfo(CourseMembership::Of(course).UserId())).Data; }
};

TEST_F(Profile, IsSavedWhenParentsLeaveAndWantThat) {
    OpenSettings(L);
    // The first btnBack raises the question whether to save, and key Back closes it without a
    // decision, so the typed name must still be there. The second btnBack asks again, and "no"
    // leaves without saving.
    Play({"tap Menu/userInfoCtrl", "type name 朵朵", "key Enter", "tap btnBack", "key Back", "expect Name reads 朵朵", "tap btnBack", "no",
          "wait scene MainScene"});
    EXPECT_EQ(Kept(L).NickName, "");

    OpenSettings(L);
    Standin::Misbehave("v1/user/update-profile", "error");
    // Here "yes" tries to save and fails, and "no" closes the message about the network. The page
    // must stay open with the name still in it, so that the same save can be tried again below.
    Play({"tap Menu/userInfoCtrl", "type name 朵朵", "key Enter", "tap sex", "tap Choice1", "tap sexSelectCtrl(Clone)/Card/btnConfirm",
          "tap btnBack", "yes", "wait text 网络连接异常", "no", "expect Name reads 朵朵"});
    EXPECT_EQ(ActiveSceneName(), "SettingScene") << "what wasn't saved isn't lost";
    Standin::BehaveWell();
    Play({"tap btnBack", "yes", "wait scene MainScene"});
    EXPECT_EQ(Kept(L).NickName, "朵朵");
    // Choices count from 0: Choice1 is the second entry and is stored as 2.
    EXPECT_EQ(Kept(L).Gender, 2);
    // The membership holds a local copy, which has to follow a successful save without a new
    // login.
    EXPECT_EQ(Membership::Instance().Nickname(), "朵朵");
}

TEST_F(Profile, PhotoStaysWhenTheNameChanges) {
    auto photo = folder + "/photo.png";
    // The stream is a temporary, so the file is closed and complete at the end of this statement,
    // before its path is handed on.
    std::ofstream(photo) << Screen::Capture()->EncodePng();
    OpenSettings(L);
    Play({"tap Menu/userInfoCtrl"});
    // Sending the callback by hand stands for choosing a picture; the path then has to come back
    // from the servers as a web address.
    Send(Find("userInfoCtrl"), "CustomerAvatarCallback", photo);
    PlayFor(1);
    auto address = Kept(L).Avatar;
    ASSERT_TRUE(address.starts_with("http")) << address;

    // The same path now holds text. This upload has to fail with a message, which "no" closes
    // below, and the address from the first upload must survive both the failure and the later
    // save of the name.
    std::ofstream(photo) << "no picture";
    Send(Find("userInfoCtrl"), "CustomerAvatarCallback", photo);
    PlayFor(1);
    Play({"no", "type name 朵朵", "key Enter", "tap btnSave", "wait text 保存成功"});
    auto child = Kept(L);
    EXPECT_EQ(child.Avatar, address);
    EXPECT_FALSE(child.IsSystemAvatar);
    EXPECT_EQ(child.NewAvatar, 0);
    EXPECT_EQ(Membership::Instance().Avatar(), address);
}

TEST_F(Profile, EnglishNameIsOnlyForEnglish) {
    OpenSettings(E);
    Play({"tap Menu/userInfoCtrl", "tap englishName", "tap Choice1", "tap nameSelectCtrl(Clone)/Card/btnConfirm", "tap btnSave", "wait text 保存成功"});
    EXPECT_EQ(Kept(E).EnNickname, "Abel");
    // The two courses store their names apart, so choosing an English one leaves the Chinese
    // profile empty.
    EXPECT_EQ(Kept(L).NickName, "");
}

TEST_F(Profile, EnglishNamesFromServersFollowTheBuiltInOnes) {
    OpenSettings(E);
    Play({"tap Menu/userInfoCtrl"});
    // Made after the page has opened, so that the fixed answer meets the request for names and not
    // the loading of the page.
    PlayedServers servers;
    std::string names;
    // Nine fillers and "Tenth" make ten names. Choices count from 0, so Choice8 still shows a
    // built-in name while Choice9 shows the tenth from the servers: the answer takes over where
    // the nine built-in names end.
    for (int i = 0; i < 9; ++i) names += R"({"name":"Other"},)";
    servers.answer = R"({"err_code":0,"data":[)" + names + R"({"name":"Tenth"}]})";
    Play({"tap englishName", "wait text Tenth", "expect Choice8 reads Alva", "expect Choice9 reads Tenth"});
}

TEST_F(Profile, PortraitFollowsIntoPinyinUntilItHasOneOfItsOwn) {
    // Asks the servers at each call, because the portrait is changed there between the calls.
    auto pinyin = [] { return Get(Make<UserDalSpell>()->GetUserInfo(MembershipPinYin::Instance().UserId())).Data; };
    auto child = Kept(L);
    child.NewAvatar = 1;
    Get(Make<UserApi>(CourseOf(L))->UpdateUserInfo(child));
    auto own = pinyin();
    // The Chinese course stores the portrait as a number and Pinyin as text, so 1 arrives there as
    // "1".
    EXPECT_EQ(own.Avatar, "1");
    EXPECT_TRUE(own.IsSystemAvatar);
    own.Avatar = "2";
    Get(Make<UserDalSpell>()->UpdateUserInfo(own));
    EXPECT_EQ(pinyin().Avatar, "2");
    // The portrait follows one way: the 2 chosen in Pinyin leaves the Chinese 1 as it was.
    EXPECT_EQ(Kept(L).NewAvatar, 1);
}

TEST_F(Profile, OfAnotherAccountLeavesTheSettingsBehind) {
    OpenSettings(L);
    Ref(FindComponent<CourseSettings>())->ShowBindPhone();
    Spawn("Prefabs/Mobile/AlreadyBoundDialog", Find("CanvasBack"))->Need<AlreadyBoundDialog>()->GoMobileLogin();
    // The callback gets a finished user record, which spares the test a login with a code.
    Ref(FindComponent<MobileLogin>())->MobileLoginCallback(Kept(M));
    Play({"wait scene MathMainNewScene"});
    PackageSceneHelper::LoadMainScene();
    Play({"wait scene MainScene"});
}

TEST_F(Profile, OfThePinyinCourseIsAskedForBeforeItIsLost) {
    OpenSettings(P);
    // Changing to the messages and back must keep the unsaved name. The question comes when the
    // panel closes, not when the tab changes.
    Play({"type name 朵朵", "key Enter", "tap Menu/message", "tap Menu/user", "expect name reads 朵朵", "tap Frame/btnBack", "yes",
          "wait text 修改用户信息成功"});
    EXPECT_EQ(MembershipPinYin::Instance().CurLoginUser->NickName, "朵朵");
}

TEST_F(Profile, OfThePinyinCourseIsWhatParentsReadThere) {
    auto child = Get(Make<UserDalSpell>()->GetUserInfo(MembershipPinYin::Instance().UserId())).Data;
    // The record from the servers spells this field Nickname and the one of the logged-in user
    // NickName; they are two types.
    child.Nickname = "朵朵";
    // This changes the servers alone, so the local user still lacks the name when the panel opens.
    Get(Make<UserDalSpell>()->UpdateUserInfo(child));
    OpenSettings(P);
    auto* field = Find("name")->GetBelow<InputField>();
    // The field ends with the name the servers already have. Saving must still succeed and bring
    // that name into the local user.
    for (std::string name : {"明明", "朵朵"}) {  // a parent changes the name and then changes it back
        field->Focus();
        field->SetText(name);
        field->Deactivate();
        Play({"expect Name reads " + name});
    }
    Play({"tap btnSave", "wait text 修改用户信息成功"});
    EXPECT_EQ(MembershipPinYin::Instance().CurLoginUser->NickName, "朵朵");
}

// ---------- Courses that start over

TEST_F(Profile, CourseBeginsAnewWithTheServersConsent) {
    struct Case {
        AppType course;
        const char* path;
        std::function<int()> levels;
    } cases[] = {
        {L, "v1/progress/reset-new", [] { return StudyProgressService::getInstance().GetTotalComplete(); }},
        {M, "v1/progress/reset", [] { return int(MathStudyProgressService::getInstance().GetList().size()); }},
        {P, "v1/progress/reset", [] { return int(ProgressService::getInstance().GetList().size()); }},
    };
    // This counter belongs to the Chinese course, which therefore has to be first in the table
    // above.
    Preferences::SetInt(UserDefaultKey::LearnTotalCount, 2);
    for (auto& [course, path, levels] : cases) {
        SCOPED_TRACE(int(course));
        OpenSettings(course);
        if (course == P) Play({"tap Menu/system"});
        // "yes" confirms, the second gives the servers time to answer, and "no" closes the message
        // about the outcome, so that a second call starts without a box.
        auto reset = [&] {
            FindComponent<LearningSettings>()->OnResetBtn();
            Play({"yes"});
            PlayFor(1);
            Play({"no"});
        };
        Standin::Misbehave(path, "error");
        reset();
        EXPECT_EQ(levels(), 2);
        // In the first round the refused reset leaves the 2 alone. The granted one then clears it,
        // so the later courses find 0.
        EXPECT_EQ(Preferences::GetInt(UserDefaultKey::LearnTotalCount), course == L ? 2 : 0);
        Standin::BehaveWell();
        reset();
        EXPECT_EQ(levels(), 0);
    }
}

TEST_F(Profile, CourseBeginsAnewAlsoWhenParentsHaveLeftIt) {
    OpenSettings(K);
    FinishedParts::getInstance().Add({1, 1, "video"});
    PlayFor(0.5);
    // The answer takes a second, and by then the settings of the Chinese course are open. The
    // reset must still clear Knowledge, not the course that is current when the answer comes.
    Standin::Misbehave("v1/progress/clear", "delay 1");
    FindComponent<LearningSettings>()->OnResetBtn();
    Play({"yes"});
    OpenSettings(L);
    Play({"wait text 重置课程成功"});
    EXPECT_EQ(FinishedParts::getInstance().Merged({}, 1).video, 0);
}

TEST_F(Profile, PinyinBeginsAnewThreeTimesAtMost) {
    OpenSettings(P);
    Play({"tap Menu/system"});
    // The number is read before each reset, so it runs 3, 2, 1 here and reaches 0 after the loop.
    for (auto* left : {"剩余3次", "剩余2次", "剩余1次"}) {
        EXPECT_TRUE(Shows(left));
        // Progress that is still on its way to the servers doesn't bring the old levels back.
        Standin::Misbehave("v1/progress/progress", "delay 1");
        ProgressService::getInstance().UpdateProgressForLevel(3, LevelResTypeSpell::Game, 100);
        FindComponent<LearningSettings>()->OnResetBtn();
        Play({"yes", "key Back", "wait text 重置课程成功", "no", "pass 2 s"});  // even when nobody waits for it
        EXPECT_TRUE(Get(StudyDalSpell::GetStudyProgress()).list.empty());
    }
    EXPECT_TRUE(Shows("剩余0次"));
    EXPECT_FALSE(Find("reset/Arrow")->IsActive());

    // After a start without a network, nobody knows how many times are left.
    auto& account = MembershipPinYin::Instance();
    // The user kept on the device takes the place of the one from the servers. An unknown count
    // must not look like 0, so the arrow that offers a reset has to return.
    account.CurLoginUser = account.LastUser(account.Mobile());
    FindComponent<LearningSettings>()->Init();
    EXPECT_FALSE(Shows("剩余0次"));
    EXPECT_TRUE(Find("reset/Arrow")->IsActive());
}

// ---------- Nonsense from the servers

TEST_F(Profile, NonsenseFromServersShowsOneMessageAtMostAndAWayBack) {
    // One answer isn't JSON, one is a list with entries of the wrong kind, and one is an object
    // whose fields have the wrong types.
    for (auto* answer : {"<html>", R"({"err_code":0,"data":[{},null,7,{"name":null,"avatar_url":5}]})",
                         R"({"err_code":0,"data":{"nickname":{},"age":"old"}})"}) {
        PlayedServers servers;
        servers.answer = answer;
        for (auto course : {L, E, M, K, P}) {
            SCOPED_TRACE(answer + std::to_string(int(course)));
            OpenSettings(course);
            auto* menu = Find("Frame/Column/Menu");
            for (auto* item : menu->Children()) {
                if (!item->IsActive() || item->name == "exit" || item->name == "report") continue;
                // One message is allowed and closed here; a second one behind it fails the next
                // line.
                if (ShowsMessageBox()) Play({"no"});
                EXPECT_FALSE(ShowsMessageBox());
                Play({"tap Menu/" + item->name, "pass 1 s"});
            }
            if (ShowsMessageBox()) Play({"no"});
            Play({"tap Frame/btnBack", "pass 1 s"});
            // The back button goes away with its page, so finding none means that the settings
            // have closed.
            EXPECT_FALSE(Find("Frame/btnBack"));
        }
    }
}

// ---------- The Pinyin panel

TEST_F(Profile, MessagesAreThoseOfTheOpenTab) {
    OpenSettings(P);
    // The announcements are asked for while the delay holds, and the notices after it is lifted.
    // The notices therefore show first, and the late announcements arrive during the two seconds
    // below, where they must change nothing.
    Standin::Misbehave("v1/message", "delay 1");
    Play({"tap Menu/message"});
    Standin::BehaveWell();
    Ref(FindComponent<MessageListUI>())->OnClickNotice();
    PlayFor(0.5);
    auto notices = ShownTexts();
    PlayFor(2);
    EXPECT_EQ(ShownTexts(), notices);
    EXPECT_FALSE(Shows("公告：欢迎来到拼音岛"));
    // This time the announcements fail, and the notices must not stay behind under the wrong tab.
    Standin::Misbehave("v1/message", "error");
    Ref(FindComponent<MessageListUI>())->OnClickAnnounce();
    PlayFor(1);
    EXPECT_FALSE(Shows("通知：和孩子一起读"));
}

TEST_F(Profile, ThePinyinMapFollowsItsPanel) {
    auto& child = MembershipPinYin::Instance().CurLoginUser;
    // Without a phone number the exit button also offers to bind one, which is the state this test
    // starts from.
    child->Mobile.clear();
    currentAppType = P;
    Open("SpellMainScene");
    // A Ref turns false once its object is destroyed; the check after the rest falls due relies on
    // that.
    Ref<SceneObject> panel = Spawn("Prefabs/Main/SettingUI", Find("CanvasPopup"));
    Play({"tap Menu/system", "expect exit reads 退出/绑定", "tap mobile"});
    child->Mobile = "13800000038";
    Ref binding = FindComponent<PhoneBindingPanel>();
    // The success is reported by hand, after the number was set above, because the panel and the
    // map read it from the user.
    binding->bindingSuccess();
    Destroy(binding->object);
    // Levels 1 and 2 are done, so the map stands at lesson three; after the reset below it goes
    // back to lesson one.
    Play({"expect exit reads 退出", "expect mobile reads 138****0038", "expect txtLesson reads 第三课", "expect rank1"});

    FindComponent<LearningSettings>()->OnResetBtn();
    Play({"yes", "wait text 重置课程成功", "no", "expect txtLesson reads 第一课", "expect gone rank1"});

    // No rest begins until the parents have finished.
    SpellCourse::Instance().SetPlaySpell("1");
    StudyTime::Of(P).BeginPlay();
    // An hour and a minute go by at once, so a rest is due while the panel is still open. It must
    // wait until the panel is destroyed.
    Time::SetWall(Time::Wall() + 61 * 60);
    PlayFor(5);
    EXPECT_TRUE(panel);
    Destroy(panel);
    Play({"wait scene SpellRestScene"});
}

// Games, writing and the map must agree: each has its own table.
TEST_F(Profile, ParentsReadWhatAPinyinLessonTeaches) {
    currentAppType = P;
    Open("SpellMainScene");
    Spawn("Prefabs/Main/SettingUI", Find("CanvasPopup"));
    Play({"tap Menu/study"});
    auto levels = standin::ReadRows("pinyin/levels");
    // Counts writing lessons, not levels: the service translates each number and ends the loop
    // with 0. Level ids start at 1, hence the level - 1 for the table.
    for (int lesson = 1; int level = LessonService::getInstance().GetLevelIdForWriteIndex(lesson); ++lesson) {
        auto number = std::to_string(level), played = levels.at(size_t(level - 1))["items"].get<std::string>();
        Play({"tap btnLesson" + number});
        auto title = Find("Lesson/Title")->Need<Text>()->text;
        for (auto& item : ItemsOfLesson("write", lesson)) {
            auto letters = KeyToLetters(item);
            EXPECT_NE(title.find(letters), title.npos) << title << ": " << letters;
            // The spaces on both sides make this match whole items: "a" isn't found in "ba o",
            // because " ba o " doesn't contain " a ".
            EXPECT_NE((" " + played + " ").find(" " + letters + " "), played.npos) << played << ": " << letters;
        }
        // The sprite's name ends in its letters after the last underscore, so a path ending in
        // "_b" gives "b", with which the played items must begin.
        auto& sign = Find("Level" + number + "/Art/Letter", true)->Need<Image>()->sprite->path;
        EXPECT_TRUE(played.starts_with(sign.substr(sign.rfind('_') + 1))) << played << ": " << sign;
    }
    // "学习b、p、m、f的拼读": each begins a word. Games call only words that are spelled.
    for (int lesson : {1, 2, 3, 5}) {
        int level = LessonService::getInstance().GetLevelIdForSpellIndex(lesson);
        Play({"tap btnLesson" + std::to_string(level)});
        std::set<std::string> initials, syllables;
        for (auto& word : ItemsOfLesson("spell", lesson)) {
            // Each item is one Chinese character followed by its syllable. Cutting off the bytes
            // of one such character turns "爸ba" into "ba".
            auto syllable = word.substr(strlen("爸"));
            initials.insert(SpelledWord("", syllable).chooseSpells[0].spell);
            syllables.insert(syllable);
        }
        for (auto& played : Split(levels.at(size_t(level - 1))["items"].get<std::string>(), " ")) EXPECT_TRUE(syllables.contains(played)) << level << ": " << played;
        auto title = Find("Lesson/Title")->Need<Text>()->text;
        // Takes what stands between "学习" and "的", counted in bytes: for "学习b、p、m、f的拼读" it starts
        // at 6 and is 13 long, which leaves "b、p、m、f" to split.
        for (auto& initial : Split(title.substr(strlen("学习"), title.find("的") - strlen("学习")), "、")) EXPECT_TRUE(initials.contains(initial)) << title << ": " << initial;
    }
}

TEST_F(Profile, PanelsOfThePinyinCourseAreAsLargeAsThoseOfOthers) {
    currentAppType = P;
    Open("SpellMainScene");
    for (auto kind : {&SettingsPanels::storage, &SettingsPanels::privacy, &SettingsPanels::realName}) {
        auto* panel = OpenPanel(kind);
        // A screen 720 pixels high gives scale 1 and one of 1440 gives 2. Comparing the world
        // scale also catches a parent that shrinks or enlarges the panel.
        EXPECT_FLOAT_EQ(panel->WorldScale().y, float(Screen::Height()) / 720) << panel->name;
    }
    Open("SpellMainScene");
    Spawn("Prefabs/Pad/Main/SettingUIPad", Find("CanvasPopup"));
    Play({"tap btnVerify", "tap btnPolicy"});
    EXPECT_FLOAT_EQ(FindComponent<ProtocolWebView>()->object->WorldScale().y, float(Screen::Height()) / 720) << "what they agree to there";
}

TEST_F(Profile, ChildrenSeeOnlyTheirCups) {
    currentAppType = P;
    Open("SpellMainScene");
    Ref(FindComponent<MainUIPinYin>())->onClickCup(true);
    // The first look comes before time has passed, so a menu column that is hidden too late is
    // noticed.
    for (double wait : {0., 1.}) {  // not even for a moment
        PlayFor(wait);
        EXPECT_TRUE(Find("Frame/Pages")->IsActiveInTree());
        EXPECT_FALSE(Find("Frame/Column")->IsActiveInTree());
    }
    EXPECT_TRUE(Shows("全部奖杯"));
}

}  // namespace
