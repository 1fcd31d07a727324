/*
 * Lists the items of one kind of content and lets a parent delete one or all of them. OpenTab
 * picks the StorageTab and reads its rows; Show then reads which ids are on the device and reloads
 * the table. Each StorageRow finds the screen through its parents and looks up its item by row
 * number. Deleting goes through AskToDelete, which calls Show again at the end. The dialog uses
 * the same function without a list.
 */
#include "settings/storage/storage_screen.h"

#include "engine/scene/resources.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "settings/panels.h"
#include "ui/course_dress.h"
#include "ui/views/caption.h"

SC_CLASS(StorageScreen, Component, tabs, tips, clearAll, list, OpenTab, OnClearAllCache, OnBtnClose)
SC_ALIAS("UICacheManager", StorageScreen)
SC_ALIAS("MathUICacheManager", StorageScreen)
SC_ALIAS("EnglishUICacheManager", StorageScreen)
SC_ALIAS("CacheUI", StorageScreen)
SC_CLASS(StorageRow, TableCell, title, delBtn, missing, OnDelBtn)
SC_ALIAS("UICacheItem", StorageRow)
SC_ALIAS("CacheItemMath", StorageRow)
SC_ALIAS("UiCacheItemFish", StorageRow)
SC_ALIAS("MathUICacheItem", StorageRow)
SC_ALIAS("MathCacheItem", StorageRow)
SC_ALIAS("MathUiCacheItemFish", StorageRow)
SC_ALIAS("EnglishUICacheItem", StorageRow)
SC_ALIAS("EnglishUICacheItemcard", StorageRow)
SC_ALIAS("EnglishUICacheItempaint", StorageRow)
SC_ALIAS("EnglishUICacheItemsong", StorageRow)
SC_ALIAS("EnglishUICacheItemread", StorageRow)
SC_ALIAS("EnglishUiCacheItemFish", StorageRow)
SC_ALIAS("CacheItem", StorageRow)
SC_CLASS(CacheCleanDialog, Component, OnClearAllCache, OnShowList, OnBtnClose)

namespace {

constexpr char kRow[] = "settings/storage/Row";

// Asks in the background for newer versions, so that deleted lessons come back in their latest one.
Task<> AskForNews() { co_await CacheTimeService::Of(currentAppType).RequestCacheTime(); }

}  // namespace

// ---------- The screen

void StorageScreen::OnWake() {
    list->SetDataSource(this);
    list->RegisterTemplate(Load<Template>(kRow), kRow);
    auto kinds = StorageTab::Of(currentAppType);
    for (auto* kind : kinds) {
        auto* button = Spawn("settings/MenuItem", tabs);
        button->name = kind->name;
        button->Need<Image>("Icon")->sprite = Load<Sprite>(kind->picture);
        CaptionOf(button)->text = kind->title;
        // The captured pointer stays valid after this method, since it points into the static
        // table of StorageTab::All.
        button->Need<Button>()->onClick.Add(this, [this, kind] { OpenTab(kind->name); });
    }
    // With a single kind there is nothing to choose, as in the Spell course, so the bar is hidden.
    tabs->SetActive(kinds.size() > 1);
}

void StorageScreen::OnStart() {
    // Each course in the table of StorageTab has a tab of this name.
    OpenTab("anim");
    Start(AskForNews());
}

void StorageScreen::OpenTab(const std::string& name) {
    auto kinds = StorageTab::Of(currentAppType);
    auto wanted = std::ranges::find(kinds, name, &StorageTab::name);
    // An unknown name leaves the open tab and its rows as they are.
    if (wanted == kinds.end()) return;
    tab = *wanted;
    for (auto* button : tabs->Children()) ShowChosen(*button, button->name == tab->name);
    rows = tab->Rows();
    Show();
    ScrollToFirstHere();
}

void StorageScreen::Show() {
    // Must come before ReloadData, because the cells read `here` when they display. `rows` is not
    // read again, so a deleted item keeps its row and only swaps its button for the `missing`
    // mark.
    here = tab->ItemsHere();
    tips->SetActive(rows.empty());
    list->object->SetActive(!rows.empty());
    // The tank has one row, whose own button already deletes everything.
    clearAll->SetActive(!rows.empty() && tab->kind != StorageTab::Tank);
    list->ReloadData();
}

// Scrolls to the first lesson on the device: there are hundreds, and a child has played only a few.
void StorageScreen::ScrollToFirstHere() {
    auto first = std::ranges::find_if(rows, [this](auto& row) { return here.contains(row.id); });
    auto* view = list->Get<ScrollView>();
    float above = first == rows.end() ? 0 : float(first - rows.begin()) * SizeForRowInTableView(*list, 0);
    // Position 1 is the top and 0 the bottom. With 100 rows of 84 in a view 800 high, 7600 are
    // hidden; if the first lesson here has index 10, 840 lie above it and the position is about
    // 0.89. Near the end the clamp stops at 0, and without any lesson here the list stays at the
    // top.
    float hidden = view->content->Size().y - view->viewport->Size().y;
    view->StopMovement();
    view->SetVerticalPosition(hidden > 0 ? 1 - Clamp01(above / hidden) : 1);
}

TableCell* StorageScreen::CellForRowInTableView(TableView& table, int) { return table.ReusableCell(kRow); }

void StorageScreen::OnClearAllCache() { Ask(PackFolders::kEveryItem); }
void StorageScreen::Ask(int itemId) {
    if (tab) AskToDelete({tab}, itemId, WhileHere([this] { Show(); }));
}

// ---------- A row

StorageScreen& StorageRow::Screen() const { return *Ref(object->GetInParents<StorageScreen>()); }

void StorageRow::Display() {
    auto& item = Screen().rows.at(size_t(rowNumber));
    bool isHere = Screen().here.contains(item.id);
    title->text = item.name;
    delBtn->SetActive(isHere);
    missing->SetActive(!isHere);
}

void StorageRow::OnDelBtn() { Screen().Ask(Screen().rows.at(size_t(rowNumber)).id); }

// ---------- All at once

void CacheCleanDialog::OnStart() { Start(AskForNews()); }
void CacheCleanDialog::OnClearAllCache() {
    auto tabs = StorageTab::Of(AppType::Chinese);
    // The name is a plain C string, so one side becomes a std::string to compare letters instead
    // of addresses. Lessons and tank remain.
    std::erase_if(tabs, [](auto* tab) { return tab->name == std::string("math"); });
    AskToDelete(tabs, PackFolders::kEveryItem, [] {});
}
void CacheCleanDialog::OnShowList() {
    Spawn("Prefabs/Setting/cacheManager", SettingsFront());
    OnBtnClose();
}
