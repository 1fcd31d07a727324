/*
 * Drives the engine's world step by step and checks the order in which hooks, tasks, delayed
 * calls, messages and events happen, along with cloning, lookup by name and placement. What
 * happens is told as words into one string shared by all tests here, and a test compares that
 * string with the words it expects. Reading the string also empties it, so a comparison covers
 * just what was told since the last one. Objects are mostly made asleep, given an id and then
 * woken, because the hooks put the id into their words.
 */
#include <gtest/gtest.h>

#include "engine/prelude.h"
#include "play.h"

namespace {

std::string told;
// Words are joined by single spaces, so "A:wake" followed by "A:on" reads "A:wake A:on".
void Tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
std::string Told() { return std::exchange(told, {}); }

// Lives inside a coroutine and tells when that coroutine's memory is released, whether it ran to
// its end or was stopped while waiting.
struct Local {
    std::string name;
    explicit Local(std::string n) : name(std::move(n)) {}
    ~Local() { Tell("~" + name); }
};

struct Choice {
    std::string label;
    int points = 0;
};

}  // namespace

// Hooks tell the id and a word, except those for frames and ticks, which only count, since they
// run in step after step and would flood the text.
class Actor : public Component {
public:
    std::string id;
    Ref<Actor> other;
    Ref<SceneObject> place;
    std::vector<Choice> choices;
    Event<int> onScore;
    std::vector<Event<>> onSteps;
    int16_t small = 0;
    static constexpr int kLives = 3;

    void OnWake() override { Tell(id + ":wake"); }
    void OnEnable() override { Tell(id + ":on"); }
    void OnStart() override { Tell(id + ":start"); }
    void OnFrame() override { frames++; }
    void OnTick() override { ticks++; }
    void OnDisable() override { Tell(id + ":off"); }
    void OnDestroy() override {
        Tell(id + ":end");
        // Makes a new object in the middle of being destroyed, which an unloading scene has to
        // cope with.
        if (id == "Restless") NewObject("Late");
    }
    void OnAppFocus(bool hasFocus) override { Tell(id + (hasFocus ? ":focus" : ":nofocus")); }
    void OnAppPause(bool isPaused) override { Tell(id + (isPaused ? ":pause" : ":resume")); }

    void Hello(const std::string& text) { Tell(id + ":" + text); }
    void Bare() { Tell(id + ":bare"); }
    int Sum(int a, int b) { return a + b; }
    // Hands its argument back unchanged, so the result shows which overload a call by name has
    // picked.
    float Sum(float a) { return a; }
    void SetMood(std::string m) {
        // Tells as well as stores, so that a write through this setter can be told from a plain
        // write to the field.
        mood = m;
        Tell("mood");
    }
    std::string GetMood() const { return mood; }
    void OnScore(int points) { Tell(id + ":score" + std::to_string(points)); }

    // The text is taken by value and so lies in the coroutine's own memory. A reference could
    // dangle by the time it is read after the wait.
    Task<int> Add(int a, std::string text) {
        Local local("add");
        co_await NextFrame();
        co_return a + int(text.size());
    }
    // Runs up to the first wait within the call that starts it. With "abc", Add yields 2 + 3 = 5,
    // and its local is gone before the 5 is told: "~add 5 ~steps".
    Task<> Steps(std::string text) {
        Local local("steps");
        Tell("first");
        co_await Seconds(0.05);
        Tell("later");
        Tell(std::to_string(co_await Add(2, text)));
    }
    Task<> EndItself() {
        Local local("own");
        // The task destroys the object that owns it, yet goes on reading the members until its
        // next wait. From that wait it isn't resumed.
        Destroy(object);
        Tell("still-" + id + (other ? "" : "-alone"));
        co_await NextFrame();
        Tell("NEVER");
    }
    Task<> OnSomebodyElse() {
        co_await Seconds(0.05);
        Tell("ran-on-" + id);
    }
    Task<> Photographs(int pictures) {
        while (pictures--) {
            co_await EndOfFrame();
            Tell("click");
        }
    }
    Task<> Throws() {
        co_await NextFrame();
        // Thrown after a wait, so the exception has to travel through co_await into the waiting
        // coroutine and not into whoever started it.
        throw std::runtime_error("boom");
    }
    Task<> Catches() {
        try {
            co_await Throws();
        } catch (const std::exception& e) {
            Tell(std::string("caught-") + e.what());
        }
    }

    int frames = 0, ticks = 0;

private:
    SC_PRIVATE;
    std::string mood;
};

// Held by nobody but itself while it works.
class Courier : public Object {
public:
    // The only counted reference to the object, set by the test. Clearing it drops the last
    // holder.
    Shared<Courier> self;
    TaskHandle running;

    ~Courier() override { Tell("~courier"); }
    void Start() {
        // Deliver clears self before StartTask returns, so the object must outlive that call: the
        // handle is still written into it and read again on the next line.
        running = StartTask(*this, Deliver());
        Tell(running.IsRunning() ? "on its way" : "done");
    }
    Task<> Deliver() {
        self = nullptr;
        co_return;
    }
    Task<> Rest() { co_await Seconds(10); }
    void CallOff(TaskHandle whoWaits) {
        // Ends the task that keeps this object alive while one of its own methods is running, so
        // the object must last at least until the method returns.
        whoWaits.Stop();
        Tell("called off");
    }
};
SC_CLASS(Courier, Object)
Task<> WaitFor(Courier* courier) { co_await courier->Rest(); }
// An overloaded method is listed below with its argument types, as its name alone wouldn't say
// which one is meant. The default 5 for Sum fills in a left out last argument.
SC_RECORD(Choice, label, points)
SC_CLASS(Actor, Component, id, other, place, choices, onScore, onSteps, small, kLives, Hello, Bare, (Sum, int, int), (Sum, float), SetMood, GetMood, Steps, mood)
SC_DEFAULTS(Actor, Sum, 5)
SC_ALIAS("Old.Actor", Actor)

namespace {

class Core : public testing::Test {
protected:
    void SetUp() override { told.clear(); }
    void TearDown() override {
        // Comes before the clearing, because what is ended here may still tell something that
        // would leak into the next test.
        World::Shutdown();
        told.clear();
    }
    // Adds the component without running its hooks, so the id is in place before OnWake tells it.
    // The caller has to wake the object.
    static Actor* Sleeping(const char* id, SceneObject* parent = nullptr) {
        auto* actor = static_cast<Actor*>(World::AddSleeping(*World::NewSleeping(id, parent), TypeOf<Actor>()));
        actor->id = id;
        return actor;
    }
    // Wakes the object and runs one step, which gets OnStart over with, then throws away the
    // words. Tests that use it begin with a running actor and an empty text.
    static Actor* New(const char* id, SceneObject* parent = nullptr) {
        auto* actor = Sleeping(id, parent);
        World::Wake(*actor->object);
        Step();
        Told();
        return actor;
    }
};

TEST_F(Core, HooksRunInTheOrderOfALife) {
    auto* a = Sleeping("A");
    auto* b = Sleeping("B", a->object);
    // Switched off before the waking, so B's hooks wait until it is active for the first time.
    b->object->SetActive(false);
    World::Wake(*a->object);
    EXPECT_EQ(Told(), "A:wake A:on");
    Step();
    EXPECT_EQ(Told(), "A:start");
    b->object->SetActive(true);
    EXPECT_EQ(Told(), "B:wake B:on");
    // B is disabled before its first step, so that step brings no "B:start". The start is made up
    // for once B is enabled and active during a step.
    b->SetEnabled(false);
    Step();
    EXPECT_EQ(Told(), "B:off");
    b->SetEnabled(true);
    a->object->SetActive(false);
    EXPECT_EQ(Told(), "B:on A:off B:off");
    Step();
    EXPECT_EQ(b->frames, 0);
    a->object->SetActive(true);
    Step();
    EXPECT_EQ(Told(), "A:on B:on B:start");
    EXPECT_EQ(b->frames, 1);
    EXPECT_EQ(b->ticks, 1);
    // B has had one tick so far. One long step of five tick lengths adds five more, hence 6.
    World::StepBeforeDrawing(5 * kStepSeconds);
    EXPECT_EQ(b->ticks, 6) << "60 a second, however long a step is";
}

TEST_F(Core, DestroyedObjectsAreGoneAtOnceAndRunTheirHooksLater) {
    auto* a = New("A");
    auto* b = New("B", a->object);
    Ref<Actor> ref = b;
    Ref<SceneObject> place = b->object;
    Destroy(b->object);
    // A reference tests as empty right after Destroy, though it can still be followed until the
    // step has run the hooks. After that, following it throws.
    EXPECT_FALSE(ref);
    EXPECT_EQ(a->object->ChildCount(), 0);
    EXPECT_EQ(Find("B"), nullptr);
    EXPECT_EQ(ref->id, "B") << "running code may still read it";
    EXPECT_TRUE(ref == Ref<Actor>(b)) << "identity survives";
    EXPECT_EQ(Told(), "");
    Step();
    EXPECT_EQ(Told(), "B:off B:end");
    EXPECT_THROW(ref->Bare(), EmptyReference);

    auto* c = New("C", a->object);
    DestroyNow(c->object);
    EXPECT_EQ(Told(), "C:off C:end");
    EXPECT_EQ(c->id, "C") << "the memory stays until the end of the frame";
}

TEST_F(Core, CodeOfADestroyedObjectStillReadsAndChangesIt) {
    auto* a = New("A");
    auto* b = New("B", a->object);
    Destroy(a->object);
    EXPECT_EQ(a->Get<Actor>(), a);
    EXPECT_EQ(a->object->Find("B"), b->object);
    EXPECT_EQ(a->object->GetBelow<Actor>(), a);
    // Things added to an object already destroyed run no hooks of their own: neither "New" nor the
    // child's nameless actor shows up in the text below.
    a->object->Add<Actor>()->id = "New";
    a->object->NewChild("Child")->Add<Actor>();
    a->Start(a->Steps("abc"));
    EXPECT_EQ(Told(), "first");
    Step(5);
    // The task began, but its owner ended in the next step, so "later" is missing and just its
    // local is heard.
    EXPECT_EQ(Told(), "A:off A:end B:off B:end ~steps");
}

TEST_F(Core, NothingOfASceneReachesTheNext) {
    New("Restless");
    KeepAcrossScenes(New("Host")->object);
    World::UnloadScene();
    // Restless makes "Late" while the scene is being unloaded. That object has to go as well,
    // which leaves Host as the single root.
    EXPECT_EQ(World::Roots().size(), 1u);
    EXPECT_TRUE(Find("Host"));
}

TEST_F(Core, ARepeatedFocusIsReportedOnce) {
    New("A");
    // The world counts as focused from the start, so this call reports nothing, and neither does
    // the second loss.
    World::TellFocus(true);
    World::TellFocus(false);
    World::TellFocus(false);
    World::TellFocus(true);
    EXPECT_EQ(Told(), "A:nofocus A:pause A:resume A:focus");
}

TEST_F(Core, TasksWaitEndWithTheirOwnerAndKeepTheirMemory) {
    auto* a = New("A");
    a->Start(a->Steps("abc"));
    EXPECT_EQ(Told(), "first");
    // Steps waits 0.05 seconds, which is three steps at 60 a second: nothing after two, "later" on
    // the third.
    Step(2);
    EXPECT_EQ(Told(), "");
    Step(1);
    EXPECT_EQ(Told(), "later");
    Step();
    EXPECT_EQ(Told(), "~add 5 ~steps");

    // Catches is still waiting when EndItself destroys their common owner, so "caught-boom" is
    // missing from the words below.
    a->Start(a->Catches());
    a->Start(a->EndItself());
    EXPECT_EQ(Told(), "still-A-alone");
    Step();
    EXPECT_EQ(Told(), "~own A:off A:end");

    auto* host = New("Host");
    auto* screen = New("Screen");
    // The task belongs to host although its code is a method of Screen. It therefore outlives
    // Screen and can still read its id.
    host->Start(screen->OnSomebodyElse());
    Destroy(screen->object);
    Step(4);
    EXPECT_EQ(Told(), "Screen:off Screen:end ran-on-Screen");
    EXPECT_EQ(TaskRunner::Count(), 0u);

    host->Start(host->Photographs(3));
    host->Start(host->Photographs(1));
    Step();
    EXPECT_EQ(Told(), "click click") << "one each in a frame";
}

TEST_F(Core, ATaskThatEndsAtOnceLeavesItsObjectToTheCallThatStartedIt) {
    auto* courier = new Courier;
    courier->self = courier;
    courier->Start();
    // No "~courier" yet: the object is released in the next step and not in the middle of its own
    // Start.
    EXPECT_EQ(Told(), "done");
    Step();
    EXPECT_EQ(Told(), "~courier");
}

TEST_F(Core, AnObjectMayStopTheOnlyTaskThatKeepsItAlive) {
    auto* courier = new Courier;
    courier->CallOff(StartTask(*New("A"), WaitFor(courier)));
    EXPECT_EQ(Told(), "called off");
    Step();
    EXPECT_EQ(Told(), "~courier");
}

TEST_F(Core, DelayedCallsRunOnceOrAgainAndTasksOutliveHiding) {
    auto* a = New("A");
    a->CallAfter("Bare", 0.02);
    // The first tick comes at once, before "A:off", and the second after 0.05 seconds. Hiding the
    // object stops neither this nor the delayed call.
    auto every = a->Every(0.05, [] { Tell("tick"); });
    a->object->SetActive(false);
    Step(4);
    EXPECT_EQ(Told(), "tick A:off A:bare tick");
    every.Stop();
    // From here on hiding also ends what is waiting, so the next delayed call isn't heard.
    a->endTasksOnDisable = true;
    a->object->SetActive(true);
    a->CallAfter("Bare", 0.02);
    a->object->SetActive(false);
    Step(4);
    EXPECT_EQ(Told(), "A:on A:off");
    // With time standing still the 0.01 seconds don't pass, however many steps run. The call comes
    // once the scale is back at 1.
    Time::SetScale(0);
    a->After(0.01, [] { Tell("frozen"); });
    Step(4);
    EXPECT_EQ(Told(), "");
    Time::SetScale(1);
    Step(2);
    EXPECT_EQ(Told(), "frozen");
}

TEST_F(Core, MessagesFindTheirMethodByNameAndArguments) {
    auto* a = New("A");
    Send(a->object, "Hello", "hi");
    // Bare takes no arguments, so the surplus one is dropped. A name that nobody has, as in the
    // next call, is passed over silently.
    Send(a->object, "Bare", "left out");
    Send(a->object, "None");
    Send(a->object, "Steps", "abc");
    EXPECT_EQ(Told(), "A:hi A:bare first");
    Value result;
    Value numbers[] = {2, 3};
    // Two numbers pick the overload with two ints, 2 + 3 = 5. The 2 alone gives 2 + 5 = 7 with the
    // default, while 2.5 alone goes to the float overload.
    a->Type().Call(a, "Sum", numbers, &result);
    EXPECT_EQ(ToInt(result), 5);
    a->Type().Call(a, "Sum", {numbers, 1}, &result);
    EXPECT_EQ(ToInt(result), 7) << "the left out argument has its default";
    numbers[0] = 2.5;
    a->Type().Call(a, "Sum", {numbers, 1}, &result);
    EXPECT_EQ(ToDouble(result), 2.5);
    EXPECT_EQ(FindType("Old.Actor"), FindType("Actor"));
    a->Type().FindField("mood")->Write(a, "glad");
    a->Type().FindField("mood")->Read(a, result);
    EXPECT_EQ(ToText(result), "glad");
    EXPECT_EQ(Told(), "mood") << "a property is written through its setter";
    // 40000 is beyond the 32767 that an int16_t holds, and is refused instead of wrapping round.
    // Constants can't be written at all.
    EXPECT_THROW(a->Type().FindField("small")->Write(a, 40000), BadValue);
    EXPECT_THROW(a->Type().FindField("kLives")->Write(a, 4), BadValue);
}

TEST_F(Core, ListenersMayDoAnythingWhileTheyAreCalled) {
    auto* a = New("A");
    auto* b = New("B");
    Event<int> event;
    event.Add(b, &Actor::OnScore);
    event.Add(a, &Actor::OnScore);
    event.Add(a, &Actor::OnScore);
    // Takes away one of the two equal listeners, so A is heard once.
    event.Remove(a, &Actor::OnScore);
    event.Add([&](int) {
        // The running call goes on with the listeners it began with, so the later ones are still
        // reached after this, and a throwing one doesn't stop the next. The second call finds
        // nobody.
        event.RemoveAll();
        DestroyNow(b->object);
    });
    event.Add([](int) { throw std::runtime_error("boom"); });
    event.Add([](int n) { Tell("last" + std::to_string(n)); });
    event(3);
    EXPECT_EQ(Told(), "B:score3 A:score3 B:off B:end last3");
    event(4);
    EXPECT_EQ(Told(), "");
}

TEST_F(Core, ACopyPointsIntoItself) {
    auto* a = New("A");
    auto* b = New("B", a->object);
    b->object->SetRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
    a->other = b;
    a->place = b->object;
    a->choices = {{"yes", 1}};
    b->other = a;
    a->onScore.bindings.push_back({b, "OnScore", {}, true});
    // References that point into the copied tree are turned to the matching objects of the copy,
    // including the target of an event binding. The original keeps its own.
    auto* copy = Clone(a->object);
    auto* twin = copy->Get<Actor>();
    EXPECT_EQ(copy->name, "A(Clone)");
    EXPECT_EQ(twin->other, copy->Child(0)->Get<Actor>());
    EXPECT_EQ(twin->place, copy->Child(0));
    EXPECT_EQ(twin->other->other, twin);
    EXPECT_EQ(twin->choices.at(0).label, "yes");
    EXPECT_EQ(twin->onScore.bindings.at(0).target.Get(), twin->other.Get());
    EXPECT_EQ(copy->Child(0)->GetRect().anchorMax, Vec2(1, 1));
    EXPECT_EQ(a->other, b);

    // The copy is put below a part of what is being copied, so it must not meet itself on the way
    // down.
    auto* inside = Clone(a->object, b->object);
    EXPECT_EQ(inside->Parent(), b->object);
    EXPECT_EQ(inside->Child(0)->ChildCount(), 0) << "it doesn't copy itself again";
}

TEST_F(Core, HiddenObjectsAreFoundBelowAKnownOneOnly) {
    auto* top = NewObject("Top");
    auto* hidden = NewObject("Mask", top);
    hidden->SetActive(false);
    auto* inner = NewObject("Inner", hidden);
    EXPECT_EQ(Find("Mask"), nullptr);
    EXPECT_EQ(Find("Mask", true), hidden);
    EXPECT_EQ(Find("Top/Mask/Inner"), inner);
    EXPECT_EQ(top->FindBelow("Inner"), inner);
    // The hidden one of the same name is older, yet the visible one is preferred even when hidden
    // ones are allowed.
    auto* shown = NewObject("Mask", top);
    EXPECT_EQ(Find("Mask", true), shown);
}

TEST_F(Core, PlacesFollowAnchorsTurnsAndParents) {
    auto* panel = NewObject("Panel");
    panel->SetRect({.position = {640, 360}, .size = {200, 100}});
    panel->SetLocalPosition({640, 360});
    auto* corner = panel->NewChild("Corner");
    // The panel's upper right corner is at (640 + 100, 360 + 50) = (740, 410), and 10 inwards
    // gives (730, 400). Widening the panel to 400 moves the corner to x = 840, hence 830.
    corner->SetRect({.anchorMin = {1, 1}, .anchorMax = {1, 1}, .pivot = {1, 1}, .position = {-10, -10}, .size = {20, 20}});
    EXPECT_EQ(corner->Position(), Vec3(730, 400));
    panel->SetSize({400, 100});
    EXPECT_EQ(corner->Position(), Vec3(830, 400));
    corner->Stretch();
    EXPECT_EQ(corner->Size(), Vec2(400, 100));
    panel->SetLocalAngles({0, 180, 0});
    EXPECT_NEAR(panel->ToWorld({10, 0}).x, 630, 1e-3) << "half a turn about y mirrors";
    auto* other = NewObject("Other");
    other->SetLocalPosition({5, 5});
    other->SetLocalScale(2);
    auto* child = NewObject("Child");
    child->SetPosition({7, 9});
    child->SetLocalAngles({0, 0, 30});
    // The world position is kept, so the local x becomes (7 - 5) / 2 = 1.
    child->SetParent(other);
    EXPECT_NEAR(child->LocalPosition().x, 1, 1e-4);
    EXPECT_NEAR(child->Position().y, 9, 1e-4);
    EXPECT_NEAR(child->Angles().z, 30, 1e-2);

    auto* mirror = NewObject("Mirror");
    mirror->SetLocalScale({-2, 2, 1});
    Vec2 tip = child->ToWorld({1, 0});
    child->SetParent(mirror);
    EXPECT_NEAR(Distance(child->ToWorld({1, 0}), tip), 0, 1e-4) << "it looks as before below a mirroring parent";
}

}  // namespace
