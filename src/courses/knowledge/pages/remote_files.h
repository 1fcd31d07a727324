#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

// Pictures and voices from servers, by their addresses:
//
//   if (auto cover = files->Picture(album.image)) image->sprite = cover;     in each frame, until it is there
//   co_await files->WaitFor({question.answer1_image, question.answer2_image}, 10);
//
// Failed downloads are repeated after growing pauses. When the page is hidden or destroyed, all downloads stop, and all
// files are released.
class RemoteFiles : public Component {
public:
    float timeout = 20;       // seconds for one attempt
    int silentFailures = 0;   // failures of one file in a row before people are told, once a page; 0: never

    // Empty until the file has arrived; the first call starts the download.
    Shared<Sprite> Picture(const std::string& url) { return Get<Sprite>(url); }
    Shared<AudioClip> Voice(const std::string& url) { return Get<AudioClip>(url); }
    bool IsHere(const std::string& url) const;  // also true for an empty address

    // Waits until all of them have arrived; false if the time runs out first. Doesn't start any download.
    Task<bool> WaitFor(std::vector<std::string> urls, float seconds) const;

    void OnDisable() override;

private:
    SC_PRIVATE;
    template <class T> Shared<T> Get(const std::string& url);
    Task<> Fetch(std::string url, const TypeInfo& kind);

    std::map<std::string, Shared<Asset>> files;  // empty while it is being downloaded
    bool isTold = false;
};

// Says that the servers can't be reached.
void ShowDisconnected();
// Does the same, and waits until somebody has closed the alert. If an alert is already showing, waits for that one.
Task<> TellDisconnected();
