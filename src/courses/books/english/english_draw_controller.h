#pragma once
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"

// Opens a lesson's own picture book from the main screen of the course.
class EnglishDrawController : public Component {
public:
    void EnterLevel(int itemId);
    void OnClickGoWord();     // opens the child's recordings
    void OnStart() override;  // refreshes the lists of books and packs

private:
    SC_PRIVATE;
    Task<> Open(int book);

    Ref<AudioSource> audioDub;
    Shared<LevelPreparation> levelQueue;
    TaskHandle opening;
};
