/*
 * Gives UI tests a canvas and the hands to work it: the static helpers feed pointer, text and key
 * events to Input and then step the world, so a test can look at its widgets as soon as a helper
 * returns. Handlers in the tests add words to told, and Told hands them over in the order in which
 * they came.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/prelude.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "play.h"

// An overlay canvas on which a unit is a pixel, and a finger.
class OnCanvas : public testing::Test {
protected:
    using What = InputEvent::What;

    void SetUp() override {
        canvas = NewObject("Canvas")->Add<Canvas>();
        canvas->scaleMode = ScaleMode::Factor;
        canvas->Place();
    }
    void TearDown() override { World::Shutdown(); }

    static void Do(What what, Vec2 at) {
        Input::Feed({what, at});
        Step();
    }
    static void Tap(Vec2 at) {
        Input::Feed({What::PointerDown, at});
        Do(What::PointerUp, at);
    }
    // The finger stays down at the last point, so a test can look at the drag before it sends
    // PointerUp itself.
    static void Drag(Vec2 from, Vec2 to, int steps = 10) {
        Do(What::PointerDown, from);
        for (int i = 1; i <= steps; ++i) Do(What::PointerMove, Lerp(from, to, float(i) / float(steps)));
    }
    static void Type(const std::string& text) {
        Input::Feed({What::Text, {}, {}, text});
        Step();
    }
    static void Press(Key key) {
        Input::Feed({What::KeyDown, {}, key});
        Input::Feed({What::KeyUp, {}, key});
        Step();
    }
    // An element with its middle at this pixel.
    SceneObject* Element(const char* name, Vec2 at, Vec2 size, SceneObject* parent = nullptr) {
        auto* object = NewObject(name, parent ? parent : canvas->object);
        object->SetRect({.size = size});
        object->SetPosition(at);
        object->Add<Image>();
        return object;
    }

    // Leaves told empty, so the next check sees only what came after this one.
    std::string Told() { return std::exchange(told, {}); }

    Canvas* canvas = nullptr;
    std::string told;
};
