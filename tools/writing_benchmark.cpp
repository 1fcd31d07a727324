// What writing costs without a graphics card: a move of the brush, including the very first one, a frame of a scene in which
// a character is written, and the packs of all characters.
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <filesystem>

#include "courses/literacy/writing/samples/write_sample.h"
#include "courses/literacy/writing/write_controller.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"

namespace {

using namespace CCWrite;
using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point from) { return std::chrono::duration<double, std::milli>(Clock::now() - from).count(); }

struct Times {
    std::vector<double> all;
    void Print(const char* what) {
        double first = all.front();
        std::sort(all.begin(), all.end());
        std::printf("%-22s%6.2f ms, the first %.2f, the slowest of 20 %.2f\n", what, all[all.size() / 2], first, all[all.size() * 19 / 20]);
    }
};

// Opens a character like a level does: all workers decode its pictures before the scene is built. Returns the milliseconds of both.
std::pair<double, double> OpenCharacter(const std::string& character) {
    auto start = Clock::now();
    auto file = Folders::Persistent() + "/character";
    if (!WriteFile(file, CharacterBytes(character, WriteManner::Guided))) std::abort();
    auto bundle = Bundle::LoadAsync(file);
    Settle();
    double loading = Milliseconds(start);
    start = Clock::now();
    LoadScene("writescene_1");
    for (int i = 0; i < 3; ++i) {
        World::StepBeforeDrawing(kStepSeconds);
        World::StepAfterDrawing();
    }
    double building = Milliseconds(start);
    Settle();
    return {loading, building};
}

// Paints like the guided way to write, and waits until each move is painted.
void MeasureBrush() {
    auto& painter = *FindComponent<WriteController>()->painter;
    auto *canvas = painter.renderTexture.Get(), *layer = painter.renderTexture2.Get();
    Times moves;
    for (int i = 0; i < 300; ++i) {
        auto start = Clock::now();
        painter.Drawing(OnScreen({std::sin(float(i) / 20) * 3, std::cos(float(i) / 20) * 3}), Camera::Main(), layer);
        painter.DrawRT2OtherRT(layer, canvas, painter.canvasMat2.Get());
        painter.ClearCanvas(layer);
        canvas->Read({0, 0, 1, 1});
        moves.all.push_back(Milliseconds(start));
    }
    painter.EndDraw();
    painter.ResetCanvas();
    moves.all.erase(moves.all.begin());  // it only marks where the stroke begins
    moves.Print("a move of the brush");
}

// Writes every stroke once, as fast as a child draws.
void MeasureScene() {
    auto* controller = FindComponent<WriteController>();
    Times steps, pictures;
    auto& painter = *controller->painter;
    auto strokes = int(controller->audioCache->audioClips.size());
    for (int stroke = 1; stroke <= strokes; ++stroke) {
        while (!controller->canTouch || controller->CurrentStroke() != stroke) PlayStep(kStepSeconds, false);
        auto nodes = NodesOf(std::to_string(stroke));
        Input::Feed({.what = InputEvent::What::PointerDown, .position = OnScreen(nodes[0])});
        for (size_t i = 1; i < nodes.size(); ++i) {
            for (int k = 1; k <= 6; ++k) {
                Vec2 place = OnScreen(Lerp(nodes[i - 1], nodes[i], float(k) / 6));
                Input::Feed({.what = InputEvent::What::PointerMove, .position = place});
                auto start = Clock::now();
                World::StepBeforeDrawing(kStepSeconds);
                painter.renderTexture->Read({0, 0, 1, 1});  // waits until it is painted
                steps.all.push_back(Milliseconds(start));
                start = Clock::now();
                DrawScene();
                Screen::Capture({0, 0, 1, 1});
                pictures.all.push_back(Milliseconds(start));
                World::StepAfterDrawing();
            }
        }
        Input::Feed({.what = InputEvent::What::PointerUp, .position = OnScreen(nodes.back())});
        PlayStep(kStepSeconds);
    }
    steps.Print("a step with a move");
    pictures.Print("a picture of the scene");
}

void MeasurePacks() {
    auto text = ReadFile(Folders::Assets() + "/../content/data/strokes/strokes.tsv");
    int count = 0;
    size_t bytes = 0;
    auto start = Clock::now();
    for (auto& line : Split(*text, "\n")) {
        auto character = line.substr(0, line.find('\t'));
        if (line.starts_with('#') || !HasStrokes(character) || character == "word") continue;
        for (auto& file : WritePackFiles(character, "writescene_1", WriteManner::Guided)) bytes += file.content.size();
        ++count;
    }
    std::printf("packs of %d characters  %.2f s, %.1f MB before they are packed\n", count, Milliseconds(start) / 1000, double(bytes) / 1e6);
}

// Opens a character with the voices of its strokes, which have to be spoken the first time.
void MeasureOpening() {
    for (auto* what : {"21 strokes, first time", "21 strokes, again"}) {
        auto [loading, building] = OpenCharacter("露");
        std::printf("%-24s%4.0f ms to load, %.0f to build\n", what, loading, building);
    }
}

}  // namespace

int main() {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    SetLogLevel(LogKind::Warning);
    BuildTypes();
    Window::Open({.visible = false});
    std::filesystem::remove_all("/tmp/writing_benchmark");
    Folders::SetPersistent("/tmp/writing_benchmark");
    MeasureOpening();
    OpenCharacter("永");
    PlayStep(kStepSeconds);
    MeasureBrush();
    MeasureScene();
    MeasurePacks();
}
