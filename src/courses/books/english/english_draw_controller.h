#pragma once
#include "content/level_preparation.h"
#include "engine/audio/audio_source.h"

// The way into a lesson's own picture book, from the main screen of the course and back to it.
class EnglishDrawController : public Component {
public:
    void EnterLevel(int itemId);
    void OnClickGoWord();     // to what the child has read aloud
    void OnStart() override;  // brings list and catalogue up to date

private:
    SC_PRIVATE;
    Task<> Open(int book);

    Ref<AudioSource> audioDub;
    Shared<LevelPreparation> levelQueue;
    TaskHandle opening;
};
