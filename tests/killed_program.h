#pragma once
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdlib>
#include <map>
#include <string>

// Runs this test program again with one of its disabled tests, and kills it in the end. The test gets its settings from the environment.
class KilledProgram {
public:
    KilledProgram(const std::string& test, const std::map<std::string, std::string>& environment) {
        for (auto* shard : {"GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) unsetenv(shard);  // the test may belong to another shard
        for (auto& [name, value] : environment) setenv(name.c_str(), value.c_str(), 1);
        auto filter = "--gtest_filter=" + test;
        const char* arguments[] = {"tests", filter.c_str(), "--gtest_also_run_disabled_tests", nullptr};
        posix_spawn_file_actions_t quietly;
        posix_spawn_file_actions_init(&quietly);
        for (int output : {1, 2}) posix_spawn_file_actions_addopen(&quietly, output, "/dev/null", O_WRONLY, 0);
        if (posix_spawn(&program, "/proc/self/exe", &quietly, nullptr, const_cast<char**>(arguments), environ) != 0) program = 0;
        posix_spawn_file_actions_destroy(&quietly);
    }
    KilledProgram(const KilledProgram&) = delete;
    ~KilledProgram() {
        if (!program) return;
        kill(program, SIGKILL);
        waitpid(program, nullptr, 0);
    }

private:
    pid_t program = 0;
};
