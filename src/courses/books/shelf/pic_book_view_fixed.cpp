/*
 * Changes the canvas scaling and the heights of the top bar and the book view once at start, on
 * tablets; other devices keep the layout of the scene.
 */
#include "base/application_util.h"
#include "engine/prelude.h"
#include "engine/ui/canvas.h"

// Adapts the bookshelf to tablets.
class PicBookViewFixed : public Component {
public:
    Ref<SceneObject> topbar, view;

    void OnStart() override {
        if (!ApplicationUtil::IsDeviceForPad()) return;
        Need<Canvas>()->match = 0.45f;
        topbar->SetAnchoredPosition({topbar->AnchoredPosition().x, -81});
        // Sets y alone; x is read back and passed on unchanged.
        view->SetAnchoredPosition({view->AnchoredPosition().x, -58});
        view->SetSizeOffset({view->SizeOffset().x, 662});
    }
};

SC_CLASS(PicBookViewFixed, Component, topbar, view)
