#pragma once
#include "courses/literacy/writing/brush_painter.h"
#include "engine/gfx/material.h"
#include "engine/gfx/sprite.h"

// The points that the pen has to pass to cover a stroke.
class PainterCheckData : public Asset {
public:
    bool twoDOrThreeD = true;
    Vec2 gridSize;                  // distance between points in pixels, if they come from a picture
    std::vector<Vec2> checkPoints;  // relative to the checker's object
};

// Measures how much of a stroke is covered. It sits next to the painter and receives the same positions:
//
//   checker->Drawing(pen); … checker->EndDraw();
//   if (checker->GetProgress() >= 0.4f) …
class PainterProgressChecker : public Component {
public:
    Shared<PainterCheckData> checkData;  // call `Reset` after setting it
    bool canResetData = true;            // false: covered points are removed from the asset itself

    void Reset();
    float GetProgress() const;  // 0 to 1; NaN if there are no points
    // Positions are screen pixels. The first one of a move only sets its start. The default camera is the main one.
    void Drawing(Vec2 position, Camera* camera = nullptr);
    bool Drawing2(Vec2 position, Camera* camera = nullptr);  // returns whether the move covered points and some are left
    void ClickDraw(Vec2 position, Camera* camera = nullptr, bool isReverse = false);
    void EndDraw() { m_isDown = false; }
    // Creates points on a grid over the picture, wherever its alpha is above `minAlpha`.
    void SetDataByTexture(Texture* picture, Texture* pen, float brushScale, int minAlpha);
    BrushPainter* GetPainter() const { return m_painter.Get(); }

    void OnStart() override;

private:
    SC_PRIVATE;
    Vec2 ToLocal(Vec2 position, Camera* camera) const;
    int Cover(Vec2 center);  // returns the number of points covered
    std::vector<Vec2>& Points() { return canResetData || !checkData ? m_checkPoints : checkData->checkPoints; }
    const std::vector<Vec2>& Points() const { return const_cast<PainterProgressChecker*>(this)->Points(); }

    Ref<BrushPainter> m_painter;
    bool m_isDown = false;
    Vec2 m_prevMousePosition;
    float step = 0;  // half the size of the pen
    size_t m_totalCount = 0;
    std::vector<Vec2> m_checkPoints, m_removePoints;
};
