#pragma once
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <future>
#include <set>
#include <span>

#include "build_cache.h"
#include "depfile.h"
#include "engine/audio/speech.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/io/zip.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "engine/scene/packed_files.h"
#include "standin/tables.h"

// Tools for the programs that make packs from tables, one shelf of the servers at a time:
//
//   std::vector<MadePack> packs;
//   packs.push_back({{{"package_id", "101"}, {"scene_id", "1"}, {"type", "game"}, {"ver", "1.0"}}, {{"lesson.tsv", text}}});
//   WriteShelf(folder, packs);

// A pack, with its entry in the catalogue column by column.
struct MadePack {
    std::vector<std::pair<std::string, std::string>> about;  // all packs of a shelf have the same columns
    std::vector<ZippedFile> files;
};

// Writes without the care that a family's files need: there are thousands, which can be made again at any time.
inline void WriteMade(const std::filesystem::path& path, const std::string& content) {
    std::filesystem::create_directories(path.parent_path());
    if (!(std::ofstream(path, std::ios::binary) << content).flush()) throw std::runtime_error("can't write " + path.string());
}
inline std::string ReadMade(const std::filesystem::path& path) {
    auto content = ReadFile(path.string());
    if (!content) throw std::runtime_error(content.Error().details);
    return *content;
}

// Runs `make`, and puts the place in the table before any error: "english/songs.tsv:4: there is no picture boatt":
//
//   for (auto& row : standin::ReadRows("english/songs")) InRow(row, [&] { CheckPicture(row["image"]); });
template <class Make>
auto At(const std::string& place, Make make) {
    try {
        return make();
    } catch (const standin::Json::type_error&) {
        throw std::runtime_error(place + ": there is a text instead of a number, or a number instead of a text");
    } catch (const std::exception& e) {
        throw std::runtime_error(place + ": " + e.what());
    }
}
template <class Make>
auto InRow(const standin::Json& row, Make make) { return At(row.at(standin::kRowPlace), make); }

// Throws unless all of these columns are filled in.
inline void CheckFields(const standin::Json& row, const std::vector<std::string>& columns) {
    for (auto& column : columns)
        if (!row.contains(column) || row[column] == "") throw std::runtime_error("the column " + column + " is empty: is a tab missing, or the column's name misspelt?");
}

// Reads a table in which these columns are filled in, and the first of them holds a different number in each row.
inline standin::Json ReadNumbered(const std::string& table, const std::vector<std::string>& columns) {
    auto rows = standin::ReadRows(table);
    std::set<standin::Json> numbers;
    for (auto& row : rows)
        InRow(row, [&] {
            CheckFields(row, columns);
            auto& number = row[columns[0]];
            if (!number.is_number()) throw std::runtime_error(columns[0] + " isn't a number: " + number.dump());
            if (!numbers.insert(number).second) throw std::runtime_error("an earlier row has the same " + columns[0] + ", " + number.dump());
        });
    return rows;
}

// Throws if the other table lacks this value: lists go by that table, and the row would never show.
inline void CheckListed(const standin::Json& row, const std::string& column, const std::string& table) {
    for (auto& listed : standin::ReadTable(table))
        if (listed.at(column) == row.at(column)) return;
    throw std::runtime_error(table + ".tsv has no " + column + " " + row.at(column).dump());
}

// Throws if there is no such picture: a misspelt one would leave a hole in a game or a film.
inline void CheckPicture(const std::string& name) {
    if (!FileExists(Folders::Assets() + "/pictures/" + name + ".svg")) throw std::runtime_error("there is no picture " + name);
}

// The licence that packs with pictures from assets/pictures must bring along.
inline ZippedFile LicenceOfPictures(const std::string& folder) {
    return {folder + "README.md", ReadMade(std::filesystem::path(Folders::Assets()) / "pictures/README.md")};
}

// Turns scenes and folders below resource_android/ into bundles, as `tools/pack` does.
inline std::vector<ZippedFile> Bundled(const std::vector<ZippedFile>& files) {
    const std::string top = "resource_android/";
    std::map<std::string, std::vector<PackedFiles::File>> bundles;
    std::vector<ZippedFile> packed;
    for (auto& [name, content] : files) {
        auto inner = name.substr(std::min(top.size(), name.size()));
        auto end = inner.find('/');
        if (!name.starts_with(top)) packed.push_back({name, content});
        else if (end == inner.npos) bundles[inner.substr(0, inner.rfind('.'))].push_back({inner, content});
        else bundles[inner.substr(0, end)].push_back({inner.substr(end + 1), content});
    }
    for (auto& [name, contents] : bundles) packed.push_back({top + name, PackedFiles::Pack(contents)});
    return packed;
}

// Writes a zip file for each pack, and "packs.tsv". A pack that hasn't changed keeps its file, whose time is the pack's version.
inline void WriteShelf(const std::filesystem::path& folder, const std::vector<MadePack>& packs) {
    namespace fs = std::filesystem;
    std::error_code none;
    fs::remove(folder / "packs.tsv", none);
    std::set<std::string> written;
    std::string table;
    for (auto& pack : packs) {
        auto zip = MakeZip(pack.files);
        if (!zip) throw std::runtime_error(zip.Error().details);
        auto file = ObjectStoreHashOf(*zip) + ".zip";
        if (!fs::exists(folder / file)) {
            WriteMade(folder / "unfinished", *zip);
            fs::rename(folder / "unfinished", folder / file);
        }
        written.insert(file);
        std::string names, values;
        for (auto& [name, value] : pack.about) {
            names += name + "\t";
            values += value + "\t";
        }
        if (table.empty()) table = names + "file\n";
        table += values + file + "\n";
    }
    WriteMade(folder / "packs.tsv", table);
    written.insert("packs.tsv");
    std::vector<fs::path> old;
    for (auto& entry : fs::directory_iterator(folder))
        if (!written.contains(entry.path().filename())) old.push_back(entry);
    for (auto& path : old) fs::remove_all(path);
}

// Runs `tools/pack`, which lies beside this program. Returns the files of assets/ that it has read.
inline std::set<std::string> RunPack(const std::string& options, const std::filesystem::path& source, const std::filesystem::path& target) {
    auto quoted = [](const std::filesystem::path& path) { return " '" + Replace(path.string(), "'", "'\\''") + "'"; };
    auto reads = target.string() + ".d";
    auto command = "nice" + quoted(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "pack") + " --reads" + quoted(reads) + options +
                   quoted(source) + quoted(target);
    if (std::system(command.c_str()) != 0) throw std::runtime_error("this command failed: " + command);
    return TakeDepfile(reads);
}

// The files that `tools/pack` makes of the folder and what is `added` to it, once they are checked.
inline std::vector<ZippedFile> Packed(const std::filesystem::path& folder, const std::vector<ZippedFile>& added) {
    namespace fs = std::filesystem;
    fs::path stage = fs::temp_directory_path() / ("stage-" + std::to_string(getpid())), packed = stage.string() + "-packed";
    fs::copy(folder, stage, fs::copy_options::recursive);
    for (auto& file : added) WriteMade(stage / file.name, file.content);
    RunPack(" --unpacked", stage, packed);
    std::vector<ZippedFile> files;
    for (auto& entry : fs::recursive_directory_iterator(packed))
        if (entry.is_regular_file()) files.push_back({fs::relative(entry.path(), packed).generic_string(), ReadMade(entry.path())});
    fs::remove_all(stage);
    fs::remove_all(packed);
    return files;
}

// Levels that share their games. `folder` holds a pack with one scene.xml, which serves under several names. It is packed
// and checked once, together with what is `added`; each level only adds the text "lesson" to the resources.
class SharedLevel {
public:
    SharedLevel(const std::filesystem::path& folder, std::span<const char* const> scenes, std::vector<ZippedFile> added = {}) {
        auto scene = ReadMade(folder / "resource_android/scene.xml");
        for (auto* name : scenes) added.push_back({std::string("resource_android/") + name + ".xml", scene});
        files = Packed(folder, added);
        std::erase_if(files, [](auto& file) { return file.name == "resource_android/scene"; });
    }

    // The files of a level with these scenes, or with all when none are named.
    std::vector<ZippedFile> With(const std::string& lesson, const std::vector<std::string>& scenes = {}) const {
        std::vector<ZippedFile> pack;
        for (auto& [name, content] : files) {
            auto plain = std::filesystem::path(name).filename().string();
            if (plain.starts_with("scene_") && !scenes.empty() && std::ranges::count(scenes, plain) == 0) continue;
            pack.push_back({name, plain == "levelresources" ? WithLesson(content, lesson) : content});
        }
        return pack;
    }

private:
    static std::string WithLesson(const std::string& bundle, const std::string& lesson) {
        auto opened = PackedFiles::Open(bundle);
        if (!opened) throw std::runtime_error(opened.Error().details);
        auto contents = opened->Files();
        contents.push_back({"lesson.txt", lesson});
        return PackedFiles::Pack(contents);
    }

    std::vector<ZippedFile> files;
};

// ---------- Films

// Makes a film of each list of texts. All films use the same folder (with film.xml, see content/README.md), whose module
// names the texts in a field, like the one in content/made/knowledge/film. Films take a while to make, so those that any
// checkout has made before come from a cache.
class FilmStudio {
public:
    // With the kind ".png", only the last picture of each film is kept.
    explicit FilmStudio(std::filesystem::path folder, std::string kind = ".mp4") : folder(std::move(folder)), kind(std::move(kind)) {}

    // The films in the same order; up to four are made at once. While you design them, MOKALA_FILMS=2 makes only the first two,
    // which then stand in for the others. `rows` are the table rows of the films, if each has its own; errors name them.
    std::vector<std::string> Make(std::vector<std::vector<ZippedFile>> orders, const standin::Json& rows = {}) const {
        auto* few = std::getenv("MOKALA_FILMS");
        size_t most = few ? std::max(1, std::atoi(few)) : orders.size();
        for (size_t i = most; i < orders.size(); ++i) orders[i] = orders[i % most];
        std::vector<std::string> films(orders.size());
        std::atomic<size_t> next = 0;
        std::vector<std::future<void>> workers;
        for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 1u, 4u); ++i)
            workers.push_back(std::async(std::launch::async, [&] {
                for (size_t order; (order = next++) < orders.size();) {
                    auto make = [&] { return Film(orders[order]); };
                    films[order] = rows.empty() ? make() : InRow(rows[order], make);
                }
            }));
        for (auto& worker : workers) worker.get();
        return films;
    }

private:
    std::string Film(const std::vector<ZippedFile>& texts) const {
        namespace fs = std::filesystem;
        fs::create_directories(BuildCache());
        auto own = HashOf(texts);
        if (auto film = PlaceOf(own); IsMade(film)) return ReadMade(film);
        int lock = open((BuildCache() / (own + ".lock")).c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);  // another checkout may be making it
        flock(lock, LOCK_EX);
        if (!IsMade(PlaceOf(own))) Shoot(texts, own);
        close(lock);
        return ReadMade(PlaceOf(own));
    }

    static bool IsMade(const std::filesystem::path& film) {
        std::error_code isMissing;
        return std::filesystem::file_size(film, isMissing) && !isMissing;  // a power cut leaves empty files
    }

    void Shoot(const std::vector<ZippedFile>& texts, const std::string& own) const {
        namespace fs = std::filesystem;
        auto stage = BuildCache() / ("film-" + own);  // the lock keeps others away from here
        fs::remove_all(stage);
        fs::copy(folder, stage, fs::copy_options::recursive);
        for (auto& text : texts) WriteMade(stage / text.name, text.content);
        auto unfinished = stage.string() + kind;
        auto shown = RunPack("", stage, unfinished);
        auto known = Shown(own);  // what another checkout has found
        shown.insert(known.begin(), known.end());
        WriteMade(BuildCache() / (own + ".shown"), Join({shown.begin(), shown.end()}, "\n"));
        fs::rename(unfinished, PlaceOf(own));
        fs::remove_all(stage);
    }

    // The files of assets/ that the film showed or played when it was last made.
    static std::set<std::string> Shown(const std::string& own) {
        auto names = Split(ReadFile((BuildCache() / (own + ".shown")).string()).ValueOr(""), "\n");
        return {names.begin(), names.end()};
    }
    // The place of the film in the cache, which depends on its own files and on the present state of those in assets/.
    std::filesystem::path PlaceOf(const std::string& own) const {
        auto all = own;
        for (auto& name : Shown(own)) all += name + HashOfAsset(name);
        return BuildCache() / (ObjectStoreHashOf(all) + kind);
    }
    static std::string HashOfAsset(const std::string& name) {
        static std::mutex mutex;
        static std::map<std::string, std::string> known;
        std::lock_guard lock(mutex);
        auto& hash = known[name];
        if (hash.empty()) hash = ObjectStoreHashOf(ReadFile(Folders::Assets() + "/" + name).ValueOr(""));
        return hash;
    }
    // The hash of the film's own files, of the voice, and of the rules for reading aloud. Only new voices read those rules, so
    // the film's list of files may lack them.
    std::string HashOf(const std::vector<ZippedFile>& texts) const {
        namespace fs = std::filesystem;
        std::vector<fs::path> paths;
        for (auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) paths.push_back(entry);
        std::sort(paths.begin(), paths.end());
        auto all = kVoiceVersion + ReadMade(fs::path(Folders::Assets()) / "readings.txt");
        for (auto& path : paths) all += path.filename().string() + ReadMade(path);
        for (auto& text : texts) all += text.name + text.content;
        return ObjectStoreHashOf(all);
    }

    std::filesystem::path folder;
    std::string kind;
};
