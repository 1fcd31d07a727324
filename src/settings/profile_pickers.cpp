/*
 * Runs the small cards on which a parent picks something. ChoicePanel keeps the number of the
 * marked choice and reports taps and the confirmation through callbacks that its opener sets; what
 * a choice means is up to the opener. AgeSelectCtrl does the same for a wheel of ages.
 */
#include "settings/profile_pickers.h"

#include "content/async_image.h"
#include "engine/scene/resources.h"
#include "engine/ui/button.h"
#include "ui/course_dress.h"
#include "ui/views/caption.h"

SC_CLASS(ChoicePanel, Component, content, item, OnSelectBtn, OnConfirmBtn, OnCustomAvatarBtn, OnBtnClose)
SC_ALIAS("AvatarSelectCtrl", ChoicePanel)
SC_ALIAS("MathAvatarSelectCtrl", ChoicePanel)
SC_ALIAS("SexSelectCtrl", ChoicePanel)
SC_CLASS(AgeSelectCtrl, Component, PickCusView, OnConfirmBtn, OnCloseBtn)

void ChoicePanel::Fill(const std::vector<Choice>& choices, int chosenAlready) {
    for (auto* old : content->Children()) Destroy(old);
    for (int i = 0; i < int(choices.size()); ++i) {
        auto* place = item->Spawn(content);
        place->name = "Choice" + std::to_string(i);
        place->Need<Button>()->onClick.Add(this, [this, i] { OnSelectBtn(i); });
        auto& [name, picture] = choices[size_t(i)];
        if (auto* words = CaptionOf(place)) words->text = name;
        if (picture.empty()) continue;
        auto* image = place->Need<Image>("Picture");
        // A path that loads as a built-in sprite is used directly; anything else is taken for an
        // address and loaded in the background.
        if (auto builtIn = Load<Sprite>(picture)) image->sprite = builtIn;
        else AsyncImageBehaviour::Instance()->SetImage(picture, image);
    }
    // The mark is set last because Mark goes by the names of the new places.
    chosen = chosenAlready;
    Mark();
}

void ChoicePanel::Mark() {
    for (auto* place : content->Children()) ShowChosen(*place, place->name == "Choice" + std::to_string(chosen));
}

void ChoicePanel::OnSelectBtn(int choice) {
    chosen = choice;
    Mark();
    if (tapped) tapped(choice);
}

void ChoicePanel::OnConfirmBtn() {
    // With nothing chosen the card just closes.
    if (confirmed && chosen >= 0) confirmed(chosen);
    Destroy(object);
}
void ChoicePanel::OnCustomAvatarBtn() {
    if (photo) photo();
}

void AgeSelectCtrl::SetAge(int age) {
    // Ages 1 to 10 are pages 0 to 9. Any other age, such as 0 for unknown, leaves the wheel where
    // it is.
    if (age >= 1 && age <= 10) PickCusView->SetPageIndex(age - 1);
}
void AgeSelectCtrl::OnConfirmBtn() {
    if (OnConfirm) OnConfirm(std::stoi(PickCusView->AgeIndex()));
    Destroy(object);
}
