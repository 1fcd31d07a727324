#pragma once
#include "engine/prelude.h"

// A place that things can be dragged to. It broadcasts (leave, thing, place) when one of them enters or leaves.
class MoveTargetObject : public Component {
public:
    std::string messengerName;  // "CollisionTarget" when empty
    std::string triggerName;    // beginning of the names of those things

    void OnStart() override;
    void OnContactEnter(const Contact& contact) override { Tell(contact, false); }
    void OnContactExit(const Contact& contact) override { Tell(contact, true); }

private:
    void Tell(const Contact&, bool leave);
};

// Lets a child drag things with colliders to these places. A thing dropped on the right place moves there, any other one
// goes back. `Condition` says what may be dragged and `CheckCorrect` what is right; without them, nothing.
class MoveTargetTouch : public Component {
public:
    template <class T> using OfTwo = std::function<T(SceneObject* dragged, SceneObject* target)>;

    bool IsCopy = false;                 // drags a copy, which is destroyed when it is back
    bool AutoMoveToTarget = false;       // checks when a thing touches a place, not when it is dropped
    bool IsMoveToTouchPosition = false;  // a right thing stays where it is dropped
    std::string MessengerName;           // "CollisionTarget" when empty
    float MoveObjectZ = 0;               // depth of a thing while it is dragged
    float MoveSpeed = 0.5f, MoveOriginSpeed = 0.5f, RotateSpeed = 0.5f, ScaleSpeed = 0.5f;  // seconds

    std::function<bool(SceneObject*)> Condition;
    OfTwo<bool> CheckCorrect;
    std::function<void(SceneObject*)> MouseDownCallback, MouseUpCallback, MoveOriginCompleteCallback;
    std::function<void(SceneObject*, Vec3)> MoveObjectInject;
    std::function<Vec3(SceneObject*, Vec3)> MoveOriginInject;  // may send it elsewhere
    OfTwo<Vec3> MoveTargetPosition, RotationTargetVector, ScaleTargetVector;
    OfTwo<SceneObject*> RotationTargetObject, ScaleTargetObject;
    OfTwo<void> MoveTargetCallback, MoveTargetCompleteCallback;

    void ModifyMessengerName(const std::string& name);
    void CollisionTarget(bool leave, SceneObject* touch, SceneObject* target);
    void TweenOncomplete(const std::string& text);

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Press();
    void Follow();
    void CheckInTarget();
    void MoveOrigin();
    void MoveToTarget();
    Vec3 Destination() const;
    std::function<void()> Completed(std::string text);

    bool isTouched = false, isInTarget = false, isMoveing = false;
    Ref<SceneObject> touchObject, targetObject;
    std::optional<Vec3> originPosition;
    Vec3 offset;
};
