#pragma once
#include "engine/prelude.h"

class FSMMachine;

// What a thing does while it is in one state of several.
class FSMState {
public:
    explicit FSMState(FSMMachine& machine) : m_machine(&machine) {}
    virtual ~FSMState() = default;
    virtual void Enter() = 0;
    virtual void Exit() = 0;
    virtual void Update() = 0;

protected:
    FSMMachine* m_machine;
};

// States by name, one of which is current. The owner begins with `SetIdle`, and calls `Update` in every frame.
class FSMMachine {
public:
    void AddState(const std::string& key, std::shared_ptr<FSMState> state) {
        collections.emplace(key, std::move(state));
    }
    void SetIdle(const std::string& key);      // without an exit from the state before
    void ChangeState(const std::string& key);  // nothing before `SetIdle`
    void Update();

    // The current state as a `T`. Null when there is none; throws when it is of another type.
    template <class T> T* UnSafeReference() const { return m_current ? &dynamic_cast<T&>(*m_current) : nullptr; }

private:
    std::map<std::string, std::shared_ptr<FSMState>> collections;
    std::shared_ptr<FSMState> m_current;
};
