/*
 * Awards medals for the number of characters a child knows and reads back which ones are on
 * record. A count goes in through the controller on a spawned prefab, and the result is read from
 * the local cache of Trophies. Emptying that cache and asking the servers again shows what they
 * kept, and logging in with a second phone number shows whom it belongs to.
 */
#include "../account/family.h"
#include "account/user_api.h"
#include "engine/scene/template.h"
#include "progress/rewards/trophies.h"
#include "progress/rewards/trophy_animation_controller.h"

namespace {

class Medals : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        Login("13800000001");
    }
    void Login(const std::string& phone) {
        auto login = Get(Make<UserApi>(CourseOf(AppType::Chinese))->MobileLoginByOther(phone));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        Membership::Instance().SetUserInfo(login.Data);
    }
    // Opens the map for a child who knows this many characters. Returns what is shown: nothing, or a medal and perhaps where it hangs.
    std::string Open(int characters) {
        std::string shown;
        auto* award = Spawn("Prefabs/Trophy/Trophy")->Need<TrophyAnimationController>();
        award->callback = [&] { shown += " and where it hangs"; };
        award->ContinueLogin(characters);
        PlayFor(0.1);
        // With nothing to give, the controller is gone within a tenth of a second, so its absence
        // is the answer.
        if (!FindComponent<TrophyAnimationController>()) return "nothing";
        PlayFor(15);
        return FindComponent<TrophyAnimationController>() ? "a medal for ever" : "a medal" + shown;
    }
    static std::vector<int> MedalsGiven() {
        std::vector<int> had;
        for (int id = 1; id <= Trophies::kCount; ++id)
            if (Trophies::GetCache(id)) had.push_back(id);
        return had;
    }
};

TEST_F(Medals, EachIsGivenOnceWhenItsCountIsReached) {
    EXPECT_EQ(Open(0), "nothing");
    EXPECT_EQ(Open(1), "nothing");
    EXPECT_EQ(Open(2), "a medal and where it hangs");
    EXPECT_EQ(Open(2), "nothing");
    EXPECT_EQ(Open(7), "a medal and where it hangs") << "for five";
    EXPECT_EQ(Open(12), "a medal");
    EXPECT_EQ(MedalsGiven(), (std::vector{1, 2, 3}));
}

TEST_F(Medals, WhatWasReachedBeforeIsNotedInSilence) {
    // No smaller count came first here, so five medals are recorded without one being shown.
    EXPECT_EQ(Open(60), "nothing");
    EXPECT_EQ(MedalsGiven(), (std::vector{1, 2, 3, 4, 5}));
}

TEST_F(Medals, FollowTheirChildToTheNextDeviceAndNobodyElse) {
    // A zero goes first because a first count is noted in silence; the five then earns medal 2
    // alone.
    Open(0);
    Open(5);
    Trophies::DeleteAllKey();
    CharacterKnowledge::fetchMedals();
    GameManager::DestoryInstance();  // the hub makes a host of its own while the servers still answer
    PlayFor(1);
    EXPECT_EQ(MedalsGiven(), std::vector{2});

    Trophies::DeleteAllKey();
    // The task is made and started before the login, so its answer arrives after the child has
    // changed.
    auto asked = Trophies::IRequestServer();  // the answer comes when another child plays
    GameManager::Instance()->Start(std::move(asked));
    Login("13800000002");
    PlayFor(1);
    EXPECT_EQ(MedalsGiven(), std::vector<int>{});

    Login("13800000001");
    Open(5);
    // Unlike DeleteAllKey above, this reaches the servers too: the request after it brings back no
    // medal.
    Trophies::DeleteCache();
    PlayFor(1);
    Get([]() -> Task<int> { co_await Trophies::IRequestServer(); co_return 0; }());
    EXPECT_EQ(MedalsGiven(), std::vector<int>{}) << "the course began anew";
}

}  // namespace
