/*
 * Turns tab-separated files into JSON, with `Lines` doing the splitting for tables and records
 * alike. Nothing is cached: each call reads its file again, so edits show at the next request.
 * Functions that take a name go through `FileOf`, which prefers a file set by `UseTable`; those
 * that take a path don't. A file that can't be read ends in an exception.
 */
#include "standin/tables.h"

#include <sys/stat.h>

#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace standin {
namespace {

// Has no lock, which is why it may only change while no server thread reads it.
std::map<std::string, std::string> replaced;

std::string FileOf(const std::string& name) {
    auto other = replaced.find(name);
    return other == replaced.end() ? ContentFolder() + "data/" + name + ".tsv" : other->second;
}

struct Line {
    int number;  // counts from 1
    std::vector<std::string> fields;
};
std::vector<Line> Lines(const std::string& path) {
    auto text = ReadFile(path);
    if (!text) throw std::runtime_error(text.Error().details);
    constexpr std::string_view kMark = "\xEF\xBB\xBF";  // Windows editors put this at the start of a file, and \r at the end of lines
    std::vector<Line> lines;
    int number = 0;
    // Removes every \r, not just those at line ends. Skipped lines are counted too, so that the
    // numbers match those in an editor.
    for (auto& line : Split(Replace(text->substr(text->starts_with(kMark) ? kMark.size() : 0), "\r", ""), "\n")) {
        ++number;
        if (!line.empty() && !line.starts_with('#')) lines.push_back({number, Split(line, "\t")});
    }
    return lines;
}

Json ToField(const std::string& text) {
    int64_t number;
    // Only text that the number would print again becomes a number: "-5" does, "12.50" stays text.
    bool isPlain = ParseNumber(text, number) && std::to_string(number) == text;  // "007" and "+1" stay text
    return isPlain ? Json(number) : Json(text);
}

Json Rows(const std::string& path, const std::string& table = {}) {
    auto lines = Lines(path);
    auto rows = Json::array();
    for (size_t i = 1; i < lines.size(); ++i) {
        auto &names = lines[0].fields, &fields = lines[i].fields;
        Json row = Json::object();
        // A line with too few fields gets "" in the remaining columns, so every row has all names.
        for (size_t column = 0; column < names.size(); ++column) row[names[column]] = column < fields.size() ? ToField(fields[column]) : "";
        if (!table.empty()) row[kRowPlace] = table + ".tsv:" + std::to_string(lines[i].number);
        // Only `ReadRows` passes a table name and is this strict; for the other readers, surplus
        // fields are dropped silently.
        if (!table.empty() && fields.size() > names.size()) throw std::runtime_error(row[kRowPlace].get<std::string>() + ": there is a tab too many");
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace

void UseTable(const std::string& name, const std::string& path) {
    path.empty() ? void(replaced.erase(name)) : void(replaced[name] = path);
}

std::string ContentFolder() { return Folders::Assets() + "/../content/"; }

Json ReadTable(const std::string& name) { return Rows(FileOf(name)); }
Json ReadTableFile(const std::string& path) { return Rows(path); }
Json ReadRows(const std::string& name) {
    // U+FFFD is what decoders put in place of invalid bytes, so a file that really contains this
    // character is refused too. A missing file passes as "" and throws in `Rows`.
    if (Decode(ReadFile(FileOf(name)).ValueOr("")).find(U'\uFFFD') != std::u32string::npos) throw std::runtime_error(name + ".tsv isn't saved as UTF-8");
    return Rows(FileOf(name), name);
}

Json ReadRecord(const std::string& name) { return ReadRecordFile(FileOf(name)); }

Json ReadRecordFile(const std::string& path) {
    Json record = Json::object();
    // The first line is already an entry, unlike in a table. A name without a tab gets "", and of
    // two lines with the same name the later wins.
    for (auto& [number, fields] : Lines(path)) record[fields[0]] = fields.size() > 1 ? ToField(fields[1]) : "";
    return record;
}

int64_t ChangedAt(const std::string& name) {
    struct stat info {};
    return stat(FileOf(name).c_str(), &info) == 0 ? int64_t(info.st_mtime) : 0;
}

}  // namespace standin
