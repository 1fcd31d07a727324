#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The Pinyin course's home: who plays, how far it is, and the way to everything but the levels, which lie behind it
// (`MainLevelUI`).
class MainUIPinYin : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    Ref<SceneObject> btnSpell, btnLogin, loginType, categoryMenuObj;
    Ref<Text> txtLesson;
    Ref<Image> imgSkilled, imgUserPortrait;

    void UpdateUserInfo();
    void UpdateStudyProgress();
    void ShowLoginType();
    void StopMainBgAudio(bool isStop);
    void WebServiceCloseCallback() { StopMainBgAudio(false); }  // a page has closed

    void Open(const std::string& list);  // "Write", "Read", "Spell", "Exam", "Dictionary", "Activity", "More"
    void OnClickSpell() { Open("Spell"); }
    void onClickCup(bool isCup);
    void onClickSetting(bool playAudio);
    void OnClickParentGuide();
    void OnClickMap();  // the menu of the pages slides out or in
    void OnBackClick();
    void bindMobile(Action bound = {});

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    void ShowSettingUI(bool onlyCups);
    void Greet();
    void StatActiveUser();
    Task<> TakeOverProgress();

    bool isShow = true;  // the menu
};

// A touch where nothing is answers too, with a ring and a sound.
class MainBehaviour : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    void OnFrame() override;
};

// Swings the button of a list that has just got something new, until the screen is left.
class IndicateBehaviour : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<SceneObject> target;
    float rotationZ = 0;
    bool addValue = true;
};

// Gives a canvas the size that the course's screens are drawn for: at least 1440 wide, 720 high on phones and more on tablets.
class SpellCanvas : public Component {
public:
    void OnWake() override;
};
