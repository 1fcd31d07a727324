#include "content/level_catalogues.h"

namespace {

const int kNoLevel = 0, kFirstLevel = 1;
const CatalogueRow kLiteracy{AppType::Chinese, &AppConst::LevelModuleName, Stamp::Res, "v1/res-new/package"};
const CatalogueRow kEnglish{AppType::English, &EnglishAppConst::LevelModuleName, Stamp::Res, "v1/res/package"};
const CatalogueRow kMath{AppType::Math, &MathAppConst::LevelModuleName, Stamp::Res, "v1/res/package"};

}  // namespace

LevelResService::LevelResService() : LevelCatalogue(kLiteracy, AppConst::InBundleLevel) {}
EnglishLevelResService::EnglishLevelResService() : LevelCatalogue(kEnglish, kNoLevel) {}
MathLevelResService::MathLevelResService() : LevelCatalogue(kMath, kFirstLevel) {}

// The very first level contains its library.
void LevelResService::TakeNew(LevelResInfo& pack) {
    LevelCatalogue::TakeNew(pack);
    if (pack.LevelId < 2) pack.GenericId = 0;
}
void LevelResService::TakeKnown(LevelResInfo& own, const LevelResInfo& server) {
    own.ResType = server.ResType;
    if (server.LevelId >= 2) own.GenericId = server.GenericId;
}

void AppCrashCache::CheckFile(const std::string& failedPath) {
    moudle = Moudle::None;
    PackFolders::FetchAgain(failedPath);
}
