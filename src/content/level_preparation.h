#pragma once
#include "content/pack_queues.h"
#include "content/pack_steps.h"

class DownloadPanel;

// What has to be on the device before something can be opened.
struct PackNeeds {
    struct File {
        Pack pack;  // fetched anew the next time when the file is missing
        std::string path, name;
    };
    std::vector<Pack> packs;
    std::vector<File> files;
    std::vector<Pack> extras = {};  // it opens without them, too
};

// What makes one map or list differ from the others.
struct PreparationRow {
    // Nothing: it came with the program. A failure has a text for people.
    Result<PackNeeds> (*needsOf)(int id);
    void (*stopBackground)();   // what was fetched ahead waits
    int (*count)(int change);   // of the packs that come down: with several, the last one to arrive opens what it is for
    bool atMap = true;          // which has more patience with a network that stalls; elsewhere a missing file asks for another tap,
                                // and what went wrong is written from the left
};
inline int WaitsForNobody(int) { return 0; }  // a `count`: what was tapped last opens, whatever else comes down

// For `needsOf`, when the catalogue doesn't know a pack. What the server answers is there at the next tap.
Failure FailAndAskAgain(Task<Result<>> request, const char* message);
// For screens that leave it to people whether the server is asked again.
void OfferToAskAgain(const std::string& message, Action ask);

// Gets what a child has tapped on a map or in a list ready, and opens it. What is here already opens at once, else a small panel
// shows a bar, and a button that gives it up. What goes wrong is told, unless the child has left for another scene.
//
//   preparation = Make<LevelPreparation>(kLiteracyLevels);
//   preparation->Begin(levelId, WhileHere([this] { Open(); }), WhileHere([this] { isClicking = false; }));
class LevelPreparation : public Object {
public:
    explicit LevelPreparation(const PreparationRow& row) : row(row) {}

    // Who shows by itself how far it is sets these: then there is no panel. The pack is named by its kind ("Game").
    std::function<void(const std::string& pack, float part, int64_t done, int64_t all)> onDownload;
    Action onUnpack;

    // Ends the one before. `staysClosed` when it was given up or has failed, and also when it is ready, but something else opens.
    void Begin(int id, Action open, Action staysClosed = {});
    void Stop();
    // Who asked is gone: the packs still come down, but open nothing, and nothing else waits for them.
    void LetGo();
    bool IsRunning() const { return queue != nullptr; }
    bool IsRunning(int id) const { return queue && queue->LevelId == id; }
    bool IsReady() const { return isReady; }  // after its end: all is here, whether it opens or not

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
