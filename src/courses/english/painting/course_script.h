#pragma once
#include "courses/english/painting/main_activity.h"

// Introduces a child to a painting: a finger moves over it until the child touches it. In the very first painting a voice
// also explains the colours, the eraser and the buttons, until the preference "paint_course" says that the child knows
// them. At the end, a tap on the finished picture brings it to life, and coins come.
class CourseScript : public Component {
public:
    static Ref<CourseScript> Instance();  // the one in the scene
    static bool IsFirstCourse();      // colours and buttons are still to be explained

    void EnableEraser();  // explains the eraser, once the first colour is chosen

    // Called by the activity as it goes on. Silent after the first painting.
    void TalkNextStep();
    void TalkFinishStep();
    void TalkClickAnim();
    void ResetPanel();
    void EndTalk();

    void ClickFinger();  // waits for the last tap
    int coins = 0;       // already earned with this painting, and shown after that tap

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
    bool isFirstLevelCourse = true;  // whether this painting may be the child's first
    bool overCourse = true;          // false while the finger waits for a touch
    bool gameSet = false;            // waits for the last tap
};

namespace Draw {

namespace Manager {

// Lets either the activity or the tutorial run, never both.
class GameManager : public Component {
public:
    static Ref<GameManager> Instance() { return FindComponent<GameManager>(); }

    Ref<MainActivity> activity;
    Ref<CourseScript> course;
    std::string name_MainActivity, name_CourseScript;  // of the objects that carry them, if the references above are empty
    bool needCourse = true;  // whether it starts with the tutorial

    void ChangeStatus(const std::string& key);  // "activity" or "course"
    void GameSet();                             // the painting is finished
    static Rect SnapshotArea();                 // the part of the screen that the kept picture shows

    void OnWake() override;
};

}  // namespace Manager

}  // namespace Draw
