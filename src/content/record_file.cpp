#include "content/record_file.h"

#include <cstdlib>
#include <map>

#include "engine/core/world.h"

namespace {

std::mutex mutex;
std::map<std::string, std::string> texts;

// A disk that was full may have room again.
void WriteAgain() {
    std::lock_guard lock(mutex);
    for (auto& [path, text] : std::exchange(texts, {})) (void)FileUtil::WriteToFile(text, path);
}
StepHook atShutdown(Phase::Shutdown, &WriteAgain);

}  // namespace

std::optional<std::string> UnsavedTexts::Find(const std::string& path) {
    std::lock_guard lock(mutex);
    auto found = texts.find(path);
    return found == texts.end() ? std::nullopt : std::optional(found->second);
}
Result<> UnsavedTexts::Write(std::string text, const std::string& path) {
    [[maybe_unused]] static int atExit = std::atexit(&WriteAgain);  // if the display ends first, the program exits without a shutdown
    auto done = FileUtil::WriteToFile(text, path);
    std::lock_guard lock(mutex);
    if (done) texts.erase(path);
    else texts[path] = std::move(text);
    return done;
}
