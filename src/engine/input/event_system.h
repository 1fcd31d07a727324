#pragma once
#include "engine/core/event.h"
#include "engine/input/pointer_event.h"
#include "engine/input/pointer.h"

namespace engine {

struct InputEvent;

// Passes pointer events to the objects under the pointer, and typing to the selected widget. It is an ordinary scene
// object: a scene without one gets one, and of two the older stays. While it is off, there are no such events.
class EventSystem : public Component {
public:
    float dragThreshold = 10;  // pixels until a press becomes a drag
    float tapThreshold = 30;   // the same for things that can be tapped: a small child's finger slips

    static EventSystem* Current();  // null while it is off

    // The widget that gets what is typed: the one pressed last, or reached with Tab. Null if something else was pressed.
    SceneObject* Selected() const { return selected; }
    void Select(SceneObject* object);
    void ClearSelection() { Select(nullptr); }

    bool IsPointerOverUi() const;
    // Whether a press here is the second half of a double tap that nothing should hear: small children tap twice, and
    // some people double-click everything. That is so if the thing tapped first can no longer be reached (a box has closed
    // or opened, or the scene has changed): the second tap isn't meant for what is there now. It is also so if that thing
    // has `hearsDoubleTapOnce`: the second tap would undo the first on a check box, lead one page too far on a back button,
    // and on a film hit the bar that the first one has brought up.
    bool IsEcho(Vec2 pixel) const;
    SceneObject* Pressed() const { return press.target; }
    bool IsSecondTap() const { return event.isSecond; }  // the tap being handled is the second half of a double one

    void OnWake() override;
    void OnDisable() override;

    void Hear(const InputEvent&);

private:
    SC_PRIVATE;
    struct Press {
        bool isHeld = false, isDrag = false;
        Ref<SceneObject> target, upReceiver, clickReceiver, dragReceiver;
    };
    struct Tap {
        Ref<SceneObject> thing;
        Vec2 place;
        double until = -INFINITY;  // a later press isn't part of a double tap
    };

    void HearKeyboard(const InputEvent&);
    void Hover(Vec2 pixel);
    void Down();
    void Move();
    void Up();
    void BeginDrag();
    float Threshold() const { return press.clickReceiver ? tapThreshold : dragThreshold; }
    bool IsClick(const Press& ended) const;
    bool IsDouble(Vec2 pixel) const;  // a press there would be the second half of a double tap

    PointerEvent event;  // the latest one
    Press press;
    Tap lastTap;
    Ref<SceneObject> hovered;  // the object that heard OnPointerEnter last
    Ref<SceneObject> selected;
};

// Offers pointer hooks as events, for scene files and handlers added at run time. Hooks without listeners stay off.
class PointerEvents : public Component {
public:
    Event<const PointerEvent&> onEnter, onExit, onDown, onUp, onClick, onBeginDrag, onDrag, onEndDrag;

    void RemoveAll();

    void OnPointerEnter(const PointerEvent& e) override { onEnter(e); }
    void OnPointerExit(const PointerEvent& e) override { onExit(e); }
    void OnPointerDown(const PointerEvent& e) override { onDown(e); }
    void OnPointerUp(const PointerEvent& e) override { onUp(e); }
    void OnPointerClick(const PointerEvent& e) override { onClick(e); }
    void OnBeginDrag(const PointerEvent& e) override { onBeginDrag(e); }
    void OnDrag(const PointerEvent& e) override { onDrag(e); }
    void OnEndDrag(const PointerEvent& e) override { onEndDrag(e); }
    uint32_t Hooks() const override;
};

}  // namespace engine
