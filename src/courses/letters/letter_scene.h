#pragma once
#include "courses/letters/letter_strokes.h"

// All that a scene has to say of the letter that is written in it.
class LetterScene : public Component {
public:
    std::string letter = "a";  // or a final: "ang"
    std::string next;          // scene of an English talk that follows; none: the talk ends

    void OnWake() override;
};
