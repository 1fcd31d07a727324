/*
 * Pins down basic rules that the courses share: stored keys, channel numbers, tablet checks, and
 * the forms of numbers and texts. Most tests are tables of input and expected result, with values
 * on both sides of a limit. Where the code asks the host, a small host answers every question with
 * one tag and notes the methods called. It installs itself when made and removes itself when
 * destroyed, so it serves just the test that holds it.
 */
#include <gtest/gtest.h>

#include "base/activation.h"
#include "base/app_const.h"
#include "base/application_util.h"
#include "base/channels.h"
#include "base/device_rules.h"
#include "base/native_host.h"

namespace {

class TagHost : public NativeHost {
public:
    std::string tag;
    std::vector<std::string> calls;

    TagHost() { NativeHost::Install(this); }
    ~TagHost() override { NativeHost::Install(nullptr); }
    Value Call(HostTarget, std::string_view method, const std::vector<std::string>&) override {
        calls.emplace_back(method);
        return tag;
    }
};

TEST(Keys, KeepTheTextsThatDevicesHaveStored) {
    // The keys name what is already stored on devices, so a changed letter would lose that value.
    // The courses build them differently: one adds "_Spell" at the end, which gives two
    // underscores where the text already ended in one, and others put a prefix in front. The
    // operator is called by name because a std::string won't take two conversions in a row.
    struct { std::string key, stored; } cases[] = {
        {UserDefaultKey::PlayNewLevelDay, "UserDefaultKey_PlayNewLevelDay_"},
        {UserDefaultKeySpell::PlayNewLevelDay.operator const char*(), "UserDefaultKey_PlayNewLevelDay__Spell"},
        {EnglishUserDefaultKey::PlayNewLevelDay.operator const char*(), "EN_UserDefaultKey_PlayNewLevelDay_"},
        {EnglishUserDefaultKey::UserId.operator const char*(), "EN_UserDefaultsKey_UserId"},
        {MathUserDefaultKey::YuloSuccessSec.operator const char*(), "Math_UserSetting_yulo_success_sec"},
        {KnowledgeUserDefaultKey::UserId.operator const char*(), "KL_kUserDefaultsKey_UserId"},
        {AppConstSpell::UserDefault_TimeSpan, UserDefaultKey::TimeSpan},
        {EnglishUserDefaultKey::EnNickName, "EN_UserDefaultsKey_EnNickname"},
    };
    for (auto& c : cases) EXPECT_EQ(c.key, c.stored);
    // The prefix alone doesn't explain these: English and Math drop the leading k of the shared
    // key, while Knowledge keeps it behind "KL_".
    for (auto [type, stored] : {std::pair(AppType::English, "EN_UserDefault_TimeLimit"), {AppType::Math, "Math_UserDefault_TimeLimit"},
                                {AppType::Knowledge, "KL_kUserDefault_TimeLimit"}, {AppType::Spell, "kUserDefault_TimeLimit_Spell"},
                                {AppType::Chinese, "kUserDefault_TimeLimit"}})
        EXPECT_EQ(CourseOf(type).Key(UserDefaultKey::TimeLimit), stored);
    EXPECT_EQ(CourseOf(AppType::Spell).Key(UserDefaultKey::ShareAppUrl), UserDefaultKeySpell::ShareAppUrl);
}

TEST(Channels, HaveAnIdForEachCourse) {
    TagHost host;
    // An unknown or empty tag gives 2 here. The course asked for can matter as much as the open
    // one: with Yulo, "pinyin" gives 6 from Chinese but 3 when Spell itself is open.
    struct { const char* tag; AppType open; const char* asked; int id; } cases[] = {
        {"Ferrow", AppType::Chinese, "", 40},       {"Ferrow", AppType::Chinese, "english", 3}, {"", AppType::Chinese, "", 2},
        {"VomChinese", AppType::Math, "", 2},       {"nobody", AppType::English, "", 2},        {"Camberly", AppType::Knowledge, "", 47},
        {"Yulo", AppType::Chinese, "pinyin", 6},    {"Yulo", AppType::Spell, "", 3},            {"Yulo", AppType::Spell, "pinyin", 3},
        {"LustriZs", AppType::Spell, "english", 30}};
    for (auto& c : cases) {
        host.tag = c.tag;
        currentAppType = c.open;
        EXPECT_EQ(ApplicationUtil::GetChannelId(c.asked), c.id) << c.tag << " " << c.asked;
        // Asking about another course must not switch to it.
        EXPECT_EQ(currentAppType, c.open);
    }
    currentAppType = AppType::Chinese;
    host.tag = "Ferrow";
    EXPECT_EQ(ApplicationUtil::GetCenterChannelId(), 41);
    // The centre has a fallback of its own, 3 instead of 2.
    host.tag = "?";
    EXPECT_EQ(ApplicationUtil::GetCenterChannelId(), 3);
    auto* field = FindType("AppConst")->FindField("channel_id_Android_Ferrow");
    ASSERT_TRUE(field) << "code modules read the rows by name";
    Value id;
    field->Read(nullptr, id);
    EXPECT_EQ(ToInt(id), 40);
}

TEST(Device, FourRulesForTablets) {
    // The aspect is cut to two decimals before it is compared: 1.7699 becomes 1.76 and is a
    // tablet, while 1.779 becomes 1.77, like 16:9, and isn't.
    struct { float aspect; bool tablet; } cases[] = {{16.f / 9, false}, {1.6f, true}, {4.f / 3, true}, {2, false}, {1.7699f, true}, {1.779f, false}};
    for (auto& c : cases) EXPECT_EQ(IsTabletByCutAspect(c.aspect), c.tablet) << c.aspect;
    // Cut, not rounded: 1.666... would round to 1.67.
    EXPECT_EQ(CutAspect(5.f / 3), 1.66);
    EXPECT_TRUE(IsTabletByRatio(2048, 1536));
    // The rules disagree on purpose of the table: 1920 by 1200 is 1.6, a tablet by the cut aspect
    // above but not by this ratio.
    EXPECT_FALSE(IsTabletByRatio(1920, 1200));
    EXPECT_TRUE(IsSpellTablet(1280, 720));
    EXPECT_FALSE(IsSpellTablet(1600, 720));
    // The limit itself doesn't count as narrower.
    EXPECT_FALSE(IsNarrowerThanWide(16.f / 9));
}

TEST(Texts, NumbersAreCheckedMaskedAndSpelled) {
    EXPECT_TRUE(ApplicationUtil::IsValidPhoneNumber("13800000000"));
    // Wrong in turn by the first digit, one digit too few, one too many, a letter, and no text at
    // all.
    for (auto* bad : {"23800000000", "1380000000", "138000000001", "1380000000a", ""}) EXPECT_FALSE(ApplicationUtil::IsValidPhoneNumber(bad));
    EXPECT_TRUE(ApplicationUtil::IsValidCodeNumber("0123"));
    for (auto* bad : {"123", "12a4", "12345"}) EXPECT_FALSE(ApplicationUtil::IsValidCodeNumber(bad));
    // The number is found inside other text. Its first three and last four digits stay, and the
    // four between become stars.
    EXPECT_EQ(ApplicationUtil::ReturnPhoneNO("号码13812345678。"), "号码138****5678。");
    // With twelve digits, the first eleven are masked as a number and the last is left as it was.
    EXPECT_EQ(ApplicationUtil::ReturnPhoneNO("138123456789"), "138****56789");
    // Numerals reach from 0 to 30. Outside that the text is empty, and the Spell version already
    // gives up at 21.
    struct { int n; const char* text; } numerals[] = {{0, "零"}, {10, "十"}, {11, "十一"}, {20, "二十"}, {29, "二十九"}, {30, "三十"}, {31, ""}, {-1, ""}};
    for (auto& c : numerals) EXPECT_EQ(ApplicationUtil::GetChineseNum(c.n), c.text);
    EXPECT_EQ(ApplicationUtilSpell::GetChineseNum(21), "");
    // Five levels make a category, with 5 still in the first and 6 in the second. Level 0 belongs
    // to the first too, though dividing by five and rounding up would give 0.
    struct { int level, category; } categories[] = {{0, 1}, {5, 1}, {6, 2}, {10, 2}, {11, 3}, {15, 3}, {16, 4}};
    for (auto& c : categories) EXPECT_EQ(ApplicationUtil::GetCategory(c.level), c.category);
}

TEST(Activation, TellsTheHostOnlyWhatTheServerAccepted) {
    TagHost host;
    std::vector<std::function<void(bool)>> waiting;
    // Replaces the request to the server and keeps its callback, so the test decides when the
    // answer comes.
    AndroidRequestObject::send = [&](auto&, auto& event, auto&, auto accepted) {
        EXPECT_EQ(event, "1");
        waiting.push_back(accepted);
    };
    auto* object = NewObject("AndroidRequest");
    object->Add<AndroidRequestObject>();
    Send(object, "RequestYuloActivate", "id");
    Send(object, "RequestTamselActivate", "id");
    // Both requests are out, but without an answer the host must not hear of them.
    EXPECT_TRUE(host.calls.empty());
    for (auto& accepted : waiting) accepted(true);
    EXPECT_EQ(host.calls.size(), 2u);
    // The function refers to the local list above, so it must not outlive the test.
    AndroidRequestObject::send = nullptr;
    World::Shutdown();
}

}  // namespace
