#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// The radical that was opened, and what its game asks of the program. The game comes with the radical's pack or with a library
// pack; what it is about always lies in the radical's own, `GetConfigPath`.
class RadicalSceneHelper {
public:
    static inline int ItemId = 0;

    static void LoadScene(const std::string& sceneName, bool immediately);
    static void GoLoading();
    static void ActionBack();  // to the film
    static void Record();      // the game was won: its coins come with the last answer, since a child may leave while that is praised
    static void Complete();    // back; games that didn't tell before are won now
    static bool EnablePlayBgAudio();
    static std::string GetConfigPath();
    static void ShowGoldCollector(int goldCount, int faceAnimation, Action callback);

    // Files of the radical's pack. What isn't there doesn't call back.
    static Task<> PlayAudioStreamingAssets(Ref<AudioSource> audioSource, std::string audioPath, Action callback);
    static Task<> AudioEffectCallback(float seconds, Action callback);
    static Task<> CreateSprite(std::function<void(Shared<Texture>)> callback);  // the pieces of its characters
    static Task<> CreateCard(int cardIndex, std::function<void(int, Ref<ArmatureView>)> callback);
};
