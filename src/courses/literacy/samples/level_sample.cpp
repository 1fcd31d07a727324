/*
 * Starts one scene of a level's pack from a short text that names the level and the kind of
 * lesson. Play turns the text into file names, fills a loading request with them and begins
 * loading at once.
 */
#include "content/level_catalogues.h"
#include "courses/literacy/level/level_scene_helper.h"
#include "hotfix/app_domain_bll.h"
#include "hotfix/hot_patch_ctrl.h"

class LevelSample : public Component {
public:
    // "3 Study"
    void Play(const std::string& which) {
        // The level is a single digit and the kind starts at the third character, so "3 Study"
        // gives level 3 and the scene studyscene_3.
        int level = which[0] - '0';
        auto kind = which.substr(2);
        auto& levels = LevelResService::getInstance();
        // A kind that is neither Recognize nor Study counts as practice, here and in the names
        // below.
        auto type = kind == "Recognize" ? LevelResType::Recognize : kind == "Study" ? LevelResType::Study : LevelResType::Practise;
        std::string scene = kind == "Recognize" ? (level == 1 || level == 5 ? "recognizescene" : "recognizescene_1") : (kind == "Study" ? "studyscene_" : "practisescene_") + std::to_string(level);
        AppDomainBll::getInstance().IsReady = false;
        auto way = Make<LoadHotPatchCtrl>();
        auto folder = levels.GetAssetBundlePath(level, type);
        way->ModuleName = "Levels";
        way->LevelId = level;
        way->AssemblyPath = levels.GetDllFilePath(level, type);
        way->AssetPath = folder + (kind == "Recognize" ? "recognizeresources" : kind == "Study" ? "studyresources" : "practiseresources");
        way->ScenePath = folder + scene;
        way->SceneName = scene;
        way->LoadSceneType = LoadingType::TransitionPractise;
        way->NoAddBackButton = true;
        LoadingCtrl::getInstance().AddScene(way);
        LoadingCtrl::getInstance().GoLoading();
    }
};
SC_CLASS(LevelSample, Component, Play)
