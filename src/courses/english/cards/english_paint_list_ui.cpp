/*
 * Fills the word-card screen in three fetches, each made only if the one before left a list:
 * categories, cards, then the pack catalogue. The categories become a column of menu entries, and
 * the cards of the chosen category a grid. `selectCategoryId` links the two: a tap in the column
 * changes it, stores it as a preference and rebuilds the grid. Once a card's pack is ready, `Open`
 * puts its number in the static `LevelId`, from which the scene helper derives the paths for
 * loading and restarting.
 */
#include "courses/english/cards/english_paint_list_ui.h"

#include "base/json_data_converter.h"
#include "content/async_image.h"
#include "content/module_catalogues.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "hotfix/hot_patch_ctrl.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"

SC_RECORD(EngLishPaintCategoryInfo, CategoryName, ActiveImage, InActiveImage, Audio, ItemId)
SC_RECORD(EnglishPaintInfo, PaintName, CategoryId, Image, ItemId)
SC_CLASS(EnglishPaintListMenu, Component, imgMenu, chosen, Select, ClickMenu)
SC_CLASS(EnglishPaintListUI, CardList, scrollMenuContent, audioDub, ActionClickMenu)
SC_STATIC(EnglishPaintSceneHelper, LevelId, LoadScene, GoLoading, ActionBack, ActionReset, Complete)

void EngLishPaintCategoryInfo::JsonMap(const Json& reply) {
    // The values are assigned by position, so their order must match the order of the fields in
    // the struct.
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {text("name"), text("active_image"), text("inactive_image"), text("audio"), JsonDataConverter::GetInt(reply, "category_id", 0)};
}
void EnglishPaintInfo::JsonMap(const Json& reply) {
    // Here `draw_id` becomes `ItemId`, while `category_id` is what `BuildGrid` filters by.
    auto number = [&](const char* key) { return JsonDataConverter::GetInt(reply, key, 0); };
    *this = {JsonDataConverter::GetString(reply, "name"), number("category_id"), JsonDataConverter::GetString(reply, "image"), number("draw_id")};
}

namespace {

constexpr char CurCategory[] = "kUserDefault_CurCategory", kScene[] = "scene_1";
constexpr Vec2 kMenu{184, 117}, kCard{212, 265};
constexpr float kMenuTop = 10, kMenuStep = 137, kLaterRows = 16, kColumnStep = 228, kRowStep = 285, kGridWidth = 700;
constexpr int kColumns = 3;

EnglishPaintResService& Packs() { return EnglishPaintResService::getInstance(); }
std::string BundleOf(int cardId, const std::string& name) { return Packs().GetAssetBundleFilePath(cardId, name); }

Result<PackNeeds> NeedsOf(int cardId) {
    auto pack = Packs().GetPack(cardId);
    if (!pack) return Failure{"未获取到资源信息"};
    // The one pack appears twice: as what the card needs, and as the owner of the file listed with
    // it.
    return PackNeeds{{pack}, {{pack, BundleOf(cardId, "levelresources"), "识字魔卡资源"}}};
}

// With no page template, `BuildGrid` has to place each card itself. `home` and `visited` keep
// their defaults.
const CardListRow kPaintings{{NeedsOf, [] {}, [](int change) { return Packs().SetDownloadCount(change); }, false},
                             PacksOf<EnglishPaintResService>("正在获取识字魔卡资源信息", "获取识字魔卡资源信息失败"),
                             "EnglishPrefabs/EnglishPaintList/EnglishPaintListItem", nullptr,
                             [](int card) { EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::WordCard, card); },
                             "UserDefaultKey_FirstPaintListUI", "English/Paint/Tip"};

}  // namespace

// ---------- Categories

void EnglishPaintListMenu::Select(int selectId) {
    // `BuildColumn` sets `categoryInfo` before it calls this; an entry without one has no id to
    // compare and no images to show.
    if (!categoryInfo) return;
    bool isChosen = selectId == categoryInfo->ItemId;
    chosen->SetActive(isChosen);
    AsyncImageBehaviour::Instance()->SetImage(isChosen ? categoryInfo->ActiveImage : categoryInfo->InActiveImage, imgMenu);
}
void EnglishPaintListMenu::ClickMenu() {
    if (categoryInfo) actionClick(categoryInfo->ItemId);
}

// `CardList` keeps a reference to the row, not a copy, so the row must outlive the screen.
// `kPaintings` has static lifetime.
EnglishPaintListUI::EnglishPaintListUI() : CardList(kPaintings) {}

Task<> EnglishPaintListUI::Show() {
    // On the first visit the row's tip is spoken instead of this greeting.
    if (!IsFirstVisit()) AudioHelper::PlayAudio(audioPlayer, "English/Paint/In");
    auto& categories = PaintCategoryService::getInstance();
    auto& paintings = PaintListService::getInstance();
    bool hasAll = co_await FetchList("正在获取识字魔卡分类信息", "获取识字魔卡分类信息失败", categories.Refresh(Stamp::PaintCategory, "v1/draw/category"),
                                     [&] { return !categories.GetList().empty(); });
    // Built before the cards are fetched, so the column appears even if a later fetch yields
    // nothing. It needs at least one category, because it may fall back on the first.
    if (hasAll) BuildColumn();
    hasAll = hasAll && co_await FetchList("正在获取识字魔卡信息", "获取获取识字魔卡信息失败", paintings.Refresh(Stamp::PaintList, "v1/draw/list"),
                                          [&] { return !paintings.GetList().empty(); });
    if (hasAll && co_await FetchPacks()) BuildGrid();
}

void EnglishPaintListUI::BuildColumn() {
    auto& categories = PaintCategoryService::getInstance();
    selectCategoryId = Preferences::GetInt(CurCategory);
    if (!categories.GetInfo(selectCategoryId)) selectCategoryId = categories.GetList()[0]->ItemId;  // none chosen yet, or it has gone
    Preferences::SetInt(CurCategory, selectCategoryId);
    for (auto& category : categories.GetList()) {
        auto* entry = Spawn("EnglishPrefabs/EnglishPaintList/EnglishPaintListMenu", scrollMenuContent)->Need<EnglishPaintListMenu>();
        // The size before `push_back` is this entry's index: the third is "MenuItem2", and its top
        // lies at 10 + 137 * 2 = 284.
        entry->object->name = "MenuItem" + std::to_string(menuList.size());
        entry->object->SetInset(Edge::Left, 0, kMenu.x);
        entry->object->SetInset(Edge::Top, kMenuTop + kMenuStep * float(menuList.size()), kMenu.y);
        entry->categoryInfo = category;
        entry->actionClick = [this](int id) { ActionClickMenu(id); };
        entry->Select(selectCategoryId);
        menuList.push_back(entry);
    }
    // Five entries make the content 10 + 137 * 5 = 695 high.
    scrollMenuContent->SetSizeOffset({kMenu.x, kMenuTop + kMenuStep * float(menuList.size())});
}

void EnglishPaintListUI::ActionClickMenu(int selectId) {
    // The greeting and the category's name use different audio sources, so starting the name would
    // not by itself silence the greeting.
    audioPlayer->Stop();
    selectCategoryId = selectId;
    Preferences::SetInt(CurCategory, selectId);
    // Each entry compares the id with its own, which also clears the highlight of the previous
    // choice.
    for (auto& entry : menuList) entry->Select(selectId);
    if (auto category = PaintCategoryService::getInstance().GetInfo(selectId)) AudioHelper::PlayNetworkAudio(audioDub, category->Audio);
    // The column can be tapped while `Show` is still fetching. Without a pack catalogue no grid is
    // built here; `Show` builds it later and reads the category chosen by then.
    if (!Packs().GetList().empty()) BuildGrid();
}

// ---------- Cards

void EnglishPaintListUI::BuildGrid() {
    // The number of cards serves as the next grid position, so cards left from the previous
    // category would push the new ones down.
    ClearCards();
    for (auto& painting : PaintListService::getInstance().GetList()) {
        if (painting->CategoryId != selectCategoryId) continue;
        // Taken before `AddCard`. The fifth card has index 4, so row 1 and column 1: left 16 + 228
        // = 244, top 285. In row 0 the extra 16 is left out.
        int row = int(cards.size()) / kColumns, column = int(cards.size()) % kColumns;
        auto* card = AddCard(painting->ItemId, painting->PaintName, painting->Image);
        card->object->SetInset(Edge::Left, (row > 0 ? kLaterRows : 0) + kColumnStep * float(column), kCard.x);
        card->object->SetInset(Edge::Top, kRowStep * float(row), kCard.y);
    }
    // Rounds up: 7 cards give (7 + 2) / 3 = 3 rows and a height of 855; no cards give 0.
    int rows = (int(cards.size()) + kColumns - 1) / kColumns;
    scroll->content->SetSizeOffset({kGridWidth, kRowStep * float(rows)});
    scroll->SetVerticalPosition(1);
    CardsAreThere();
}

void EnglishPaintListUI::Open(int itemId) {
    // Must come before `LoadScene`, which builds both file paths from `LevelId`.
    EnglishPaintSceneHelper::LevelId = itemId;
    EnglishPaintSceneHelper::LoadScene(kScene, true);
}

void EnglishPaintSceneHelper::LoadScene(const std::string& sceneName, bool immediately) {
    // Bundles the paths with the ways back and queues them. Unless `immediately` is set, nothing
    // starts until `GoLoading` is called.
    auto way = Make<LoadHotPatchCtrl>();
    way->ModuleName = Packs().ModuleName();
    way->LevelId = LevelId;
    way->AssetPath = BundleOf(LevelId, "levelresources");
    way->ScenePath = BundleOf(LevelId, sceneName);
    way->SceneName = sceneName;
    way->ActionBack = &ActionBack;
    way->ActionReset = &ActionReset;
    way->LoadSceneType = LoadingType::Loading2;
    LoadingCtrl::getInstance().AddScene(way);
    if (immediately) GoLoading();
}
void EnglishPaintSceneHelper::GoLoading() { LoadingCtrl::getInstance().GoLoading(); }

void EnglishPaintSceneHelper::ActionBack() { LoadBackSceneCtrl::Return("EnglishPaintListScene", LoadingType::Loading2); }
void EnglishPaintSceneHelper::ActionReset() {
    // `LoadScene` adds a new entry, so the current one is removed first. `LevelId` is unchanged,
    // and the same card starts over.
    LoadingCtrl::getInstance().RemoveScene();
    LoadScene(kScene, true);
}
