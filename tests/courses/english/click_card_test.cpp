/*
 * Plays the lesson part in which a child taps a row of cards, and checks the order of taps it
 * accepts and what it does with text files that can't fill a row. The lesson's number is static
 * and is read when the scene opens, so Begin sets it first and TearDown puts it back to 0. Other
 * lessons than the first get their texts from a file that the test writes beforehand.
 */
#include "../../account/family.h"
#include "courses/english/talk/click_card.h"
#include "courses/level/level_scene_helper.h"
#include "engine/skeleton/armature_view.h"

using namespace ClickCard;

namespace {

class Cards : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        currentAppType = AppType::English;
    }
    void TearDown() override {
        LevelSceneHelper::LevelId = 0;
        Family::TearDown();
    }
    static void Begin(int lesson) {
        LevelSceneHelper::LevelId = lesson;
        Open("ClickCard");
        PlayFor(1);
    }
    static void WriteTexts(int lesson, const std::string& json) {
        auto folder = EnglishLevelResService::getInstance().GetCardPath(lesson);
        ASSERT_TRUE(MakeFolders(folder));
        ASSERT_TRUE(WriteFile(folder + "DBConfig.json", json));
    }
    // Builds the text file of one lesson: Texts(9, 2) gives a scene with the id 9 and two entries
    // that share the clip "cat".
    static std::string Texts(int lesson, int cards) {
        std::string list;
        for (int i = 0; i < cards; ++i) list += std::string(i ? "," : "") + R"({"clip": "cat"})";
        return R"({"scene_info": [{"id": )" + std::to_string(lesson) +
               R"(, "armature_name": "card", "armature_path": "card/skeleton", "texture_path": "card/texture", "level_info": [)" + list + "]}]}";
    }
    static LayoutManager& Row() { return *FindComponent<LayoutManager>(); }
    // Like a finger, which can't press a disabled button.
    static void Tap(int card) {
        auto* button = Row().anim_obj.at(size_t(card))->Need<RayerButton>();
        if (button->Interactable) button->Event();
    }
    // A manager that no longer exists counts as ended, since the scene may already have been left.
    static bool HasEnded() { return !GlobalManager::instance || GlobalManager::instance->HasEnded(); }
};

TEST_F(Cards, EachPlaysOnceAndTheLastOneLeadsOn) {
    Begin(1);
    ASSERT_EQ(Row().object->name, "Layout_1x4");
    Tap(2);
    EXPECT_FALSE(Row().stop_touched) << "the tutorial waits for the first card";
    Tap(0);
    Tap(1);
    EXPECT_EQ(Row().current_clickId, 0) << "one at a time";
    // Long enough for card 0 to finish, after which the others accept a tap.
    PlayFor(4);
    Tap(0);
    EXPECT_FALSE(Row().stop_touched) << "each once";
    for (int card = 1; card < 4; ++card) {
        EXPECT_FALSE(HasEnded());
        Tap(card);
        PlayFor(4);
    }
    EXPECT_TRUE(HasEnded());
    EXPECT_EQ(Preferences::GetInt(GlobalManager::kTutorialDone), 1);
}

TEST_F(Cards, TextsThatMakeNoRowLeadOnAtOnce) {
    struct Case {
        const char* what;
        std::string json;
        int cards;  // how many of them show
    };
    // Three and five cards make a row, two and six don't. The texts with the id 8 are written for
    // lesson 9, so no entry matches.
    const Case cases[] = {{"three", Texts(9, 3), 3}, {"five", Texts(9, 5), 5}, {"six", Texts(9, 6), 0}, {"two", Texts(9, 2), 0}, {"another lesson's", Texts(8, 4), 0},
                          {"broken", "{\"scene_info\": [", 0}, {"of another kind", "[1, 2]", 0}};
    for (auto& [what, json, cards] : cases) {
        SCOPED_TRACE(what);
        WriteTexts(9, json);
        Begin(9);
        EXPECT_EQ(HasEnded(), cards == 0);
        // Row() needs a layout in the scene, so it is asked only while the lesson still runs.
        if (cards > 0 && !HasEnded()) EXPECT_EQ(Row().anim_obj.size(), size_t(cards));
        PlayFor(6);
    }
}

}  // namespace
