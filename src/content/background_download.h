#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "content/service.h"

// Fetches the next levels one after another while the child plays. When a child taps a level, its map stops this before
// it prepares that level. Stopping empties the list, but keeps packs that are here, whole or in part.
class BackgroundDownload {
public:
    struct Rules {
        AppType course;
        bool mayAsk;   // may ask a parent, or say why it can't go on
        bool unpacks;
        int attempts;  // before a batch that fails is given up
    };
    explicit BackgroundDownload(const Rules& rules) : rules(rules) {}
    virtual ~BackgroundDownload() = default;

    bool IsDownloading = false;
    void AddItem(int levelId);  // unless it is here or listed already, or downloads aren't allowed now
    void StartDownload();
    void StopDownload();

    // What a level needs, in the order in which it is played; maps pass the same list to `AddPacks` for a tapped level.
    // Packs that don't exist are empty.
    virtual std::vector<Pack> PacksOf(int levelId) = 0;

protected:
    virtual bool IsAllowed(bool silently) const;
    bool Add(int id, const std::vector<Pack>& packs);
    void AddFirst(int id, const std::vector<Pack>& packs);  // puts off the batch that is being fetched
    Pack First() const { return downloadList.empty() ? Pack() : downloadList[0].packs[0]; }

private:
    struct Batch {
        int id;
        std::vector<Pack> packs;
        int attempts = 0;
        Shared<BatchDownloadQueue> queue;
    };
    void DownloadNext();
    void Fill(Batch& batch);
    void End(const std::string& error);

    const Rules& rules;
    std::vector<Batch> downloadList;
};

// What the literacy course knows about a level of its map. That course sets `describe`.
struct LiteracyLevel {
    bool exists = true;
    int examId = 0;         // of a test; a test needs only these two packs
    int examGenericId = 0;  // its library pack, if any
    static inline std::function<LiteracyLevel(int levelId)> describe;
};

class LevelBGDownload : public BackgroundDownload, public Service<LevelBGDownload> {
public:
    LevelBGDownload();
    std::vector<Pack> PacksOf(int levelId) override;
};
class EnglishLevelBGDownload : public BackgroundDownload, public Service<EnglishLevelBGDownload> {
public:
    EnglishLevelBGDownload();
    std::vector<Pack> PacksOf(int levelId) override;
};
class MathLevelBGDownload : public BackgroundDownload, public Service<MathLevelBGDownload> {
public:
    MathLevelBGDownload();
    std::vector<Pack> PacksOf(int levelId) override;
};
