/*
 * Reads words from a pack's text file and builds the name of its practice scene from a single
 * valid one.
 */
#include "courses/level/practise_service.h"

#include "base/app_const.h"
#include "base/file_util.h"
#include "content/module_catalogues.h"

std::vector<std::string> ReadSceneWords(const std::string& file) {
    auto words = Split(FileUtil::LoadFile(file), ",");
    for (auto& word : words) {
        word = Trim(word);
        if (std::all_of(word.begin(), word.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; })) continue;
        LogWarning(file + ": '" + word + "' can't be the name of a scene");
        // The emptied word keeps its place: "3, a-b, 5" gives "3", "" and "5".
        word.clear();
    }
    return words;
}
std::string ReadSceneWord(const std::string& file) {
    auto words = ReadSceneWords(file);
    // Two words give an empty string, not the first of them.
    return words.size() == 1 ? words[0] : "";
}

std::string PractiseService::GetSceneName(int libraryId) const {
    auto number = ReadSceneWord(GenericResService::getInstance().GetItemPath(libraryId) + "config.txt");
    return number.empty() ? "" : AppConst::PractiseSceneName + "_" + number;
}
