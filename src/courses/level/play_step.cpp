#include <fmt/format.h>

#include "engine/prelude.h"
#include "engine/run/story_step.h"
#include "engine/scene/scenes.h"
#include "engine/ui/button.h"

// Plays the open game of a lesson by following the hints of the game itself:
//   play                until the game ends
//   play wrong          tries something else before each right move
//   play wrong 8 s      stops after 8 seconds
namespace {

constexpr double kPause = 0.4, kLongest = 240;

Vec2 MiddleOf(const SceneObject& thing) { return thing.ToWorld(thing.LocalRect().Center()); }

// Drags one thing to another, or taps it when they are the same.
void Drag(const SceneObject& from, const SceneObject& to) {
    Vec2 start = MiddleOf(from), end = MiddleOf(to);
    PlayStoryStep(fmt::format("drag {:.0f},{:.0f} {:.0f},{:.0f}", start.x, start.y, end.x, end.y));
}

// What the game would point at now: a thing and, if it is to be dragged, the place where it belongs.
std::vector<Ref<SceneObject>> HelpOf(Component& game) {
    Value help;
    game.CallByName("Help", {}, &help);
    return Conversion<std::vector<Ref<SceneObject>>>::Get(help);
}

void TryOthers(Component& game, const SceneObject& right) {
    static size_t turn = 0;
    std::vector<SceneObject*> others;
    for (auto* button : game.object->GetAllBelow<Button>(false))
        if (button->object != &right ) others.push_back(button->object);
    if (!others.empty()) {
        Drag(*others[turn % others.size()], *others[turn % others.size()]);
        ++turn;
    }
}

Component* FindGame() {
    for (auto* place : {"Canvas/Game(Clone)", "Canvas"})
        for (auto* part : Find(place) ? Find(place)->Components() : std::vector<Component*>())
            if (part->Type().HasMethod("Help")) return part;
    return nullptr;
}

StoryStep play("play", [](std::string_view how) {
    bool isWrong = how.starts_with("wrong");
    auto time = Trim(how.substr(isWrong ? 5 : 0));
    double longest = time.empty() ? kLongest : StoryStep::ToSeconds(time);
    StoryStep::PassUntil(FindGame, "no game opens");
    auto scene = World::SceneNumber();
    Ref<Component> game = FindGame();
    Ref<SceneObject> last;
    double start = Time::SinceStart();
    for (; game && scene == World::SceneNumber(); StoryStep::Pass(kPause)) {
        if (Time::SinceStart() - start > longest) {
            if (time.empty()) throw StoryFailure(fmt::format("the game is still going on after {} s", longest));
            return;
        }
        auto help = HelpOf(*game);
        if (help.empty() || !help[0]) continue;
        if (isWrong && help[0] != last) TryOthers(*game, *help[0]);
        last = help[0];
        Drag(*help[0], *help.back());
    }
    Log(fmt::format("this game took {:.0f} s", Time::SinceStart() - start));
});

}  // namespace
