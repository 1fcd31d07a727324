/*
 * Judges strokes that are drawn freely and leads through the strokes of a character. `OnFrame`
 * turns the pointer into `Press`, `Hold` and `Release`, and during a hold the painter and the
 * progress checker get the same positions, so that ink and progress agree. `Release` ends in
 * `Accept`, where `UpdateStatus` saves the canvas in `accepted` and loads the check data of the
 * next `step`, or in `Reject`, which lets the child try again. `canTouch` tells whether the
 * pointer may paint.
 */
#include "courses/literacy/writing/paint_controller.h"

#include "courses/literacy/writing/other_setting.h"
#include "courses/literacy/writing/stroke_items.h"
#include "engine/input/input.h"

SC_CLASS(CCWrite::PaintController, Component, painter, dBAccess, proChecker, gesture, setting, areaCache, audioCache, cookie, isBetaMode,
         canTouch, isGuide, isScale, InitGameStatus, ResetGameStatus, IsNextAuto, CheckArea,
         GetRaycastHit2D, GetRaycastHit2DExcept)

namespace CCWrite {
namespace {

constexpr float kEnough = 0.4f;      // the part of the stroke that has to be covered
constexpr float kStartSize = 0.8f, kStartSizeTouched = 0.2f;

}  // namespace

// ---------- The beginning

void PaintController::OnStart() {
    FitView({{1, 1.8f}});
    FindIfUnset(painter);
    FindIfUnset(dBAccess);
    FindIfUnset(proChecker);
    if (auto fault = FaultOfStrokes(); !fault.empty()) {
        LogError("this character can't be written: " + fault);
        return SetEnabled(false);
    }
    InitGameStatus();
    WarmUp();
}

void PaintController::InitGameStatus() {
    FindIfUnset(gesture);
    FindIfUnset(setting);
    FindIfUnset(areaCache);
    FindIfUnset(audioCache);
    painter->Init();
    // The pen's material is filled after `Init` and before the checker's `Reset`, which derives
    // its reach from the pen's texture and size.
    if (cookie) painter->penMat->SetTexture("_MainTex", cookie->texture);
    if (painter->brushScale == 0.8f) painter->brushScale = 0.6f;
    painter->m_penColor = {1, 0, 0, 1};
    if (!isGuide) canTouch = true;
    proChecker->checkData = dBAccess->GetDataCache()->GetPainterCheckData(step);
    proChecker->Reset();
    accepted.Clear(*painter);
    After(0.02, [this] { SizeStart(kStartSize); });
}

// The first use of a material is slow on the graphics card, so it happens here, before the child starts to write.
void PaintController::WarmUp() {
    for (Vec2 place : {Vec2(-1, 0), Vec2(1, 0)}) painter->Drawing(OnScreen(place), Camera::Main(), painter->renderTexture.Get(), true);
    painter->EndDraw();
    painter->renderTexture->Read({0, 0, 1, 1});
    // Removes the marks of the warm-up, so the child begins on an empty canvas.
    painter->ResetCanvas();
}

void PaintController::ResetGameStatus() {
    painter->ResetCanvas();
    proChecker->checkData = dBAccess->GetDataCache()->GetPainterCheckData(step);
    proChecker->Reset();
    accepted.Clear(*painter);
    gesture->ResetStep();
    // `UpdateStatus` switched the component off after the last stroke and put `step` back to 0, so
    // the check data loaded above belongs to the first stroke.
    SetEnabled(true);
    if (setting && setting->ResetStatus) setting->ResetStatus();
}

void PaintController::SizeStart(float size) {
    auto* box = gesture && gesture->touch_start ? gesture->touch_start->Get<BoxCollider>() : nullptr;
    if (!box) return;
    box->SetEnabled(size > 0);
    if (size > 0) box->size = {size, size};
}

// ---------- A stroke

void PaintController::OnFrame() {
    // `Release` depends on `isMouseDown` and not on `canTouch`. After `ResetAndEndDraw` has
    // blocked painting, lifting the finger must still reach `Reject`, which allows it again.
    if (Input::PointerWentDown() && canTouch && Time::Scale() > 0) Press();
    else if (Input::PointerWentUp() && isMouseDown) Release();
    if (Input::PointerIsHeld() && canTouch) Hold();
}

void PaintController::Press() {
    isMouseDown = true;
    gesture->Drawing();
    // A press elsewhere leaves `isHit` false: nothing is painted, but lifting the finger still
    // counts as a failed try.
    if (!GetRaycastHit2D("start") && !GetRaycastHit2D("temp")) return;
    isHitOnStartPoint = isHit = isScale = true;
    SizeStart(kStartSizeTouched);
    painter->ClickDraw(Input::PointerPosition(), {.scale = painter->brushScale});
    // The area can be hit only while its stroke is being traced, from here until `EndStroke`.
    // `Hold` looks for it to tell whether the finger is inside.
    areaCache->GetPolygonCollider2D(step)->SetEnabled(true);
    if (auto voice = audioCache->GetAudioClip(step); voice && setting) setting->player1->Play(voice);
}

void PaintController::Hold() {
    if (isMouseDown && isHit) {
        painter->Drawing(Input::PointerPosition(), Camera::Main(), painter->renderTexture.Get(), true);
        proChecker->Drawing(Input::PointerPosition());
    }
    // Once `trunNext` is set it stays set for this trace, so the progress isn't asked again. In
    // beta mode the items must agree as well, and they are asked on each frame until they do.
    if (isMouseDown && !trunNext && proChecker->GetProgress() >= kEnough) {
        auto* items = FindComponent<ItemManager>();
        trunNext = !isBetaMode || (items && items->isNext());
        Log("next");
    }
    if (!isHitOnStartPoint) return;
    inside = GetRaycastHit2DExcept("start") != nullptr;
    if (inside) {
        if (isBetaMode && gesture->touch_start) gesture->touch_start->SetPosition(FingerInWorld());
        return;
    }
    // From now on `inside` is no longer updated and stays false, so coming back into the area
    // doesn't save the stroke.
    isHitOnStartPoint = false;
    Log("out");
    if (isBetaMode) ResetAndEndDraw();
}

void PaintController::Release() {
    EndStroke();
    if (trunNext && inside) Accept();
    else Reject();
    // The flags are cleared last, because `UpdateStatus` still reads `trunNext` while the stroke
    // is being accepted.
    EndTrace();
    isScale = false;
    SizeStart(kStartSize);
}

void PaintController::EndStroke() {
    isMouseDown = false;
    painter->EndDraw();
    proChecker->EndDraw();
    areaCache->GetPolygonCollider2D(step)->SetEnabled(false);
    end_pos = FingerInWorld();
}
void PaintController::EndTrace() { isHitOnStartPoint = inside = isHit = trunNext = false; }

void PaintController::Accept() {
    canTouch = false;
    UpdateStatus(0);
}

void PaintController::Reject() {
    if (!isBetaMode) {
        // This removes the earlier strokes too, so `accepted` is painted back at the end.
        painter->ClearCanvas(painter->renderTexture.Get());
        proChecker->Reset();
    }
    if (auto* items = FindComponent<ItemManager>(); items && !items->isNext()) ResetAndEndDraw();
    // `canTouch` is false here if the ink was removed, either just above or earlier in `Hold`. It
    // therefore has to be read before the next line sets it.
    gesture->InitPathMove(isBetaMode && !canTouch ? 2 : 1);
    canTouch = true;
    if (!isBetaMode) accepted.Restore(*painter);
}

// Removes the ink. Nothing is painted until the finger is lifted.
void PaintController::ResetAndEndDraw() {
    Log("离开写字范围");
    canTouch = false;
    painter->EndDraw();
    proChecker->EndDraw();
    proChecker->Reset();
    accepted.Restore(*painter);
    EndTrace();
    SizeStart(0);
}

void PaintController::IsNextAuto() {
    EndStroke();
    Accept();
    EndTrace();
    isScale = false;
    SizeStart(kStartSize);
}

void PaintController::UpdateStatus(int id) {
    Log("调用id: " + std::to_string(id) + "step: " + std::to_string(step));
    if (setting) setting->PlayAnim(step);
    gesture->NextPath();
    // With 3 strokes, steps 0 and 1 move on to the next one and step 2 ends the character. The
    // reward above comes first because it needs the number of the finished stroke.
    if (step < dBAccess->GetCount() - 1) {
        accepted.Take(*painter);
        proChecker->checkData = dBAccess->GetDataCache()->GetPainterCheckData(++step);
        proChecker->Reset();
        trunNext = false;
        Log("update next");
    } else {
        step = 0;
        dBAccess->UpdateDB(proChecker.Get(), trunNext);
        if (trunNext) {
            SetEnabled(false);
            gesture->PlayStarEffect(end_pos);
        }
    }
    canTouch = true;
}

bool PaintController::CheckArea(Vec3 point) const {
    Vec2 start = gesture->GetStartPosition(), end = gesture->GetEndPosition();
    if (start.x == end.x || start.y == end.y) return false;
    // Compares the slope from the point to the end with that of the whole line. From (0, 0) to (2,
    // 2) the slope is 1; the point (1, 0.5) has 1.5 and is near, while (1, 0) has 2 and is not.
    float slope = (end.y - start.y) / (end.x - start.x), own = (end.y - point.y) / (end.x - point.x);
    return std::abs(own - slope) < 0.8f && point.y > std::min(start.y, end.y) - 0.2f && point.y < std::max(start.y, end.y) + 0.2f;
}

}  // namespace CCWrite
