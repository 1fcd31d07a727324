#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"
#include "content/service.h"

// Fetches what the child will want next, while it plays, one level after the other. A map stops it before it prepares a
// level that was tapped, and forgets with that what was still to come; whole and half packs stay.
class BackgroundDownload {
public:
    struct Rules {
        AppType course;
        bool mayAsk;   // the parent, or tell why it can't go on
        bool unpacks;
        int attempts;  // for a zip that isn't what its name says
    };
    explicit BackgroundDownload(const Rules& rules) : rules(rules) {}
    virtual ~BackgroundDownload() = default;

    bool IsDownloading = false;
    void AddItem(int levelId);  // unless it is there, listed already, or nothing may be fetched now
    void StartDownload();
    void StopDownload();

    // What a level needs, in the order in which it is played; maps prepare a tapped level with the same (`AddPacks`).
    // Packs that don't exist are empty.
    virtual std::vector<Pack> PacksOf(int levelId) = 0;

protected:
    virtual bool IsAllowed(bool silently) const;
    bool Add(int id, const std::vector<Pack>& packs);
    void AddFirst(int id, const std::vector<Pack>& packs);  // what is under way waits until it is here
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

// What the literacy course knows of a level of its map. It fills in `describe`.
struct LiteracyLevel {
    bool exists = true;
    int examId = 0;         // of a test; then these two packs are all it needs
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
