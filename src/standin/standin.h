#pragma once
#include "engine/prelude.h"

// The outside servers, inside the program: every course's back end, the app centre, the store of packs and the pages for
// parents, on a port of this machine. A family without servers of its own uses the app with them. Main thread.
class Standin {
public:
    // Starts the servers inside, and leads all requests to them but those for servers that the family's own deployment settings
    // name.
    static void Start();
    static void Stop();
    static bool IsRunning();
    static bool LeadsOutside();  // some of what courses ask for leaves this machine

    // Whom this device knows, should the servers' own file be lost: they go on with the same accounts and coins.
    struct Account {
        int64_t id = 0;
        std::string mobile, token;
        int64_t coins = 0;
    };
    static inline std::function<std::vector<Account>()> known = [] { return std::vector<Account>(); };

    // The latest verification code that was sent to a phone, and the news of each.
    static std::string LastCode();
    static inline Event<const std::string&, const std::string&> onCode;  // mobile, code

    // Lets the servers misbehave at a path: see faults.h for the words. Also read from the file standin.conf in the data
    // folder, with lines such as "v1/scene-new/list = delay 3".
    static void Misbehave(const std::string& path, const std::string& faults);
    static void BehaveWell();
    // What has been asked since then, each path once.
    static std::vector<std::string> AskedPaths();
};
