/*
 * Gives each module's packs a service of their own. Most are only an alias that joins a record
 * type with a row; a module gets a class when it needs extra paths or picks its row at run time.
 */
#pragma once
#include "content/pack_catalogue.h"

// The catalogue of a module that needs nothing beyond its row.
template <class T, const CatalogueRow& row>
class ModuleCatalogue : public ResService<T>, public Service<ModuleCatalogue<T, row>> {
public:
    // The row is part of the type, so modules with the same record type still get separate
    // classes, and with them separate services.
    ModuleCatalogue() : ResService<T>(row) {}
};

// Without `extern`, constants at namespace level would be private to each source file.
extern const CatalogueRow kLibraryPacks, kSinglePacks, kRadicalPacks, kExamplePacks, kExamPacks, kSongPacks, kPaintPacks,
    kEnglishBookPacks, kTalkPacks, kAssessmentPacks, kMathExamPacks, kMathSinglePacks;

using GenericResService = ModuleCatalogue<GenericResInfo, kLibraryPacks>;  // shared by several levels
// True means that the catalogue lists the pack, not that it has been downloaded.
inline bool HasLibrary(int id) { return id < 1 || GenericResService::getInstance().GetResInfo(id); }  // 0: none is needed
using SingleResService = ModuleCatalogue<ModuleResInfo, kSinglePacks>;     // the fish tank
using SideResService = ModuleCatalogue<SideResInfo, kRadicalPacks>;
using ExamplePackageService = ModuleCatalogue<ExamplePackageinfo, kExamplePacks>;  // characters to write, by their stroke
using ExamResService = ModuleCatalogue<ExamResInfo, kExamPacks>;
using SongResService = ModuleCatalogue<EnglishModuleResInfo, kSongPacks>;
using EnglishPaintResService = ModuleCatalogue<EnglishModuleResInfo, kPaintPacks>;
using EnglishBookResService = ModuleCatalogue<EnglishModuleResInfo, kEnglishBookPacks>;
using EnglishAssessmentResService = ModuleCatalogue<EnglishModuleResInfo, kAssessmentPacks>;
using ExamListResService = ModuleCatalogue<MathModuleResInfo, kMathExamPacks>;
using MathSingleResService = ModuleCatalogue<MathModuleResInfo, kMathSinglePacks>;

class EnglishNatureTalkResService : public ResService<EnglishModuleResInfo>,
                                    public Service<EnglishNatureTalkResService> {
public:
    EnglishNatureTalkResService() : ResService(kTalkPacks) {}
    // Ends in "/", so GetVideoFilePath can append the name directly.
    std::string GetVideoPath(int levelId) const { return GetItemPath(levelId); }
    std::string GetVideoFilePath(int levelId, const std::string& videoName) const {
        return GetVideoPath(levelId) + videoName;
    }
};

// Picture books; tablets have packs of their own.
class BookResService : public ResService<BookResInfo>, public Service<BookResService> {
public:
    // Defined in the source file, because the two rows it chooses from are visible only there.
    BookResService();
};
