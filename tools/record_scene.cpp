#include <cstdio>
#include <fstream>

#include "engine/audio/mixer.h"
#include "engine/gfx/screen.h"
#include "engine/prelude.h"
#include "engine/run/window.h"
#include "engine/scene/scenes.h"

// Films a scene: writes 30 pictures a second to standard output as raw RGBA, from the top row down, and the sound to a file
// as raw stereo floats. `tools/make_opening` makes a video of both.
//   build/dev/record_scene films/Opening 7 1280x720 sound.f32 > picture.rgba

namespace {

void WritePicture(const Texture& picture) {
    auto pixels = picture.Pixels();
    size_t row = size_t(picture.Width()) * 4;
    for (int y = picture.Height() - 1; y >= 0; --y) std::fwrite(pixels.data() + size_t(y) * row, 1, row, stdout);
}

}  // namespace

int main(int argc, char** argv) {
    int width = 0, height = 0;
    if (argc != 5 || std::sscanf(argv[3], "%dx%d", &width, &height) != 2) {
        std::fprintf(stderr, "record_scene SCENE SECONDS WIDTHxHEIGHT SOUNDFILE > PICTURES\n");
        return 2;
    }
    BuildTypes();
    Window::Open({.width = width, .height = height, .visible = false});
    std::ofstream sound(argv[4], std::ios::binary);
    Speakers::recorder = [&](const float* stereo, int frames) {
        sound.write(reinterpret_cast<const char*>(stereo), std::streamsize(size_t(frames) * 2 * sizeof(float)));
    };
    LoadScene(argv[1]);
    PlayStep(kStepSeconds);
    for (int step = 0, steps = int(std::stod(argv[2]) / kStepSeconds); step < steps; ++step) {
        bool isFilmed = step % 2 == 0;
        PlayStep(kStepSeconds, isFilmed);
        if (isFilmed) WritePicture(*Screen::Capture());
    }
    Speakers::recorder = nullptr;
    World::Shutdown();
    StopWorkers();
}
