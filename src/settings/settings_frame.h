#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"

// The page for parents behind each course's gear: who plays, and below a menu, each of whose items has a page of its name.
class SettingsFrame : public Component {
public:
    void OnClickMenu(const std::string& name);

    void OnStart() override { OnClickMenu(firstPage); }

protected:
    SC_PRIVATE;
    SceneObject* Page(const std::string& name) const { return pages->Find(name); }
    void ShowAccount(const std::string& mobile);  // without a number the account can't be left, but bound to one

    Ref<Image> avatarImage;
    Ref<Text> babyNameLeft, textPhoneNum, verText, exitText;
    Ref<SceneObject> menu, pages;
    std::string firstPage;
};
