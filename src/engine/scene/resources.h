#pragma once
#include "engine/core/asset.h"
#include "engine/core/registry.h"

namespace engine {

// Built-in resources live below assets/ and are named by their path without extension, whatever the case:
// Load<Sprite>("ui/star"). Missing ones give none. While somebody holds one, the same path gives the same object.
Shared<Asset> LoadAsset(std::string_view path, const TypeInfo& kind);
template <class T> Shared<T> Load(std::string_view path) { return static_cast<T*>(LoadAsset(path, TypeOf<T>()).Get()); }

// All of one kind directly in a folder, in natural order of their names.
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

// How a kind of asset is made from a file: one static row beside the class. The same rows serve bundles.
//   static AssetKind sounds(typeid(AudioClip), {"mp3", "wav"}, [](const AssetFile& file) -> Shared<Asset> { … });
struct AssetFile {
    std::string path;   // for messages, with extension
    std::string bytes;
};
struct AssetKind {
    // Throws on broken files, and the caller logs it. None means that it has told what is wrong itself.
    using Reader = Shared<Asset> (*)(const AssetFile&);
    AssetKind(const std::type_info& type, std::vector<std::string> extensions, Reader read);

    static const AssetKind* Of(const TypeInfo& kind);  // null for kinds that no file gives
    Shared<Asset> Read(const AssetFile& file) const;   // a broken file gives one log entry and none

    const std::type_info& type;
    std::vector<std::string> extensions;
    Reader read;
};

// Makes what no file has, such as a glyph picture or a spoken clip. Asked after the files, in the order of registration;
// none means "not mine".
struct AssetProvider {
    using Maker = Shared<Asset> (*)(std::string_view path);
    AssetProvider(const std::type_info& type, Maker make);
};

// Text files as they are.
class TextAsset : public Asset {
public:
    std::string text;
};

std::string AssetFolder();  // where the built-in resources are
// Lower-case path with extension → file, for everything in there.
const std::map<std::string, std::string>& ResourceFiles();
std::string ReadResourceFile(const std::string& file);

}  // namespace engine
