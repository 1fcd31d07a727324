#pragma once
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace standin {

// How a server misbehaves, or what it makes up, so that the program's patience can be tried out. As text, with commas
// between several:
//   delay 3        waits for 3 seconds of the given clock, then answers
//   cut 1000       hangs up after 1000 bytes of the answer
//   error          status 500        refuse         hangs up without a word
//   garbage        bytes that mean nothing
//   old time       lives two days ago
//   old answer     sends what it would have sent two days ago
//   ignore range   sends files from their beginning, whatever was asked
//   deny scene_id 3            refuses what is about that
//   say too_many_device 1     has this in its answer, whatever is true; also need_real_verify and need_bind_mobile
struct Fault {
    double delay = 0;
    int64_t cutAfter = -1;
    bool error = false, refuse = false, garbage = false, oldTime = false, oldAnswer = false, ignoreRange = false;
    std::vector<std::pair<std::string, int64_t>> says, denies;

    static Fault FromText(const std::string& text);  // throws std::invalid_argument
};

// Faults by path, such as "v1/scene-new/list"; "*" is any path without one of its own. Any thread.
class Faults {
public:
    void Set(const std::string& path, const Fault& fault);
    void Clear();
    Fault Of(const std::string& path);

    // What has been asked since the last `Clear`, each path once.
    std::vector<std::string> Asked() const;

private:
    mutable std::mutex mutex;
    std::map<std::string, Fault> faults;
    std::vector<std::string> asked;
};

}  // namespace standin
