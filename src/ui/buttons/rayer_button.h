#pragma once
#include "engine/prelude.h"

// Reports a press on an object with a collider, and then ignores further presses for a while.
class RayerButton : public Component {
public:
    void addOnClickEventListener(Action action) { Event.Add(std::move(action)); }
    void ChangeDelayTime(float seconds) { delay_Invoke = seconds; }
    void SetSceneObjectActiveTrue(SceneObject& object) { object.SetActive(true); }
    void SetSceneObjectActiveFalse(SceneObject& object) { object.SetActive(false); }

    Ref<SceneObject> obj;  // if empty: this object
    bool Interactable = true;
    engine::Event<> Event;
    int obj_layer = 5;                // layer that the object is moved to
    uint32_t RayCastCheckLayer = 1 << 5;  // layers of everything that can be pressed or cover it
    float delay_Invoke = 0;           // seconds in which further presses are ignored

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    bool touch_delay = false;
    float time = 0;
};
using ButtonCore = RayerButton;

enum class TouchPointType { Left, Right, Up, Down, None };
SC_ENUM(TouchPointType, Left, Right, Up, Down, None)

// Tracks where the pointer is relative to a sprite in the world, and reports presses on it.
class SpriteEventListener : public Component {
public:
    static SpriteEventListener* Get(SceneObject* object) { return object->GetOrAdd<SpriteEventListener>(); }

    void ResetRect() { m_rect = GetRect(); }  // after the object has moved
    Rect GetRect() const;

    bool IsContainsRect() const { return m_IsContainsRect; }
    TouchPointType RightOrLeft() const { return m_RightOrLeft; }
    TouchPointType UpOrDown() const { return m_UpOrDown; }

    bool ButtonClickEnabled = true;
    Event<SceneObject*> onClick;

    void OnStart() override { ResetRect(); }
    void OnFrame() override;

private:
    SC_PRIVATE;
    Rect m_rect;
    bool m_IsContainsRect = false;
    TouchPointType m_RightOrLeft = TouchPointType::None, m_UpOrDown = TouchPointType::None;
};
