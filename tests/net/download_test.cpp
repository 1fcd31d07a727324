/*
 * Checks downloads, the request queue, the diagnostic displays and the reply helpers against a
 * server on this machine. A test first sets the answer or status the server gives, then starts
 * requests, and lets time pass with PlayFor before it looks at what arrived. The fixture collects
 * announced paths in one list, so a test can tell a finished download from a silent failure. The
 * last two tests need neither server nor frames and call the converters directly.
 */
#include <gtest/gtest.h>

#include "engine/io/files.h"
#include "engine/io/preferences.h"
#include "engine/run/folders.h"
#include "engine/system/debug_label.h"
#include "net/api_reply.h"
#include "net/diagnostics.h"
#include "net/json_helper.h"
#include "net/request_queue.h"
#include "net/string_encrypt_util.h"
#include "net/upload_tokens.h"
#include "net/web_download.h"
#include "server.h"

namespace {

class Download : public testing::Test {
public:
    // Declared before the host, so the server already answers when the first component is made.
    PlayedServers servers;
    Component* host = NewObject("Screen")->Add<InfoLogger>();
    std::string folder = Folders::Persistent() + "/covers/";
    std::vector<std::string> told;

    Download() {
        (void)DeleteTree(folder);
        (void)MakeFolders(folder);
    }
    // The body runs before the members are destroyed, so the world is shut down while the server
    // and the list that the callbacks write to still exist.
    ~Download() override { World::Shutdown(); }
    int Get(const std::string& name) {
        return WebDownloadUtil::DownLoadFile(*host, "https://host/" + name, folder + name, [this](auto& path) { told.push_back(path); });
    }
};

TEST_F(Download, AnnouncesOneFileAFrame) {
    servers.answer = "cover";
    int first = Get("a.png"), second = Get("b.png");
    // Numbers are handed out one after the other, also while the earlier download is still
    // running.
    EXPECT_EQ(second, first + 1);
    EXPECT_TRUE(WebDownloadUtil::GetRequest(first));
    size_t most = 0;
    for (int i = 0; i < 10; ++i) {
        auto before = told.size();
        PlayFor(kStepSeconds);
        // Keeps the largest number of announcements seen in one step. Two files that finish
        // together must still give 1 here and 2 in the total.
        most = std::max(most, told.size() - before);
    }
    EXPECT_EQ(told.size(), 2u);
    EXPECT_EQ(most, 1u);
    EXPECT_EQ(ReadFile(folder + "a.png").ValueOr(""), "cover");
    // A finished download gives up its number, so looking it up finds nothing.
    EXPECT_FALSE(WebDownloadUtil::GetRequest(first));
}

TEST_F(Download, RetriesAfterItsScreenHasClosedAndGivesUpInTheEnd) {
    servers.status = 404;
    int id = Get("a.png");
    PlayFor(0.5);
    // The component that asked for the file goes away between two tries. The retries must not
    // depend on it.
    Destroy(host->object);
    PlayFor(1);
    EXPECT_EQ(servers.asked.size(), 2u);
    PlayFor(60);
    // The first try and five more make six. The minute of play is there to show that the number
    // stops growing.
    EXPECT_EQ(servers.asked.size(), 6u);
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(WebDownloadUtil::GetRequest(id));
}

TEST_F(Download, AlertsPeopleWhoWaitForItWhenItFails) {
    PlayedHost phone;
    servers.status = 404;
    // The callback is for success alone, so being called at all fails the test.
    WebDownloadClass::DownLoadTexture("https://host/cover.png", [](auto) { FAIL(); });
    PlayFor(0.2);
    auto* alert = Find("NetworkAlert");
    ASSERT_TRUE(alert);
    // Three requests go out within 0.2 seconds before the alert shows, unlike the slower retries
    // of DownLoadFile.
    EXPECT_EQ(std::ranges::count(servers.asked, "/cover.png", &httplib::Request::path), 3);
    World::Shutdown();  // while the phone still exists
}

TEST_F(Download, AFileThatCannotBeWrittenIsNoSuccess) {
    Get("no/such/folder.png");
    PlayFor(1);
    // The server did answer, so asking again would not help: one request is made and no path is
    // announced.
    EXPECT_EQ(servers.asked.size(), 1u);
    EXPECT_TRUE(told.empty());
}

TEST_F(Download, AQueueEndsWhenAllHaveSucceeded) {
    auto* queue = host->object->Add<CGNetRequestQueue>();
    int done = 0, answers = 0;
    queue->all_done = [&] { ++done; };
    servers.status = 500;
    for (int i = 0; i < 3; ++i) queue->AddUriTask({Make<HttpRequest>("https://host/"), [&](auto&) { ++answers; }});
    PlayFor(0.2);
    // Status 500 keeps the tasks in the queue without calling them back. Once the status is 200,
    // all three are answered, and all_done runs once for the queue, not once per task.
    EXPECT_EQ(answers, 0);
    servers.status = 200;
    PlayFor(0.5);
    EXPECT_EQ(answers, 3);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(queue->CurrentMaxQueue, 0);
}

TEST_F(Download, DiagnosticsSayWhoAndHowFar) {
    auto* info = host->Get<InfoLogger>();
    info->view = NewObject("Text")->Add<Text>();
    Preferences::SetInt("user_id", 42);
    InfoLogger::AddLog([] { return std::string(" more"); });
    info->OnFrame();
    // The number is padded to five digits, so 42 reads 00042, and the text of the added log
    // function follows it.
    EXPECT_TRUE(info->view->text.ends_with("用户id: 00042 more")) << info->view->text;
    InfoLogger::Clean();
    Preferences::Delete("user_id");

    auto* ping = host->object->Add<PingDialog>();
    // The values sit on the borders: 79 is still green, 80 is already yellow and 200 is already
    // red.
    struct { float delay; Color color; } cases[] = {{79, {0, 1, 0}}, {80, {1, 0.92f, 0.016f}}, {200, {1, 0, 0}}};
    for (auto& c : cases) {
        ping->delayTime = c.delay;
        ping->OnFrame();
        EXPECT_EQ(ping->Get<DebugLabel>()->color, c.color) << c.delay;
    }
    // A negative value can't come from a measurement, so a value of 0 or more afterwards proves
    // that one took place.
    ping->delayTime = -1;
    PlayFor(0.2);
    EXPECT_GE(ping->delayTime, 0) << "it was measured";
}

TEST(UploadTokens, KeepTheOrderOfTheirFields) {
    auto reply = [](const std::string& fields) { return R"({"err_code":0,"data":{"buffer":"b","policy":[{)" + fields + "}]}}"; };
    auto token = JsonDataHelper::GetModel<UploadAudioTokenInfo>(true, reply(R"("authorization":1,"policy":"p","more":2)")).Data;
    ASSERT_EQ(token.tokens.size(), 1u);
    // The policy comes first although the reply names authorization first. The number 1 becomes
    // text, and the unknown field "more" is dropped.
    EXPECT_EQ(token.tokens[0], (HttpFields{{"policy", "p"}, {"authorization", "1"}}));
    EXPECT_EQ(token.buffer, "b");
    // The same helper gives code -1 here, because this reply has a policy but no authorization.
    EXPECT_EQ(JsonDataHelper::GetModel<EnglishUploadAudioTokenInfo>(true, reply(R"("policy":"p")")).Code, -1);
}

TEST(Texts, AreConvertedForOlderServices) {
    EXPECT_EQ(StringEncryptUtil::StringToUnicode("日a"), "\\u65E5\\u0061");
    // The emoji lies beyond U+FFFF and needs two such escapes, which must be joined again on the
    // way back.
    for (auto* text : {"日a", "😀"}) EXPECT_EQ(StringEncryptUtil::UnicodeToString(StringEncryptUtil::StringToUnicode(text)), text);
    // An escape with three digits instead of four yields no text at all.
    EXPECT_EQ(StringEncryptUtil::UnicodeToString("\\u65E"), "");
    // GB2312 has no emoji, so a question mark takes its place.
    EXPECT_EQ(StringEncryptUtil::GB2312ToUTF8("日😀"), "日?");
    EXPECT_TRUE(JsonHelper::getArrayForWrapper<int>("[1,2]"));
    EXPECT_FALSE(JsonHelper::getArrayForWrapper<int>(R"({"a":1})"));
}

}  // namespace
