/*
 * Puts lists, a paged view, pointer states and carousels into a chosen state when their objects
 * start, so that a gallery can show them without input. The samples look for the widgets on their
 * own object and drive them through the same calls that screens use, with settings from the fields
 * registered at the end. For the lists and the paged view, data is bound before anything is
 * scrolled, selected or turned.
 */
#include "engine/input/pointer_event.h"
#include "engine/ui/text.h"
#include "ui/carousel/auto_center_by_tween.h"
#include "ui/lists/ui_horizontal.h"
#include "ui/lists/ui_vertical.h"
#include "ui/pages/page_control.h"
#include "ui/pages/page_view.h"

// For the gallery: components that use the widgets as screens do.

// Fills the list on its object with numbered rows.
class ListSample : public Component {
public:
    int count = 1000, chosen = -1;
    float scrolled = 0;  // in UI units

    void OnStart() override {
        auto write = [](SceneObject* item, int index) {
            item->GetBelow<Text>()->text = std::to_string(index + 1);
        };
        if (auto* list = Get<UIVertical>()) {
            list->InitData();
            list->InitList(count, [](const std::string&, int) {}, write);
            list->itemParent->SetAnchoredPosition({0, scrolled});
            // Rows show their index plus one, so the text passed along does too: `chosen` 4 goes
            // with "5".
            list->clickType(list->ItemOf(chosen), std::to_string(chosen + 1));
        }
        if (auto* list = Get<UIHorizontal>()) {
            list->InitData();
            list->InitList(count, [](int) {}, write);
            // Later cells lie to the right, so the content moves left; in the vertical list it
            // moves up, which is positive.
            list->itemParent->SetAnchoredPosition({-scrolled, 0});
            list->SetSelectItem(chosen);
        }
    }
};

// Joins a paged view with its dots.
class PageSample : public Component {
public:
    Ref<PageControl> dots;
    int page = 0;

    void OnStart() override {
        auto* view = Need<VomCommom::PageView>();
        view->BindingData();
        dots->BindingPage(int(view->Stops().size()));
        // The callback keeps its own copy of the reference instead of pointing at this sample. It
        // is set before `pageTo`, so that the dots can follow this first turn as well.
        view->OnPageChanged = [dots = dots](int index) { dots->pageChanged(index); };
        view->pageTo(page);
    }
};

// Holds a finger on its object, or only above it.
class TouchSample : public Component {
public:
    bool isPressed = false;

    void OnStart() override {
        // No exit or release follows, so nothing here ends the state again.
        After(0.05, [this] {
            for (auto* component : object->Components()) {
                component->OnPointerEnter({});
                if (isPressed) component->OnPointerDown({});
            }
        });
    }
};

// `cell` only reaches an AutoCenterLayout; an AutoCenterByTween is just told that a drag has
// ended.
class CarouselSample : public Component {
public:
    int cell = 2;
    void OnStart() override {
        if (auto* carousel = Get<Layout::AutoCenterLayout>()) carousel->SetIndex(cell);
        if (auto* carousel = Get<Layout::AutoCenterByTween>()) carousel->OnEndDrag({});
    }
};

SC_CLASS(ListSample, Component, count, chosen, scrolled)
SC_CLASS(PageSample, Component, dots, page)
SC_CLASS(TouchSample, Component, isPressed)
SC_CLASS(CarouselSample, Component, cell)
