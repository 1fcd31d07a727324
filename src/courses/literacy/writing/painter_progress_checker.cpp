/*
 * Measures coverage by taking check points off a list as the pen passes them; progress is the
 * share that is gone. `Drawing` connects each position with the one before until `EndDraw`, so
 * fast moves leave no gaps. `Reset` has to follow a change of the check data or the pen, since it
 * sets both the total and the reach.
 */
#include "courses/literacy/writing/painter_progress_checker.h"

SC_CLASS(PainterCheckData, Asset, twoDOrThreeD, gridSize, checkPoints)
SC_CLASS(PainterProgressChecker, Component, checkData, canResetData, GetPainter, Reset, GetProgress, Drawing, Drawing2, ClickDraw, EndDraw,
         SetDataByTexture)
SC_DEFAULTS(PainterProgressChecker, Drawing, Ref<Camera>())
SC_DEFAULTS(PainterProgressChecker, Drawing2, Ref<Camera>())
SC_DEFAULTS(PainterProgressChecker, ClickDraw, Ref<Camera>(), false)

void PainterProgressChecker::OnStart() {
    m_painter = Get<BrushPainter>();
    Reset();
}

void PainterProgressChecker::Reset() {
    if (checkData) {
        m_totalCount = checkData->checkPoints.size();
        // If the asset itself is used up, the local list stays empty, and the total above counts
        // just the points still left in the asset.
        m_checkPoints = canResetData ? checkData->checkPoints : std::vector<Vec2>();
        m_removePoints.clear();
    }
    // Without a pen texture `step` keeps its value. At its initial 0 no point is within reach, so
    // nothing gets covered.
    if (!m_painter || !m_painter->penMat || !m_painter->penMat->GetTexture()) return;
    Vec2 pen = m_painter->PenSize();
    step = std::min(pen.x, pen.y) * 0.5f / kPixelsPerUnit;
}

// With 200 points in total and 50 left, the result is 0.75.
float PainterProgressChecker::GetProgress() const { return 1 - float(Points().size()) / float(m_totalCount); }

Vec2 PainterProgressChecker::ToLocal(Vec2 position, Camera* camera) const {
    if (!camera) camera = Camera::Main();
    return object->ToLocal(camera ? camera->ScreenToWorld(position) : position);
}

int PainterProgressChecker::Cover(Vec2 center) {
    return int(std::erase_if(Points(), [&](Vec2 point) { return Distance(point, center) < 0.75f * step; }));
}

void PainterProgressChecker::Drawing(Vec2 position, Camera* camera) { Drawing2(position, camera); }

bool PainterProgressChecker::Drawing2(Vec2 position, Camera* camera) {
    Vec2 current = ToLocal(position, camera);
    Vec2 previous = m_isDown ? m_prevMousePosition : current;
    m_isDown = true;
    m_prevMousePosition = current;

    bool inside = false;
    // With a move of 1 and a `step` of 0.4, the pen is tested at 0, 0.4 and 0.8; the end is tested
    // as the start of the next move. The reach of 0.3 is more than half the spacing, so the tests
    // overlap. A move of length 0 skips the loop and its division.
    float way = Distance(previous, current), spacing = step > 0 ? step : way;
    for (float t = 0; t < way; t += spacing) {
        if (Cover(Lerp(previous, current, t / way)) > 0) inside = true;
        if (Points().empty()) inside = false;
    }
    return inside;
}

void PainterProgressChecker::ClickDraw(Vec2 position, Camera* camera, bool isReverse) {
    Vec2 center = ToLocal(position, camera);
    auto &from = isReverse ? m_removePoints : Points(), &to = isReverse ? Points() : m_removePoints;
    // The two lists are never the same vector, so adding to one while the other is being filtered
    // is allowed.
    std::erase_if(from, [&](Vec2 point) {
        bool moves = Distance(point, center) < 0.75f * step;
        if (moves) to.push_back(point);
        return moves;
    });
}

void PainterProgressChecker::SetDataByTexture(Texture* picture, Texture* pen, float brushScale, int minAlpha) {
    if (!picture || !pen || picture->Pixels().empty()) throw std::invalid_argument("check points need a pen, and a picture with its pixels in memory");
    int gx = int(float(pen->Width()) * brushScale / 4), gy = int(float(pen->Height()) * brushScale / 4);
    checkData = Make<PainterCheckData>();
    checkData->gridSize = {float(gx), float(gy)};
    // A tiny pen gives a grid of 0 pixels, with which the loops below would never end.
    gx = std::max(gx, 1);
    gy = std::max(gy, 1);
    auto pixels = picture->Pixels();
    int width = picture->Width(), height = picture->Height();
    for (int y = 0; y < height; y += gy)
        for (int x = 0; x < width; x += gx)
            if (pixels[size_t(y * width + x) * 4 + 3] > minAlpha)
                checkData->checkPoints.push_back(Vec2(float(x - width / 2), float(y - height / 2)) / kPixelsPerUnit);
    Reset();
}
