#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/text.h"

// A balloon with a saying, or with the hint that a medal still has to be won.
class TrophyHintManager : public Component {
public:
    Ref<Text> m_hintText;

    void ShowHint(bool shown) { object->SetActive(shown); }
    void SetText(const std::string& text) { m_hintText->text = text; }
};

// The medal cabinet.
class TrophyManager : public Component {
public:
    Ref<TrophyHintManager> hint;
    Ref<AudioSource> audio;

    void Say(const std::string& words);  // in a balloon, until the voice has ended
    void ClickClose();

private:
    Task<> Speak(std::string words);
    TaskHandle speaking;
};

// A medal in the cabinet, on an object such as "item3". A tap says what it stands for.
class TrophyStateInfo : public Component {
public:
    Ref<ArmatureView> medal;
    Ref<SceneObject> veil;  // covers a medal that isn't won yet
    Ref<Text> counter;
    int m_currentNum = 0, m_totalNum = 0;

    bool CheckTrophyProcess() const { return m_currentNum >= m_totalNum; }
    void OnClick();

    void OnStart() override;

private:
    SC_PRIVATE;
    void GetLocalData();
    void SetAble(bool isGot) { veil->SetActive(!isGot); }

    int id = 0;
};
