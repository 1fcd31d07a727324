#pragma once
#include "courses/letters/letter_strokes.h"

// All that a scene has to say of the letter that is written in it. When it wakes, it lays out the strokes, what lies on them
// and the small model, and hands them to the game.
class LetterScene : public Component {
public:
    std::string letter = "a";  // or a final: "ang"
    std::string next;          // scene of an English talk that follows; none: the talk ends
    std::string sounds;        // folder of the letters' sounds

    void OnWake() override;
    void OnStart() override;

private:
    void AddStroke(const LetterStroke&);
    void AddNumber(const LetterStroke&);
    void AddThings(const LetterStroke&);
    void AddModel();
    Task<> LoadSound();
};
