#include <gtest/gtest.h>

#include "engine/gfx/sprite.h"
#include "engine/prelude.h"
#include "engine/scene/resources.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"

namespace {

std::string told;
void Tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
std::string Told() { return std::exchange(told, {}); }

void Step(int count = 1) {
    for (int i = 0; i < count; ++i) {
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
}

enum class Mood { Glad, Sad };
struct Answer {
    std::string label;
    int points = 0;
    Vec2 place;
};

}  // namespace
SC_ENUM(Mood, Glad, Sad)

// Has a field of every kind that a file can set.
class Gadget : public Component {
public:
    int number = 0;
    float share = 0;
    std::string text;
    Color tint;
    Vec2 place;
    Mood mood = Mood::Glad;
    std::vector<int> numbers;
    std::vector<Answer> answers;
    std::map<std::string, int> prices;
    Ref<SceneObject> object1;
    Ref<Gadget> other;
    std::vector<Ref<SceneObject>> doors;
    Shared<Sprite> picture;
    Event<int> onScore;

    void OnWake() override { Tell(text + ":wake" + (Find("Last") ? "" : "-too-early")); }
    void OnDestroy() override { Tell(text + ":end"); }
    void Say(const std::string& what) { Tell("text-" + what); }
    void Say(int n) { Tell("number-" + std::to_string(n)); }
    void Feel(Mood m) { Tell(m == Mood::Sad ? "sad" : "glad"); }
    void Meet(Gadget* who) { Tell("met-" + who->text); }
};
SC_RECORD(Answer, label, points, place)
SC_CLASS(Gadget, Component, number, share, text, tint, place, mood, numbers, answers, prices, object1, other, doors, picture, onScore,
         (Say, const std::string&), (Say, int), Feel, Meet)

namespace {

Shared<Template> Read(const std::string& text) {
    return static_cast<Template*>(AssetKind::Of(TypeOf<Template>())->Read({"box.xml", text}).Get());
}

class SceneFiles : public testing::Test {
protected:
    void SetUp() override { told.clear(), ForgetRecentLog(); }
    void TearDown() override {
        SceneList::RemoveAllOf(this);
        World::Shutdown();
        told.clear();
    }
    void AddScene(const std::string& name, const std::string& content) {
        SceneList::Add({name, name + ".xml", [=] { return "<Scene>" + content + "</Scene>"; }, LoadAsset, this});
    }
};

TEST_F(SceneFiles, SetFieldsOfEveryKind) {
    auto box = Read(R"(<Object name="Box" tag="door" layer="3" at="1 2 3" turn="30" scale="2">
        <Gadget number="-7" share="0.25" tint="#ff000080" place="4 -5" mood="Sad" numbers="1, 2,3" text=" a  b " picture="ui/star"
                object1="@Inner/Deep" other="@Inner" doors="@, @Inner, @Inner/Deep/../Deep">
            <answers><item label="yes" points="2" place="1 1"/><item label="no"/></answers>
            <prices pear="3"><item key="old plum">4</item></prices>
        </Gadget>
        <Object name="Inner" active="false">
            <Gadget object1="@/Box" other="@^Box"><text>
                a long one</text></Gadget>
            <Object name="Deep"/>
        </Object></Object>)");
    auto* copy = box->Spawn();
    EXPECT_TRUE(RecentLog().empty()) << RecentLog().front().text;
    EXPECT_EQ(copy->name, "Box(Clone)");
    EXPECT_EQ(copy->tag, "door");
    EXPECT_EQ(copy->GetLayer(), 3);
    EXPECT_EQ(copy->LocalPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(copy->LocalAngles(), Vec3(0, 0, 30));
    EXPECT_EQ(copy->LocalScale(), Vec3(2, 2, 2));
    auto* inner = copy->Find("Inner");
    auto* a = copy->Get<Gadget>();
    auto* b = inner->Get<Gadget>();
    EXPECT_EQ(a->number, -7);
    EXPECT_EQ(a->share, 0.25f);
    EXPECT_EQ(a->text, " a  b ");
    EXPECT_EQ(a->tint, Color(1, 0, 0, 128 / 255.f));
    EXPECT_EQ(a->place, Vec2(4, -5));
    EXPECT_EQ(a->mood, Mood::Sad);
    EXPECT_EQ(a->numbers, (std::vector{1, 2, 3}));
    EXPECT_EQ(a->answers.at(0).place, Vec2(1, 1));
    EXPECT_EQ(a->answers.at(1).label, "no");
    EXPECT_EQ(a->prices.at("pear") + a->prices.at("old plum"), 7);
    EXPECT_EQ(a->picture, Load<Sprite>("UI/Star")) << "one picture for all who name it";
    EXPECT_EQ(a->object1, inner->Find("Deep"));
    EXPECT_EQ(a->doors, (std::vector<Ref<SceneObject>>{copy, inner, inner->Find("Deep")}));
    EXPECT_EQ(a->other, b);
    EXPECT_EQ(b->other, a);
    EXPECT_EQ(b->object1, copy);
    EXPECT_EQ(b->text, "a long one");
    EXPECT_FALSE(inner->IsActive());
}

TEST_F(SceneFiles, BindHandlersWithConstantsOfTheRightType) {
    auto box = Read(R"x(<Object name="Box"><Gadget text="me"/>
        <Object name="B"><Gadget onScore="@..:Say('12;)'); @..:Say(12); @^Box:Feel(Sad); @..:Meet(@..); @..:Say(*); @:SetActive(false);
                                          @..:Gadget.SetEnabled(false)"/></Object></Object>)x");
    auto* copy = box->Spawn();
    Told();
    copy->Find("B")->Get<Gadget>()->onScore(5);
    EXPECT_EQ(Told(), "text-12;) number-12 sad met-me number-5");
    EXPECT_FALSE(copy->Find("B")->IsActive());
    EXPECT_FALSE(copy->Get<Gadget>()->IsEnabled());
}

TEST_F(SceneFiles, LayOutRectangles) {
    auto* canvas = Read(R"(<Object><Canvas/>
        <Object name="Fixed" anchor="0.5 0" at="0 120" size="320 60"/>
        <Object name="Filled" anchor="0 0 1 1" offsets="8 16 24 32"/>
        <Object name="Wide" anchor="0 1 1 1"/>
        <Object name="Plain" at="5 6 7"/></Object>)")->Spawn();
    canvas->SetSize({1280, 720});
    EXPECT_EQ(canvas->Find("Fixed")->LocalRect(), (Rect{-160, -30, 320, 60}));
    EXPECT_EQ(canvas->Find("Fixed")->LocalPosition(), Vec3(0, -240, 0));
    EXPECT_EQ(canvas->Find("Filled")->Size(), Vec2(1248, 672));
    EXPECT_EQ(canvas->Find("Filled")->LocalPosition(), Vec3(-8, -8, 0));
    EXPECT_EQ(canvas->Find("Wide")->Size(), Vec2(1280, 100));
    EXPECT_EQ(canvas->Find("Plain")->AnchoredPosition(), Vec2(5, 6));
    EXPECT_EQ(canvas->Find("Plain")->LocalPosition().z, 7);
}

TEST_F(SceneFiles, UseTemplatesAndChangeWhatTheyBring) {
    static TemplateBuilder button("tests/Button", [](SceneObject& root) {
        root.Add<Gadget>()->text = "plain";
        root.NewChild("Text")->Add<Gadget>()->number = 1;
    });
    auto* copy = Read(R"(<Object name="Box"><Use template="Tests/button" name="ok" at="3 4"><Gadget number="9"/>
        <Object name="Text"><Gadget text="fine"/></Object><Object name="New"/></Use></Object>)")->Spawn();
    auto* ok = copy->Find("ok");
    EXPECT_EQ(ok->LocalPosition(), Vec3(3, 4, 0));
    EXPECT_EQ(ok->Components().size(), 1u);
    EXPECT_EQ(ok->Get<Gadget>()->text, "plain");
    EXPECT_EQ(ok->Get<Gadget>()->number, 9);
    EXPECT_EQ(ok->ChildCount(), 2);
    EXPECT_EQ(ok->Find("Text")->Get<Gadget>()->text, "fine");
    EXPECT_EQ(ok->Find("Text")->Get<Gadget>()->number, 1);
    EXPECT_EQ(Spawn("tests/BUTTON")->Get<Gadget>()->text, "plain");
    EXPECT_THROW(Spawn("tests/none"), EmptyReference);
}

TEST_F(SceneFiles, TellWhatIsWrongWithLineAndReason) {
    struct { const char* content; const char* problem; } cases[] = {
        {"<Gadget\n colour='red'/>", "box.xml:2: Gadget.colour: no such field; has number share"},
        {"\n<Gadgit/>", "box.xml:2: no such component: Gadgit"},
        {"<Gadget number='1.5'/>", "box.xml:1: Gadget.number: '1.5' is no whole number"},
        {"<Gadget tint='#ff00'/>", "'#ff00' is no colour"},
        {"<Gadget mood='Angry'/>", "'Angry' is none of Glad Sad"},
        {"<Gadget place='1'/>", "expected 2 numbers, got '1'"},
        {"<Gadget object1='@No/where'/>", "nothing at @No/where seen from Box"},
        {"<Gadget object1='@../..'/>", "nothing at @../.."},
        {"<Object name='B'/><Gadget other='@B'/>", "Box/B has no Gadget"},
        {"<Gadget picture='ui/none'/>", "no Sprite 'ui/none'"},
        {"<Gadget onScore='@:Shout'/>", "Box has no method Shout"},
        {"<Gadget onScore='@:Feel(Angry)'/>", "'Angry' is none of Glad Sad"},
        {"<Gadget onScore='@:Feel'/>", "Gadget.Feel needs an argument"},
        {"<Gadget><answers><item name='x'/></answers></Gadget>", "no such field: Answer.name"},
        {"<Object colour='red'/>", "colour: no such attribute; has name"},
        {"<Use template='ui/none'/>", "no template 'ui/none'"},
        {"<Object", "box.xml:1: Error parsing"},
    };
    for (auto& c : cases) {
        ForgetRecentLog();
        Read("<Object name='Box'>" + std::string(c.content) + "</Object>");
        ASSERT_EQ(RecentLog().size(), 1u) << c.content;
        EXPECT_NE(RecentLog()[0].text.find(c.problem), std::string::npos) << RecentLog()[0].text;
    }
    EXPECT_TRUE(World::Roots().empty());
}

TEST_F(SceneFiles, ReplaceOneAnotherAtTheEndOfTheFrame) {
    AddScene("First", "<Object name='A'><Gadget text='a'/></Object><Object name='Last'/>");
    AddScene("Second", "<Object name='B'><Gadget text='b'/></Object><Object name='Last'/>");
    LoadScene("first");
    NewObject("Stray");
    EXPECT_TRUE(Find("Stray"));
    Step();
    EXPECT_EQ(Told(), "a:wake") << "it sees all objects of its scene";
    EXPECT_FALSE(Find("Stray"));
    LoadScene("Some/Path/Second");
    LoadScene(ActiveSceneNumber());
    Step();
    EXPECT_EQ(Told(), "a:end b:wake b:end a:wake");
    EXPECT_EQ(ActiveSceneName(), "First");
    EXPECT_TRUE(SceneExists("SECOND"));
    EXPECT_FALSE(SceneExists("Third"));
    LoadScene("Third");
    Step();
    EXPECT_EQ(Told(), "") << "a scene that isn't there changes nothing";
}

TEST_F(SceneFiles, WaitForLeaveWhenLoadedInTheBackground) {
    AddScene("Next", "<Object name='Last'><Gadget text='n'/></Object>");
    auto load = LoadSceneAsync("Next");
    load->SetActivation(false);
    load->onLoaded.Add([&] { Tell("loaded" + std::to_string(load->IsDone())); });
    EXPECT_EQ(load->Progress(), 0);
    Step(3);
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Told(), "");
    load->SetActivation(true);
    Step();
    EXPECT_EQ(Told(), "n:wake loaded1");
    EXPECT_EQ(load->Progress(), 1);
}

}  // namespace
