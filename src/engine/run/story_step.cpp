/*
 * Plays one line of a story: the first word picks the step, from the table here or from those that
 * other parts add, and the step gets the rest of the line. Steps that act as a person does find a
 * point on the screen, feed input events there and let the program's clock run through `Pass`.
 * `wait` and `expect` share `Check`, which describes what is there instead of what was wanted.
 * Whatever goes wrong ends as a `StoryFailure`, including exceptions that were only logged during
 * the step.
 */
#include "engine/run/story_step.h"

#include <fstream>

#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/input/event_system.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/net/http.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

using What = InputEvent::What;
using Text = engine::Text;

constexpr auto Pass = &StoryStep::Pass;
constexpr auto ToSeconds = &StoryStep::ToSeconds;
// Both limits count time of the program's clock, so a slow computer doesn't use them up sooner.
constexpr double kReachSeconds = 3, kWaitSeconds = 30;
constexpr int kStepsOfADrag = 10;  // between two points

// Plays a step after each event, so that a press and its release, for example, never fall into the
// same step.
void Feed(InputEvent event) {
    Input::Feed(std::move(event));
    Pass(kStepSeconds);
}

// ---------- Words of a line

// Cuts the first word off.
std::string TakeWord(std::string_view& rest) {
    // Without a space, `find` gives npos, and `min` makes that the whole length: the last word is
    // returned and `rest` ends up empty. `card box` gives `card` and leaves `box`.
    auto end = std::min(rest.find(' '), rest.size());
    std::string word(rest.substr(0, end));
    rest = Trim(rest.substr(end));
    return word;
}

// ---------- Things on the screen

std::vector<std::pair<SceneObject*, std::string>> ShownTexts() {
    std::vector<std::pair<SceneObject*, std::string>> texts;
    for (auto* text : FindAll<Text>())
        if (text->IsEnabled()) texts.emplace_back(text->object, text->text);
    for (auto* text : FindAll<WorldText>())
        if (text->IsEnabled()) texts.emplace_back(text->object, text->text);
    return texts;
}

std::string ListShownTexts() {
    std::vector<std::string> all;
    for (auto& [object, text] : ShownTexts())
        if (!text.empty()) all.push_back("'" + text + "'");
    return all.empty() ? "no text shows" : "these texts show: " + Join(all, ", ");
}

SceneObject& Need(std::string_view name) {
    if (auto* object = Find(name)) return *object;
    // The second search includes hidden objects, so that the message can tell a hidden object from
    // a missing one.
    if (auto* hidden = Find(name, true)) throw StoryFailure(hidden->Path() + " is hidden");
    throw StoryFailure("there is no " + std::string(name) + "; " + ListShownTexts());
}

Vec2 MiddleOf(const SceneObject& object) {
    Vec2 middle = object.ToWorld(object.LocalRect().Center());
    auto* canvas = Canvas::Of(object);
    while (canvas && !canvas->IsRoot()) canvas = Canvas::Of(*canvas->object->Parent());
    auto* camera = canvas ? canvas->ShownBy() : Camera::Main();
    return camera ? camera->WorldToScreen(middle) : middle;
}

// Goes from the plainest reason to the last: a point outside of the screen is reported before
// anything is looked for there.
std::string WhyOutOfReach(const SceneObject& object) {
    Vec2 middle = MiddleOf(object);
    if (!Rect{0, 0, float(Screen::Width()), float(Screen::Height())}.Contains(middle)) return object.Path() + " lies outside of the screen";
    auto hit = HitAt(middle);
    if (!hit) return object.Path() + " catches no taps";
    return hit.object->Path() + " lies above " + object.Path();
}

// Waits until a finger can reach the object, and returns the point. Things that have just replaced others don't count yet.
Vec2 Reach(std::string_view name) {
    for (double waited = 0;; waited += kStepSeconds) {
        // Looked up anew in each round, because the object can appear, vanish or be replaced while
        // time passes.
        auto* object = Find(name);
        auto* events = EventSystem::Current();
        auto place = object ? WhereToTap(*object) : std::nullopt;
        if (place && !(events && events->IsEcho(*place))) return *place;
        // `Need` throws its own message if the object is missing or hidden, so `WhyOutOfReach`
        // only has to explain one that was found.
        if (waited >= kReachSeconds) throw StoryFailure(WhyOutOfReach(Need(name)));
        Pass(kStepSeconds);
    }
}

// `100,200` is a point; anything that isn't two numbers counts as a name. Unlike `Reach`, this
// neither waits nor asks whether the object can be tapped, so a drag can end on something that
// catches no taps.
Vec2 PointOrMiddle(const std::string& place) {
    auto parts = Split(place, ",");
    double x = 0, y = 0;
    if (parts.size() == 2 && ParseNumber(parts[0], x) && ParseNumber(parts[1], y)) return {float(x), float(y)};
    return MiddleOf(Need(place));
}

// Null if the object or anything above it is hidden.
SceneObject* FindShown(std::string_view name) {
    auto* object = Find(name);
    return object && object->IsActiveInTree() ? object : nullptr;
}

// ---------- Expectations: empty if they are met, else what is there instead

std::string CheckScene(std::string_view name) {
    return World::SceneName() == name ? "" : "the scene is '" + World::SceneName() + "'";
}
std::string CheckText(std::string_view part) {
    for (auto& [object, text] : ShownTexts())
        if (text.find(part) != text.npos) return "";
    return ListShownTexts();
}
std::string CheckGone(std::string_view name) {
    auto* object = FindShown(name);
    return object ? object->Path() + " is there" : "";
}
// One text that matches as a whole is enough, at any place below the object. The others are
// collected only for the message.
std::string CheckReads(std::string_view name, std::string_view wanted) {
    auto* top = FindShown(name);
    if (!top) return "there is no " + std::string(name);
    std::vector<std::string> others;
    for (auto& [object, text] : ShownTexts()) {
        if (!object->IsBelow(*top)) continue;
        if (text == wanted) return "";
        others.push_back("'" + text + "'");
    }
    return top->Path() + " reads " + (others.empty() ? "nothing" : Join(others, ", "));
}

std::string Check(std::string_view wanted) {
    constexpr std::string_view kReads = " reads ";
    // Comes first because the name stands before the keyword: `title reads 你好` is split into
    // `title` and `你好`.
    if (auto at = wanted.find(kReads); at != wanted.npos) return CheckReads(wanted.substr(0, at), wanted.substr(at + kReads.size()));
    std::string_view rest = wanted;
    auto kind = TakeWord(rest);
    if (kind == "scene") return CheckScene(rest);
    if (kind == "text") return CheckText(rest);
    if (kind == "gone") return CheckGone(rest);
    // No keyword matched, so all of `wanted` is the name, not just the part after the first word.
    return FindShown(wanted) ? "" : "there is no " + std::string(wanted);
}

// ---------- The steps

void Open(std::string_view scene) {
    if (!SceneExists(scene)) throw StoryFailure("there is no such scene");
    LoadScene(scene);
    Pass(2 * kStepSeconds);
}
// The pointer moves there before it goes down. `Feed` plays a step after the press too, so the
// finger stays down for one step longer than `seconds`.
void Press(Vec2 place, double seconds) {
    Feed({What::PointerMove, place});
    Feed({What::PointerDown, place});
    Pass(seconds);
    Feed({What::PointerUp, place});
}
// Takes the whole rest of the line as the name, while `hold`, `drag` and `type` end the name at
// the first space.
void Tap(std::string_view name) { Press(Reach(name), kStepSeconds); }
void Hold(std::string_view rest) {
    auto name = TakeWord(rest);
    Press(Reach(name), ToSeconds(rest));
}
void Drag(std::string_view rest) {
    auto first = TakeWord(rest);
    // An object has to be within reach to be picked up, so this waits for it; a point is used as
    // it is.
    Vec2 place = first.find(',') == first.npos ? Reach(first) : PointOrMiddle(first);
    Feed({What::PointerDown, place});
    while (!rest.empty()) {
        Vec2 from = place;
        // Each target is looked up only when its turn comes, as the moves before can have shifted
        // it.
        place = PointOrMiddle(TakeWord(rest));
        // From 100,200 to 200,200 the pointer passes 110, 120 and so on, one step each, and the
        // tenth move lands exactly on the target.
        for (int i = 1; i <= kStepsOfADrag; ++i) Feed({What::PointerMove, Lerp(from, place, float(i) / kStepsOfADrag)});
    }
    Feed({What::PointerUp, place});
}
void Type(std::string_view rest) {
    Tap(TakeWord(rest));
    // Goes by whole characters, since one like 你 takes several bytes in UTF-8. No step passes
    // between them, only one after the last.
    for (char32_t character : Decode(rest)) Input::Feed({What::Text, {}, {}, Encode(character)});
    Pass(kStepSeconds);
}
void PressKey(std::string_view name) {
    for (auto& item : kEnumItems<Key>) {
        if (item.name != name) continue;
        Feed({What::KeyDown, {}, Key(item.value)});
        return Feed({What::KeyUp, {}, Key(item.value)});
    }
    throw StoryFailure("there is no such key");
}
void WaitFor(std::string_view wanted) {
    // Checks before it waits, so something that is already there costs only the step at the end.
    // On a timeout, `Check` runs again to say what shows by then.
    for (double waited = 0; !Check(wanted).empty(); waited += kStepSeconds) {
        if (waited >= kWaitSeconds) throw StoryFailure("not within 30 s: " + Check(wanted));
        Pass(kStepSeconds);
    }
    Pass(kStepSeconds);  // new objects start in the next step
}
void Expect(std::string_view wanted) {
    if (auto instead = Check(wanted); !instead.empty()) throw StoryFailure(instead);
}
// The program goes on playing steps in between, without the focus.
void GoAway(std::string_view duration) {
    World::TellFocus(false);
    Pass(ToSeconds(duration));
    World::TellFocus(true);
}
void Shoot(std::string_view file) {
    Pass(kStepSeconds);  // new objects start in the next step
    // A file that can't be opened leaves the stream in a failed state, which writing doesn't
    // clear, so a single test at the end is enough.
    if (!(std::ofstream(std::string(file)) << Screen::Capture()->EncodePng())) throw StoryFailure("the file can't be written");
}

// `play` is a plain function pointer, so the lambdas in the table can't capture anything.
struct StepRow {
    std::string_view verb;
    void (*play)(std::string_view rest);
};
constexpr StepRow kSteps[] = {
    {"open", Open},
    {"tap", Tap},
    {"hold", Hold},
    {"drag", Drag},
    {"type", Type},
    {"key", PressKey},
    {"wait", WaitFor},
    {"expect", Expect},
    {"pass", [](std::string_view duration) { Pass(ToSeconds(duration)); }},
    {"away", GoAway},
    {"offline", [](std::string_view) { Network::SetReachability(Reach::None); }},
    {"online", [](std::string_view) { Network::SetReachability(Reach::Local); }},
    {"shot", Shoot},
};

auto& StepsOfOthers() {
    // Made on first use, because static `StoryStep` objects in other source files can be
    // constructed before the statics of this one. It is never deleted, so it outlasts them at exit
    // too. `std::less<>` lets `find` take a `string_view` without a copy.
    static auto* steps = new std::map<std::string, std::function<void(std::string_view)>, std::less<>>;
    return *steps;
}

}  // namespace

void StoryStep::Pass(double seconds) {
    // Rounds to whole steps, so less than half a step plays nothing. The steps don't draw; a
    // picture is made when something such as `shot` reads it.
    for (int steps = int(std::lround(seconds / kStepSeconds)); steps > 0; --steps) PlayStep(kStepSeconds, false);
}

void StoryStep::PassUntil(const std::function<bool()>& isSo, const std::string& otherwise) {
    constexpr double kPatience = 60;
    for (double waited = 0; !isSo(); waited += kStepSeconds) {
        if (waited > kPatience) throw StoryFailure(otherwise);
        Pass(kStepSeconds);
    }
}

double StoryStep::ToSeconds(std::string_view text) {
    static constexpr std::pair<std::string_view, double> kUnits[] = {{"", 1}, {"s", 1}, {"min", 60}, {"h", 3600}};
    std::string_view unit = text;
    double number = 0;
    // `2 min` is cut into 2 and `min`, which gives 120. An unknown unit falls through to the same
    // failure as an unreadable number.
    if (ParseNumber(TakeWord(unit), number))
        for (auto& [name, seconds] : kUnits)
            if (name == unit) return number * seconds;
    throw StoryFailure("'" + std::string(text) + "' isn't a duration like 5 s");
}

// A second step with the same verb replaces the first.
StoryStep::StoryStep(std::string verb, std::function<void(std::string_view)> play) { StepsOfOthers()[verb] = std::move(play); }

static void Play(std::string_view verb, std::string_view rest) {
    // The table is searched first, so an added step can't take the place of one in it.
    for (auto& step : kSteps)
        if (step.verb == verb) return step.play(rest);
    if (auto other = StepsOfOthers().find(verb); other != StepsOfOthers().end()) return other->second(rest);
    std::string all;
    for (auto& step : kSteps) all.append(" ").append(step.verb);
    for (auto& [known, step] : StepsOfOthers()) all += " " + known;
    throw StoryFailure("unknown step '" + std::string(verb) + "'; the steps are:" + all);
}

void PlayStoryStep(std::string_view line) {
    std::string_view rest = Trim(line);
    auto verb = TakeWord(rest);
    // Clears the log first, so that only exceptions from this line count against it. They are
    // looked at once the step has returned; a step that throws reports its own reason instead.
    ForgetRecentLog();
    Play(verb, rest);
    for (auto& entry : RecentLog())
        if (entry.kind == LogKind::Exception) throw StoryFailure("an error was logged: " + entry.text);
}

}  // namespace engine
