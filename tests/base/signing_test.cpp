/*
 * Pins down request signatures, the opening of enciphered replies, and the lenient reading of
 * values and dates. The signature and value cases compare fixed inputs with fixed results. The
 * reply case shifts the shared wall clock and a stored time offset, builds replies around the
 * resulting server time, and undoes both at its end.
 */
#include <gtest/gtest.h>

#include "base/application_util.h"
#include "base/data_converter.h"
#include "base/json_data_converter.h"
#include "base/preference_keys.h"
#include "base/signature.h"
#include "engine/io/hashes.h"
#include "engine/io/preferences.h"

namespace {

TEST(Signature, CoversTheQueryByKey) {
    // A pair counts only if splitting at "=" leaves exactly two pieces that are not empty. So
    // "a==1" is read as a=1, while "empty=", "bare", "=1" and "two=x=y" are dropped. A percent
    // sign in the input is encoded again, as %25.
    struct { const char *query, *ordered; } cases[] = {
        {"b=2&a=1", "a=1&b=2"}, {"user_id=1&user=2", "user=2&user_id=1"}, {"empty=&bare&=1&two=x=y&a==1", "a=1"}, {"", ""},
        {"a=%E6 (x)*~'", "a=%25E6+(x)*~%27"}, {"a=日", "a=%e6%97%a5"}};
    for (auto& c : cases) EXPECT_EQ(OrderedQuery(c.query), c.ordered);
    // A repeated key is an error; neither value is preferred.
    EXPECT_THROW(OrderedQuery("a=1&b=2&a=3"), BadValue);

    EXPECT_EQ(CourseSignature("https://host/v1?b=2&A=%E6 B", "Key"), "0F239B000D690FEDF403BC1337865355");
    EXPECT_EQ(CourseSignature("https://host/v1?a=1?b=2", "Key"), CourseSignature("https://host/v1", "Key"));
    EXPECT_EQ(SpellSignature("https://host/v1?a=B", 3, 1700000000, "Key"), "1B0B4B5D4B163E48353595DE9C917862");
    EXPECT_EQ(SpellSignature("https://host/v1?q=%C3&channel_id=7", 3, 5, "Key"), "A5619DAEE89395A3C907E57AADB58380");
}

TEST(EncipheredReply, IsOpenedWithinADayByTheServersClock) {
    constexpr int64_t kServerTime = 2'200'000'000;  // in 2039, when 32 bits are too few for the time
    constexpr int kDay = 86400;
    double wall = Time::Wall();
    // The device runs an hour ahead of the server, and TimeSpan holds that difference. Without it,
    // a reply made 86400 seconds ago would look 90000 seconds old and be refused.
    Time::SetWall(kServerTime + 3600);
    Preferences::SetInt(UserDefaultKey::TimeSpan, 3600);
    auto inner = [](int64_t made) { return R"({"err_code":0,"data":{"user_id":5,"response_time":)" + std::to_string(made) + "}}"; };
    auto outer = [](const std::string& data) { return R"({"err_code":0,"data":")" + data + "\"}"; };
    // The limit is inclusive in both directions: 86400 seconds pass, 86401 do not.
    struct { int shift; bool isFresh; } cases[] = {{0, true}, {-kDay, true}, {kDay, true}, {-kDay - 1, false}, {kDay + 1, false}};
    for (auto& [shift, isFresh] : cases) {
        auto reply = inner(kServerTime + shift);
        auto opened = ApplicationUtil::AESCallBackJson(outer(EncipherReply(reply)));
        EXPECT_EQ(opened.has_value(), isFresh) << shift;
        // This compares the content only of opened replies. For a refused one, value_or supplies
        // the expected text itself.
        EXPECT_EQ(opened.value_or(reply), reply);
    }

    // Emptied first, so that the check after the loop proves that replies which need no opening
    // are passed through without a log entry. inner(1) is far too old, yet it passes, because its
    // data is not enciphered.
    ForgetRecentLog();
    for (auto& plain : {std::string("连接服务器失败"), outer("success"), outer(""), inner(1), std::string(R"({"err_code":0,"data":null})"),
                        Replace(outer(EncipherReply(inner(1))), "\"err_code\":0", "\"err_code\":1001")})
        EXPECT_EQ(ApplicationUtil::AESCallBackJson(plain), plain);
    EXPECT_TRUE(RecentLog().empty());

    // The inner text has 17 bytes, which is no multiple of the 16-byte AES block. Decoding
    // succeeds and deciphering fails, so the reply comes back unchanged with one log entry.
    auto corrupted = outer(Base64(Base64("not sixteen bytes")));
    EXPECT_EQ(ApplicationUtil::AESCallBackJson(corrupted), corrupted);
    ASSERT_EQ(RecentLog().size(), 1u);
    EXPECT_TRUE(RecentLog()[0].text.starts_with("CryptographicException === "));
    Preferences::Delete(UserDefaultKey::TimeSpan);
    Time::SetWall(wall);
}

TEST(Values, AreReadFromWhateverTheyWereWrittenAs) {
    auto object = *Json::Parse(R"({"n":12,"t":" 12 ","r":12.5,"w":"x","z":null,"b":true,"one":1,"two":2,"yes":"TRUE","big":5000000000,"o":{}})");
    // The defaults 7 and true appear only for a missing key or null. A value that is there but
    // can't be read gives 0 or false, as does 5000000000, which doesn't fit an int.
    struct { const char* key; int number; const char* text; bool flag; } cases[] = {
        {"n", 12, "12", false}, {"t", 12, " 12 ", false}, {"r", 0, "12.5", false}, {"w", 0, "x", false}, {"z", 7, "", true}, {"none", 7, "", true},
        {"b", 0, "True", true}, {"one", 1, "1", true},    {"two", 2, "2", false},  {"yes", 0, "TRUE", true}, {"big", 0, "5000000000", false}};
    for (auto& c : cases) {
        EXPECT_EQ(JsonDataConverter::GetInt(object, c.key, 7), c.number) << c.key;
        EXPECT_EQ(JsonDataConverter::GetString(object, c.key), c.text) << c.key;
        EXPECT_EQ(JsonDataConverter::GetBool(object, c.key, true), c.flag) << c.key;
    }
    EXPECT_EQ(JsonDataConverter::GetInt64(object, "big"), 5000000000);
    EXPECT_EQ(JsonDataConverter::GetFloat(object, "r"), 12.5f);
    // Here an unreadable number gives the caller's default, whereas GetInt above gives 0 for 12.5.
    EXPECT_EQ(DataConverter::ToInt("12.5", 3), 3);
    EXPECT_EQ(DataConverter::ToDouble("-1,234.5e1", 3), -12345);
    // Any difference from GetBool matters to callers: 2 is true here and false there.
    EXPECT_TRUE(DataConverter::ToBool(2, false));
    EXPECT_FALSE(DataConverter::ToBool("yes", true));
    EXPECT_EQ(DataConverter::StringToMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
}

TEST(Values, DatesAreReadAndWrittenByTheirFormat) {
    for (auto& [format, text] : std::map<std::string, std::string>{{"yyyy-MM-dd HH:mm:ss", "2024-02-29 08:05:09"}, {"yyyy-M-d", "2024-2-9"},
                                                                   {"yyyy.MM.dd获得", "2024.02.09获得"}})
        EXPECT_EQ(DataConverter::TimeStampToString(DataConverter::StringToDateTime(text, format), format), text);
    // Impossible dates are refused rather than carried over: 2023 has no 29 February, and no hour
    // has a minute 61. Text after the date is refused too.
    for (auto* bad : {"", "soon", "2023-02-29 00:00:00", "2024-02-09 00:61:00", "2024-02-09 08:05:09 more"})
        EXPECT_THROW(DataConverter::StringToDateTime(bad, "yyyy-MM-dd HH:mm:ss"), BadValue) << bad;
}

}  // namespace
