/*
 * Keeps the services that other rooms install, and hands out objects that do nothing until then,
 * so callers needn't check for null. It also clears the figures' data, at once or in the
 * background.
 */
#include "shell/services.h"

#include "anim/vom_skeleton_factory.h"

SC_CLASS(ParentalGate, Component, ShowParentalgate, ShowParentalgate2, IsShowParentalgate, OnBtnClose)
SC_CLASS(ProgressPanel, Component, ShowPanel, (UpdateProgress, float), (UpdateProgress, float, int64_t, int64_t),
         CloseProgress, IsShowProgress)

namespace {

StudyTime nobodyCounts;
// Indexed by the AppType's number, which must therefore be 0 to 4. A null slot means nobodyCounts.
StudyTime* studyTimes[5] = {};

SpellCourse noSpellCourse;
SpellCourse* spellCourse = nullptr;

void ClearFactories(const std::string& onError) {
    Guarded(onError, [] {
        SkeletonFactory::Main().Clear();
        VomSkeletonFactory::GetVomFactory()->Clear();
    });
}

}  // namespace

void LevelResources::ClearFigures(const std::string& onError) {
    figuresOf.clear();
    ClearFactories(onError);
}
Task<> LevelResources::ClearFiguresInBackground(std::string onError) {
    // Forgotten before the background work starts, so no one takes the figures for loaded while
    // they are being cleared.
    figuresOf.clear();
    co_await InBackground([onError] { ClearFactories(onError); });
}

StudyTime& StudyTime::Of(AppType type) {
    auto* service = studyTimes[int(type)];
    return service ? *service : nobodyCounts;
}
void StudyTime::Set(AppType type, StudyTime* service) { studyTimes[int(type)] = service; }

SpellCourse& SpellCourse::Instance() { return spellCourse ? *spellCourse : noSpellCourse; }
void SpellCourse::Install(SpellCourse* course) { spellCourse = course; }
