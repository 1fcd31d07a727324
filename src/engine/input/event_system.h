#pragma once
#include "engine/core/event.h"
#include "engine/input/pointer_event.h"
#include "engine/input/pointer.h"

namespace engine {

struct InputEvent;

// Brings what the pointer does to the objects below it, and what is typed to the widget that is selected. It is an
// ordinary scene object; a scene without one gets one, and of two the older works on. While it is off, nobody hears.
class EventSystem : public Component {
public:
    float dragThreshold = 10;  // pixels until a press becomes a drag
    float tapThreshold = 30;   // the same on what can be tapped: a small child's finger slips

    static EventSystem* Current();  // null while it is off

    // What was pressed last, if it is a widget.
    SceneObject* Selected() const { return selected; }
    void Select(SceneObject* object);
    void ClearSelection() { Select(nullptr); }

    bool IsPointerOverUi() const;
    // Some people double-click everything, and small children tap twice. If what the first tap hit is out of reach since then
    // (a box has closed or come up, or another scene), the second one isn't meant for what is there now, which doesn't hear it.
    // Nor does a check box, where it would undo the first one, or a way back that stays for the page behind, or the bar that a
    // film's first tap has brought up.
    bool IsEcho(Vec2 pixel) const;
    SceneObject* Pressed() const { return press.target; }
    bool IsSecondTap() const { return event.isSecond; }  // who hears a tap now hears the other half of a double one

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
        double until = -INFINITY;  // a press after that is no second half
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

    PointerEvent event;  // as it stands now
    Press press;
    Tap lastTap;
    Ref<SceneObject> hovered;  // who was told that the pointer came
    Ref<SceneObject> selected;
};

// Pointer events of any element, for scene files and for handlers that come at run time. It only takes part in those
// that somebody listens to.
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
