#pragma once
#include "content/spell_catalogue.h"

// The way through a Pinyin level: opening films, writing scenes, a film before each game, and finally the closing films and the
// cup. Screens start it with the record of a pack; the scenes' code modules say what comes next:
//
//   LevelManager.getInstance():LoadVideoScene("scene_2.mp4", "scene_2")
//   LevelManager.Star = 3
//   LevelManager.getInstance():CompleteLevel("end.mp4")
class LevelManager : public Object, public Service<LevelManager> {
public:
    // How the child entered the level, and how far it has got.
    enum class VisitSceneType {
        BeginScene,     // the whole level, from its start
        ChoseScene,     // a single scene
        WriteScene,     // writing only
        CompleteScene,  // the chosen scene is open; the main screen comes next
        GoMainScene,    // the level is done; the closing films and the cup follow
    };
    LevelManager();

    // ---------- The current level
    std::string LevelName;  // "Level3"
    int LevelId = 0;
    VisitSceneType VisitScene = VisitSceneType::BeginScene;
    std::string NextSceneName;    // follows after the films, or as soon as it has loaded
    static inline int Star = 0;   // stars earned in its games, 0 to 3
    std::vector<std::string>& GetVideoList() { return videoList; }  // file names of the films still to play

    LevelResTypeSpell GetScenetype(const std::string& sceneName) const;  // for example Write for "writescene_2"
    LevelResTypeSpell GetNextSceneType() const { return GetScenetype(NextSceneName); }
    bool GetIsNewWriteVersion() const;  // the writing pack has the newer layout

    // ---------- Entering a level. Any of its packs will do
    void EnterLevel(const LocalLevelResInfo& level);
    void EnterScene(const LocalLevelResInfo& level);  // opens `NextSceneName`
    // `writeIndex` is the number of the lesson within the course; 0 stands for all writing lessons of the level.
    void EnterWriteScene(const LocalLevelResInfo& level, int writeIndex);

    // ---------- Moving on
    void LoadNextScene(const std::string& sceneName);                  // behind the host's clouds
    void LoadNextScene(const std::string& sceneName, bool goLoading);  // through the loading scene, without clouds
    void LoadVideoScene(const std::string& videoName, const std::string& nextSceneName, bool showTransition = true);
    void LoadVideoSceneForList(const std::string& nextSceneName, bool showTransition = true);
    void RecordLevel(int stars);  // does nothing while a single game is played; called early, since the child may leave before the cup
    void CompleteLevel(const std::string& videoName);
    void RecordWrite();    // called with the last letter, since the child may leave before what comes next
    void CompleteWrite();  // called after the last letter

    // The extension of scene files in all levels but the first: "scene_1.scene".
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

// Leads from one writing scene to the next, such as from "writescene_2" to "writescene_3", as long as there is one.
class ScenesController : public Object, public Service<ScenesController> {
public:
    static ScenesController& GetInstance() { return getInstance(); }
    void RecordScene();  // called with the last stroke of a letter; saves the lesson if it was its last letter
    void ChangeScene();
    static int GetSceneLevel();  // returns the number in the open scene's name

private:
    static std::string NextScene();  // empty after the last one
};
