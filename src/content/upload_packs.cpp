/*
 * Uploads zips of level or exam packs from a local folder to the admin server, for a range of
 * levels typed into the screen. Begin stops the previous run, lets FindItems collect the matching
 * packs from the catalogues, and starts UploadItems, which sends them one after another. The item
 * list, the counters and the module type are members shared by these steps, so only one run may be
 * active at a time.
 */
#include "content/upload_packs.h"

#include "base/deployment.h"
#include "content/level_catalogues.h"
#include "content/module_catalogues.h"
#include "net/api.h"
#include "shell/game_manager.h"

SC_CLASS(UploadResBehaviour, Component, inputBeginLevel, inputEndLevel, inputPlatform, imgProgress, textProgress,
         textFail, ClickRecognize, ClickStudy, ClickPractise, ClickWrite, ClickExam, ClickUpload)

namespace {

constexpr int kAndroid = 1, kOtherPhones = 2;

std::string UploadsFolder() { return Folders::Assets() + "/../Uploads/"; }
// FindItems treats a level of 0 as a field that wasn't filled in.
int NumberIn(const Ref<InputField>& field) {
    int64_t number = 0;
    ParseNumber(field->GetText(), number);
    return int(number);
}
void Tell(const std::string& message) { GameManager::Instance()->ShowMsg(message); }

}  // namespace

void UploadResBehaviour::Begin(LevelResType kind, const std::string& folder) {
    // Comes before the list is rebuilt, because a running UploadItems reads `items` by index.
    run.Stop();
    // None stands for the exam packs. Upload reads this member later to choose the type it sends.
    moduleType = kind == LevelResType::None ? ModuleType::Exam : ModuleType::Level;
    if (auto problem = FindItems(kind); !problem.empty()) return Tell(problem);
    successCount = failCount = 0;
    textProgress->text = "进度：0/" + std::to_string(items.size());
    // Leaving here also keeps UpdateProgress from dividing by a count of zero.
    if (items.empty()) return Tell("没有对应关卡资源包数据");
    // Platform 1 turns "Practise" into "Practise_Android/", other accepted values into
    // "Practise/".
    run = Start(UploadItems(folder + (NumberIn(inputPlatform) == kAndroid ? "_Android/" : "/")));
}

std::string UploadResBehaviour::FindItems(LevelResType kind) {
    if (NumberIn(inputPlatform) == kOtherPhones) return "请先切换到iOS平台获取接口，再来上传";
    items.clear();
    int first = NumberIn(inputBeginLevel), last = NumberIn(inputEndLevel);
    if (first == 0) return "请输入开始关卡";
    if (last == 0) return "请输入结束关卡";
    if (last < first) return "开始关卡不能大于结束关卡";
    auto add = [&](const ResInfo& pack) {
        // Both ends belong to the range: 3 to 5 takes levels 3, 4 and 5.
        if (pack.LevelId >= first && pack.LevelId <= last) items.push_back({pack.LevelId, pack.PackageId});
    };
    if (moduleType == ModuleType::Exam)
        for (auto& pack : ExamResService::getInstance().GetList()) add(*pack);
    else
        for (auto& pack : LevelResService::getInstance().GetList())
            if (pack->ResType == kind) add(*pack);
    return {};
}

Task<> UploadResBehaviour::UploadItems(std::string folder) {
    for (size_t i = 0; i < items.size(); ++i) {
        auto item = items[i];
        // A pack without an id counts as a failure without its file being read. A failure doesn't
        // end the loop; the remaining packs are still tried.
        auto done = item.packageId ? co_await Upload(item.packageId,
                                                     UploadsFolder() + folder + std::to_string(item.levelId) + ".zip")
                                   : Result<>(Failure{"", "no package"});
        ++(done ? successCount : failCount);
        UpdateProgress();
    }
    Tell("所有资源包上传完毕");
}

Task<Result<>> UploadResBehaviour::Upload(int packageId, std::string path) {
    auto zip = co_await InBackground([path] { return ReadFile(path); });
    // An unreadable file ends the attempt before anything is sent.
    if (!zip) co_return zip.Error();
    HttpForm form;
    form.AddFile("data", path.substr(path.rfind('/') + 1), *zip, "multipart/form-data");
    auto host = Deployment("host.admin");
    auto reply = co_await Api(CourseOf(AppType::Chinese)).Post(host + "admin-api/v1/server/upload", form,
        {{"package_id", std::to_string(packageId)}, {"type", moduleType == ModuleType::Exam ? "test" : "res"}});
    auto answer = JsonDataHelper::GetStringValue(reply.ok, reply.text);
    if (answer.Code == 0) co_return Result<>();
    co_return Failure{answer.ErrMsg, path};
}

void UploadResBehaviour::ClickUpload() {
    run.Stop();
    run = Start(UploadOne());
}
Task<> UploadResBehaviour::UploadOne() {
    if (co_await Upload(1510, UploadsFolder() + "Practise/11.zip")) Tell("上传成功");
}

void UploadResBehaviour::UpdateProgress() {
    textProgress->text = "进度：" + std::to_string(successCount) + "/" + std::to_string(items.size());
    textFail->text = "失败数：" + std::to_string(failCount);
    // The bar counts failures too, unlike the text: with 10 items, 6 sent and 1 failed, the text
    // says 6/10 and the bar stands at 0.7.
    imgProgress->fillAmount = float(successCount + failCount) / float(items.size());
}
