/*
 * Moves between named states and passes each frame on to the current one.
 */
#include "ui/tools/fsm_machine.h"

void FSMMachine::SetIdle(const std::string& key) {
    auto found = collections.find(key);
    if (found == collections.end()) return;
    m_current = found->second;
    m_current->Enter();
}

void FSMMachine::ChangeState(const std::string& key) {
    if (!m_current || !collections.contains(key)) return;
    // Unknown keys have returned by now, so a state is left only when another can follow. The
    // current key exits and enters again.
    m_current->Exit();
    SetIdle(key);
}

void FSMMachine::Update() {
    if (m_current) m_current->Update();
}
