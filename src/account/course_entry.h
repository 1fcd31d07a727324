#pragma once
#include "account/user_records.h"
#include "base/course.h"

// The way from the hub into another course: logs in to the course's account with the number that all courses share,
// updates its progress, and opens its main scene behind its own loading screen. If the login fails, the hub stays as it
// was and people read why; while no server can be reached, the last session is enough.
class CourseEntry : public Component {
public:
    // `ended` is told whether the child is in.
    void Enter(AppType course, std::function<void(bool)> ended = {});

private:
    Task<> Go(AppType course, std::function<void(bool)> ended);
    TaskHandle entering;
};

// Opens the maths edition's hub after a login on its own screens. First updates the account's progress and sets the default limits.
Task<> OpenMathHub();

// The names by which hub scenes know it.
struct EnglishLoginJump : CourseEntry {
    void onEnglichLoginJump() { Enter(AppType::English); }
};
struct MathLoginJump : CourseEntry {
    void onMathLoginJump() { Enter(AppType::Math); }
};

// Enters the knowledge course from the hub. The settings only log in, and stay open.
class KonwledgeManager {
public:
    using Callback = std::function<void(bool ok, const KnowledgeUserInfo& user)>;
    static KonwledgeManager& getInstance();
    void OnChineseLogin(Callback callBack, bool isSetting);
};

// Logs in to the knowledge course without a change of scene.
class KnowledgeMergeManager {
public:
    using Callback = std::function<void(bool ok, const KnowledgeUserInfo& user)>;
    static void OnKnowledgeLogin(const std::string& mobile, Callback callBack);
};
