#pragma once
#include "base/course.h"

void OpenCustomerService();  // opens the host's page for customer service

// The page that leads to customer service.
class CustomerserviceCtrl : public Component {
public:
    void OnCallCustomerServiceBtn() { OpenCustomerService(); }
    void WebServiceCloseCallback() {}  // from the host, when that page is closed
};

// Customer service on a page within the app, beside a `ProtocolWebView`. Without a course it uses the edition's account.
class UISettingWebService : public Component {
public:
    void OnStart() override;

private:
    SC_PRIVATE;
    AppType course = AppType::Chinese;
};
