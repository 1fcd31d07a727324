/*
 * Defines the rows that tell the pack catalogues apart: course, folder name, stamp and address of
 * the list. Each row leaves the list's file name and the least version at their defaults. The
 * services keep a reference to their row, so the rows must live as long as the program.
 */
#include "content/module_catalogues.h"

#include "base/app_const.h"
#include "base/application_util.h"

constexpr auto C = AppType::Chinese, E = AppType::English, M = AppType::Math;
// Takes only the address of the name, so it doesn't matter whether that string has been
// constructed yet.
const CatalogueRow kLibraryPacks{C, &AppConst::GenericModuleName, Stamp::GenericRes, "v1/library/package"};
const CatalogueRow kSinglePacks{C, &AppConst::SingleModuleName, Stamp::SingleModule, "v1/module/package"};
const CatalogueRow kRadicalPacks{C, &AppConst::ChineseSidePackageName, Stamp::StrokeRedicalPackage,
                                 "v1/stroke/radical-package"};
const CatalogueRow kExamplePacks{C, &AppConst::ChineseExamplePackageName, Stamp::StrokeCategoryPackage,
                                 "v1/stroke/category-package"};
const CatalogueRow kExamPacks{C, &AppConst::ExamModuleName, Stamp::ExamRes, "v1/test/package"};
const CatalogueRow kSongPacks{E, &EnglishAppConst::SongModuleName, Stamp::SongRes, "v1/children-song/package"};
const CatalogueRow kPaintPacks{E, &EnglishAppConst::PaintModuleName, Stamp::PaintRes, "v1/draw/package"};
const CatalogueRow kEnglishBookPacks{E, &EnglishAppConst::BookModuleName, Stamp::BookRes, "v1/book/package"};
const CatalogueRow kTalkPacks{E, &EnglishAppConst::NatureTalkModuleName, Stamp::NatureTalkRes, "v1/spell/package"};
const CatalogueRow kAssessmentPacks{E, &EnglishAppConst::AssessmentModuleName, Stamp::AssessmentRes, "v1/test/package"};
// Shares stamp and path with kExamPacks; the course keeps them apart, because stamps are looked up
// per course.
const CatalogueRow kMathExamPacks{M, &MathAppConst::ExamListModuleName, Stamp::ExamRes, "v1/test/package"};
const CatalogueRow kMathSinglePacks{M, &MathAppConst::SingleModuleName, Stamp::SingleModule, "v1/module/package"};

static const CatalogueRow kBookPacks{C, &AppConst::ChinesePicBookName, Stamp::HuiBenRes, "v1/huiben/package"};
// Has the same folder name as kBookPacks, but its own stamp and list.
static const CatalogueRow kPadBookPacks{C, &AppConst::ChinesePicBookName, Stamp::HuiBenPadRes, "v1/huiben/pad-package"};

// The device is checked once, when the service is constructed.
BookResService::BookResService() : ResService(ApplicationUtil::IsDeviceForPad() ? kPadBookPacks : kBookPacks) {}
