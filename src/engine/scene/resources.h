#pragma once
#include "engine/core/asset.h"
#include "engine/core/registry.h"

namespace engine {

// Finds an asset by the name that a file gives it.
using AssetFinder = std::function<Shared<Asset>(std::string_view path, const TypeInfo& kind)>;

// Built-in resources live below assets/ and are named by their path without extension, whatever the case:
// Load<Sprite>("ui/star"). Missing ones give none. While somebody holds one, the same path gives the same object.
Shared<Asset> LoadAsset(std::string_view path, const TypeInfo& kind);
template <class T> Shared<T> Load(std::string_view path) { return static_cast<T*>(LoadAsset(path, TypeOf<T>()).Get()); }

// All of one kind directly in a folder, in natural order of their names; or all sprites of a sheet, in its order.
std::vector<Shared<Asset>> LoadFolder(std::string_view folder, const TypeInfo& kind);
template <class T> std::vector<Shared<T>> LoadAll(std::string_view folder) {
    std::vector<Shared<T>> all;
    for (auto& asset : LoadFolder(folder, TypeOf<T>())) all.push_back(static_cast<T*>(asset.Get()));
    return all;
}

// The latest assets are kept for a while, so that what is asked for again and again is read once. This drops them;
// what is still held by anybody stays.
void ReleaseUnused();
std::vector<Shared<Asset>> LiveAssets();

// For those who load ahead: none when it isn't in memory; and what was read elsewhere becomes the asset of this path.
Shared<Asset> FindLoaded(std::string_view path, const TypeInfo& kind);
void KeepLoaded(std::string_view path, const TypeInfo& kind, const Shared<Asset>& asset);

// How a kind of asset is made from a file: one static row beside the class. The same rows serve bundles.
//   static AssetKind sounds(typeid(AudioClip), {"mp3", "wav"}, [](const AssetFile& file) -> Shared<Asset> { … });
struct AssetFile {
    std::string path;  // for messages, with extension
    std::string bytes;
    std::string name = {};            // what it was asked for by
    AssetFinder find = &LoadAsset;  // what it refers to: from the same bundle, if it came from one
};
struct AssetKind {
    // Throws on broken files, and the caller logs it. None means that it has told what is wrong itself.
    using Reader = Shared<Asset> (*)(const AssetFile&);
    AssetKind(const std::type_info& type, std::vector<std::string> extensions, Reader read);

    static const AssetKind* Of(const TypeInfo& kind);
    // A broken file gives one log entry and none.
    Shared<Asset> Read(const AssetFile& file, const TypeInfo& wanted) const;

    const std::type_info& type;
    std::vector<std::string> extensions;
    Reader read;
};

// Data records need no row: <BrushData width="3"/> in assets/brushes/thin.xml is what Load<BrushData>("brushes/thin")
// gives, the same changeable record to all who ask.

// Makes what no file has, such as a glyph picture or a spoken clip. Asked after the files, in the order of
// registration; none means "not mine".
struct AssetProvider {
    using Maker = Shared<Asset> (*)(std::string_view path);
    AssetProvider(const std::type_info& type, Maker make);
};

// Text files as they are.
class TextAsset : public Asset {
public:
    std::string text;
};

// All files of built-in resources, by lower-case path with extension. `name` is how messages call one:
// "assets/ui/box.xml".
struct ResourceFile {
    std::string name, file;
    std::string Read() const;
};
const std::map<std::string, ResourceFile>& ResourceFiles();

}  // namespace engine
