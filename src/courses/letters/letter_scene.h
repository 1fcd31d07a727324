#pragma once
#include "courses/letters/letter_strokes.h"

// Everything that a scene says about the letter to be written in it. On waking, this lays out the strokes, the things on
// them and the small model, and hands them to the game.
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
