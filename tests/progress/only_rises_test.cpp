#include <random>
#include <set>

#include "../account/family.h"
#include "account/user_api.h"
#include "progress/rewards/gold_service.h"
#include "progress/rewards/trophies.h"
#include "progress/stores/study_progress_service.h"

// Two children learn on two devices, while servers fail, programs are killed and accounts change, in any order. What a child
// has never gets less, and never goes to the other child; and when all is well again, both devices know everything. Plays
// 120 such evenings, or as many as MOKALA_EVENINGS says.

namespace {

constexpr const char* kPhones[] = {"13800000041", "13800000042"};
constexpr int kLevels = 40;

class OnlyRises : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        SwitchToDevice(0);
    }
    void TearDown() override {
        Standin::BehaveWell();
        Folders::SetPersistent(folder);
        Family::TearDown();
    }

    int Number(int below) { return std::uniform_int_distribution<int>(0, below - 1)(random); }

    // Goes to a device, or restarts the program on this one as if it had been killed.
    void SwitchToDevice(int other) {
        World::Shutdown();
        device = other;
        Folders::SetPersistent(folder + "/device" + std::to_string(device) + "/");
        Preferences::Reload();
        Open("ComingSoonScene");
    }
    bool Login(int next) {
        auto login = Get(Make<UserApi>(CourseOf(AppType::Chinese))->MobileLoginByOther(kPhones[next]));
        if (login.Code != 0) return false;
        if (Membership::Instance().UserId() != login.Data.UserId) Membership::Instance().Loginout();
        Membership::Instance().SetUserInfo(login.Data);
        Preferences::Save();
        return true;
    }
    // The child who plays on this device; -1 while nobody has logged in.
    int Child() {
        auto id = Membership::Instance().UserId();
        auto known = std::ranges::find(ids, id);
        return id == 0 || known == ids.end() ? -1 : int(known - ids.begin());
    }

    void Play() {
        static constexpr const char* kFaults[] = {"error", "refuse", "cut 20", "garbage", "delay 0.2"};
        switch (int child = Child(); Number(9)) {
            case 0: case 1:
                if (int level = 1 + Number(kLevels); child >= 0) {
                    StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
                    learned[size_t(child)].insert(level);
                }
                break;
            case 2: if (child >= 0) GoldService::getInstance().Earn(AddGoldType::Game, 5, 1); break;
            case 3: if (child >= 0) GameManager::Instance()->Start(Ignore(CourseProgress::Of(AppType::Chinese).Merge())); break;
            case 4: Login(Number(2)); break;
            case 5: SwitchToDevice(device); break;
            case 6: SwitchToDevice(1 - device); break;
            case 7: Standin::Misbehave("*", kFaults[Number(int(std::size(kFaults)))]); break;
            case 8: Standin::BehaveWell(); break;
        }
        PlayFor(0.02 * Number(8));
    }
    static Task<> Ignore(Task<Result<>> task) { (void)co_await task; }

    void Check(const std::string& when) {
        int child = Child();
        if (child < 0) return;
        auto& before = seen[device][child];
        std::set<int> now;
        for (auto& level : StudyProgressService::getInstance().GetList())
            if (level->Game) now.insert(level->LevelId);
        EXPECT_TRUE(std::ranges::includes(now, before)) << when << ": levels are lost";
        EXPECT_TRUE(std::ranges::includes(learned[size_t(child)], now)) << when << ": levels of another child";
        before = std::move(now);
        int coins = Membership::Instance().Gold();
        EXPECT_GE(coins, gold[device][child]) << when << ": coins are lost";
        gold[device][child] = coins;
    }

    std::mt19937 random;
    int device = 0;
    std::vector<int> ids;
    std::array<std::set<int>, 2> learned;  // on any device
    std::set<int> seen[2][2];
    int gold[2][2] = {};
};

TEST_F(OnlyRises, WhateverHappens) {
    auto* wanted = std::getenv("MOKALA_EVENINGS");
    for (int child : {0, 1}) {
        ASSERT_TRUE(Login(child));
        ids.push_back(Membership::Instance().UserId());
    }
    for (int evening = 0; evening < (wanted ? std::atoi(wanted) : 120) && !HasFailure(); ++evening) {
        random.seed(unsigned(evening));
        for (int step = 0; step < 12; ++step) {
            Play();
            Check("evening " + std::to_string(evening) + ", step " + std::to_string(step));
        }
        if (evening % 10 != 9) continue;
        Standin::BehaveWell();
        for (int round : {0, 1})  // the second device hears from the first one, and then the other way round
            for (int other : {0, 1})
                for (int child : {0, 1}) {
                    SwitchToDevice(other);
                    ASSERT_TRUE(Login(child));
                    ASSERT_TRUE(Get(CourseProgress::Of(AppType::Chinese).Merge()));
                    PlayFor(0.5);
                    Check("when all is well after evening " + std::to_string(evening));
                    if (round == 1) EXPECT_EQ(seen[other][child], learned[size_t(child)]) << "evening " << evening << ", device " << other;
                }
    }
}

}  // namespace
