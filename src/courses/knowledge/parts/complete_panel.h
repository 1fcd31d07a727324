#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/text.h"

// Counts down on the panel, and then goes on by itself. The panel's animation sets the first three values.
class UpdateText : public Component {
public:
    bool start = false;
    int time = 0;  // seconds
    bool isNext = false;
    Ref<Text> text;
    Action callback;  // runs once

    void OnFrame() override;
};

// The end of a part: cheers, and the buttons to go on. After the film or the questions it goes on by itself after some
// seconds; after the rockets the item is done, and the child chooses.
class CompletePanel : public Component {
public:
    Action replayCallback, nextCallback;    // of the part that opens it
    Action homeCallback, openCollectPage;   // to the next item; for parents, to share

    void Init();
    void InitGameset();
    void Close();

    void OnClickReplay();
    void OnClickNext();
    void OnClickHome();
    void OpenCollect();

private:
    SC_PRIVATE;
    void Open(const char* form);
    void Choose(const Action& action);
    Task<> PlayStars();

    Ref<KeyframePlayer> panel;
    Ref<UpdateText> updateText;
    std::vector<Shared<AudioClip>> gameset;  // 0, 1, 4: an item is done; 2: a tap; 5: a part is done
};
