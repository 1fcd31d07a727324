/*
 * Switches between the pages of a settings screen by comparing object names, and fills in the
 * texts about the account.
 */
#include "settings/settings_frame.h"

#include "base/application_util.h"
#include "ui/course_dress.h"

SC_CLASS(SettingsFrame, Component, avatarImage, babyNameLeft, textPhoneNum, verText, exitText, menu, pages, firstPage, OnClickMenu)

void SettingsFrame::OnClickMenu(const std::string& name) {
    for (auto* item : menu->Children()) ShowChosen(*item, item->name == name);
    // Exactly the pages with this name stay active, so a name without a page hides them all.
    for (auto* page : pages->Children()) page->SetActive(page->name == name);
}

void SettingsFrame::ShowAccount(const std::string& mobile) {
    textPhoneNum->text = mobile.empty() ? "" : "账号" + ApplicationUtil::ReturnPhoneNO(mobile);
    exitText->text = mobile.empty() ? "退出/绑定" : "退出";
}
