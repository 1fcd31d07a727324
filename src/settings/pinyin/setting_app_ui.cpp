/*
 * Fills a table with the apps that the Pinyin course's servers recommend. Each time the page is
 * enabled, Fetch asks for the list and reloads the table, which then requests its cells; a tap
 * opens the app's link in the browser.
 */
#include "settings/pinyin/setting_app_ui.h"

#include "content/async_image.h"
#include "engine/scene/resources.h"
#include "engine/system/device.h"
#include "net/api.h"

SC_CLASS(SettingAppUI, Component, tableView)
SC_CLASS(AppTableViewCell, TableCell, background, thumbnail, title, size, description)

static constexpr char kCell[] = "AppTableViewCellReuseIdentifier";

void RecommendAppInfo::JsonMap(const Json& reply) {
    using In = JsonDataConverter;
    AppName = In::GetString(reply, "name");
    AppImage = In::GetString(reply, "image");
    Introl = In::GetString(reply, "description");
    Size = In::GetString(reply, "size");
    Link = In::GetString(reply, "link");
}

Task<ApiModelListInfo<RecommendAppInfo>> RecommendAppDal::GetAppList() {
    co_return (co_await Api(CourseOf(AppType::Spell)).Get("v1/app", {{"platform", "android"}})).List<RecommendAppInfo>();
}

// The table needs its source, its delegate and the template under kCell before the first reload,
// since CellForRowInTableView asks for cells by that name.
void SettingAppUI::OnWake() {
    tableView->SetDataSource(this);
    tableView->SetDelegate(this);
    tableView->RegisterTemplate(Load<Template>("Prefabs/AppTableViewCell"), kCell);
}

Task<> SettingAppUI::Fetch() {
    auto reply = co_await RecommendAppDal::GetAppList();
    // A failure is passed over in silence, and the rows from an earlier answer stay.
    if (reply.Code != 0) co_return;
    appList = std::move(reply.Data);
    tableView->ReloadData();
}

TableCell* SettingAppUI::CellForRowInTableView(TableView& table, int row) {
    auto* cell = static_cast<AppTableViewCell*>(table.ReusableCell(kCell));
    cell->object->name = "Cell " + std::to_string(row);
    // Cells are reused, so the whole record is replaced and Display writes every part of the cell
    // again.
    if (size_t(row) < appList.size()) cell->AppInfo = appList[size_t(row)];
    return cell;
}
void SettingAppUI::TableViewDidSelectCellForRow(TableView&, int row) {
    // An app without a link ignores the tap.
    if (size_t(row) < appList.size() && !appList[size_t(row)].Link.empty()) OpenInBrowser(appList[size_t(row)].Link);
}

void AppTableViewCell::Display() {
    constexpr uint32_t kGrounds[] = {0xFFE9DF, 0xE2F5E5, 0xE1EEFF, 0xFFF3D6};
    // Four grounds take turns: row 6 gives 6 % 4 = 2, the third one.
    background->color = Color::Hex(kGrounds[rowNumber % std::size(kGrounds)]);
    title->text = AppInfo.AppName;
    size->text = AppInfo.Size;
    description->text = AppInfo.Introl;
    AsyncImageBehaviourSpell::Instance()->SetImage(AppInfo.AppImage, thumbnail);
}
