/*
 * Times the start of the built-in servers, then sends 200 requests in one go and steps the world
 * until each has been answered. The callbacks run their counters in main, and the loop there
 * watches these to tell steps that brought answers from idle ones. Nothing is drawn, so the
 * figures hold only the work of requests and steps.
 */
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "base/app_const.h"
#include "base/native_host.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "net/network_service.h"
#include "standin/standin.h"

// How long the built-in servers delay the program's start, and what 200 requests at once cost the thread that draws.

namespace {

// Takes the place of the platform's host and gives the same answer to whatever is called. It
// installs itself when constructed, which main does before it loads the constants.
class OfficialChannel : public NativeHost {
public:
    OfficialChannel() { Install(this); }
    Value Call(HostTarget, std::string_view, const std::vector<std::string>&) override { return "VomChinese"; }
};

template <class F> double Milliseconds(F action) {
    auto start = std::chrono::steady_clock::now();
    action();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

constexpr double kStep = 0.001;  // short, since the answers come within a few milliseconds

void Step() {
    World::StepBeforeDrawing(kStep);
    World::StepAfterDrawing();
}

}  // namespace

int main() {
    constexpr int kQuestions = 200;
    BuildTypes();
    Folders::SetPersistent(std::filesystem::temp_directory_path() / "mokala-requests");
    SetLogLevel(LogKind::Error);
    OfficialChannel host;
    LoadAppConstants();
    std::printf("start of the servers inside      %6.1f ms\n", Milliseconds([] { Standin::Start(); }));
    auto* keeper = NewObject("Keeper");
    // answers counts failures too, so that the loop below ends even if some requests fail; good
    // counts only successes.
    int answers = 0, good = 0;
    auto url = CourseOf(AppType::Math).ApiHost() + "v1/stats/user-startup";
    double asking = Milliseconds([&] {
        for (int i = 0; i < kQuestions; ++i)
            StartTask(*keeper, Make<MathNetworkService>()->CallAPI(url, [&](bool ok, const std::string&) {
                ++answers;
                good += ok;
            }));
    });
    // Steps without an answer are left out of hearing, but longest takes in all steps.
    double hearing = 0, longest = 0;
    while (answers < kQuestions) {
        int before = answers;
        double step = Milliseconds(Step);
        if (answers > before) hearing += step;
        longest = std::max(longest, step);
        std::this_thread::sleep_for(std::chrono::duration<double>(kStep));
    }
    // Sending and hearing are shared out over all requests: 20 ms and 30 ms would give 0.25 ms
    // each.
    std::printf("%d of 200 questions answered     %6.3f ms each, longest step %.2f ms\n", good, (asking + hearing) / kQuestions, longest);
    Standin::Stop();
    World::Shutdown();
    StopWorkers();
}
