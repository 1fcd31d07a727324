#pragma once
#include "account/user_records.h"

// Panels that a login opens when it lacks something that only a parent can give. The login spawns the template, fills in
// `login`, waits for the answer and removes the panel again, whatever the answer was:
//
//   auto* panel = Spawn(kMobileBindingPanel)->Need<LoginPanel>();
//   panel->login = login;
//   auto whenAnswered = panel->answer;
//   LoginAnswer answer = co_await whenAnswered;
struct LoginAnswer {
    enum Kind {
        Closed,         // the parent has closed the panel: the login ends without a message
        Accepted,       // `user` is logged in now
        NeedsRealName,  // the phone number is verified, but the server wants a real name before the login
    } kind = Closed;
    UserInfo user;
    std::string mobile, captcha;  // NeedsRealName: for the form that follows
};

class LoginPanel : public Component {
public:
    CheckLoginData login;       // set before the panel's first frame
    Async<LoginAnswer> answer;  // only the first answer counts

    void OnDestroy() override { answer.Resolve({}); }  // overrides must call this
};

// `MobileBinding` sits on the first one's root, `ReadNameLogin` on the second one's; both are `LoginPanel`s.
constexpr char kMobileBindingPanel[] = "Prefabs/Login/CanvasMobileBinding";
constexpr char kRealNamePanel[] = "Prefabs/RealName/ReadNameLogin";

// The panel in which a parent binds a phone number to this family. The opener sets what happens afterwards:
//
//   Spawn(kPhoneBindingPanel, canvas)->Need<PhoneBindingPanel>()->bindingSuccess = [=] { … };
class PhoneBindingPanel : public Component {
public:
    Action bindingSuccess;
    Action actionBack;  // after the binding, or when the parent goes back
};
constexpr char kPhoneBindingPanel[] = "Prefabs/Vip/BindngPhone";
