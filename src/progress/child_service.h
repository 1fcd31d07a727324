#pragma once
#include "base/path_helper.h"
#include "engine/core/world.h"
#include "engine/io/files.h"

// A service that belongs to the child who is logged in to its course. After a change of account, `getInstance` returns
// the new child's object; pending answers for the first child still end up in its own files, never in another child's.
//
//   class Ledger : public Object, public ChildService<Ledger, AppType::Chinese> { … };
template <class T, AppType course> class ChildService {
public:
    static T& getInstance() {
        auto& held = Held();
        if (held && held->UserId() == CurrentUser()) return *held;
        // A child never has two objects, which would overwrite each other's file: one that still waits for an answer is used again.
        Ref<T>& own = Living()[CurrentUser()];
        held = own ? Shared<T>(own.Get()) : Make<T>();
        own = held.Get();
        (void)forget;
        return *held;
    }
    // The next use reads the disk again, unless an answer is still pending.
    static void DestoryInstance() { Held() = nullptr; }

    const std::string& UserId() const { return userId; }
    bool BelongsToCurrentChild() const { return userId == CurrentUser(); }

protected:
    // "<config folder>/Gold_12.txt" in the service's own course, whichever is open.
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
