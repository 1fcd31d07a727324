#pragma once
#include "courses/english/painting/painting_canvas.h"
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// One painting, step by step. Each step has a canvas and a picture that shows what to colour; the buttons "next", "pre"
// and "finish" lead through the steps. At the end the child's colours come alive on a figure. Sits on the main camera,
// beside the `GameManager` that switches between this class and `CourseScript`; scenes call its methods from their
// events.
class MainActivity : public Component {
public:
    enum class Marks { one, two, three, four, five, six, seven, eight, nine, ten, end, skeleton, none };
    // Something that a step fades or moves.
    struct SceneObjectProperty {
        Ref<SceneObject> sceneObject;
        Vec3 positon, scale{1, 1, 1};
        float fade_alpha = 0, delay = 0;
        Marks marks = Marks::none;
        std::string context;
    };
    struct SpriteProperty {
        Ref<Drawable> renderer;
        int layer = 0;
    };
    struct StepEvent {
        engine::Event<> happens;
    };

    Ref<AudioSource> player;
    Ref<DrawerManager> drawerManager;
    Ref<SceneObject> next, finish, pre;  // there may be no "pre"

    void Instance();  // begins the painting; further calls do nothing
    void ChangeSkeletonStatus(bool plays);
    Task<> PlayClip();  // the ending

    // For the events of scenes. `index` is a place in `fade_obj`, `move_obj` or `sprites`.
    void FadePicture(int index) { Start(ShowPicture(index, fade_obj.at(size_t(index)).delay)); }
    void PictureEvent(int index) { Start(ShowPicture(index, kMoveSeconds)); }
    void PictureEvent(Marks marks);  // moves everything with these marks
    void MovePicture(int index) { Move(move_obj.at(size_t(index))); }
    void FindContextToMoveObject(const std::string& context);
    void SetSkeletonPositionFromMoveObj(int index);
    void SetLayerForSpriteProperty(int index);
    void SetLayerForSpritePropertyAll();
    void SetActiveTrue(SceneObject* thing) { Ref(thing)->SetActive(true); }
    void SetActiveFalse(SceneObject* thing) { Ref(thing)->SetActive(false); }
    void SetSceneObjectActive(SceneObject* thing, bool isActive) { Ref(thing)->SetActive(isActive); }
    void SetSceneObjectActive(const std::vector<Ref<SceneObject>>& things, bool isActive);
    void TestDialog() { Log("Dialog"); }
    void ReplaceSkeleton();  // dresses the figure in the canvases as they are now
    void PlayDB();

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    static constexpr float kMoveSeconds = 1.02f;

    Task<> Begin();
    Task<> InitDrawable();
    void InitButton();
    void GoOn();
    Task<> Arrive();
    void GoBack();
    void Finish();
    Task<Shared<Texture>> TakePicture();
    Task<> Save();
    Task<> ShowPicture(int index, float delay);
    Task<> PlayStates();
    void Move(const SceneObjectProperty& entry);
    void Say(size_t clip);

    Ref<ArmatureView> skeleton;
    int animation_clip = 1;
    engine::Event<> BeforeStartEvent, StartEvent, EndEvent;
    std::vector<StepEvent> Event;  // one for each step, raised when the child goes on to the next
    std::vector<Ref<SceneObject>> picture_list, draw_picture_list;
    std::vector<SceneObjectProperty> fade_obj, move_obj;
    std::vector<SpriteProperty> sprites;
    std::vector<std::string> skeleton_replace_obj;  // slots of the figure, one for each canvas
    Shared<AudioClip> pre_clip;
    std::vector<Shared<AudioClip>> clips;
    std::vector<std::array<Vec3, 2>> origin_pos;  // for each step, where the first two of `move_obj` stood when it began
    int _step = 1;
    TaskHandle arriving, goingBack;
    bool hasBegun = false;
};
SC_ENUM(MainActivity::Marks, one, two, three, four, five, six, seven, eight, nine, ten, end, skeleton, none)
