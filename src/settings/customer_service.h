#pragma once
#include "engine/prelude.h"

// The page with the way to the people who help.
class CustomerserviceCtrl : public Component {
public:
    void OnCallCustomerServiceBtn();
    void WebServiceCloseCallback() {}  // the host tells when they have gone
};
