#pragma once
#include "engine/audio/audio_clip.h"
#include "engine/gfx/camera.h"
#include "engine/prelude.h"
#include "engine/ui/canvas.h"

namespace engine {
class ArmatureView;
}

// What moves in the speaking game.
namespace FollowTalk {

// The friend who praises, comforts and waves goodbye. Each mood has three movements: one to begin, one that repeats until
// the game continues, and one to end.
class HintClips : public Component {
public:
    static inline Ref<HintClips> _instance;
    // wrong_clip: 0 and 1 ask to try again, 3 is the sound before, 4 leads on.
    std::vector<Shared<AudioClip>> right_clip{nullptr}, wrong_clip{nullptr};
    Ref<ArmatureView> anim;
    Ref<SceneObject> panel;
    Shared<AudioClip> current_right_clip;

    Shared<AudioClip> GetRandomRightClip();
    void PlayAnimForRightWait() { Begin(1); }
    void PlayAnimForRightContinue(Action sender = {}) { Start(End(3, std::move(sender))); }
    void PlayAnimForWrongWait() { Begin(4); }
    void PlayAnimForWrongContinue(Action sender = {}) { Start(End(6, std::move(sender))); }
    void PlayAnimForNextWait() { Begin(7); }
    void PlayAnimForNextContinue(Action sender = {}) { Start(End(9, std::move(sender))); }

    void OnWake() override;

private:
    void Show(bool shown);
    void Begin(int movement);
    Task<> End(int movement, Action sender);
    TaskHandle going;
};

// Slides the page in and out.
class PanelManager : public Component {
public:
    static inline Ref<PanelManager> _instance;
    Ref<SceneObject> obj;  // if empty: this object
    Vec3 left, right, top, bottom, center;
    float speed = 1;  // world units a second

    using Arrived = std::function<void(SceneObject*)>;  // only the callback of the latest move is called
    void MoveLeft(Arrived callback = {}) { Move(left, std::move(callback)); }
    void MoveRight(Arrived callback = {}) { Move(right, std::move(callback)); }
    void MoveTop(Arrived callback = {}) { Move(top, std::move(callback)); }
    void MoveBottom(Arrived callback = {}) { Move(bottom, std::move(callback)); }
    void MoveCenter(Arrived callback = {}) { Move(center, std::move(callback)); }
    void SetLeft() { obj->SetPosition(left); }
    void SetRight() { obj->SetPosition(right); }
    void SetTop() { obj->SetPosition(top); }
    void SetBottom() { obj->SetPosition(bottom); }

    void OnWake() override;

private:
    void Move(Vec3 to, Arrived callback);
};

// One sign for each page: the current one is lit, those before it have a star.
class ToolBarProcessManager : public Component {
public:
    static inline Ref<ToolBarProcessManager> _instance;
    Ref<SceneObject> item;  // copied for each page; its children are "Now" and "Done"
    float distance = 70;
    std::vector<Ref<SceneObject>> obj;
    int current_item_id = 0;

    void Next();
    bool IsLast() const { return current_item_id + 1 >= int(obj.size()); }
    SceneObject* Find(int index) const { return obj.at(size_t(index)); }

    void OnWake() override { _instance = this; }
    void OnStart() override;
};

// Enlarges its object on screens of 1024 × 768.
class UIFixed : public Component {
public:
    static constexpr float _1024X768 = 1.3f;
    void OnWake() override;
};

// Keeps part of a canvas at the place of an object in the world.
class UIFollowed : public Component {
public:
    enum class CanvasType { ScrrenSpace_Overlay, ScrrenSpace_Camera };
    Ref<Camera> UI_Camera;  // none: the main camera
    Ref<Canvas> canvas;     // none: the first one below
    Ref<SceneObject> target, UI;
    Vec3 offset;
    float pixel = 100;  // canvas units to a world unit
    CanvasType RenderMode = CanvasType::ScrrenSpace_Camera;

    void OnStart() override;
    void OnLateFrame() override { Follow(); }

private:
    void Follow();
};

}  // namespace FollowTalk
SC_ENUM(FollowTalk::UIFollowed::CanvasType, ScrrenSpace_Overlay, ScrrenSpace_Camera)
