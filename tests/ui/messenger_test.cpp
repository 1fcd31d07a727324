/*
 * Sends messages between C++ listeners and script modules and checks who hears them, in which
 * order, and what is logged or thrown. Listeners append to the heard text of one Receiver, which
 * Heard() hands over and empties; Logged() does the same for the log. The key "k" is reused from
 * test to test, so TearDown has to remove the listeners before the next test registers its own
 * kind under it.
 */
#include "ui/messenger.h"

#include <gtest/gtest.h>

#include "engine/script/script_domain.h"

namespace {

class Receiver : public Component {
public:
    std::string heard;
    void OnText(const std::string& text) { heard += text + ";"; }
    void OnPair(SceneObject* a, SceneObject* b) { heard += a->name + "-" + b->name + ";"; }
};

class Messages : public testing::Test {
protected:
    Receiver* receiver = NewObject("Receiver")->Add<Receiver>();

    // The log outlives a single test, so older entries are dropped before they can turn up in
    // Logged().
    void SetUp() override { ForgetRecentLog(); }
    // Listeners go first, since their lambdas hold this fixture and its receiver. The world and
    // the script domain follow.
    void TearDown() override {
        Messenger::RemoveAllListener();
        World::Shutdown();
        ScriptDomain::SetCurrent(nullptr);
    }
    std::string Heard() { return std::exchange(receiver->heard, {}); }
    static std::string Logged() {
        std::string all;
        for (auto& entry : RecentLog()) all += entry.text + ";";
        ForgetRecentLog();
        return all;
    }
};

}  // namespace
// The unnamed namespace is closed for this line and opened again below. Receiver can still be
// named here because its members are visible in the enclosing scope.
SC_CLASS(Receiver, Component)
namespace {

TEST_F(Messages, ReachAllListenersInOrderAsOftenAsTheyRegistered) {
    Messenger::AddListener("k", receiver, &Receiver::OnText);
    Messenger::AddListener("k", receiver, [this](const std::string& text) { receiver->heard += "then " + text + ";"; });
    Messenger::AddListener("k", receiver, &Receiver::OnText);
    Messenger::Broadcast("k", "a");
    EXPECT_EQ(Heard(), "a;then a;a;");
    // Takes away one registration, the last that matches. Had the first gone, the next text would
    // be "then b;b;".
    Messenger::RemoveListener("k", receiver, &Receiver::OnText);
    Messenger::Broadcast("k", std::string("b"), MessengerMode::DONT_REQUIRE_LISTENER);
    EXPECT_EQ(Heard(), "b;then b;");
}

TEST_F(Messages, OfAnotherKindAreRefused) {
    Messenger::AddListener("k", receiver, &Receiver::OnText);
    EXPECT_THROW(Messenger::AddListener("k", receiver, [](int) {}), MessengerInternal::ListenerException);
    // The return type is part of the kind too: same argument, but an answer where the first
    // listener gives none.
    EXPECT_THROW(Messenger::AddListener("k", receiver, [](const std::string&) { return 1; }),
                 MessengerInternal::ListenerException);
    EXPECT_ANY_THROW(Messenger::Broadcast("k", 5));
    EXPECT_ANY_THROW(Messenger::Broadcast("k"));
    // Removing a method of another kind neither throws nor touches the listener that is there.
    Messenger::RemoveListener("k", receiver, &Receiver::OnPair);
    Messenger::Broadcast("k", "still there");
    EXPECT_EQ(Heard(), "still there;");
}

TEST_F(Messages, WithoutListenerAreOnlyLogged) {
    Messenger::AddListener("k", receiver, &Receiver::OnText);
    Messenger::RemoveListener("k", receiver, &Receiver::OnText);
    Messenger::Broadcast("k", "a");
    EXPECT_EQ(Logged(), "Broadcasting message k but no listener found.;");
    Messenger::Broadcast("k", "a", MessengerMode::DONT_REQUIRE_LISTENER);
    EXPECT_EQ(Logged(), "");
    // Adding a listener without arguments works because the text listener is gone, and its kind
    // with it. The function is empty, which shows only when the message is sent.
    Messenger::AddListener("k", std::function<void()>());
    EXPECT_THROW(Messenger::Broadcast("k"), MessengerInternal::BroadcastException);
}

TEST_F(Messages, ListenersMayComeAndGoDuringABroadcast) {
    // The lambda refers to its own token, which is assigned before the first broadcast runs it.
    Messenger::Token own = Messenger::AddListener("k", [&] {
        receiver->heard += "once;";
        Messenger::RemoveListener("k", own);
        // Added in the middle of a broadcast, this one is heard from the next broadcast on.
        Messenger::AddListener("k", receiver, [this] { receiver->heard += "new;"; });
    });
    auto* leaving = NewObject("Leaving");
    // Runs before the listener that belongs to the leaving object, which must then be passed over
    // in the same round.
    Messenger::AddListener("k", [&] { Destroy(leaving); });
    Messenger::AddListener("k", leaving, [this] { receiver->heard += "gone;"; });
    Messenger::Broadcast("k");
    EXPECT_EQ(Heard(), "once;");
    Messenger::Broadcast("k");
    EXPECT_EQ(Heard(), "new;");
}

TEST_F(Messages, AnErrorEndsTheBroadcastAndReachesTheBroadcaster) {
    Messenger::AddListener("k", [] { throw std::runtime_error("full"); });
    Messenger::AddListener("k", [this] { receiver->heard += "later;"; });
    // An exception from a C++ listener goes through to the sender and the later listeners don't
    // run. An error in a script listener, tested further below, is logged and the round goes on.
    EXPECT_THROW(Messenger::Broadcast("k"), std::runtime_error);
    EXPECT_EQ(Heard(), "");
}

TEST_F(Messages, AnswersComeBetweenTheListeners) {
    // The number is captured by value, since the lambdas outlive the loop. Each answer is handed
    // over before the next listener is asked: 1 × 10, then 2 × 10.
    for (int i : {1, 2})
        Messenger::AddListener("k", [this, i](int factor) {
            receiver->heard += "ask;";
            return i * factor;
        });
    Messenger::Broadcast(
        "k", 10, std::function<void(int)>([this](int answer) { receiver->heard += std::to_string(answer) + ";"; }));
    EXPECT_EQ(Heard(), "ask;10;ask;20;");
}

TEST_F(Messages, OfTheWholeAppOutliveALesson) {
    Messenger::AddListener("Main_LoadAllResourceComplete", receiver, [this] { receiver->heard += "loaded;"; });
    Messenger::AddListener("CloseParentalgateUI", receiver, [this] { receiver->heard += "closed;"; });
    // Leaves the first message's listener in place and removes the second's, so only "loaded;" is
    // heard.
    Messenger::RemoveAllListener();
    Messenger::Broadcast("Main_LoadAllResourceComplete");
    Messenger::Broadcast("CloseParentalgateUI");
    EXPECT_EQ(Heard(), "loaded;");
    receiver->SetEnabled(false);
    // The receiver is gone after this, so the test looks at the log and no longer calls Heard().
    DestroyNow(receiver->object);
    Messenger::Broadcast("Main_LoadAllResourceComplete");
    EXPECT_NE(Logged().find("Main_LoadAllResourceComplete but no listener"), std::string::npos);
}

TEST_F(Messages, AModulesErrorIsLoggedAndTheOthersHear) {
    auto domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    ASSERT_TRUE(domain->Load("Messenger.AddListener('k', function() error('no such star') end)", "star.lua"));
    // Registered after the failing script listener, so it can hear only if the broadcast goes on
    // past the error.
    Messenger::AddListener("k", receiver, [this] { receiver->heard += "later;"; });
    Messenger::Broadcast("k");
    EXPECT_EQ(Heard(), "later;");
    EXPECT_NE(Logged().find("no such star"), std::string::npos);
}

TEST_F(Messages, ModulesAndTheProgramTalkToEachOther) {
    auto domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    using Texts = std::map<std::string, std::string>;
    Messenger::AddListener("text", receiver, &Receiver::OnText);
    Messenger::AddListener("pair", receiver, &Receiver::OnPair);
    // A script number has no C++ type of its own; the listener's signature decides. Here 1 arrives
    // as an int and is told as 2, while 0.5 reaches the next listener as a float.
    Messenger::AddListener("int", [this](int n) { receiver->heard += std::to_string(n + 1) + ";"; });
    Messenger::AddListener("float", [this](float f) { receiver->heard += f == 0.5f ? "half;" : "?"; });
    Messenger::AddListener("map", [this](const Texts& map) { receiver->heard += map.at("a") + ";"; });
    Messenger::AddListener("none", [this] { receiver->heard += "none;"; });
    // The script starts to listen to "text" only after it has sent "hi", so it doesn't hear that
    // itself. A mode given as the last argument steers the broadcast and isn't passed on to the
    // listeners. The pcall turns the refused text for "int" into a logged line.
    auto loaded = domain->Load(R"(
        Messenger.Broadcast("text", "hi", MessengerMode.DONT_REQUIRE_LISTENER)
        Messenger.Broadcast("pair", Find("Receiver"), Find("Receiver"))
        Messenger.Broadcast("int", 1)
        Messenger.Broadcast("float", 0.5)
        Messenger.Broadcast("map", { a = "b" })
        Messenger.Broadcast("none")
        print(pcall(Messenger.Broadcast, "int", "text"))
        local function hear(...) print("heard", ...) end
        Messenger.AddListener("text", hear)
        Messenger.AddListener("own", hear)
        Messenger.Broadcast("own", true, 2)
        Messenger.RemoveListener("own", hear)
        Messenger.Broadcast("own", MessengerMode.DONT_REQUIRE_LISTENER))", "test.lua");
    EXPECT_TRUE(loaded) << loaded.Error().details;
    EXPECT_EQ(Heard(), "hi;Receiver-Receiver;2;half;b;none;");
    EXPECT_EQ(Logged(), "false\tBroadcast of int to listeners that take (int);heard\ttrue\t2;");
    Messenger::Broadcast("text", "yo");
    EXPECT_EQ(Logged(), "heard\tyo;");

    // The third argument ties the listener to the star, so it goes when the star is destroyed.
    ASSERT_TRUE(domain->Load(R"(
        local star = NewObject("Star"):AddComponent(class("Lesson.Star", Component))
        Messenger.AddListener("star", function() print("star of " .. star.object.name) end, star))", "star.lua"));
    Messenger::Broadcast("star");
    EXPECT_EQ(Logged(), "star of Star;");
    DestroyNow(Find("Star"));
    // In this mode a missing listener isn't logged either, so the empty log shows that the star's
    // function did not run.
    Messenger::Broadcast("star", MessengerMode::DONT_REQUIRE_LISTENER);
    EXPECT_EQ(Logged(), "");
}

}  // namespace
