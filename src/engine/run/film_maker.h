#pragma once
#include <filesystem>

#include "engine/base/math.h"
#include "engine/core/component.h"

namespace engine {

// Sets the length of the film whose scene it is in: a number of seconds, or until `End` is called.
class FilmScene : public Component {
public:
    float seconds = 180;
    Vec2 size{960, 540};  // in pixels; enough for a film, and made in half the time of a larger one

    void End() { seconds = 0; }
    void OnFrame() override { seconds -= Time::Delta(); }
    bool IsOver() const { return seconds <= 0; }
};

// Films the scene `film.xml` in a folder, which may also hold pictures and code modules (.lua). If `file` ends in
// ".png", it gets only the last picture. Throws if anything in the folder is wrong.
void MakeFilm(const std::filesystem::path& folder, const std::string& file);

}  // namespace engine
