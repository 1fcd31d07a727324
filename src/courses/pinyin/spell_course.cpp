#include "content/spell_catalogue.h"
#include "courses/pinyin/level_manager.h"
#include "hotfix/skeleton_cache.h"
#include "progress/stores/progress_service.h"
#include "shell/services.h"

// What the rooms below ask of the Pinyin course.
namespace {

class PinyinCourse : public SpellCourse {
public:
    int LevelId() const override { return LevelManager::getInstance().LevelId; }
    int Star() const override { return LevelManager::Star; }
    std::optional<std::vector<std::string>> GetVideoList() const override { return LevelManager::getInstance().GetVideoList(); }
};

struct Installation {
    Installation() {
        SpellCourse::Install(&course);
        DownloadLevelBehaviour::studyingLevel = [] { return ProgressService::getInstance().StudyingLevel(); };
        SkeletonCacheSpell::openedLevel = []() -> SkeletonCacheSpell::Level {
            auto& level = LevelManager::getInstance();
            return {level.LevelId, level.GetNextSceneType(), level.LevelName};
        };
    }
    PinyinCourse course;
} installation;

}  // namespace
