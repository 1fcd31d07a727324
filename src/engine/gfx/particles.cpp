/*
 * Moves and draws little pictures that each carry their own place, speed, turn and age. Each frame
 * first moves those in the air and removes the expired, then emits what has become due, so new
 * ones are drawn at their starting point first.
 */
#include "engine/gfx/particles.h"

#include "engine/core/registry.h"
#include "engine/core/time.h"

SC_CLASS(engine::Particles, engine::Drawable, sprite, playsByItself, loops, duration, rate, burst, lifetime, speed, direction, spread, pull,
         spin, size, endSize, colors, Play, Stop, Clear, IsPlaying, Count)

namespace engine {

void Particles::OnEnable() {
    if (playsByItself) Play();
}
void Particles::Play() {
    isPlaying = true;
    playedFor = 0;
    due = float(burst);
}
void Particles::Stop() { isPlaying = false; }
void Particles::Clear() { flying.clear(); }

void Particles::Emit() {
    // Half the spread to either side: direction 90 with spread 60 gives 60 to 120 degrees.
    float angle = Radians(direction + Between(-spread / 2, spread / 2));
    float fast = speed * Between(0.5f, 1);
    Color own = colors.empty() ? kWhite : colors[std::uniform_int_distribution<size_t>(0, colors.size() - 1)(chance)];
    flying.push_back({object->Position(), Vec2(std::cos(angle), std::sin(angle)) * fast, Between(0, 360), Between(-spin, spin), 0,
                      lifetime * Between(0.5f, 1), own});
}

void Particles::OnFrame() {
    float delta = Time::Delta();
    for (auto& p : flying) {
        p.age += delta;
        p.speed += pull * delta;
        p.place += p.speed * delta;
        p.turn += p.spin * delta;
    }
    std::erase_if(flying, [](auto& p) { return p.age >= p.lifetime; });
    if (!isPlaying) return;
    // The fraction left over is kept for later frames. At 20 a second and 60 frames a second, each
    // adds a third, so about every third frame emits one.
    due += rate * delta;
    playedFor += delta;
    for (; due >= 1; --due) Emit();
    if (playedFor < duration) return;
    if (!loops) return Stop();
    // Keeps the time beyond the end, so that rounds don't drift. The burst added here is emitted
    // in the next frame.
    playedFor -= duration;
    due += float(burst);
}

void Particles::Draw(Painter& painter) {
    Vec2 scale = object->WorldScale();
    for (auto& p : flying) {
        float part = p.age / p.lifetime;
        Affine place = Affine::Translation(p.place) * Affine::Rotation(p.turn) * Affine::Scaling(scale * Lerp(size, endSize, part));
        painter.DrawQuad(sprite ? sprite->texture.Get() : nullptr, Apply(place, Corners({-0.5f, -0.5f, 1, 1})),
                         sprite ? sprite->TextureCoordinates() : Rect{0, 0, 1, 1}, color * p.color);
    }
}

Rect Particles::WorldBounds() const {
    Rect bounds = Rect::Around(object->Position(), {});
    for (auto& p : flying) bounds = bounds.Including(p.place);
    return bounds;
}

}  // namespace engine
