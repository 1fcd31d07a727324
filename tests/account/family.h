#pragma once
#include "../shell/host_fixture.h"
#include "account/accounts.h"
#include "account/login_supplies.h"
#include "account/membership.h"
#include "base/app_const.h"
#include "standin/standin.h"

// A phone, the servers, and a parent who has agreed to everything.
class Family : public WithHost {
protected:
    void SetUp() override {
        WithHost::SetUp();
        LoadAppConstants();
        OpenAccounts();
        Standin::Start();
        Preferences::SetInt(UserDefaultKey::ProtocolIndex, 1);
    }
    void TearDown() override {
        Standin::BehaveWell();
        Standin::Stop();
        WithHost::TearDown();
    }

    // What a task answers, once it has one.
    template <class T> static T Get(Task<T> task) {
        std::optional<T> answer;
        GameManager::Instance()->Start(Keep(std::move(task), answer));
        for (int i = 0; i < 100 && !answer; ++i) PlayFor(0.1);
        if (!answer) throw std::runtime_error("no answer");
        return *answer;
    }

private:
    template <class T> static Task<> Keep(Task<T> task, std::optional<T>& answer) { answer = co_await task; }
};
