/*
 * Shows a child's progress as two totals and rows of tiles. Init displays the loading sign and
 * starts Show, which requests the report, fixes the row width and adds a row for each album with a
 * tile for each of its items. Pictures are loaded by separate Fill tasks, so the page appears
 * before they arrive. Close stops the tasks and destroys the rows, which makes the page ready for
 * another Init.
 */
#include "courses/knowledge/report/report_performance.h"

#include "account/membership.h"
#include "courses/knowledge/pages/request_base.h"
#include "engine/ui/scroll_view.h"
#include "net/api.h"

SC_RECORD(ReportDataChildren, album_id, item_id, name, report_image, star)
SC_RECORD(ReportAlbum, album_id, report_name_image, children)
SC_RECORD(ReportData, done_course, done_zhishi_point, albums)
SC_CLASS(ReportStar, Component, star_light, objects, Get)
SC_CLASS(ReportPerformance, Component, loading, view, album, complete_learn_text, knowledge_text, files, Init, Close)

namespace {

constexpr size_t kLongestName = 8;  // letters
constexpr float kBesideRows = 180;  // for the back button and the margin

std::string Shortened(const std::string& name) {
    // Counts and cuts decoded letters rather than bytes, so no character is split. A name of 8
    // letters stays whole; one of 9 becomes its first 8 and "...".
    auto letters = Decode(name);
    return letters.size() <= kLongestName ? name : Encode(letters.substr(0, kLongestName)) + "...";
}

}  // namespace

void ReportStar::Get(int stars) {
    // A number above that of the images leaves them untouched. Stars are only lit here, never put
    // out, so each tile needs fresh ones.
    if (stars > int(objects.size())) return;
    for (int i = 0; i < stars; ++i) objects[size_t(i)]->sprite = star_light;
}

void ReportPerformance::Init() {
    object->SetActive(true);
    view->SetActive(false);
    loading->SetActive(true);
    Start(Show());
}

void ReportPerformance::Close() {
    // Stopped first, so that no task adds a row or fills a picture while the rows are destroyed.
    // The template isn't in rows and survives.
    StopAllTasks();
    for (auto& row : std::exchange(rows, {})) Destroy(row);
    object->SetActive(false);
}

Task<ReportData> ReportPerformance::RequestReport() {
    HttpFields query{{"user_id", std::to_string(KnowledgeMembership::Instance().UserId())}};
    co_return ReadData<ReportData>(co_await RequestBase::Ask("v1/progress/get-report", query, RequestBase::Failure::Told));
}

Task<> ReportPerformance::Show() {
    auto report = co_await RequestReport();
    // Keeps the loading sign up for a second beyond the request, so it doesn't just flash by.
    co_await Seconds(1);
    loading->SetActive(false);
    view->SetActive(true);
    view->Need<ScrollView>()->SetPosition({1, 1});
    // Done before any cloning: the template is among these children, so the new rows take over its
    // width. A view 1000 wide gives rows of 820.
    for (auto* row : album->Parent()->Children()) row->SetSize({view->Size().x - kBesideRows, row->Size().y});
    complete_learn_text->text = std::to_string(report.done_course);
    knowledge_text->text = std::to_string(report.done_zhishi_point);
    for (auto& news : report.albums) AddAlbum(news);
}

void ReportPerformance::AddAlbum(const ReportAlbum& news) {
    auto* row = Clone(album, album->Parent());
    rows.push_back(row);
    row->name = "album" + std::to_string(news.album_id);
    row->SetActive(true);
    Start(Fill(row->Need<Image>("Title"), news.report_name_image));
    int number = 0;
    // Items of another album are skipped and don't use up a number, so the tiles count 1, 2, 3
    // without gaps.
    for (auto& item : news.children)
        if (item.album_id == news.album_id) AddItem(*row, item, ++number);
}

void ReportPerformance::AddItem(SceneObject& row, const ReportDataChildren& item, int number) {
    auto* tiles = row.Need("Items/Content");
    // The first child is the template tile, which came along when the row was cloned.
    auto* tile = Clone(tiles->Child(0), tiles);
    tile->name = "item" + std::to_string(item.item_id);
    tile->SetActive(true);
    tile->Need<Text>("Name")->text = std::to_string(number) + "、" + Shortened(item.name);
    tile->Need<ReportStar>("Stars")->Get(item.star);
    Start(Fill(tile->Need<Image>("Image"), item.report_image));
}

// Takes the address by value because the report it comes from is gone once Show has ended, while
// this may still be waiting.
Task<> ReportPerformance::Fill(Ref<Image> image, std::string url) {
    if (!image->sprite) image->SetEnabled(false);  // an empty image would be white
    files->Picture(url);
    co_await files->WaitFor({url}, INFINITY);
    // The row may have been destroyed during the wait.
    if (!image) co_return;
    image->sprite = files->Picture(url);
    image->SetEnabled(bool(image->sprite));
}
