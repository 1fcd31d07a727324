#include "engine/scene/resources.h"

#include <filesystem>
#include <fstream>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/run/folders.h"

SC_CLASS(engine::TextAsset, engine::Asset, text)

namespace engine {
namespace {

namespace fs = std::filesystem;

struct KindRow {
    const std::type_info* type;
    std::vector<std::string> extensions;
    AssetKind::Reader read;
};
struct ProviderRow {
    const std::type_info* type;
    AssetProvider::Maker make;
};
std::vector<KindRow>& Kinds() {
    static auto* rows = new std::vector<KindRow>;
    return *rows;
}
std::vector<ProviderRow>& Providers() {
    static auto* rows = new std::vector<ProviderRow>;
    return *rows;
}

// Lower-case path with extension → file, for everything below assets/.
const std::map<std::string, std::string>& Index() {
    static const auto index = [] {
        std::map<std::string, std::string> files;
        std::error_code none;
        for (auto& entry : fs::recursive_directory_iterator(AssetFolder(), none))
            if (entry.is_regular_file()) files[ToLower(fs::relative(entry.path(), AssetFolder()).generic_string())] = entry.path();
        return files;
    }();
    return index;
}

AssetKind texts(typeid(TextAsset), {"txt", "json", "xml", "csv"}, [](const AssetFile& file) -> Shared<Asset> {
    auto text = Make<TextAsset>();
    text->text = file.bytes;
    return text;
});

}  // namespace

AssetKind::AssetKind(const std::type_info& type, std::vector<std::string> extensions, Reader read) {
    Kinds().push_back({&type, std::move(extensions), read});
}
AssetProvider::AssetProvider(const std::type_info& type, Maker make) { Providers().push_back({&type, make}); }

std::string AssetFolder() { return Folders::Assets(); }

Shared<Asset> LoadAsset(std::string_view path, const TypeInfo& kind) {
    for (auto& row : Kinds()) {
        if (*row.type != *kind.cpp) continue;
        for (auto& extension : row.extensions) {
            auto file = Index().find(ToLower(path) + "." + extension);
            if (file == Index().end()) continue;
            std::ifstream stream(file->second, std::ios::binary);
            std::string bytes(std::istreambuf_iterator<char>(stream), {});
            try {
                auto asset = row.read({file->first, std::move(bytes)});
                asset->path = path;
                asset->name = fs::path(file->second).stem().string();
                return asset;
            } catch (const std::exception& e) {
                LogError(file->second + ": " + e.what());
            }
        }
    }
    for (auto& row : Providers())
        if (*row.type == *kind.cpp)
            if (auto asset = row.make(path)) return asset;
    return nullptr;
}

std::vector<Shared<Asset>> LoadFolder(std::string_view folder, const TypeInfo& kind) {
    std::vector<std::string> names;
    std::string prefix = ToLower(folder) + "/";
    for (auto& [path, file] : Index())
        if (path.starts_with(prefix) && path.find('/', prefix.size()) == path.npos) names.push_back(path.substr(0, path.rfind('.')));
    std::sort(names.begin(), names.end(), NaturalLess);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    std::vector<Shared<Asset>> all;
    for (auto& name : names)
        if (auto asset = LoadAsset(name, kind)) all.push_back(asset);
    return all;
}

}  // namespace engine
