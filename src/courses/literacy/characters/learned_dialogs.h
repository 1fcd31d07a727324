#pragma once
#include "courses/literacy/characters/chinese_dictionary_item.h"
#include "engine/audio/audio_source.h"
#include "ui/lists/ui_vertical.h"

// A box over the map with characters that the child knows. A tap on one asks whether to play its level again; those that the
// parents have ticked only say so.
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

    int levelId = 0;  // that the question is about
    Ref<SceneObject> skipTip;
};

// Those of today, the latest first; or all that were learned in the course.
class LearnTodayDialog : public LearnedDialog {
public:
    Ref<SceneObject> TodaySelect, TotalSelect;  // shown on the button that is chosen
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

// All that the child knows, learned or ticked by the parents, in the order of the course.
class TotalLiteracyDialog : public LearnedDialog {
public:
    Ref<Text> textTotal;
    void OnStart() override;
};
