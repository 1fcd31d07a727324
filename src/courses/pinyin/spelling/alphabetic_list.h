#pragma once
#include "engine/prelude.h"

// The letters and finals of which syllables consist, numbered from 1, and the names of their pictures. Pictures without a file
// are drawn from the letters' strokes.
class AlphabeticList {
public:
    static AlphabeticList& getInstance();

    int changeAlphabeticList(const std::string& key) const;  // returns 1 for unknown keys
    std::string getChooseImageContentByIndex(int index) const;  // the picture for a button; empty if the index is too high
    std::string getChooseImageContentByName(const std::string& key) const;
    std::string getImageContentByIndex(int index) const;
    std::string getImageContentByName(const std::string& letter) const;
    std::string getRedImageByName(const std::string& letter) const;
};
