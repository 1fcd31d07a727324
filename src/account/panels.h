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
        Closed,         // the parent went away: the login ends without a word
        Accepted,       // `user` is who is logged in now
        NeedsRealName,  // the phone number is proven, but the server wants a real name before it lets anybody in
    } kind = Closed;
    UserInfo user;
    std::string mobile, captcha;  // NeedsRealName: for the form that follows
};

class LoginPanel : public Component {
public:
    CheckLoginData login;       // set before the panel's first frame
    Async<LoginAnswer> answer;  // the first one counts

    void OnDestroy() override { answer.Resolve({}); }  // who overrides this calls it
};

// `MobileBinding` sits on the first one's root, `ReadNameLogin` on the second one's; both are `LoginPanel`s.
constexpr char kMobileBindingPanel[] = "Prefabs/Login/CanvasMobileBinding";
constexpr char kRealNamePanel[] = "Prefabs/RealName/ReadNameLogin";

// The panel in which a parent binds a phone number to this family. Whoever opens it sets what comes after:
//
//   Spawn(kPhoneBindingPanel, canvas)->Need<PhoneBindingPanel>()->bindingSuccess = [=] { … };
class PhoneBindingPanel : public Component {
public:
    Action bindingSuccess;
    Action actionBack;  // whenever it closes
};
constexpr char kPhoneBindingPanel[] = "Prefabs/Vip/BindngPhone";
