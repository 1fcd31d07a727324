/*
 * Saves the size and name of each file in a zip as a text list in the pack's folder, and later
 * compares that list with the disk. Striking a file removes its line, so that its size no longer
 * matters.
 */
#include "base/pack_inventory.h"

#include "engine/io/files.h"
#include "engine/io/zip.h"

namespace {

constexpr char kName[] = "/.inventory";  // a line for each file: "12345 dll/VomProject.dll"

}  // namespace

Result<> PackInventory::Write(const std::string& zip, const std::string& folder) {
    auto archive = ZipReader::Open(zip);
    if (!archive) return archive.Error();
    std::string all;
    for (auto& file : archive->Entries())
        if (!file.IsFolder()) all += std::to_string(file.size) + " " + file.name + "\n";
    return WriteFile(folder + kName, all);
}

bool PackInventory::IsWhole(const std::string& folder) {
    if (!FolderExists(folder)) return false;
    auto inventory = ReadFile(folder + kName);  // packs from earlier versions of the program have none
    for (auto& line : Split(inventory.ValueOr(""), "\n")) {
        auto space = line.find(' ');
        int64_t size = 0;
        if (space == line.npos || !ParseNumber(line.substr(0, space), size)) continue;
        auto there = FileSize(folder + "/" + line.substr(space + 1));
        // A larger file passes: with 12345 on the list, 12344 bytes fail and 12346 don't.
        if (!there || *there < size) return false;
    }
    return true;
}

void PackInventory::Strike(const std::string& file) {
    // Climbs from the file's folder to the nearest list and stops there. For "/p/dll/a.txt" with
    // the list in "/p", the name to strike is "dll/a.txt".
    for (auto end = file.rfind('/'); end != file.npos && end > 0; end = file.rfind('/', end - 1)) {
        auto inventory = ReadFile(file.substr(0, end) + kName);
        if (!inventory) continue;
        auto lines = Split(*inventory, "\n");
        auto isStruck = [&](auto& line) { return line.substr(line.find(' ') + 1) == file.substr(end + 1); };
        if (std::erase_if(lines, isStruck)) (void)WriteFile(file.substr(0, end) + kName, Join(lines, "\n"));
        return;
    }
}
