#pragma once
#include "account/screens/login/title_screen.h"
#include "engine/gfx/sprite.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The first screen after the splash. While Vom and its friends fly in, the stored session is restored; then one tap on the
// large start button leads to the hub, or lets a parent log in first.
class LoginBehaviour : public TitleScreen {
public:
    void ClickBegin();
    void ClickSkip();     // to the hub with whatever session is stored
    void ClickPrivacy();  // takes the consent back, or asks for it again
    void ClickHyperlinks(int index);
    void ClickReport();
    void ClickReport2();

    void OnStart() override;

private:
    SC_PRIVATE;
    void TellHost() const;
    void UpdatePrivacyStatus(bool isAgree);
    void AskConsent();
    Task<> ShowAnim();
    void ShowStart();
    void ShowLogin1();
    void ShowReportPage(const std::string& title);

    Ref<SceneObject> vom, fish, plane1, plane2, title, begin, beginSatr, btnLeftTop, consent;
    Ref<Image> btnPrivacy;
    Shared<Sprite> sPrivacyOn, sPrivacyOff;
    Ref<Text> textVersion;
};
