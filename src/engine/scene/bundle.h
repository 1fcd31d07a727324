#pragma once
#include "engine/core/task.h"
#include "engine/scene/packed_files.h"
#include "engine/scene/resources.h"

namespace engine {

// The resources and scenes of a downloaded pack, in one file that `tools/pack` writes. While a bundle is loaded, its
// scenes can be loaded by their names. What its files refer to is looked for in the bundle itself, then in the other
// loaded ones, then among the built-in resources.
class Bundle : public Asset {
public:
    // From a path or file address; read and decoded in the background, several at once. None when there is no such
    // file or it is broken, which is logged.
    static Async<Shared<Bundle>> LoadAsync(std::string_view pathOrAddress);
    static Shared<Bundle> FromBytes(std::string bytes, std::string name);

    // By full name, with or without extension, whatever the case. The project folder in front of a name doesn't count.
    Shared<Asset> Get(std::string_view name, const TypeInfo& kind);
    template <class T> Shared<T> Get(std::string_view name) { return static_cast<T*>(Get(name, TypeOf<T>()).Get()); }

    // In all bundles: read anew when they are next asked for, as a module has declared the classes in them again.
    static void ForgetTemplates();

    std::vector<std::string> FileNames() const;
    std::vector<std::string> SceneNames() const;
    // All that is wrong with its scenes, templates and data records.
    std::vector<std::string> Check();

protected:
    // Every asset that came from it reads as none from then on, and its scenes are no longer there.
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
