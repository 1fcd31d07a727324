/*
 * Looks for listed strings anywhere in a text, including across the borders of words.
 */
#include "courses/literacy/never_together.h"

#include "engine/scene/resources.h"

bool IsRude(const std::string& text) {
    // Read once, at the first call. Empty entries must be left out, because an empty string is
    // found in every text.
    static const auto pairs = [] {
        std::vector<std::string> all;
        for (auto& line : Split(ResourceFiles().at("never_together.txt").Read(), "\n"))
            if (!line.starts_with("#"))
                for (auto& pair : Split(line, " "))
                    if (!pair.empty()) all.push_back(pair);
        return all;
    }();
    return std::ranges::any_of(pairs, [&](auto& pair) { return text.find(pair) != text.npos; });
}
