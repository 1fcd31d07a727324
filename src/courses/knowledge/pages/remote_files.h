#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Pictures and voices that a page shows from servers, by address:
//
//   if (auto cover = files->Picture(album.image)) image->sprite = cover;     in each frame, until it is there
//   co_await files->WaitFor({question.answer1_image, question.answer2_image}, 10);
//
// What can't be had is asked for again, after a pause that grows. All of it ends and is forgotten when the page is hidden
// or goes.
class RemoteFiles : public Component {
public:
    float timeout = 20;       // seconds for one attempt
    int silentFailures = 0;   // of one file in a row, after which people are told, once a page; 0: never

    // None until it is there; the first call begins to fetch it.
    Shared<Sprite> Picture(const std::string& url) { return Get<Sprite>(url); }
    Shared<AudioClip> Voice(const std::string& url) { return Get<AudioClip>(url); }
    bool IsHere(const std::string& url) const;  // also true for an empty address

    // Comes back when all of them are there, or when the time is over: false then. It fetches nothing by itself.
    Task<bool> WaitFor(std::vector<std::string> urls, float seconds) const;

    void OnDisable() override;

private:
    SC_PRIVATE;
    template <class T> Shared<T> Get(const std::string& url);
    Task<> Fetch(std::string url, const TypeInfo& kind);

    std::map<std::string, Shared<Asset>> files;  // none: on its way
    bool isTold = false;
};

// Says that the servers can't be reached.
void ShowDisconnected();
// And comes back when somebody has read it. One alert shows at a time: if another one does already, the end of that counts.
Task<> TellDisconnected();
