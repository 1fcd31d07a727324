#pragma once
#include "account/user_records.h"

// The road of a literacy login. A screen logs in, by whatever way, and hands over what the server said; then steps check
// it, it becomes the session, and what the hub needs is fetched. The road shows what goes wrong and opens the next scene.
// It belongs to the persistent host; a second login takes the place of one that is still on its way.

// Beside the login screen: announces the start, fetches settings, and restores the stored session without a word.
class ReadyLogin {
public:
    static void Start();
};

// From a login's answer to the hub.
class CheckLogin {
public:
    static void Start(const CheckLoginData& login);
};

// From the stored session, whoever that is, to the hub; or back to the settings, when the login was begun there.
class SuccessLogin {
public:
    static void Start();
};

// A tap on start: logs in again by the phone number that is stored, or as whoever is in without one, and goes the whole
// road. While no server can be reached, the stored session of the same parent lets the child in.
class ChineseMergeManager {
public:
    static void OnChineseLogin(const std::string& mobile);
    static void OnGuestLogin();  // without a number, of the login screen: leads to the hub in every edition
};
