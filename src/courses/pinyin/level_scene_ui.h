#pragma once
#include "courses/pinyin/level_manager.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The screen of a Pinyin level, over the main screen: what the level is about, the way in, and its lessons. All levels share
// the template, which `SetBinding` fills.
class LevelSceneUI : public Component {
public:
    Ref<AudioSource> audioSourceEffect;
    Ref<Text> textTitle, textScene1, textScene2, textScene3;
    Ref<Image> btnThumb1, btnThumb2, btnThumb3, imgLesson;
    Ref<SceneObject> btnBegin, btnSpell, btnWrite, btnRead;

    void SetBinding(int levelId);
    void setActive(bool isShown) { object->SetActive(isShown); }

    void onClickBegin();
    void onClickScene1() { PlayScene(1); }
    void onClickScene2() { PlayScene(2); }
    void onClickScene3() { PlayScene(3); }
    void OnClickSpell();
    void OnClickWrite();
    void OnClickRead();
    void onClickClose() { Destroy(object); }

    // These start the whole level or one of its scenes, and first download what is missing.
    void BeginStudy();
    void EnterScene(const std::string& sceneName);

private:
    SC_PRIVATE;
    using Visit = LevelManager::VisitSceneType;
    Task<> RequestLevels(int levelId);
    Task<> RequestPacks(std::string sceneName);
    void Close(const std::string& message);
    void PlayScene(int number);
    bool CheckPermissions();  // one new level a day, unless the parents allow more
    bool Refuse(bool isAllowed, const char* sound);
    void Prepare(Visit visit, const std::string& sceneName);
    void OnQueueComplete();
    float Play(const std::string& path);  // returns the length in seconds

    int curLevelId = 0;
    bool completeGame = false, preLessonComplete = false;  // whether this level and the previous one are done
    bool isRequestLevelInfo = false, isRequestResInfo = false;
    TaskHandle opening;       // opens a scene after its name has been spoken
    double refusedUntil = 0;  // until then, the refusal isn't repeated
};
