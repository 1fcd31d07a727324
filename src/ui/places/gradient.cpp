/*
 * Draws a rectangle with one colour at its two upper corners and another at the lower two. It
 * compares the colours with those last built before each drawing, so they can simply be assigned.
 */
#include "ui/places/gradient.h"

SC_CLASS(Gradient, MeshImage, top, low)

void Gradient::Draw(Painter& painter) {
    if (!(top == builtTop && low == builtLow)) ShowAnew();
    MeshImage::Draw(painter);
}

void Gradient::Build(Mesh& mesh) {
    builtTop = top;
    builtLow = low;
    Rect area = object->LocalRect();
    constexpr Vec2 kMiddle{0.5f, 0.5f};
    int first = mesh.Add({area.x, area.y}, kMiddle, low);
    mesh.Add({area.Right(), area.y}, kMiddle, low);
    mesh.Add({area.Right(), area.Top()}, kMiddle, top);
    mesh.Add({area.x, area.Top()}, kMiddle, top);
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first, first + 2, first + 3);
}
