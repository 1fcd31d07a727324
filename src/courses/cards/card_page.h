#pragma once
#include "engine/prelude.h"

// A page of cards, row by row from the upper left corner. The template says how many it takes and where they lie.
class CardPage : public Component {
public:
    int columns = 4, rows = 2;
    Vec2 first, step;  // corner of the first card; distance to the next column and row
    Vec2 card;         // its size

    bool IsFull() const { return object->ChildCount() >= columns * rows; }
    void Place(SceneObject& latest) const;  // the child object that was added last
};
