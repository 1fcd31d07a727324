#pragma once
#include "courses/cards/card_list.h"

// On the card of a book that a child has read aloud. The card can be marked while the list is edited.
class EnglishMyWordListItem : public Component {
public:
    Ref<SceneObject> DeleteButton, Select;  // the ring for the mark, and the mark in it

    void ShowDeleteButton(bool isShown) { DeleteButton->SetActive(isShown); }
    void ClickDeleteButton() { Select->SetActive(!IsSelected()); }
    bool IsSelected() const { return Select->IsActive(); }
};

// The books that a child has read aloud. Each reading can be heard again and, if the scene has the buttons for it, deleted.
class EnglishMyWordListUI : public CardList {
public:
    EnglishMyWordListUI();
    void TestOnClickBack() { SetEdit(!isEdit); }
    void DeleteClickAllItem();  // deletes the marked readings

    void OnClickBack() override;

private:
    SC_PRIVATE;
    Task<> Show() override;
    void Open(int itemId) override;
    bool CheckPermissions(int itemId) override;
    void BindingList();
    void SetEdit(bool isOn);

    std::string viewer = "EnglishMyWordScene";  // the scene that plays them
    std::string backScene = "EnglishBookListScene";
    Ref<SceneObject> emptyObj;
    Ref<SceneObject> editObj, doneObj, deleteObj;  // not all lists have them
    bool isEdit = false;
};
