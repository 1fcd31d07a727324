#pragma once
#include <random>

#include "../engine/play.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/ui/button.h"

// A child that taps anywhere, at any rate. Now and then it waits, and then there must be something to tap, or the
// screen is dead.
class RandomTaps {
public:
    explicit RandomTaps(unsigned seed) : random(seed) {}

    // Empty when all is well.
    std::string Play(double minutes) {
        for (int minute = 0; minute < minutes; ++minute) {
            for (double end = Time::SinceStart() + 50; Time::SinceStart() < end; PlayFor(Number(0.02, 1.2))) Tap();
            PlayFor(kLongestWait);
            if (!HasSomethingToTap())
                return "dead after " + std::to_string(minute + 1) + " minutes in " + World::SceneName();
        }
        return {};
    }

private:
    static constexpr double kLongestWait = 12;  // after which every screen shows a way out

    double Number(double from, double to) { return std::uniform_real_distribution(from, to)(random); }
    void Tap() {
        Vec2 place(float(Number(0, Screen::Width())), float(Number(0, Screen::Height())));
        Input::Feed({InputEvent::What::PointerDown, place});
        Input::Feed({InputEvent::What::PointerUp, place});
    }
    static bool HasSomethingToTap() {
        for (int x = 20; x < Screen::Width(); x += 40)
            for (int y = 20; y < Screen::Height(); y += 40)
                if (auto hit = HitAt({float(x), float(y)}))
                    if (auto* button = hit.object->GetInParents<Pressable>(); button && button->CanBeUsed())
                        return true;
        return false;
    }

    std::mt19937 random;
};
