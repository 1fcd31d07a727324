/*
 * Sends made-up answers to the request for server settings and checks what ends up in Preferences.
 * Each row first puts "old" under its key, then waits for the request and reads the key back. A
 * result of "old" therefore means that the answer left the key alone, and something else that it
 * was written, perhaps with a default.
 */
#include <gtest/gtest.h>

#include "../net/server.h"
#include "account/login_supplies.h"
#include "base/app_const.h"
#include "engine/io/preferences.h"

namespace {

TEST(ServerSettings, AreKeptAsFarAsTheyMakeSense) {
    constexpr auto kOld = "old";
    struct Case {
        const char* answer;
        std::optional<AppType> course;  // none: the settings of the centre
        // A value with "#" is one stored as a number: "#1" is the number 1, while "1" would be
        // text.
        const char *key, *value;
    } cases[] = {
        {R"({"err_code":0,"data":{"share_title":"来玩","invite_url":"https://a"}})", AppType::Chinese, UserDefaultKey::ShareAppTitle, "来玩"},
        {R"({"err_code":0,"data":{"share_title":"来玩"}})", AppType::Chinese, UserDefaultKey::InviteUrl, ""},
        {R"({"err_code":0,"data":{}})", AppType::Math, MathUserDefaultKey::Auditing, "#1"},
        {R"({"err_code":0,"data":{}})", AppType::English, EnglishUserDefaultKey::Auditing, "#0"},
        {R"({"err_code":0,"data":{"credit_game":"lots","enable_invite":[1]}})", AppType::Chinese, UserDefaultKey::Credit_Game, "#0"},
        {R"({"err_code":0,"data":{"ad_enable":"1","ad_image":null}})", AppType::Spell, AppConstSpell::UserDefault_MainSceneAdEnable, "#1"},
        {R"({"err_code":0,"data":{"server_time":0}})", AppType::Chinese, UserDefaultKey::TimeSpan, kOld},
        {R"({"err_code":0,"data":["share_title"]})", AppType::Chinese, UserDefaultKey::ShareAppTitle, kOld},
        {R"({"err_code":3,"data":{"share_title":"来玩"}})", AppType::Chinese, UserDefaultKey::ShareAppTitle, kOld},
        {"<html>", AppType::Spell, UserDefaultKeySpell::ShareAppTitle, kOld},
        {R"({"err_code":0,"data":{"service_url":"https://a"}})", {}, UserDefaultKey::serviceUrl, kOld},
        {R"({"err_code":0,"data":{"service_url":"https://a","bootstrap_video":null}})", {}, UserDefaultKey::serviceUrl, "https://a"},
        {R"({"err_code":0,"data":{"bootstrap_video":null}})", {}, UserDefaultKey::BootstrapVideoPinyin, ""},
        {R"({"err_code":0,"data":{"bootstrap_video":{"pinyin":"https://b"}}})", {}, UserDefaultKey::BootstrapVideoPinyin, "https://b"},
    };
    PlayedHost host;
    PlayedServers servers;
    Shared<Object> owner = Make<Object>();
    for (auto& [answer, course, key, value] : cases) {
        SCOPED_TRACE(answer);
        Preferences::SetText(key, kOld);
        servers.answer = answer;
        bool isOver = false;
        // The course is copied into the task, but isOver is a reference, so the wait below must
        // see the task end before this round is over.
        auto ask = [](auto course, bool& isOver) -> Task<> {
            co_await (course ? ServerSettings::get(CourseOf(*course)) : ServerSettings::getCommon());
            isOver = true;
        };
        StartTask(*owner, ask(course, isOver));
        // Gives up after 50 steps of 0.1, five seconds of play, so an answer that hangs the
        // request fails the test instead of blocking it.
        for (int i = 0; i < 50 && !isOver; ++i) PlayFor(0.1);
        EXPECT_TRUE(isOver);
        // Falls back to the number when the key holds no text. Rows with wrong types rely on this:
        // "lots" for a number gives "#0", not "old".
        EXPECT_EQ(Preferences::GetText(key, "#" + std::to_string(Preferences::GetInt(key))), value) << key;
    }
    World::Shutdown();
    // There is no fixture to clean up, so the keys are removed here before another test can read
    // them.
    Preferences::DeleteAll();
}

}  // namespace
