#pragma once
#include "engine/prelude.h"

// The door to the Pinyin course, for screens of the other courses.
class SpellMergeManager {
public:
    // Logs in by the number that all courses share. Without one it is the tester that the phone names, or a guest. The
    // login belongs to `behaviour`, opens the course, and tells people why when it can't.
    static void LoginSwitch(Component* behaviour, const std::string& phoneNum);

    // For the settings: asks a guest's parent for a phone number, beside `anchor`, and leaves all courses.
    static void ShowGuestBindTips(SceneObject* anchor, Action showBinding);
    static void LoginOut();
};
