#pragma once
#include <string>

namespace engine {

// Where a story goes on after it has restarted the program.
struct StoryPlace {
    int line = 0;
    double wallClock = 1748829600;  // a Monday morning in June 2025
    bool isOnline = true;

    std::string ToText() const;
    static StoryPlace FromText(const std::string& text);
};

enum class StoryEnd { Finished, Failed, Restart };

// Plays a text file with one step per line; empty lines and those that begin with # are skipped. A step that fails, or
// that logs an exception, ends the story: its line is reported, and a picture of the screen is written. After
// `Restart`, the next start goes on at `place`.
StoryEnd PlayStory(const std::string& file, StoryPlace& place);

}  // namespace engine
