#include "account/screens/login/tourist_choice.h"

#include "account/screens/gates/parent_pages.h"
#include "base/course.h"
#include "engine/scene/template.h"

SC_CLASS(TouristChoice, SlidingDialog, OnBtnConfirm, OnBtnCancel, ClickAgreement, ClickPolicy)

namespace {

// The open course's folder on the server of agreements and policies.
std::string PageFolder() {
    switch (currentAppType) {
        case AppType::Math: return "siwei";
        case AppType::English: return "abc";
        case AppType::Spell: return "pinyin";
        default: return "shizi";
    }
}

}  // namespace

void TouristChoice::Ask(SceneObject* parent, Action showBinding) {
    auto* prompt = Spawn("Prefabs/Login/TouristChoice", parent)->Need<TouristChoice>();
    prompt->actionConfirm = std::move(showBinding);
    prompt->Show();
}

void TouristChoice::OnBtnConfirm() {
    if (actionConfirm) actionConfirm();
    DestroyNow(object);
}
void TouristChoice::OnBtnCancel() { Leave(actionCancel); }
void TouristChoice::ClickAgreement() { ProtocolWebView::OpenAgreement(object, 1, PageFolder()); }
void TouristChoice::ClickPolicy() { ProtocolWebView::OpenAgreement(object, 2, PageFolder()); }
