#pragma once
#include "engine/prelude.h"
#include "engine/ui/image.h"

// Appears when a child has read a book aloud, or has heard its reading again. The child can keep the reading, hear it, or
// read again, and a parent can share a poster whose code leads to the recordings.
//
// The first reading of a book is kept at once; after a later one the child is asked which of the two it wants.
class ShareCtl : public Component {
public:
    // After a reading, `again` starts the next one. Without `again` the page is about the kept reading.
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
    int upLoadCount = 0;  // pages uploaded so far: after a failure the next attempt goes on from there
    bool isSave = false;
    Action again;
    TaskHandle sharing;
};
