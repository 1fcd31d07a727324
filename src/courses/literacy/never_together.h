#pragma once
#include <string>
#include <vector>

#include "engine/system/random.h"

// Whether a text contains something rude, which can happen by chance when characters or words are shuffled. The list is in
// assets/never_together.txt.
bool IsRude(const std::string& text);

// Shuffles a row until there is nothing rude in it, or gives up after `kMostTries`. `textOf` returns what the child
// reads or hears when the items stand in that order.
template <class T, class TextOf> std::vector<T> ShufflePolitely(std::vector<T> row, TextOf textOf) {
    constexpr int kMostTries = 100;
    for (int tries = 0; tries < kMostTries; ++tries) {
        for (int i = int(row.size()) - 1; i > 0; --i) std::swap(row[size_t(i)], row[size_t(Random::Int(0, i + 1))]);
        if (!IsRude(textOf(row))) break;
    }
    return row;
}
