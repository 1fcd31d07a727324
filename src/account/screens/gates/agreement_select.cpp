/*
 * Keeps the tick of the agreement row and answers a panel that wants to log in. A tap flips the
 * tick, redraws it and clears the hint; a check without a tick brings up the hint and the shaking
 * instead.
 */
#include "account/screens/gates/agreement_select.h"

#include "account/screens/gates/parent_pages.h"
#include "base/message_keys.h"
#include "engine/scene/resources.h"
#include "engine/ui/image.h"
#include "ui/messenger.h"

SC_CLASS(ObjectShakeAgreement, ComponentShake)
SC_CLASS(AgreementSelect, Component, isSelect, protocolBtn, textAgreement, selectHint, ClickSelect, CheckIsSecect, ClickHyperlinks)

namespace {
constexpr double kHintSeconds = 2.2;
}

void AgreementSelect::OnStart() {
    selectOn = Load<Sprite>("Sprites/Mobile/select");
    selectOff = Load<Sprite>("Sprites/Mobile/unselect");
    Show();
}

void AgreementSelect::Show() {
    if (protocolBtn) protocolBtn->Need<Image>()->sprite = isSelect ? selectOn : selectOff;
}

void AgreementSelect::ClickSelect() {
    isSelect = !isSelect;
    Show();
    if (selectHint) selectHint->SetActive(false);
    // Sent for ticking only; taking the tick away is silent.
    if (isSelect) Messenger::Broadcast(MsgConst::ConsentToPrivacy, MessengerMode::DONT_REQUIRE_LISTENER);
}

bool AgreementSelect::CheckIsSecect() {
    if (isSelect) return true;
    if (selectHint) selectHint->SetActive(true);
    textAgreement->Need<ComponentShake>()->isEnable = true;
    // Captures the hint instead of the row and tests it, because the hint may be gone when the 2.2
    // seconds are over.
    After(kHintSeconds, [hint = selectHint] {
        if (hint) hint->SetActive(false);
    });
    return false;
}

void AgreementSelect::ClickHyperlinks(int index) {
    // Opened on the canvas root, so that the page covers more than this row.
    if (auto* canvas = Canvas::Of(*object)) ProtocolWebView::OpenAgreement(canvas->Root().object, index, "siwei");
}
