#pragma once
#include <regex>
#include <set>

#include "pack_shelf.h"
#include "standin/tables.h"

// Other courses borrow games from the character lessons: those of `names` that aren't in the course's own folder. Each comes
// with its code, its template and the pictures that the template names, as files for a `SharedLevel`.
inline std::vector<ZippedFile> BorrowedGames(const std::filesystem::path& own, const std::set<std::string>& names) {
    namespace fs = std::filesystem;
    const fs::path pack = fs::path(standin::ContentFolder()) / "packs/literacy/library/1-games/pack";
    const std::string module = "dll/VomProject.dll/", bundle = "resource_android/levelresources/";
    static const std::regex kSprite("sprite=\"(\\w+)\"");
    std::vector<ZippedFile> files;
    for (auto& name : names) {
        if (fs::exists(own / bundle / (name + ".xml"))) continue;
        files.push_back({module + name + ".lua", ReadMade(pack / module / (name + ".lua"))});
        for (auto* part : {"recognizeresources", "studyresources", "practiseresources"}) {
            auto folder = pack / "resource_android" / part;
            if (!fs::exists(folder / (name + ".xml"))) continue;
            auto scene = ReadMade(folder / (name + ".xml"));
            files.push_back({bundle + name + ".xml", scene});
            for (std::sregex_iterator sprite(scene.begin(), scene.end(), kSprite), end; sprite != end; ++sprite)
                if (auto file = (*sprite)[1].str() + ".svg"; fs::exists(folder / file)) files.push_back({bundle + file, ReadMade(folder / file)});
        }
    }
    return files;
}

// Throws if neither the course's own folder nor the character lessons have this game.
inline void CheckGame(const std::filesystem::path& own, const std::string& name) { (void)BorrowedGames(own, {name}); }
