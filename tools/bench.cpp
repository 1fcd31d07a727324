// How fast the program is on this machine, with one line for each measure: the start, an idle screen, and then the results
// of the other benchmarks (the programs named "…_benchmark" beside this one).
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/prelude.h"

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

const fs::path folder = fs::read_symlink("/proc/self/exe").parent_path();

pid_t Begin(std::vector<std::string> arguments) {
    if (pid_t child = fork()) return child;
    std::vector<char*> pointers;
    for (auto& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    execv(pointers[0], pointers.data());
    std::perror(pointers[0]);
    _exit(1);
}

// Measures the program from its start to its end, with one picture of that scene drawn and written.
void MeasureStart(const char* what, const char* scene) {
    auto story = fs::temp_directory_path() / "start.story";
    std::ofstream(story) << "shot " << (fs::temp_directory_path() / "start.png").string() << "\n";
    double best = 1e9;
    rusage used{};
    for (int i = 0; i < 5; ++i) {
        auto start = Clock::now();
        int status = 0;
        wait4(Begin({folder / "mokala", "--scene", scene, "--story", story}), &status, 0, &used);
        best = std::min(best, std::chrono::duration<double>(Clock::now() - start).count());
    }
    std::printf("start, %-24s%6.2f s, %ld MB\n", what, best, used.ru_maxrss / 1024);
}

double ProcessorSeconds(pid_t process) {
    std::ifstream stat("/proc/" + std::to_string(process) + "/stat");
    std::string word;
    double ticks = 0;
    for (int i = 1; i <= 15 && stat >> word; ++i)
        if (i >= 14) ticks += std::stod(word);  // processor time of the process, in its own code and in the system
    return ticks / double(sysconf(_SC_CLK_TCK));
}

void MeasureIdleLoad() {
    constexpr int kSeconds = 5;
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    auto process = Begin({folder / "mokala", "--data", fs::temp_directory_path() / "idle", "--scene", "Lists"});
    std::this_thread::sleep_for(std::chrono::seconds(2));
    double before = ProcessorSeconds(process);
    std::this_thread::sleep_for(std::chrono::seconds(kSeconds));
    std::printf("idle screen                    %6.1f %% of one core\n", 100 * (ProcessorSeconds(process) - before) / kSeconds);
    kill(process, SIGTERM);
    waitpid(process, nullptr, 0);
}

}  // namespace

int main() {
    MeasureStart("title and end", "LoginScene");
    MeasureStart("hub and end", "MainNewScene");
    MeasureIdleLoad();
    std::fflush(stdout);
    for (auto& other : fs::directory_iterator(folder))
        if (other.path().filename().string().ends_with("_benchmark")) waitpid(Begin({other.path()}), nullptr, 0);
}
