#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// The progress of the spoken guides in the Pinyin course. Finishing the first levels makes the next guides due.
enum class GuideStatus {
    Ready_Welcome, Finish_Welcome, Ready_Share, Finish_Share, Ready_Module, Finish_Module,
    Ready_Spell = 8, Finish_Spell
};

// The spoken guides of the Pinyin main screen, one of which may be due whenever it opens: the welcome leads a new child into
// the first level, the tour shows what that level has unlocked, and the last guide leads to the spelling lessons.
class GuideUI : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    bool removeWelcomeGuide = true;  // the first level starts after a single tap

    static bool Speaks();  // a guide is speaking or about to speak
    static bool IsDue();   // a guide is speaking or due, so nothing else may open over the screen

    void Next();  // called by a tap anywhere on the panel, and in some steps by the end of the voice
    void OnStart() override;

private:
    SC_PRIVATE;
    struct Step;
    static const Step kWelcome, kLevel, kQuickLevel, kBegin, kSpell, kTour[];

    void Show(const Step& step);
    void Say();
    void ShowSoon(const Step& step);
    void RemoveGuide();
    void OpenFirstLevel();
    void BeginFirstLevel();
    void OpenSpellList();

    const Step* step = nullptr;  // the current step, or the one that is about to open
    Ref<SceneObject> guide, levelScreen;
    TaskHandle waiting;
    int timesSaid = 0;
};
