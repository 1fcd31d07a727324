#pragma once
#include "engine/prelude.h"

namespace engine {
class ArmatureView;
class Collider;
}

enum class Direction : int32_t { Up, Down, Left, Right };
SC_ENUM(Direction, Up, Down, Left, Right)

// The small friend that the child leads along a stroke. It drops in at the start, and walks back there when the child
// lets go too early. Its object is tagged "Player" and has an armature and a collider.
class PlayerController : public Component {
public:
    bool m_IsDirection = false;  // faces the way it goes
    std::string m_UpAnimationName, m_DownAnimationName, m_LeftAnimationName, m_RightAnimationName;
    std::string m_NormalAnimationName;  // for a friend that doesn't turn
    Vec3 offest;                        // from the start of a stroke to where the friend stands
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
    virtual void ReleasedAtTheEnd() {}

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
