#pragma once
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The home screen of the Pinyin course: account, progress, and the way to everything but the levels,
// which are behind it (`MainLevelUI`).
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
    void WebServiceCloseCallback() { StopMainBgAudio(false); }  // called when a web page has been closed

    void Open(const std::string& list);  // "Write", "Read", "Spell", "Exam", "Dictionary", "Activity", "More"
    void OnClickSpell() { Open("Spell"); }
    void onClickCup(bool isCup);
    void onClickSetting(bool playAudio);
    void OnClickParentGuide();
    void OnClickMap();  // slides the menu of pages in or out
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

    bool isShow = true;  // the menu is visible
};

// Answers even touches on empty space, with a ring and a sound.
class MainBehaviour : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    void OnFrame() override;
};

// Swings the button of a list that has something new until the screen is left.
class IndicateBehaviour : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<SceneObject> target;
    float rotationZ = 0;
    bool addValue = true;
};

// Gives a canvas the size for which the course's screens are designed: at least 1440 wide, and 720 high on phones or more on tablets.
class SpellCanvas : public Component {
public:
    void OnWake() override;
};
