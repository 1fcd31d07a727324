#pragma once
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace standin {

// How a server misbehaves, or what it makes up, to test how the app copes. The text form is a list separated by commas:
//   delay 3        waits for 3 seconds of the given clock, then answers
//   cut 1000       hangs up after 1000 bytes of the answer
//   error          status 500        refuse         hangs up without an answer
//   garbage        sends meaningless bytes
//   old time       behaves as if it were two days ago
//   old answer     sends an answer that is two days old
//   ignore range   sends files from the start, whatever range was requested
//   deny scene_id 3            refuses requests with this value
//   say too_many_device 1     puts this into its answer, true or not; also need_real_verify and need_bind_mobile
struct Fault {
    double delay = 0;
    int64_t cutAfter = -1;
    bool error = false, refuse = false, garbage = false, oldTime = false, oldAnswer = false, ignoreRange = false;
    std::vector<std::pair<std::string, int64_t>> says, denies;

    static Fault FromText(const std::string& text);  // throws std::invalid_argument
};

// Faults by path, such as "v1/scene-new/list"; "*" applies to all paths without their own. Can be used from any thread.
class Faults {
public:
    void Set(const std::string& path, const Fault& fault);
    void Clear();
    Fault Of(const std::string& path);

    // Returns the paths requested since the last `Clear`, each once.
    std::vector<std::string> Asked() const;

private:
    mutable std::mutex mutex;
    std::map<std::string, Fault> faults;
    std::vector<std::string> asked;
};

}  // namespace standin
