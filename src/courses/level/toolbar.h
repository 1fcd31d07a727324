#pragma once
#include "courses/level/level_scene_helper.h"
#include "courses/level/spoken_prompt.h"
#include "engine/ui/image.h"

// The bar at the edge of a literacy level. It shows which of the four modules the child is in, has buttons for pause,
// back and forth, and repeats the word that is asked for. There is one, and it stays while scenes change.
class Toolbar : public Component {
public:
    Ref<SceneObject> statusLesson;  // the tabs "textRecognize", "textLesson", "textPractise", "textWrite"
    Ref<SceneObject> current;       // the marker on one of them, with a child "Text"
    Ref<SceneObject> btnPause, btnPre, btnNext;
    Shared<Sprite> spritePlay, spritePause;
    Ref<ToolBarSpeaker> toolBarSpeaker;
    Ref<SceneObject> PanelConfirm;  // asks before a new level is left
    Ref<AudioSource> audioDub;      // keeps playing while the level is paused

    Action ActionBack, ActionReset, ActionPre, ActionNext;
    LevelPlayType playType = LevelPlayType::Normal;
    bool isPause = false;

    void SetStatus(ToolbarStatus status);

    // ---------- The word that is asked for
    void ShowSpeaker(int wordIndex, bool showWord);
    void StopSpell();
    void HideSpell();
    void PlayAudioPath(AudioSource* audioSource, const std::string& audioPath, Action actionPlayEnd);
    void PlayAudioClip(AudioSource* audioSource, Shared<AudioClip> audioClip, Action actionPlayEnd);

    // ---------- Buttons
    void ClickBack();
    void ClickGoBack();    // yes, leave
    void ClickContinue();  // no, stay
    void ClickPre();
    void ClickNext();
    void ClickPause();

    void OnWake() override;
    void OnDestroy() override;  // ends a pause, so that nothing stays frozen

private:
    SC_PRIVATE;
    void ShowPaused(bool paused);  // a paused level gets no touches
    void SetPause();
    void SetPlay();
    void Leave();
    bool HidesNext() const;

    int passTeaching = 2;  // whether a child may skip: 0 once it has done the level, 1 never, 2 always
    bool isFirstStudy = false;
};
