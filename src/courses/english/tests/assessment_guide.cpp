/*
 * Leads a child through the first test one step at a time. `next` holds the step that is due, and
 * Show returns at once for another one, so callers may ask for a step whenever its moment comes.
 * It stays at kDone, which matches none of the five steps, unless OnStart finds lesson 1 and no
 * mark in the preferences.
 */
#include "courses/english/tests/assessment_guide.h"

#include "courses/english/tests/assessment_scene_helper.h"
#include "courses/english/tests/assessment_widgets.h"
#include "engine/io/preferences.h"
#include "engine/physics/collider.h"
#include "engine/scene/template.h"

SC_CLASS(AssessmentGuide, Component, canvas, audio)

namespace {

constexpr char kSeen[] = "EN_UserDefaultKey_FirstAssessment";

struct Row {
    int clip;              // place in `mp3Config`; 0: none
    double before, after;  // seconds before and after the start of the voice in which taps are ignored
    double shows;          // seconds; 0: until the child has tapped
    bool hasFinger, hasLight;
};
// One row for each Step, in the order of the enum, because Show uses `next` as the index.
constexpr Row kSteps[] = {
    {0, 0, 0, 0, true, true}, {10, 0.5, 3, 3, true, true}, {11, 1, 5, 0, true, true}, {12, 1, 2, 2.5, false, true}, {14, 1, 0, 3.5, true, false},
};

}  // namespace

void AssessmentGuide::OnStart() {
    if (AssessmentSceneHelper::LevelId == 1 && Preferences::GetInt(kSeen) != 1) next = Pictures;
}

Task<> AssessmentGuide::Show(Step step, Ref<SceneObject> target) {
    if (!IsAt(step)) co_return;
    // `next` moves on before the first wait, so a second call for this step during its voice does
    // nothing.
    auto& row = kSteps[next++];
    if (next == kDone) Preferences::SetInt(kSeen, 1);
    auto* taps = Need<WorldTaps>();
    if (row.clip > 0) {
        taps->isWorking = false;
        co_await Seconds(row.before);
        audio->Play(mp3Config::getInstance->mp3.at(size_t(row.clip)));
        co_await Seconds(row.after);
        taps->isWorking = true;
    }
    auto* collider = target->Get<Collider>();
    if (collider) collider->SetEnabled(true);
    if (row.hasLight) {
        auto bounds = collider->WorldBounds();
        guideMask = Spawn("EnglishPrefabs/SongList/GuideMask", canvas);
        guideMask->SetPosition(bounds.Center());
        guideMask->SetSize(Vec2(bounds.width, bounds.height) * kPixelsPerUnit);
    }
    if (row.hasFinger) {
        DrTip = Spawn("Prefabs/Common/Guidefinger", canvas);
        DrTip->SetPosition(target->Position());
    }
    if (row.shows == 0) co_return;
    co_await Seconds(row.shows);
    Hide();
}

void AssessmentGuide::Hide() {
    for (auto& shown : {guideMask, DrTip})
        if (shown) Destroy(shown.Get());
}
