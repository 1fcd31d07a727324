/*
 * Fills the tabs from the stored categories and builds a new grid of `MathLevelItem` tiles for
 * each chosen tab. Opening the dialog refreshes the categories and the level list in turn, then
 * names the tabs and selects the first. The tabs' widgets serve as the source for the marker,
 * which copies its title and icon from them, so they must be filled before a selection.
 */
#include "courses/math/map/math_classify_dialog.h"

#include "courses/math/map/math_level_item.h"
#include "engine/scene/template.h"

SC_CLASS(MathClassifyDialog, Component, tag1, tag2, tag3, tag4, text1, text2, text3, text4, imgClassificationSelect, textSelect, scrollContent, OnTagClick)

namespace {

constexpr int kColumns = 3, kTabs = 4;
constexpr float kLeft = 10, kWide = 184, kStep = 238, kHigh = 132, kRow = 186, kContentWidth = 680;

}  // namespace

void MathClassifyDialog::OnStart() {
    if (auto* speaker = Find("AudioDub")) audioDub = speaker->Get<AudioSource>();
    Start(FetchLists());
}

// If nothing newer can be downloaded, the stored lists are shown.
Task<> MathClassifyDialog::FetchLists() {
    auto& categories = LevelCategoryService::getInstance();
    (void)co_await categories.Refresh(Stamp::SceneCategory, "v1/scene/category");
    (void)co_await MathLevelListInfoService::getInstance().Refresh(Stamp::Scene, "v1/scene/list");
    // Without any category the tabs keep the look of their template and no grid is built.
    if (!categories.GetList().empty()) InitCategoryName();
}

void MathClassifyDialog::InitCategoryName() {
    Ref<Text> titles[kTabs] = {text1, text2, text3, text4};
    Ref<SceneObject> tabs[kTabs] = {tag1, tag2, tag3, tag4};
    size_t tab = 0;
    for (auto& category : LevelCategoryService::getInstance().GetList()) {
        // There are only four tabs; further categories are left out.
        if (tab == kTabs) break;
        tabs[tab]->Need<Image>("Icon")->sprite = MathLevelItem::PictureOfTheme(category->categoryId);
        titles[tab++]->text = category->name;
    }
    ClassificationSelectMove(0);
}

void MathClassifyDialog::OnTagClick(int tag_id) {
    if (tag_id == -1) return Destroy(object);
    // Tags count from 1, indices from 0; other numbers are ignored, which keeps the array accesses
    // below in range.
    if (tag_id >= 1 && tag_id <= kTabs) ClassificationSelectMove(tag_id - 1);
}

void MathClassifyDialog::ClassificationSelectMove(int index) {
    Ref<SceneObject> tabs[kTabs] = {tag1, tag2, tag3, tag4};
    Ref<Text> titles[kTabs] = {text1, text2, text3, text4};
    auto place = imgClassificationSelect->LocalPosition();
    // Only x follows the tab, so the marker keeps its own height and depth.
    imgClassificationSelect->SetLocalPosition({tabs[index]->LocalPosition().x, place.y, place.z});
    textSelect->text = titles[index]->text;
    imgClassificationSelect->Need<Image>("Icon")->sprite = tabs[index]->Need<Image>("Icon")->sprite;

    // Destroying a tile also detaches it from a download in progress, see
    // `MathLevelItem::OnDestroy`.
    for (auto* old : scrollContent->Children()) Destroy(old);
    auto& categories = LevelCategoryService::getInstance().GetList();
    // With three categories, the fourth tab (index 3) ends here with an empty grid.
    if (index >= int(categories.size())) return;
    int count = 0;
    for (auto& level : MathLevelListInfoService::getInstance().GetListInfo(categories[size_t(index)]->categoryId)) {
        auto* object = Spawn("MathPrefabs/Level/MathClassifyLevelItem", scrollContent);
        object->name = "classifyLevelItem" + std::to_string(level->LevelId);
        // The fifth tile has count 4, hence column 1 and row 1: 10 + 238 = 248 from the left, 186
        // from the top.
        object->SetInset(Edge::Left, kLeft + kStep * float(count % kColumns), kWide);
        object->SetInset(Edge::Top, kRow * float(count / kColumns), kHigh);
        auto* item = object->Need<MathLevelItem>();
        // Set before the two calls below, which choose picture and state by these fields.
        // `StudyLevel` stays 0, so no tile is marked as the next level.
        item->LevelId = level->LevelId;
        item->IsClassify = item->FreeStudy = true;
        item->audioDub = audioDub;
        item->InitInfo(count++, level);
        item->UpdateBtnStatus();
    }
    // Rounds up to whole rows: 7 levels need (7 + 2) / 3 = 3 rows, a height of 558.
    scrollContent->SetSizeOffset({kContentWidth, kRow * float((count + kColumns - 1) / kColumns)});
}
