#pragma once
#include "courses/literacy/characters/character_screen.h"

// Where parents tick what the child knows already: the course doesn't teach it then. Each tap counts at once on this device,
// the server hears of all when the screen is left.
class ChineseSkipBehaviour : public CharacterScreen {
public:
    ChineseSkipBehaviour() : CharacterScreen(false, false) {}

    Ref<SceneObject> btnPlacement;  // to the questions that make a first list: only while there is none

    void OnClickPlacement();
    void OnClickBack();

    void OnStart() override;

protected:
    void Tapped(ChineseDictionaryItem& item) override;

private:
    SC_PRIVATE;
    void ShowPlacementButton();

    uint64_t listWhenOpened = 0;
    static inline bool IS_READER = false;  // the title was spoken on this visit
};
