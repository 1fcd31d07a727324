#include "content/pack_steps.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/file_util.h"
#include "content/download_agent.h"
#include "content/download_permission.h"
#include "content/host_screen.h"
#include "content/unpacking.h"
#include "engine/run/folders.h"
#include "net/exception_report.h"
#include "shell/audio_helper.h"

// How a course fetches packs, at its map and elsewhere.
struct DownloadStep::Rules {
    AppType course;
    bool atMap;
    bool isPatient;       // may stall ten times in a row without progress before it fails; otherwise twice in all
    double restartPause;  // seconds
    const char* checkFailed;
    bool reports;         // reports failures to the developers
    std::string (*numeral)(int);
};

namespace {

std::string Digits(int n) { return std::to_string(n); }

constexpr DownloadStep::Rules kRules[] = {
    // course           atMap  patient  pause  when the check fails       reports  numerals
    {AppType::Chinese, false, false,   3,     "文件完整性校验失败，", true,    &Digits},
    {AppType::English, false, false,   0,     "文件完整性效验失败，", false,   &ApplicationUtil::GetChineseNum},
    {AppType::Math,    false, false,   3,     "文件完整性效验失败，", false,   &ApplicationUtil::GetChineseNum},
    {AppType::Spell,   false, true,    3,     "文件完整性效验失败，", false,   &ApplicationUtilSpell::GetChineseNum},
    {AppType::Chinese, true,  true,    0,     "文件完整性校验失败，", true,    &Digits},
    {AppType::English, true,  true,    0,     "文件完整性校验失败，", false,   &Digits},
    {AppType::Math,    true,  true,    0,     "文件完整性校验失败，", false,   &Digits},
    {AppType::Spell,   true,  true,    3,     "文件完整性效验失败，", false,   &Digits},
};

const DownloadStep::Rules& RulesOf(AppType course, bool atMap) {
    for (auto& row : kRules)
        if (row.course == course && row.atMap == atMap) return row;
    return kRules[0];
}

DownlaodFile& AgentOf(AppType course) {
    return course == AppType::Spell ? DownlaodFileSpell::Instance() : DownlaodFile::Instance();
}

// Tells the developers about packs that can't be fetched. The report is sent even if the queue ends first.
void ReportFailure(const ResInfo& pack, const std::string& identify, bool atMap) {
    ExceptionReport report{.title = "下载异常", .levelId = pack.LevelId};
    report.module = atMap ? "BatchDownloadItem" : "DownloadQueueItem";
    report.content = "moduleName=" + pack.ModuleName + ";itemId=" + std::to_string(pack.LevelId) + ";";
    if (atMap) report.content += "identify=" + identify;
    StartTask(AgentOf(pack.CourseType()), ReportException(std::move(report)));
}

// "第12节 拯救公主" above the panel of a Pinyin level; the other courses name the level in the text.
std::string PanelTitle(const ResInfo& pack) {
    if (pack.CourseType() != AppType::Spell) return "提示";
    return "第" + ApplicationUtilSpell::GetChineseNum(pack.LevelId) + "节 " +
           (spellLevelName ? spellLevelName(pack.LevelId) : "");
}

// A voice asks the child to wait: films are large.
void PlayWaitingVoice() {
    auto* speaker = Find("effectAudio");
    if (auto* source = speaker ? speaker->Get<AudioSource>() : nullptr)
        AudioHelper::PlayAudio(source, "download/download_wait");
}

}  // namespace

// ---------- Download

DownloadStep::DownloadStep(Pack pack, bool canSkin, bool atMap)
    : QueueStep(QueueItemType::Download, canSkin),
      showsPanel(!atMap),
      pack(std::move(pack)),
      rules(RulesOf(this->pack->CourseType(), atMap)) {}

Task<Result<>> DownloadStep::Run() {
    if (pack->IsDownloaded()) co_return Result<>();
    if (pack.zip.empty()) co_return Fail("下载地址为空", pack.url);
    if (!co_await IsWhole()) {  // the program may have ended after the download, before the record was saved
        auto fetched = co_await Fetch();
        if (!fetched) co_return fetched;
        if (rules.course == AppType::Spell) ShowPanel("正在文件完整性效验...", true);
        if (!co_await IsWhole()) {
            (void)DeleteTree(pack.zip);
            pack.save();
            auto name = rules.course == AppType::Spell ? pack.identify : pack->GetItemName();
            co_return Fail(rules.checkFailed + name + "_" + std::to_string(pack->LevelId));
        }
    }
    if (pack->LevelFile == pack.url) pack->DownloadStatus = DownloadStatus::DownloadComplete;
    pack->LocalVersion = pack.version;
    pack.save();
    co_return Result<>();
}

Task<bool> DownloadStep::IsWhole() {
    co_return co_await InBackground([zip = pack.zip] { return FileExists(zip) && FileUtil::CheckZipMd5(zip); });
}

Task<Result<>> DownloadStep::Fetch() {
    const int mostRestarts = rules.isPatient ? 10 : 2;
    int64_t reached = 0;
    for (int restarts = 0;;) {
        auto allowed = co_await AskPermission();
        if (!allowed) co_return allowed;
        auto started = StartTransfer();
        if (!started) co_return Fail(started.Error().message, started.Error().details);
        auto news = co_await transfer->News();
        auto ended = std::exchange(transfer, nullptr);
        if (news == TransferNews::Complete && ended->SavePath() == pack.zip) co_return Result<>();
        if (news == TransferNews::Failed) {
            auto& [message, details] = ended->Error();
            if (rules.reports) ReportFailure(*pack.record, pack.identify, rules.atMap);
            co_return Fail("下载失败，" + message, details);
        }
        // Another user of this transfer may have stopped it, or had the same pack put into another folder. In both
        // cases this step must go on.
        AgentOf(rules.course).StopDownload(pack.url);
        if (rules.isPatient && ended->GetDownedLength() > reached) restarts = 0;  // slow, but on its way
        reached = std::max(reached, ended->GetDownedLength());
        if (news == TransferNews::Slow && ++restarts > mostRestarts) co_return Fail(AppConst::NoNetworkAlertMsg);
        co_await RealSeconds(rules.restartPause);
    }
}

Task<Result<>> DownloadStep::AskPermission() const {
    bool isSpell = rules.course == AppType::Spell;
    if (isSpell && IsBackground) co_return Result<>();  // background downloads have their own setting, checked before they start
    if (isSpell && IsWatched()) co_return co_await DownloadHelper::AskForSpellLevel();
    co_return co_await DownloadHelper::AskPermission(rules.course, !IsWatched());
}

Result<Shared<DownloadHandler>> DownloadStep::StartTransfer() {
    (void)MakeFolders(pack.zip.substr(0, pack.zip.rfind('/')));
    auto started = AgentOf(rules.course).Join(pack.url, pack.zip);
    if (!started) return Failure{IsDiskFull(started.Error()) ? started.Error().message : "下载失败，初始化下载器异常，请重试下载",
                                 started.Error().details};
    transfer = *started;
    transfer->ModuleName = pack->ModuleName;
    transfer->ItemId = pack->LevelId;
    transfer->Identify = pack.identify;
    transfer->RegisteProgressLength([self = Ref<DownloadStep>(this), from = transfer.Get()](auto&&...) {
        if (self && self->transfer == from) self->TellProgress(*from);
    });
    pack->SavePath = pack.zip;
    pack->DownloadStatus = DownloadStatus::Downloading;
    ShowPanel("正在下载中...", false);
    TellProgress(*transfer);  // shows the panel at once: a slow server may take a while to send the first byte
    OnInProgress();
    return started;
}

void DownloadStep::ShowPanel(const std::string& doing, bool isBusy) const {
    if (!showsPanel || !IsWatched()) return;
    auto level = Msg.empty() ? "第" + rules.numeral(pack->LevelId) + pack->GetItemUnin() : Msg;
    if (rules.course == AppType::Spell) level.clear();  // it is in the title
    HostScreen::Of(rules.course).ShowProgress(PanelTitle(*pack.record), level + pack->GetItemName() + doing, isBusy);
    if (rules.course == AppType::Spell && !isBusy && pack.identify == "Video") PlayWaitingVoice();
}

void DownloadStep::TellProgress(const DownloadHandler& from) {
    int64_t done = from.GetDownedLength(), all = from.ContentLength() ? from.TotalLength() : pack->SizeByte;
    if (ActionProgress) ActionProgress(pack->ModuleName, pack->LevelId, pack.identify, PartDone(done, all), done, all);
    if (showsPanel && IsWatched()) HostScreen::Of(rules.course).UpdateProgress(done, all);
}

Result<> DownloadStep::Fail(const std::string& message, const std::string& details) {
    if (IsDiskFull({.details = details})) CanSkinException = false;
    if (showsPanel) AgentOf(rules.course).StopDownload();  // the child sees an error, so all downloads start afresh
    else Stop();
    return Failure{message, details};
}

void DownloadStep::Stop() {
    if (std::exchange(transfer, nullptr)) AgentOf(rules.course).StopDownload(pack.url);
}

// ---------- Unzip

UnzipStep::UnzipStep(Pack pack, bool canSkin, bool atMap, std::string progressTitle, std::string progressMsg)
    : QueueStep(QueueItemType::UnZip, canSkin),
      pack(std::move(pack)),
      showsPanel(!atMap),
      progressTitle(std::move(progressTitle)),
      progressMsg(std::move(progressMsg)) {}

Task<Result<>> UnzipStep::Run() {
    if (!co_await HasWork()) co_return Result<>();
    if (!FileExists(pack.zip) || pack.folder.empty()) {
        pack->DownloadStatus = DownloadStatus::WaitDownload;
        pack.save();
        co_return Failure{"未找到关卡数据包，点击后重新下载", pack.zip};
    }
    ShowPanel();
    OnInProgress();
    auto done = co_await Unpack(pack);
    if (done) co_return done;
    if (!IsDiskFull(done.Error()))
        co_return Failure{"关卡数据包解压失败，点击重新下载,错误信息:" + done.Error().message, done.Error().details};
    CanSkinException = false;
    co_return Failure{"关卡数据包解压失败,错误原因:" + done.Error().message, done.Error().details};
}

// While the next version's zip isn't complete, the unpacked one stays in use. A damaged zip is fetched again the next time.
Task<bool> UnzipStep::HasWork() const {
    if (!pack->IsUnZiped) co_return true;
    if (!pack->UpdateLevel || !pack->IsDownloaded()) co_return false;
    if (co_await InBackground([zip = pack.zip] { return FileUtil::CheckZipMd5(zip); })) co_return true;
    pack->DownloadStatus = DownloadStatus::WaitDownload;
    pack.save();
    co_return false;
}

void UnzipStep::ShowPanel() const {
    if (!showsPanel || IsBackground || !asker.IsHere()) return;
    auto& host = HostScreen::Of(pack->CourseType());
    host.ShowProgress(progressTitle.empty() ? PanelTitle(*pack.record) : progressTitle,
                      progressMsg.empty() ? pack->GetItemName() + "正在解压中..." : progressMsg, true);
}

// ---------- File

FileExistStep::FileExistStep(Pack pack, bool canSkin, std::vector<File> files)
    : QueueStep(QueueItemType::FileExist, canSkin), pack(std::move(pack)), files(std::move(files)) {}

Task<Result<>> FileExistStep::Run() {
    for (auto& file : files) {
        if (FileExists(file.path) || file.path.starts_with(Folders::Packaged())) continue;
        pack->DownloadStatus = DownloadStatus::WaitDownload;
        pack->IsUnZiped = false;
        pack.save();
        co_return Failure{file.missing, file.path};
    }
    co_return Result<>();
}

// ---------- Several at once

void AddPacks(StepQueue& queue, const std::vector<Pack>& packs, const AddPacksOptions& options) {
    for (auto& pack : packs) {
        if (!pack || pack->IsDownloaded()) continue;
        auto step = Make<DownloadStep>(pack, options.canSkip || pack->IsUnZiped, options.atMap);  // the old version will do
        step->showsPanel = false;
        step->IsBackground = options.isBackground;
        step->ActionProgress = options.progress;
        queue.AddItem(step);
    }
    for (auto& pack : packs)
        if (pack && options.unpacks && (!pack->IsUnZiped || pack->UpdateLevel))
            queue.AddItem(Make<BatchUnZipItem>(pack, options.canSkip));
}
