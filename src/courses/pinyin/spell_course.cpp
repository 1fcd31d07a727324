/*
 * Connects the Pinyin course to code that knows it only through an interface or a function hook.
 * The course object passes calls on to the level manager, the study clock and a `LevelBehaviour`
 * attached to the scene object it is given. A static object installs that course and fills the
 * hooks while the program starts, so nothing has to call this code explicitly.
 */
#include "account/login_supplies.h"
#include "account/login_step.h"
#include "base/native_host.h"
#include "content/async_image.h"
#include "content/spell_catalogue.h"
#include "courses/pinyin/level_behaviour.h"
#include "courses/pinyin/level_list.h"
#include "courses/pinyin/level_manager.h"
#include "courses/pinyin/main_level_ui.h"
#include "hotfix/skeleton_cache.h"
#include "progress/stores/progress_service.h"
#include "shell/services.h"

// Implements what lower rooms need to know about the Pinyin course.
namespace {

class PinyinCourse : public SpellCourse {
public:
    void Logout() override {
        CourseProgress::Of(AppType::Spell).Forget();
        AsyncImageBehaviourSpell::DestroyInstance();
    }
    void RequestSettings() override { RunInBackground(ServerSettings::get(CourseOf(AppType::Spell))); }

    // Tells the host first, then starts the study clock for "1" and pauses it for any other type.
    // The type is kept so that PlayType() can return it; before the first call that is "0".
    void SetPlaySpell(const std::string& type) override {
        CallHost("setPlaySpell", {type, std::to_string(AppConstSpell::channel_id_Android), AppConstSpell::ChannelTag_Android});
        auto& time = StudyTime::Of(AppType::Spell);
        if (type == "1") time.BeginPlay();
        else time.PausePlay();
        playType = type;
    }
    std::string PlayType() const override { return playType; }

    void BeginLevel(SceneObject& host) override { host.Add<LevelBehaviour>(); }
    void ChangeSceneForLoadingScene(SceneObject& host) override {
        // Finds the component that BeginLevel() added to the same object. Without one there is
        // nothing to change; otherwise it is removed once it has changed the scene, so a second
        // call does nothing.
        auto* level = host.Get<LevelBehaviour>();
        if (!level) return;
        level->ChangeSceneForLoadingScene();
        Destroy(level);
    }
    void LoadBehindVideos(SceneObject& screen) override { screen.Add<LevelBehaviour>(); }
    // Adds the behaviour if it is missing, because the video screen also gets here without having
    // called LoadBehindVideos(), when there is no video list.
    void ChangeSceneForVideoScene(SceneObject& screen) override { screen.GetOrAdd<LevelBehaviour>()->ChangeSceneForVideoScene(); }

    int LevelId() const override { return LevelManager::getInstance().LevelId; }
    int Star() const override { return LevelManager::Star; }
    std::optional<std::vector<std::string>> GetVideoList() const override { return LevelManager::getInstance().GetVideoList(); }

private:
    std::string playType = "0";
};

struct Installation {
    Installation() {
        // `course` is declared below but, as a member, is already constructed when this body runs,
        // so its address can be handed out. It lives as long as the static `installation`.
        SpellCourse::Install(&course);
        DownloadLevelBehaviour::studyingLevel = [] { return ProgressService::getInstance().StudyingLevel(); };
        DownloadLevelBehaviour::requestLevelList = []() -> Task<> {
            (void)co_await LevelListService::getInstance().Request(false);
            // The home screen is looked up only after the request has finished, since it may have
            // been opened or closed in the meantime.
            if (auto* home = FindComponent<MainLevelUI>()) home->FetchPictures();  // a newer list may name other pictures
        };
        spellLevelName = [](int levelId) {
            // A level that isn't in the list gets an empty name.
            auto level = LevelListService::getInstance().GetInfo(levelId);
            return level ? level->LevelName : "";
        };
        // The level is read at each call, so the hook reports the one that is open at that moment.
        SkeletonCacheSpell::openedLevel = []() -> SkeletonCacheSpell::Level {
            auto& level = LevelManager::getInstance();
            return {level.LevelId, level.GetNextSceneType(), level.LevelName};
        };
    }
    PinyinCourse course;
} installation;

}  // namespace
