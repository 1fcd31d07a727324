#pragma once
#include "base/path_helper.h"
#include "engine/core/world.h"
#include "engine/io/files.h"

// A service that belongs to the child who is logged in to its course. After a change of account the next question goes
// to the other child's object; what the first one still waits for ends in its own files, and never in another child's.
//
//   class Ledger : public Object, public ChildService<Ledger, AppType::Chinese> { … };
template <class T, AppType course> class ChildService {
public:
    static T& getInstance() {
        auto& held = Held();
        if (held && held->UserId() == CurrentUser()) return *held;
        // One child never has two objects, which would write over each other: who still waits for something is found again.
        Ref<T>& own = Living()[CurrentUser()];
        held = own ? Shared<T>(own.Get()) : Make<T>();
        own = held.Get();
        (void)forget;
        return *held;
    }
    // The next use reads the disk again, unless something is still on its way.
    static void DestoryInstance() { Held() = nullptr; }

    const std::string& UserId() const { return userId; }
    bool IsOfWhoPlaysNow() const { return userId == CurrentUser(); }

protected:
    // "<config folder>/Gold_12.txt", whatever course is open.
    std::string FileOf(const std::string& name) const {
        return PathHelper::GetConfigPath(CourseOf(course)) + name + "_" + (IsPlainFileName(userId) ? userId : "0") + ".txt";
    }

private:
    static std::string CurrentUser() { return CourseOf(course).Session().UserId(); }
    static Shared<T>& Held() {
        static Shared<T> held;
        return held;
    }
    static std::map<std::string, Ref<T>>& Living() {
        static std::map<std::string, Ref<T>> living;
        return living;
    }
    static inline StepHook forget{Phase::Shutdown, &DestoryInstance};

    const std::string userId = CurrentUser();
};
