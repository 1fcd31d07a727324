#pragma once
#include "courses/literacy/characters/chinese_dictionary_item.h"
#include "engine/audio/audio_source.h"
#include "ui/lists/ui_vertical.h"

// A dialog over the map with characters that the child knows. A tap on one offers to play its level again, or explains that the
// parents have marked it as known.
class LearnedDialog : public Component {
public:
    Ref<UIVertical> vertical1;
    Ref<SceneObject> confirmDialog;
    Ref<Image> confirmWord;
    Ref<SceneObject> nothing;  // shown instead of an empty list

    void ClickConfirmYes();
    void ClickConfirmNo() { confirmDialog->SetActive(false); }
    void ClickClose() { Destroy(object); }

    void OnWake() override;

protected:
    SC_PRIVATE;
    void Fill(std::vector<ChineseDictionaryData> characters);
    void Say(const char* voice) const;

private:
    void ClickItem(const ChineseDictionaryData& character);

    int levelId = 0;  // the level that the question is about
    Ref<SceneObject> skipTip;
};

// The characters learned today, or all that were learned in the course; the latest come first.
class LearnTodayDialog : public LearnedDialog {
public:
    Ref<SceneObject> TodaySelect, TotalSelect;  // highlights on the two buttons; the chosen one's is shown
    Ref<Text> LearnToday1, LearnTotal1;

    void ClickToday() { Choose(true); }
    void ClickTotal() { Choose(false); }

    void OnStart() override;

private:
    SC_PRIVATE;
    void Choose(bool isToday);
    void Show(bool isToday);

    std::vector<ChineseDictionaryData> learned;
    size_t today = 0;
};

// All characters that the child knows, learned or ticked by the parents, in the order of the course.
class TotalLiteracyDialog : public LearnedDialog {
public:
    Ref<Text> textTotal;
    void OnStart() override;
};
