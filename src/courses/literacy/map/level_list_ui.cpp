/*
 * Builds one page of the map and keeps only the items near the view switched on. OnWake starts
 * RquestList, which calls BindingList once, either with the stored list or after the network has
 * answered. BindingList fills `items` with an item or a null for each position and sets
 * needsPlace. Until then OnLateFrame does nothing; the next late frame scrolls to the child's
 * level, and from then on each one compares the items with the viewport and loads a character's
 * picture when its lantern comes near.
 */
#include "courses/literacy/map/level_list_ui.h"

#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/native_host.h"
#include "content/level_catalogues.h"
#include "courses/literacy/map/main_ui.h"
#include "courses/literacy/map/map_pages.h"
#include "engine/gfx/glyph_picture.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"
#include "shell/game_manager.h"
#include "ui/views/view_helpers.h"

SC_CLASS(MLevelListUI, Component, levelObj, vomObj, studyLevel, pages)
SC_ORDER(MLevelListUI, 10)  // after the view has scrolled

namespace {

constexpr const char* kCharacters = "Sprites/ChineseNew/1200/";
constexpr float kTestIsHigher = 96;  // tests hang between the lanterns

// Both kinds share the pictures of a skipped level. The bottom of a learned one is a separate
// argument because tests reuse their "current" picture there, while study levels have one of their
// own.
MLevelItem::Sprites LoadSprites(const std::string& kind, const std::string& learnedBottom) {
    auto sprite = [](const std::string& name) { return Load<Sprite>("Sprites/Main1/levelstate/" + name); };
    return {.NormalTop = sprite(kind + "_normal_top"),
            .NormalBottom = sprite(kind + "_normal_bottom"),
            .CurrentBottom = sprite(kind + "_current_bottom"),
            .LearnedTop = sprite(kind + "_learned_top"),
            .LearnedBottom = sprite(learnedBottom),
            .SkippedTop = sprite("s_learned_top"),
            .SkippedBottom = sprite("skipped_bottom"),
            .LightBg = sprite(kind + "_light_bg")};
}

// The index counts within the page: with 100 items a page, serial number 203 on page 2 has index
// 3. A test starts from the position of its own serial number and is moved half a step along and
// raised.
Vec3 PositionOf(bool isPad, int page, int levelId) {
    int index = MapPages::SerialNumber(levelId) - page * MapPages::kItems;
    Vec3 place = ItemListData::Position(isPad, page, index);
    if (LevelListInfoService::IsExam(levelId)) place = place + Vec3{ItemListData::kStep / 2, kTestIsHigher, 0};
    return place;
}

}  // namespace

void MLevelListUI::OnWake() { Start(RquestList()); }

// A stored list is shown at once and refreshed for the next page; without one, the road waits for the network. The tablets of
// one maker have a list of their own, which is requested every time.
Task<> MLevelListUI::RquestList() {
    constexpr double kUntilNextTry = 5;
    auto& levels = LevelListInfoService::getInstance();
    bool mustAsk = ToText(CallHost("GetUmConfigTag")) == "Corvent";
    // Fixed before the request, because it decides between the two calls of BindingList: running
    // both would append the page's items twice.
    bool hasList = !levels.GetList().empty() && !mustAsk;
    // The loop below tries again only while there is no list at all. If a refresh fails but a list
    // is stored, the loop ends and the stored one serves, and is bound afterwards if it was not
    // shown yet.
    if (hasList) BindingList();
    while (!co_await levels.Refresh(Stamp::Scene, "v1/scene-new/list", mustAsk) && levels.GetList().empty()) co_await Seconds(kUntilNextTry);
    GameManager::Instance()->HideLoading();
    if (!hasList) BindingList();
    (void)co_await LevelResService::getInstance().RequestResList();
}


// Places the levels by id, so a gap in the catalogue leaves a null and the others keep their
// positions. Levels of other pages, ids beyond the last level and entries whose type disagrees
// with their id are dropped.
MLevelListUI::Levels MLevelListUI::LevelsOfPage() const {
    Levels levels(LevelListInfoService::kLevelsOfPage);
    for (auto& level : LevelListInfoService::getInstance().GetList()) {
        int id = level->LevelId;
        bool isGood = id <= LevelListInfoService::kLevels && MapPages::Has(pages, id) &&
                      LevelListInfoService::IsExam(id) == (level->LevelType == LevelType::Exam);
        if (!isGood) continue;
        auto& place = levels[size_t(id - MapPages::First(pages))];
        // Of two entries with the same id, the first wins.
        if (!place) place = level;
    }
    return levels;
}

void MLevelListUI::BindingList() {
    // LevelsOfPage and ItemOf calculate with this page number, so it has to be set first.
    if (auto* map = FindComponent<MainUi>()) pages = map->pages;
    auto& progress = StudyProgressService::getInstance();
    studyLevel = progress.StudyingLevel();
    std::vector<bool> isLearned(LevelListInfoService::kLevels + 1);
    for (auto& record : progress.GetList()) isLearned[size_t(record->LevelId)] = record->Game == 1;
    auto& skipped = ChineseSkipService::getInstance();

    bool isPad = ApplicationUtil::IsDeviceForPad();
    auto original = Load<Template>(isPad ? "Prefabs/Main1/LevelItemPad" : "Prefabs/Main1/LevelItem");
    auto test = Load<Template>("Prefabs/Main1/TestItem");
    const auto studySprites = LoadSprites("s", "s_learned_bottom"), testSprites = LoadSprites("st", "st_current_bottom");
    for (auto& level : LevelsOfPage()) {
        if (!level) {
            // The null keeps the index in `items` equal to the position that ItemOf calculates.
            items.push_back(nullptr);
            continue;
        }
        bool isExam = level->LevelType == LevelType::Exam;
        auto* object = (isExam ? test : original)->Spawn(levelObj);
        auto* item = object->Need<MLevelItem>();
        item->pages = pages;
        item->LevelId = level->LevelId;
        item->WordId = level->wordId;
        item->SerialNumber = MapPages::SerialNumber(level->LevelId);
        object->name = (isExam ? "test" : "level") + std::to_string(isExam ? level->LevelId / LevelListInfoService::kLevelsOfBlock : item->SerialNumber + 1);
        object->SetLocalPosition(PositionOf(isPad, pages, level->LevelId));
        int word = DataConverter::ToInt(level->wordId, 0);
        item->InitInfo(level, {level->LevelId == studyLevel, isLearned[size_t(level->LevelId)], word > 0 && skipped.Has(word)},
                       isExam ? testSprites : studySprites);
        items.push_back(item);
    }
    needsPlace = true;
}

MLevelItem* MLevelListUI::ItemOf(int levelId) const {
    // For an id before this page the subtraction wraps to a huge number, but Has then rejects it.
    // Before BindingList has run, the size check gives null.
    size_t place = size_t(levelId - MapPages::First(pages));
    return MapPages::Has(pages, levelId) && place < items.size() ? items[place].Get() : nullptr;
}

// ---------- What is in sight

void MLevelListUI::OnLateFrame() {
    if (items.empty()) return;
    bool opens = std::exchange(needsPlace, false);
    if (opens) ShowWhereTheChildIs();
    HideWhatIsFar(opens);
}

// Scrolls to the level that was just played, or else to the one that is next. If that is on another page, scrolls to the end of
// this page that is closer to it.
void MLevelListUI::ShowWhereTheChildIs() {
    int played = ApplicationUtil::tempLevelId;
    auto* studied = ItemOf(studyLevel);
    if (studied && (played < 1 || MapPages::Of(played) == pages)) studied->SetVomPosition(vomObj);
    int wanted = played > 0 ? played : studyLevel;
    auto* item = ItemOf(std::clamp(wanted, MapPages::First(pages), std::min(MapPages::Last(pages) - 1, LevelListInfoService::kLevels)));
    if (auto* view = object->GetInParents<ScrollViewNevigation>(); view && item) view->Nevigate(item->object, 0);
}

void MLevelListUI::HideWhatIsFar(bool opens) {
    auto* view = object->GetInParents<ScrollView>();
    if (!view) return;
    constexpr float kMargin = 2 * ItemListData::kStep;
    auto corners = view->viewport->WorldCorners();
    auto seen = Bounds(corners);
    // The corners are converted into the space of levelObj, because the items' local positions are
    // measured there. The margin of two steps on each side switches items on before they reach the
    // viewport.
    float left = levelObj->ToLocal(seen.Min()).x - kMargin, right = levelObj->ToLocal(seen.Max()).x + kMargin;
    for (auto& item : items) {
        if (!item) continue;
        float x = item->object->LocalPosition().x;
        bool isNear = x > left && x < right;
        // Only a change causes work: a picture is requested when an item turns active, and again
        // each time it returns from far away.
        if (isNear == item->object->IsActive()) continue;
        item->object->SetActive(isNear);
        if (isNear && !LevelListInfoService::IsExam(item->LevelId)) Start(ShowCharacter(item, opens));
    }
}

// Levels that scroll into sight get their pictures in the background, before they are visible. Those in sight when the page
// opens would hang there empty, so they load at once.
Task<> MLevelListUI::ShowCharacter(Ref<MLevelItem> item, bool atOnce) {
    auto* character = ChineseDictionaryService::getInstance().GetChineseByLevelId(item->LevelId);
    if (!character) co_return;
    auto path = kCharacters + character->word;
    auto picture = atOnce ? Load<Sprite>(path) : co_await LoadCharacter(path);
    // The item may have been destroyed while its picture was loading.
    if (item) item->ShowCharacter(picture);
}
