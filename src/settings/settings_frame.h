#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The page for parents behind each course's gear: the account on top, and below it a menu. Each item opens the page of
// the same name.
class SettingsFrame : public Component {
public:
    void OnClickMenu(const std::string& name);

    void OnStart() override { OnClickMenu(firstPage); }

protected:
    SC_PRIVATE;
    SceneObject* Page(const std::string& name) const { return pages->Find(name); }
    void ShowAccount(const std::string& mobile);  // an account without a number can't be logged out, but a number can be bound to it

    Ref<Image> avatarImage;
    Ref<Text> babyNameLeft, textPhoneNum, verText, exitText;
    Ref<SceneObject> menu, pages;
    std::string firstPage;
};
