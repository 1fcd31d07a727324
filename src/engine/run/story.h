#pragma once
#include <string>

namespace engine {

// Where a story goes on after the program was started anew in the middle of it.
struct StoryPlace {
    int line = 0;
    double wallClock = 1748829600;  // a Monday morning in June 2025
    bool isOnline = true;

    std::string ToText() const;
    static StoryPlace FromText(const std::string& text);
};

enum class StoryEnd { Finished, Failed, Restart };

// Plays a text file with one step a line; empty lines and those that begin with # are skipped. A step that can't be done
// or during which an exception was logged ends the story: it is told with its line, and a picture of the screen is
// written. With `Restart`, `place` is where the next start goes on.
StoryEnd PlayStory(const std::string& file, StoryPlace& place);

}  // namespace engine
