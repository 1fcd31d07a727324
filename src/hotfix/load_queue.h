#pragma once
#include "content/step_queue.h"

// Loads what a scene of a pack needs: its code, its resources, its scenes and the data of its figures.
class LoadQueue : public StepQueue {
public:
    Event<LoadQueue&> OnQueueComplete;
    Event<LoadQueue&, MsgEventArgs> OnQueueQuit;  // the message is empty if the queue was stopped

protected:
    void OnEnd(QueueEnd, const std::string& message) override;
};

// Does nothing if the module is already loaded, since the scenes of a level share it.
class LoadAssemblyItem : public QueueStep {
public:
    LoadAssemblyItem(bool canSkin, std::string path)
        : QueueStep(QueueItemType::LoadRes, canSkin), dllPath(std::move(path)) {}
    Task<Result<>> Run() override;

private:
    std::string dllPath;
};

// A bundle or module that can't be read counts as damaged, so its pack is downloaded again next time.
class LoadBundleStep : public QueueStep {
public:
    struct Rules;
    LoadBundleStep(bool canSkin, std::string path, const Rules& rules)
        : QueueStep(QueueItemType::LoadRes, canSkin), assetPath(std::move(path)), rules(rules) {}
    Task<Result<>> Run() override;

private:
    std::string assetPath;
    const Rules& rules;
};
struct LoadAssetBundleItem : LoadBundleStep {
    LoadAssetBundleItem(bool canSkin, std::string path);
};
struct LoadSceneBundleItem : LoadBundleStep {
    LoadSceneBundleItem(bool canSkin, std::string path);
};
struct EnglishLoadAssetBundleItem : LoadBundleStep {
    EnglishLoadAssetBundleItem(bool canSkin, std::string path);
};
struct EnglishLoadSceneBundleItem : LoadBundleStep {
    EnglishLoadSceneBundleItem(bool canSkin, std::string path);
};

// Never fails, since a level can be played without this data.
class LoadSkeletonCacheItem : public QueueStep {
public:
    LoadSkeletonCacheItem(std::string moduleName, int levelId, bool canSkin, std::string cacheFilePath)
        : QueueStep(QueueItemType::LoadRes, canSkin), moduleName(std::move(moduleName)), levelId(levelId),
          cacheFilePath(std::move(cacheFilePath)) {}
    Task<Result<>> Run() override;

private:
    std::string moduleName;
    int levelId;
    std::string cacheFilePath;
};

using ILoadItem = QueueStep;
using EnglishILoadItem = QueueStep;
using EnglishLoadQueue = LoadQueue;
using EnglishLoadAssemblyItem = LoadAssemblyItem;
using EnglishLoadSkeletonCacheItem = LoadSkeletonCacheItem;
