#pragma once
#include "anim/tween_path.h"

// The strokes of a letter, as in the text "config/DictionaryConfig/ZH_Information". Letters without a file get
// theirs from the table of letters.
struct WordInforMation {
    std::string wordName;
    std::vector<WordStrokes> wordStrokes;
};
struct WordData {
    WordInforMation info;
};

// Turns the strokes into paths below its object.
class JsonManager : public Component {
public:
    std::vector<Ref<TweenPath>> CreateDrawPath(const std::string& word);  // empty for a word without strokes
};

// Writes a letter by itself, stroke by stroke. Its children are "Paths" with the `JsonManager`, "Lines", and
// "PathLocation", the centre of the letter.
class DrawWord : public Component {
public:
    void ButtonClickEvent(const std::string& word);
    void ResetDrawWord();
    static float GetScaleNum(const std::string& word);  // small letters are enlarged

private:
    SC_PRIVATE;
    void InitPathAnchor(float scaleNum);
    Task<> StartDraw();

    std::vector<Ref<TweenPath>> m_StrokesPaths;
    TaskHandle drawing;
};
