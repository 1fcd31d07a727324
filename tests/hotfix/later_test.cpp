/*
 * Checks calls that are made after a delay and members that are reached by name. AsyncEvent sits
 * on the camera's object, ActionEvent makes an object for an action, and RoutineEvent holds calls
 * under a key. Say builds callbacks that append a word to told, and After plays some seconds and
 * returns the words that came, in their order. AsyncEvent needs a camera, so SetUp makes one
 * before a test schedules anything.
 */
#include <gtest/gtest.h>

#include "../engine/play.h"
#include "engine/gfx/camera.h"
#include "hotfix/async_thread.h"
#include "hotfix/delegate_extension.h"

using namespace AsyncThread;

// A component whose members are private.
class MathPlayer : public Component {
public:
    std::string done;

private:
    SC_PRIVATE;
    void DragPart() { done += object->name + " drags;"; }
    int score = 0;
};
SC_CLASS(MathPlayer, Component, done, DragPart, score)

namespace {

// Delayed calls, and members that are known by name only.
class Later : public testing::Test {
protected:
    std::string told;
    Ref<SceneObject> camera;

    void SetUp() override { NewCamera(); }
    // The time scale belongs to the whole process: left at 0, it would hold up the delayed calls
    // of the next test.
    void TearDown() override {
        Time::SetScale(1);
        World::Shutdown();
    }
    void NewCamera() { camera = NewObject("Camera")->Add<Camera>()->object; }
    Action Say(const std::string& what) {
        return [this, what] { told += what + " "; };
    }
    // Empties told first, so the result holds just the calls made in these seconds. Calls that
    // aren't due yet stay pending for the next After.
    std::string After(double seconds) {
        told.clear();
        PlayFor(seconds);
        return told;
    }
};

TEST_F(Later, TheCameraKeepsCallsUntilTheyHaveBeenMade) {
    AsyncEvent::reference()->Create(Say("long"), 25, true);
    AsyncEvent::reference()->Create(Say("short"), 1, true);
    auto stopped = AsyncEvent::reference()->Create(Say("stopped"), 1, true);
    AsyncEvent::_Stop(stopped);
    EXPECT_EQ(After(2), "short ");
    AsyncEvent::reference()->Dispose();
    // Dispose was asked for at second 2 and would have taken effect at 22, but "long" is due at
    // 25. The component has to stay until then and is gone at 26, when this call ends.
    EXPECT_EQ(After(24), "long ") << "though it should have gone 4 seconds earlier";
    EXPECT_FALSE(camera->Get<AsyncEvent>());

    AsyncEvent::reference()->Create(Say("again"), 25, true);
    // The call is made at 25 and the component stays 20 seconds longer, until 45: it is there at
    // 44.9 and gone at 45.1.
    After(44.9);
    EXPECT_TRUE(camera->Get<AsyncEvent>());
    After(0.2);
    EXPECT_FALSE(camera->Get<AsyncEvent>());

    AsyncEvent::reference()->Create(Say("switched off"), 1, true);
    AsyncEvent::reference()->SetEnabled(false);
    EXPECT_EQ(After(2), "");
    AsyncEvent::reference()->SetEnabled(true);
    AsyncEvent::reference()->Create(Say("never"), 1, true);
    // Destroying the camera drops the pending calls with it. Scheduling without a camera throws,
    // so the caller learns that the call won't be made.
    Destroy(camera);
    EXPECT_EQ(After(2), "");
    EXPECT_THROW(AsyncEvent::reference()->Create(Say("x"), 1, true), EmptyReference);
}

TEST_F(Later, AllWaitWhileTheGameIsPaused) {
    AsyncEvent::reference()->Create(Say("camera"), 1, true);
    ActionEvent::Factory().Run(Say("object"), 1);
    RoutineEvent::Factory().Run("key", Say("key"), 1);
    Time::SetScale(0);
    EXPECT_EQ(After(3), "");
    Time::SetScale(1);
    auto all = After(1.1);
    // The order of the three isn't part of the check, so each word is searched for by itself.
    for (auto* who : {"camera", "object", "key"}) EXPECT_NE(all.find(who), all.npos) << who;
}

TEST_F(Later, EachActionIsAnObjectThatCanBeCalledOff) {
    auto cancelFirst = ActionEvent::Factory().Run(Say("first"), 1);
    auto cancelSecond = ActionEvent::Factory().Run(Say("second"), 1);
    Ref<SceneObject> root = Find("ActionEvent");
    ASSERT_EQ(root->ChildCount(), 2);
    EXPECT_EQ(root->Child(0)->name + root->Child(1)->name, "task1task2");
    cancelSecond();
    EXPECT_TRUE(root);
    EXPECT_EQ(After(1.1), "first ");
    // The root goes with its last action. It outlived the cancelled second one because the first
    // was still pending.
    EXPECT_FALSE(root);
    ActionEvent::Factory().Run(Say("third"), 1);
    // Cancel functions may be called after their action has run or been cancelled; they must not
    // touch the third, which was scheduled since.
    cancelFirst();
    cancelSecond();
    EXPECT_EQ(After(1.1), "third ");
}

TEST_F(Later, AKeyHoldsOneCallAtATime) {
    RoutineEvent::Factory().Run("voice", Say("first"), 1);
    // While a key is pending, another call under it is dropped and not queued.
    RoutineEvent::Factory().Run("voice", Say("refused"), 1);
    RoutineEvent::Factory().Run("other", Say("other"), 1);
    RoutineEvent::Factory().StopByKey("other");
    EXPECT_EQ(After(1.1), "first ");
    RoutineEvent::Factory().Run("voice", Say("lost"), 1);
    // The key "voice" is taken when the scene ends. Its call must be lost and the key set free, or
    // "new scene" would be refused like the one above.
    DestroyNow(camera);  // the scene ends
    NewCamera();
    RoutineEvent::Factory().Run("voice", Say("new scene"), 1);
    EXPECT_EQ(After(1.1), "new scene ");
    RoutineEvent::Factory().Run("voice", Say("stopped"), 1);
    RoutineEvent::Factory().StopAll();
    EXPECT_EQ(After(1.1), "");
}

TEST_F(Later, MembersAreReachedByName) {
    auto& reach = DelegateExtension::reference();
    auto* one = NewObject("Player")->Add<MathPlayer>();
    auto* two = NewObject("Player")->Add<MathPlayer>();  // has the same name as the first
    ForgetRecentLog();
    reach.InvokePrivateMethod(one, "DragPart");
    reach.InvokePrivateMethod(one, "DragPart");
    // Two calls leave one entry, since the member is searched for once and then remembered.
    ASSERT_EQ(RecentLog().size(), 1u);
    EXPECT_EQ(RecentLog()[0].text, "add: ~Player (MathPlayer)__private__DragPart");
    // Both players have the same name, so the remembered text can't tell them apart; the call must
    // still reach the second.
    reach.InvokePrivateMethod(two, "DragPart");
    EXPECT_EQ(one->done + "|" + two->done, "Player drags;Player drags;|Player drags;");

    reach.SetValue(one, "score", 3);
    DelegateExtension::field_value<int>(two)["score"] = 5;
    EXPECT_EQ(reach.GetValue<int>(one, "score"), 3);
    EXPECT_EQ(int(DelegateExtension::field_value<int>(two)["score"]), 5);
    EXPECT_THROW(reach.GetValue<std::string>(one, "score"), BadValue);
    // The second round checks that a name that wasn't found before throws again.
    for (int i = 0; i < 2; ++i) {
        EXPECT_THROW(reach.InvokePrivateMethod(one, "Jump"), BadValue);
        EXPECT_THROW(reach.GetValue<int>(one, "height"), BadValue);
    }

    // Names just the type, so the program picks the object. At the end two has one entry from its
    // own call and one from after one was destroyed, which means that this call went to one.
    reach.InvokePrivateMethod<MathPlayer>("DragPart");
    DestroyNow(one->object);
    reach.InvokePrivateMethod("MathPlayer", "DragPart");
    EXPECT_EQ(two->done, "Player drags;Player drags;");
    DestroyNow(two->object);
    EXPECT_THROW(reach.InvokePrivateMethod("MathPlayer", "DragPart"), EmptyReference);

    World::UnloadScene();
    auto* next = NewObject("Player")->Add<MathPlayer>();
    ForgetRecentLog();
    DelegateExtension::reference().InvokePrivateMethod("MathPlayer", "DragPart");
    EXPECT_EQ(RecentLog().size(), 1u) << "another scene, another search";
    EXPECT_EQ(next->done, "Player drags;");
}

}  // namespace
