/*
 * Leads from the categories to the films of one category and on to the player. OnWake starts
 * FetchLists, which ends in ShowCategories once there are categories; that chooses the first one,
 * and Choose fills the grid. Play swaps the list's canvas for the player's, and ClickClose undoes
 * these steps one at a time.
 */
#include "courses/math/videos/math_knowledge_behaviour.h"

#include "base/device_rules.h"
#include "courses/math/map/math_level_item.h"
#include "engine/gfx/camera.h"
#include "engine/ui/canvas.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"

SC_CLASS(MathKnowledgeBehaviour, Component, CanvasList, CanvasViedo, categoryContent, VideoContent, player, ClickClose)

namespace {

constexpr int kColumns = 4;
constexpr Vec2 kCategoryStep{0, -112}, kVideoStep{226, -190};

}  // namespace

void MathKnowledgeBehaviour::OnWake() {
    double aspect = CutAspect(Ref(Camera::Main())->Aspect());
    // Below 1.77 the match is 0.38, at exactly 1.77 it is 0.58, and wider screens keep the value
    // set in the scene.
    if (aspect <= 1.77) Ref(Canvas::Of(*object))->match = aspect < 1.77 ? 0.38f : 0.58f;
    CanvasViedo->SetActive(false);
    Start(FetchLists());
}

// Stored lists are shown at once, since the map takes care of refreshing them.
Task<> MathKnowledgeBehaviour::FetchLists() {
    auto& themes = MathKnowCategoryService::getInstance();
    auto& films = MathKnowVideoListService::getInstance();
    auto* host = GameManager::Instance();
    // If just one list is empty, both are fetched; Fetch returns at once for a list that is
    // already fresh.
    if (!themes.GetList().empty() && !films.GetList().empty()) co_return ShowCategories();
    host->ShowLoading("正在获取数据...");
    auto gotThemes = co_await themes.Fetch();
    auto gotFilms = co_await films.Fetch();
    host->HideLoading();
    // A failed download matters only if nothing is stored. Without categories there is nothing to
    // show, whereas without films the categories still appear over an empty grid.
    if (!gotThemes && themes.GetList().empty()) co_return host->ShowMsg(gotThemes.Error().message);
    if (!gotFilms && films.GetList().empty()) host->ShowMsg(gotFilms.Error().message);
    ShowCategories();
}

void MathKnowledgeBehaviour::ShowCategories() {
    auto& themes = MathKnowCategoryService::getInstance().GetList();
    // The step is negative because items run downwards, so it is negated for the height: 3
    // categories need 336.
    categoryContent->SetSizeOffset({categoryContent->SizeOffset().x, -kCategoryStep.y * float(themes.size())});
    categories = FillVideoItems(*categoryContent, "MathPrefabs/Video/KnowCategoryItem", int(themes.size()), [&](auto& item, int i) {
        item.object->SetAnchoredPosition(kCategoryStep * float(i));
        item.Show(i, themes[size_t(i)]->Name, "");
        item.icon->sprite = MathLevelItem::PictureOfTheme(themes[size_t(i)]->CategoryId);
        item.icon->SetEnabled(bool(item.icon->sprite));  // servers may have films about themes without a level
        item.ActionChoose = [this](int index) { Choose(index); };
    });
    // With an empty list, Choose returns without doing anything.
    Choose(0);
}

void MathKnowledgeBehaviour::Choose(int index) {
    auto& themes = MathKnowCategoryService::getInstance().GetList();
    if (index < 0 || index >= int(themes.size())) return;
    SelectVideoItem(categories, index);
    categoryTitle = themes[size_t(index)]->Name;
    // Play hands this same vector to the player, so the index of a tapped item is valid there too.
    videos = MathKnowVideoListService::getInstance().KnowVideoListForCategory(themes[size_t(index)]->CategoryId);
    // Rounds up, so that a last row that is partly filled counts: 9 films give 12 / 4 = 3 rows and
    // a height of 570.
    int rows = (int(videos.size()) + kColumns - 1) / kColumns;
    VideoContent->SetSizeOffset({VideoContent->SizeOffset().x, -kVideoStep.y * float(rows)});
    // Back to the top, since the previous category may have been scrolled down.
    VideoContent->SetAnchoredPosition({VideoContent->AnchoredPosition().x, 0});
    FillVideoItems(*VideoContent, "MathPrefabs/Video/KnowVideoItem", int(videos.size()), [&](auto& item, int i) {
        // Fills row by row: film 5 is in column 1 of row 1, at (226, -190).
        item.object->SetAnchoredPosition({kVideoStep.x * float(i % kColumns), kVideoStep.y * float(i / kColumns)});
        item.Show(i, videos[size_t(i)].Name, videos[size_t(i)].Image);
        item.ActionChoose = [this](int film) { Play(film); };
    });
}

void MathKnowledgeBehaviour::Play(int index) {
    CanvasList->SetActive(false);
    CanvasViedo->SetActive(true);
    player->SetVideoData(videos, categoryTitle, index);
}

void MathKnowledgeBehaviour::ClickClose() {
    if (!CanvasViedo->IsActive()) return PackageSceneHelper::LoadScene("MathMainScene", true);
    if (player->isShowScreen) return player->ReturnScreen();
    // The film is closed before its canvas is hidden, and playIndex no longer points to a film.
    player->StopVideo();
    CanvasViedo->SetActive(false);
    CanvasList->SetActive(true);
}
