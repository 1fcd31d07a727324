/*
 * Reads scenes, templates and bundles from text written in the tests and checks the objects,
 * references and log messages that come out. Gadget carries the values: it is registered by name,
 * so files can set its fields and bind its methods. What gadgets do is gathered in one shared
 * string, so the order of wakes, ends and calls can be compared as text. A change of scene waits
 * for Step, so the tests step before they look at the result.
 */
#include <gtest/gtest.h>

#include "engine/gfx/material.h"
#include "engine/gfx/render_target.h"
#include "engine/gfx/sprite.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/scene/bundle.h"
#include "engine/scene/resources.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/scenes.h"
#include "engine/scene/sprite_sheet.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "play.h"

namespace {

// Told swaps in an empty string, so a check sees just what came since the last one. A call whose
// result is unused drops earlier messages.
std::string told;
void Tell(const std::string& what) { told += (told.empty() ? "" : " ") + what; }
std::string Told() { return std::exchange(told, {}); }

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

    // Looks for the object Last, which the scene tests put behind the gadget's object: a wake
    // without "-too-early" proves that the whole scene was built before the first gadget woke.
    void OnWake() override { Tell(text + ":wake" + (Find("Last") ? "" : "-too-early")); }
    void OnDestroy() override { Tell(text + ":end"); }
    void Say(const std::string& what) { Tell("text-" + what); }
    void Say(int n) { Tell("number-" + std::to_string(n)); }
    void Feel(Mood m) { Tell(m == Mood::Sad ? "sad" : "glad"); }
    void Meet(Gadget& who) { Tell("met-" + who.text); }
};
class PenData : public Asset {
public:
    float width = 1;
    std::vector<Vec2> points;
    Shared<Sprite> tip;
};
// Files use the names listed here. Say is listed once for each overload, with its argument type,
// because the bare name wouldn't tell which is meant.
SC_CLASS(PenData, Asset, width, points, tip)
SC_RECORD(Answer, label, points, place)
SC_CLASS(Gadget, Component, number, share, text, tint, place, mood, numbers, answers, prices, object1, other, doors,
         picture, onScore, (Say, const std::string&), (Say, int), Feel, Meet)

namespace {

// Goes through the reader registered for Template as if the text were a file box.xml, so messages
// name that file. The returned Shared takes hold before the temporary result goes.
Shared<Template> Read(const std::string& text) {
    return static_cast<Template*>(AssetKind::Of(TypeOf<Template>())->Read({"box.xml", text}, TypeOf<Template>()).Get());
}

class SceneFiles : public testing::Test {
protected:
    void SetUp() override {
        told.clear();
        ForgetRecentLog();
    }
    void TearDown() override {
        SceneList::RemoveAllOf(this);
        // Gadgets that end here still write to told, so it is emptied afterwards.
        World::Shutdown();
        told.clear();
    }
    // The function copies the content, since it runs later, when the caller's string may be gone.
    // The last argument marks the scene as this test's, for RemoveAllOf.
    void AddScene(const std::string& name, const std::string& content) {
        SceneList::Add({name, name + ".xml", [=] { return "<Scene>" + content + "</Scene>"; }, LoadAsset, this});
    }
};

TEST_F(SceneFiles, SetFieldsOfEveryKind) {
    // In references, @ is the gadget's own object and a path leads on to its children. Two dots
    // step to the parent, @^Box searches upwards and @/Box starts at the root. Box is found by its
    // name in the file, yet the references end up in the copy, which is called Box(Clone).
    auto box = Read(R"(<Object name="Box" tag="door" layer="3" at="1 2 3" turn="30" scale="2">
        <Gadget number="-7" share="0.25" tint="#ff000080" place="4 -5" mood="Sad" numbers="1, 2,3" text=" a  b " picture="ui/star"
                object1="@Inner/Deep" other="@Inner" doors="@, @Inner, @Inner/Deep/../Deep">
            <answers><item label="yes" points="2" place="1 1"/><item label="no"/></answers>
            <prices pear="3"><item key="old plum">4</item></prices>
        </Gadget>
        <Object name="Inner" active="false">
            <Gadget object1="@/Box" other="@^Box" mood="1"><text>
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
    // The key pear can be an attribute; old plum has a space, so it needs an item: 3 + 4 = 7.
    EXPECT_EQ(a->prices.at("pear") + a->prices.at("old plum"), 7);
    EXPECT_EQ(a->picture, Load<Sprite>("UI/Star")) << "one picture for all who name it";
    EXPECT_EQ(a->object1, inner->Find("Deep"));
    EXPECT_EQ(a->doors, (std::vector<Ref<SceneObject>>{copy, inner, inner->Find("Deep")}));
    EXPECT_EQ(a->other, b);
    EXPECT_EQ(b->other, a);
    EXPECT_EQ(b->object1, copy);
    EXPECT_EQ(b->text, "a long one");
    EXPECT_EQ(b->mood, Mood::Sad);
    EXPECT_FALSE(inner->IsActive());
}

TEST_F(SceneFiles, BindHandlersWithConstantsOfTheRightType) {
    // The text holds a bracket followed by a quote, which would end a literal without the
    // delimiter x. Quotes keep '12;)' together as a string, a bare 12 picks the int overload, and
    // * passes on the value that the event is raised with, here 5.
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
    // Fixed hangs on the middle of the lower edge, which is 360 below the centre: -360 + 120 =
    // -240. Its rectangle lies round its own centre, hence -160 and -30.
    EXPECT_EQ(canvas->Find("Fixed")->LocalRect(), (Rect{-160, -30, 320, 60}));
    EXPECT_EQ(canvas->Find("Fixed")->LocalPosition(), Vec3(0, -240, 0));
    // Offsets are gaps at left, bottom, right and top: 1280 - 8 - 24 = 1248 and 720 - 16 - 32 =
    // 672. The centre moves by (8 - 24) / 2 and (16 - 32) / 2, both -8.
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
    // What stands inside Use is matched with what the template brings: Gadget and Text change
    // those that are there, and New, which has no match, is added. Values that aren't named, such
    // as the text "plain", stay.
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
    auto all = TemplatePaths();
    EXPECT_TRUE(std::count(all.begin(), all.end(), "tests/button"));
}

TEST_F(SceneFiles, ReportMistakesWithTheirLineAndReason) {
    struct { const char* content; const char* problem; } cases[] = {
        {"<Gadget\n colour='red'/>", "box.xml:2: Gadget.colour: no such field; has number share"},
        {"\n<Gadgit/>", "box.xml:2: no such component: Gadgit"},
        {"<Gadget number='1.5'/>", "box.xml:1: Gadget.number: '1.5' isn't a whole number"},
        {"<Gadget tint='#ff00'/>", "'#ff00' isn't a colour"},
        {"<Gadget mood='Angry'/>", "'Angry' is none of Glad Sad"},
        {"<Gadget mood='2'/>", "'2' is none of Glad Sad"},
        {"<Gadget place='1'/>", "expected 2 numbers, got '1'"},
        {"<Gadget object1='@No/where'/>", "nothing at @No/where seen from Box"},
        {"<Gadget object1='@../..'/>", "nothing at @../.."},
        {"<Object name='B'/><Gadget other='@B'/>", "Box/B has no Gadget"},
        {"<Gadget picture='ui/none'/>", "no Sprite 'ui/none'"},
        {"<Gadget onScore='@:Shout'/>", "Box has no method Shout"},
        {"<Gadget onScore='@:Feel(Angry)'/>", "'Angry' is none of Glad Sad"},
        {"<Gadget onScore='@:Feel'/>", "Gadget.Feel needs an argument"},
        {"<Gadget><answers><item name='x'/></answers></Gadget>", "no such field: Answer.name"},
        {"<Gadget><answers><item>Yes</item></answers></Gadget>", "'Yes' isn't in a field of Answer"},
        {"<Object colour='red'/>", "colour: no such attribute; has name"},
        {"<Use template='ui/none'/>", "no template 'ui/none'"},
        {"<Object", "box.xml:1: Error parsing"},
    };
    for (auto& c : cases) {
        ForgetRecentLog();
        Read("<Object name='Box'>" + std::string(c.content) + "</Object>");
        // One mistake must give one message, without others that merely follow from it.
        ASSERT_EQ(RecentLog().size(), 1u) << c.content;
        EXPECT_NE(RecentLog()[0].text.find(c.problem), std::string::npos) << RecentLog()[0].text;
    }
    EXPECT_TRUE(World::Roots().empty());
}

TEST_F(SceneFiles, ReplaceOneAnotherAtTheEndOfTheFrame) {
    AddScene("First", "<Object name='A'><Gadget text='a'/></Object><Object name='Last'/>");
    AddScene("Second", "<Object name='B'><Gadget text='b'/></Object><Object name='Last'/>");
    // The call just notes the request; the switch comes in Step. So Stray, made afterwards, still
    // belongs to the old objects and goes with them.
    LoadScene("first");
    NewObject("Stray");
    EXPECT_TRUE(Find("Stray"));
    Step();
    EXPECT_EQ(Told(), "a:wake") << "it sees all objects of its scene";
    EXPECT_FALSE(Find("Stray"));
    LoadScene("Some/Path/Second");
    // The number is asked for while First is still active. Both requests are then carried out in
    // order within one step: Second comes and goes, and First is built anew.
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
    // Holds the scene back: progress stops at 0.9 and no gadget wakes until this is allowed.
    load->SetActivation(false);
    load->onLoaded.Add([&] { Tell("loaded" + std::to_string(load->IsDone())); });
    Step(3);
    EXPECT_EQ(load->Progress(), 0.9f);
    EXPECT_EQ(Told(), "");
    load->SetActivation(true);
    Step();
    EXPECT_EQ(Told(), "n:wake loaded1");
    EXPECT_EQ(load->Progress(), 1);
    LoadScene("Next");
    // Shutdown has to drop the request just made, or the next Step would wake a gadget and told
    // wouldn't be empty.
    World::Shutdown();
    Told();
    Step();
    EXPECT_EQ(Told(), "") << "nothing is left over for the next start";
}

TEST_F(SceneFiles, OfTheProgramItselfHaveNoMistakes) {
    for (auto& [path, file] : ResourceFiles()) {
        if (!path.ends_with(".xml")) continue;
        // ADD_FAILURE doesn't end the loop, so one run lists the mistakes of all files.
        for (auto& problem : CheckSceneFile(file.file)) ADD_FAILURE() << problem;
    }
}

TEST_F(SceneFiles, ThatOnceBrokeTheProgramNowOnlyLogErrors) {
    for (auto& name : ListFiles("tests/data/broken/scenes")) {
        ForgetRecentLog();
        AddScene(name, ReadFile("tests/data/broken/scenes/" + name).ValueOr(""));
        LoadScene(name);
        Step(5);
        EXPECT_EQ(ActiveSceneName(), name);
        EXPECT_FALSE(RecentLog().empty()) << name;
    }
}

// ---------- Bundles

Shared<Bundle> Load(const std::vector<PackedFiles::File>& files, const std::string& name) {
    // Packs the files, writes them to a temporary file and loads that by its url. The load mustn't
    // be finished before Settle, so that it is really tested as a wait. Calling await_resume by
    // hand fetches the result without a coroutine.
    std::string file = testing::TempDir() + "/" + name;
    EXPECT_TRUE(WriteFile(file, PackedFiles::Pack(files)));
    auto loading = Bundle::LoadAsync("file://" + file);
    EXPECT_FALSE(loading.IsDone());
    Settle();
    EXPECT_TRUE(loading.IsDone());
    return loading.await_resume();
}

TEST_F(SceneFiles, ComeFromBundlesWithAllThatTheyName) {
    auto picture = Make<Texture>(8, 4)->EncodePng();
    auto art = Load({{"Cards/One.png", picture},
                     {"icons.png", picture},
                     {"icons.sheet", "# name\nleft 0 0 2 1\nright 6 3 2 1 0 1\n"},
                     {"pen.xml", "<PenData width='3' points='1 2, 3 4' tip='icons/right'/>"},
                     {"page.xml", "<RenderTarget size='64 32'/>"},
                     {"GameCard.txt", "hello"}}, "levelresources");
    // An XML header and a comment with a tag in it stand before the Scene element, and the file
    // must still count as a scene. The picture that box.xml names lies in the other bundle.
    auto scenes =
        Load({{"packed_scene.xml", "<?xml version='1.0'?><!-- <x> --><Scene><Use template='box' name='Last'/></Scene>"},
              {"box.xml", "<Object><Gadget text='packed' picture='cards/one'/></Object>"}},
             "packed_scene");
    // The ending may be missing or different, case doesn't matter and the Assets/Resources folder
    // may stand in front. The rest must match in full: GameCards finds nothing.
    for (auto* name : {"GameCard.txt", "gamecard", "Assets/Resources/GameCard.txt", "GameCard.json"})
        EXPECT_EQ(art->Get<TextAsset>(name)->text, "hello") << name;
    EXPECT_EQ(art->Get<TextAsset>("GameCards"), nullptr);
    auto pen = art->Get<PenData>("pen.xml");
    EXPECT_EQ(pen, art->Get<PenData>("PEN")) << "all share one record";
    EXPECT_EQ(pen->points, (std::vector{Vec2(1, 2), Vec2(3, 4)}));
    // The sheet counts y from the top, PixelRect from the bottom: in a picture 4 high, y 3 with
    // height 1 gives 4 - 3 - 1 = 0.
    EXPECT_EQ(pen->tip->PixelRect(), (Rect{6, 0, 2, 1}));
    EXPECT_EQ(pen->tip->pivot, Vec2(0, 1));
    auto left = art->Get<Sprite>("icons/left");
    auto page = art->Get<RenderTarget>("page");
    EXPECT_EQ(page->GetSize(), Vec2(64, 32));
    EXPECT_EQ(art->Get<Texture>("page"), page) << "what a camera draws into can be shown";

    EXPECT_EQ(scenes->SceneNames(), std::vector<std::string>{"packed_scene"});
    // A Ref watches the bundle without keeping it. The scene must load even after the test lets go
    // of its Shared: a bundle stays until Unload.
    Ref<Bundle> forgotten = scenes.Get();
    scenes = nullptr;
    LoadScene("packed_scene");
    Step();
    EXPECT_EQ(Told(), "packed:wake");
    Shared<Sprite> card = Find("Last")->Get<Gadget>()->picture;
    EXPECT_EQ(card, art->Get<Sprite>("Cards/One.png"));
    EXPECT_EQ(card->PixelSize(), Vec2(8, 4));
    // Ends the assets although card, left, pen and art still hold them; these handles then read as
    // empty.
    art->Unload();
    EXPECT_FALSE(card);
    EXPECT_FALSE(left);
    EXPECT_FALSE(pen);
    EXPECT_FALSE(art);
    forgotten->Unload();
    EXPECT_FALSE(SceneExists("packed_scene"));
    EXPECT_TRUE(RecentLog().empty()) << RecentLog().front().text;
}

TEST_F(SceneFiles, OfOtherKindsTellTheLineToo) {
    auto bundle = Load({{"ui.png", Make<Texture>(4, 4)->EncodePng()},
                        {"ui.sheet", "# name\nstar 0 0 9 9\n"},
                        {"pen.material", "<Material shader='Paint/Brush'\n  _MainTex='none'\n  _Cutoff='0.5'/>"}}, "art");
    // The star wants 9 by 9 pixels of a 4 by 4 picture, which costs the whole sheet. In the
    // material, an unknown picture costs just its own property.
    EXPECT_EQ(bundle->Get<SpriteSheet>("ui"), nullptr);
    EXPECT_EQ(bundle->Get<Material>("pen")->GetFloat("_Cutoff"), 0.5f) << "the rest counts";
    ASSERT_EQ(RecentLog().size(), 2u);
    EXPECT_TRUE(RecentLog()[0].text.starts_with("art/ui.sheet: line 2: ")) << RecentLog()[0].text;
    EXPECT_EQ(RecentLog()[1].text, "art/pen.material:2: _MainTex: no picture named none");
    bundle->Unload();
}

TEST_F(SceneFiles, RefuseBrokenBundles) {
    auto good = PackedFiles::Pack({{"a.txt", "first"}, {"b.txt", "second"}});
    auto twice = PackedFiles::Pack({{"a.txt", "first"}, {"A.txt", "second"}});
    auto changed = good;
    // Flips one bit and keeps the length, so it is left to the checksum to notice.
    changed[good.size() - 3] ^= 1;
    struct { std::string bytes; const char* reason;
    } cases[] = {
        {"", "isn't a bundle"},
        {"PK something else", "isn't a bundle"},
        {good.substr(0, 18), "too early"},
        {good.substr(0, good.size() - 1), "checksum"},
        {changed, "checksum"},
        {twice, "names a file twice"},
    };
    for (auto& c : cases) {
        ForgetRecentLog();
        EXPECT_EQ(Bundle::FromBytes(c.bytes, "x"), nullptr) << c.reason;
        ASSERT_EQ(RecentLog().size(), 1u);
        EXPECT_NE(RecentLog()[0].text.find(c.reason), std::string::npos) << RecentLog()[0].text;
    }
    ForgetRecentLog();
    // A torn file doesn't cost the bundle: it loads with one message, and asking for that scene
    // fails at once.
    auto bundle = Load({{"Torn.xml", "<Scene>\n<Object name='a'>\n</Scene>"}}, "level");
    ASSERT_EQ(RecentLog().size(), 1u);
    EXPECT_TRUE(RecentLog()[0].text.starts_with("level/Torn.xml:3: ")) << RecentLog()[0].text;
    EXPECT_TRUE(LoadSceneAsync("Torn")->HasFailed()) << "nobody waits for it";
    bundle->Unload();

    ForgetRecentLog();
    auto missing = Bundle::LoadAsync("/no/such/file");
    Settle();
    EXPECT_EQ(missing.await_resume(), nullptr);
    EXPECT_EQ(RecentLog().size(), 1u);
}

TEST_F(SceneFiles, EndATemplateThatUsesItself) {
    // Here a uses b, and b is nothing but a use of a. Reading must stop at the repeat, which
    // leaves a without children and puts the reason in the log.
    auto bundle = Bundle::FromBytes(
        PackedFiles::Pack({{"a.xml", "<Object><Use template='b'/></Object>"}, {"b.xml", "<Use template='a'/>"}}), "x");
    EXPECT_EQ(bundle->Get<Template>("a")->Root().ChildCount(), 0);
    EXPECT_NE(RecentLog().at(0).text.find("uses itself"), std::string::npos);
    bundle->Unload();
}

}  // namespace
