#pragma once
#include <random>
#include <set>

#include "../engine/play.h"
#include "engine/gfx/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/net/http.h"
#include "engine/ui/button.h"

// A child that taps anywhere and at any rate, swipes, beats on the glass, and goes for what looks like a button, while
// the network comes and goes and the parent takes the phone away for a moment. Now and then it waits, and then there must
// be something to tap, or the screen is dead.
class RandomTaps {
public:
    explicit RandomTaps(unsigned seed) : random(seed) {}

    // Empty when all is well.
    std::string Play(double minutes) {
        for (int minute = 0; minute < minutes; ++minute) {
            for (double end = Time::SinceStart() + 50; Time::SinceStart() < end; PlayFor(Number(0.02, 1.2)))
                DoSomething();
            Network::SetReachability(Reach::Local);
            PlayFor(kLongestWait);
            if (ThingsToTap().empty())
                return "dead after " + std::to_string(minute + 1) + " minutes in " + World::SceneName();
        }
        return {};
    }

private:
    static constexpr double kLongestWait = 12;  // after which every screen shows a way out

    double Number(double from, double to) { return std::uniform_real_distribution(from, to)(random); }
    Vec2 AnyPlace() { return Vec2(float(Number(0, Screen::Width())), float(Number(0, Screen::Height()))); }

    void DoSomething() {
        double choice = Number(0, 100);
        if (choice < 45) Tap(AnyPlace());
        else if (choice < 85) TapSomething();
        else if (choice < 94) Swipe();
        else if (choice < 97) for (int i = 0; i < 20; ++i) Tap(AnyPlace());
        else if (choice < 98) Network::SetReachability(Reach::None);
        else if (choice < 99) Network::SetReachability(Reach::Mobile);
        else World::TellFocus(false), PlayFor(1), World::TellFocus(true);
    }
    void TapSomething() {
        auto places = ThingsToTap();
        if (!places.empty()) Tap(places[random() % places.size()]);
    }
    static void Tap(Vec2 place) {
        Input::Feed({InputEvent::What::PointerDown, place});
        Input::Feed({InputEvent::What::PointerUp, place});
    }
    void Swipe() {
        Vec2 from = AnyPlace(), to = AnyPlace();
        Input::Feed({InputEvent::What::PointerDown, from});
        for (float way = 0; way <= 1; way += 0.1f) {
            Input::Feed({InputEvent::What::PointerMove, Lerp(from, to, way)});
            PlayFor(kStepSeconds);
        }
        Input::Feed({InputEvent::What::PointerUp, to});
    }
    // One place for each.
    static std::vector<Vec2> ThingsToTap() {
        std::set<Pressable*> found;
        std::vector<Vec2> places;
        for (int x = 21; x < Screen::Width(); x += 40)
            for (int y = 23; y < Screen::Height(); y += 40) {
                Vec2 place{float(x), float(y)};
                auto hit = HitAt(place);
                auto* button = hit ? hit.object->GetInParents<Pressable>() : nullptr;
                if (button && button->CanBeUsed() && found.insert(button).second) places.push_back(place);
            }
        return places;
    }

    std::mt19937 random;
};
