#pragma once
#include <random>

#include "engine/gfx/drawable.h"
#include "engine/gfx/sprite.h"

namespace engine {

// Little pictures that fly away from the object: sparks under the finger, confetti at the end. Once started, they fly
// on by themselves, even if the object moves.
class Particles : public Drawable {
public:
    Shared<Sprite> sprite;
    bool playsByItself = true;
    bool loops = true;
    float duration = 1;      // of one round
    float rate = 20;         // a second
    int burst = 0;           // extra ones at the start of every round

    float lifetime = 0.8f;   // seconds; each lives between half of that and all of it
    float speed = 2;         // units a second; also between half and all
    float direction = 90;    // degrees, counter-clockwise from the right
    float spread = 360;
    Vec2 pull{0, -2};        // acceleration
    float spin = 180;        // degrees a second, either way
    float size = 0.3f, endSize = 0;
    std::vector<Color> colors;  // each picks one; empty: white. Multiplied with `color`

    void Play();   // from the start
    void Stop();   // emits no more; those in the air fly on
    void Clear();
    bool IsPlaying() const { return isPlaying; }
    int Count() const { return int(flying.size()); }

    void OnEnable() override;
    void OnFrame() override;
    void Draw(Painter&) override;
    Rect WorldBounds() const override;

private:
    struct Particle {
        Vec2 place, speed;
        float turn, spin, age, lifetime;
        Color color;
    };
    void Emit();
    float Between(float low, float high) { return std::uniform_real_distribution(low, high)(chance); }

    std::vector<Particle> flying;
    inline static uint32_t lastSeed = 0;
    std::minstd_rand chance{lastSeed += 0x9E3779B9};  // different seeds, so that several side by side look different
    bool isPlaying = false;
    float playedFor = 0, due = 0;
};

}  // namespace engine
