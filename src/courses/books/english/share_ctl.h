#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"

// What comes after a book was read aloud, or heard again: the child keeps its reading, hears it, or reads once more, and a parent may
// send a poster whose code leads to the recordings.
//
// The first reading of a book is kept at once; after a later one the child is asked which of the two it wants.
class ShareCtl : public Component {
public:
    // After a reading, `again` begins the next one. Without it the page is about the reading that is kept.
    static ShareCtl* Show(SceneObject* parent, int totalPage, Action again = {});

    void shareBtnClick();
    void againReadBtnClick();
    void playBtnClick();
    void SaveBtnBtnClick();
    void GobackClcik();

private:
    SC_PRIVATE;
    void Open();
    void ShowBook();
    bool Keep();
    void ShowKept(bool isKept);
    void AskToKeep(Action next, Action otherwise);
    Task<> KeepInstead(Action next);
    Task<> Share();

    Ref<SceneObject> isSaveBtn, goback;
    Ref<Image> isSaveImg, hbIcon;
    Shared<Sprite> hasSave, noSave;
    int level = 0, totalPage = 0;
    int upLoadCount = 0;  // pages that are in the store: after a failure the others follow
    bool isSave = false;
    Action again;
    TaskHandle sharing;
};
