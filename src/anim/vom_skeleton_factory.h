#pragma once
#include "engine/scene/resources.h"
#include "engine/skeleton/skeleton_factory.h"

// Provides skeletons and pictures from packs, besides the built-in ones. Packs register theirs by path, of which only the
// part after "Resources" counts, without the extension:
//
//   VomSkeletonFactory::GetVomFactory()->AddTextAsset("Assets/Resources/cards/duck.json", text);
//   factory->LoadSkeleton("cards/duck");
class VomSkeletonFactory : public SkeletonFactory {
public:
    // By name. Read these only on the main thread; the functions below can be called on any thread.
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
