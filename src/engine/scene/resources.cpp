/*
 * Finds the built-in assets by class and path. Readers for file types and makers of other assets
 * enter themselves into tables when their static objects are constructed. `LoadAsset` asks the
 * cache first, then the files with the extensions of the class, then the makers, and remembers
 * what it gets. The cache doesn't own what it lists, apart from a queue of recent assets, and has
 * no lock.
 */
#include "engine/scene/resources.h"

#include <deque>
#include <filesystem>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/scene/sprite_sheet.h"

SC_CLASS(engine::TextAsset, engine::Asset, text)

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr size_t kRecentCount = 100;

// Made at the first use, because static objects in other files add to it during startup, in an
// order that isn't fixed.
std::vector<const AssetKind*>& Kinds() {
    static auto* rows = new std::vector<const AssetKind*>;
    return *rows;
}

struct ProviderRow {
    const std::type_info* type;
    AssetProvider::Maker make;
};
std::vector<ProviderRow>& Providers() {
    static auto* rows = new std::vector<ProviderRow>;
    return *rows;
}

// All loaded assets, by class and path; and the latest ones, kept alive.
struct Cache {
    // Doesn't keep the assets alive; an entry reads as null when its asset is gone.
    std::unordered_map<std::string, Ref<Asset>> loaded;
    std::deque<Shared<Asset>> recent;
};
Cache& TheCache() {
    static auto* cache = new Cache;
    return *cache;
}

AssetKind texts(typeid(TextAsset), {"txt", "json", "xml", "csv", "lua"}, [](const AssetFile& file) -> Shared<Asset> {
    auto text = Make<TextAsset>();
    text->text = file.bytes;
    return text;
});

// The order of the extensions decides: for a text "notes", notes.txt wins over notes.json. Makers
// are asked only if there is no file at all; a file that can't be read gives null.
Shared<Asset> ReadOrMake(std::string_view path, const TypeInfo& type) {
    if (auto* kind = AssetKind::Of(type)) {
        for (auto& extension : kind->extensions) {
            auto file = ResourceFiles().find(ToLower(path) + "." + extension);
            if (file != ResourceFiles().end())
                return kind->Read({file->second.name, file->second.Read(), std::string(path)}, type);
        }
    }
    for (auto& provider : Providers())
        if (*provider.type == *type.cpp)
            if (auto asset = provider.make(path)) return asset;
    return nullptr;
}

}  // namespace

// The table keeps the address of this object, so it must live as long as anything is loaded.
AssetKind::AssetKind(const std::type_info& type, std::vector<std::string> extensions, Reader read)
    : type(type), extensions(std::move(extensions)), read(read) {
    Kinds().push_back(this);
}
// An exact match wins wherever it stands in the table. Otherwise a class that can be created is
// read as a data record, the kind registered for `Asset` itself.
const AssetKind* AssetKind::Of(const TypeInfo& wanted) {
    const AssetKind* records = nullptr;
    for (auto* kind : Kinds()) {
        if (wanted.cpp && kind->type == *wanted.cpp) return kind;
        if (kind->type == typeid(Asset)) records = kind;
    }
    return wanted.create ? records : nullptr;
}
// Exceptions end here, as a logged error and null. An asset without a name gets that of its file:
// "assets/ui/Ball.png" gives "Ball".
Shared<Asset> AssetKind::Read(const AssetFile& file, const TypeInfo& wanted) const {
    try {
        auto asset = read(file);
        if (!asset) return nullptr;
        if (!asset->Type().Is(wanted)) throw BadValue("holds a " + asset->Type().name + ", not a " + wanted.name);
        if (asset->name.empty()) asset->name = fs::path(file.path).stem().string();
        return asset;
    } catch (const std::exception& e) {
        LogError(file.path + ": " + e.what());
        return nullptr;
    }
}

AssetProvider::AssetProvider(const std::type_info& type, Maker make) { Providers().push_back({&type, make}); }

// Lists the folder once, at the first call, so files added later aren't seen. Keys are lower-case
// and sorted, which `LoadFolder` relies on; the values keep the real spelling for reading.
const std::map<std::string, ResourceFile>& ResourceFiles() {
    static const auto index = [] {
        std::map<std::string, ResourceFile> files;
        std::error_code none;
        for (auto& entry : fs::recursive_directory_iterator(Folders::Assets(), none)) {
            if (!entry.is_regular_file()) continue;
            auto path = entry.path().lexically_relative(Folders::Assets()).generic_string();
            files[ToLower(path)] = {"assets/" + path, entry.path()};
        }
        return files;
    }();
    return index;
}
// A file that can't be read counts as empty.
std::string ResourceFile::Read() const { return ReadFile(file).ValueOr(""); }

// The class is part of the key, so assets of different classes can share a path.
static std::string KeyOf(std::string_view path, const TypeInfo& kind) { return kind.name + ":" + ToLower(path); }

Shared<Asset> FindLoaded(std::string_view path, const TypeInfo& kind) {
    auto known = TheCache().loaded.find(KeyOf(path, kind));
    return known == TheCache().loaded.end() ? nullptr : known->second.Get();
}

// The 101st asset pushes out the oldest, which then lives on only if something else holds it.
// Finding an asset again doesn't move it back in the queue.
void KeepLoaded(std::string_view path, const TypeInfo& kind, const Shared<Asset>& asset) {
    auto& cache = TheCache();
    asset->path = path;
    cache.loaded[KeyOf(path, kind)] = asset.Get();
    cache.recent.push_back(asset);
    if (cache.recent.size() > kRecentCount) cache.recent.pop_front();
}

// Failures aren't remembered, so each request for a missing asset searches again.
Shared<Asset> LoadAsset(std::string_view path, const TypeInfo& kind) {
    if (auto known = FindLoaded(path, kind)) return known;
    auto asset = ReadOrMake(path, kind);
    if (asset) KeepLoaded(path, kind, asset);
    return asset;
}

std::vector<Shared<Asset>> LoadFolder(std::string_view folder, const TypeInfo& type) {
    auto* kind = AssetKind::Of(type);
    if (!kind) return {};
    // For sprites, the name may be that of a sheet instead of a folder.
    if (type.cpp && *type.cpp == typeid(Sprite))
        if (auto sheet = Load<SpriteSheet>(folder)) return {sheet->sprites.begin(), sheet->sprites.end()};
    std::vector<std::string> names;
    // With the slash, "ui" doesn't match "ui2/a.png". In sorted order all names with this prefix
    // stand together, so the loop can stop at the first that differs.
    std::string prefix = ToLower(folder) + "/";
    for (auto file = ResourceFiles().lower_bound(prefix);
         file != ResourceFiles().end() && file->first.starts_with(prefix); ++file) {
        auto dot = file->first.rfind('.');
        // Files in deeper folders are left out.
        bool inside = file->first.find('/', prefix.size()) == std::string::npos;
        bool fits = dot != std::string::npos &&
                    std::count(kind->extensions.begin(), kind->extensions.end(), file->first.substr(dot + 1));
        if (inside && fits) names.push_back(file->first.substr(0, dot));
    }
    std::sort(names.begin(), names.end(), NaturalLess);
    // ball.png and ball.jpg both leave "ball", which is to be loaded once. `unique` only sees
    // neighbours, hence the sorting before.
    names.erase(std::unique(names.begin(), names.end()), names.end());
    std::vector<Shared<Asset>> all;
    for (auto& name : names)
        if (auto asset = LoadAsset(name, type)) all.push_back(asset);
    return all;
}

// Assets held elsewhere survive and are still found by their paths.
void ReleaseUnused() { TheCache().recent.clear(); }

std::vector<Shared<Asset>> LiveAssets() {
    std::vector<Shared<Asset>> all;
    auto& loaded = TheCache().loaded;
    // The one place where keys of vanished assets leave the map; it also keeps nulls out of the
    // result.
    std::erase_if(loaded, [](auto& entry) { return !entry.second; });
    for (auto& [key, asset] : loaded) all.push_back(asset.Get());
    return all;
}

}  // namespace engine
