#include "courses/books/english/page_fold.h"

#include <numbers>

namespace {

Vec2 NotFartherThan(float length, Vec2 from, Vec2 point) {
    float distance = Distance(from, point);
    return distance <= length ? point : from + (point - from) * (length / distance);
}
float AngleOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace

PageFold FoldPage(Vec2 finger, Vec2 book) {
    Vec2 spineLow{0, -book.y / 2}, spineHigh{0, book.y / 2}, home{book.x / 2, -book.y / 2};
    PageFold fold;
    fold.corner = NotFartherThan(Distance(spineLow, home), spineLow, finger);
    fold.corner = NotFartherThan(Distance(spineHigh, home), spineHigh, fold.corner);

    // The fold is perpendicular to the way from home to the corner, and halves it. Its foot never crosses the spine,
    // which would tear out the page.
    Vec2 way = home - fold.corner, middle = (home + fold.corner) / 2;
    float reach = way.y == 0 ? 0 : way.x == 0 ? book.x : way.y / 2 * way.y / way.x;
    fold.foot = {std::max(middle.x - reach, 0.f), spineLow.y};

    Vec2 down = middle.y < fold.foot.y ? middle - fold.foot : fold.foot - middle;
    fold.lean = down.y == 0 ? 0 : AngleOf(down) + 90;
    fold.turned = fold.corner == fold.foot ? 0 : AngleOf(fold.foot - fold.corner);
    return fold;
}
