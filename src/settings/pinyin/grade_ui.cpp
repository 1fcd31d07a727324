/*
 * Shows either the request to rate the app or the thanks, and on a tap stores the time and a flag
 * before it opens the shop.
 */
#include "settings/pinyin/grade_ui.h"

#include "base/app_const.h"
#include "base/application_util.h"
#include "base/data_converter.h"
#include "engine/io/preferences.h"

SC_CLASS(GradeUI, Component, isComplete, ask, thanks, OnClickGrade, OnClickGradeClose, OnClickCompleteClose)

void GradeUI::OnStart() {
    // Clears the time that OnClickGrade stores, so it lasts only until this panel next starts.
    Preferences::SetText(AppConstSpell::UserDefault_GotoGrade, "");
    (isComplete ? thanks : ask)->SetActive(true);
}

void GradeUI::OnClickGrade() {
    object->SetActive(false);
    auto now = DataConverter::TimeStampToString(Time::Wall(), "yyyy-MM-dd HH:mm:ss");
    Preferences::SetText(AppConstSpell::UserDefault_GotoGrade, now);
    Preferences::SetInt(AppConstSpell::UserDefault_IsGrade, 1);
    ApplicationUtil::GoAppStore(CourseOf(AppType::Spell).packageName, AppConst::ChinesLoadUrl);
}
