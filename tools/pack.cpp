/*
 * Turns a source folder into a pack in memory, checks it, and only then writes it. Collect walks
 * the folder and fills a Contents with finished files, along with the bundles and code modules
 * that can be checked. Mistakes in these are gathered as texts, so that one run reports them
 * together, while failed reads and writes are thrown and end the run in main. A target that ends
 * in .mp4 or .png takes a shorter way, straight to the film maker.
 */
#include <cstdio>
#include <filesystem>

#include "build_cache.h"
#include "depfile.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/io/zip.h"
#include "engine/prelude.h"
#include "engine/run/film_maker.h"
#include "engine/run/folders.h"
#include "engine/scene/bundle.h"
#include "engine/script/script_domain.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(pack [--unpacked] [--password WORD] [--reads FILE] SOURCE TARGET

Makes a pack of the folder SOURCE: a zip file in the folder TARGET, whose name is the hash that the object store gives it.
With --unpacked, writes the files of the pack to TARGET instead. These folders and scenes are converted, all else is copied:
  resource_android/NAME/      becomes the bundle NAME: pictures, sounds, texts, templates, scenes, by their path in there
  resource_android/NAME.xml   becomes the bundle NAME with this scene alone
  thumbnail_android/…         the same
  dll/NAME/                   becomes the code module NAME: all its .lua texts, in natural order
  …/NAME.mp4/                 becomes the film NAME.mp4: its scene film.xml is played and filmed
If SOURCE is the folder of a film, TARGET is the film itself (.mp4), or its last picture (.png).
With --reads, FILE lists the files of the program that were read, for ninja.
Scenes, templates and modules are checked. If one has mistakes, they are printed, and no pack is made.
)";

struct Options {
    bool unpacked = false;
    std::string password, reads, source, target;
};

// Turns a failed read into an exception, which main prints before it returns 1. Callers can thus
// use the content without a test.
std::string Read(const fs::path& file) {
    auto content = ReadFile(file);
    if (!content) throw std::runtime_error(content.Error().details);
    return *content;
}

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    // The iterator promises no order. Sorting lets the same folder give the same bytes, and so the
    // same hash in the pack's name. In natural order, 2.lua comes before 10.lua.
    std::sort(files.begin(), files.end(), [](auto& a, auto& b) { return NaturalLess(a.string(), b.string()); });
    return files;
}

// Names in the bundle are relative to `folder`: with resource_android/boat as the folder,
// resource_android/boat/img/sail.png is stored as img/sail.png.
std::string MakeBundle(const std::vector<fs::path>& paths, const fs::path& folder) {
    std::vector<ZippedFile> contents;
    for (auto& path : paths) contents.push_back({fs::relative(path, folder).generic_string(), Read(path)});
    std::vector<PackedFiles::File> files;
    for (auto& file : contents) files.push_back({file.name, file.content});
    return PackedFiles::Pack(files);
}

// Puts all texts into one, each in a block that keeps its local names to itself.
std::string MakeModule(const fs::path& folder) {
    // The line break before each `end` matters: if a text closes with a Lua comment and no line
    // break, the `end` would become part of that comment. The file name after `do` is itself a
    // comment, for people who read the module.
    std::string module;
    for (auto& file : FilesBelow(folder))
        if (file.extension() == ".lua") module += "do -- " + file.filename().string() + "\n" + Read(file) + "\nend\n";
    return module;
}

// What a folder becomes: the files of the pack, and the bundles and modules that can be checked.
struct Contents {
    std::vector<ZippedFile> files;
    std::vector<Shared<Bundle>> bundles;
    Shared<ScriptDomain> domain = Make<ScriptDomain>();  // scenes may use the classes of the code modules
    std::vector<std::string> problems;

    // `paths` are the files to pack, and `top` is the folder that their names start from. The
    // bundle for the check is read back from the packed bytes, so the check covers what goes into
    // the pack.
    void AddBundle(const std::string& name, const std::vector<fs::path>& paths, const fs::path& top) {
        files.push_back({name, MakeBundle(paths, top)});
        bundles.push_back(Bundle::FromBytes(files.back().content, name));
    }
    void AddModule(const std::string& name, const fs::path& folder) {
        files.push_back({name, MakeModule(folder)});
        // Loading is the check of a module. A failure is noted and not thrown, so later modules
        // are still tried.
        if (auto loaded = domain->Load(files.back().content, name); !loaded) problems.push_back(loaded.Error().details);
    }
    void AddFilm(const std::string& name, const fs::path& folder) {
        // The process id keeps programs that run at the same time from writing to the same film.
        auto file = fs::temp_directory_path() / ("film" + std::to_string(getpid()) + ".mp4");
        MakeFilm(folder, file);
        files.push_back({name, Read(file)});
        fs::remove(file);
    }
    // Call this once everything is collected: a scene may use a class from a module that was added
    // after its bundle. The domain is current only during the check.
    void Check() {
        ScriptDomain::SetCurrent(domain);
        for (auto& bundle : bundles) {
            auto found = bundle->Check();
            problems.insert(problems.end(), found.begin(), found.end());
        }
        ScriptDomain::SetCurrent(nullptr);
    }
};

// Looks at the last part of the path alone, so such a folder counts at any depth of the source.
bool HoldsBundles(const fs::path& folder) {
    return folder.filename() == "resource_android" || folder.filename() == "thumbnail_android";
}

// Adds everything in one folder of the pack, including its inner folders.
void Collect(const fs::path& source, const fs::path& folder, Contents& contents) {
    std::vector<fs::path> entries(fs::directory_iterator(folder), {});
    // Sorted for the same reason as in FilesBelow: the order of the files goes into the zip, and
    // the zip's hash is its name.
    std::sort(entries.begin(), entries.end());
    for (auto& entry : entries) {
        // The name starts at the source and not at `folder`, so inner folders keep their full path
        // in the pack: SOURCE/dll/game becomes dll/game.
        auto name = fs::relative(entry, source).generic_string();
        bool isFolder = fs::is_directory(entry);
        // The first case that fits wins, and the parent folder is asked before the entry's own
        // name. A folder clip.mp4 in resource_android is thus a bundle, and elsewhere a film,
        // unless it lies in dll. Bundles, modules and films take in their whole folder, so Collect
        // doesn't go into them. For a single scene the last four characters, ".xml", are cut:
        // resource_android/boat.xml becomes resource_android/boat.
        if (isFolder && HoldsBundles(folder)) contents.AddBundle(name, FilesBelow(entry), entry);
        else if (isFolder && folder.filename() == "dll") contents.AddModule(name, entry);
        else if (isFolder && entry.extension() == ".mp4") contents.AddFilm(name, entry);
        else if (isFolder) Collect(source, entry, contents);
        else if (HoldsBundles(folder) && entry.extension() == ".xml")
            contents.AddBundle(name.substr(0, name.size() - 4), {entry}, folder);
        else contents.files.push_back({name, Read(entry)});
    }
}

void Write(const fs::path& path, const std::string& content) {
    // The names of files may contain folders that don't exist in the target yet.
    fs::create_directories(path.parent_path());
    if (auto written = WriteFile(path, content); !written) throw std::runtime_error(written.Error().details);
}

void WriteZip(const std::vector<ZippedFile>& files, const Options& options) {
    auto zip = MakeZip(files, options.password);
    if (!zip) throw std::runtime_error(zip.Error().details);
    // The name depends on the content alone, so an unchanged pack gets the same name again. It is
    // printed for the caller, who can't know it beforehand.
    auto name = ObjectStoreHashOf(*zip) + ".zip";
    Write(fs::path(options.target) / name, *zip);
    std::printf("%s\n", name.c_str());
}

void WriteFolder(const std::vector<ZippedFile>& files, const Options& options) {
    for (auto& file : files) Write(fs::path(options.target) / file.name, file.content);
}

int Run(const Options& options) {
    // The ending of the target decides before anything is collected, so --unpacked and --password
    // have no effect on a film.
    if (auto kind = fs::path(options.target).extension(); kind == ".mp4" || kind == ".png") {
        MakeFilm(options.source, options.target);
        return 0;
    }
    Contents contents;
    Collect(options.source, options.source, contents);
    contents.Check();
    // Nothing has been written to the target at this point, so a pack with mistakes leaves it as
    // it was.
    for (auto& problem : contents.problems) std::fprintf(stderr, "%s\n", problem.c_str());
    if (!contents.problems.empty()) return 1;
    if (options.unpacked) WriteFolder(contents.files, options);
    else WriteZip(contents.files, options);
    return 0;
}

// Gives nothing if an option is unknown, if its value is missing, or if there aren't exactly two
// folders. Options and folders may come in any order.
std::optional<Options> Parse(std::vector<std::string> arguments) {
    Options options;
    std::vector<std::string> folders;
    for (size_t i = 0; i < arguments.size(); ++i) {
        // An option that needs a value takes the next argument, whatever it looks like. As the
        // last argument it fails the test of i + 1, falls through to the case for "--", and is
        // refused.
        if (arguments[i] == "--unpacked") options.unpacked = true;
        else if (arguments[i] == "--password" && i + 1 < arguments.size()) options.password = arguments[++i];
        else if (arguments[i] == "--reads" && i + 1 < arguments.size()) options.reads = arguments[++i];
        else if (arguments[i].starts_with("--")) return std::nullopt;
        else folders.push_back(arguments[i]);
    }
    if (folders.size() != 2) return std::nullopt;
    options.source = folders[0];
    options.target = folders[1];
    return options;
}

}  // namespace

int main(int argc, char** argv) {
    auto options = Parse({argv + 1, argv + argc});
    if (!options) {
        // Help that was asked for goes to stdout with 0. Wrong arguments give the same text on
        // stderr with 2, which tells them apart from a failed pack with 1.
        bool asked = argc == 2 && std::string_view(argv[1]) == "--help";
        std::fputs(kUsage, asked ? stdout : stderr);
        return asked ? 0 : 2;
    }
    try {
        BuildTypes();
        // Must come before Run, whose reads are to be listed.
        if (!options->reads.empty()) FilesRead::Watch();
        Folders::SetPersistent(BuildCache());  // voices of films are cached there
        int result = Run(*options);
        // Written even if Run found mistakes and returned 1, but not after an exception.
        if (!options->reads.empty()) WriteDepfile(options->reads);
        World::Shutdown();
        StopWorkers();
        return result;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "pack: %s\n", e.what());
        return 1;
    }
}
