#include "engine/scene/scenes.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/io/files.h"
#include "engine/scene/resources.h"
#include "engine/scene/scene_builder.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/template.h"

SC_CLASS(engine::SceneLoad, engine::Object, SetActivation, GetActivation, Progress, IsDone, onLoaded)

namespace engine {

// What was asked for and has not happened yet.
class SceneLoads {
public:
    static std::vector<Shared<SceneLoad>>& Waiting() {
        static auto* waiting = new std::vector<Shared<SceneLoad>>;
        return *waiting;
    }
    static Shared<SceneLoad> Add(std::string_view name) {
        if (!SceneList::Find(name)) LogError("there is no scene " + std::string(name));
        return Waiting().emplace_back(Make<SceneLoad>(std::string(name)));
    }
    static void RunAll() {
        for (auto& load : std::exchange(Waiting(), {})) {
            if (load->activation) Run(*load);
            else load->ready = true, Waiting().push_back(load);
        }
    }

private:
    static void Run(SceneLoad& load);
};

namespace {

StepHook atEndOfFrame(Phase::EndOfFrame, &SceneLoads::RunAll);

}  // namespace

void SceneLoads::Run(SceneLoad& load) {
    auto scene = SceneList::Find(load.name);
    if (!scene) return;
    Problems problems;
    auto document = SceneDocument::Parse(scene->file, scene->read(), problems);
    if (document) {
        auto kept = LiveAssets();  // what both scenes use isn't read twice
        World::UnloadScene();
        World::SceneName() = scene->name;
        auto roots = SceneBuilder(*document, scene->find, problems).BuildScene();
        for (auto& problem : problems) LogWarning(problem);
        World::Wake(roots);
        load.ready = load.done = true;
        load.onLoaded();
        SceneLoaded()(scene->name);
    } else {
        for (auto& problem : problems) LogError(problem);
    }
}

void LoadScene(std::string_view nameOrPath) { SceneLoads::Add(nameOrPath); }
void LoadScene(int number) { SceneLoads::Add(SceneList::NameOf(number)); }
void ReloadScene() { SceneLoads::Add(ActiveSceneName()); }
Shared<SceneLoad> LoadSceneAsync(std::string_view nameOrPath) { return SceneLoads::Add(nameOrPath); }

bool SceneExists(std::string_view nameOrPath) { return SceneList::Find(nameOrPath).has_value(); }
const std::string& ActiveSceneName() { return World::SceneName(); }
int ActiveSceneNumber() { return SceneList::NumberOf(ActiveSceneName()); }

Event<const std::string&>& SceneLoaded() {
    static auto* event = new Event<const std::string&>;
    return *event;
}

std::vector<std::string> CheckSceneFile(const std::string& file) {
    Problems problems;
    auto document = SceneDocument::Parse(file, ReadFile(file).ValueOr(""), problems);
    if (!document) return problems;
    SceneBuilder builder(*document, LoadAsset, problems);
    std::vector<SceneObject*> roots;
    if (std::string_view(document->Top().name()) == "Scene") roots = builder.BuildScene();
    else if (auto* root = builder.BuildTemplate()) roots = {root};
    for (auto* root : roots) World::Detach(*root);
    return problems;
}

}  // namespace engine
