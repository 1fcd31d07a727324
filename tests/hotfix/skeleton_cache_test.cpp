/*
 * Checks that the skeletons named in a level's list reach the shared skeleton factory, that a
 * level is remembered as read until it is cleared, and that a broken file neither stops the
 * loading nor counts as done. The tests write a small pack, play the loading task and then ask the
 * cache and the factory. These and the level number are shared by the whole program, so the
 * fixture sets the number before each test and clears figures and number after it.
 */
#include "hotfix/skeleton_cache.h"

#include "content/spell_catalogue.h"
#include "engine/skeleton/skeleton_factory.h"
#include "loading_fixture.h"

namespace {

constexpr char kDuck[] = R"({"name": "duck", "armature": [{"name": "duck"}]})";

class Skeletons : public LoadsPacks {
protected:
    SkeletonCache& cache = SkeletonCache::getInstance();

    void SetUp() override {
        LoadsPacks::SetUp();
        LevelSession::LevelId = 7;
    }
    void TearDown() override {
        LevelResources::ClearFigures("test");
        LevelSession::LevelId = 0;
        LoadsPacks::TearDown();
    }
    static bool Has(const std::string& name) { return SkeletonFactory::Main().GetSkeleton(name); }
};

TEST_F(Skeletons, OfALevelAreReadOnceUntilTheyAreCleared) {
    Write("bones/duck_skeleton.json", kDuck);
    Write("bones/duck_texture.json", R"({"name": "duck", "SubTexture": []})");
    Write("bones/duck_texture.png", Make<Texture>(4, 4)->EncodePng());
    // The list mixes both kinds of line end, an empty line and a path that leads out of the pack.
    // A skeleton's name is Level7_ plus its path without the first slash and .json, so the first
    // line becomes Level7_bones/duck_skeleton.
    auto list = Write("files.txt", "/bones/duck_skeleton.json\r\n/bones/duck_texture.png\n\n/../x_skeleton.json\n");
    Play(cache.LoadData("Levels", 7, list));
    EXPECT_TRUE(Has("Level7_bones/duck_skeleton"));
    EXPECT_TRUE(SkeletonFactory::Main().GetAtlas("Level7_bones/duck_skeleton"));
    EXPECT_TRUE(cache.CacheExist("Levels", 7));
    EXPECT_FALSE(cache.CacheExist("Levels", 8));
    LevelResources::ClearFigures("test");
    EXPECT_FALSE(cache.CacheExist("Levels", 7));
    EXPECT_FALSE(Has("Level7_bones/duck_skeleton"));
}

TEST_F(Skeletons, ABrokenOneIsTriedAgainTheNextTime) {
    Write("duck_skeleton.json", "{");
    auto list = Write("files.txt", "/duck_skeleton.json");
    // Only the list with the unreadable skeleton stays forgotten, so that it is tried again. An
    // empty path and a missing list leave nothing to retry and are remembered.
    struct { std::string list; bool isRemembered;
    } cases[] = {{list, false}, {"", true}, {folder + "none.txt", true}};
    for (auto& c : cases) {
        cache.ResetGameId();
        bool hasEnded = false;
        auto listener = Messenger::AddListener(MsgConst::LoadSkeletonDataComplete, [&] { hasEnded = true; });
        Play(cache.LoadData("Levels", 7, c.list));
        Messenger::RemoveListener(MsgConst::LoadSkeletonDataComplete, listener);
        EXPECT_TRUE(hasEnded);
        EXPECT_EQ(cache.CacheExist("Levels", 7), c.isRemembered) << c.list;
    }
}

TEST_F(Skeletons, OfAPinyinLevelAreLoadedOneAFrameDespiteABrokenOne) {
    Kept level(SkeletonCacheSpell::openedLevel);
    SkeletonCacheSpell::openedLevel = [] { return SkeletonCacheSpell::Level{3, LevelResTypeSpell::Game, "Level3"}; };
    auto pack = LevelResListServiceSpell::getInstance().GetResourceDir(3, LevelResTypeSpell::Game);
    ASSERT_TRUE(MakeFolders(pack));
    EXPECT_TRUE(WriteFile(pack + "files.txt", "/a_skeleton.json\n/b_skeleton.json\n"));
    EXPECT_TRUE(WriteFile(pack + "a_skeleton.json", "{"));
    EXPECT_TRUE(WriteFile(pack + "b_skeleton.json", kDuck));
    bool hasEnded = false;
    auto listener = Messenger::AddListener(MsgConstSpell::LoadSkeletonDataComplete, [&] { hasEnded = true; });
    StartTask(LoadingCtrl::getInstance(), SkeletonCacheSpell::getInstance().LoadData());
    PlayFor(kStepSeconds);
    // If both files were read in one frame, the message would already be here.
    EXPECT_FALSE(hasEnded);
    PlayFor(0.1);
    EXPECT_TRUE(hasEnded);
    EXPECT_TRUE(Has("Level3_b_skeleton"));
    Messenger::RemoveListener(MsgConstSpell::LoadSkeletonDataComplete, listener);
    EXPECT_TRUE(DeleteTree(pack));
}

}  // namespace
