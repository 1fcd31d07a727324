#pragma once
#include "courses/literacy/writing/finger_gesture.h"
#include "engine/gfx/line_view.h"

namespace CCWrite {

class LineStep;
class OtherSetting;

enum class EnumStepType : int32_t { Default, Horizontal };  // how the pen follows the finger on a stroke

// The guided way to write: the pen is held on the stroke, and the colour comes out behind it. Who lets go on the way sees
// the stroke finish itself; who never began sees the hand again. After the last stroke the reward decides whether the
// character is written once more or done.
class WriteController : public Component {
public:
    // ---------- From the scene; what is unset and has only one candidate is found
    Ref<SceneObject> ob;      // the pen, with a sprite and a circle that catches the first touch ("…TouchPoint")
    Ref<SceneObject> end_ob;  // marks the end of the stroke
    Ref<SceneObject> finger;  // for `LaunchTween`
    Ref<BrushPainter> painter;
    Ref<PainterProgressChecker> proChecker;
    Ref<FingerGesture> gesture;
    Ref<DBAccess> dBAccess;
    Ref<OtherSetting> setting;
    Ref<AudioCache> audioCache;
    Ref<TextureCache> textureCache;
    Ref<AreaCache> areaCache;
    std::vector<EnumStepType> stepTypes;  // by stroke

    bool canTouch = false;
    bool isFinish = false;     // the current stroke is written
    bool isGuide = false;
    int threeTimesCount = 1;   // how often the character is written, this time included
    std::function<void(Action)> beforeStroke;  // shows something first, then runs what it is given
    std::function<void(bool)> writeEvent;  // true: a stroke begins; false: it has ended or was given up

    int GetStep() const { return m_index; }  // nodes of the stroke that the pen has reached
    bool GetIsTouched() const { return isTouched; }
    int CurrentStroke() const { return m_currentPath; }  // from 1

    void Pause();
    void ResetGame();  // the same character once more
    void ResetGame(const std::string& /*animName*/) { ResetGame(); }
    void SetPath(const std::string& name, float speed = 2);
    void ResetTrail();
    void LaunchTween() { shown.Run(*this, finger, whole, m_speed); }  // an object of the scene's own shows the stroke
    void StopTween() { shown.Stop(); }
    void CutOffTweenNode();
    void CutOffTweenNode(Vec3 point);  // the stroke goes on from there
    void AutoFind(Action fallback);

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    SceneObject* NewCollector(const std::string& name, Vec3 at);
    void FindParts();
    void WarmUp();
    Task<> Introduce();
    void LetTouch();
    void Say(Shared<AudioClip> clip);
    Shared<AudioClip> Hint(int index) const;

    void Touched();
    bool TakesFirstTouch(Vec2 touch);
    void PaintAt(Vec2 place);
    void HeldUp();
    void StartAnew();
    void GlideToEnd();
    void NextPath();
    void UpdateStatus();
    Task<> FixUp();
    void NextTexture();
    void PlacePen(Vec2 place);
    void TellWriting(bool isWriting);
    Task<> FindWay();

    Ref<TrailView> m_trail;
    Ref<SceneObject> m_traceObj;  // meets what lies along the strokes
    Ref<LineStep> lineStep;
    std::vector<Vec3> way;        // what is left of the stroke
    CanvasSnapshot written;       // the strokes that are done
    std::vector<Vec3> whole;      // all of it
    Action listener, toNextListener, fixedListener, writeLast, clickDraw;
    RunningFinger shown;
    TaskHandle fixing;
    std::optional<Vec2> tapped;   // where the finger came down, until it moves
    float ori_paint_size = 1, m_speed = 2;
    int m_index = 0, m_maxCount = 0, m_totalPath = 2, m_currentPath = 1, textureIndex = 1;
    int step = 0;  // what the next reward is told by those who replace strokes by items
    bool isTouched = false, isHeldDown = false, skipLevel = false, firstTouched = false;
};

}  // namespace CCWrite
SC_ENUM(CCWrite::EnumStepType, Default, Horizontal)
