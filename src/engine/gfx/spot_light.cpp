/*
 * Keeps the enabled lights in the order in which they were switched on and turns the first into a
 * spot for the painter. Switching it off lets the next one take over.
 */
#include "engine/gfx/spot_light.h"

#include "engine/core/registry.h"

SC_CLASS(engine::SpotLight, engine::Component, angle, range, rest, cookie, Radius)

namespace engine {
namespace {

std::vector<SpotLight*>& List() {
    static auto* list = new std::vector<SpotLight*>;
    return *list;
}

Texture& RoundCookie() {
    static auto* cookie = [] {
        constexpr int kSize = 128;
        auto texture = Make<Texture>(kSize, kSize);
        for (int y = 0; y < kSize; ++y)
            for (int x = 0; x < kSize; ++x) {
                float distance = Vec2(float(x) - kSize / 2 + 0.5f, float(y) - kSize / 2 + 0.5f).Length();
                // Alpha falls from 1 to 0 over the last 6 pixels: at distance 61 it is (64 - 61) /
                // 6 = 0.5.
                texture->SetPixel(x, y, kWhite.WithAlpha(Clamp01((kSize / 2 - distance) / 6)));  // a soft edge
            }
        return new Shared<Texture>(texture);
    }();
    return **cookie;
}

}  // namespace

SpotLight* SpotLight::Current() { return List().empty() ? nullptr : List().front(); }
void SpotLight::OnEnable() { List().push_back(this); }
void SpotLight::OnDisable() { std::erase(List(), this); }

float SpotLight::Radius() const {
    float distance = std::abs(object->Position().z);
    // With angle 30 and distance 10 this is 10 * tan(15°), about 2.68.
    return distance > range ? 0 : distance * std::tan(Radians(angle / 2));
}
Spot SpotLight::ToSpot() const {
    // Scaling by 0 would give a matrix without an inverse.
    float radius = std::max(Radius(), 1e-4f);
    Affine place = Affine::Translation(object->Position()) * Affine::Rotation(object->Angles().z) * Affine::Scaling({radius, radius});
    return {place, cookie ? cookie.Get() : &RoundCookie(), rest};
}

}  // namespace engine
