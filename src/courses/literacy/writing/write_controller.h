#pragma once
#include "courses/literacy/writing/finger_gesture.h"
#include "engine/gfx/line_view.h"

namespace CCWrite {

class LineStep;
class OtherSetting;

enum class EnumStepType : int32_t { Default, Horizontal };  // how the pen follows the finger on a stroke

// Guided tracing: the pen stays on the stroke and leaves colour behind it. If the child lets go halfway, the stroke finishes
// itself; if it hasn't written anything yet, the hand shows the stroke again. After the last stroke, the reward decides whether
// the character is written once more or is done.
class WriteController : public Component {
public:
    // ---------- From the scene; unset fields are filled if there is only one candidate
    Ref<SceneObject> ob;      // the pen: a sprite, and a circle "…TouchPoint" that catches the first touch
    Ref<SceneObject> end_ob;  // marks the end of the stroke
    Ref<SceneObject> finger;  // used by `LaunchTween`
    Ref<BrushPainter> painter;
    Ref<PainterProgressChecker> proChecker;
    Ref<FingerGesture> gesture;
    Ref<DBAccess> dBAccess;
    Ref<OtherSetting> setting;
    Ref<AudioCache> audioCache;
    Ref<TextureCache> textureCache;
    Ref<AreaCache> areaCache;
    std::vector<EnumStepType> stepTypes;  // one per stroke

    bool canTouch = false;
    bool isFinish = false;     // the current stroke has been written
    bool isGuide = false;
    int threeTimesCount = 1;   // number of the current round of the character, from 1
    std::function<void(Action)> beforeStroke;  // shows something first, then calls its argument
    std::function<void(bool)> writeEvent;  // true: a stroke begins; false: it has ended or was given up

    int GetStep() const { return m_index; }  // number of nodes that the pen has reached on this stroke
    bool GetIsTouched() const { return isTouched; }
    int CurrentStroke() const { return m_currentPath; }  // counts from 1

    void Pause();
    void ResetGame();  // starts the same character again
    void ResetGame(const std::string& /*animName*/) { ResetGame(); }
    void SetPath(const std::string& name, float speed = 2);
    void ResetTrail();
    void LaunchTween() { shown.Run(*this, finger, whole, m_speed); }  // shows the stroke with `finger`, an object of the scene
    void StopTween() { shown.Stop(); }
    void CutOffTweenNode();
    void CutOffTweenNode(Vec3 point);  // moves the start of the remaining stroke to this point
    void AutoFind(Action fallback);

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    SceneObject* NewCollector(const std::string& name, Vec3 at);
    void FindParts();
    void WarmUp();
    Task<> Introduce();
    void AllowTouch();
    void Say(Shared<AudioClip> clip);
    Shared<AudioClip> Hint(int index) const;

    void Touched();
    bool TakesFirstTouch(Vec2 touch);
    void PaintAt(Vec2 place);
    void HeldUp();
    void FinishOrRestartStroke();
    void GlideToEnd();
    void NextPath();
    void UpdateStatus();
    Task<> FillStroke();
    void NextTexture();
    void PlacePen(Vec2 place);
    void NotifyWriting(bool isWriting);
    Task<> FindWay();

    Ref<TrailView> m_trail;
    Ref<SceneObject> m_traceObj;  // touches the items along the strokes
    Ref<LineStep> lineStep;
    std::vector<Vec3> way;        // the rest of the stroke
    CanvasSnapshot written;       // the finished strokes
    std::vector<Vec3> whole;      // the whole stroke
    Action listener, toNextListener, fixedListener, writeLast, clickDraw;
    RunningFinger shown;
    TaskHandle filling;
    std::optional<Vec2> tapped;   // where the finger came down; empty once it has moved
    float ori_paint_size = 1, m_speed = 2;
    int m_index = 0, m_maxCount = 0, m_totalPath = 2, m_currentPath = 1, textureIndex = 1;
    int step = 0;  // number of the next reward, in scenes whose strokes turn into items
    bool isTouched = false, isHeldDown = false, skipLevel = false, firstTouched = false;
};

}  // namespace CCWrite
SC_ENUM(CCWrite::EnumStepType, Default, Horizontal)
