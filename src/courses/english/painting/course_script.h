#pragma once
#include "courses/english/painting/main_activity.h"

// Leads a child into a painting: a finger moves over it until it is touched. The very first painting explains the colours, the eraser
// and the buttons too, aloud, until the preference "paint_course" says that they are known. In the end a tap on the finished picture
// brings it to life, and coins come.
class CourseScript : public Component {
public:
    static Ref<CourseScript> Instance();  // that of the scene
    static bool IsFirstCourse();      // colours and buttons are still to be explained

    void EnableEraser();  // the first colour is chosen: what the eraser does

    // What the activity tells. Nothing is said after the first painting.
    void TalkNextStep();
    void TalkFinishStep();
    void TalkClickAnim();
    void ResetPanel();
    void EndTalk();

    int coins = 0;       // for the painting, which the child sees after the last tap
    void ClickFinger();  // waits for it

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    Task<> Teach();
    Task<> TeachEraser();
    Task<> Course();
    Task<> End();
    Task<> Say(int step);
    void TalkOfButton(int step);
    void Hint(const char* name, bool isShown);
    void PointAt(const char* place, bool isShown);
    MainActivity& Activity() const;

    float speed = 4;
    std::string path_name;
    Ref<SceneObject> finger, fingerClick, word;
    bool isFirstLevelCourse = true;  // this painting may be the first
    bool overCourse = true;          // false while the finger waits for a touch
    bool gameSet = false;            // waits for the last tap
};

namespace Draw {

namespace Manager {

// Has either the activity or the tutorial act.
class GameManager : public Component {
public:
    static Ref<GameManager> Instance() { return FindComponent<GameManager>(); }

    Ref<MainActivity> activity;
    Ref<CourseScript> course;
    std::string name_MainActivity, name_CourseScript;  // of the objects that carry them, when they aren't referred to
    bool needCourse = true;  // begins with the tutorial

    void ChangeStatus(const std::string& key);  // "activity" or "course"
    void GameSet();                             // the painting is finished
    static Rect SnapshotArea();                 // of the screen

    void OnWake() override;
};

}  // namespace Manager

}  // namespace Draw
