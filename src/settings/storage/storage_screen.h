#pragma once
#include "engine/ui/table_view.h"
#include "engine/ui/text.h"
#include "settings/storage/storage_tab.h"

// Shows by kind which lessons of the open course are on the device, with buttons that delete one of them or all of a
// kind. A deleted lesson is fetched again when a child opens it.
class StorageScreen : public Component, public TableDataSource {
public:
    void OpenTab(const std::string& name);
    void OnClearAllCache();
    void OnBtnClose() { Destroy(object); }

    int NumberOfRowsInTableView(TableView&) override { return int(rows.size()); }
    float SizeForRowInTableView(TableView&, int) override { return 84; }
    TableCell* CellForRowInTableView(TableView&, int row) override;

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    friend class StorageRow;
    void Ask(int itemId);
    void Show();
    void ScrollToFirstHere();

    Ref<SceneObject> tabs, tips, clearAll;
    Ref<TableView> list;
    const StorageTab* tab = nullptr;
    std::vector<StorageTab::Item> rows;
    std::set<int> here;
};
using UICacheManager = StorageScreen;
using MathUICacheManager = StorageScreen;
using EnglishUICacheManager = StorageScreen;
using CacheUI = StorageScreen;

class StorageRow : public TableCell {
public:
    void OnDelBtn();
    void Display() override;

private:
    SC_PRIVATE;
    StorageScreen& Screen() const;
    Ref<Text> title;
    Ref<SceneObject> delBtn, missing;  // only one of them shows
};

// Comes before the literacy course's storage screen: deletes all levels and the fish tank at once, or leads on to that screen.
class CacheCleanDialog : public Component {
public:
    void OnClearAllCache();
    void OnShowList();
    void OnBtnClose() { Destroy(object); }
    void OnStart() override;
};
