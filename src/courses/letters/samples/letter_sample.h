#pragma once
#include "courses/letters/letter_pack.h"
#include "engine/prelude.h"
#include "engine/scene/bundle.h"

// The scene of a letter as a bundle in memory, for samples, tests and measurements: "writescene_1".
inline Shared<Bundle> LetterBundle(const std::string& letter, LetterCourse course, const std::string& nextScene = {}) {
    auto files = LetterSceneFiles(letter, "writescene_1", course, nextScene);
    return Bundle::FromBytes(PackedFiles::Pack({{"writescene_1.xml", files.at(0).content}}), "letters");
}
