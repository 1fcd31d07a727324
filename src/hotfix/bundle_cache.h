#pragma once
#include "content/service.h"
#include "engine/scene/bundle.h"

// Bundles of packs in memory, by the path that they were asked for by. They stay until the child leaves the level, so
// that all its modules share them. Two of the same file name are never there at once.
//
// How each load ended is told with `Messenger`, to everybody, with the path as it was given.
class BundleCache : public Object {
public:
    using BundleList = std::map<std::string, Shared<Bundle>>;
    std::map<std::string, std::string> dicFileName;  // file name → path

    ~BundleCache() override { BundleCache::Remove(); }

    virtual void Remove();  // all of them, with everything that came from them
    void Remove(const std::string& fileName);

protected:
    SC_PRIVATE;
    // None when it was never loaded, or unloaded elsewhere.
    Bundle* Find(const std::string& path) const;
    // Goes on when nobody waits any more: the bundle is on its way, and only what is noted here can be unloaded.
    Waiting Load(const std::string& path);

    BundleList bundles;

private:
    Task<> Fetch(std::string path);
};

// What a module's code and scenes load their pictures, sounds, templates and texts from.
class AssetBundleManager : public BundleCache, public Service<AssetBundleManager> {
public:
    Shared<Bundle> assetBundle;  // the current one: `ResourcesUtil` reads from it

    // Makes the new bundle the current one. One that was there already is only reported.
    Task<> loadResourcesBundle(std::string path);
    bool CheckComplete(const std::string& path);  // makes it the current one, too
    bool CheckResourcesBundleLoaded(const std::string& path) const { return Find(path); }
    Bundle* GetAssetBundle(const std::string& path) const { return Find(path); }
    BundleList& ResourceBoundleList() { return bundles; }

protected:
    virtual void Use(const Shared<Bundle>& bundle) { assetBundle = bundle; }
};

// That of the Pinyin course. What it loads or clears, it loads or clears for the others too.
class AssetBundleManagerSpell : public AssetBundleManager, public Service<AssetBundleManagerSpell> {
public:
    using Service<AssetBundleManagerSpell>::getInstance;
    using Service<AssetBundleManagerSpell>::DestoryInstance;
    using BundleCache::Remove;
    void Remove() override;

protected:
    void Use(const Shared<Bundle>& bundle) override;
};

// Scenes of packs: they can be opened by their names while their bundle is here.
class SceneBundleManager : public BundleCache, public Service<SceneBundleManager> {
public:
    Task<> LoadSceneBundle(std::string path) { return LoadSceneBundle(std::vector{std::move(path)}); }
    // One after another, and one report for all: the last path, or the first that couldn't be loaded.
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

// Resources of the lesson module that is running, by their path in its project: "GameCard.txt".
class ResourcesUtil {
public:
    // None without a current bundle, or when it has no such thing.
    static Shared<Asset> Load(const std::string& path, const TypeInfo& kind);
    template <class T> static Shared<T> Load(const std::string& path) {
        return static_cast<T*>(Load(path, TypeOf<T>()).Get());
    }
};
