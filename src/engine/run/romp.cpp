#include <random>

#include <fmt/format.h>

#include "engine/base/log.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/input/pointer.h"
#include "engine/run/story_step.h"
#include "engine/ui/input_field.h"

namespace engine {
namespace {

// A small child alone with the screen. All that it does is a line of a story, which the log tells: what went wrong can
// be played again.
class Romp {
public:
    explicit Romp(uint32_t seed) : random(seed) {}

    void GoOnFor(double seconds) {
        for (double end = Time::SinceStart() + seconds; Time::SinceStart() < end;) {
            auto line = NextLine();
            Log("romp: " + line);
            PlayStoryStep(line);
        }
        PlayStoryStep("online");
    }

private:
    int Dice(int sides) { return int(random() % uint32_t(sides)); }
    std::string Place() { return ToText({float(Dice(Screen::Width())), float(Dice(Screen::Height()))}); }
    static std::string ToText(Vec2 pixel) { return fmt::format("{:.0f},{:.0f}", pixel.x, pixel.y); }

    std::string NextLine() {
        switch (Dice(24)) {
            case 0: return "key Back";
            case 1: return "key Enter";
            case 2: return "away 2 s";
            case 3: return "offline";
            case 4:
            case 5: return "online";
            case 6: return "drag " + Place();
            case 7:
            case 8: return "drag " + Place() + " " + Place();
            case 9:
            case 10: return "pass " + std::to_string(Dice(4)) + " s";
            case 11:
            case 12: return Type();
            default: return Tap();
        }
    }

    std::string Tap() {
        auto widgets = FindAll<Widget>();
        for (int attempts = 5; attempts > 0 && !widgets.empty(); --attempts)
            if (auto place = WhereToTap(*widgets[size_t(Dice(int(widgets.size())))]->object)) return "drag " + ToText(*place);
        return "drag " + Place();
    }
    std::string Type() {
        static constexpr const char* kWords[] = {"13800000000", "1234", "小明", "7", "x"};
        for (auto* field : FindAll<InputField>()) {
            auto& name = field->object->name;
            if (Dice(2) && Find(name) == field->object && WhereToTap(*field->object)) return "type " + name + " " + kWords[Dice(5)];
        }
        return Tap();
    }

    std::mt19937 random;
};

const StoryStep romp("romp", [](std::string_view rest) {
    int64_t seed = 0;
    double seconds = 0;
    auto parts = Split(rest, " ");
    if (parts.size() < 2 || !ParseNumber(parts[0], seed) || !ParseNumber(parts[1], seconds)) throw StoryFailure("a romp is like: romp 7 60 s");
    Romp(uint32_t(seed)).GoOnFor(seconds);
});

}  // namespace
}  // namespace engine
