#include "courses/letters/game_controller.h"
#include "courses/literacy/writing/tracing.h"
#include "engine/input/input.h"
#include "engine/run/story_step.h"

// Leads the small friend along all strokes of the open scene's letter:
//   trace
//   trace 0.5        the finger strays up to half a unit from the way
namespace {

constexpr double kStep = 1.0 / 60;
constexpr float kSpeed = 6;    // units a second
constexpr float kWaves = 2.3f;  // of a straying finger, in radians a unit

void Feed(InputEvent::What what, Vec2 world) {
    Input::Feed({.what = what, .position = CCWrite::OnScreen(world)});
    StoryStep::Pass(kStep);
}

bool IsReadyToTrace() {
    auto* player = FindComponent<PlayerController>();
    return player && player->Waits();
}

void TraceStroke(const std::vector<Vec3>& nodes, float stray) {
    StoryStep::PassUntil(IsReadyToTrace, "the letter isn't ready to be traced");
    Feed(InputEvent::What::PointerDown, nodes.at(0));
    float way = 0;
    for (size_t i = 1; i < nodes.size(); ++i) {
        Vec2 from = nodes[i - 1], to = nodes[i], ahead = (to - from).Normalized(), side{-ahead.y, ahead.x};
        int steps = int(Distance(from, to) / (kSpeed * kStep)) + 1;
        for (int k = 1; k <= steps; ++k) {
            way += Distance(from, to) / float(steps);
            Feed(InputEvent::What::PointerMove, Lerp(from, to, float(k) / float(steps)) + side * (stray * std::sin(way * kWaves)));
        }
    }
    StoryStep::Pass(3 * kStep);  // a short stroke is written while the finger rests
    Feed(InputEvent::What::PointerUp, nodes.back());
    StoryStep::Pass(2 * kStep);
}

StoryStep trace("trace", [](std::string_view rest) {
    double stray = 0;
    if (!rest.empty() && !ParseNumber(rest, stray)) throw StoryFailure("'" + std::string(rest) + "' is not a distance");
    auto* game = FindComponent<GameController>();
    if (!game) throw StoryFailure("there is no letter to write");
    if (game->IsGameOver()) throw StoryFailure("the letter is written already");
    std::vector<std::vector<Vec3>> strokes;  // a copy, since the scene may go with the last stroke
    for (auto& path : game->m_Paths) strokes.push_back(path->nodes);
    for (auto stroke = size_t(game->CurrentStroke()); stroke < strokes.size(); ++stroke) TraceStroke(strokes[stroke], float(stray));
});

}  // namespace
