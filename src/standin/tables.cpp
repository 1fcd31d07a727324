#include "standin/tables.h"

#include <sys/stat.h>

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace standin {
namespace {

std::map<std::string, std::string> replaced;

std::string FileOf(const std::string& name) {
    auto other = replaced.find(name);
    return other == replaced.end() ? ContentFolder() + "data/" + name + ".tsv" : other->second;
}

std::vector<std::vector<std::string>> Lines(const std::string& path) {
    auto text = ReadFile(path);
    if (!text) throw std::runtime_error(text.Error().details);
    std::vector<std::vector<std::string>> lines;
    for (auto& line : Split(*text, "\n"))
        if (!line.empty() && !line.starts_with('#')) lines.push_back(Split(line, "\t"));
    return lines;
}

Json ToField(const std::string& text) {
    int64_t number;
    bool isPlain = ParseNumber(text, number) && std::to_string(number) == text;  // "007" and "+1" stay texts
    return isPlain ? Json(number) : Json(text);
}

}  // namespace

void UseTable(const std::string& name, const std::string& path) {
    path.empty() ? void(replaced.erase(name)) : void(replaced[name] = path);
}

std::string ContentFolder() { return Folders::Assets() + "/../content/"; }

Json ReadTable(const std::string& name) { return ReadTableFile(FileOf(name)); }

Json ReadTableFile(const std::string& path) {
    auto lines = Lines(path);
    auto rows = Json::array();
    for (size_t i = 1; i < lines.size(); ++i) {
        Json row = Json::object();
        for (size_t column = 0; column < lines[0].size(); ++column)
            row[lines[0][column]] = column < lines[i].size() ? ToField(lines[i][column]) : "";
        rows.push_back(std::move(row));
    }
    return rows;
}

Json ReadRecord(const std::string& name) { return ReadRecordFile(FileOf(name)); }

Json ReadRecordFile(const std::string& path) {
    Json record = Json::object();
    for (auto& line : Lines(path)) record[line[0]] = line.size() > 1 ? ToField(line[1]) : "";
    return record;
}

int64_t ChangedAt(const std::string& name) {
    struct stat info {};
    return stat(FileOf(name).c_str(), &info) == 0 ? int64_t(info.st_mtime) : 0;
}

}  // namespace standin
