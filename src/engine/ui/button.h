#pragma once
#include "engine/core/event.h"
#include "engine/ui/widget.h"

namespace engine {

struct PointerEvent;

// Anything that reacts to a tap; it shrinks a little under the finger. Subclasses that override its hooks must call them.
class Pressable : public Widget {
public:
    float pressedScale = 0.94f;
    bool isSilent = false;
    bool hearsDoubleTapOnce = false;  // for buttons where a second tap would undo the first, or go one page too far

    // The point that hit tests use in place of this one: the edge of a button that has shrunk away under the finger
    // still belongs to the button.
    Vec2 AsIfReleased(Vec2 world) const;

    // Makes the soft sound of every tap; set by the program.
    static inline std::function<void(Pressable&)> playTapSound;

    void OnDisable() override { Release(); }
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnPointerExit(const PointerEvent&) override { Release(); }
    void OnPointerClick(const PointerEvent&) override;

protected:
    virtual void OnTap() = 0;

private:
    SC_PRIVATE;
    void Release();
    std::optional<Vec3> ownScale, shrunkScale;  // while it is pressed
};

class Button : public Pressable {
public:
    Event<> onClick;

    void Click() { onClick(); }  // as if tapped, whether it can be used or not

protected:
    void OnTap() override { Click(); }
};

class ToggleGroup;

// On or off. In a group, switching one on switches the others off.
class Toggle : public Pressable {
public:
    Ref<SceneObject> mark;     // shown while it is on
    Ref<SceneObject> offMark;  // shown while it is off
    Ref<ToggleGroup> group;
    Event<bool> onChange;      // only when it really changes

    Toggle() { hearsDoubleTapOnce = true; }
    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    void SetOnQuietly(bool on);  // without raising `onChange`

    void OnWake() override { ShowMark(); }

protected:
    void OnTap() override;

private:
    SC_PRIVATE;
    void ShowMark();
    bool isOn = false;
};

class ToggleGroup : public Component {
public:
    bool allowsNone = false;  // a tap may switch off the only one that is on

    std::vector<Toggle*> Members() const;
    Toggle* Chosen() const;  // null when none is on
};

}  // namespace engine
