/*
 * Lets skeletons use texts and textures that were added while the program runs, before the usual
 * resources are tried. Assets are stored under a shortened name, and lookups fall back to the
 * loader or the base factory. One mutex guards both maps; it is held only while they are used, and
 * never during a fallback.
 */
#include "anim/vom_skeleton_factory.h"

SC_CLASS(VomSkeletonFactory, SkeletonFactory, textAssetList, texture2DList, GetVomFactory, AddTextAsset, AddTexture2D, LoadTextAsset,
    LoadTexture2D, Clear)

namespace {

constexpr std::string_view kResources = "Resources";

// "Assets/Resources/figures/vom.json" loses its first 17 characters and its ending, and becomes
// "figures/vom". Lookups don't shorten their path, so they must ask for this form.
std::string NameOf(std::string path) {
    size_t folder = path.rfind(kResources);
    if (folder != path.npos && folder > 0) path.erase(0, folder + kResources.size() + 1);
    size_t dot = path.rfind('.');
    if (dot != path.npos && dot > 0) path.erase(dot);
    return path;
}

}  // namespace

VomSkeletonFactory* VomSkeletonFactory::GetVomFactory() {
    // The pointer is never deleted, so the factory stays usable while other statics are destroyed
    // at exit.
    static auto* factory = new Shared<VomSkeletonFactory>(Make<VomSkeletonFactory>());
    return *factory;
}

void VomSkeletonFactory::AddTextAsset(const std::string& path, Shared<TextAsset> text) {
    std::lock_guard lock(listMutex);
    // After the swap the parameter holds the replaced asset, which is thus released after the
    // lock.
    std::swap(textAssetList[NameOf(path)], text);
}
void VomSkeletonFactory::AddTexture2D(const std::string& path, Shared<Texture> texture) {
    std::lock_guard lock(listMutex);
    std::swap(texture2DList[NameOf(path)], texture);
}

Shared<TextAsset> VomSkeletonFactory::LoadTextAsset(const std::string& path) {
    {
        std::lock_guard lock(listMutex);
        // An entry that holds null is returned as it is, without trying the resources.
        if (auto found = textAssetList.find(path); found != textAssetList.end()) return found->second;
    }
    return Load<TextAsset>(path);
}
Shared<Texture> VomSkeletonFactory::LoadTexture2D(const std::string& path) {
    {
        std::lock_guard lock(listMutex);
        if (auto found = texture2DList.find(path); found != texture2DList.end()) return found->second;
    }
    return Load<Texture>(path);
}

std::optional<std::string> VomSkeletonFactory::FindText(const std::string& path) {
    {
        std::lock_guard lock(listMutex);
        // Here a null entry is passed over, since its text is needed at once.
        if (auto found = textAssetList.find(path); found != textAssetList.end() && found->second) return found->second->text;
    }
    return SkeletonFactory::FindText(path);
}
Shared<Texture> VomSkeletonFactory::FindTexture(const std::string& path) {
    {
        std::lock_guard lock(listMutex);
        if (auto found = texture2DList.find(path); found != texture2DList.end()) return found->second;
    }
    return SkeletonFactory::FindTexture(path);
}

void VomSkeletonFactory::Clear() {
    // Declared outside the locked block, so that the old assets are destroyed when the mutex is
    // free again.
    std::map<std::string, Shared<TextAsset>> oldTexts;
    std::map<std::string, Shared<Texture>> oldTextures;
    {
        std::lock_guard lock(listMutex);
        textAssetList.swap(oldTexts);
        texture2DList.swap(oldTextures);
    }
    SkeletonFactory::Clear();
}
