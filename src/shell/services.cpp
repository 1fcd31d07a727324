#include "shell/services.h"

SC_CLASS(ParentalGate, Component, ShowParentalgate, ShowParentalgate2, IsShowParentalgate, OnBtnClose)
SC_CLASS(ProgressPanel, Component, ShowPanel, (UpdateProgress, float), (UpdateProgress, float, int64_t, int64_t),
         CloseProgress, IsShowProgress)

namespace {

StudyTime nobodyCounts;
StudyTime* studyTimes[5] = {};

SpellCourse noSpellCourse;
SpellCourse* spellCourse = nullptr;

}  // namespace

StudyTime& StudyTime::Of(AppType type) {
    auto* service = studyTimes[int(CourseOf(type).type)];
    return service ? *service : nobodyCounts;
}
void StudyTime::Set(AppType type, StudyTime* service) { studyTimes[int(CourseOf(type).type)] = service; }

SpellCourse& SpellCourse::Instance() { return spellCourse ? *spellCourse : noSpellCourse; }
void SpellCourse::Install(SpellCourse* course) { spellCourse = course; }
