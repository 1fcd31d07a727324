#pragma once
#include "content/service.h"

// Finds the scene of a library pack that a level uses for its practice. The pack names it in its "config.txt".
class PractiseService : public Service<PractiseService> {
public:
    std::string GetSceneName(int libraryId) const;  // "practisescene_3"; empty if the pack names none
};

// A word of a pack's "config.txt" that becomes a part of a scene's name: trimmed, and plain letters, digits and "_" only.
std::string ReadSceneWord(const std::string& file);
std::vector<std::string> ReadSceneWords(const std::string& file);  // separated by commas
