#include "standin/standin.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "../net/server.h"
#include "base/deployment.h"
#include "base/reply_cipher.h"
#include "base/settings_file.h"
#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/run/folders.h"
#include "engine/system/device.h"
#include "net/api.h"
#include "standin/store.h"
#include "standin/tables.h"

namespace {

namespace fs = std::filesystem;

// The program and its servers in a living room, with a family that logs in.
class Servers : public testing::Test {
public:
    PlayedHost host;
    PlayedSession session{AppType::Chinese};
    SceneObject* keeper = NewObject("Host");
    std::string before = Folders::Persistent(), folder = before + "/servers";
    double wall = Time::Wall();
    const Course& chinese = CourseOf(AppType::Chinese);

    Servers() {
        fs::remove_all(folder);
        Folders::SetPersistent(folder);
        LoadAppConstants();
        Standin::Start();
    }
    ~Servers() override {
        Standin::Stop();
        Folders::SetPersistent(before);
        ReloadDeployment();
        Time::SetWall(wall);
        World::Shutdown();
    }

    using Fields = std::vector<std::pair<std::string, std::string>>;
    static HttpForm Form(const Fields& fields) {
        HttpForm form;
        for (auto& [name, value] : fields) form.Add(name, value);
        return form;
    }
    // The deciphered answer of a course's server to its own client.
    Json Ask(const Course& course, const std::string& path, const Fields& fields = {}) {
        auto text = std::make_shared<std::string>("no answer");
        auto take = [text](bool, const std::string& reply) { *text = OpenReply(reply).value_or("too old"); };
        auto client = Make<ApiClient>(ApiProfileOf(course));
        auto url = course.ApiHost() + path;
        StartTask(*keeper, fields.empty() ? client->CallAPI(url, take) : client->PostAPI(url, Form(fields), take));
        PlayFor(0.1);
        auto reply = Json::Parse(*text);
        if (!reply) ADD_FAILURE() << path << ": " << *text;
        return reply.ValueOr({});
    }
    Json Ask(const std::string& path, const Fields& fields = {}) { return Ask(chinese, path, fields); }
    static int Code(const Json& reply) { return reply["err_code"].To<int>(); }

    void LogIn(const std::string& mobile) {
        Ask("v1/user/send-captcha?mobile=" + mobile + "&scene=user_signup");
        auto data = Ask("v1/user/login-by-mobile", {{"mobile", mobile}, {"captcha", Standin::LastCode()}})["data"];
        session.id = std::to_string(data["user_id"].To<int>());
        session.token = data["user_token"].To<std::string>();
    }
    std::string MyId() const { return "user_id=" + session.id; }
};

TEST_F(Servers, AFamilyFindsItsProgressAgainAfterTheProgramWasKilled) {
    LogIn("13800000000");
    Ask("v1/progress/progress-new", {{"user_id", session.id}, {"scene_id", "3"}, {"game", "1"}, {"star", "3"}});
    Ask("v1/progress/progress-new", {{"user_id", session.id}, {"scene_id", "3"}, {"star", "2"}});
    // The copy has what is on the disk while the first connection is still open.
    fs::create_directories(folder + "/copy");
    for (auto* name : {"standin.db", "standin.db-wal"}) fs::copy_file(folder + "/" + name, folder + "/copy/" + name);
    standin::Store rescued(folder + "/copy/standin.db");
    EXPECT_NE(rescued.Kept(std::stoll(session.id), "chinese/levels", "3").find("\"star\":3"), std::string::npos);

    Standin::Stop();
    standin::Store(folder + "/standin.db").Keep(std::stoll(session.id), "chinese/levels", "4", "{\"scene_id\":4, spoiled");
    Standin::Start();
    auto progress = Ask("v1/progress/user-progress-new?" + MyId());
    EXPECT_EQ(progress["user_id"].To<int>(), std::stoi(session.id));
    ASSERT_EQ(progress["data"].Count(), 1u);
    EXPECT_EQ(progress["data"][0]["scene_id"].To<int>(), 3);
    EXPECT_EQ(progress["data"][0]["star"].To<int>(), 3);
    EXPECT_EQ(Ask("v1/user/verify-token", {{"user_id", session.id}, {"token", session.token}})["data"]["mobile"].To<std::string>(), "13800000000");
}

TEST_F(Servers, ANewDayBeginsAtMidnightWhereTheFamilyLives) {
    const std::map<const char*, const char*> families{
        {"CST-8", "13800000000"}, {"EST5", "13900000000"}, {"EST5EDT,M3.2.0,M11.1.0", "13700000000"}};
    for (auto& [zone, mobile] : families) {
        setenv("TZ", zone, 1);
        tzset();
        Time::SetWall(20'156 * 86'400.0);  // the day on which clocks go forward in the last zone, at two
        double midnight = Time::Wall() - Time::ZoneOffset();
        Time::SetWall(midnight - 600);
        LogIn(mobile);
        Ask("v1/progress/progress-new", {{"user_id", session.id}, {"scene_id", "3"}, {"game", "1"}});
        for (int learned : {1, 0}) {
            EXPECT_EQ(Ask("v1/progress/word-new-progress?" + MyId())["data"]["learn_today"].To<int>(), learned) << zone;
            Time::SetWall(midnight + 3 * 3600);
        }
    }
    unsetenv("TZ");
    tzset();
}

TEST_F(Servers, AGuestGoesOnWhenTheFamilyTakesItsFolderToANewComputer) {
    auto enter = [this] { return Ask("v1/user/login-by-guest", {{"device_id", Device::Get().id}})["data"]["user_id"].To<int>(); };
    int guest = enter();
    ASSERT_GT(guest, 0);
    Standin::Stop();
    auto before = std::exchange(Device::Get().id, "a new computer");
    Standin::Start();
    EXPECT_EQ(enter(), guest);
    standin::Store store(folder + "/standin.db");
    store.Run("CREATE TEMP TRIGGER full BEFORE UPDATE ON accounts BEGIN SELECT RAISE(ABORT, 'database or disk is full'); END");
    EXPECT_NO_THROW(store.MoveGuestTo(Device::Get().id)) << "most days bring nothing new";
    Device::Get().id = before;
}

TEST_F(Servers, CoinsThatComeAtTheSameMomentAllArrive) {
    LogIn("13800000000");
    auto client = Make<ApiClient>(ApiProfileOf(chinese));
    for (int i = 0; i < 60; ++i)
        StartTask(*keeper, client->PostAPI(chinese.ApiHost() + "v1/credit/batch",
                                           Form({{"user_id", session.id}, {"data", R"([{"num":1}])"}}), [](auto...) {}));
    PlayFor(0.1);
    EXPECT_EQ(Ask("v1/user/profile?" + MyId())["data"]["credit"].To<int>(), 60);
}

TEST_F(Servers, EveryPageThatSettingsNameIsThere) {
    std::set<std::string> pages;
    for (auto& [name, value] : ReadSettings("deployment.conf")) pages.insert(value);
    for (auto* course : {"chinese", "pinyin", "english", "math", "knowledge", "centre"}) {
        auto settings = standin::ReadRecord(std::string("settings/") + course);
        for (auto& value : settings)
            if (value.is_string()) pages.insert(value.get<std::string>());
    }
    for (auto& app : standin::ReadTable("apps")) pages.insert(app["android_download_url"].get<std::string>());
    int asked = 0;
    for (auto& page : pages) {
        bool isPage = page.starts_with("https://www.") || page.ends_with(".json");
        if (!isPage || page.ends_with('/')) continue;  // a folder of pages, not a page
        for (auto& address : {page, Network::ForBrowser(page)}) {
            auto request = Make<HttpRequest>(address);
            request->Send();
            PlayFor(0.1);
            EXPECT_EQ(request->Status(), 200) << address;
        }
        ++asked;
    }
    EXPECT_GT(asked, 5);
    EXPECT_TRUE(Network::ForBrowser("https://www.mokala.example/h5/a#b").starts_with("http://127.0.0.1:"));
    EXPECT_EQ(Network::ForBrowser("https://others.example/"), "https://others.example/");
}

// Another user of the computer may know the port, the keys and a phone number.
TEST_F(Servers, AnswerThisProgramOnly) {
    LogIn("13800000000");
    auto url = chinese.ApiHost() + "v1/user/login-by-other-app";
    HttpFields headers;
    auto own = Network::Route(url, headers);
    auto port = own.substr(0, own.find('/', 8));
    ASSERT_NE(own, port + "/v1/user/login-by-other-app");
    Network::MapHost("chinese.mokala.example", port);
    for (std::string path : {"v1/user/login-by-other-app", "admin-api/v1/server/upload", "v1/server/setting"}) {
        std::string answer = "none";
        bool isAnswered = true;
        auto whenAnswered = [&](bool ok, auto& text) {
            isAnswered = ok;
            answer = text;
        };
        StartTask(*keeper, Make<ApiClient>(ApiProfileOf(chinese))->PostAPI(chinese.ApiHost() + path, Form({{"mobile", "13800000000"}}), whenAnswered));
        PlayFor(0.1);
        EXPECT_FALSE(isAnswered) << answer;
    }
    Network::MapHost("chinese.mokala.example", "");
    EXPECT_EQ(Code(Ask("v1/server/setting")), 0);
}

TEST_F(Servers, AFamilyMayNameItsOwn) {
    auto leadsInside = [](const std::string& url) {
        HttpFields headers;
        return Network::Route(url, headers) != url;
    };
    EXPECT_TRUE(leadsInside("https://others.example/"));  // no request leaves the machine
    std::ofstream(folder + "/deployment.conf") << "host.english = https://english.family.example/\n";
    ReloadDeployment();
    Standin::Stop();
    Standin::Start();
    for (auto* url : {"https://english.family.example/v1/user/profile", "https://packs.family.example/1.zip"}) EXPECT_FALSE(leadsInside(url)) << url;
    EXPECT_TRUE(leadsInside(chinese.ApiHost() + "v1/user/profile"));
    EXPECT_EQ(Code(Ask("v1/server/setting")), 0);
}

TEST_F(Servers, PortraitsToChooseFromArePictures) {
    auto list = Ask("v1/user/avatar-list")["data"];
    ASSERT_GE(list.Count(), 12u);
    for (size_t i = 0; i < list.Count(); ++i) {
        auto portrait = Make<HttpRequest>(list[i]["image"].To<std::string>());
        portrait->Send();
        PlayFor(0.1);
        EXPECT_TRUE(Texture::Decode(portrait->Text())) << portrait->url;
    }
}

TEST_F(Servers, APortraitThatWasSentCanBeSeen) {
    LogIn("13800000000");
    HttpForm form;
    form.Add("user_id", session.id);
    auto picture = Make<Texture>(2, 2)->EncodePng();
    form.AddFile("data", "me.png", picture, "image/png");
    StartTask(*keeper, Make<ApiClient>(ApiProfileOf(chinese))->PostAPI(chinese.ApiHost() + "v1/user/update-avatar", form, [](auto...) {}));
    PlayFor(0.1);
    auto portrait = Make<HttpRequest>(Ask("v1/user/profile?" + MyId())["data"]["avatar"].To<std::string>());
    portrait->Send();
    PlayFor(0.1);
    EXPECT_EQ(portrait->Text(), picture);
}

TEST_F(Servers, WrongRequestsGetAnExplanation) {
    LogIn("13800000000");
    struct Case {
        std::string path;
        Fields fields;
        std::string message;
    };
    for (auto& [path, fields, message] : std::vector<Case>{
             {"v1/user/send-captcha?mobile=123&scene=user_signup", {}, "手机号码格式不正确"},
             {"v1/user/login-by-mobile", {{"mobile", "13800000000"}, {"captcha", "0000"}}, "验证码不正确或已过期，请检查后再试"},
             {"v1/user/login-by-mobile", {{"mobile", "13800000000"}}, "缺少参数：captcha"},
             {"v1/user/verify-token", {{"user_id", session.id}, {"token", "x"}}, "登录已过期，请重新登录"},
             {"v1/progress/user-progress-new?user_id=1", {}, "登录已过期，请重新登录"},
             {"v1/progress/batch-progress", {{"user_id", session.id}, {"data", "[1"}}, "参数格式错误：data"}}) {
        auto reply = Ask(path, fields);
        EXPECT_NE(Code(reply), 0) << path;
        EXPECT_EQ(reply["err_msg"].To<std::string>(), message) << path;
    }
    auto unsigned_ = Make<HttpRequest>(chinese.ApiHost() + "v1/scene-new/list");
    unsigned_->Send();
    PlayFor(0.1);
    EXPECT_NE(unsigned_->Text().find("签名错误"), std::string::npos);
}

TEST_F(Servers, EveryCourseAndTheCentreAreKnownByTheirSignatures) {
    for (auto type : {AppType::Chinese, AppType::English, AppType::Math, AppType::Knowledge, AppType::Spell}) {
        auto& course = CourseOf(type);
        EXPECT_EQ(Code(Ask(course, type == AppType::Spell ? "v1/service/setting" : "v1/server/setting")), 0) << course.name;
        auto guest = Ask(course, "v1/user/login-by-guest?version=1.0", {{"device_id", "tablet"}, {"name", "小 明&"}});
        EXPECT_GT(guest["data"]["user_id"].To<int>(), 100000) << course.name;
    }
    auto centre = std::make_shared<int>(-1);
    auto take = [centre](bool ok, const std::string& text) { *centre = ok ? Code(Json::Parse(text).ValueOr({})) : -2; };
    StartTask(*keeper, Make<ApiClient>(kCentreApi)->CallAPI(AppConst::CommonHost + "/v1/first-bootstrap/add?user_id=7&app=shizi", take));
    PlayFor(0.1);
    EXPECT_EQ(*centre, 0);
}

TEST_F(Servers, AGuestKeepsItsAccountWhenAPhoneIsBound) {
    auto guest = Ask("v1/user/login-by-guest?version=1.0", {{"device_id", "tablet"}})["data"];
    session.id = std::to_string(guest["user_id"].To<int>());
    session.token = guest["user_token"].To<std::string>();
    auto bind = [&](const std::string& mobile) {
        Ask("v1/user/send-captcha?mobile=" + mobile + "&scene=user_bind");
        return Ask("v1/user/bind-mobile?mobile=" + mobile + "&captcha=" + Standin::LastCode() + "&" + MyId());
    };
    EXPECT_EQ(Code(bind("13900000000")), 0);
    EXPECT_EQ(Ask("v1/user/login-by-other-app", {{"mobile", "13900000000"}})["data"]["user_id"].To<int>(), guest["user_id"].To<int>());
    Ask("v1/user/login-by-other-app", {{"mobile", "13700000000"}});  // another family
    EXPECT_EQ(bind("13700000000")["business_code"].To<int>(), 540);
}

TEST_F(Servers, AChatAccountStaysWithTheFamilyThatBindsIt) {
    auto logIn = [&] { return Ask("v1/user/login-by-sns", {{"openid", "qq-1"}, {"sns_type", "qq"}})["data"]; };
    // A new number joins the account that exists. A number that already has an account also gets what was learned and earned.
    for (std::string mobile : {"13900000001", "13900000002"}) {
        SCOPED_TRACE(mobile);
        Standin::Stop();
        fs::remove_all(folder);
        fs::create_directories(folder);
        Standin::Start();
        bool isNew = mobile == "13900000001";
        int number = isNew ? 0 : Ask("v1/user/login-by-other-app", {{"mobile", mobile}})["data"]["user_id"].To<int>();
        auto first = logIn();
        EXPECT_FALSE(first["guest"].To<bool>());
        EXPECT_EQ(logIn()["user_id"].To<int>(), first["user_id"].To<int>());
        session.id = std::to_string(first["user_id"].To<int>());
        session.token = first["user_token"].To<std::string>();
        Ask("v1/progress/progress-new", {{"user_id", session.id}, {"scene_id", "3"}, {"game", "1"}});
        Ask("v1/credit/batch", {{"user_id", session.id}, {"data", R"([{"num":7}])"}});

        Ask("v1/user/send-captcha?mobile=" + mobile + "&scene=user_signup");
        auto family = Ask("v1/user/login-by-mobile", {{"mobile", mobile}, {"captcha", Standin::LastCode()}, {"openid", "qq-1"}})["data"];
        EXPECT_EQ(family["user_id"].To<int>(), isNew ? first["user_id"].To<int>() : number);
        EXPECT_EQ(logIn()["user_id"].To<int>(), family["user_id"].To<int>());
        EXPECT_EQ(family["credit"].To<int>(), 7);
        session.id = std::to_string(family["user_id"].To<int>());
        session.token = family["user_token"].To<std::string>();
        auto progress = Ask("v1/progress/user-progress-new?" + MyId());
        ASSERT_EQ(progress["data"].Count(), 1u);
        EXPECT_EQ(progress["data"][0]["user_id"].To<int>(), family["user_id"].To<int>());
    }
}

TEST_F(Servers, ParentsFindTheirPages) {
    for (auto& url : {std::string("https://centre.mokala.example/h5/service"), std::string("https://www.mokala.example/h5/shizi/xieyi.htm"),
                      Deployment("page.collected"), Deployment("page.sdks")}) {
        auto request = Make<HttpRequest>(url);
        request->Send();
        PlayFor(0.1);
        EXPECT_NE(request->Text().find("<h1>"), std::string::npos) << url;
    }
}

TEST_F(Servers, MisbehaveAsTold) {
    struct Case {
        std::string fault;
        int status;
        bool arrives;
    };
    for (auto& [fault, status, arrives] : std::vector<Case>{
             {"error", 500, true}, {"refuse", 0, false}, {"cut 20", 200, false}, {"garbage", 200, true}, {"delay 5", 0, false}}) {
        Standin::Misbehave("v1/scene-new/category", fault);
        auto request = Make<HttpRequest>(chinese.ApiHost() + "v1/scene-new/category");
        request->timeout = 3;
        request->Send();
        PlayFor(4);
        EXPECT_EQ(request->Status(), status) << fault;
        EXPECT_EQ(!request->IsNetworkError(), arrives) << fault << request->Error();
    }
    EXPECT_THROW(Standin::Misbehave("*", "sing"), std::invalid_argument);
    Standin::BehaveWell();
    PlayFor(2);  // long enough for the delayed answer to arrive too late
    EXPECT_EQ(Ask("v1/scene-new/category")["data"].Count(), 12u);
}

TEST_F(Servers, AnswerSlowlyWhateverNumberAsks) {
    Standin::Misbehave("*", "delay 2");
    std::vector<Shared<HttpRequest>> requests(8);  // more than can be sent at once
    for (auto& request : requests) {
        request = Make<HttpRequest>(chinese.ApiHost() + "v1/scene-new/category");
        request->Send();
    }
    PlayFor(5);
    for (auto& request : requests) EXPECT_EQ(request->Status(), 200) << request->Error();
    Standin::BehaveWell();
}

TEST_F(Servers, APackGoesOnFromAnyByte) {
    auto shelf = folder + "/packs/literacy/levels/7-game";
    fs::create_directories(shelf);
    std::string content(3'000'000, 0);
    for (size_t i = 0; i < content.size(); ++i) content[i] = char(i * 7919 >> 8);
    std::ofstream(shelf + "/abc.zip") << content;
    std::ofstream(shelf + "/about.tsv") << "res_id\t71\nscene_id\t7\ntype\tgame\nver\t1.0\n";
    std::ofstream(folder + "/deployment.conf") << "packs = " << folder << "/packs\n";
    ReloadDeployment();

    auto pack = Ask("v1/res-new/package")["data"][0];
    EXPECT_EQ(pack["size_byte"].To<int>(), 3'000'000);
    auto levels = Ask("v1/scene-new/list")["data"];
    for (auto [id, status] : {std::pair{5, ""}, {7, ""}, {8, "test"}})  // built in, in the store, not there yet
        EXPECT_EQ(levels[size_t(id - 1)]["scene_status"].To<std::string>(), status) << id;
    auto fetch = [&](const std::string& range) {
        auto request = Make<HttpRequest>(pack["file"].To<std::string>());
        if (!range.empty()) request->SetHeader("Range", "bytes=" + range);
        request->Send();
        PlayFor(0.1);
        return request;
    };
    EXPECT_TRUE(fetch("")->Text() == content);
    for (size_t from : {1, 65536, 2'999'999}) {
        auto rest = fetch(std::to_string(from) + "-");
        EXPECT_EQ(rest->Status(), 206);
        EXPECT_TRUE(rest->Text() == content.substr(from)) << from;
    }
    EXPECT_EQ(fetch("3000000-")->Status(), 416);
    Standin::Misbehave("*", "ignore range");
    EXPECT_EQ(fetch("5-")->Text().size(), content.size());
    Standin::Misbehave("*", "cut 1000000");
    EXPECT_EQ(fetch("")->BytesReceived(), 1'000'000);
}

TEST_F(Servers, AChangedPackIsANewerVersion) {
    auto shelf = folder + "/packs/literacy/levels/7-game";
    fs::create_directories(shelf);
    std::ofstream(folder + "/deployment.conf") << "packs = " << folder << "/packs\n";
    ReloadDeployment();
    std::ofstream(shelf + "/about.tsv") << "res_id\t71\nscene_id\t7\ntype\tgame\nver\t1.0\n";
    auto version = [&](const std::string& file, int minute) {
        std::ofstream(shelf + "/" + file) << file;
        fs::last_write_time(shelf + "/" + file, fs::file_time_type::clock::now() + std::chrono::minutes(minute));
        return std::stod(Ask("v1/res-new/package")["data"][0]["ver"].To<std::string>());
    };
    double first = version("abc.zip", 0);
    fs::remove(shelf + "/abc.zip");
    EXPECT_GT(version("def.zip", 5), first) << "families who have the old one fetch it";
}

// Families keep a picture for as long as its address stays the same.
TEST_F(Servers, APinyinLevelWithOtherLettersHasAnotherPicture) {
    auto table = folder + "/levels.tsv";
    auto pictureOf = [&](const std::string& letters) {
        Standin::Stop();
        std::ofstream(table) << "scene_id\titems\n15\t" << letters << "\n";
        standin::UseTable("pinyin/levels", table);
        Standin::Start();
        return Ask(CourseOf(AppType::Spell), "v1/scene")["data"][0]["pinyin_image"].To<std::string>();
    };
    auto before = pictureOf("ao ou iu");
    EXPECT_EQ(pictureOf("ao ou iu"), before);
    EXPECT_NE(pictureOf("ao ou ie"), before);
    standin::UseTable("pinyin/levels", "");
}

// Otherwise a data folder copied from a computer with newer packs would look for those packs for ever.
TEST_F(Servers, AListWithAnOlderTimeCountsAsChangedToo) {
    auto shelf = folder + "/packs/literacy/levels/7-game";
    fs::create_directories(shelf);
    std::ofstream(folder + "/deployment.conf") << "packs = " << folder << "/packs\n";
    ReloadDeployment();
    auto changed = [&] { return Ask("v1/server/last-updated-at")["data"]["res_package_new"].To<int64_t>(); };
    int64_t before = 0;
    for (int hour : {5, 0, 9}) {
        fs::last_write_time(shelf, fs::file_time_type::clock::now() + std::chrono::hours(hour));
        auto now = changed();
        EXPECT_GT(now, before) << hour;
        EXPECT_EQ(changed(), now) << "asked for again and again";
        before = now;
    }
}

TEST(Content, ATableThatWindowsHasSavedReadsAsBefore) {
    auto read = [file = testing::TempDir() + "saved.tsv"](const std::string& text) {
        std::ofstream(file) << text;
        return standin::ReadTableFile(file);
    };
    EXPECT_EQ(read("\xEF\xBB\xBF# Fruit\r\nid\tname\r\n1\t苹果\r\n"), read("# Fruit\nid\tname\n1\t苹果\n"));
}

TEST(Content, EveryStudyLevelTeachesACharacterThatCanBeWrittenAndRead) {
    std::set<std::string> written, read;
    for (auto& row : standin::ReadTable("strokes/strokes")) {
        auto count = [&](const char* column) { return Split(row[column].get<std::string>(), "|").size(); };
        if (count("outlines") == count("middles")) written.insert(row["word"]);
    }
    for (auto& row : standin::ReadTable("dictionary/characters"))
        if (row["pinyin"] != "") read.insert(row["word"]);
    std::map<int, std::string> words;
    for (auto& row : standin::ReadTable("literacy/characters")) words[row["word_id"]] = row["word"];
    int next = 1;
    for (auto& level : standin::ReadTable("literacy/levels")) {
        EXPECT_EQ(level["scene_id"], next);
        bool isTest = next++ % 6 == 0;
        EXPECT_EQ(level["type"] == "test", isTest);
        if (isTest) continue;
        auto word = words[level["word_id"]];
        EXPECT_TRUE(written.contains(word) && read.contains(word)) << word;
    }
    EXPECT_EQ(next, 1440);
}

}  // namespace
