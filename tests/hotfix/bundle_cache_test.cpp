/*
 * Checks which bundle a lookup reads from, and when a bundle counts as loaded, replaced or
 * cleared. The tests write packs into the fixture's folder, run the managers' loading tasks
 * through Play and compare the text assets, the scenes and the messages that Told returns. The
 * managers are singletons, so what a test loads outlives its body until TearDown clears it.
 */
#include "loading_fixture.h"

namespace {

// Turns a missing asset into "none", so that one comparison tells a missing text from a wrong one.
std::string TextOf(const std::string& name) {
    auto text = ResourcesUtil::Load<TextAsset>(name);
    return text ? text->text : "none";
}

class BundleCaches : public LoadsPacks {
protected:
    AssetBundleManager& resources = AssetBundleManager::getInstance();
    SceneBundleManager& scenes = SceneBundleManager::getInstance();
};

TEST_F(BundleCaches, AModuleReadsFromTheBundleThatWasLoadedOrAskedForLast) {
    auto seven = WriteBundle("7/levelresources", "GameCard.txt", "seven");
    auto eight = WriteBundle("8/others", "GameCard.txt", "eight");
    EXPECT_EQ(TextOf("GameCard.txt"), "none");
    Play(resources.loadResourcesBundle(seven));
    Play(resources.loadResourcesBundle(eight));
    EXPECT_EQ(TextOf("GameCard.txt"), "eight");
    // Loading a bundle again reports success but doesn't make it current: the text stays "eight"
    // until CheckComplete(seven) returns true and selects it.
    Play(resources.loadResourcesBundle(seven));
    EXPECT_EQ(TextOf("GameCard.txt"), "eight");
    EXPECT_TRUE(resources.CheckComplete(seven));
    EXPECT_EQ(TextOf("GameCard.txt"), "seven");
    EXPECT_EQ(Told(), "+7/levelresources+8/others+7/levelresources");
    // After a failed load there is nothing to read from, although both earlier loads succeeded.
    Play(resources.loadResourcesBundle(folder + "9/none"));
    EXPECT_EQ(Told(), "-9/none");
    EXPECT_EQ(TextOf("GameCard.txt"), "none");
}

// Both paths end in levelresources, which is the key in dicFileName, so the second load replaces
// the first. Assets of the replaced bundle go with it, and the handle in text turns false.
TEST_F(BundleCaches, KeepOnlyTheLatestBundleOfAFileName) {
    auto seven = WriteBundle("7/levelresources", "a.txt", "seven");
    auto eight = WriteBundle("8/levelresources", "a.txt", "eight");
    Play(resources.loadResourcesBundle(seven));
    auto text = ResourcesUtil::Load<TextAsset>("a.txt");
    Play(resources.loadResourcesBundle(eight));
    EXPECT_FALSE(text);
    EXPECT_FALSE(resources.CheckComplete(seven));
    EXPECT_EQ(resources.dicFileName, (std::map<std::string, std::string>{{"levelresources", eight}}));

    resources.GetAssetBundle(eight)->Unload();  // by somebody else
    // An entry whose bundle was unloaded elsewhere must not count as complete, or the path could
    // not be loaded again.
    EXPECT_FALSE(resources.CheckComplete(eight));
    Play(resources.loadResourcesBundle(eight));
    EXPECT_EQ(TextOf("a.txt"), "eight");
}

TEST_F(BundleCaches, TwoLoadsAtOnceLeaveOneBundleThatCanBeCleared) {
    auto path = WriteBundle("7/scene_7", "scene_7.xml", "<Scene/>");
    StartTask(LoadingCtrl::getInstance(), scenes.LoadSceneBundle(path));
    auto left = StartTask(LoadingCtrl::getInstance(), scenes.LoadSceneBundle(path));
    // Stopping the second task leaves the first to finish. A bundle left over from the second
    // would keep scene_7 there after Remove.
    left.Stop();  // the child went back; the file is being read
    PlayFor(0.1);
    EXPECT_TRUE(SceneExists("scene_7"));
    scenes.Remove();
    EXPECT_FALSE(SceneExists("scene_7"));
}

TEST_F(BundleCaches, AListOfScenesIsReportedOnce) {
    auto one = WriteBundle("7/one", "one.xml", "<Scene/>"), two = WriteBundle("7/two", "two.xml", "<Scene/>");
    struct { std::vector<std::string> paths; std::string told;
    } cases[] = {{{one}, "+7/one"},
                 {{one, two}, "+7/two"},
                 {{folder + "x", two, folder + "y"}, "-x"},
                 {{two, ""}, "-"},
                 {{}, "+"}};
    // A list gives one message: the last path on success, otherwise the one that failed first, so
    // {x, two, y} gives "-x". An empty list counts as complete. The sign in told is also the
    // expected result of CheckCompleteList.
    for (auto& c : cases) {
        Play(scenes.LoadSceneBundle(c.paths));
        EXPECT_EQ(Told(), c.told);
        EXPECT_EQ(scenes.CheckCompleteList(c.paths), c.told[0] == '+');
    }
    EXPECT_TRUE(SceneExists("one") && SceneExists("two"));
}

TEST_F(BundleCaches, PinyinClearsForAllAndTheOthersForThemselves) {
    auto& spellResources = AssetBundleManagerSpell::getInstance();
    auto& spellScenes = SceneBundleManagerSpell::getInstance();
    auto art = WriteBundle("7/art", "a.txt", "a"), spellArt = WriteBundle("3/art", "a.txt", "spell");
    auto scene = WriteBundle("7/one", "one.xml", "<Scene/>"), spellScene = WriteBundle("3/two", "two.xml", "<Scene/>");
    auto load = [&] {
        Play(resources.loadResourcesBundle(art));
        Play(scenes.LoadSceneBundle(scene));
        Play(spellResources.loadResourcesBundle(spellArt));
        Play(spellScenes.LoadSceneBundle(spellScene));
    };
    load();
    EXPECT_EQ(TextOf("a.txt"), "spell");
    resources.Remove();
    scenes.Remove();
    EXPECT_EQ(TextOf("a.txt"), "spell");
    EXPECT_TRUE(SceneExists("two") && !SceneExists("one"));
    load();
    // Remove on the Spell managers clears the plain managers' bundles as well, while the plain
    // ones left "spell" and "two" alone. TearDown relies on this.
    spellResources.Remove();
    spellScenes.Remove();
    EXPECT_EQ(TextOf("a.txt"), "none");
    EXPECT_FALSE(resources.CheckResourcesBundleLoaded(art));
    EXPECT_FALSE(SceneExists("two") || SceneExists("one"));
}

}  // namespace
