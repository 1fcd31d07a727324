#pragma once
#include "account/user_records.h"
#include "base/course.h"

// The way from the hub into another course: the course's own account logs in by the number that all share, its progress
// is brought up to date, and its main scene opens in the course's dress. When that fails, the hub is as it was and people
// read why; while no server can be reached, an account that was in before lets the child in.
class CourseEntry : public Component {
public:
    // `ended` hears whether the child is in.
    void Enter(AppType course, std::function<void(bool)> ended = {});

private:
    Task<> Go(AppType course, std::function<void(bool)> ended);
    TaskHandle entering;
};

// From a login on the maths edition's own screens to its hub, with the progress and the first limits of the account that is
// in now.
Task<> OpenMathHub();

// As the hub scenes know it.
struct EnglishLoginJump : CourseEntry {
    void onEnglichLoginJump() { Enter(AppType::English); }
};
struct MathLoginJump : CourseEntry {
    void onMathLoginJump() { Enter(AppType::Math); }
};

// The door of the knowledge course, for the hub and for its settings, which stay open.
class KonwledgeManager {
public:
    using Callback = std::function<void(bool ok, const KnowledgeUserInfo& user)>;
    static KonwledgeManager& getInstance();
    void OnChineseLogin(Callback callBack, bool isSetting);
};

// The knowledge course logs in without a change of scene.
class KnowledgeMergeManager {
public:
    using Callback = std::function<void(bool ok, const KnowledgeUserInfo& user)>;
    static void OnKnowledgeLogin(const std::string& mobile, Callback callBack);
};
