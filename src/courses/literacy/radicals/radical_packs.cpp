#include "courses/literacy/radicals/radical_packs.h"

#include "account/login_step.h"
#include "content/background_download.h"
#include "content/module_catalogues.h"

namespace {

Result<PackNeeds> NeedsOfRadical(int id) {
    auto& radicals = SideResService::getInstance();
    auto record = radicals.GetResInfo(id);
    if (!record) {  // what the server knows meanwhile is there at the next tap
        RunInBackground(Ignore(radicals.RequestResList(true)));
        return Failure{"未获取到场景资源信息"};
    }
    PackNeeds needs;
    if (record->GenericId > 0)
        if (auto library = GenericResService::getInstance().GetPack(record->GenericId)) needs.packs.push_back(library);
    needs.packs.push_back(radicals.GetPack(record));
    return needs;
}

Result<PackNeeds> NeedsOfStroke(int id) {
    auto pack = ExamplePackageService::getInstance().GetPack(id);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{.packs = {pack}};
}

void StopBackground() { LevelBGDownload::getInstance().StopDownload(); }

}  // namespace

const PreparationRow kRadicalFilms{NeedsOfRadical, StopBackground, [](int change) { return SideResService::getInstance().SetDownloadCount(change); }};
const PreparationRow kStrokeExamples{NeedsOfStroke, StopBackground, [](int change) { return ExamplePackageService::getInstance().SetDownloadCount(change); }};
