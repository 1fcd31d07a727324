/*
 * Plays a story file line by line, beginning at `place.line`, after setting the clock, the random
 * seed and, for an offline story, the network. Steps go to `PlayStoryStep`, but `restart` is
 * handled here because it ends this run: it stores in `place` where the next one goes on, and
 * `StoryPlace` turns that into text and back. A `StoryFailure` ends the story with a report on
 * stderr and a picture.
 */
#include "engine/run/story.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

#include <fmt/format.h>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/time.h"
#include "engine/net/http.h"
#include "engine/run/story_step.h"
#include "engine/system/random.h"

namespace engine {
namespace {

std::vector<std::string> ReadLines(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) throw std::invalid_argument("can't read " + file);
    std::vector<std::string> lines;
    // Empty lines and remarks stay in the list, so that the entry at index i is line i + 1 of the
    // file.
    for (std::string line; std::getline(stream, line);) lines.emplace_back(Trim(line));
    return lines;
}

void Tell(const std::string& file, int number, const std::string& line, const std::string& why) {
    // For `tests/hub.txt` this is `hub-failed.png`, in the current folder.
    auto picture = std::filesystem::path(file).stem().string() + "-failed.png";
    std::fprintf(stderr, "%s:%d: %s\n    %s\n", file.c_str(), number, line.c_str(), why.c_str());
    // The shot can fail as well. Uncaught, that second failure would leave `PlayStory` before it
    // returns `Failed`.
    try {
        PlayStoryStep("shot " + picture);
        std::fprintf(stderr, "    the screen: %s\n", std::filesystem::absolute(picture).c_str());
    } catch (const StoryFailure& failure) {
        std::fprintf(stderr, "    %s: %s\n", picture.c_str(), failure.what());
    }
}

}  // namespace

std::string StoryPlace::ToText() const { return fmt::format("{} {:.3f} {}", line, wallClock, int(isOnline)); }
StoryPlace StoryPlace::FromText(const std::string& text) {
    StoryPlace place;
    int online = 1;
    if (std::sscanf(text.c_str(), "%d %lf %d", &place.line, &place.wallClock, &online) != 3) throw std::invalid_argument("can't read --resume " + text);
    place.isOnline = online;
    return place;
}

StoryEnd PlayStory(const std::string& file, StoryPlace& place) {
    auto lines = ReadLines(file);
    Time::SetWall(place.wallClock);
    Random::SetSeed(1);
    if (!place.isOnline) Network::SetReachability(Reach::None);
    for (int i = place.line; i < int(lines.size()); ++i) {
        auto& line = lines[size_t(i)];
        if (line.empty() || line.starts_with('#')) continue;
        if (line == "restart" || line == "restart tomorrow") {
            constexpr double kDay = 24 * 3600;
            // `line` counts from 0, so i + 1 is the line after the restart; with i alone, the next
            // run would restart again at once.
            place = {i + 1, Time::Wall() + (line == "restart" ? 0 : kDay), Network::Reachability() != Reach::None};
            return StoryEnd::Restart;
        }
        try {
            PlayStoryStep(line);
        } catch (const StoryFailure& failure) {
            Tell(file, i + 1, line, failure.what());
            return StoryEnd::Failed;
        }
    }
    return StoryEnd::Finished;
}

}  // namespace engine
