#pragma once
#include "content/service.h"
#include "engine/scene/bundle.h"

// Keeps the bundles of packs in memory, by the path with which they were requested. They stay until the child leaves the level,
// so that all its modules share them. Of two bundles with the same file name, only the newer one is kept.
//
// The result of each load is broadcast with `Messenger`, with the path as it was given.
class BundleCache : public Object {
public:
    using BundleList = std::map<std::string, Shared<Bundle>>;
    std::map<std::string, std::string> dicFileName;  // file name → path

    ~BundleCache() override { BundleCache::Remove(); }

    virtual void Remove();  // unloads all bundles and everything that came from them
    void Remove(const std::string& fileName);

protected:
    SC_PRIVATE;
    // Returns null if the bundle was never loaded or has been unloaded elsewhere.
    Bundle* Find(const std::string& path) const;
    // The load continues even if nobody waits any more: only bundles that are registered here can be unloaded.
    Waiting Load(const std::string& path);

    BundleList bundles;

private:
    Task<> Fetch(std::string path);
};

// The bundles with the pictures, sounds, templates and texts of a module's code and scenes.
class AssetBundleManager : public BundleCache, public Service<AssetBundleManager> {
public:
    Shared<Bundle> assetBundle;  // the current bundle, from which `ResourcesUtil` reads

    // Loads a bundle and makes it the current one. If it is already loaded, this only reports success.
    Task<> loadResourcesBundle(std::string path);
    bool CheckComplete(const std::string& path);  // also makes it the current one
    bool CheckResourcesBundleLoaded(const std::string& path) const { return Find(path); }
    Bundle* GetAssetBundle(const std::string& path) const { return Find(path); }
    BundleList& ResourceBoundleList() { return bundles; }

protected:
    virtual void Use(const Shared<Bundle>& bundle) { assetBundle = bundle; }
};

// The Pinyin course's version. Whatever it loads or clears also applies to `AssetBundleManager`.
class AssetBundleManagerSpell : public AssetBundleManager, public Service<AssetBundleManagerSpell> {
public:
    using Service<AssetBundleManagerSpell>::getInstance;
    using Service<AssetBundleManagerSpell>::DestoryInstance;
    using BundleCache::Remove;
    void Remove() override;

protected:
    void Use(const Shared<Bundle>& bundle) override;
};

// Scenes of packs, which can be opened by name while their bundle is loaded.
class SceneBundleManager : public BundleCache, public Service<SceneBundleManager> {
public:
    Task<> LoadSceneBundle(std::string path) { return LoadSceneBundle(std::vector{std::move(path)}); }
    // Loads the bundles one after another and reports once: the last path, or the first that couldn't be loaded.
    Task<> LoadSceneBundle(std::vector<std::string> paths);
    bool CheckComplete(const std::string& path) const { return Find(path); }
    bool CheckCompleteList(const std::vector<std::string>& paths) const;
    BundleList& SceneBoundleList() { return bundles; }
};

class SceneBundleManagerSpell : public SceneBundleManager, public Service<SceneBundleManagerSpell> {
public:
    using Service<SceneBundleManagerSpell>::getInstance;
    using Service<SceneBundleManagerSpell>::DestoryInstance;
    using BundleCache::Remove;
    void Remove() override;
};

// The resources of the running lesson module, by their path in its project, such as "GameCard.txt".
class ResourcesUtil {
public:
    // Returns null if there is no current bundle or if it lacks the resource.
    static Shared<Asset> Load(const std::string& path, const TypeInfo& kind);
    template <class T> static Shared<T> Load(const std::string& path) {
        return static_cast<T*>(Load(path, TypeOf<T>()).Get());
    }
};
