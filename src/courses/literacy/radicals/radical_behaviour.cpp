/*
 * Shows radicals and strokes as two grids, each loaded when its tab is first opened. Tapping a
 * radical prepares its pack, stores its id and opens the film; tapping a stroke prepares its
 * examples and unfolds a row of them below its cell. One row is shared by all strokes, so `opened`
 * says whose it is and `isWorking` lets only one change run at a time. Ids, ranks and the scroll
 * position are kept outside the screen, so that coming back from a film or a stroke can restore
 * the place.
 */
#include "courses/literacy/radicals/radical_behaviour.h"

#include "account/login_step.h"
#include "content/module_catalogues.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/radicals/player_radical_behaviour.h"
#include "courses/literacy/radicals/radical_packs.h"
#include "courses/literacy/radicals/radical_scene_helper.h"
#include "courses/literacy/radicals/stroke_lists.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/open_scene.h"
#include "shell/package_scene_helper.h"

SC_CLASS(RadicalBehaviour, Component, audioDub, panle, Scrollview1, ScrollviewBH, tab0, tab1, layout2, xiabiao, examples, OnClickBtns, OnClickBack)

namespace {

constexpr int kColumns = 5;
constexpr Vec2 kCell{179, 185};
constexpr float kRowOfExamples = 250, kMovement = 0.35f;
constexpr const char* kLights[] = {"noon", "morning"};
constexpr char kNothing[] = "获取汉字数据失败";

// Ranks start at 1: rank 5 is still in row 0, and rank 6 begins row 1.
int RowOf(const RadicalItem& item) { return (item.rank - 1) / kColumns; }
// Measured from the middle of the grid: rank 1 is at -358, rank 3 at 0 and rank 5 at 358.
float ColumnOf(const RadicalItem& item) { return (float((item.rank - 1) % kColumns) - float(kColumns - 1) / 2) * kCell.x; }
// Row 0 is at -92.5 and row 1 at -277.5.
float HeightOf(int row) { return -(float(row) + 0.5f) * kCell.y; }  // centre of the row, measured from the upper edge

int Number(const std::string& text) {
    int64_t number = 0;
    ParseNumber(text, number);
    return int(number);
}

// The address and the image reference are held by value because the download outlasts the call.
// The image is checked again after the wait, as its cell may be gone; on failure it stays as it
// was.
template <class List> Task<> ShowPicture(List& list, std::string url, Ref<Image> image) {
    if (url.empty() || !MakeFolders(list.GetThumbPath())) co_return;
    auto picture = co_await LoadPicture(url, list.GetThumbFilePath(url));
    if (!picture || !image) co_return;
    image->sprite = Make<Sprite>(picture);
    image->object->SetActive(true);
}

// Creates a cell for each entry of the list, in the same order.
template <class List, class Packs>
std::vector<Ref<RadicalItem>> Fill(RadicalBehaviour& screen, ScrollView& grid, List& list, std::string Sideinfo::*id, Packs& packs, std::function<void(RadicalItem&)> tapped) {
    std::vector<Ref<RadicalItem>> cells;
    for (auto& info : list.GetList()) {
        auto* cell = Spawn("Prefabs/ChineseRadical/Item", grid.content.Get())->template Need<RadicalItem>();
        cell->id = Number((*info).*id);
        // Ranks follow the order of the list and alone decide the position, so all later layout
        // can be worked out from them.
        cell->rank = int(cells.size()) + 1;
        cell->object->name = info->name;
        cell->object->SetAnchoredPosition({ColumnOf(*cell), HeightOf(RowOf(*cell))});
        cell->namestr->text = info->name;
        cell->actionClick = tapped;
        cell->UpdateBtnStatus(packs.GetResInfo(cell->id));
        screen.Start(ShowPicture(list, info->image, cell->Iron));
        cells.push_back(cell);
    }
    // Makes the content as high as its rows: 12 cells fill 3 rows, which is 555. An empty list has
    // no last cell to measure.
    if (!cells.empty()) grid.content->SetSizeOffset({grid.content->SizeOffset().x, float(RowOf(*cells.back()) + 1) * kCell.y});
    return cells;
}

}  // namespace

void RadicalBehaviour::OnStart() {
    layout2->SetActive(false);
    xiabiao->SetActive(false);
    RunInBackground(Ignore(ChineseDictionaryService::getInstance().UpdateChineseDatas()));
    StatsService::Instance().ModuleClick(StatsService::ModuleType::Radical);
    // Taking the flag clears it, so the next visit starts with the radicals again. `isBack` lives
    // on until NameStroke has let the greeting finish.
    isBack = std::exchange(LevelSceneHelper::ReturnFromStroke, false);
    if (isBack) {
        ShowTab(1);
        AudioHelper::PlayAudio(audioDub, "ChineseRadical/Strokes");
        Start(LoadStrokes(AppConst::ChineseitemId));  // which also says the stroke's name
        return;
    }
    // The flag is only read here; LoadRadicals still needs it to restore the scroll position and
    // clears it then.
    AudioHelper::PlayAudio(audioDub, PlayerRadicalBehaviour::ReturnFromeen ? "ChineseRadical/Side" : "ChineseRadical/WelcomeToStudy");
    ShowTab(0);
    Start(LoadRadicals());
}

void RadicalBehaviour::OnClickBack() { PackageSceneHelper::LoadMainScene(); }

// ---------- Tabs

void RadicalBehaviour::ShowTab(int index) {
    tab0->SetActive(index == 0);
    tab1->SetActive(index == 1);
    Scrollview1->object->SetActive(index == 0);
    ScrollviewBH->object->SetActive(index == 1);
    // The radicals get the noon light and the strokes the morning light.
    panle->SetTint(kLights[index]);
}

void RadicalBehaviour::OnClickBtns(int index) {
    // Other numbers would leave both tabs hidden and read beyond `kLights`.
    if (index != 0 && index != 1) return;
    ShowTab(index);
    AudioHelper::PlayAudio(audioDub, index == 0 ? "ChineseRadical/Side" : "ChineseRadical/Strokes");
    if (index == 0) Start(LoadRadicals());
    else Start(LoadStrokes(0));
}

// An old list is better than none: if the refresh fails, the stored one is shown.
Task<> RadicalBehaviour::LoadRadicals() {
    auto& list = RadicalService::getInstance();
    if (!radicals.empty()) co_return;
    // With a stored list there is something to show, so the loading message appears only when the
    // list is empty.
    bool mustWait = list.GetList().empty();
    if (mustWait) GameManager::Instance()->ShowLoading("正在获取偏旁资源信息");
    (void)co_await list.Refresh(Stamp::StrokeRedical, "v1/stroke/list");
    (void)co_await SideResService::getInstance().RequestResList();
    (void)co_await GenericResService::getInstance().RequestResList();
    // The results of the requests above are ignored, so a failed one still gets here and the
    // message can't stay open.
    if (mustWait) GameManager::Instance()->HideLoading();
    if (list.GetList().empty()) co_return GameManager::Instance()->ShowMsg(kNothing);
    // Checked again because a second tap on the tab may have started another load that filled the
    // grid during the waits. Without this, every cell would appear twice.
    if (!radicals.empty()) co_return;
    radicals = Fill(*this, *Scrollview1, list, &Sideinfo::radical_id, SideResService::getInstance(), [this](RadicalItem& item) { TapRadical(item); });
    // The position can only be set now, because Fill has just given the content its height.
    if (std::exchange(PlayerRadicalBehaviour::ReturnFromeen, false)) Scrollview1->SetVerticalPosition(AppConst::Chineseppy);
}

Task<> RadicalBehaviour::LoadStrokes(int openedBefore) {
    auto& list = StrokesService::getInstance();
    if (!strokes.empty()) co_return;
    (void)co_await list.Refresh(Stamp::StrokeCategory, "v1/stroke/category");
    (void)co_await ExamplePackageService::getInstance().RequestResList();
    (void)co_await ExampleService::getInstance().Refresh(Stamp::StrokeExample, "v1/stroke/example");
    if (list.GetList().empty()) co_return GameManager::Instance()->ShowMsg(kNothing);
    // As with the radicals, a parallel load may have finished first.
    if (!strokes.empty()) co_return;
    strokes = Fill(*this, *ScrollviewBH, list, &Strokesinfo::category_id, ExamplePackageService::getInstance(), [this](RadicalItem& item) { TapStroke(item); });
    // The row and its marker share the content with the new cells and go behind them in the order
    // of siblings, the marker last.
    layout2->SetAsLastSibling();
    xiabiao->SetAsLastSibling();
    // Coming back from a stroke opens its row by the same way as a tap, including the check of its
    // pack.
    for (auto& cell : strokes)
        if (cell->id == openedBefore) TapStroke(*cell);
}

// ---------- Radicals

void RadicalBehaviour::TapRadical(RadicalItem& item) {
    // Taps are ignored while this cell prepares its film or another film is already opening.
    if (item.IsPreparing() || isOpening) return;
    AppConst::Chineseppy = Scrollview1->VerticalPosition();
    // Only the id is captured, so the callback doesn't depend on the cell.
    item.Prepare(kRadicalFilms, [this, id = item.id] { Start(OpenRadical(id)); });
}

// The radical is named before its film opens.
Task<> RadicalBehaviour::OpenRadical(int id) {
    // Two cells can be preparing at once; the first to finish wins. The flag stays set because the
    // screen is about to be left.
    if (std::exchange(isOpening, true)) co_return;
    // Must be set before the scene changes: the film screen credits its coins to this id.
    RadicalSceneHelper::ItemId = id;
    // Started without waiting, so the scene opens after one second however long the recording is.
    Start(AudioHelper::PlayDownloadAudio(audioDub, RadicalSceneHelper::GetConfigPath() + "side.mp3"));
    co_await Seconds(1);
    OpenScene("PlayerChineseRadical");
}

// ---------- Strokes

void RadicalBehaviour::TapStroke(RadicalItem& item) {
    // Unlike with radicals, a second tap during the preparation stops it.
    if (item.IsPreparing()) return item.Stop();
    if (!isWorking) return;
    // Stored before the pack is checked; OnStart passes this id to LoadStrokes to reopen the row.
    AppConst::ChineseitemId = item.id;
    AppConst::Chineserank = item.rank;
    if (!ExamplePackageService::getInstance().GetResInfo(item.id)) return AskForPacks();
    item.Prepare(kStrokeExamples, [this, item = Ref(&item)] { Start(OpenExamples(item)); });
}

void RadicalBehaviour::AskForPacks() {
    // Agreeing only fetches the list again; the stroke has to be tapped once more.
    OfferToAskAgain("未获取到资源信息", [] { RunInBackground(Ignore(ExamplePackageService::getInstance().RequestResList(true))); });
}

// A second tap on the same stroke closes its row.
Task<> RadicalBehaviour::OpenExamples(Ref<RadicalItem> item) {
    // With rank 2 open, a tap on rank 4 keeps the row, changes its pictures and slides the marker
    // from -179 to 179. A tap on rank 7 closes the row and opens it below row 1. A tap on rank 2
    // only closes it. Taps that arrive during the movement are dropped.
    if (!std::exchange(isWorking, false)) co_return;
    auto before = std::exchange(opened, nullptr);
    bool isSameRow = before && RowOf(*before) == RowOf(*item);
    if (before && (before == item || !isSameRow)) co_await CloseRow();
    if (before != item && FillRow(*item)) {
        // Set before OpenRow and NameStroke, which both read it.
        opened = item;
        Start(NameStroke(item));
        if (isSameRow) co_await Tween::MoveLocalX(xiabiao, ColumnOf(*item), kMovement);
        else co_await OpenRow(RowOf(*item));
    } else if (isSameRow && before != item) {
        // The new stroke has no characters, but the row of its neighbour is still open. For a
        // stroke in another row, it was closed above.
        co_await CloseRow();
    }
    isWorking = true;
}

Task<> RadicalBehaviour::NameStroke(Ref<RadicalItem> item) {
    // Only the first stroke after coming back waits for the tab's greeting; later ones speak at
    // once.
    bool isGreeted = std::exchange(isBack, false);
    while (isGreeted && audioDub->IsPlaying()) co_await NextFrame();
    // During the wait the child may have chosen another stroke or changed the tab, and then the
    // name would no longer fit.
    if (opened != item || !ScrollviewBH->object->IsActive()) co_return;
    co_await AudioHelper::PlayDownloadAudio(audioDub, ExamplePackageService::getInstance().GetItemPath(item->id) + "strokes.mp3");
}

// Fills the row with the characters of a stroke, which pop in one after another. Returns false if it has none.
bool RadicalBehaviour::FillRow(const RadicalItem& item) {
    std::vector<std::string> pictures;
    auto& list = ExampleService::getInstance();
    for (auto& info : list.GetList())
        if (Number(info->category_id) == item.id) pictures = info->images1;
    while (examples->ChildCount() < int(pictures.size())) Spawn("Prefabs/ChineseRadical/Example", examples.Get());
    // Example objects are reused and never removed: with six of them and four pictures, the last
    // two are hidden.
    for (int i = 0; i < examples->ChildCount(); ++i) {
        auto* example = examples->Child(i)->Need<ExampleItem>();
        example->object->name = "example" + std::to_string(i + 1);
        example->object->SetActive(i < int(pictures.size()));
        if (i >= int(pictures.size())) continue;
        example->ids = item.id;
        example->rank = i;
        // Hides the previous stroke's picture until ShowPicture has the new one.
        example->Iron->object->SetActive(false);
        Start(ShowPicture(list, pictures[size_t(i)], example->Iron));
        // The animation ends at the current scale, so it is set to full size first, in case an
        // earlier one was interrupted.
        example->object->SetLocalScale({1, 1, 1});
        // All begin together but take 0.35, 0.47, 0.59 seconds and so on, so they reach full size
        // in turn.
        Tween::ScaleFrom(example->object, {0.3f, 0.3f, 1}, kMovement + 0.12f * float(i));
    }
    return !pictures.empty();
}

Task<> RadicalBehaviour::OpenRow(int row) {
    // The lower edge of the row: -185 for row 0, which puts the examples at -199.
    float top = -float(row + 1) * kCell.y;
    layout2->SetAnchoredPosition({0, top - 14});
    xiabiao->SetAnchoredPosition({ColumnOf(*opened), top - 14});
    layout2->SetActive(true);
    xiabiao->SetActive(true);
    // Must come before ScrollTo, which needs the content's new height.
    MakeRoom(row);
    ScrollTo(row);
    // CloseRow leaves the row almost flat, so its full size is restored as the target of the
    // animation.
    layout2->SetLocalScale({1, 1, 1});
    co_await Tween::ScaleFrom(layout2, {1, 0.01f, 1}, kMovement);
}

Task<> RadicalBehaviour::CloseRow() {
    xiabiao->SetActive(false);
    MakeRoom(-1);
    // The cells move back while the row folds up; it is hidden only afterwards, so that the
    // folding can be seen.
    co_await Tween::ScaleTo(layout2, Vec3(1, 0.01f, 1), kMovement);
    layout2->SetActive(false);
}

// Moves the cells below the open row down to make room; a negative row moves all of them back.
void RadicalBehaviour::MakeRoom(int row) {
    for (auto& cell : strokes) {
        bool isBelow = row >= 0 && RowOf(*cell) > row;
        // Targets come from the ranks, not from where the cells are now, so repeated calls don't
        // add up. With row 0 open, a cell of row 1 goes from -277.5 to -527.5.
        Tween::MoveLocalY(cell->object, HeightOf(RowOf(*cell)) - (isBelow ? kRowOfExamples : 0), kMovement);
    }
    float rows = float(RowOf(*strokes.back()) + 1) * kCell.y;
    auto& content = *ScrollviewBH->content;
    // The height changes at once, not gradually. `strokes` must not be empty here, which holds
    // because only a tapped stroke leads to this method.
    content.SetSizeOffset({content.SizeOffset().x, rows + (row >= 0 ? kRowOfExamples : 0)});
}

void RadicalBehaviour::ScrollTo(int row) {
    float hidden = ScrollviewBH->content->Size().y - ScrollviewBH->viewport->Size().y;
    if (hidden <= 0) return;
    // 1 is the top and 0 the bottom. With 740 hidden, row 2 gives 370 / 740 and so 0.5; rows near
    // the end are held at 0.
    float position = 1 - std::clamp(float(row) * kCell.y / hidden, 0.0f, 1.0f);
    Tween::Value(this, ScrollviewBH->VerticalPosition(), position, kMovement, [this](float value) { ScrollviewBH->SetVerticalPosition(value); });
}
