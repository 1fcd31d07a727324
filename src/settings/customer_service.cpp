#include "settings/customer_service.h"

#include "account/common_merge_manager.h"

SC_CLASS(CustomerserviceCtrl, Component, OnCallCustomerServiceBtn, WebServiceCloseCallback)
SC_ALIAS("MathCustomerserviceCtrl", CustomerserviceCtrl)

void CustomerserviceCtrl::OnCallCustomerServiceBtn() { CommonMergeManager::ShowWebService(); }
