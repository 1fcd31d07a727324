/*
 * Runs short Lua modules against Shop, a component registered under its C++ names, and compares
 * what they print. Run loads a module into the test's domain and turns the log into one string: a
 * tab between printed values, a semicolon after each entry and "ERROR " before the reason if the
 * module failed. What happens later, in frames, contacts or tasks, is driven by Step and fetched
 * with Printed. Both empty the log, so a check sees just its own part.
 */
#include <gtest/gtest.h>

#include "engine/input/pointer_event.h"
#include "engine/prelude.h"
#include "engine/script/script_domain.h"
#include "play.h"

// The gap between the values shows that modules get the value 3 for Glad, not its position.
enum class Mood { Calm, Glad = 3 };
SC_ENUM(Mood, Calm, Glad)

struct Fruit {
    std::string name;
    int price = 0;
    std::vector<int> weights;
};

// Stands in for the program that modules are written against.
class Shop : public Component {
public:
    std::vector<Fruit> fruits;
    std::map<std::string, int> stock;
    std::vector<int> numbers;
    Mood mood = Mood::Calm;
    Event<int> onSold;
    std::function<int(int)> discount;
    static inline int opened = 0;
    enum class Day { Monday = 1, Sunday = 7 } rest = Day::Sunday;

    // Modules can also read this getter as a plain field, Shop.Instance.
    static Shop* GetInstance() { return FindComponent<Shop>(); }
    static std::string Label(int price) { return std::to_string(price) + " coins"; }
    // C++ callers must give both arguments; SC_DEFAULTS lets modules leave out the last one, which
    // is then "hello".
    std::string Greet(const std::string& who, const std::string& how) { return how + " " + who; }
    int Sum(int a, int b) { return a + b; }
    std::string Sum(const std::string& a) { return a + "!"; }
    int Discounted(int price) { return discount ? discount(price) : price; }
    void Sell(int count) { onSold(count); }
    void Fail() { throw std::runtime_error("sold out"); }
    Task<int> Ask(int a) {
        co_await Seconds(0.05);
        // Thrown after the wait, so the error reaches a module through await and not through the
        // call itself.
        if (a < 0) throw std::runtime_error("no answer");
        co_return a * 2;
    }
};
SC_ENUM(Shop::Day, Monday, Sunday)
SC_RECORD(Fruit, name, price, weights)
SC_CLASS(Shop, Component, rest, fruits, stock, numbers, mood, onSold, discount, opened, GetInstance, Label, Greet, (Sum, int, int),
         (Sum, const std::string&), Discounted, Sell, Fail, Ask)
SC_DEFAULTS(Shop, Greet, "hello")

namespace {

class Script : public testing::Test {
protected:
    Shared<ScriptDomain> domain = Make<ScriptDomain>();
    Shop* shop = nullptr;

    void SetUp() override {
        ForgetRecentLog();
        ScriptDomain::SetCurrent(domain);
        shop = NewObject("Shop")->Add<Shop>();
        shop->fruits = {{"pear", 3, {1, 2}}, {"fig", 5, {}}};
    }
    void TearDown() override {
        // Components whose class comes from a module end before the domain stops being current.
        World::Shutdown();
        ScriptDomain::SetCurrent(nullptr);
    }
    // What the module printed, or why it failed.
    std::string Run(const std::string& text) {
        // Drops older entries first. What was printed before a failure is kept in front of the
        // error, and messages refer to the module as test.lua.
        ForgetRecentLog();
        auto loaded = domain->Load(text, "test.lua");
        std::string told = Printed();
        return loaded ? told : told + "ERROR " + loaded.Error().details;
    }
    static std::string Printed() {
        std::string all;
        for (auto& entry : RecentLog()) all += entry.text + ";";
        ForgetRecentLog();
        return all;
    }
};

TEST_F(Script, ModulesUseTheProgramByItsNames) {
    // Some results need a second look. A static function works with a dot or a colon, on the class
    // or an instance, so the object before the colon isn't taken as an argument. Vec3(1, 2) * 2 +
    // Vec3(1) is (2, 4, 0) + (1, 0, 0) = (3, 4, 0), and x prints as 3.0 because it is a float. The
    // ray from x = -5 meets the box of width 1 at -0.5, so after 4.5.
    struct {
        const char *text, *printed;
    } cases[] = {
        {"print(Shop.Instance == Find('Shop'):GetComponent(Shop), Shop.GetInstance().object.name)", "true\tShop;"},
        {"local s = Shop.Instance  print(s:Sum(2, 3), s:Sum('a'), s:Greet('you'), s:Greet('you', 'bye'))", "5\ta!\thello you\tbye you;"},
        {"print(Shop.Label(3), Shop:Label(3), Shop.Instance:Label(3))", "3 coins\t3 coins\t3 coins;"},
        {"local s = Shop.Instance  s.mood = Mood.Glad  print(s.mood)  s.mood = 'Calm'  print(s.mood)", "3;0;"},
        {"print(Shop.Day.Sunday, Shop.Instance.rest == Shop.Day.Sunday)", "7\ttrue;"},
        {"Shop.opened = Shop.opened + 1  print(Shop.opened)", "1;"},
        {"local s = Shop.Instance  s.discount = function(p) return p // 2 end  print(s:Discounted(9))", "4;"},
        {"local o = Find('Shop')  o.position = Vec3(1, 2) * 2 + Vec3(1)  print(o.position, o.position.x)", "(3, 4, 0)\t3.0;"},
        {"print(pcall(function() Shop.Instance:Fail() end))", "false\ttest.lua:1: sold out;"},
        {"print(pcall(function() Shop.Instance.mod = 1 end))", "false\ttest.lua:1: Shop has no field mod;"},
        {"print(pcall(function() Shop.Instance.mood = 999 end))", "false\ttest.lua:1: 999 isn't a value of Mood;"},
        {"print(pcall(function() Shop.Instance:Sum({}, 1) end))", "false\ttest.lua:1: Shop.Sum doesn't take these arguments;"},
        {"local o = NewObject('x')  Destroy(o)  print(Exists(o), Find('x'))", "false\tnil;"},
        {"NewObject('c'):AddComponent(BoxCollider)  print(#CollidersAt(Vec2(9, 9)), #CollidersAt(Vec2()), "
         "CastRay(Vec2(-5, 0), Vec2(1, 0))[1].distance)", "0\t1\t4.5;"},
        {"local t = ReadJson('{\"a\":[1,2.5],\"b\":\"x\"}')  print(t.a[2], t.b, WriteJson({n = {1, 'z'}}))", "2.5\tx\t{\"n\":[1,\"z\"]};"},
        {"print(Date.Text(Date.Of(Date.Seconds { year = 2024, month = 2, day = 29, hour = 8 })))", "2024-02-29 08:00:00;"},
        {"print(Globals.ZoneOffset() == Globals.ZoneOffset(Globals.Wall()))", "true;"},
        {"print(('f(a(b)c)d'):match('%b()'), ('THE (quick) fox'):find('%f[%a]%a+%f[%A]', 5), ('abab'):match('(ab)%1'))", "(a(b)c)\t6\tab;"},
        {"print(('  a1b22 '):gsub('%d+', '<%0>'), ('k=v'):match('(%w+)=(%w+)'), ('a.b'):find('.', 1, true))", "  a<1>b<22> \tk\t2\t2;"},
    };
    for (auto& c : cases) EXPECT_EQ(Run(c.text), c.printed) << c.text;
}

TEST_F(Script, DatesInSummerAndWinterHaveTheTimeOfThatSeason) {
    // A zone 5 hours behind UTC in winter and 4 in summer. Midnight on 1 January is 1704067200 + 5
    // * 3600 = 1704085200, and on 1 July 1719792000 + 4 * 3600 = 1719806400. The setting holds for
    // the whole process, so it is taken back below.
    setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
    tzset();
    EXPECT_EQ(Run(R"(for _, month in ipairs { 1, 7 } do
                         local seconds = Date.Seconds { year = 2024, month = month, day = 1 }
                         print(seconds, Date.Text(Date.Of(seconds)))
                     end)"),
              "1704085200\t2024-01-01 00:00:00;1719806400\t2024-07-01 00:00:00;");
    unsetenv("TZ");
    tzset();
}

TEST_F(Script, ListsMapsAndRecordsAreChangedInPlace) {
    EXPECT_EQ(Run(R"(
        local s = Shop.Instance
        local pear = s.fruits[1]
        pear.price = 4
        pear.weights:Add(7)
        s.fruits:Add { name = "kiwi", price = 1 }
        s.stock.pear = 10
        s.stock["fig"] = 2
        for i, fruit in ipairs(s.fruits) do print(i, fruit.name, fruit.price, #fruit.weights) end
        for name, count in pairs(s.stock) do print(name, count) end
        s.numbers = { 3, 1 }
        print(#s.numbers, s.numbers:Contains(1), s.fruits[9])
        s.fruits:Clear()
        print(pcall(function() return pear.name end)))"),
              "1\tpear\t4\t3;2\tfig\t5\t0;3\tkiwi\t1\t0;fig\t2;pear\t10;2\ttrue\tnil;false\ttest.lua:14: that item is no longer there;");
    EXPECT_EQ(shop->stock["pear"], 10);
    EXPECT_EQ(shop->numbers, (std::vector{3, 1}));
}

TEST_F(Script, AClassIsAComponentLikeAnyOther) {
    EXPECT_EQ(Run(R"(
        local Base = class("Lesson.Base", Component)
        Base.speed = 2
        Base.sounds = {}
        Base.shop = Shop
        function Base:OnWake() print("wake", self.object.name, self.speed, self.shop) end
        function Base:Tap(what) print("tap", what) end
        local Star = class("Lesson.Star", Base)
        function Star:OnStart() print("start", self.shop.object.name) end
        function Star:OnFrame() print("frame") end
        function Star:OnPointerClick(event) print("click", event.position.x) end
        function Star:OnDestroy() print("end", tostring(self)) end)"),
              "");
    auto* type = FindType("Lesson.Star");
    ASSERT_TRUE(type);
    auto* star = World::AddSleeping(*World::NewSleeping("Star", nullptr), *type);
    // Fields are written while the component sleeps, so its OnWake already sees 5 and the shop.
    // OnStart waits for the next Step, just before the first frame.
    type->FindField("speed")->Write(star, 5);
    type->FindField("shop")->Write(star, shop);
    World::Wake(*star->object);
    EXPECT_EQ(Printed(), "wake\tStar\t5\tShop: Shop;");
    Step();
    EXPECT_EQ(Printed(), "start\tShop;frame;");
    star->OnPointerClick({.position = {7, 0}});
    Send(star->object, "Tap", "twice");
    EXPECT_EQ(Printed(), "click\t7.0;tap\ttwice;");

    auto* copy = Clone(star->object);
    EXPECT_EQ(Printed(), "wake\tStar(Clone)\t5\tShop: Shop;");
    // Base.sounds is a table written once in the class, yet each component must have its own:
    // adding to one leaves the other at 0.
    EXPECT_EQ(Run("local all = FindComponents(Lesson.Star)  List.Add(all[1].sounds, 'pop')  print(#all[1].sounds, #all[2].sounds)"), "1\t0;");
    Destroy(copy);
    Destroy(star->object);
    // The copy goes before its first Step, so it prints neither start nor frame. An ending
    // component's text has lost the object's name.
    Step();
    EXPECT_EQ(Printed(), "end\tLesson.Star;end\tLesson.Star;");
}

TEST_F(Script, ModulesAddTheirClassesAndTalkToEachOther) {
    // Mark returns self, so calls can be chained: 2 marks, and a third through Send, which reaches
    // the card even while it is disabled. Question has no base, so it is a plain class, made by
    // calling it, which runs Construct.
    EXPECT_EQ(Run(R"(
        local Card = class("Card", Component)
        function Card:OnWake() self.marks = 0 end
        function Card:Mark() self.marks = self.marks + 1 return self end
        local Question = class("Question")
        function Question:Construct(text) self.text = text end
        local card = NewObject("card"):AddComponent(Card)
        print(card:Mark():Mark().marks, card.object:GetComponent(Card) == card, card.enabled)
        card.enabled = false
        print(card:IsEnabled(), Question("why").text, WriteJson(Question("why")))
        Send(card.object, "Mark")
        print(card.marks))"),
              "2\ttrue\ttrue;false\twhy\t{\"text\":\"why\"};3;");
}

TEST_F(Script, ModulesHearWhatTouchesThemAndPlaySounds) {
    // Both objects start in the same place, so they touch at once. The handler sets the time scale
    // to 0, which the second module must still find before it puts back 1.
    EXPECT_EQ(Run(R"(
        local Basket = class("Basket", Component)
        function Basket:OnContactEnter(contact)
            print("caught", contact.otherObject.name, contact.other.isTrigger)
            SetTimeScale(0)
        end
        local basket, apple = NewObject("basket"), NewObject("apple")
        basket:AddComponent(BoxCollider)
        basket:AddComponent(Basket)
        apple:AddComponent(CircleCollider)
        apple:AddComponent(Body).velocity = Vec2(1, 0))"),
              "");
    Step(2);
    EXPECT_EQ(Printed(), "caught\tapple\tfalse;");
    EXPECT_EQ(Run("print(TimeScale())  SetTimeScale(1)  print(Exists(PlayOnce(Load('sounds/tap', AudioClip), 0.5, 'tap')), Find('tap') ~= nil)"),
              "0.0;true\ttrue;");
}

TEST_F(Script, ListenersAreFoundAgainAndEndWithTheirOwner) {
    // Only the first 60 characters are compared; they end inside the heading of the stack trace.
    // The listener's error is logged and doesn't come out of Sell.
    EXPECT_EQ(Run(R"(
        local s = Shop.Instance
        local function first(n) print("first", n) end
        s.onSold:Add(first)
        s.onSold:Add(function(n) print("second", n) error("oops") end, NewObject("owner"))
        s:Sell(1)
        s.onSold:Remove(first)
        Destroy(Find("owner"))
        s:Sell(2))").substr(0, 60),
              "first\t1;second\t1;event listener: test.lua:5: oops\nstack trac");
}

TEST_F(Script, FunctionsWaitAndTasksOfTheProgramAnswer) {
    // Start makes a task, which may wait; OnFrame runs outside of one, so its wait is an error,
    // tried in the first frame only. In the task, b follows after 0.05 seconds of waiting and 0.05
    // of Ask, with 4 * 2 = 8. The failed Ask is caught by pcall, while the last error ends the
    // task and is logged with its object and class.
    EXPECT_EQ(Run(R"(
        local Star = class("Star", Component)
        function Star:OnStart()
            self:Start(function()
                print("a")
                wait(0.05)
                print("b", await(Shop.Instance:Ask(4)))
                print(pcall(await, Shop.Instance:Ask(-1)))
                wait()
                error("last")
            end)
        end
        function Star:Slow() wait(0.03) print("slow") end
        function Star:OnFrame() self.frames = (self.frames or 0) + 1 if self.frames == 1 then wait(1) end end
        NewObject("star"):AddComponent(Star))"),
              "");
    Step();
    auto printed = Printed();
    EXPECT_TRUE(printed.starts_with("a;")) << printed;
    EXPECT_NE(printed.find("only a task can wait"), printed.npos) << printed;
    // A function called through Send may wait too. Its 0.03 seconds run out before the task's 0.1,
    // so slow is printed first.
    Send(Find("star"), "Slow");
    Step(8);
    EXPECT_EQ(Printed(), "slow;b\t8;");
    Step(20);
    printed = Printed();
    EXPECT_TRUE(printed.starts_with("false\ttest.lua:8: no answer;star: Star, a task: test.lua:10: last")) << printed;
}

TEST_F(Script, OlderComponentsKeepTheirDomain) {
    Run("local A = class('A', Component)  function A:Who() print('old') end  NewObject('a'):AddComponent(A)");
    // A Ref doesn't keep the domain. Once the test's Shared moves on to a new one, the component
    // made from the old class A is what holds the old domain.
    Ref<Object> old = domain.Get();
    domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    EXPECT_EQ(FindType("A"), nullptr);
    Run("local A = class('A', Component)  function A:Who() print('new') end  NewObject('b'):AddComponent(A)");
    Send(Find("a"), "Who");
    Send(Find("b"), "Who");
    EXPECT_EQ(Printed(), "old;new;");
    // The old domain must go with its last component.
    Destroy(Find("a"));
    Step();
    EXPECT_EQ(old, nullptr);
}

// Without limits, each of these would stop the program, or worse.
TEST_F(Script, NoModuleCanStopTheProgram) {
    // Each text must end in an error. Stopping a loop once isn't enough: the second and third
    // catch the error inside another endless loop, so it has to get past pcall and coroutines.
    // Small texts can also ask for huge work: { t, t } nested 39 times is just 40 tables, but
    // copied as a tree it would have 2^39 leaves. Others reach for functions that modules mustn't
    // have, or misuse items, classes and metatables. "\x1bLua" is how precompiled Lua begins,
    // which must be refused.
    const char* cases[] = {
        "while true do end",
        "while true do pcall(function() while true do end end) end",
        "while true do coroutine.resume(coroutine.create(function() while true do end end)) end",
        "local t = {} while true do t[#t + 1] = ('x'):rep(1000) end",
        "local s = ('x'):rep(2^25) while true do s:upper() end",
        "return ('x'):rep(1 << 40)",
        "error((''):rep(1 << 60))",
        "local function f() return f() + 1 end f()",
        "local function f() Shop.Instance.discount = f return Shop.Instance:Discounted(1) end f()",
        "local f f = function() return coroutine.wrap(f)() end f()",
        "return ('a'):rep(30000):find(('.-'):rep(20) .. 'b')",
        "return ('a'):rep(30):match(('('):rep(40))",
        "table.move({}, 1, 1 << 60, 2)",
        "local t = {} for i = 0, 61 do t[1 << i] = 1 end t[5] = 1 t[9] = 1 table.insert(t, 1, 1)",
        "table.insert(setmetatable({}, { __len = function() return 1 << 60 end }), 1, 1)",
        "setmetatable({}, { __gc = function() while true do end end })",
        "local t = {} t.t = t WriteJson(t)",
        "local t = {} for i = 1, 39 do t = { t, t } end Send(Find('Shop'), 'Sum', t)",
        "error(setmetatable({}, { __tostring = function() while true do end end }))",
        "Shop.Greet(Find('Shop'), 'x')",
        "Shop.Instance.fruits[1 << 62] = 1",
        "Shop.Instance.fruits.x = 1",
        "return Shop.Instance.fruits[-1].name",
        "List.Add(Shop.Instance, 1)",
        "List = 5 Shop.Instance.fruits:Add('x')",
        "getmetatable(Shop.Instance).__gc(Shop.Instance)",
        "setmetatable(Shop.Instance, {})",
        "io.open('x')",
        "os.exit()",
        "load('x')",
        "require 'x'",
        "class('Shop', Component)",
        "class('X', SceneObject)",
        "local X = class('X', Component) NewObject('x'):AddComponent(X)[0] = 5 Find('x'):GetComponent(X):IsEnabled()",
        "local X = class('Y', Component) local x = NewObject('y'):AddComponent(X) x[0] = Find('Shop') x.enabled = false",
        "while true do NewObject('x') end",
        "local o = NewObject('x') while true do Clone(o, o) end",
        "local o while true do o = NewObject('x', o) end",
        "error(('x'):rep(1 << 25))",
        "x = = 1",
        "\x1bLua",
        "local s = ('x'):rep(1 << 25) while true do NewObject(s) end",  // must be the last: its objects stay
    };
    for (auto* text : cases) {
        auto start = std::chrono::steady_clock::now();
        EXPECT_NE(Run(text).find("ERROR "), std::string::npos) << text;
        double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        EXPECT_LT(seconds, 8) << text;
        if (seconds > 0.5) printf("%.2f s: %s\n", seconds, text);
    }
    // One domain has run all the cases, so whatever stopped them mustn't have used it up.
    EXPECT_EQ(Run("print(1 + 1)"), "2;") << "the domain still works";
}

}  // namespace
