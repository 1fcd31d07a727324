/*
 * Holds the data of a character's strokes and moves through the steps of its lesson. Most classes
 * are plain lists with accessors that check the index. DBAccess picks the child object for its
 * step when it wakes, and GetDataCache reads the check points from that child. UpdateDB goes on to
 * the next child and hands the first check points to the checker.
 */
#include "courses/literacy/writing/stroke_data.h"

#include "engine/io/preferences.h"

SC_CLASS(CCWrite::AreaCache, Component, polygonCollider2Ds, GetPolygonCollider2D)
SC_CLASS(CCWrite::AudioCache, Component, audioClips, GetAudioClip)
SC_CLASS(CCWrite::AudioClipCache, Component, clips, GetAudioClip, GetCount)
SC_CLASS(CCWrite::TextureCache, Component, sprites, GetSprite)
SC_CLASS(CCWrite::ImageCache, Component, sprites, GetSprite)
SC_CLASS(CCWrite::CheckDataCache, Component, datas, GetPainterCheckData)
SC_CLASS(CCWrite::HintAudioClip, Component, audioClips, GetAudioClip)
SC_CLASS(CCWrite::GuideEvents, Component, audioClips, startAwake, book, GetAudioClip)
SC_RECORD(CCWrite::PainterScaleCache::Config, id, scale)
SC_CLASS(CCWrite::PainterScaleCache, Component, configs)
SC_CLASS(CCWrite::BoardSwitch, Component, cache, spriteRenderer, UpdateBoard)
SC_CLASS(CCWrite::BuildItem, Component)
SC_CLASS(CCWrite::DBAccess, Component, board, step, currentDB, GetCurrentDB, SetCurrentDB, GetDataCache, GetCount)
SC_STATIC(CCWrite::LogUtil, WriteLog, DeleteLog, EndLog)

namespace CCWrite {

constexpr const char* kUserKey = "Default_CCWrite_USER";  // set by the first finished character

void GuideEvents::OnStart() {
    if (!object->ChildCount()) return;
    book = object->Child(0);
    book->SetActive(false);
}

void BoardSwitch::OnStart() {
    spriteRenderer = Need<SpriteView>();
    spriteRenderer->sortingOrder = 0;
}
// Has no effect before OnStart has found the view.
void BoardSwitch::UpdateBoard(int value) { if (spriteRenderer && cache) spriteRenderer->sprite = cache->GetSprite(value); }

void DBAccess::OnWake() {
    // A step outside the children leaves currentDB unset, and GetDataCache then throws.
    if (step >= 0 && step < object->ChildCount()) currentDB = object->Child(step);
}

CheckDataCache* DBAccess::GetDataCache() const {
    if (!currentDB) throw std::runtime_error(object->Path() + " has no check points for step " + std::to_string(step));
    return currentDB->Need<CheckDataCache>();
}

void DBAccess::UpdateDB(PainterProgressChecker* checker, bool& trunNext) {
    // With three children, step 1 still moves on to the last child. At step 2 trunNext becomes
    // true, and step and currentDB stay as they are.
    trunNext = step >= object->ChildCount() - 1;
    if (trunNext) {
        Log("game set");
        if (!Preferences::Has(kUserKey)) Preferences::SetText(kUserKey, "admin");
        return;
    }
    // currentDB has to change first, since GetDataCache reads it. The checker is reset once it has
    // the new points.
    currentDB = object->Child(++step);
    checker->checkData = GetDataCache()->GetPainterCheckData(0);
    checker->Reset();
}

}  // namespace CCWrite
