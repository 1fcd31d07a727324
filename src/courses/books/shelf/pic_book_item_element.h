#pragma once
#include "courses/cards/pack_card.h"
#include "engine/audio/audio_source.h"

// Makes a card a picture book: a tap downloads the book if necessary, and opens it.
class PicBookItemElement : public Component {
public:
    int id = 0;
    int categoryId = 0;            // 0: on the board of the best books
    Shared<AudioClip> playEffect;  // the sound of a tap

    void Show(int book, int category, std::string title);
    void OnClick();
    void BeginLevel();

private:
    SC_PRIVATE;
    void ShowState();
};
