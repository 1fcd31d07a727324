#pragma once
#include "courses/literacy/characters/character_screen.h"

// Here parents tick the characters that the child already knows, so that the course skips them. Each tap takes effect on this
// device at once; the server gets the whole list when the screen is left.
class ChineseSkipBehaviour : public CharacterScreen {
public:
    ChineseSkipBehaviour() : CharacterScreen(false, false) {}

    Ref<SceneObject> btnPlacement;  // opens the placement questions; shown only while the list is empty

    void OnClickPlacement();
    void OnClickBack();

    void OnStart() override;

protected:
    void Tapped(ChineseDictionaryItem& item) override;

private:
    SC_PRIVATE;
    void ShowPlacementButton();

    uint64_t listWhenOpened = 0;
    static inline bool IS_READER = false;  // the title has been read aloud on this visit
};
