#pragma once
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/pages/pick_view.h"

// A card in front of the settings with choices: portraits, names, boy or girl.
class ChoicePanel : public Component {
public:
    struct Choice {
        std::string name;
        std::string picture;  // an address, or the path of a built-in picture
    };
    void Fill(const std::vector<Choice>& choices, int chosen = -1);

    std::function<void(int)> tapped;     // at every tap
    std::function<void(int)> confirmed;  // with the choice tapped last, if any
    Action photo;                        // the parent wants to use a photo instead

    void OnSelectBtn(int choice);
    void OnConfirmBtn();
    void OnCustomAvatarBtn();
    void OnBtnClose() { Destroy(object); }

private:
    SC_PRIVATE;
    void Mark();

    Ref<SceneObject> content;
    Shared<Template> item;
    int chosen = -1;
};
using AvatarSelectCtrl = ChoicePanel;
using SexSelectCtrl = ChoicePanel;

// The wheel for the child's age.
class AgeSelectCtrl : public Component {
public:
    std::function<void(int)> OnConfirm;
    void SetAge(int age);

    void OnConfirmBtn();
    void OnCloseBtn() { Destroy(object); }

private:
    SC_PRIVATE;
    Ref<pickView> PickCusView;
};
