/*
 * Small value types for positions, colours, rectangles and 2D transformations, with the arithmetic
 * between them. A rectangle is transformed by way of its corners: Corners makes a Quad, Apply
 * moves its points, and Bounds gives the upright rectangle around them. Angles are passed to
 * Rotation in degrees, and y points up.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace engine {

struct Vec3;

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}
    // Converts implicitly and drops z; the way back sets z to 0. The body has to wait until Vec3
    // is complete.
    constexpr Vec2(const Vec3& v);

    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    // Multiplies component by component, as for scaling; Dot gives the scalar product.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr Vec2& operator*=(float f) { return *this = *this * f; }
    float Length() const { return std::hypot(x, y); }
    // A vector too short to have a reliable direction becomes zero, which avoids a division by
    // zero.
    Vec2 Normalized() const { float l = Length(); return l > 1e-6f ? *this / l : Vec2(); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

constexpr Vec2::Vec2(const Vec3& v) : x(v.x), y(v.y) {}

inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }
inline float Distance(Vec2 a, Vec2 b) { return (a - b).Length(); }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
// Positive if `b` lies counterclockwise from `a`: (1, 0) and (0, 1) give 1. Parallel vectors give
// 0.
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

// `t` isn't limited: from 0 to 10, a `t` of 1.5 gives 15. Use Clamp01 first where that matters.
template <class T> constexpr T Lerp(T a, T b, float t) { return a + (b - a) * t; }
constexpr float Clamp01(float f) { return std::clamp(f, 0.f, 1.f); }
// The finished part of a download or the like, from 0 to 1; 0 while the total is unknown.
constexpr float PartDone(int64_t done, int64_t all) { return all > 0 ? float(double(done) / double(all)) : 0; }
constexpr float Radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180.f; }
constexpr float Degrees(float radians) { return radians * 180.f / std::numbers::pi_v<float>; }

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr bool operator==(const Color&) const = default;
    // Alpha is multiplied too: two colours with alpha 0.5 give 0.25. Nothing here limits the
    // channels to 1.
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    // 0xRRGGBB, opaque.
    static constexpr Color Hex(uint32_t rgb) {
        // The shift binds tighter than the mask, so each byte is moved down and then isolated:
        // 0xFF8000 gives 1, about 0.502, and 0.
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1};
    }
};
inline constexpr Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kClear{0, 0, 0, 0};

// A rectangle by its lower left corner and size; y points up.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {Right(), Top()}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    // All four edges count as inside, whereas Overlaps leaves them out: rectangles that merely
    // touch don't overlap.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x <= Right() && p.y >= y && p.y <= Top(); }
    constexpr bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
    // Grows the rectangle just enough to reach the point: (0, 0) with size 2 × 2, including (5,
    // -1), becomes (0, -1) with size 5 × 3.
    constexpr Rect Including(Vec2 p) const {
        float l = std::min(x, p.x), b = std::min(y, p.y);
        return {l, b, std::max(Right(), p.x) - l, std::max(Top(), p.y) - b};
    }
    static constexpr Rect Around(Vec2 center, Vec2 size) {
        return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }
};

// A 2D transformation: x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr bool operator==(const Affine&) const = default;
    constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // Leaves out the translation, for directions and distances, which don't depend on where the
    // origin is.
    constexpr Vec2 ApplyVector(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
    // The factor by which areas change; negative if the transformation mirrors.
    constexpr float Determinant() const { return a * d - b * c; }
    // Applies the right-hand side first, then this.
    constexpr Affine operator*(const Affine& i) const {
        // The order matters: Translation({10, 0}) * Scaling({2, 2}) takes (1, 1) to (12, 2), the
        // reverse order to (22, 2).
        return {a * i.a + c * i.b, b * i.a + d * i.b, a * i.c + c * i.d, b * i.c + d * i.d,
                a * i.tx + c * i.ty + tx, b * i.tx + d * i.ty + ty};
    }
    // A flattened (scale 0) transformation has no inverse; then everything maps to the origin.
    constexpr Affine Inverse() const {
        float det = Determinant();
        if (det == 0) return {0, 0, 0, 0, 0, 0};
        float f = 1 / det;
        // The last two terms are the negated translation, passed through the inverted matrix. With
        // scale 2 and tx 10, the inverse has scale 0.5 and tx -5, so 14 goes back to 2.
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }
    static constexpr Affine Translation(Vec2 t) { return {1, 0, 0, 1, t.x, t.y}; }
    static constexpr Affine Scaling(Vec2 s) { return {s.x, 0, 0, s.y, 0, 0}; }
    // Turns counterclockwise for positive angles: 90 degrees take (1, 0) to (0, 1), but for
    // rounding.
    static Affine Rotation(float degrees) {
        float s = std::sin(Radians(degrees)), c = std::cos(Radians(degrees));
        return {c, s, -s, c, 0, 0};
    }
};

using Quad = std::array<Vec2, 4>;  // lower left, upper left, upper right, lower right

constexpr Quad Corners(const Rect& r) {
    return {Vec2{r.x, r.y}, Vec2{r.x, r.Top()}, Vec2{r.Right(), r.Top()}, Vec2{r.Right(), r.y}};
}
constexpr Quad Apply(const Affine& m, const Quad& q) {
    return {m.Apply(q[0]), m.Apply(q[1]), m.Apply(q[2]), m.Apply(q[3])};
}
constexpr Rect Bounds(const Quad& q) {
    // Starts at a corner rather than at the origin, which would otherwise always be included.
    Rect r{q[0].x, q[0].y, 0, 0};
    for (auto& p : q) r = r.Including(p);
    return r;
}

}  // namespace engine
