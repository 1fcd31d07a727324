#pragma once
#include "engine/scene/resources.h"
#include "engine/skeleton/skeleton_factory.h"

// Serves skeletons and pictures that came with packs, and the built-in ones besides. Packs register theirs by path; it goes
// by the part after "Resources", without extension:
//
//   VomSkeletonFactory::GetVomFactory()->AddTextAsset("Assets/Resources/cards/duck.json", text);
//   factory->LoadSkeleton("cards/duck");
class VomSkeletonFactory : public SkeletonFactory {
public:
    // By name. For reading on the main thread; the operations below may be called on any.
    std::map<std::string, Shared<TextAsset>> textAssetList;
    std::map<std::string, Shared<Texture>> texture2DList;

    static VomSkeletonFactory* GetVomFactory();  // the shared one

    void AddTextAsset(const std::string& path, Shared<TextAsset>);
    void AddTexture2D(const std::string& path, Shared<Texture>);
    Shared<TextAsset> LoadTextAsset(const std::string& path);
    Shared<Texture> LoadTexture2D(const std::string& path);
    void Clear() override;

protected:
    std::optional<std::string> FindText(const std::string& path) override;
    Shared<Texture> FindTexture(const std::string& path) override;

private:
    std::mutex listMutex;
};
