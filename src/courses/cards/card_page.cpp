/*
 * Derives a card's column and row from its place among its siblings and insets it on the page
 * accordingly.
 */
#include "courses/cards/card_page.h"

SC_CLASS(CardPage, Component, columns, rows, first, step, card)

void CardPage::Place(SceneObject& latest) const {
    // With 4 columns, the child at index 5 gets 5 % 4 = 1 and 5 / 4 = 1: second column, second
    // row.
    int place = latest.SiblingIndex();
    latest.SetInset(Edge::Left, first.x + step.x * float(place % columns), card.x);
    latest.SetInset(Edge::Top, first.y + step.y * float(place / columns), card.y);
}
