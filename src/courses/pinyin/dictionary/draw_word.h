#pragma once
#include "anim/tween_path.h"

// The strokes of a letter, as the text "config/DictionaryConfig/ZH_Information" has them. Those without a file are made from
// the table of letters.
struct WordInforMation {
    std::string wordName;
    std::vector<WordStrokes> wordStrokes;
};
struct WordData {
    WordInforMation info;
};

// Turns them into paths below its object.
class JsonManager : public Component {
public:
    std::vector<Ref<TweenPath>> CreateDrawPath(const std::string& word);  // none for a word without strokes
};

// Writes a letter by itself, stroke by stroke. Its children are "Paths" with the `JsonManager`, "Lines", and "PathLocation",
// the middle of what it writes.
class DrawWord : public Component {
public:
    void ButtonClickEvent(const std::string& word);
    void ResetDrawWord();
    static float GetScaleNum(const std::string& word);  // small letters are written larger

private:
    SC_PRIVATE;
    void InitPathAnchor(float scaleNum);
    Task<> StartDraw();

    std::vector<Ref<TweenPath>> m_StrokesPaths;
    TaskHandle drawing;
};
