#pragma once
#include "engine/prelude.h"

// The entrance to the Pinyin course, for screens of the other courses.
class SpellMergeManager {
public:
    // Logs in with the phone number that all courses share. Without one, it uses the tester named by the phone, or a guest. The
    // login is tied to `behaviour`. It then opens the course, or shows why that isn't possible.
    static void LoginSwitch(Component* behaviour, const std::string& phoneNum);

    // For the settings: suggests, next to `anchor`, that a guest's parents add a phone number. `LoginOut` leaves all courses.
    static void ShowGuestBindTips(SceneObject* anchor, Action showBinding);
    static void LoginOut();
};
