#pragma once
#include "courses/level/level_tool.h"
#include "engine/skeleton/armature_view.h"

// The friend of the maths course. It comes in at an edge of the screen, speaks the instructions of the level's module, and
// repeats the last one when tapped. A new instruction replaces the current one, whose `actionPlayEnd` then never runs.
class MathLevelTips : public LevelTips {
public:
    enum class PositionType { Left, Right, Bottom };

    PositionType positionType = PositionType::Bottom;
    Ref<SceneObject> tipsVom;
    Ref<ArmatureView> armatureVom;  // the animations are listed in math_level_tips.cpp

    void Show(float positionX, float positionY) override;  // in hundredths of a world unit
    void PlayAudioPath(AudioSource*, const std::string& audioPath, Action actionPlayEnd) override;  // `audioPath` is in the level's pack
    void PlayAudioClip(AudioSource*, Shared<AudioClip>, Action actionPlayEnd) override;
    void HideVom();
    void ClickVom();
    bool IsSpeaking() const { return acting.IsRunning() && isSpeaking; }

private:
    SC_PRIVATE;
    void Act(Task<> what, bool speaks);
    Task<> Enter();
    Task<> Speak();
    Task<> Rest();

    TaskHandle acting;  // one action at a time
    bool isSpeaking = false, isHidden = false;
    Ref<AudioSource> audioSource;
    Shared<AudioClip> audioClip;
    Action actionPlayEnd;
};
SC_ENUM(MathLevelTips::PositionType, Left, Right, Bottom)
