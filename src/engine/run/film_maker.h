#pragma once
#include <filesystem>

#include "engine/base/math.h"
#include "engine/core/component.h"

namespace engine {

// Stands in the scene of a film, and says how long that goes: so many seconds, or until somebody ends it.
class FilmScene : public Component {
public:
    float seconds = 180;
    Vec2 size{960, 540};  // in pixels; enough for a film, and twice as quick to make as more

    void End() { seconds = 0; }
    void OnFrame() override { seconds -= Time::Delta(); }
    bool IsOver() const { return seconds <= 0; }
};

// Films the scene `film.xml` of a folder, which may have pictures and code modules (.lua) beside it. A file that ends in ".png"
// becomes its last picture alone. What is wrong with the folder throws.
void MakeFilm(const std::filesystem::path& folder, const std::string& file);

}  // namespace engine
