#pragma once
#include "account/screens/gates/parent_pages.h"

// Part of every course's settings: privacy policy, agreement, children's guide and customer service, behind a button each.
// In the Pinyin course it scales its canvas on tablets, and silences the main screen while customer service is open.
class ProtocolCenter : public Component {
public:
    Action OnClose;

    void OnProtocolBtn1() { Open(kPrivacyPolicy); }
    void OnProtocolBtn2() { Open(kUserAgreement); }
    void OnProtocolBtn3() { Open(kChildrensGuide); }
    void OnUserInfoBtn();
    void OnBtnClose();

    void WebServiceCloseCallback() { StopMainBgAudio(false); }  // from the host application
    static void StopMainBgAudio(bool isStop);

    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Open(const ParentPage& page);

    std::string folder = "siwei";  // of the course's pages
    bool isPad = false;            // on a tablet in the Pinyin course
    Ref<SceneObject> closeBtn, closeBtnForKnow;
    Ref<SceneObject> whole;        // what to close; null: this object
    Ref<Canvas> canvas;            // on such a tablet: rescaled while this is open
    float scaleBefore = 1;
};
using MathProtocolCenter = ProtocolCenter;
using EnglishProtocolCenter = ProtocolCenter;
using ProtocolCenterPinYin = ProtocolCenter;
