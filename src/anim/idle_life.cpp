/*
 * Lets background figures act at random intervals. IdleActor counts time while its page is shown,
 * then sets isplay and calls Act; it counts again only after Rest, which the derived classes call
 * when their act is reported as finished. DbAutoPlay hears of that from its armature,
 * DbAutoPlayMove from its tween. BgAnimLoop works apart from this, with one timed change of
 * animation.
 */
#include "anim/idle_life.h"

#include "anim/tween_util.h"
#include "engine/audio/audio_clip.h"
#include "engine/io/preferences.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"

SC_CLASS(BgAnimLoop, Component)
SC_CLASS(IdleActor, Component, thisdb, isplay, curtime, randNum, page)
SC_CLASS(DbAutoPlay, IdleActor, isloop, pnum, snum, isone, machineDbAnimationEventHandler)
SC_CLASS(DbAutoPlayMove, IdleActor, isaplhe, isrand, timeed, startP, endP, TweenOncomplete)
SC_CLASS(EnterClipManager, Component, clips, ProxyFace)

Ref<EnterClipManager> EnterClipManager::ProxyFace;

namespace {

constexpr const char* kShownPage = "maincurrpage";
constexpr const char* kWalked = "move1";
constexpr double kAppearSeconds = 1.28;
constexpr float kFadeSeconds = 0.35f, kHidden = 0.01f;

}  // namespace

void BgAnimLoop::OnStart() { Start(Appear()); }

Task<> BgAnimLoop::Appear() {
    Ref<ArmatureView> armature = Get<ArmatureView>();
    if (armature) armature->Play("1");
    co_await Seconds(kAppearSeconds);
    if (armature) armature->Play("2", 0);
}

void IdleActor::OnStart() {
    if (!thisdb) thisdb = Get<ArmatureView>();
    // Has to come before randNum is drawn below, because Rest draws one of its own.
    Rest();
    randNum = Random::Float(3, 20);  // the first time comes sooner
}

void IdleActor::OnFrame() {
    // Another page only pauses the count: with randNum 12 and 5 seconds waited, 7 are left when
    // the page returns.
    if (isplay || Preferences::GetInt(kShownPage) != page) return;
    curtime += Time::Delta();
    if (curtime <= randNum) return;
    // Set before Act, so that a Rest called from within Act would not be overwritten.
    isplay = true;
    Act();
}

void IdleActor::Rest() {
    isplay = false;
    curtime = 0;
    randNum = Random::Float(8, 25);
}

void DbAutoPlay::OnStart() {
    IdleActor::OnStart();
    if (!thisdb) return;
    thisdb->onComplete.Add(this, &DbAutoPlay::machineDbAnimationEventHandler);
    if (isloop) thisdb->Play(snum, 0);
}

void DbAutoPlay::Act() {
    if (thisdb) thisdb->Play(pnum, 1);
}

void DbAutoPlay::machineDbAnimationEventHandler(const std::string& completed) {
    // Only the end of the act counts. Otherwise the end of snum would reset the wait as well.
    if (completed != pnum) return;
    if (!isone) thisdb->Play(snum, isloop ? 0 : 1);
    Rest();
}

void DbAutoPlayMove::OnStart() {
    IdleActor::OnStart();
    if (isaplhe) Fade(kHidden);
}

void DbAutoPlayMove::Fade(float alpha) { TweenUtil::FadeTo(object, object, alpha, kFadeSeconds, 0, "", Ease::Linear); }

// Moves in the coordinates of its page, which may be turned meanwhile.
void DbAutoPlayMove::Act() {
    if (isaplhe) Fade(1);
    if (!endP) return;
    Vec3 end = endP->Position();
    // The target becomes local to the parent, while the figure keeps its own local z, so the walk
    // does not change its depth.
    if (auto* page = object->Parent()) end = Vec3(page->ToLocal(end), object->LocalPosition().z);
    Tween::MoveLocalTo(object, end, timeed).Ease(Ease::Linear).Then(object, "TweenOncomplete", kWalked);
}

void DbAutoPlayMove::TweenOncomplete(const std::string& param) {
    // The walk's tween hands this parameter back, which tells its end from other calls.
    if (param != kWalked) return;
    if (startP) object->SetPosition(startP->Position());
    Rest();
    if (isaplhe) Fade(kHidden);
}

void EnterClipManager::OnDestroy() {
    if (ProxyFace == this) ProxyFace = nullptr;
}
