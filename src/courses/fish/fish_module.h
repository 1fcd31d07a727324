#pragma once
#include "content/pack_queues.h"

// The fish tank, a pack of its own outside all levels. Each tap on its entry makes a new object:
//
//   auto fish = Make<FishModule>();
//   fish->ActionPlay = [fish = fish.Get()] { fish->Play(); };
//   fish->EnterLevel();
class FishModule : public Object {
public:
    static inline int FishModuleId = 1;

    Action ActionPlay;  // when the pack is ready

    void EnterLevel();
    void Play();
    void ReRequestResInfo();
    static bool SaveConfig();

    void OnQueueComplete(LevelQueue&);
    void OnQueueQuit(LevelQueue&, MsgEventArgs why);

private:
    SC_PRIVATE;
    Task<> FetchCatalogue();

    bool isRequestResInfo = false;  // the catalogue was fetched again: once is enough
    bool isGivenUp = false;  // the panel was closed: the pack is still downloaded for the next visit, but nothing opens
};

// Opens the scene of the fish tank, and leads out of it.
class FishSceneHelper {
public:
    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();  // the first time, a voice says good-bye
    static void GoBack();
};
