#pragma once
#include "anim/shake.h"
#include "engine/gfx/sprite.h"
#include "engine/ui/button.h"

// Trembles a little when a parent has overlooked something.
class ObjectShakeAgreement : public ComponentShake {
public:
    ObjectShakeAgreement() { shakedegree = {1, 1, 1}; }
};

// The row on every login panel where a parent accepts the agreements. Check it before any login:
//
//   if (!agreement->CheckIsSecect()) return;  // it has told the parent what is missing
//
// The box is empty whenever a panel opens. The template is "Prefabs/Login/AgreementSelect".
class AgreementSelect : public Component {
public:
    bool isSelect = false;

    void ClickSelect();
    bool CheckIsSecect();
    void ClickHyperlinks(int index);

    void OnStart() override;

private:
    SC_PRIVATE;
    void Show();

    Ref<Button> protocolBtn;
    Ref<SceneObject> textAgreement, selectHint;
    Shared<Sprite> selectOn, selectOff;
};
