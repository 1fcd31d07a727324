#pragma once
#include "engine/prelude.h"

namespace engine {
class Canvas;
}

enum class ColliderType { _Collider, _Collider2D };
SC_ENUM(ColliderType, _Collider, _Collider2D)

// Makes a button of any object in the world that has a collider. It changes colour or shrinks when pressed, and ignores a
// second click for a short while.
class TriggerButtonComponent : public Component {
public:
    Event<> ClickEvent;
    Color normalColor{1, 1, 1, 1}, enterColor{245 / 255.f, 245 / 255.f, 245 / 255.f, 1};
    Color pressdownColor{200 / 255.f, 200 / 255.f, 200 / 255.f, 1},
        disableColor{200 / 255.f, 200 / 255.f, 200 / 255.f, 128 / 255.f};
    ColliderType RayCasterType = ColliderType::_Collider;
    bool scaleAnim = false;  // shrinks instead of changing its colour
    bool feedback = true;
    bool Interactable = true;
    float touch_interal = 0.2f;  // seconds

    // While the button exists, it and everything else in the world gets taps before these canvases.
    bool IgnoreUI = false;
    std::vector<Ref<Canvas>> blockGraphic;
    void FixGraphic(bool value);

    void OnStart() override;
    void OnFrame() override;
    void OnEnable() override { FixGraphic(true); }
    void OnDisable() override { FixGraphic(false); }
    void OnPointerEnter(const PointerEvent&) override;
    void OnPointerExit(const PointerEvent&) override;
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;

private:
    SC_PRIVATE;
    friend class TriggerButton;
    bool Reacts() const { return Interactable && hasCollider; }
    void Show(Color color);
    void SetCollidersFirst(bool value);

    Vec3 origin_scale{1, 1, 1};
    bool hasCollider = true;
    bool isDelay = false;
    float current_time = 0;
    bool isChange = false, isChangeIgnoreUI = false;  // the values that are in effect
};

// For use in code: TriggerButton answer("Answer1", ColliderType::_Collider2D); answer->scaleAnim = true;
// A missing object is logged, and never clicked.
class TriggerButton {
public:
    explicit TriggerButton(const std::string& name, ColliderType RayCasterType = ColliderType::_Collider);
    explicit TriggerButton(SceneObject* object, ColliderType RayCasterType = ColliderType::_Collider);

    void AddClickListener(Action action);
    void AddStaticClickListener(Action action);  // replaces all others
    void RemoveAllClickListener();
    void SetIgnoreUI(bool value);
    void FixGraphic(bool value);

    const std::string& Name() const { return name; }
    SceneObject* Target() const { return component ? component->object : nullptr; }
    TriggerButtonComponent* operator->() const { return component.operator->(); }
    explicit operator bool() const { return component; }

private:
    std::string name;
    Ref<TriggerButtonComponent> component;
};
