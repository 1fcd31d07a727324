#pragma once
#include "courses/literacy/writing/stroke_data.h"

// What the ways to trace a character have in common.
namespace CCWrite {

inline constexpr float kSamePlace = 0.00001f;  // nearer than that, two points are one
inline constexpr float kNodeReach = 0.2f;      // so near the pen has reached a node

// Tablets see more of the world, and the object "bg" grows with it.
struct ViewFit {
    Vec2 backgroundOnTablets;
    float backgroundOnLongScreens = 1;  // its width
};
void FitView(const ViewFit&);

Vec2 FingerInWorld();
Vec2 OnScreen(Vec2 world);
// The front-most thing there whose name ends so (or doesn't, with `isExcept`).
Collider* ColliderUnder(Vec2 world, std::string_view nameEnd, bool isExcept = false);

TweenPath* FindPath(const std::string& name);       // by its exact name; none when there is none
std::vector<Vec3> NodesOf(const std::string& name);  // on the plane of the character

// What is wrong with the strokes of this scene; empty when a child can write them.
std::string FaultOfStrokes();

// Where the pen goes on the first piece of a way when the finger is at `touch`, so that it never leaves the stroke.
enum class PenRule {
    ByFinger,  // whatever suits the piece
    ByWidth,   // it follows the finger to the right
    Plain,     // by height wherever the piece has one
};
Vec2 FollowPiece(const std::vector<Vec3>& way, Vec2 touch, Vec2 pen, PenRule rule);

// What was on the canvas at some time, to return to.
class CanvasSnapshot {
public:
    void Clear(const BrushPainter&);
    void Take(const BrushPainter&);
    void Restore(const BrushPainter&) const;

private:
    Shared<RenderTarget> picture;
};

// An object that runs along a stroke again and again, to show it.
class RunningFinger {
public:
    void Run(Component& owner, const Ref<SceneObject>& runner, const std::vector<Vec3>& way, float speed);
    void Stop();

private:
    static Task<> Loop(Ref<SceneObject> runner, std::vector<Vec3> way, float speed);
    Ref<SceneObject> finger;
    TaskHandle loop;
};

// For what the scene has to supply.
template <class T> T& InScene() { return *Ref<T>(FindComponent<T>()); }
template <class T> void FindIfUnset(Ref<T>& part) {
    if (!part) part = FindComponent<T>();
}

}  // namespace CCWrite
