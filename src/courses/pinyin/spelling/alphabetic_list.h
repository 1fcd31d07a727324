#pragma once
#include "engine/prelude.h"

// The letters and finals that syllables are spelled with, counted from 1, and the names of their pictures. Those that have no
// file are drawn from the letters' strokes.
class AlphabeticList {
public:
    static AlphabeticList& getInstance();

    int changeAlphabeticList(const std::string& key) const;  // 1 for what isn't one
    std::string getChooseImageContentByIndex(int index) const;  // of a button; none beyond the last
    std::string getChooseImageContentByName(const std::string& key) const;
    std::string getImageContentByIndex(int index) const;
    std::string getImageContentByName(const std::string& letter) const;
    std::string getRedImageByName(const std::string& letter) const;
};
