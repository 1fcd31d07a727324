#include "courses/math/map/head_data_update.h"

#include "account/membership.h"
#include "base/app_const.h"
#include "content/async_image.h"
#include "engine/scene/resources.h"

SC_CLASS(HeadDataUpdate, Component, imgHead, process, describe, textName, UpdateData, UpdateProcess)

void HeadDataUpdate::UpdateData() {
    auto& child = MathMembership::Instance();
    textName->text = child.Nickname();
    auto portrait = child.Avatar();
    bool isUsual = portrait.empty() || portrait == "1";
    if (!isUsual) return AsyncImageBehaviour::Instance()->SetImage(portrait, imgHead);
    if (auto usual = Load<Sprite>("Sprites/Setting/avatar1")) imgHead->sprite = usual;
}

void HeadDataUpdate::UpdateProcess(float value) {
    process->fillAmount = value / float(MathAppConst::MaxLevelCount);
    describe->text = NumberText(value) + "/" + std::to_string(MathAppConst::MaxLevelCount);
}
