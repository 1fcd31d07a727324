#pragma once
#include "content/spell_catalogue.h"

// The way through a Pinyin level: opening films, the writing scenes, a film before each game scene, and at the end the closing
// films and the cup. Screens begin it with the record of a pack; the scenes' code modules tell what comes next:
//
//   LevelManager.getInstance():LoadVideoScene("scene_2.mp4", "scene_2")
//   LevelManager.Star = 3
//   LevelManager.getInstance():CompleteLevel("end.mp4")
class LevelManager : public Object, public Service<LevelManager> {
public:
    // How the child came in, and how far it is.
    enum class VisitSceneType {
        BeginScene,     // the whole level, from its start
        ChoseScene,     // one of its scenes
        WriteScene,     // only writing
        CompleteScene,  // the chosen scene is open: whatever comes next is the main screen
        GoMainScene,    // the level is done: closing films and the cup
    };
    LevelManager();

    // ---------- The level that is played
    std::string LevelName;  // "Level3"
    int LevelId = 0;
    VisitSceneType VisitScene = VisitSceneType::BeginScene;
    std::string NextSceneName;    // after the films, or when it has loaded
    static inline int Star = 0;   // that its games gave: 0 to 3
    std::vector<std::string>& GetVideoList() { return videoList; }  // file names that wait, in order

    LevelResTypeSpell GetScenetype(const std::string& sceneName) const;  // "writescene_2": Write
    LevelResTypeSpell GetNextSceneType() const { return GetScenetype(NextSceneName); }
    bool GetIsNewWriteVersion() const;  // its writing pack has the newer layout

    // ---------- Begin. Any pack of the level will do.
    void EnterLevel(const LocalLevelResInfo& level);
    void EnterScene(const LocalLevelResInfo& level);  // `NextSceneName`
    // The lesson of that number, counted through the course; 0: all that the level writes.
    void EnterWriteScene(const LocalLevelResInfo& level, int writeIndex);

    // ---------- Go on
    void LoadNextScene(const std::string& sceneName);                  // behind the host's clouds
    void LoadNextScene(const std::string& sceneName, bool goLoading);  // through the loading scene, at once
    void LoadVideoScene(const std::string& videoName, const std::string& nextSceneName, bool showTransition = true);
    void LoadVideoSceneForList(const std::string& nextSceneName, bool showTransition = true);
    void RecordLevel(int stars);  // it is done, unless only one of its games is played; a child may leave before the cup comes
    void CompleteLevel(const std::string& videoName);
    void RecordWrite();    // the last letter is written; a child may leave before what comes next
    void CompleteWrite();

    // Levels but the first have an ending: "scene_1.scene".
    static constexpr char SceneFileExtension[] = ".scene";
    static std::string SceneFile(int levelId, const std::string& sceneName);

private:
    SC_PRIVATE;
    void Begin(const LocalLevelResInfo& level);
    bool HasFirstWritingScene() const;
    bool HasFilm(const std::string& videoName) const;
    bool checkVideoExist() const;
    void GoVideoScene(bool showTransition);
    void FinishShowTransition(const std::string& receiver);

    std::vector<std::string> videoList;
    int writeIndex = 0;
};
SC_ENUM(LevelManager::VisitSceneType, BeginScene, ChoseScene, WriteScene, CompleteScene, GoMainScene)

// Leads from one writing scene to the next: from "writescene_2" to "writescene_3", while there is one.
class ScenesController : public Object, public Service<ScenesController> {
public:
    static ScenesController& GetInstance() { return getInstance(); }
    void RecordScene();  // its letter is written
    void ChangeScene();
    static int GetSceneLevel();  // the number in the open scene's name

private:
    static std::string NextScene();  // none after the last one
};
