/*
 * Plays the animation of a tapped prop together with its sound and then returns it to the idle
 * state "1". AnimatorClickEvent finds the prop by name and raises isAnimatorIng, which makes it
 * drop further taps until Play lowers it. Two props step through several animations on successive
 * taps; the others play "2" on all their players.
 */
#include "courses/literacy/map/level_scene_animator1.h"

#include "shell/audio_helper.h"

SC_CLASS(LevelSceneAnimator1, Component, AnimatorClickEvent, isAnimatorIng, sweetConeNum, circustroupClownNum)

namespace {

constexpr int kStates = 4;  // animations of the props that vary with each tap; "1" is the idle one

}  // namespace

void LevelSceneAnimator1::OnStart() {
    if (auto* speaker = Find("AudioSourceProp")) audioDubProp = speaker->Get<AudioSource>();
}

void LevelSceneAnimator1::AnimatorClickEvent(const std::string& colliderName) {
    auto* prop = isAnimatorIng ? nullptr : Find("PropsOfPage");
    prop = prop ? prop->Find(colliderName) : nullptr;
    if (!prop) return;
    auto players = prop->GetAllBelow<KeyframePlayer>();
    if (players.empty()) return;
    // Raised only once a player is found, since only Play lowers it again.
    isAnimatorIng = true;
    if (colliderName == "sweet_cone") Start(PlaySweetConeAnimator(players[0]));
    else if (colliderName == "circustroup_clown") Start(PlayCircustroupClownAnimator(players[0]));
    else
        for (auto* player : players) Start(Play(player, "2"));
}

Task<> LevelSceneAnimator1::Play(Ref<KeyframePlayer> player, std::string state) {
    player->Play(state);
    AudioHelper::PlayAudio(audioDubProp, "Main/prop/" + player->object->name);
    co_await Seconds(player->ClipLength(state));
    isAnimatorIng = false;
    if (player) player->Play("1");
}

Task<> LevelSceneAnimator1::PlaySweetConeAnimator(Ref<KeyframePlayer> cone) {
    auto state = std::to_string(sweetConeNum);
    // The taps play 2, 3, 4 and then 2 again; the idle state 1 is left out.
    sweetConeNum = sweetConeNum == kStates ? 2 : sweetConeNum + 1;
    co_await Play(cone, state);
}

// Each tap plays two tricks, and the clown stays in the second.
Task<> LevelSceneAnimator1::PlayCircustroupClownAnimator(Ref<KeyframePlayer> clown) {
    // The first tap plays 2 and then 3. The next one plays 4, and 4 % 4 + 1 leads back to the idle
    // state 1.
    auto state = std::to_string(circustroupClownNum), second = std::to_string(circustroupClownNum % kStates + 1);
    circustroupClownNum = circustroupClownNum == kStates ? 2 : kStates;
    co_await Play(clown, state);
    // Replaces the idle state that Play has just set.
    if (clown) clown->Play(second);
}
