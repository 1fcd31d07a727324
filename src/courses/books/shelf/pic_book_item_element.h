#pragma once
#include "courses/cards/pack_card.h"
#include "engine/audio/audio_source.h"

// What makes a card a picture book: a tap gets the book onto the device and opens it.
class PicBookItemElement : public Component {
public:
    int id = 0;
    int categoryId = 0;            // none: it stands among the best
    Shared<AudioClip> playEffect;  // of a tap

    void Show(int book, int category, std::string title);
    void OnClick();
    void BeginLevel();

private:
    SC_PRIVATE;
    void ShowState();
};
