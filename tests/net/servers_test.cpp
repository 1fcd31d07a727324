/*
 * Runs the real client against the built-in servers and disturbs the connection between them. A
 * test names a fault for a path, starts a task on the keeper object, lets time pass and then reads
 * the reply that the task has filled in. The replies are judged by what people would see: success,
 * or a text that explains the failure. Faults are shared by the whole program, so the fixture
 * clears them at the end.
 */
#include <gtest/gtest.h>

#include "net/api.h"
#include "net/network_service.h"
#include "net/transport_errors.h"
#include "server.h"
#include "standin/standin.h"

namespace {

// The client and the built-in servers, with all that can go wrong between them.
class ClientAndServers : public testing::Test {
public:
    PlayedHost host;
    // The tasks run on this object.
    SceneObject* keeper = NewObject("Host");

    ClientAndServers() {
        LoadAppConstants();
        Standin::Start();
    }
    ~ClientAndServers() override {
        // Faults are lifted before the servers stop, so that the next test starts without them.
        Standin::BehaveWell();
        Standin::Stop();
        World::Shutdown();
    }
    // The path is taken by value because a coroutine may go on after the caller's text is gone.
    // The reply is written through a pointer and has to outlive the task.
    static Task<> Ask(AppType course, std::string path, ApiReply* reply) { *reply = co_await Api(CourseOf(course)).Get(path); }
    static Task<> LogIn(AppType course, ApiReply* reply) {
        *reply = (co_await Api(CourseOf(course)).Post("v1/user/login-by-guest", {})).Opened();
    }
};

TEST_F(ClientAndServers, EveryCourseIsUnderstood) {
    // One path is asked through each course's own settings, so an error in a single course shows
    // up with its name.
    for (auto course : {AppType::Chinese, AppType::Spell, AppType::English, AppType::Math, AppType::Knowledge}) {
        ApiReply reply;
        StartTask(*keeper, Ask(course, "v1/stats/user-startup?user_id=0", &reply));
        PlayFor(0.1);
        EXPECT_TRUE(reply.Action().Succeed) << CourseOf(course).name << ": " << reply.text;
    }
}

TEST_F(ClientAndServers, EveryFaultEndsInATextForPeople) {
    const std::string noAnswer = "连接服务器失败，请检查网络连接是否正常", unreadable = "网络连接超时，错误码：JsonException";
    // Each case gives a fault, the time to play and the expected message, where an empty one means
    // success. An answer after 19 seconds is still accepted, while one due after 25 has been given
    // up by 20.1, so the limit lies between.
    struct { const char* fault; double seconds; std::string message; } cases[] = {
        {"delay 19", 19.1, ""}, {"cut 10", 0.1, noAnswer},    {"error", 0.1, "网络连接异常，错误码：500"},
        {"refuse", 0.1, noAnswer}, {"garbage", 0.1, unreadable}, {"delay 25", 20.1, noAnswer}};
    for (auto& c : cases) {
        Standin::Misbehave("v1/stats/user-startup", c.fault);
        ApiReply reply{true, "no callback"};
        StartTask(*keeper, Ask(AppType::Math, "v1/stats/user-startup?user_id=0", &reply));
        PlayFor(c.seconds);
        EXPECT_EQ(reply.Action().ErrMsg, c.message) << c.fault;
        EXPECT_EQ(reply.Action().Succeed, c.message.empty()) << c.fault << ": " << reply.text;
    }
    PlayFor(5);  // until the server has slept enough to stop
}

TEST_F(ClientAndServers, ALoginOfAnotherDayIsRefused) {
    ApiReply fresh, old;
    StartTask(*keeper, LogIn(AppType::English, &fresh));
    PlayFor(0.1);
    // The fresh login has to work first. Otherwise the refusal below could have another cause.
    EXPECT_NE(fresh.text.find("user_token"), std::string::npos) << fresh.text;
    Standin::Misbehave("*", "old answer");
    StartTask(*keeper, LogIn(AppType::English, &old));
    PlayFor(0.1);
    // The answer is well formed but old. Opened replaces it with the fixed text, so an earlier
    // login can't be used again.
    EXPECT_EQ(old.text, kStaleReply);
}

TEST_F(ClientAndServers, TwoHundredQuestionsAtOnceAllGetTheirAnswer) {
    // Captured by reference in every callback, so the callbacks must be done before the test
    // returns.
    int answers = 0;
    // Each answer adds 1 only if it can be read and reports success, so 200 means that none was
    // lost, mixed up or refused.
    for (int i = 0; i < 200; ++i)
        StartTask(*keeper, Make<MathNetworkService>()->CallAPI(CourseOf(AppType::Math).ApiHost() + "v1/stats/user-startup",
                                                               [&](bool ok, auto& text) { answers += JsonDataHelper::ApiAction(ok, text).Succeed; }));
    PlayFor(0.5);
    EXPECT_EQ(answers, 200);
}

}  // namespace
