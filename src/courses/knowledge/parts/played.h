#pragma once
#include "engine/motion/keyframe_player.h"

// Plays a state, and comes back when it has been played once: co_await Played(curtain, "open");
inline Task<> Played(Ref<KeyframePlayer> player, std::string state) {
    player->Play(state);
    co_await Seconds(player->StateLength());
}
