/*
 * Builds the name of a practice scene from the word in an item's config.txt; a 12 there gives the
 * common prefix followed by _12.
 */
#include "courses/literacy/level/practise_service.h"

#include "base/app_const.h"
#include "base/file_util.h"
#include "content/module_catalogues.h"

std::string ReadSceneWord(const std::string& file) {
    std::string word(Trim(FileUtil::LoadFile(file)));
    // isalnum needs an unsigned value, as negative characters are undefined for it. An empty file
    // passes the test and returns an empty name without a warning.
    bool isPlain = std::all_of(word.begin(), word.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; });
    if (!isPlain) LogWarning("no name of a scene in " + file);
    return isPlain ? word : "";
}

std::string PractiseService::GetSceneName(int libraryId) const {
    auto number = ReadSceneWord(GenericResService::getInstance().GetItemPath(libraryId) + "config.txt");
    return number.empty() ? "" : AppConst::PractiseSceneName + "_" + number;
}
