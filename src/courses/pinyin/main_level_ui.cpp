/*
 * Draws the map of levels and keeps it in step with the child's progress. OnStart reads
 * studyLevel, and three steps then work from it: the marker is placed, a page is chosen and the
 * reached titles are lit. refreshUI undoes the titles first and repeats these steps. Both ways of
 * changing the page run through SetCategory, whose categoryId then decides which tune and which
 * spoken name are loaded. A level's screen opens through ShowLevelUI, either after a tap or when
 * the child comes back from playing.
 */
#include "courses/pinyin/main_level_ui.h"

#include "content/async_image.h"
#include "content/spell_catalogue.h"
#include "courses/pinyin/guide_ui.h"
#include "courses/pinyin/level_list.h"
#include "courses/pinyin/level_scene_ui.h"
#include "engine/ui/image.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"
#include "shell/spell_scenes.h"
#include "ui/messenger.h"

SC_CLASS(MainLevelUI, Component, PanelCategory1, PanelCategory2, PanelCategory3, PanelCategory4, categoryOn1, categoryOn2, categoryOn3, categoryOn4,
         mainAnim1, mainAnim2, mainAnim3, mainAnim4, audioSourceBg, audioSourceEffect, levelTags, pageView, PlayBgAudio, StopBgAudio, refreshUI,
         onClickCategory, OnClickLevel, ShowLevelUI)

namespace {

// Positions of the marker on each level and of the stars on each page's levels, in world units.
constexpr Vec2 kMarkers[] = {{0, 0.3f},    {0, 0.8f},    {0, 0.6f},     {0, 0.8f}, {0, 1.2f},     {0, 1.0f}, {0, 0.6f}, {0, 1.0f},    {0.2f, 0.8f}, {0, 0.4f},
                             {0.2f, 0.5f}, {0.2f, 1.3f}, {-0.2f, 0.3f}, {0, 0.8f}, {-0.4f, 0.4f}, {0, 1.2f}, {0, 0.9f}, {0.3f, 1.9f}, {0.5f, 1.1f}, {0.3f, -0.1f}};
constexpr float kHigherOnTablets = 0.2f;
constexpr Vec2 kStars[] = {{0.15f, 0.36f}, {0.16f, 0.35f}, {0.25f, 0.34f}, {0.42f, 0.30f}};

// Categories count from 1, so whoever indexes an array with one subtracts 1; the arrays here hold
// four entries.
int CategoryOf(int levelId) { return ApplicationUtilSpell::GetCategory(levelId); }

}  // namespace

void MainLevelUI::OnStart() {
    pageView->OnPageChanged = [this](int page) { pageChanged(page); };
    pageView->BindingData();
    studyLevel = ProgressService::getInstance().StudyingLevel();
    LevelTagsInit();
    CategoryMenuInit();
    LevelTitleInit();
    if (!audioSourceBg->IsPlaying()) PlayBgAudio();
    // PlayBgAudio reads the setting again on each call, so this one listener serves for switching
    // the music on as well as off.
    Messenger::AddListener(MsgConstSpell::PlayBgAudioChange, this, &MainLevelUI::PlayBgAudio);
    auto* host = GameManagerSpell::Instance();
    auto* downloads = host ? static_cast<DownloadLevelBehaviour*>(host->GetDownloadLevelBehaviour()) : nullptr;
    if (downloads) downloads->BackgroundDownloadRes(true);
    FetchPictures();
}

void MainLevelUI::FetchPictures() {
    auto level = LevelListService::getInstance().GetInfo(studyLevel);
    if (!level) return;
    // Only the download matters here, so the finished sprite is dropped.
    for (auto* url : {&level->PreviewImage1, &level->PreviewImage2, &level->PreviewImage3, &level->PinyinImage})
        if (!url->empty()) Start(AsyncImageBehaviourSpell::GetInstance()->SetImageBlock(*url, [](Shared<Sprite>) {}));
}

void MainLevelUI::refreshUI() {
    // Runs up to the old studyLevel, so it has to come before the new one is read: these are the
    // titles that LevelTitleInit lit last time.
    for (int level = 1; level <= studyLevel; ++level) {
        auto* title = Title(level);
        if (!title) continue;
        // This child is the star badge from ShowLevelStar; left in place, it would share the title
        // with a second one.
        if (title->ChildCount() > 0) Destroy(title->Child(0));
        // The new studyLevel may be lower, and LevelTitleInit only lights titles, so the others
        // are darkened here; the first keeps its picture.
        if (level > 1) title->Need<engine::Image>()->sprite = Load<Sprite>("Sprites/Main/main_level_title_off");
    }
    studyLevel = ProgressService::getInstance().StudyingLevel();
    LevelTagsInit();
    CategoryMenuInit();
    LevelTitleInit();
}

// ---------- Pages

void MainLevelUI::onClickCategory(int category) {
    SetCategory(category);
    pageView->pageTo(category - 1);
}

void MainLevelUI::pageChanged(int index) {
    SetCategory(index + 1);
    if (!isInit) audioSourceEffect->Play(Load<AudioClip>("Audios/main/main_category" + std::to_string(categoryId)));
    PlayBgAudio();
}

void MainLevelUI::SetCategory(int category) {
    categoryId = category;
    Preferences::SetInt("maincurrpage", category - 1);  // tells the background figures which page is active
    for (auto* anim : {&mainAnim1, &mainAnim2, &mainAnim3, &mainAnim4})
        if (*anim) (*anim)->curCategory = category;
    int number = 0;
    for (auto* mark : {&categoryOn1, &categoryOn2, &categoryOn3, &categoryOn4}) (*mark)->SetActive(++number == category);
}

void MainLevelUI::PlayBgAudio() {
    if (Preferences::GetInt(AppConstSpell::UserDefault_SettingPlayBgAudio, 1) == 0) return StopBgAudio();
    auto tune = Load<AudioClip>("Audios/main/main_category" + std::to_string(categoryId) + "_bg");
    // Leaves the tune alone if it is already playing, so repeated calls don't start it over.
    if (!audioSourceBg->IsPlaying() || audioSourceBg->clip != tune) audioSourceBg->Play(tune);
}

// Shows the page of the child's next level. After playing a level, the child sees that one again instead or, if it has won the
// cup, the one after it. Unless a guide is due, the screen of that level opens, too.
void MainLevelUI::CategoryMenuInit() {
    int target = studyLevel;
    // Taking the value and clearing it makes the return count once; a later refreshUI won't open
    // that screen again.
    int left = std::exchange(ApplicationUtilSpell::quitForLevelId, 0);
    if (ApplicationUtilSpell::quitType == QuitTypeSpell::Main && left >= 1) {
        target = std::min(left, kLevels);
        // A left of 21 lies past the last level: target becomes 20, so that page is shown, but no
        // screen opens.
        if (left <= kLevels && !GuideUI::IsDue()) ShowLevelUI(left);
    }
    isInit = true;
    onClickCategory(CategoryOf(target));
    isInit = false;
}

// ---------- Levels

void MainLevelUI::OnClickLevel(int levelId) {
    audioSourceEffect->Play(Load<AudioClip>("Audios/main/main_level" + std::to_string(levelId)));
    ShowLevelUI(levelId);
}

LevelSceneUI* MainLevelUI::ShowLevelUI(int levelId) {
    auto* screen = Spawn("Prefabs/Main/LevelSceneUI", Find("CanvasPopup"))->Need<LevelSceneUI>();
    screen->SetBinding(levelId);
    return screen;
}

SceneObject* MainLevelUI::LevelObject(int levelId) const {
    const Ref<SceneObject>* panels[] = {&PanelCategory1, &PanelCategory2, &PanelCategory3, &PanelCategory4};
    return (*panels[CategoryOf(levelId) - 1])->Find("Level" + std::to_string(levelId));
}
SceneObject* MainLevelUI::Title(int levelId) const {
    auto* level = LevelObject(levelId);
    return level ? level->Find("leveltitle") : nullptr;
}

void MainLevelUI::LevelTagsInit() {
    // kMarkers has one entry per level; outside 1 to 20 the marker stays where it is.
    if (studyLevel < 1 || studyLevel > kLevels) return;
    if (auto* level = LevelObject(studyLevel)) levelTags->SetParent(level, false);
    auto place = kMarkers[studyLevel - 1];
    // For level 1 this is kMarkers[0], so y is 0.3 on phones and 0.3 + 0.2 = 0.5 on tablets,
    // measured from the level's object.
    levelTags->SetLocalPosition({place.x, place.y + (ApplicationUtilSpell::IsPad() ? kHigherOnTablets : 0), 0});
}

void MainLevelUI::LevelTitleInit() {
    for (int level = 1; level <= studyLevel; ++level) {
        auto* title = Title(level);
        if (!title) continue;
        ShowLevelStar(*title, level);

        title->Need<engine::Image>()->sprite = Load<Sprite>("Sprites/Main/main_level_title_on");
    }
}

void MainLevelUI::ShowLevelStar(SceneObject& title, int levelId) {
    auto progress = ProgressService::getInstance().GetProgress(levelId);
    if (!progress || progress->Star < 1) return;
    auto* badge = Spawn("Prefabs/Main/stars", &title);
    badge->SetLocalPosition(kStars[CategoryOf(levelId) - 1]);
    auto off = Load<Sprite>("Sprites/Star/mainstar1");
    // With 1 star both star3 and star2 are switched off, with 2 only star3, with 3 neither;
    // without a star there is no badge at all.
    if (progress->Star <= 2) badge->Need<engine::Image>("star3")->sprite = off;
    if (progress->Star < 2) badge->Need<engine::Image>("star2")->sprite = off;
}
