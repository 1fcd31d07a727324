#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// The open radical, and the functions that its game calls. The game itself comes with the radical's pack or with a library
// pack; its content is always in the radical's own pack, at `GetConfigPath`.
class RadicalSceneHelper {
public:
    static inline int ItemId = 0;

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();  // back to the film
    static void Record();      // pays the coins of a won game; called with the last answer, since the child may leave during the praise
    static void Complete();    // goes back; games that haven't called `Record` are paid now
    static bool EnablePlayBgAudio();
    static std::string GetConfigPath();
    static void ShowGoldCollector(int goldCount, int faceAnimation, Action callback);

    // These read files of the radical's pack. If one is missing, the callback doesn't run.
    static Task<> PlayAudioStreamingAssets(Ref<AudioSource> audioSource, std::string audioPath, Action callback);
    static Task<> AudioEffectCallback(float seconds, Action callback);
    static Task<> CreateSprite(std::function<void(Shared<Texture>)> callback);  // the parts of the radical's characters
    static Task<> CreateCard(int cardIndex, std::function<void(int, Ref<ArmatureView>)> callback);
};
