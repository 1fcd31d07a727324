#pragma once
#include "engine/core/asset.h"
#include "engine/core/registry.h"

namespace engine {

// Finds an asset by the name that a file uses for it.
using AssetFinder = std::function<Shared<Asset>(std::string_view path, const TypeInfo& kind)>;

// Built-in resources live below assets/ and are named by their path without extension, in upper or lower case:
// Load<Sprite>("ui/star"). Null if there is none. While an asset is held, the same path gives the same object.
Shared<Asset> LoadAsset(std::string_view path, const TypeInfo& kind);
template <class T> Shared<T> Load(std::string_view path) { return static_cast<T*>(LoadAsset(path, TypeOf<T>()).Get()); }

// All of one kind directly in a folder, in natural order of their names; or all sprites of a sheet, in its order.
std::vector<Shared<Asset>> LoadFolder(std::string_view folder, const TypeInfo& kind);
template <class T> std::vector<Shared<T>> LoadAll(std::string_view folder) {
    std::vector<Shared<T>> all;
    for (auto& asset : LoadFolder(folder, TypeOf<T>())) all.push_back(static_cast<T*>(asset.Get()));
    return all;
}

// The latest assets are kept for a while, so that those used again and again are read only once. This drops them,
// except those that are still held elsewhere.
void ReleaseUnused();
std::vector<Shared<Asset>> LiveAssets();

// For loading ahead: `FindLoaded` gives null if the asset isn't in memory; `KeepLoaded` makes one that was read
// elsewhere the asset of this path.
Shared<Asset> FindLoaded(std::string_view path, const TypeInfo& kind);
void KeepLoaded(std::string_view path, const TypeInfo& kind, const Shared<Asset>& asset);

// How a kind of asset is made from a file: one static row beside the class. The same rows serve bundles.
//   static AssetKind sounds(typeid(AudioClip), {"mp3", "wav"}, [](const AssetFile& file) -> Shared<Asset> { … });
struct AssetFile {
    std::string path;  // for messages, with extension
    std::string bytes;
    std::string name = {};            // the name that was asked for
    AssetFinder find = &LoadAsset;  // finds what it refers to: in the same bundle, if it came from one
};
struct AssetKind {
    // Throws on broken files, which the caller logs. Null means that it has logged the problem itself.
    using Reader = Shared<Asset> (*)(const AssetFile&);
    AssetKind(const std::type_info& type, std::vector<std::string> extensions, Reader read);

    static const AssetKind* Of(const TypeInfo& kind);
    // Null for a broken file, which is logged.
    Shared<Asset> Read(const AssetFile& file, const TypeInfo& wanted) const;

    const std::type_info& type;
    std::vector<std::string> extensions;
    Reader read;
};

// Data records need no row: Load<BrushData>("brushes/thin") reads <BrushData width="3"/> in assets/brushes/thin.xml.
// Everyone who loads it gets the same record and may change it.

// Makes assets that have no file, such as a character's picture or a spoken clip. Providers are asked after the files,
// in the order of registration; null means "not mine".
struct AssetProvider {
    using Maker = Shared<Asset> (*)(std::string_view path);
    AssetProvider(const std::type_info& type, Maker make);
};

// The contents of a text file.
class TextAsset : public Asset {
public:
    std::string text;
};

// All files of built-in resources, by lower-case path with extension. `name` is the one for messages: "assets/ui/box.xml".
struct ResourceFile {
    std::string name, file;
    std::string Read() const;
};
const std::map<std::string, ResourceFile>& ResourceFiles();

}  // namespace engine
