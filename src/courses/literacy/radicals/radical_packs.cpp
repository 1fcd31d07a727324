/*
 * Works out which packs must be present before a radical's film or a stroke's characters can open.
 * Two rows carry these rules, with the calls that halt background downloads and change the
 * download count, to LevelPreparation.
 */
#include "courses/literacy/radicals/radical_packs.h"

#include "account/login_step.h"
#include "content/background_download.h"
#include "content/module_catalogues.h"

namespace {

Result<PackNeeds> NeedsOfRadical(int id) {
    auto& radicals = SideResService::getInstance();
    auto record = radicals.GetResInfo(id);
    // An id without a record fails for now, but the list is requested again so that a later tap
    // can succeed.
    if (!record) return FailAndAskAgain(radicals.RequestResList(true), "未获取到场景资源信息");
    PackNeeds needs;
    auto& libraries = GenericResService::getInstance();
    // An unknown library doesn't fail the film: its list is fetched in the background and only the
    // radical's own pack is needed.
    if (!HasLibrary(record->GenericId)) RunInBackground(Ignore(libraries.RequestResList(true)));  // only the game needs it, not the film
    else if (record->GenericId > 0) needs.packs.push_back(libraries.GetPack(record->GenericId));
    needs.packs.push_back(radicals.GetPack(record));
    return needs;
}

Result<PackNeeds> NeedsOfStroke(int id) {
    auto& strokes = ExamplePackageService::getInstance();
    auto pack = strokes.GetPack(id);
    if (!pack) return FailAndAskAgain(strokes.RequestResList(true), "未获取到资源信息");
    return PackNeeds{.packs = {pack}};
}

void StopBackground() { LevelBGDownload::getInstance().StopDownload(); }

}  // namespace

const PreparationRow kRadicalFilms{NeedsOfRadical, StopBackground, [](int change) { return SideResService::getInstance().SetDownloadCount(change); }};
const PreparationRow kStrokeExamples{NeedsOfStroke, StopBackground, [](int change) { return ExamplePackageService::getInstance().SetDownloadCount(change); }, false};
