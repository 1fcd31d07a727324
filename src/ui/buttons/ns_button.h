#pragma once
#include "engine/prelude.h"

// Calls its listeners in every frame. There is one on the main camera, and no `NSButton` works without it.
class RoutineAdaptor : public Component {
public:
    Event<> listener;
    void SendUpdate() { listener(); }
    void OnFrame() override { SendUpdate(); }
};

enum class Collider2DType { box, circle, polygon, none };
SC_ENUM(Collider2DType, box, circle, polygon, none)

// A button made by code. It checks in every frame whether the object under the pointer has the name of its target. It
// lives on the main camera, so it ends with the scene.
//
//   auto* next = NSButton::Create("next");
//   next->LinkToSceneObject(Find("btnNext"));
//   next->AddClickDownEvent([this] { … });
class NSButton : public Component {
public:
    // How it answers a press: plainly, as a right answer (it shrinks a little), or as a wrong one (it shakes its head,
    // and only the error listeners hear).
    enum class Status { None, True, False };
    using Animation = std::function<Task<>()>;

    static NSButton* Create(const std::string& name, Status status = Status::True);
    // Gives the object a collider when it has none.
    void LinkToSceneObject(SceneObject* object, Collider2DType type = Collider2DType::box);
    static void SelectColliderType(SceneObject& object, Collider2DType type);
    void Dispose();  // also from its own listener

    void AddClickDownEvent(Action callback) { clickDown_listener.push_back(std::move(callback)); }
    void AddErrorEvent(Action callback) { error_listener.push_back(std::move(callback)); }
    void RemoveClickDownEvent(int index) { Remove(clickDown_listener, index); }  // by its place in the list
    void RemoveErrorEvent(int index) { Remove(error_listener, index); }

    void ChangeStatus(Status value) { status = value; }
    Status GetStatus() const { return status; }
    // Replaces the shaking, or the shrinking of right answers.
    void CreateAnimation(Animation animation, Status status = Status::False);
    Task<> WrongAnimation();

    bool Interactable = true;
    std::string buttonName;
    struct ButtonInfo {
        Ref<SceneObject> target;
        Vec3 origin_pos, origin_scale{1, 1, 1};
        bool canTouch = false, isTouched = false;
    } buttonInfo;

    void Update();  // called by the camera's `RoutineAdaptor`

private:
    SC_PRIVATE;
    static void Remove(std::vector<Action>& listeners, int index);
    void Press();
    void Release();
    void Shrink(float by);

    Status status = Status::True;
    std::vector<Action> clickDown_listener, error_listener;
    Animation IE, IE2;
};
SC_ENUM(NSButton::Status, None, True, False)

// Buttons by name, which report presses without an animation.
class NSButtonManager {
public:
    void LinkToSceneObject(const std::string& key, SceneObject* object, Collider2DType type = Collider2DType::box);
    // The key must be linked.
    void AddClickDownEvent(const std::string& key, Action callback) {
        buttons.at(key)->AddClickDownEvent(std::move(callback));
    }
    void AddErrorEvent(const std::string& key, Action callback) { buttons.at(key)->AddErrorEvent(std::move(callback)); }
    NSButton* Find(const std::string& key) const { return buttons.at(key); }
    void RemoveNSButton(const std::string& key);
    void RemoveAllNSButton();

private:
    std::map<std::string, Ref<NSButton>> buttons;
};
