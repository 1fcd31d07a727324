#pragma once
#include "courses/letters/writing_lines.h"

// A small copy of the letter in a corner, written again and again as a model. The objects next to this one are its own
// camera, "SmallBack1" (the paper) and "SmallWord".
class SmallLineController : public Component {
public:
    static inline Ref<SmallLineController> _instance;

    std::vector<Ref<TweenPath>> m_Paths;  // by stroke
    std::vector<Ref<DrawSmallLine>> m_SmallLines;
    float m_TimesDeltaTime = 0;  // seconds before each stroke
    float smallWordOffsetX = 0, smallWordOffsetY = 0;  // of the strokes on tablets
    Vec3 smallBack1Position;                           // on tablets; zero: the usual place

    void DrawOverEvent();  // a stroke is drawn
    static bool IsIpad();

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> StartAnimation();
    void dispatch();
    void setPathOffset();

    int m_CurrentTimes = 0;
    int m_LastTimes = -1;    // the latest stroke that was begun
    float m_DeltaTime = 0;   // seconds that the whole letter still stays
    bool m_IsClear = true;
};
