/*
 * Checks how the courses' network clients build, sign and send requests, and how replies turn into
 * callbacks, records and messages for people. Most tests start a call as a task on a scene object,
 * play some frames and then compare the last request that reached the played servers, or the
 * answer the callback got. Status, answer and delay of these servers are set by the test. The two
 * Reply tests need no servers and hand texts straight to the JSON helpers. Course, clock and world
 * are shared, so the fixture's destructor resets them.
 */
#include <gtest/gtest.h>

#include "base/application_util.h"
#include "base/deployment.h"
#include "base/preference_keys.h"
#include "base/signature.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/script/script_domain.h"
#include "net/api.h"
#include "net/error_log.h"
#include "net/network_service.h"
#include "net/transport_errors.h"
#include "server.h"

namespace {

// Keeps what a call hands to its callback. The count reveals a callback that runs twice or not at
// all, while ok and text hold the latest result. The callback points back to this object, so the
// object must stay in place until the call has ended.
struct Answer {
    int calls = 0;
    bool ok = false;
    std::string text;
    ApiClient::Callback Take() {
        return [this](bool ok, const std::string& text) {
            ++calls;
            this->ok = ok;
            this->text = text;
        };
    }
};

class Client : public testing::Test {
public:
    PlayedHost host;
    PlayedServers servers;
    SceneObject* keeper = NewObject("Host");
    Answer answer;
    // Taken before the test can change the clock, so that the destructor can put it back.
    double wall = Time::Wall();

    void Play(Task<> call, double seconds = 0.1) {
        StartTask(*keeper, std::move(call));
        PlayFor(seconds);
    }
    // Members are destroyed only after this body, so the world shuts down while the host, the
    // servers and the answer still exist.
    ~Client() override {
        currentAppType = AppType::Chinese;
        Time::SetWall(wall);
        World::Shutdown();
    }
};

// Joins the header names in sorted order, each once. Names with a capital letter, such as
// User-Agent, are left out, so the comparison covers the headers written in small letters.
std::string Names(const httplib::Headers& headers) {
    std::set<std::string> names;
    for (auto& [name, value] : headers)
        if (name.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ") == name.npos) names.insert(name);
    return Join({names.begin(), names.end()}, " ");
}

TEST_F(Client, EachCourseAsksInItsOwnWay) {
    PlayedSession math(AppType::Math), knowledge(AppType::Knowledge), pinyin(AppType::Spell);
    math.id = "7";
    // The plus and equals signs show the escaping: the token travels as a%2Bb%3D.
    math.token = "a+b=";
    knowledge.token = "k";  // stored, but nobody is logged in
    pinyin.token = "p";
    currentAppType = AppType::Math;
    const std::string common = "platform=android&channel_id=", device = "&device=mobile&framework_ver=1.0.0";
    const std::string named = "app-sign channel-id client-type device ", end = "merge package-name platform ts user-id";
    // Queries are compared as whole strings, so the order of the parameters counts too. The pinyin
    // client differs most: its channel is 3 instead of 5 and comes before the platform, and it
    // signs with sign and timestamp instead of app-sign and ts.
    struct { Shared<ApiClient> client; std::string query, headers; } cases[] = {
        {Make<NetworkService>(), "?" + common + "5" + device + "&user_token=a%2Bb%3D", named + "device-id from-app " + end},
        {Make<ChineseNetworkService>(), "?" + common + "5" + device + "&oaid=id", named + "device-id encrypt from-app " + end},
        {Make<EnglishNetworkService>(), "?" + common + "5" + device, named + "device-id encrypt from-app " + end},
        {Make<KnowledgeNetworkService>(), "?" + common + "5" + device + "&oaid=id&user_token=k", named + "device-id encrypt from-app " + end},
        {Make<CenterkService>(), "?" + common + "5" + device + "&oaid=id", "app-name " + named + "device-id merge platform ts"},
        {Make<NetworkServiceSpell>(), "?abc=1&channel_id=3&platform=android" + device,
         "channel-id device-id encrypt from-app merge package-name sign timestamp user-token"},
    };
    host.channel = "Kestrin";
    host.advertisingId = "id";
    for (auto& c : cases) {
        Play(c.client->CallAPI("https://host/v1/list", answer.Take()));
        EXPECT_EQ(servers.Last().target, "/v1/list" + c.query) << c.client->ServiceName;
        EXPECT_EQ(Names(servers.Last().headers), c.headers) << c.client->ServiceName;
    }
    EXPECT_EQ(answer.calls, 6);
}

TEST_F(Client, SignsWhatTravelsWithTheCoursesKeyAndClock) {
    // The half second must be dropped, which gives ts 1700000000. The pinyin clock also subtracts
    // its server timespan of 100 and signs with 1699999900.
    Time::SetWall(1'700'000'000.5);
    ApplicationUtilSpell::SetServerTimespan(100);
    std::string url = "https://host/v1/search?word=日 月&";
    Play(Make<MathNetworkService>()->CallAPI(url, answer.Take()));
    auto math = servers.Last();
    // The space and the characters are escaped, but the ampersand at the end stays a separator,
    // and the client's own parameters follow after another one.
    EXPECT_TRUE(math.target.starts_with("/v1/search?word=%E6%97%A5%20%E6%9C%88&&platform=")) << math.target;
    // The signature is worked out from the target as it arrived, so a client that signed the
    // address before escaping it or adding parameters would fail here.
    EXPECT_EQ(math.get_header_value("app-sign"), CourseSignature(math.target, ApplicationUtil::GetChannelTags("math")));
    EXPECT_EQ(math.get_header_value("ts"), "1700000000");

    // Parameters the caller has already given keep their value and place; only channel_id and
    // device are added.
    Play(Make<NetworkServiceSpell>()->CallAPI("https://host/v1/scene?platform=x&framework_ver=9", answer.Take()));
    auto pinyin = servers.Last();
    EXPECT_EQ(pinyin.target, "/v1/scene?platform=x&framework_ver=9&channel_id=3&device=mobile");
    EXPECT_EQ(pinyin.get_header_value("sign"), SpellSignature(pinyin.target, 3, 1'699'999'900, ApplicationUtilSpell::GetChannelTags()));
    // The fixture doesn't reset this value, so the test has to.
    ApplicationUtilSpell::SetServerTimespan(0);
}

TEST_F(Client, KnowledgeLoginsCarryNoToken) {
    PlayedSession knowledge(AppType::Knowledge);
    knowledge.token = "k";
    // The second path has a query behind it, so the login must be recognised even when the address
    // doesn't end with its name.
    for (auto* path : {"user/login-by-guest", "user/login-by-other-app?mobile=1"}) {
        Play(Make<KnowledgeNetworkService>()->CallAPI(std::string("https://host/v1/") + path, answer.Take()));
        EXPECT_EQ(servers.Last().target.find("user_token"), std::string::npos);
    }
}

TEST_F(Client, OnlyOneChannelSendsTheAdvertisingIdAndOnlyOnce) {
    host.advertisingId = "id";
    struct { const char *channel, *id, *path; int count; } cases[] = {
        {"Yulo", "id", "", 0}, {"Kestrin", "id", "", 1}, {"Kestrin", "id", "?type=1&oaid=id", 1}, {"Kestrin", "00000000-0000-0000-0000-000000000000", "", 0}};
    for (auto& c : cases) {
        host.channel = c.channel;
        host.advertisingId = c.id;
        host.calls.clear();
        Play(Make<MathNetworkService>()->CallAPI(std::string("https://host/event") + c.path, answer.Take()));
        // Splitting yields one piece more than there are matches: an address that already has
        // oaid=id must give two pieces, so a count of 1.
        EXPECT_EQ(Split(servers.Last().target, "oaid=").size() - 1, size_t(c.count)) << c.channel << c.path;
        // On Kestrin the host is asked exactly once, even when the address already carries the id;
        // on the other channel it isn't asked at all.
        EXPECT_EQ(std::count(host.calls.begin(), host.calls.end(), "getStrOaid"), c.channel == std::string("Kestrin"));
    }
}

TEST_F(Client, EnglishKnowsTabletsByTheirScreenAlone) {
    // In a window of 1280 by 720, the size set before each test, a width of 0.9 gives 1152 by 720,
    // which is 1.6.
    NewObject("Camera")->Add<Camera>()->viewport = {0, 0, 0.9f, 1};  // a picture in the shape 16:10
    for (auto& [client, device] : {std::pair<Shared<ApiClient>, const char*>(Make<EnglishNetworkService>(), "mobile"), {Make<MathNetworkService>(), "pad"}}) {
        Play(client->CallAPI("https://host/", answer.Take()));
        // The two places differ for English alone: its header says mobile while its query says
        // pad, as the math client does in both.
        EXPECT_EQ(servers.Last().get_header_value("device"), device);
        EXPECT_EQ(servers.Last().get_param_value("device"), "pad");
    }
}

TEST_F(Client, ReportsFailedCallsWithWhatEachServiceAllows) {
    servers.status = 500;
    Preferences::SetText(UserDefaultKey::DoMainApi, Deployment("domain"));
    HttpForm form;
    form.Add("word", "日");
    auto post = [&](ApiClient* client) { return client->PostAPI("https://host/v1/a", form, answer.Take()); };
    // All but the last call post the same form, yet only the Chinese service reports its body, and
    // unescaped. The others report a fixed text, and CallThird gives null as its service.
    struct { Task<> call; std::string url, body, service; } cases[] = {
        {post(Make<NetworkService>().Get()), "https://host/v1/a", "get请求无body参数", "NetworkService"},
        {post(Make<ChineseNetworkService>().Get()), "https://host/v1/a?platform=android", "word=日", "ChineseNetworkService"},
        {post(Make<EnglishNetworkService>().Get()), "https://host/v1/a?platform=android", "get请求无body参数", "EnglishNetworkService"},
        {Make<CenterkService>()->CallThird("https://host/v1/a", answer.Take()), "https://host/v1/a", "get请求无body参数", "null"},
    };
    for (auto& c : cases) {
        Play(std::move(c.call));
        // The report is a request of its own that follows the failed call, so it is the last one
        // seen. If it can't be read, an empty record takes its place and the comparisons below
        // fail.
        auto record = FromJson<BmobLoggerBean>(servers.Last().body).ValueOr({});
        // Only the beginning is compared, so the short address also matches one with parameters
        // behind it.
        EXPECT_EQ(record.urlApi.substr(0, c.url.size()), c.url);
        EXPECT_EQ(record.requestBody, c.body);
        EXPECT_NE(record.requestHeater.find("serviceName=" + c.service), std::string::npos) << record.requestHeater;
    }
    Preferences::Delete(UserDefaultKey::DoMainApi);
}

TEST_F(Client, EveryCallEndsInOneCallbackWithTextsForPeople) {
    auto get = [](auto url) { return [url](Answer& a) { return Make<NetworkService>()->CallAPI(url, a.Take()); }; };
    auto upload = [](Answer& a) { return Make<NetworkService>()->PostUploadAPI("https://host/", {}, a.Take()); };
    struct Case {
        int status;
        std::function<Task<>(Answer&)> call;
        bool ok;
        std::string text;
    };
    servers.answer = "page";
    // An upload passes on the page as a success even with status 500, while a plain call turns 404
    // into a message with the code. An address that already has a channel_id ends in -1002
    // although the servers are set to 200, and the last address leads to a port where no
    // connection succeeds.
    for (auto& c : {Case{200, get("https://host/"), true, "page"}, Case{404, get("https://host/"), false, "网络连接异常，错误码：404"},
                    Case{500, upload, true, "page"},
                    Case{200, get("https://host/?channel_id=1"), false, "网络连接异常，错误码：-1002"},
                    Case{200, get("http://127.0.0.1:1/"), false, "连接服务器失败，请检查网络连接是否正常"}}) {
        servers.status = c.status;
        // Hides the fixture's answer, so the calls are counted for each case alone.
        Answer answer;
        Play(c.call(answer));
        EXPECT_EQ(answer.calls, 1) << c.text;
        EXPECT_EQ(answer.ok, c.ok) << c.text;
        EXPECT_EQ(answer.text, c.text);
    }
}

TEST_F(Client, EnglishWaitsLongest) {
    servers.delay = 25;
    Answer english, math;
    // Started without playing any frames, so both calls wait through the same 31 seconds. The
    // reply comes after 25: English must still be waiting then, while math must have given up and
    // must not call back a second time.
    StartTask(*keeper, Make<EnglishNetworkService>()->CallAPI("https://host/", english.Take()));
    Play(Make<MathNetworkService>()->CallAPI("https://host/", math.Take()), 31);
    EXPECT_TRUE(english.ok);
    EXPECT_FALSE(math.ok);
    EXPECT_EQ(math.calls, 1);
}

TEST_F(Client, ARecordingArrivesByteForByte) {
    // The length is given because the sound contains a zero byte; without it the string would end
    // after RIFF. The line break and dashes at the end resemble the start of a form boundary.
    std::string sound("RIFF\0\xff\r\n--", 10);
    // Quotes and line breaks in field names and file names would end the quoted name or begin a
    // new header line, so they travel as %22, %0D and %0A. Field values and the sound stay as they
    // are.
    Play(Make<EnglishNetworkService>()->PostUploadFile("https://store/", {{"policy", "p\"1\""}, {"key\"\r\nX: ", "k"}}, "a\"b.wav", sound, answer.Take()));
    auto got = servers.Last();
    EXPECT_EQ(got.get_file_value("policy").content, "p\"1\"");
    EXPECT_EQ(got.get_file_value("key%22%0D%0AX: ").content, "k");
    EXPECT_EQ(got.get_file_value("file").content, sound);
    EXPECT_EQ(got.get_file_value("file").filename, "a%22b.wav");
    EXPECT_EQ(got.get_file_value("file").content_type, "audio/wave");
    EXPECT_FALSE(got.has_header("app-sign"));
    // Without other fields, the file alone must still make a readable form.
    Play(Make<EnglishNetworkService>()->PostUploadFile("https://store/", {}, "a.wav", sound, answer.Take()));
    EXPECT_EQ(servers.Last().get_file_value("file").content, sound);
}

TEST_F(Client, LoginRepliesAreOpened) {
    // Wraps an enciphered reply, stamped with the given time, in a plain envelope and returns the
    // text that should come out after opening.
    auto login = [&](int64_t made) {
        auto reply = R"({"err_code":0,"data":{"user_id":5,"response_time":)" + std::to_string(made) + "}}";
        servers.answer = R"({"err_code":0,"data":")" + EncipherReply(reply) + "\"}";
        HttpForm form;
        form.Add("mobile", "13800000000");
        Play(Make<NetworkServiceSpell>()->PostAPI("https://host/v1/login", form, answer.Take(), true));
        return reply;
    };
    // The macro takes answer.text by reference and compares it after login has run, so this sees
    // the new reply and not the old text.
    EXPECT_EQ(login(ApplicationUtil::ServerTime()), answer.text);
    EXPECT_EQ(servers.Last().body, "mobile=13800000000");
    // A stamp of 1 lies far in the past, so the reply is refused although it can be deciphered.
    login(1);
    EXPECT_FALSE(answer.ok);
    EXPECT_EQ(answer.text, kStaleReply);
}

TEST_F(Client, CodeModulesAskToo) {
    servers.answer = R"({"err_code":0,"data":{"id":"5"}})";
    auto domain = Make<ScriptDomain>();
    ScriptDomain::SetCurrent(domain);
    // Makes sure that the last log line checked below comes from this script.
    ForgetRecentLog();
    // The id arrives as the text "5" and must count as a number, so adding 1 prints 6. The missing
    // field falls back to its default, true.
    auto loaded = domain->Load(R"(
        local Asker = class('Asker', Component)
        function Asker:OnStart()
            self:Start(function()
                await(NetworkService():PostAPI("https://host/v1/answer", {id = 5, word = "日"}, function(ok, text)
                    local data = JsonDataConverter.GetValue(ReadJson(text), "data")
                    print(ok, JsonDataConverter.GetInt(data, "id", 0) + 1, JsonDataConverter.GetBool(data, "none", true))
                end))
            end)
        end
        NewObject('x'):AddComponent(Asker)
    )", "module.lua");
    EXPECT_TRUE(loaded) << loaded.Error().details;
    PlayFor(0.2);
    EXPECT_EQ(servers.Last().body, "id=5&word=%E6%97%A5");
    EXPECT_EQ(RecentLog().back().text, "true\t6\ttrue");
    // The object runs code of this domain, so the world goes first and the domain after it.
    World::Shutdown();
    ScriptDomain::SetCurrent(nullptr);
}

// ---------- Typed replies

struct Word {
    int id = 0;
    std::string text;
    // Throwing on a missing id makes the whole reply unreadable, even when other records in a list
    // are fine. A missing text is no error.
    void JsonMap(const Json& json) {
        if (json["id"].IsMissing()) throw BadValue("no id");
        id = JsonDataConverter::GetInt(json, "id");
        text = JsonDataConverter::GetString(json, "text");
    }
};

// The results go through pointers, so the caller's variables must live until the task has ended.
Task<> AskForWords(std::vector<Word>* words, std::string* message) {
    ApiReply reply = co_await Api(CourseOf(AppType::Math)).Get("v1/words", {{"q", "日&月"}});
    auto list = reply.List<Word>();
    *words = list.Data;
    *message = list.ErrMsg;
}

TEST_F(Client, ATaskReadsRecords) {
    servers.answer = R"({"err_code":"0","data":[{"id":"2","text":"日"},{"id":3}]})";
    std::vector<Word> words;
    std::string message;
    Play(AskForWords(&words, &message));
    ASSERT_EQ(words.size(), 2u);
    EXPECT_EQ(words[0].id, 2);
    EXPECT_EQ(words[0].text, "日");
    // The ampersand inside the value must travel as %26, or the rest of the word would become a
    // parameter of its own.
    EXPECT_TRUE(servers.Last().target.starts_with("/v1/words?q=%E6%97%A5%26%E6%9C%88&platform=")) << servers.Last().target;
}

TEST(Reply, TellsWhyThereIsNoData) {
    const std::string unreadable = "网络连接超时，错误码：JsonException", empty = R"({"err_code":0})", none = R"({"err_code":0,"data":null})";
    // A null data gives the raw reply as the message, while a missing one counts as unreadable. A
    // missing err_code reads as -1 and so as a failure, but one that is no number reads as 0, and
    // its data is used. A missing business_code is -1 only where the reply itself reports the
    // failure.
    struct { bool ok; std::string text; int code; std::string message; int business; } cases[] = {
        {false, "没有网络", -1, "没有网络", 0},
        {true, "<html>", -1, unreadable, 0},
        {true, "[]", -1, unreadable, 0},
        {true, empty, -1, unreadable, 0},
        {true, none, -1, none, 0},
        {true, R"({"err_code":0,"data":{"text":"no id"}})", -1, unreadable, 0},
        {true, R"({"err_code":1001,"err_msg":"满了","business_code":7})", 1001, "满了", 7},
        {true, R"({"err_msg":"?"})", -1, "?", -1},
        {true, R"({"err_code":"x","data":{"id":1}})", 0, "", 0},
    };
    for (auto& c : cases) {
        auto model = JsonDataHelper::GetModel<Word>(c.ok, c.text);
        EXPECT_EQ(model.Code, c.code) << c.text;
        EXPECT_EQ(model.ErrMsg, c.message) << c.text;
        EXPECT_EQ(model.BusinsessCode, c.business) << c.text;
    }
    // For a list, null data is a success, unlike for a single record.
    EXPECT_EQ(JsonDataHelper::GetModelList<Word>(true, none).Code, 0);
    auto broken = JsonDataHelper::GetModelList<Word>(true, R"({"err_code":0,"data":[{"id":1},{}]})");
    EXPECT_EQ(broken.ErrMsg, unreadable);
    EXPECT_TRUE(broken.Data.empty());
}

TEST(Reply, ValuesAndActions) {
    // The value goes in as raw JSON, so a text has to bring its own quotes.
    auto data = [](const std::string& json) { return R"({"err_code":"0","err_msg":"m","business_code":7,"data":)" + json + "}"; };
    // Numbers and texts count as well, in capitals or not, but 2 and "yes" are false.
    for (auto* yes : {"true", "1", "\"1\"", "\"TRUE\""}) EXPECT_TRUE(JsonDataHelper::GetBoolValue(true, data(yes)).Data) << yes;
    for (auto* no : {"2", "\"yes\"", "false", "null"}) EXPECT_FALSE(JsonDataHelper::GetBoolValue(true, data(no)).Data) << no;
    EXPECT_EQ(JsonDataHelper::GetIntValue(true, data("\" 12 \"")).Data, 12);
    // Too large for 32 bits, so a narrower step on the way would show.
    EXPECT_EQ(JsonDataHelper::GetInt64Value(true, data("5000000000")).Data, 5000000000);
    EXPECT_EQ(JsonDataHelper::GetStringValue(true, data("12.5")).Data, "12.5");
    EXPECT_TRUE(JsonDataHelper::ApiAction(true, data("\"success\"")).Succeed);
    // The word must match in its small letters; a capital one is refused although err_code is 0.
    auto refused = JsonDataHelper::ApiAction(true, data("\"Success\""));
    EXPECT_FALSE(refused.Succeed);
    EXPECT_EQ(refused.ErrMsg, "m");
    EXPECT_EQ(refused.BusinsessCode, 7);
    EXPECT_EQ(JsonDataHelper::ApiAction(true, R"({"err_code":0})").BusinsessCode, -1);
}

}  // namespace
