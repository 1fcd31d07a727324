#pragma once
#include "engine/core/event.h"
#include "engine/scene/resources.h"

namespace engine {

// Scenes are the files below assets/scenes/ and those of loaded bundles. They are named by their file's name, by a path
// that ends with it, or by their number; upper and lower case are the same. There is one scene at a time.

// Which scene is meant if the program and a bundle both have one of that name. The ways into and out of a lesson are
// the program's; a lesson opens its own scenes.
enum class ScenesOf { Program, Bundles };

// Replaces the scene at the end of this frame; the caller's code runs on. Several loads in one frame all happen, in order.
void LoadScene(std::string_view nameOrPath, ScenesOf first = ScenesOf::Program);
void LoadScene(int number);
void ReloadScene();

bool SceneExists(std::string_view nameOrPath);
const std::string& ActiveSceneName();
std::vector<std::string> SceneNames();  // of all that exist, by number
int ActiveSceneNumber();  // -1 when the scene came from no file

// A scene load in progress.
class SceneLoad : public Object {
public:
    // While this is off, the load waits before the old scene ends, with a progress of 0.9.
    void SetActivation(bool allowed) { activation = allowed; }
    bool GetActivation() const { return activation; }
    void Cancel() { cancelled = true; }  // the old scene stays, unless the new one is there already
    float Progress() const;
    bool IsDone() const { return done; }
    bool HasFailed() const { return failed; }  // from the start: there is no such scene or its file is broken

    Event<> onLoaded;  // after the new scene's objects have woken

private:
    SC_PRIVATE;
    friend class SceneLoads;
    std::string name;
    ScenesOf first = ScenesOf::Program;
    std::shared_ptr<struct PreparedScene> prepared;
    bool isNew = true, activation = true, done = false, failed = false, cancelled = false;
};
Shared<SceneLoad> LoadSceneAsync(std::string_view nameOrPath, ScenesOf first = ScenesOf::Program);

// Raised with the name of every new scene after its objects have woken.
Event<const std::string&>& SceneLoaded();

// All problems in the file of a scene, template or data record. Leaves no objects behind.
std::vector<std::string> CheckSceneFile(const std::string& file);
std::vector<std::string> CheckSceneText(const std::string& name, std::string text, const AssetFinder& find);

}  // namespace engine
