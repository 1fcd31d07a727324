#pragma once
#include "anim/tween_path.h"
#include "engine/gfx/line_view.h"

// The lines of a letter: each sits beside the `LineView` that shows it.

// Draws a stroke by itself: adds `pointsPerFrame` points of its curve in each frame, and tells `grown` where the new part
// starts and ends. Each node makes 20 points.
Task<> GrowLine(Ref<LineView> line, std::vector<Vec3> curve, int pointsPerFrame, std::function<void(Vec3 from, Vec3 to)> grown = {});

// Shows where a stroke runs, with a marker at its start and one that runs ahead.
class DrawTipsLine : public Component {
public:
    Vec3 m_DotSize{1, 1, 1};  // of the markers
    Ref<TweenPath> TipsPath;

    void StartDrawLine(TweenPath* tipsPath);  // the game goes on when it is drawn

    void OnWake() override;

private:
    SC_PRIVATE;
    Task<> Draw();
    SceneObject* NewMarker(const std::string& path, Vec3 place) const;
};

// The ink of a finished stroke. Its first piece already shows where to begin.
class DrawReadyLine : public Component {
public:
    Ref<TweenPath> m_Path;

    void DrawStart();
    void DrawEnd();

    void OnWake() override;
    void OnStart() override;
};

// The ink that follows the finger from node to node, and runs back if the child lets go too early.
class DrawTouchLine : public Component {
public:
    Ref<TweenPath> m_TweenPath;
    Vec2 m_RectSize{1, 1};  // area around the finger within which nodes are taken

    void Init();  // the stroke can be written from now on
    // Takes the next nodes, as long as they are near `touchPoint`. None can be skipped.
    void GetTouchContainsPoint(Vec3 touchPoint);
    void DrawLine();  // to the next node
    int Count() const { return m_Count; }

    void OnWake() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> ClearDrawLine();

    int m_Count = 0;  // nodes that are written
    bool m_IsTouchEnabled = false;
};

// A stroke of the small model.
class DrawSmallLine : public Component {
public:
    Ref<TweenPath> SPath;

    void StartDrawLine(TweenPath* path);
    void ClearLine() { Need<LineView>()->SetPointCount(0); }

    void OnWake() override;

private:
    Task<> Draw();
};
