/*
 * Opens customer service in one of two ways: through the host's own page, or in a web view inside
 * the app whose address carries the child's id and nickname.
 */
#include "settings/customer_service.h"

#include "account/common_merge_manager.h"
#include "account/membership.h"
#include "account/screens/gates/parent_pages.h"
#include "account/screens/gates/privacy_centre.h"
#include "net/api.h"

SC_CLASS(CustomerserviceCtrl, Component, OnCallCustomerServiceBtn, WebServiceCloseCallback)
SC_ALIAS("MathCustomerserviceCtrl", CustomerserviceCtrl)
SC_CLASS(UISettingWebService, Component, course)
SC_ALIAS("MathUISettingWebService", UISettingWebService)
SC_ALIAS("EnglishUISettingWebService", UISettingWebService)
SC_ALIAS("SettingWebService", UISettingWebService)

// Pauses the Pinyin course's music meanwhile. The host tells that course's main screen when to resume it.
void OpenCustomerService() {
    CommonMergeManager::ShowWebService();
    ProtocolCenter::StopMainBgAudio(true);
}

// ---------- The same page within the app

void UISettingWebService::OnStart() {
    // Chinese is also the default and so stands for no choice: the edition's account is used then.
    // Other courses use their own.
    auto own = course == AppType::Chinese ? AccountCourse().type : course;
    auto& child = CourseMembership::Of(own);
    auto* page = Need<ProtocolWebView>();
    page->protocolURL = WithQuery(ParentPage::Server() + "service", {{"user_id", CourseOf(own).Session().UserId()},
                                                                     {"nickname", own == AppType::English ? child.EnNickName() : child.Nickname()}});
    // The address must be set by now, as this starts loading it.
    page->StartLoadWebView();
}
