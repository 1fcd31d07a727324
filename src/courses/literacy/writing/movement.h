#pragma once
#include "courses/literacy/writing/finger_gesture.h"
#include "engine/gfx/line_view.h"

namespace CCWrite {
class OtherSetting;
}
namespace CCWrite::NewModel {

// A simpler kind of guided tracing: nothing is judged, and a child that lets go continues where the pen is. The pen has a
// collider whose name ends with "Star".
class Movement : public Component {
public:
    Ref<SceneObject> ob, finger, end_ob;  // the pen, an object for `LaunchTween`, the marker at the end
    Ref<BrushPainter> painter;
    Ref<FingerGesture> gesture;
    Ref<OtherSetting> setting;
    Shared<Sprite> cookie;  // the picture that the pen uncovers
    bool isGuide = false, canTouch = false;
    int m_totalPath = 2;    // number of strokes
    int step = 0;           // passed to the reward

    int GetStep() const { return m_index; }
    void SetPath(const std::string& name, float speed = 2);
    void ResetGame();  // shows the whole picture, which the pen then wipes away
    void UpdateStatus(int id);
    void CutOffTweenNode();
    void CutOffTweenNode(Vec3 point);
    void LaunchTween() { shown.Run(*this, finger, whole, m_speed); }
    void StopTween() { shown.Stop(); }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void Trace();
    void EndStroke();

    Ref<TrailView> m_trail;
    std::vector<Vec3> whole, way;
    Vec2 m_prePos;
    Action listener, toNextListener;
    RunningFinger shown;
    float m_speed = 2;
    int m_index = 0, m_maxCount = 0, m_currentPath = 1;
};

// Snaps the nodes of a path that are near a point to that point.
class TweenPathCutOff : public Component {
public:
    Ref<TweenPath> current;
    Ref<SceneObject> ob;
    static void CutOff(TweenPath* path, Vec3 position);
};

}  // namespace CCWrite::NewModel
