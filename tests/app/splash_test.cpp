/*
 * Checks when the splash scenes ask a family for consent and where they lead afterwards. Consent
 * comes from a stored number or, in one edition, from the host's answer to GetPrivacy, which the
 * fixture controls. The first test goes through combinations of both, and the second follows the
 * two questions to agreement or to leaving.
 */
#include "../shell/host_fixture.h"
#include "base/preference_keys.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "shell/open_scene.h"

namespace {

struct SplashTest : WithHost {
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        // Still passed on, so the base fixture sees the call, but its answer is replaced.
        WithHost::Call(target, method, arguments);
        return method == "GetPrivacy" ? Value(hostKnows) : Value("");
    }
    static int Consent() { return Preferences::GetInt(UserDefaultKey::ProtocolIndex); }
    static bool Asks() { return Find("Protocol1(Clone)") != nullptr; }

    bool hostKnows = false;
};

TEST_F(SplashTest, OnlyAsksFamiliesThatHaveNotAgreed) {
    // Any stored number above 0 in these rows counts as consent and stays as it is, so 5 remains
    // 5. Where the host knows of the consent, a stored 0 becomes 1.
    struct {
        const char* splash;
        int stored;
        bool hostKnows;
        const char* next;  // empty: it asks the family
        int storedThen;
    } const rows[] = {
        {"MathSplashScene", 0, false, "", 0},
        {"MathSplashScene", 1, false, "LoginScene", 1},
        {"MathSplashScene", 5, false, "LoginScene", 5},
        {"MathSplashScene", 0, true, "", 0},  // this edition doesn't ask the host
        {"SplashScene", 0, false, "", 0},
        {"SplashScene", 1, false, "MathLoginScene", 1},
        {"SplashScene", 0, true, "MathLoginScene", 1},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(std::string(row.splash) + " " + std::to_string(row.stored) + (row.hostKnows ? " known" : ""));
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, row.stored);
        hostKnows = row.hostKnows;
        LoadScene(row.splash);
        // The splash stays for about a second: nothing has happened at 0.9, and at 1.1 it has
        // asked or moved on.
        PlayFor(0.9);
        EXPECT_FALSE(Asks());
        PlayFor(0.2);
        // An empty text begins with its closing zero, so !*row.next is true just for the rows that
        // ask.
        EXPECT_EQ(Asks(), !*row.next);
        EXPECT_EQ(ActiveSceneName(), *row.next ? ExistingScene(row.next) : row.splash);
        EXPECT_EQ(Consent(), row.storedThen);
    }
}

TEST_F(SplashTest, AsksTwiceAndThenLeaves) {
    for (bool agreesInTheEnd : {true, false}) {
        // The first round stores consent. If it were kept, the second would never be asked.
        Preferences::DeleteAll();
        Open("MathSplashScene");
        PlayStoryStep("tap Protocol1(Clone)/Card/btnCancel");
        PlayStoryStep("wait Protocol1Confirm(Clone)");
        // The first card has to be gone once the second one asks.
        EXPECT_FALSE(Asks());
        PlayStoryStep(agreesInTheEnd ? "tap btnConfirm" : "tap btnCancel");
        PlayFor(0.1);
        EXPECT_EQ(ActiveSceneName(), agreesInTheEnd ? "LoginScene" : "MathSplashScene");
        // The bool compares as a number: 1 after agreeing, 0 after refusing.
        EXPECT_EQ(Consent(), agreesInTheEnd);
        if (!agreesInTheEnd) EXPECT_TRUE(Window::WantsToClose());
    }
}

}  // namespace
