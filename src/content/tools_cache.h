#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/sprite.h"
#include "engine/prelude.h"

namespace ToolsCache {

// Keeps files from servers under a name that the caller chooses: the sound at "…/a8f3.mp3" for "Tom" becomes
// mp3/Tom.mp3 in the data folder. A file that exists isn't fetched again, even from another address.
class LoadFileUtile : public Component {
public:
    template <class T> using Callback = std::function<void(Shared<T>)>;  // null when it can't be had

    static void DownLoad(const std::string& url, const std::string& id, Callback<Texture> callback);
    static void DownLoad(const std::string& url, const std::string& id, Callback<Sprite> callback);
    static void DownLoad(const std::string& url, const std::string& id, Callback<AudioClip> callback);
    static bool isDownLoad(const std::string& url, const std::string& id);
    static bool isDownLoadCheck(const std::string& suffix, const std::string& id);
    static LoadFileUtile* GetCache();  // destroyed with its scene

private:
    template <class T> Task<> Load(std::string url, std::string id, Callback<T> callback);
};

}  // namespace ToolsCache
