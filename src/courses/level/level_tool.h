#pragma once
#include "engine/audio/audio_source.h"
#include "engine/prelude.h"

// What the maths course adds to its levels. `LevelSceneHelper` shows and hides both parts.

// The bar over all scenes of a level. Template "MathPrefabs/Level/MathLevelTool".
class LevelTool : public Component {
public:
    enum class LevelToolStatus { Know, Lesson, Game, End };

    Action ActionBack, ActionReset, ActionPre, ActionNext;
    int TotalScene = 0;

    virtual void Show(const std::string& title) = 0;
    virtual void SetStatus(LevelToolStatus status, int sceneNum) = 0;
    virtual bool IsShowToolPanel() const = 0;

    // Remembers how far a scene of a level has been played.
    static inline std::function<void(int levelId, const std::string& sceneName, int total, int finished)> updateSceneProgress;
};

// The figure that speaks from an edge of the screen. Templates "MathPrefabs/Level/MathLevelBottomTips", "…LeftTips" and
// "…RightTips".
class LevelTips : public Component {
public:
    virtual void Show(float positionX, float positionY) = 0;
    virtual void PlayAudioPath(AudioSource*, const std::string& audioPath, Action actionPlayEnd) = 0;
    virtual void PlayAudioClip(AudioSource*, Shared<AudioClip>, Action actionPlayEnd) = 0;
};
