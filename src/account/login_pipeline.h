#pragma once
#include "account/user_records.h"

// The road from a literacy login to the hub. A screen logs in and hands over the server's answer; steps then check it,
// make it the session and fetch what the hub needs. Errors are shown here, and the next scene is opened.
// The road belongs to the persistent host; a second login replaces one that is still on its way.

// Runs beside the login screen: announces the start, fetches settings, and silently checks the stored session.
class ReadyLogin {
public:
    static void Start();
};

// From a login's answer to the hub.
class CheckLogin {
public:
    static void Start(const CheckLoginData& login);
};

// From the stored session to the hub, or back to the settings if the login began there.
class SuccessLogin {
public:
    static void Start();
};

// A tap on start: logs in again with the stored phone number, or with the current account if it has none, and goes the
// whole road. While no server can be reached, the stored session is enough if it has the same number.
class ChineseMergeManager {
public:
    static void OnChineseLogin(const std::string& mobile);
    static void OnGuestLogin();  // without a number, from the login screen; leads to the hub in every edition
};
