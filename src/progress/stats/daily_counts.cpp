/*
 * Keeps a day's counts per lesson and page in a file named after the day and the user, and
 * reconciles them with the course's server. The constructor picks the file and clears out those of
 * other days; `Raise` counts and saves, `Merge` takes the higher count of both sides, and `Send`
 * posts a whole lesson. The day is fixed at construction.
 */
#include "progress/stats/daily_counts.h"

#include "base/data_converter.h"
#include "base/path_helper.h"
#include "net/api.h"

SC_RECORD(EvaluationCountList, scene_id, sn, umbern)

namespace {

std::string Today() { return DataConverter::TimeStampToString(Time::Wall(), "yyyyMMdd"); }
std::string FolderOf(const DailyCountsRow& row) { return PathHelper::GetConfigPath(CourseOf(row.course)) + row.folder; }

}  // namespace

void EvaluationCountList::JsonMap(const Json& reply) {
    scene_id = JsonDataConverter::GetInt(reply, "scene_id", 0);
    sn = JsonDataConverter::GetInt(reply, "sn", 0);
    umbern = JsonDataConverter::GetInt(reply, "number", 0);
}

// The path uses `userId` and `day`, so both must stay declared before `file`. A user id that
// doesn't pass as a plain file name is replaced by "0" in the path, but still goes to the server
// as it is.
DailyCounts::DailyCounts(const DailyCountsRow& row)
    : row(row), userId(CourseOf(row.course).Session().UserId()), day(Today()),
      file(FolderOf(row) + day + (IsPlainFileName(userId) ? userId : "0") + ".txt") {
    FileFence::Own own;
    (void)MakeFolders(FolderOf(row));
    ForgetOtherDays();
}

void DailyCounts::ForgetOtherDays() const {
    for (auto& name : ListFiles(FolderOf(row)))
        if (!name.starts_with(day) && DeleteTree(FolderOf(row) + name)) Log("删除昨天的文件");
}

EvaluationCountList* DailyCounts::Find(int lesson, int page) const {
    for (auto& count : file.Get())
        if (count->scene_id == lesson && count->sn == page + 1) return count.get();
    return nullptr;
}
EvaluationCountList& DailyCounts::Need(int lesson, int page) {
    if (auto* known = Find(lesson, page)) return *known;
    file.Add(std::make_shared<EvaluationCountList>(EvaluationCountList{lesson, page + 1, 0}));
    return *Find(lesson, page);
}

int DailyCounts::Of(int lesson, int page) const {
    auto* known = Find(lesson, page);
    return known ? known->umbern : 0;
}

void DailyCounts::Raise(int lesson, int page, int pages) {
    for (int i = 0; i < pages; ++i) Need(lesson, i);  // the server expects all pages, in order
    ++Need(lesson, page).umbern;
    (void)file.Save();
}

Task<bool> DailyCounts::Merge() {
    auto reply = (co_await Api(CourseOf(row.course)).Get(row.listPath, {{"user_id", userId}})).List<EvaluationCountList>();
    if (reply.Code != 0) {
        if (!reply.ErrMsg.empty()) Log("msg: " + reply.ErrMsg);
        co_return false;
    }
    std::map<std::pair<int, int>, int> known;
    std::map<int, int> pages;  // of each lesson so far: servers list its pages in order, but number them as they like
    bool isNews = false;
    for (auto& count : reply.Data) {
        // The position in the reply replaces the server's own page number: if it lists pages 11
        // and 12 of a lesson, they become 1 and 2 here.
        auto& own = Need(count.scene_id, pages[count.scene_id]++);
        known[{own.scene_id, own.sn}] = count.umbern;
        isNews |= own.umbern < count.umbern;
        own.umbern = std::max(own.umbern, count.umbern);
    }
    if (isNews) (void)file.Save();

    std::vector<int> unsent;
    // A page that the server didn't list reads as 0 in `known`, so a count of 0 isn't sent for its
    // own sake. Lessons are gathered first, so that no wait interrupts the walk through the file's
    // list.
    for (auto& own : file.Get())
        if (own->umbern > known[{own->scene_id, own->sn}] && !std::ranges::count(unsent, own->scene_id)) unsent.push_back(own->scene_id);
    for (int lesson : unsent) (void)co_await Send(lesson);
    co_return true;
}

Task<Result<std::string>> DailyCounts::Send(int lesson) {
    // Sorted by page, because `data[]` carries no page numbers: the place of a count tells its
    // page.
    std::map<int, int> pages;
    for (auto& count : file.Get())
        if (count->scene_id == lesson) pages[count->sn] = count->umbern;
    HttpForm form;
    form.Add("user_id", userId);
    form.Add("scene_id", std::to_string(lesson));
    for (auto& [page, count] : pages) form.Add("data[]", std::to_string(count));
    auto answer = co_await Api(CourseOf(row.course)).Post(row.savePath, form);
    auto reply = JsonDataHelper::GetStringValue(answer.ok, answer.text);
    if (reply.Code != 0) co_return Failure{reply.ErrMsg, row.savePath};
    co_return reply.Data;
}
