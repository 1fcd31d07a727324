/*
 * Decides whether a child has earned a medal by character count or by coming back, then stores,
 * shows and voices it. `ContinueLogin` is the entry: it either destroys the object at once or
 * passes a medal to `Give`, whose voice ends in `Close`. `given` carries the medal's number
 * between these two.
 */
#include "progress/rewards/trophy_animation_controller.h"

#include "account/membership.h"
#include "engine/scene/resources.h"
#include "progress/rewards/trophies.h"
#include "shell/audio_helper.h"

SC_CLASS(TrophyAnimationController, Component, logoCanvas, medal, audio, ContinueLogin, Close)

void TrophyAnimationController::ContinueLogin(int count) {
    bool isNextDay = Membership::Instance().IsLoginMedal() && !Trophies::GetCache(Trophies::kNextDay);
    // On a device's first call this stores the medals up to `count`, so the check below finds them
    // there and no character medal is shown.
    if (!Trophies::CheckUpdateOrOldUser()) Trophies::GetLocalData(count);
    if (isNextDay) return Give(Trophies::kNextDay, "Trophy/next_day");
    int id = Trophies::GetId(count);
    if (id == 0 || Trophies::GetCache(id)) return Destroy(object);
    // The first two voices need the exact count: 2 plays the first and 5 the second, while 3
    // characters give the same medal 1 with the general voice.
    Give(id, count == Trophies::Threshold(1) ? "Trophy/second_level" : count == Trophies::Threshold(2) ? "Trophy/fifth_level" : "Trophy/another_level");
}

void TrophyAnimationController::Give(int id, const std::string& voice) {
    Trophies::SetCache(id);
    logoCanvas->SetActive(true);
    SetLook(*medal, id);
    medal->Play("1");
    given = id;
    AudioHelper::PlayAudio(audio, voice, WhileHere([this] { Close(); }));
}
void TrophyAnimationController::Close() {
    constexpr int kFirstTwo = 2;
    if (given <= kFirstTwo && callback) callback();
    Destroy(object);
}

// Sets the medal's disc and the picture on it.
void TrophyAnimationController::SetLook(ArmatureView& medal, int id) {
    struct Look {
        const char *picture, *disc;
    };
    static constexpr Look kLooks[Trophies::kCount] = {
        {"leaf", "wood"},    {"flower", "wood"},     {"bee", "bronze"},      {"rabbit", "bronze"}, {"fish", "silver"}, {"bird", "silver"},
        {"horse", "silver"}, {"elephant", "gold"},   {"whale", "gold"},      {"king", "gold"},     {"sun", "sky"},
    };
    auto& look = kLooks[size_t(std::clamp(id, 1, Trophies::kCount) - 1)];
    medal.Slot("hz1")->Replace(Load<Sprite>(std::string("pictures/") + look.picture));
    medal.Slot("hz2")->Replace(Load<Sprite>(std::string("Sprites/Trophy/") + look.disc));
}
