/*
 * Checks when a list that came from the server is taken from the Config folder again and when it
 * is fetched anew. The fixture answers host calls itself, starts Standin as the server and
 * requests the cache times before a test refreshes its one list, Tabs. Restart and a server told
 * to fail tell the two sources apart: a refresh that succeeds while the server fails can only have
 * used what was kept.
 */
#include "base/native_host.h"
#include "content/level_catalogues.h"
#include "content/list_service.h"
#include "fresh_device.h"
#include "standin/standin.h"

// The reply calls the number category_id, but the stored file uses the names given to SC_RECORD,
// so renaming a field here also changes the file.
struct VideoTab : ListItemInfo {
    std::string Name;
    void JsonMap(const Json& reply) override {
        LevelId = JsonDataConverter::GetInt(reply, "category_id");
        Name = JsonDataConverter::GetString(reply, "name");
    }
};
SC_RECORD(VideoTab, LevelId, Name)

namespace {

struct Tabs : ListService<VideoTab>, Service<Tabs> {
    Tabs() : ListService(AppType::Chinese, "VideoCategory") {}
};

struct StoredLists : FreshDevice, NativeHost {
    Value Call(HostTarget, std::string_view, const std::vector<std::string>&) override { return "VomChinese"; }

    void SetUp() override {
        FreshDevice::SetUp();
        NativeHost::Install(this);
        Standin::Start();
        LoadAppConstants();
        Run(CacheTimeService::Of(AppType::Chinese).RequestCacheTime());
    }
    void TearDown() override {
        Standin::Stop();
        NativeHost::Install(nullptr);
        FreshDevice::TearDown();
    }
    // Gives back nothing when the task hasn't ended after 0.2 seconds of play. The task and the
    // pointer are parameters of the lambda because a coroutine keeps its parameters in its own
    // frame, while captures would die with the temporary lambda.
    template <class T> std::optional<T> Run(Task<T> task) {
        std::optional<T> result;
        auto owner = Make<Waiter>();
        StartTask(*owner, [](Task<T> task, std::optional<T>* result) -> Task<> {
            *result = co_await std::move(task);
        }(std::move(task), &result));
        PlayFor(0.2);
        return result;
    }
    bool Refresh() {
        auto result = Run(Tabs::getInstance().Refresh(Stamp::VideoCategory, "v1/video/category"));
        return result && *result;
    }
    struct Waiter : Object {};
};

TEST_F(StoredLists, AreAskedForOnlyWhenTheServerHasNewerOnes) {
    Standin::Misbehave("v1/video/category", "error");
    EXPECT_FALSE(Refresh());
    Standin::BehaveWell();
    EXPECT_TRUE(Refresh());
    EXPECT_EQ(Tabs::getInstance().GetInfo(1)->Name, "动画");
    Standin::Misbehave("v1/video/category", "error");
    // The stored list is still current, so the failing address doesn't matter.
    EXPECT_TRUE(Refresh());
    Restart();
    EXPECT_TRUE(Tabs::getInstance().SaveConfig()) << "the first call after a start keeps what is stored";
    Restart();
    EXPECT_TRUE(Refresh());
    EXPECT_EQ(Tabs::getInstance().GetInfo(1)->Name, "动画");
    Tabs::getInstance().DeleteConfig();
    Restart();
    EXPECT_FALSE(Refresh());
}

TEST_F(StoredLists, WithoutASingleGoodNumberAreFetchedAnew) {
    ASSERT_TRUE(Refresh());
    auto count = Tabs::getInstance().GetList().size();
    // Both rows carry the lowest 32-bit integer, so the file parses well and yet has no usable
    // LevelId.
    ASSERT_TRUE(WriteFile(folder + "/Config/VideoCategoryList.txt", R"([{"LevelId":-2147483648,"Name":"a"},{"LevelId":-2147483648,"Name":"b"}])"));
    Restart();
    ASSERT_TRUE(Refresh());
    EXPECT_EQ(Tabs::getInstance().GetList().size(), count);
    EXPECT_GT(Tabs::getInstance().GetList().at(0)->LevelId, 0);
}

TEST_F(StoredLists, CountAsSeenOnlyWhenTheyAreOnTheDisk) {
    auto lists = folder + "/Config";
    ASSERT_TRUE(DeleteTree(lists));
    // A plain file where the folder belongs makes every write below it fail. The time must then
    // stay 0, or the list would pass for current without being stored.
    ASSERT_TRUE(WriteFile(lists, "in the way"));
    EXPECT_FALSE(Refresh());
    EXPECT_EQ(CacheTimeService::Of(AppType::Chinese).Local(Stamp::VideoCategory), 0);
    ASSERT_TRUE(DeleteTree(lists));
    EXPECT_TRUE(Refresh());
    EXPECT_GT(CacheTimeService::Of(AppType::Chinese).Local(Stamp::VideoCategory), 0);
}

TEST_F(StoredLists, TheFileOfTheTimesHasEveryList) {
    auto text = FileUtil::LoadFile(folder + "/Config/NewCacheTime.txt");
    EXPECT_TRUE(text.starts_with("{\"SceneTime\":")) << text;
    EXPECT_NE(text.find("\"LocalSceneTime\":0,\"ResTime\":"), text.npos) << text;
    EXPECT_NE(text.find("\"HuiBenTime\":0,\"HuiBenResTime\":0,\"HuiBenPadResTime\":0,\"LocalHuiBenResTime\":0}"),
              text.npos)
        << text;
}

}  // namespace
