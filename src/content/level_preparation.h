#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"

class DownloadPanel;

// What has to be on the device before something can be opened.
struct PackNeeds {
    struct File {
        Pack pack;  // fetched again the next time if the file is missing
        std::string path, name;
    };
    std::vector<Pack> packs;
    std::vector<File> files;
    std::vector<Pack> extras = {};  // it opens without them, too
};

// What makes one map or list differ from the others.
struct PreparationRow {
    // Empty needs mean that everything came with the program. A failure has a text for people.
    Result<PackNeeds> (*needsOf)(int id);
    void (*stopBackground)();   // stops what is being fetched ahead
    int (*count)(int change);   // changes the number of preparations that fetch packs: of several, only the last to finish opens
    bool atMap = true;          // maps wait longer for a stalled network; elsewhere a missing file takes another tap, errors align left
};
inline int LatestTapOpens(int) { return 0; }  // a `count` for lists where the latest tap always opens, whatever else is being fetched

// For `needsOf`, when the catalogue doesn't know a pack. The server is asked, and the next tap finds its answer.
Failure FailAndAskAgain(Task<Result<>> request, const char* message);
// For screens that let people decide whether to ask the server again.
void OfferToAskAgain(const std::string& message, Action ask);

// Prepares what a child has tapped on a map or in a list, and opens it. If everything is here, it opens at once; otherwise
// a small panel shows a progress bar and a button to cancel. Errors are shown, unless the child has left for another scene.
//
//   preparation = Make<LevelPreparation>(kLiteracyLevels);
//   preparation->Begin(levelId, WhileHere([this] { Open(); }), WhileHere([this] { isClicking = false; }));
class LevelPreparation : public Object {
public:
    explicit LevelPreparation(const PreparationRow& row) : row(row) {}

    // Set by screens that show the progress themselves: then there is no panel. `pack` is its kind ("Game").
    std::function<void(const std::string& pack, float part, int64_t done, int64_t all)> onDownload;
    Action onUnpack;

    // Stops the previous preparation. `staysClosed` runs when this one is cancelled or fails, and also when it is ready
    // but something else opens.
    void Begin(int id, Action open, Action staysClosed = {});
    void Stop();
    // The asking screen is gone: the packs are still fetched, but open nothing, and nothing else waits for them.
    void Detach();
    bool IsRunning() const { return queue != nullptr; }
    bool IsRunning(int id) const { return queue && queue->LevelId == id; }
    bool IsReady() const { return isReady; }  // after the end: everything is here, whether it opens or not

private:
    void ShowPanel();
    void Tell(const std::string& error) const;
    void End(const std::string& error, bool hasAll);

    const PreparationRow& row;
    Shared<BatchDownloadQueue> queue;
    Ref<DownloadPanel> panel;
    Action open, staysClosed;
    bool isCounted = false, isReady = false;
    AskingScreen asker;
};
