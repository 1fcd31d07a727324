#pragma once
#include <filesystem>

#include "../shell/host_fixture.h"
#include "account/accounts.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "base/app_const.h"
#include "engine/run/folders.h"
#include "standin/standin.h"

// A phone that nobody has used yet, the servers, and a parent who has agreed to everything.
class Family : public WithHost {
protected:
    void SetUp() override {
        LoadAppConstants();
        OpenAccounts();
        NativeHost::Install(this);
        BuyPhone();
    }
    void TearDown() override {
        WithHost::TearDown();
        Standin::Stop();
        StopWorkers();  // a worker may still be writing to the folder
        std::filesystem::remove_all(folder);
        Folders::SetPersistent(before);
        Preferences::Reload();
        Preferences::DeleteAll();  // an earlier run may have left some
    }

    // A new phone, with servers that know nobody either.
    void BuyPhone() {
        World::Shutdown();
        Standin::Stop();
        StopWorkers();
        std::filesystem::remove_all(folder);
        Folders::SetPersistent(folder);
        Preferences::Reload();
        Standin::Start();
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
        StartProgram();
    }
    void RestartProgram() {
        World::Shutdown();
        Preferences::Save();
        Preferences::Reload();
        StartProgram();
    }

    // Plays until the task has its answer, and returns that.
    template <class T> static T Get(Task<T> task) {
        std::optional<T> answer;
        GameManager::Instance()->Start(Keep(std::move(task), answer));
        for (int i = 0; i < 100 && !answer; ++i) PlayFor(0.1);
        if (!answer) throw std::runtime_error("no answer");
        return *answer;
    }

    std::string folder = testing::TempDir() + "family-" + std::to_string(getpid());

private:
    void StartProgram() {
        currentAppType = AppType::Chinese;
        calls.clear();
        Open("ComingSoonScene");
    }
    template <class T> static Task<> Keep(Task<T> task, std::optional<T>& answer) { answer = co_await task; }

    std::string before = Folders::Persistent();
};
