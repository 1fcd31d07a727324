#pragma once
#include <string>
#include <vector>

#include "engine/system/random.h"

// Whether a text holds something coarse that came about by chance, when characters or words were put in a row: assets/never_together.txt.
bool IsCoarse(const std::string& text);

// In any order in which nothing coarse is to be read, as far as there is one. `textOf` says what the child sees or hears of a row.
template <class T, class TextOf> std::vector<T> MixFitly(std::vector<T> row, TextOf textOf) {
    constexpr int kMostTries = 100;
    for (int tries = 0; tries < kMostTries; ++tries) {
        for (int i = int(row.size()) - 1; i > 0; --i) std::swap(row[size_t(i)], row[size_t(Random::Int(0, i + 1))]);
        if (!IsCoarse(textOf(row))) break;
    }
    return row;
}
