#pragma once
#include "courses/level/level_scene_helper.h"
#include "courses/level/spoken_prompt.h"
#include "engine/ui/image.h"

// The bar at the edge of a literacy level: where the child is among its four modules, pause, back and forth, and the
// word that is asked for, spoken again. It stays while scenes change; there is one.
class Toolbar : public Component {
public:
    Ref<SceneObject> statusLesson;  // the tabs "textRecognize", "textLesson", "textPractise", "textWrite"
    Ref<SceneObject> current;       // the marker on one of them, with a child "Text"
    Ref<SceneObject> btnPause, btnPre, btnNext;
    Shared<Sprite> spritePlay, spritePause;
    Ref<ToolBarSpeaker> toolBarSpeaker;
    Ref<SceneObject> PanelConfirm;  // asks before a new level is left
    Ref<AudioSource> audioDub;      // goes on while the level pauses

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
    void OnDestroy() override;  // nothing stays frozen without it

private:
    SC_PRIVATE;
    void ShowPaused(bool paused);  // nothing in a paused level hears a touch
    void SetPause();
    void SetPlay();
    void Leave();
    bool HidesNext() const;

    int passTeaching = 2;  // whether a child may skip: never 1, once it has done the level 0, always 2
    bool isFirstStudy = false;
};
