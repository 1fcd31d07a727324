#pragma once
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "play.h"

// A double tap, which is how small children and some grown-ups tap everything.
inline void TapTwice(const SceneObject& thing, double pause = 0.05) {
    using What = InputEvent::What;
    Vec2 place = WhereToTap(thing).value();
    for (auto what : {What::PointerDown, What::PointerUp, What::PointerDown, What::PointerUp}) {
        Input::Feed({what, place});
        PlayFor(what == What::PointerUp ? pause : 0.05);
    }
}
