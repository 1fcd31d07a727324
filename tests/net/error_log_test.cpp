/*
 * Checks what the app tells its servers about errors, and that personal data is blanked before it
 * goes out. Failed requests are handed to the log, which keeps a backlog in a file until a server
 * confirms a report. Errors of the program itself travel from the log functions through a
 * behaviour in the scene to the played server, where the tests read the form fields back. Both
 * groups share a fixture that starts with an empty backlog and one request that has already been
 * sent.
 */
#include <gtest/gtest.h>

#include "base/deployment.h"
#include "base/path_helper.h"
#include "base/preference_keys.h"
#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/io/preferences.h"
#include "engine/net/address.h"
#include "net/crash_reporter.h"
#include "net/error_log.h"
#include "net/privacy.h"
#include "server.h"
#include "shell/services.h"

namespace {

// Values are blanked by the name of their field, in addresses as well as in JSON, and long
// personal numbers also in free text. The id 5 and the ten-digit time 1700000000 stay readable, so
// the reports remain useful.
TEST(Privacy, NothingPersonalLeavesTheDevice) {
    struct { std::string text, blanked; } cases[] = {
        {"https://h/v1/user/send-sms?mobile=138&captcha=1234&id=5", "https://h/v1/user/send-sms?mobile=***&captcha=***&id=5"},
        {"https://h/v1?q=1&user_token=t%3D&ver=1.0", "https://h/v1?q=1&user_token=***&ver=1.0"},
        {R"({"err_code":7,"err_msg":"13800000000已注册","data":[{"real_name":"李","id":5,"phone":13800000000}]})",
         R"({"err_code":7,"err_msg":"***已注册","data":[{"real_name":"***","id":5,"phone":"***"}]})"},
        {"no user 11010120200101123X at 1700000000", "no user *** at 1700000000"},
    };
    for (auto& c : cases) EXPECT_EQ(Blanked(c.text), c.blanked);
    // The form is decoded before it is blanked: a plus sign becomes a space, and the JSON inside a
    // field is searched for personal names as well.
    EXPECT_EQ(BlankedForm("nickname=%E6%9D%8E&word=%E6%97%A5+%E6%9C%88&info=%7B%22idCard%22%3A%221%22%7D"),
              R"(nickname=***&word=日 月&info={"idCard":"***"})");
}

class ErrorLog : public testing::Test {
public:
    PlayedHost host;
    PlayedServers servers;
    std::string file = PathHelper::GetConfigPath() + "BmobLogger_0.txt";
    Shared<BmobLoggerManager> log;
    Shared<HttpRequest> failed = Make<HttpRequest>("http://127.0.0.1:1/");

    // The folder is emptied before the manager is made, so no backlog of an earlier test can be
    // picked up. The request is sent and given 0.1 seconds here, because the reports describe its
    // outcome.
    ErrorLog() {
        (void)DeleteTree(PathHelper::GetConfigPath());
        log = Make<BmobLoggerManager>();
        // Reports go out while the app uses this domain. GetsOnlyErrorsThatMatter changes it and
        // then expects none.
        Preferences::SetText(UserDefaultKey::DoMainApi, Deployment("domain"));
        failed->Send();
        PlayFor(0.1);
    }
    // The preference would outlast this test and reach the next one, so it is deleted.
    ~ErrorLog() override {
        Preferences::Delete(UserDefaultKey::DoMainApi);
        World::Shutdown();
    }
    // Reads `failed` at the moment of the call, so a test can put another request in its place
    // first.
    void Report(const std::string& url, const std::string& service = "NetworkService") {
        log->BmobLoggerReport(url, *failed, "word=%E6%97%A5&mobile=13800000000", "", service);
    }
};

TEST_F(ErrorLog, KeepsReportsUntilTheyArrive) {
    // This answer arrives with status 200 but doesn't confirm that anything was stored, so both
    // reports have to stay in the list.
    servers.answer = "no table today";
    Report("https://host/v1/a");
    Report("https://host/v1/b");  // within the same second
    PlayFor(0.1);
    auto waiting = log->GetList();
    // Two reports of the same second must not replace each other.
    ASSERT_EQ(waiting.size(), 2u);
    // The body is kept in its decoded and blanked form, so the phone number doesn't reach the file
    // either.
    EXPECT_EQ(waiting[0].requestBody, "word=日&mobile=***");
    EXPECT_FALSE(waiting[0].responseEror.empty());

    StartTask(*log, log->SupplementReportAsync());
    PlayFor(3);
    EXPECT_EQ(log->GetList(), waiting) << "failing again adds no copy";

    // An answer with createdAt counts as a confirmation, and the report may then leave the
    // backlog.
    servers.answer = R"({"createdAt":"2024-01-01 00:00:00"})";
    StartTask(*log, log->SupplementReportAsync());
    PlayFor(1);
    EXPECT_EQ(servers.Last().path, "/1/classes/TableName");
    // After one second the latest request carries the second entry. Two more seconds are allowed
    // before the list must be empty.
    EXPECT_EQ(servers.Last().body, ToJson(waiting[1]));
    EXPECT_EQ(servers.Last().get_header_value("X-Bmob-Application-Id"), Deployment("errorlog.id"));
    PlayFor(2);
    EXPECT_TRUE(log->GetList().empty());
}

TEST_F(ErrorLog, GetsOnlyErrorsThatMatter) {
    auto reply = Make<HttpRequest>("https://host/");
    reply->Send();
    // The server's wildcard would catch this host too, so it is mapped to itself. Names under
    // .invalid are reserved and never resolve, so the request fails before any server answers.
    Network::MapHost("host.invalid", "http://host.invalid");
    failed = Make<HttpRequest>("http://host.invalid/");
    failed->Send();
    PlayFor(0.1);
    // Removed only after the request has had its time to fail.
    Network::MapHost("host.invalid", "");
    // The first request was recorded as well. Counting has to start at zero.
    servers.asked.clear();

    // A server that answers with an error code of its own has worked, so a wrong captcha isn't
    // reported.
    log->BmobLoggerReport("", *reply, {}, R"({"err_code":1,"err_msg":"验证码错误"})", "NetworkService");
    // The same failure is left out for this service and reported for MathNetworkService three
    // lines later.
    Report("https://host/v1/a", "KnowledgeNetworkService");
    PlayFor(0.1);
    EXPECT_TRUE(servers.asked.empty());
    Report("https://host/v1/a", "MathNetworkService");
    PlayFor(0.1);
    EXPECT_EQ(servers.asked.size(), 1u);

    Preferences::SetText(UserDefaultKey::DoMainApi, "other.example");
    Report("https://host/v1/a", "MathNetworkService");
    PlayFor(0.1);
    EXPECT_EQ(servers.asked.size(), 1u);
}

TEST_F(ErrorLog, AnUnreadableBacklogIsSetAside) {
    // The JSON breaks off in the middle, as after an interrupted write.
    ASSERT_TRUE(WriteFile(file, "[{\"userId\":"));
    servers.status = 500;
    Report("https://host/v1/a");
    PlayFor(0.1);
    // The new report starts a fresh list, and status 500 keeps it there. The unreadable text is
    // moved to a file of its own and not lost.
    EXPECT_EQ(log->GetList().size(), 1u);
    EXPECT_EQ(ReadFile(file + ".broken").ValueOr(""), "[{\"userId\":");
}

// ---------- Errors of the program itself

class Crashes : public ErrorLog {
public:
    // Plays a moment first so that reports under way can arrive, then counts since the start of
    // the test. Sent reads the latest request, so call this before it.
    int Reports() {
        PlayFor(0.1);
        return int(std::count_if(servers.asked.begin(), servers.asked.end(), [](auto& r) { return r.path == "/v1/app-exception/create"; }));
    }
    std::string Sent(const char* field) { return servers.Last().get_param_value(field); }
    template <class T> SceneObject* NewHost() {
        auto* object = NewObject("GameManager");
        object->Add<T>();
        return object;
    }
    // The level is shared by the whole program, so it is cleared before and after each test.
    Crashes() { LevelSession::LevelId = 0; }
    ~Crashes() override {
        LevelSession::LevelId = 0;
        // The course of a test is a local variable and is gone by now. The former one is put back
        // before the base destructor shuts the world down.
        SpellCourse::Install(pinyin);
    }
    // Remembers the installed course before a test body can replace it.
    SpellCourse* pinyin = &SpellCourse::Instance();
};

TEST_F(Crashes, AreReportedOncePerTextWithTheirPlace) {
    World::SceneName() = "writescene12";
    NewHost<ExceptionBehaviour>();
    for (int i = 0; i < 3; ++i) LogError("broken");
    LogWarning("odd");
    // Three equal errors make one report, and the warning makes none.
    EXPECT_EQ(Reports(), 1);
    // Without a level the module is the name of the scene and the scene is 0.
    EXPECT_EQ(Sent("title") + " " + Sent("module") + " " + Sent("scene"), "broken writescene12 0");

    // Both exceptions have the same text and differ just in the object's name, so they add one
    // report and the first object's name is kept.
    for (auto* where : {"Star: Lesson.Star.OnFrame", "Moon: Lesson.Star.OnFrame"})
        LogException(where, std::make_exception_ptr(std::runtime_error("no such star\nstack traceback:\n\tstar.lua:1")));
    EXPECT_EQ(Reports(), 2) << "the same on two objects";
    // The first line of the text becomes the title. The place and the remaining lines form the
    // content.
    EXPECT_EQ(Sent("title") + "|" + Sent("content"),
              "no such star|Star: Lesson.Star.OnFrame\nstack traceback:\n\tstar.lua:1");

    LevelSession::LevelId = 12;
    LogError("broken too");
    EXPECT_EQ(Reports(), 3);
    // With a level set, the module is no longer the scene's full name, and the scene field holds
    // the level.
    EXPECT_EQ(Sent("module") + " " + Sent("scene"), "Write 12");
}

TEST_F(Crashes, InPinyinAreReportedWithTheirLevel) {
    World::SceneName() = "SpellScene";
    struct : SpellCourse {
        int LevelId() const override { return 7; }
    } course;
    SpellCourse::Install(&course);
    NewHost<ExceptionBehaviourSpell>();
    WriteLog({LogKind::Exception, std::string(300, 'x'), "stack"});
    EXPECT_EQ(Reports(), 1);
    // The title is cut to 255 characters, while the content keeps all 300.
    EXPECT_EQ(Sent("title"), std::string(255, 'x'));
    EXPECT_EQ(Sent("content"), std::string(300, 'x') + "---->content=stack----> RuningScene=SpellScene，LevelId=7");
    // The body is form-encoded, so it is decoded before the search.
    EXPECT_NE(FormDecode(servers.Last().body).find("&device=mobile "), std::string::npos) << "a screen of 16:9";
}

TEST_F(Crashes, AreStillReportedWhenAnOldHostHasGone) {
    auto* old = NewHost<ExceptionBehaviour>();
    NewHost<ExceptionBehaviour>();
    // The old host goes after the new one has begun to listen. Its removal must not switch off the
    // listening of the other.
    DestroyNow(old);
    LogError("broken");
    EXPECT_EQ(Reports(), 1);
}

}  // namespace
