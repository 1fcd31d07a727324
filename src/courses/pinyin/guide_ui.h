#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// How far the spoken guides of the Pinyin course are. The cups of the first levels make the next ones due.
enum class GuideStatus {
    Ready_Welcome, Finish_Welcome, Ready_Share, Finish_Share, Ready_Module, Finish_Module,
    Ready_Spell = 8, Finish_Spell
};

// The spoken guides of the Pinyin main screen. Each time it opens, one may be due: the welcome leads a new child into the first
// level, the tour shows what that level has opened, and the last one leads to the spelling lessons.
class GuideUI : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    bool removeWelcomeGuide = true;  // a single tap, and the first level begins

    static bool Speaks();  // a guide does, or comes at once
    static bool IsDue();   // or one will: nothing may cover it

    void Next();  // a tap anywhere on the panel; the voice's end does the same in some steps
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

    const Step* step = nullptr;  // that shows, or comes next
    Ref<SceneObject> guide, levelScreen;
    TaskHandle waiting;
    int timesSaid = 0;
};
