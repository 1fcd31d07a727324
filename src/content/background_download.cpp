/*
 * Works through a list of batches, one per level, from the front. AddItem lists a level and starts
 * the run, DownloadNext gives the first batch a queue, and the end of that queue leads through End
 * back to DownloadNext. This goes on until the list is empty, the disk is full or downloads are no
 * longer allowed. The courses differ in their rules and in PacksOf.
 */
#include "content/background_download.h"

#include <set>

#include "content/download_permission.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"

namespace {

// BackgroundDownload keeps a reference to its rules, not a copy, so these must live as long as the
// downloads do.
constexpr BackgroundDownload::Rules kLiteracy{AppType::Chinese, true, true, 1},
    kEnglish{AppType::English, false, true, 1}, kMath{AppType::Math, false, true, 1};

// A pack that doesn't exist counts as ready; otherwise a level without some module could never
// leave the list as complete.
bool IsReady(const Pack& pack) { return !pack || pack->IsReady(); }

LiteracyLevel LevelOf(int levelId) { return LiteracyLevel::describe ? LiteracyLevel::describe(levelId) : LiteracyLevel(); }

// A map opens a level that lacks some modules, but one without a study module isn't worth fetching ahead.
bool IsWorthwhile(AppType course, int levelId) {
    return course != AppType::Chinese || LevelOf(levelId).examId || LevelResService::getInstance().GetResInfo(levelId, LevelResType::Study);
}

}  // namespace

bool BackgroundDownload::IsAllowed(bool silently) const {
    return DownloadHelper::CheckPermissions(rules.course, {}, {}, silently);
}

void BackgroundDownload::AddItem(int levelId) {
    // Add comes last because it changes the list. The check is silent here even if the rules allow
    // questions; those wait until DownloadNext.
    if (!IsAllowed(true) || !IsWorthwhile(rules.course, levelId) || !Add(levelId, PacksOf(levelId))) return;
    StartDownload();
}

bool BackgroundDownload::Add(int id, const std::vector<Pack>& packs) {
    bool isListed = std::any_of(downloadList.begin(), downloadList.end(), [&](auto& batch) { return batch.id == id; });
    // all_of is also true for no packs, so a level for which PacksOf finds nothing isn't listed.
    if (isListed || std::all_of(packs.begin(), packs.end(), IsReady)) return false;
    downloadList.push_back({id, packs});
    return true;
}

void BackgroundDownload::AddFirst(int id, const std::vector<Pack>& packs) {
    bool wasDownloading = IsDownloading;
    // Copied before StopDownload empties the list. Add then skips the level just put in front and
    // those that are ready by now: 5, 6, 7 with 7 put first becomes 7, 5, 6. Failed attempts count
    // from 0 again.
    auto others = downloadList;
    StopDownload();
    Add(id, packs);
    for (auto& batch : others) Add(batch.id, batch.packs);
    if (wasDownloading) StartDownload();
}

void BackgroundDownload::StartDownload() {
    if (std::exchange(IsDownloading, true)) return;
    DownloadNext();
}

void BackgroundDownload::DownloadNext() {
    // Without permission the run ends but the list stays, so a later StartDownload can go on with
    // it.
    IsDownloading = !downloadList.empty() && IsAllowed(!rules.mayAsk);
    if (!IsDownloading) return;
    auto& batch = downloadList.front();
    Fill(batch);
    // This copy keeps the queue alive if it ends within Start, as End may then erase the batch
    // that owns it.
    auto queue = batch.queue;
    if (queue->IsEmpty()) return End({});  // a tap on the map has brought everything meanwhile
    queue->Start();
}

void BackgroundDownload::Fill(Batch& batch) {
    batch.queue = Make<BatchDownloadQueue>();
    batch.queue->LevelId = batch.id;
    AddPacks(*batch.queue, batch.packs, {.isBackground = !rules.mayAsk, .unpacks = rules.unpacks});
    batch.queue->OnQueueComplete.Add([this](int) { End({}); });
    batch.queue->OnQueueQuit.Add([this](int, const std::string& error) { End(error); });
}

// Ends the first batch: no other runs, and a stopped one no longer reports.
void BackgroundDownload::End(const std::string& error) {
    if (IsDiskFull({.message = error})) return StopDownload();  // there is no room for the others either
    auto& batch = downloadList.front();
    Log("后台下载 levelId=" + std::to_string(batch.id) + " " + error);
    // With one attempt allowed, the first error drops the batch, as ++attempts gives 1. With more,
    // it stays in front and DownloadNext tries it again at once, with a new queue.
    if (error.empty() || ++batch.attempts >= rules.attempts) downloadList.erase(downloadList.begin());
    DownloadNext();
}

void BackgroundDownload::StopDownload() {
    IsDownloading = false;
    // The list is emptied before the queues are stopped, so code that runs during Stop finds
    // nothing listed.
    for (auto& batch : std::exchange(downloadList, {}))
        if (batch.queue) batch.queue->Stop();
}

// ---------- What a level needs

LevelBGDownload::LevelBGDownload() : BackgroundDownload(kLiteracy) {}
EnglishLevelBGDownload::EnglishLevelBGDownload() : BackgroundDownload(kEnglish) {}
MathLevelBGDownload::MathLevelBGDownload() : BackgroundDownload(kMath) {}

std::vector<Pack> LevelBGDownload::PacksOf(int levelId) {
    auto level = LevelOf(levelId);
    auto& levels = LevelResService::getInstance();
    auto& libraries = GenericResService::getInstance();
    if (!level.exists || levels.IsBuiltIn(levelId)) return {};
    if (level.examId) {
        auto exam = ExamResService::getInstance().GetPack(level.examId);
        if (!exam) return {};
        auto library = libraries.GetPack(level.examGenericId);  // many tests need none
        return library ? std::vector{library, exam} : std::vector{exam};
    }
    std::vector<Pack> packs;
    std::set<int> added;
    for (auto kind : {LevelResType::Recognize, LevelResType::Study, LevelResType::Practise, LevelResType::Write}) {
        auto record = levels.GetResInfo(levelId, kind);
        if (!record) continue;
        // Modules can share a library, which is listed once, before the first that needs it. If
        // Recognize and Study use 12 and Write uses 15, the order is 12, Recognize, Study, 15,
        // Write.
        if (record->GenericId > 0 && added.insert(record->GenericId).second)
            packs.push_back(libraries.GetPack(record->GenericId));
        packs.push_back(levels.GetPack(levelId, kind));
    }
    return packs;
}

// Modules that the level lacks stay in the list as empty packs, which Add treats as ready.
std::vector<Pack> EnglishLevelBGDownload::PacksOf(int levelId) {
    std::vector<Pack> packs;
    for (auto kind :
         {EnglishLevelResType::Video, EnglishLevelResType::Card, EnglishLevelResType::Read, EnglishLevelResType::Game})
        packs.push_back(EnglishLevelResService::getInstance().GetPack(levelId, kind));
    return packs;
}

std::vector<Pack> MathLevelBGDownload::PacksOf(int levelId) {
    auto& levels = MathLevelResService::getInstance();
    return {levels.GetPack(levelId, LevelResType::Video), levels.GetPack(levelId, LevelResType::Game)};
}
