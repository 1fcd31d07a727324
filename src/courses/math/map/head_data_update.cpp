/*
 * Copies the child's name, portrait and level count into the widgets when a caller asks for it;
 * nothing here refreshes by itself.
 */
#include "courses/math/map/head_data_update.h"

#include "account/membership.h"
#include "account/user_service.h"
#include "base/app_const.h"

SC_CLASS(HeadDataUpdate, Component, imgHead, process, describe, textName, UpdateData, UpdateProcess)

void HeadDataUpdate::UpdateData() {
    auto& child = MathMembership::Instance();
    textName->text = child.Nickname();
    UserService::ShowPortrait(child.Avatar(), child.NewAvatar(), imgHead);
}

void HeadDataUpdate::UpdateProcess(float value) {
    // With a maximum of 30, a value of 12 fills 0.4 of the bar.
    process->fillAmount = value / float(MathAppConst::MaxLevelCount);
    describe->text = NumberText(value) + "/" + std::to_string(MathAppConst::MaxLevelCount);
}
