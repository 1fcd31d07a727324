#include <random>
#include <set>
#include <thread>

#include <fmt/format.h>

#include "engine/base/log.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/net/http.h"
#include "engine/run/story_step.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"

namespace engine {
namespace {

using What = InputEvent::What;

// Plays a small child that taps anywhere and at any rate, swipes, beats on the glass, types, and goes for anything that
// looks like a button, while the network comes and goes and the parent takes the phone away for a moment. Now and then
// the child waits; then there must be something to tap, or the screen is dead. The log tells what it does.
class Romp {
public:
    explicit Romp(uint32_t seed) : random(seed) {}

    void GoOnFor(double seconds) {
        for (double end = Time::SinceStart() + seconds; Time::SinceStart() < end;) {
            for (double rest = std::min(end, Time::SinceStart() + kBetweenRests); Time::SinceStart() < rest;) {
                DoSomething();
                StoryStep::Pass(Number(0.02, 1.2));
            }
            Network::SetReachability(Reach::Local);
            StoryStep::Pass(kLongestWait);
            // The screen may just be changing: loading takes real time, which passes more slowly than the story's.
            for (int i = 0; i < kMoreSeconds && ThingsToTap().empty(); ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
                StoryStep::Pass(1);
            }
            if (ThingsToTap().empty()) throw StoryFailure("nothing can be tapped any more in " + World::SceneName());
        }
    }

private:
    static constexpr double kBetweenRests = 50;
    static constexpr double kLongestWait = 12;  // after which every screen shows a way out
    static constexpr int kMoreSeconds = 40;

    double Number(double from, double to) { return std::uniform_real_distribution(from, to)(random); }
    template <class T> T OneOf(const std::vector<T>& all) { return all[random() % all.size()]; }
    Vec2 RandomPoint() { return Vec2(float(Number(0, Screen::Width())), float(Number(0, Screen::Height()))); }

    void DoSomething() {
        double choice = Number(0, 100);
        if (choice < 40) Tap(RandomPoint());
        else if (choice < 78) TapSomething();
        else if (choice < 87) Swipe();
        else if (choice < 90) for (int i = 0; i < 20; ++i) Tap(RandomPoint());
        else if (choice < 94) Type();
        else if (choice < 97) PressKey();
        else if (choice < 98) SetNetwork(Reach::None);
        else if (choice < 99) SetNetwork(Reach::Mobile);
        else GoAway();
    }

    static void Tell(const std::string& what, Vec2 place) { Log(fmt::format("romp: {} {:.0f},{:.0f}", what, place.x, place.y)); }
    static void Tap(Vec2 place) {
        Tell("tap", place);
        Input::Feed({What::PointerDown, place});
        Input::Feed({What::PointerUp, place});
    }
    void TapSomething() {
        if (auto places = ThingsToTap(); !places.empty()) Tap(OneOf(places));
    }
    void Swipe() {
        Vec2 from = RandomPoint(), to = RandomPoint();
        Tell("swipe from", from);
        Tell("swipe to", to);
        Input::Feed({What::PointerDown, from});
        for (float way = 0; way <= 1; way += 0.1f) {
            Input::Feed({What::PointerMove, Lerp(from, to, way)});
            StoryStep::Pass(kStepSeconds);
        }
        Input::Feed({What::PointerUp, to});
    }
    void Type() {
        std::vector<Vec2> fields;
        for (auto* field : FindAll<InputField>())
            if (auto place = WhereToTap(*field->object)) fields.push_back(*place);
        if (fields.empty()) return TapSomething();
        Tap(OneOf(fields));
        StoryStep::Pass(kStepSeconds);
        auto text = OneOf<std::string>({"13800000000", "1234", "小明", "7", "x"});
        Log("romp: type " + text);
        Input::Feed({What::Text, {}, {}, text});
    }
    void PressKey() {
        Key key = OneOf<Key>({Key::Back, Key::Enter, Key::Tab, Key::Backspace, Key::Digit5});
        Log("romp: key " + std::to_string(int(key)));
        Input::Feed({What::KeyDown, {}, key});
        Input::Feed({What::KeyUp, {}, key});
    }
    static void SetNetwork(Reach reach) {
        Log("romp: network " + std::to_string(int(reach)));
        Network::SetReachability(reach);
    }
    static void GoAway() {
        Log("romp: away");
        World::TellFocus(false);
        StoryStep::Pass(1);
        World::TellFocus(true);
    }

    // One point for each button that can be tapped.
    static std::vector<Vec2> ThingsToTap() {
        std::set<Pressable*> found;
        std::vector<Vec2> places;
        for (int x = 21; x < Screen::Width(); x += 40)
            for (int y = 23; y < Screen::Height(); y += 40) {
                Vec2 place{float(x), float(y)};
                auto hit = HitAt(place);
                auto* button = hit ? hit.object->GetInParents<Pressable>() : nullptr;
                if (button && button->CanBeUsed() && found.insert(button).second) places.push_back(place);
            }
        return places;
    }

    std::mt19937 random;
};

const StoryStep romp("romp", [](std::string_view rest) {
    auto gap = std::min(rest.find(' '), rest.size());
    int64_t seed = 0;
    if (!ParseNumber(rest.substr(0, gap), seed)) throw StoryFailure("write it like this: romp 7 60 s");
    Romp(uint32_t(seed)).GoOnFor(StoryStep::ToSeconds(Trim(rest.substr(gap))));
});

}  // namespace
}  // namespace engine
