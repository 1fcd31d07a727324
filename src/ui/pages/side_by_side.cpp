/*
 * Stretches its object by the number of children and gives each an equal share: of three, the
 * second spans 1/3 to 2/3.
 */
#include "ui/pages/side_by_side.h"

SC_CLASS(SideBySide, Component, Arrange)

void SideBySide::Arrange() {
    auto pages = object->Children();
    float count = float(pages.size());
    object->SetAnchors({0, 0}, {count, 1});
    for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetAnchors({float(i) / count, 0}, {float(i + 1) / count, 1});
}
