#pragma once
#include "courses/literacy/writing/stroke_data.h"

// Shared by all kinds of tracing.
namespace CCWrite {

inline constexpr float kSamePlace = 0.00001f;  // closer points count as one
inline constexpr float kNodeReach = 0.2f;      // distance at which the pen has reached a node

// How `FitView` scales the object "bg". On tablets, the camera also shows more of the world.
struct ViewFit {
    Vec2 backgroundOnTablets;
    float backgroundOnLongScreens = 1;  // horizontal scale
};
void FitView(const ViewFit&);

Vec2 FingerInWorld();
Vec2 OnScreen(Vec2 world);
// Returns the front-most collider at this point whose name ends with `nameEnd`; with `isExcept`, one whose name doesn't.
Collider* ColliderUnder(Vec2 world, std::string_view nameEnd, bool isExcept = false);

TweenPath* FindPath(const std::string& name);       // exact match; null if there is none
std::vector<Vec3> NodesOf(const std::string& name);  // with z set to 0, the plane of the character

// Returns what is wrong with the strokes of this scene, or an empty text if a child can write them.
std::string FaultOfStrokes();

// How `FollowPiece` moves the pen along the first piece of a way, following the finger without leaving the stroke.
enum class PenRule {
    ByFinger,  // chooses the best rule for each piece
    ByWidth,   // follows the finger's x, for pieces that lead to the right
    Plain,     // follows the finger's y, unless the piece is horizontal
};
Vec2 FollowPiece(const std::vector<Vec3>& way, Vec2 touch, Vec2 pen, PenRule rule);

// A copy of the canvas that can be restored later.
class CanvasSnapshot {
public:
    void Clear(const BrushPainter&);
    void Take(const BrushPainter&);
    void Restore(const BrushPainter&) const;

private:
    Shared<RenderTarget> picture;
};

// An object that runs along a stroke over and over to show it.
class RunningFinger {
public:
    void Run(Component& owner, const Ref<SceneObject>& runner, const std::vector<Vec3>& way, float speed);
    void Stop();

private:
    static Task<> Loop(Ref<SceneObject> runner, std::vector<Vec3> way, float speed);
    Ref<SceneObject> finger;
    TaskHandle loop;
};

// For components that the scene must contain; fails if one is missing.
template <class T> T& InScene() { return *Ref<T>(FindComponent<T>()); }
template <class T> void FindIfUnset(Ref<T>& part) {
    if (!part) part = FindComponent<T>();
}

}  // namespace CCWrite
