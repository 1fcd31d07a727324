#pragma once
#include "shell/course_host.h"

class SpellTransition;
class TransitionNativeSpell;

// The host of the Pinyin course. It isn't created on demand: the course's first scene contains it (template
// GameManagerSpell), and it stays from then on.
class GameManagerSpell : public CourseHost {
public:
    static GameManagerSpell* Instance();  // null before that scene
    static GameManagerSpell* GetInstance() { return Instance(); }
    static void DestoryInstance();

    void ShowNetworkAlert(const std::string& msg) { ShowMsg(msg); }
    void HideParentalgate();
    bool ShowButtonBar(const std::string& name);  // with play and pause, in game scenes
    void HideButtonBar();

    // These let the host application cover the screen.
    void ShowTransitionNative(bool autoTranstion, const std::string& receiver, int showType);
    void ShowTransitionNativeForGame(const std::string& receiver, int showType);
    void HideTransitionNative();

    // Covers the screen with a transition of the program, which opens the scene once it covers everything.
    void ShowTransition(const std::string& transitionSceneName);
    void PlayTransitionAnimation(const std::string& name);

    // Leaves the course: to the hub, or by closing the program.
    void GoBack(bool isExit);

    Component* GetDownloadLevelBehaviour() const { return downloadLevelBehaviour; }

    void OnWake() override;

protected:
    float ScaleFactor() const override;
    const Course& OwnCourse() const override { return CourseOf(AppType::Spell); }
    const char* FirstInstallKey() const override;
    CrashReporter* NewReporter() const override { return object->Add<ExceptionBehaviourSpell>(); }
    StudyTime* Study() const override { return &StudyTime::Of(AppType::Spell); }
    void CheckPlayTime() override { Study()->CheckPlayTime(); }

private:
    SC_PRIVATE;
    static Ref<GameManagerSpell> _instance;
    Ref<Component> downloadLevelBehaviour;
    Ref<TransitionNativeSpell> transitionNative;
    Ref<SpellTransition> spellTransition;
};
