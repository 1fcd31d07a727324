#pragma once
#include "content/level_preparation.h"
#include "engine/gfx/sprite.h"
#include "engine/ui/scroll_view.h"

namespace engine {
class ArmatureView;
class AudioSource;
class Text;
}

// Opens a talk level from the main screen of the course.
class EnglishNatureTalkController : public Component {
public:
    void EnterLevel(int levelId);
    void OnStart() override;  // brings the catalogue up to date

private:
    Shared<LevelPreparation> levelQueue;
};

// A path with a monster for each letter; the hills behind it move more slowly.
class EnglishNatureTalkList : public Component {
public:
    Ref<ScrollView> scrollRectBg1, scrollRectBg2, scrollRectLevel;
    Ref<SceneObject> levels;  // "Level1", "Level2" …
    Ref<SceneObject> level;   // copied for each of them
    int count = 20;
    float distance = 512;
    Ref<SceneObject> finger;
    Ref<AudioSource> audioPlayer;
    bool canTouch = false;

    void EnterLevel(int levelId);
    void OnClickBack();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    static constexpr char kVisited[] = "UserDefaultKey_FirstNatureTalk";
    void MoveBackgrounds(Vec2 position);
    void ShowPlayedLevel();
    Task<> Begin();
    void ShowFinger();

    Shared<LevelPreparation> levelQueue;
    bool isFirstVisit = false;
};

class EnglishNatureTalkItem : public Component {
public:
    Ref<SceneObject> textName, imgStatus;  // shown when the pack is on the device, and when it isn't
    Ref<ArmatureView> figure;
    Ref<Text> letter;  // on its sign
    int levelId = 0;

    void ClickItem() { Ref(object->GetInParents<EnglishNatureTalkList>())->EnterLevel(levelId); }
    void UpdateStatus();

    void SetLevel(int level);
    void OnStart() override;
};
