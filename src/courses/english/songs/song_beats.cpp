#include "courses/english/songs/song_beats.h"

#include <charconv>

#include "engine/io/json.h"

namespace {

std::optional<double> Number(std::string_view text) {
    double number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    bool isOne = error == std::errc() && end == text.data() + text.size() && number >= 0 && number < 3600;
    return isOne ? std::optional(number) : std::nullopt;
}

// "1:05.5" is 65.5 seconds.
std::optional<double> Seconds(std::string_view beat) {
    auto colon = beat.find(':');
    if (colon == beat.npos) return {};
    auto minutes = Number(beat.substr(0, colon)), seconds = Number(beat.substr(colon + 1));
    if (!minutes || !seconds || *minutes != std::floor(*minutes)) return {};
    return *minutes * 60 + *seconds;
}

Result<std::vector<double>> Beats(const Json& lane) {
    if (lane.GetKind() != Json::Kind::Text) return Failure{{}, "a lane is missing"};
    std::vector<double> beats;
    for (auto& text : Split(lane.To<std::string>(), ",")) {
        auto beat = Seconds(Trim(text));
        if (!beat) return Failure{{}, "no beat: " + text};
        beats.push_back(*beat);
    }
    std::ranges::sort(beats);
    return beats;
}

}  // namespace

Result<SongBeats> SongBeats::Read(std::string_view config) {
    auto lanes = Json::Parse(config.substr(0, config.find('\n')));
    if (!lanes) return lanes.Error();
    auto left = Beats((*lanes)["L"]), right = Beats((*lanes)["R"]);
    if (!left) return left.Error();
    if (!right) return right.Error();
    return SongBeats{*left, *right};
}
