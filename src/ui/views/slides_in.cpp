#include "ui/views/slides_in.h"

#include "engine/motion/tween.h"

void SlidesIn::OnEnable() {
    home = object->LocalPosition();
    object->SetLocalPosition(home + Vec3(from));
    Tween::MoveLocalTo(object, home, seconds);
}

// The object may disappear before it has arrived.
void SlidesIn::OnDisable() {
    Tween::StopAll(object);
    object->SetLocalPosition(home);
}

SC_CLASS(SlidesIn, Component, from, seconds)
