#pragma once
#include "engine/core/task.h"
#include "engine/scene/packed_files.h"
#include "engine/scene/resources.h"

namespace engine {

// The resources and scenes of a downloaded pack, in one file that `tools/pack` writes. While a bundle is loaded, its
// scenes can be loaded by their names. Its files may refer to assets in the bundle itself, in other loaded bundles, or
// among the built-in resources; they are looked up in that order.
class Bundle : public Asset {
public:
    // Reads a path or file address and decodes it in the background; several bundles may load at once. Null if the file
    // is missing or broken, which is logged.
    static Async<Shared<Bundle>> LoadAsync(std::string_view pathOrAddress);
    static Shared<Bundle> FromBytes(std::string bytes, std::string name);

    // By full name, with or without extension, in upper or lower case. The project folder in front of a name is ignored.
    Shared<Asset> Get(std::string_view name, const TypeInfo& kind);
    template <class T> Shared<T> Get(std::string_view name) { return static_cast<T*>(Get(name, TypeOf<T>()).Get()); }

    // Drops the templates of all bundles, so that they are read again: a module has redeclared the classes in them.
    static void ForgetTemplates();

    std::vector<std::string> FileNames() const;
    std::vector<std::string> SceneNames() const;
    // All problems in its scenes, templates and data records.
    std::vector<std::string> Check();

protected:
    // From then on all references to its assets read as null, and its scenes can't be loaded.
    void OnUnload() override;

private:
    friend struct BundleOpening;
    explicit Bundle(PackedFiles files);
    static Shared<Bundle> Register(Shared<Bundle> bundle, const std::string& name);

    Shared<Asset> Find(std::string_view name, const TypeInfo& kind);  // here, in other bundles, among the built-in ones
    bool HasRoomFor(const Asset& asset);
    const PackedFiles::File* FileFor(std::string_view name, const AssetKind& kind) const;

    std::optional<PackedFiles> files;
    std::map<std::string, const PackedFiles::File*> byName;  // lower-case
    std::map<std::string, Shared<Asset>> assets;             // by kind and lower-case file name
    int64_t pixels = 0, samples = 0;                         // of its pictures and sounds so far
};

}  // namespace engine
