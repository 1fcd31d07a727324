#pragma once
#include "courses/pinyin/level_manager.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The screen of one Pinyin level, over the main one: what it is about, the way in, and its lessons. The template is the same for
// all levels; `SetBinding` fills it.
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

    // The whole level from its start, or one of its scenes; fetches what is missing.
    void BeginStudy();
    void EnterScene(const std::string& sceneName);

private:
    SC_PRIVATE;
    using Visit = LevelManager::VisitSceneType;
    Task<> RequestLevels(int levelId);
    Task<> RequestPacks(std::string sceneName);
    void Close(const std::string& message);
    void PlayScene(int number);
    bool CheckPermissions();  // a day has one new level, unless the parents don't mind
    bool Refuse(bool isAllowed, const char* sound);
    void Prepare(Visit visit, const std::string& sceneName);
    void OnQueueComplete();
    float Play(const std::string& path);  // seconds

    int curLevelId = 0;
    bool completeGame = false, preLessonComplete = false;  // this level, and the one before
    bool isRequestLevelInfo = false, isRequestResInfo = false;
    TaskHandle opening;       // of a scene, once its name is heard
    double refusedUntil = 0;  // a refusal is heard once
};
