#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
class Collider;
}

enum class Direction : int32_t { Up, Down, Left, Right };
SC_ENUM(Direction, Up, Down, Left, Right)

// The small friend that is led along a stroke. It drops in at the start, and walks back there when it is let go too early.
// Its object is tagged "Player" and has an armature and a collider.
class PlayerController : public Component {
public:
    bool m_IsDirection = false;  // it looks where it goes
    std::string m_UpAnimationName, m_DownAnimationName, m_LeftAnimationName, m_RightAnimationName;
    std::string m_NormalAnimationName;  // of one that doesn't
    Vec3 offest;                        // where it stands, seen from the start of a stroke
    Event<> onLanded, onGrabbed;

    void Show(Vec3 startPos);
    void Hide();
    void SetDirection(Vec3 touchPos);
    bool Waits() const { return IsActiveAndEnabled() && m_IsStartGame && !m_IsStartAction && !m_IsChangeDirection; }  // to be led

    void OnStart() override;
    void OnFrame() override;

protected:
    SC_PRIVATE;
    virtual void SetShown(bool isShown);
    virtual void Landed();
    virtual void Grabbed() {}
    virtual void LeftAtTheEnd() {}

private:
    Vec3 Place() const { return m_StartPos + offest; }
    void DropIn();
    void WalkBack();
    void Drag();
    void LetGo();
    void Follow();
    void Play(const std::string& animation);

    Ref<ArmatureView> armature;
    Ref<Collider> collider;
    Vec3 m_StartPos, m_GoPos;
    Vec3 m_FirstPos;  // of the finger, a frame ago
    Direction m_Direction = Direction::Down;
    bool m_IsShowPlayer = false;      // it drops in
    bool m_IsStartGame = false;       // it has landed
    bool m_IsChangeDirection = false;  // it follows the finger
    bool m_IsStartAction = false;     // it walks back
};
