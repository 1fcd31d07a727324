#pragma once
#include "base/course.h"

void OpenCustomerService();  // the people who help, on a page of the host

// The page with the way to them.
class CustomerserviceCtrl : public Component {
public:
    void OnCallCustomerServiceBtn() { OpenCustomerService(); }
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
