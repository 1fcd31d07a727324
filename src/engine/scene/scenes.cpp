/*
 * Queues scene loads and carries them out at the end of a frame, when the caller's code has
 * finished. Both ways of loading go through SceneLoads::Add; a background load reads its file
 * there and starts on its pictures, a plain one does so in RunAll. Run then unloads the old scene,
 * builds the new one, wakes it and raises the events. CheckSceneText uses the same parser and
 * builder but never wakes what it makes.
 */
#include "engine/scene/scenes.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/io/files.h"
#include "engine/scene/data_record.h"
#include "engine/scene/picture_preload.h"
#include "engine/scene/scene_builder.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/template.h"

SC_CLASS(engine::SceneLoad, engine::Object, SetActivation, GetActivation, Cancel, Progress, IsDone, HasFailed, onLoaded)

namespace engine {

// A scene whose file is read and whose pictures are being decoded.
struct PreparedScene {
    SceneSource source;
    std::shared_ptr<const SceneDocument> document;
    PicturePreload pictures;

    // Null, with log entries, if there is no such scene or its file is broken.
    static std::shared_ptr<PreparedScene> Begin(const std::string& name, ScenesOf first) {
        auto source = SceneList::Find(name, first);
        if (!source) {
            LogError("there is no scene " + name);
            return nullptr;
        }
        Problems problems;
        auto document = SceneDocument::Parse(source->file, source->read(), problems);
        for (auto& problem : problems) LogError(problem);
        if (!document) return nullptr;
        return std::make_shared<PreparedScene>(PreparedScene{*source, document, PicturePreload(*document)});
    }
};

static ScenesOf activeIsOf = ScenesOf::Program;

// The loads that were asked for and haven't happened yet.
class SceneLoads {
public:
    static Shared<SceneLoad> Add(std::string_view name, bool inBackground, ScenesOf first) {
        auto load = Make<SceneLoad>();
        load->name = name;
        load->first = first;
        // A background load reads its file at once, so the caller can ask HasFailed right away. A
        // failed one isn't queued, and its onLoaded is never raised. A plain load finds out in
        // RunAll.
        if (inBackground) load->prepared = PreparedScene::Begin(load->name, first);
        load->failed = inBackground && !load->prepared;
        if (!load->failed) Waiting().push_back(load);
        return load;
    }

    static void RunAll() {
        // The list is emptied before the loop. Loads asked for meanwhile, for instance by an
        // onLoaded handler, go into the fresh list and wait for the next frame, without disturbing
        // this loop.
        for (auto& load : std::exchange(Waiting(), {})) {
            if (load->cancelled) continue;
            // Up to here only background loads have `prepared`, so this must be read before the
            // next line fills it for the others.
            bool inBackground = load->prepared != nullptr, isNew = std::exchange(load->isNew, false);
            if (!inBackground) load->prepared = PreparedScene::Begin(load->name, load->first);
            // The problem is logged already, and the old scene stays because nothing has been
            // unloaded yet.
            if (!load->prepared) continue;
            // Never in the step that began it, or a story would depend on how quickly the pictures are decoded.
            if (inBackground && (isNew || !load->activation || load->prepared->pictures.Progress() < 1))
                Waiting().push_back(load);
            else Run(*load);
        }
    }

    // The list and the event are never destroyed, so what they hold has to be let go here.
    static void Forget() {
        Waiting().clear();
        SceneLoaded().RemoveAll();
    }

private:
    static std::vector<Shared<SceneLoad>>& Waiting() {
        static auto* waiting = new std::vector<Shared<SceneLoad>>;
        return *waiting;
    }

    static void Run(SceneLoad& load) {
        // Taken out of the load, so that document and pictures are freed after this call even if
        // the caller keeps the SceneLoad.
        auto scene = std::exchange(load.prepared, nullptr);
        auto pictures = scene->pictures.Finish();
        auto kept = LiveAssets();  // assets that both scenes use aren't read twice
        World::UnloadScene();
        // Set before the objects wake, so that they already see the new scene's name.
        World::SceneName() = scene->source.name;
        // ReloadScene needs this, as the name alone could lead to a scene of the other kind.
        activeIsOf = scene->source.owner ? ScenesOf::Bundles : ScenesOf::Program;
        Problems problems;
        auto roots = SceneBuilder(*scene->document, scene->source.find, problems).BuildScene();
        for (auto& problem : problems) LogWarning(problem);
        // BuildScene has set all fields by now, so no object wakes half filled.
        World::Wake(roots);
        // Set before the events, so that their handlers see IsDone and a progress of 1.
        load.done = true;
        load.onLoaded();
        SceneLoaded()(scene->source.name);
    }
};

static StepHook atEndOfFrame(Phase::EndOfFrame, &SceneLoads::RunAll);
static StepHook atShutdown(Phase::Shutdown, &SceneLoads::Forget);

// Half the pictures decoded gives 0.45, all of them 0.9; 1 comes with the finished scene. A plain
// load stays at 0 until then.
float SceneLoad::Progress() const { return done ? 1 : prepared ? 0.9f * prepared->pictures.Progress() : 0; }

void LoadScene(std::string_view nameOrPath, ScenesOf first) { SceneLoads::Add(nameOrPath, false, first); }
void LoadScene(int number) { LoadScene(SceneList::NameOf(number)); }
void ReloadScene() { LoadScene(ActiveSceneName(), activeIsOf); }
Shared<SceneLoad> LoadSceneAsync(std::string_view nameOrPath, ScenesOf first) { return SceneLoads::Add(nameOrPath, true, first); }

bool SceneExists(std::string_view nameOrPath) { return SceneList::Find(nameOrPath).has_value(); }
const std::string& ActiveSceneName() { return World::SceneName(); }
std::vector<std::string> SceneNames() {
    std::vector<std::string> names;
    // NameOf gives an empty name past the end of the list, which ends the loop.
    for (int i = 0; !SceneList::NameOf(i).empty(); ++i) names.push_back(SceneList::NameOf(i));
    return names;
}
int ActiveSceneNumber() { return SceneList::NumberOf(ActiveSceneName()); }

Event<const std::string&>& SceneLoaded() {
    static auto* event = new Event<const std::string&>;
    return *event;
}

std::vector<std::string> CheckSceneFile(const std::string& file) {
    auto text = ReadFile(file);
    // A file that can't be read gives its error as the single problem.
    return text ? CheckSceneText(file, std::move(*text), LoadAsset) : Problems{text.Error().details};
}

std::vector<std::string> CheckSceneText(const std::string& name, std::string text, const AssetFinder& find) {
    Problems problems;
    auto document = SceneDocument::Parse(name, std::move(text), problems);
    if (!document) return problems;
    SceneBuilder builder(*document, find, problems);
    // The top element decides how the file is checked: as a scene, as a template, or else as a
    // data record.
    if (std::string_view(document->Top().name()) == "Scene") builder.BuildScene();
    else if (SceneBuilder::IsObject(document->Top())) builder.BuildTemplate();
    else ReadRecord(*document, find, problems);
    // The builder's roots are sleeping objects in the world; detaching them is what leaves nothing
    // behind.
    for (auto* root : builder.Roots()) World::Detach(*root);
    return problems;
}

}  // namespace engine
