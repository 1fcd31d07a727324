#pragma once
#include "base/course.h"

// The page with the way to the people who help.
class CustomerserviceCtrl : public Component {
public:
    void OnCallCustomerServiceBtn();
    void WebServiceCloseCallback() {}  // the host tells when they have gone
};

// The people who help on a page within the app, beside a `ProtocolWebView`. Without a course it is that of the edition.
class UISettingWebService : public Component {
public:
    void OnStart() override;

private:
    SC_PRIVATE;
    AppType course = AppType::Chinese;
};
