/*
 * Declares the page of recommended apps, which serves as both data source and delegate of its own
 * table, together with the record, the request and the cell that it uses.
 */
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/table_view.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

// Another app by the same maker, recommended by the Pinyin course's servers.
struct RecommendAppInfo {
    std::string AppName, AppImage, Introl, Size, Link;  // picture and link are addresses
    void JsonMap(const Json& reply);
};
struct RecommendAppDal {
    static Task<ApiModelListInfo<RecommendAppInfo>> GetAppList();
};

class SettingAppUI : public Component, public TableDataSource, public TableDelegate {
public:
    int NumberOfRowsInTableView(TableView&) override { return int(appList.size()); }
    float SizeForRowInTableView(TableView&, int) override { return 150; }
    TableCell* CellForRowInTableView(TableView&, int row) override;
    void TableViewDidSelectCellForRow(TableView&, int row) override;

    void OnWake() override;
    // Asks again on every showing; rows from the last good answer stay visible meanwhile.
    void OnEnable() override { Start(Fetch()); }

private:
    SC_PRIVATE;
    Task<> Fetch();

    Ref<TableView> tableView;
    // The row number is the index here, for cells as well as for taps.
    std::vector<RecommendAppInfo> appList;
};

class AppTableViewCell : public TableCell {
public:
    // A copy, so the cell doesn't depend on appList, which Fetch replaces.
    RecommendAppInfo AppInfo;
    void Display() override;

private:
    SC_PRIVATE;
    Ref<Graphic> background;
    Ref<Image> thumbnail;
    Ref<Text> title, size, description;
};
