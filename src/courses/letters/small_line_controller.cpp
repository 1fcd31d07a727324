/*
 * Writes a small copy of the letter stroke by stroke, in an endless loop. OnFrame begins a stroke
 * when m_CurrentTimes differs from m_LastTimes; the finished line calls DrawOverEvent, which moves
 * on to the next stroke or, after the last, resets both counters and lets the letter stay for a
 * while. In the newer layout, dispatch fits paper and camera to the screen, and on tablets moves
 * the strokes too.
 */
#include "courses/letters/small_line_controller.h"

#include "courses/letters/game_controller.h"
#include "engine/gfx/camera.h"
#include "engine/gfx/screen.h"

SC_CLASS(SmallLineController, Component, m_Paths, m_SmallLines, m_TimesDeltaTime, smallWordOffsetX, smallWordOffsetY, smallBack1Position,
         StartAnimation, DrawOverEvent, IsIpad, setPathOffset, dispatch)

namespace {
constexpr float kWholeLetterStays = 10;
constexpr float kPhoneAspect = 16.0f / 9;
constexpr float kTabletHalfHeight = 4.8f, kTabletPaper = 0.8f;
constexpr Vec3 kTabletPaperPlace{-3.356932f, 2.329379f, 5.427734f}, kTabletWordPlace{-3.35f, 2.32f, 5.427734f};
constexpr Vec2 kTabletShift{-1.15f, 0.78f};
}  // namespace

void SmallLineController::OnWake() { _instance = this; }

void SmallLineController::OnStart() {
    if (GameController::_instance->HasNewLayout()) dispatch();
}

void SmallLineController::OnFrame() {
    if (m_DeltaTime > 0) {
        m_DeltaTime -= Time::Delta();
        return;
    }
    if (m_CurrentTimes != m_LastTimes && !m_Paths.empty()) {
        m_LastTimes = m_CurrentTimes;
        Start(StartAnimation());
    }
    if (m_IsClear) return;
    for (auto& line : m_SmallLines) line->ClearLine();
    m_IsClear = true;
}

Task<> SmallLineController::StartAnimation() {
    // Both branches wait, so OnFrame clears the old letter before the first stroke of the new one
    // is drawn.
    if (m_TimesDeltaTime > 0) co_await Seconds(m_TimesDeltaTime);
    else co_await NextFrame();
    auto stroke = size_t(m_CurrentTimes);
    m_SmallLines.at(stroke)->StartDrawLine(m_Paths.at(stroke).Get());
}

void SmallLineController::DrawOverEvent() {
    if (m_CurrentTimes + 1 < std::ssize(m_Paths)) {
        ++m_CurrentTimes;
        return;
    }
    m_CurrentTimes = 0;
    m_LastTimes = -1;
    m_DeltaTime = kWholeLetterStays;
    m_IsClear = false;
}

// ---------- The newer layout

bool SmallLineController::IsIpad() {
    constexpr float kTabletRatio = 0.68f;  // shorter side / longer side
    auto [shorter, longer] = std::minmax({Screen::Width(), Screen::Height()});
    // 1024 x 768 gives 0.75, a tablet; 1920 x 1080 gives 0.56, a phone. Either orientation gives
    // the same answer.
    return float(shorter) / float(longer) > kTabletRatio;
}

void SmallLineController::dispatch() {
    Ref top = object->Parent();
    Ref paper = top->Find("SmallBack1");
    if (!paper) paper = top->Child(1);
    Ref(paper->Child(0))->SetLocalScale(kSmallScale);
    auto* camera = top->Need<Camera>("Camera");
    if (!IsIpad()) {  // keeps the paper at the right edge, also on screens that are narrower than a phone's
        // Half the visible width is halfHeight * aspect. At half height 5 and aspect 1.5 the
        // camera moves right by 5 * 0.278 = 1.39 units; from 16:9 upwards it stays.
        float missing = camera->halfHeight * std::max(kPhoneAspect - camera->Aspect(), 0.0f);
        return camera->object->SetLocalPosition(camera->object->LocalPosition() + Vec3(missing, 0));
    }
    paper->SetLocalScale(kTabletPaper);
    camera->halfHeight = kTabletHalfHeight;
    paper->SetLocalPosition(smallBack1Position == Vec3() ? kTabletPaperPlace : smallBack1Position);
    top->Need("SmallWord")->SetLocalPosition(kTabletWordPlace);
    setPathOffset();
}

// Changes the nodes in place, so a second call would shift them again.
void SmallLineController::setPathOffset() {
    Vec2 shift = kTabletShift + Vec2(smallWordOffsetX, smallWordOffsetY);
    for (auto& path : m_Paths)
        for (auto& node : path->nodes) node = {node.x + shift.x, node.y + shift.y};
}
