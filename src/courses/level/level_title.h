#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/ui/image.h"

// Shows the character of a level and says it; then the level begins.
class LevelTitle : public Component {
public:
    Ref<KeyframePlayer> animTitle;  // "1" brings the character in, "2" shows it
    Ref<Image> display;
    Ref<AudioSource> audioDub, AudioDubSound;

    void PlaySweetConeAnimator();  // plays the sounds of the animation, which calls this

    void OnStart() override;

private:
    SC_PRIVATE;
    Task<> ShowAndSay();
    Task<> ShowPicture(std::string file, std::string word);
    Task<> Say(std::string file, std::string word);
    Task<> EndOf(std::string state);
    Task<> PlaySounds();
};
