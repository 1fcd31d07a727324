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
    int (*count)(int change);   // of the preparations that run: with several, the last one to end opens what it is for
};

// Gets what a child has tapped on a map or in a list ready. Nothing shows when it is here already, else a small panel with a
// bar, and a button that gives it up. What goes wrong is told, unless the child has left for another scene.
//
//   preparation = Make<LevelPreparation>(kLiteracyLevels);
//   preparation->Begin(levelId, WhileHere([this] { Open(); }), WhileHere([this] { isClicking = false; }));
class LevelPreparation : public Object {
public:
    explicit LevelPreparation(const PreparationRow& row) : row(row) {}

    // Who shows by itself how far it is sets these: then there is no panel. The pack is named by its kind ("Game").
    std::function<void(const std::string& pack, float part, int64_t done, int64_t all)> onDownload;
    Action onUnpack;

    void Begin(int id, Action ready, Action givenUp);  // ends the one before
    void Stop();
    bool IsRunning() const { return queue != nullptr; }

private:
    void ShowPanel();
    void End(const std::string& error, bool isReady);

    const PreparationRow& row;
    Shared<BatchDownloadQueue> queue;
    Ref<DownloadPanel> panel;
    Action ready, givenUp;
    int scene = 0;  // from which it was asked for
};
