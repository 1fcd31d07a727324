#pragma once
#include "engine/motion/keyframe_player.h"

// Plays a state once and waits for its end: co_await Played(curtain, "open");
inline Task<> Played(Ref<KeyframePlayer> player, std::string state) {
    player->Play(state);
    co_await Seconds(player->StateLength());
}
