#pragma once
#include "engine/prelude.h"

// The outside servers, built into the app: every course's back end, the app centre, the store of packs and the pages for
// parents, on a port of this machine. They let a family use the app without servers of its own. Main thread.
class Standin {
public:
    // Starts the built-in servers and redirects all requests to them, except those for servers named in the
    // family's own deployment settings.
    static void Start();
    static void Stop();
    static bool IsRunning();
    static bool LeadsOutside();  // whether some of the courses' requests leave this machine

    // The accounts known to this device. If the servers' own file is lost, they continue with the same ids and coins.
    struct Account {
        int64_t id = 0;
        std::string mobile, token;
        int64_t coins = 0;
    };
    static inline std::function<std::vector<Account>()> known = [] { return std::vector<Account>(); };

    // The latest verification code, and an event for each new one.
    static std::string LastCode();
    static inline Event<const std::string&, const std::string&> onCode;  // mobile, code

    // Makes the servers misbehave at a path; faults.h lists the words. Faults are also read from the file standin.conf in the
    // data folder, with lines such as "v1/scene-new/list = delay 3".
    static void Misbehave(const std::string& path, const std::string& faults);
    static void BehaveWell();
    // The paths requested since `BehaveWell`, each once.
    static std::vector<std::string> AskedPaths();
};
