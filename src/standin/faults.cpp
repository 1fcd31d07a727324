/*
 * Parses the text form of a fault and keeps the faults by path for the server's threads. Parsing
 * either returns a whole Fault or throws, so an unknown word can't leave a half-read fault in the
 * map. One mutex guards both the faults and the list of requested paths, and both are handed out
 * as copies, so callers keep nothing that needs the lock.
 */
#include "standin/faults.h"

#include <stdexcept>

#include "engine/prelude.h"

namespace standin {

Fault Fault::FromText(const std::string& text) {
    Fault fault;
    // The table points into this call's own `fault`, so it can't be made static or built before
    // it.
    const std::pair<std::string_view, bool*> flags[] = {{"error", &fault.error},
                                                        {"refuse", &fault.refuse},
                                                        {"garbage", &fault.garbage},
                                                        {"old time", &fault.oldTime},
                                                        {"old answer", &fault.oldAnswer},
                                                        {"ignore range", &fault.ignoreRange}};
    for (auto& part : Split(text, ",")) {
        auto word = Trim(part);
        auto* flag = std::find_if(std::begin(flags), std::end(flags), [&](auto& f) { return f.first == word; });
        if (flag != std::end(flags)) *flag->second = true;
        else if (word.starts_with("delay ") && ParseNumber(word.substr(6), fault.delay) && fault.delay >= 0) continue;
        else if (word.starts_with("cut ") && ParseNumber(word.substr(4), fault.cutAfter) && fault.cutAfter >= 0) continue;
        else if (int64_t value; (word.starts_with("say ") || word.starts_with("deny ")) && ParseNumber(word.substr(word.rfind(' ') + 1), value)) {
            // For "deny scene_id 3" this cuts from the first blank to the last, which gives "
            // scene_id"; Trim then drops the blank in front.
            auto name = word.substr(word.find(' '), word.rfind(' ') - word.find(' '));
            (word.starts_with("say") ? fault.says : fault.denies).emplace_back(Trim(name), value);
        }
        else throw std::invalid_argument("unknown way for a server to misbehave: '" + std::string(word) + "'");
    }
    return fault;
}

void Faults::Set(const std::string& path, const Fault& fault) {
    std::lock_guard lock(mutex);
    faults[path] = fault;
}

void Faults::Clear() {
    std::lock_guard lock(mutex);
    faults.clear();
    asked.clear();
}

Fault Faults::Of(const std::string& path) {
    std::lock_guard lock(mutex);
    if (std::find(asked.begin(), asked.end(), path) == asked.end()) asked.push_back(path);
    auto found = faults.find(path);
    // A path's own entry replaces "*" as a whole and isn't merged with it, so setting a default
    // Fault exempts that path.
    if (found == faults.end()) found = faults.find("*");
    return found == faults.end() ? Fault() : found->second;
}

std::vector<std::string> Faults::Asked() const {
    std::lock_guard lock(mutex);
    return asked;
}

}  // namespace standin
