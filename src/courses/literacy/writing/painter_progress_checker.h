#pragma once
#include "courses/literacy/writing/brush_painter.h"
#include "engine/gfx/material.h"
#include "engine/gfx/sprite.h"

// The points that a pen has to pass to have covered a stroke.
class PainterCheckData : public Asset {
public:
    bool twoDOrThreeD = true;
    Vec2 gridSize;                  // pixels between them, when they come from a picture
    std::vector<Vec2> checkPoints;  // as seen from the checker's object
};

// Says how much of a stroke is covered. It sits beside the painter and hears of the same positions:
//
//   checker->Drawing(pen); … checker->EndDraw();
//   if (checker->GetProgress() >= 0.4f) …
class PainterProgressChecker : public Component {
public:
    Shared<PainterCheckData> checkData;  // call `Reset` after setting it
    bool canResetData = true;            // false: the points that were covered are gone from the data too

    void Reset();
    float GetProgress() const;  // 0 to 1; not a number without points
    // Pixels of the screen. The first one of a move only says where it begins. Without a camera it is the main one.
    void Drawing(Vec2 position, Camera* camera = nullptr);
    bool Drawing2(Vec2 position, Camera* camera = nullptr);  // says whether the move covered points, and some are left
    void ClickDraw(Vec2 position, Camera* camera = nullptr, bool isReverse = false);
    void EndDraw() { m_isDown = false; }
    // Points for every pixel of a grid that is less transparent than `minAlpha`.
    void SetDataByTexture(Texture* picture, Texture* pen, float brushScale, int minAlpha);
    BrushPainter* GetPainter() const { return m_painter.Get(); }

    void OnStart() override;

private:
    SC_PRIVATE;
    Vec2 ToLocal(Vec2 position, Camera* camera) const;
    int Cover(Vec2 center);  // how many points
    std::vector<Vec2>& Points() { return canResetData || !checkData ? m_checkPoints : checkData->checkPoints; }
    const std::vector<Vec2>& Points() const { return const_cast<PainterProgressChecker*>(this)->Points(); }

    Ref<BrushPainter> m_painter;
    bool m_isDown = false;
    Vec2 m_prevMousePosition;
    float step = 0;  // half the pen
    size_t m_totalCount = 0;
    std::vector<Vec2> m_checkPoints, m_removePoints;
};
