#include "base/deployment.h"
#include "base/preference_keys.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"

// Opens the gift of the Pinyin course as if the servers had sent a picture.
class GiftSample : public Component {
public:
    void OnStart() override {
        Preferences::SetText(SpellPreferenceNames::UserDefault_GiftImage, Deployment("host.packs") + "activities/good_night.svg");
        Spawn("Prefabs/Main/MainGift", object);
    }
};
SC_CLASS(GiftSample, Component)
