#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "../with_packs.h"
#include "courses/level/level_module_over.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/never_together.h"
#include "courses/literacy/test/game_card.h"
#include "courses/pinyin/level_manager.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/pronunciation.h"
#include "engine/gfx/screen.h"
#include "engine/input/event_system.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/io/zip.h"
#include "engine/prelude.h"
#include "engine/ui/image.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/stores/progress_service.h"
#include "standin/tables.h"

// Records what is said in a scene.
class GameListener : public Component {
public:
    static inline std::set<std::string> heard;
    void OnFrame() override {
        for (auto* source : FindAll<AudioSource>())
            if (source->IsPlaying() && source->clip->isSpoken) heard.insert(source->clip->name);
    }
};
SC_CLASS(GameListener, Component)

namespace {

std::map<std::string, std::string> ReadLesson(const std::string& zip) {
    auto pack = ZipReader::Open(zip);
    std::map<std::string, std::string> lesson;
    for (auto& line : Split(pack->Read(0).ValueOr(""), "\n"))
        if (auto parts = Split(line, "\t"); parts.size() == 2) lesson[parts[0]] = parts[1];
    return lesson;
}

struct Lesson {
    int level;
    std::string part;
    std::map<std::string, std::string> text;
};

// Sorted by level.
const std::vector<Lesson>& Lessons() {
    static const auto all = [] {
        auto packs = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "packs/literacy/levels/from-tables/";
        std::vector<Lesson> all;
        for (auto& row : standin::ReadTableFile(packs / "packs.tsv"))
            all.push_back({row["scene_id"], row["type"], row["type"] == "write" ? std::map<std::string, std::string>() : ReadLesson(packs / row["file"].get<std::string>())});
        std::ranges::stable_sort(all, {}, &Lesson::level);
        return all;
    }();
    return all;
}

// The games take these for granted, and would stop in the middle without them.
TEST(LessonPacks, EachLevelHasWhatItsGamesAskFor) {
    std::map<int, int> partsOfLevel;
    for (auto& [level, part, text] : Lessons()) {
        ++partsOfLevel[level];
        if (part == "write") continue;
        auto lesson = text;
        auto character = lesson["character"], where = std::to_string(level) + " " + character;
        bool hasTone = Decode(lesson["pinyin"]).size() < lesson["pinyin"].size();
        EXPECT_EQ(Trim(NumberedPinyin("“" + character + "”")), hasTone ? NumberedPinyin(lesson["pinyin"]) : lesson["pinyin"] + "5") << where;
        for (auto* list : {"others", "alike", "strangers"}) {
            auto items = Split(lesson[list], " ");
            EXPECT_GE(items.size(), list == std::string("others") ? 4u : 3u) << where;
            EXPECT_EQ(std::set<std::string>(items.begin(), items.end()).size(), items.size()) << where << ": " << lesson[list];
            EXPECT_EQ((" " + lesson[list] + " ").find(list == std::string("strangers") ? character : " " + character + " "), std::string::npos) << where;
        }
        for (auto& word : Split(lesson["words"], " ")) EXPECT_NE(word.find(character), word.npos) << where << ": " << word;
    }
    EXPECT_EQ(partsOfLevel.size(), 1195u);
    EXPECT_EQ(partsOfLevel[1439], 4);
}

// 内 with the upper part of 中 looks perfect: nobody could say which block is wrong.
TEST(LessonPacks, ABlockBelongsToOneCharacter) {
    const std::map<std::string, std::string> twins{{"内", "中"}, {"霜", "雾"}, {"景", "量"}, {"后", "右"}};
    size_t found = 0;
    for (auto& [level, part, text] : Lessons()) {
        if (part == "write" || text.at("game") != "totem") continue;
        auto apart = Split(text.at("apart"), " ");
        EXPECT_GE(apart.size(), 4u) << level;
        auto twin = twins.find(text.at("character"));
        if (twin == twins.end()) continue;
        ++found;
        EXPECT_EQ(std::ranges::count(apart, twin->second), 0) << level;
    }
    EXPECT_EQ(found, twins.size());
}

// Games lay these side by side in any order.
TEST(LessonPacks, NothingRudeComesAboutByChance) {
    for (auto& [level, part, text] : Lessons()) {
        if (part == "write") continue;
        auto characters = Split(text.at("character") + " " + text.at("others") + " " + text.at("alike"), " ");
        auto words = Split(text.at("words") + " " + text.at("strangers"), " ");
        for (auto& mixed : {characters, words})
            for (auto& one : mixed)
                for (auto& other : mixed) EXPECT_FALSE(IsRude(one + other)) << level << " " << part << ": " << one << other;
    }
    auto all = standin::ReadTable("literacy/characters");
    for (size_t first = 0; first < all.size(); first += 5) {
        std::vector<std::string> characters;
        for (size_t i = first; i < first + 5; ++i) characters.push_back(all[i]["word"]);
        auto round = [](const std::vector<std::string>& row) { return Join(row, "") + row.front(); };
        for (int i = 0; i < 20; ++i) EXPECT_FALSE(IsRude(round(ShufflePolitely(characters, round)))) << "test after " << characters.back();
    }
}

// Nobody could tell 雀 from 鹊 by ear. So when two of the latest five characters sound alike, each is called with a word.
TEST(LessonPacks, CharactersThatSoundAlikeAreCalledWithAWord) {
    constexpr float kLongestAlone = 1;  // seconds
    auto all = standin::ReadTable("dictionary/characters");
    for (size_t i = 0; i < all.size(); ++i)
        for (size_t j = i + 1; j < std::min(i + 5, all.size()); ++j)
            for (size_t one : {i, j}) {
                std::string character = all[one]["word"];
                if (all[i]["pinyin"] == all[j]["pinyin"]) EXPECT_GT(Load<AudioClip>("Audios/Exam/1200/" + character)->Length(), kLongestAlone) << character;
            }
}

TEST(LessonPacks, NoGameComesBackWithinAWeek) {
    constexpr int kWeek = 7;
    std::map<std::string, int> played;
    std::map<std::string, std::set<std::string>> steps;
    int place = 0, last = 0;
    for (auto& [level, part, text] : Lessons()) {
        if (part == "write") continue;
        place += level != last;
        last = level;
        auto& game = text.at("game");
        if (played.contains(game)) EXPECT_GE(place - played[game], kWeek) << game << " in level " << level;
        played[game] = place;
        steps[game].insert(text.at("step"));
    }
    EXPECT_GE(place, 1190);
    for (auto& [game, all] : steps) EXPECT_EQ(all.size(), 4u) << game << " never gets harder";
}

class LessonGames : public WithPacks {
protected:
    Value Call(HostTarget target, std::string_view method, const std::vector<std::string>& arguments) override {
        return method == "isHideDownloadBtn" ? Value(false) : WithPacks::Call(target, method, arguments);
    }
    // "level 2 study", "pinyin 4 scene_1", "english 5"
    static void GoTo(const std::string& lesson) { Play("open Ways\n" + lesson + "\nwait Friends"); }
    // Tries other things before each one that the helping finger points at. Returns all that was said.
    static std::set<std::string> PlayWrongly(const std::string& lesson) {
        GoTo(lesson);
        GameListener::heard.clear();
        NewObject("Listener")->Add<GameListener>();
        Play("pass 20 s\nwait Finger\nplay wrong");
        return GameListener::heard;
    }
    static inline const std::map<std::string, std::string> kParts{{"know", "recognize"}, {"learn", "study"}, {"practise", "practise"}};

    // Opens the first lesson with this game, and returns it.
    static const Lesson& Open(const std::string& game) {
        auto lesson = std::ranges::find(Lessons(), game, [](auto& lesson) { return lesson.part == "write" ? "" : lesson.text.at("game"); });
        GoTo("level " + std::to_string(lesson->level) + " " + kParts.at(lesson->part));
        return *lesson;
    }
    // Calls a method of the open game, wherever the lesson keeps it.
    static Value Ask(const char* method) {
        Value answer;
        for (auto* place : {"Canvas/Game(Clone)", "Canvas"})
            for (auto* part : Find(place) ? Find(place)->Components() : std::vector<Component*>())
                if (part->Type().HasMethod(method)) {
                    part->CallByName(method, {}, &answer);
                    return answer;
                }
        return answer;
    }
    static bool IsAsking() { return ToBool(Ask("IsListening")); }
    // Waits until the game asks for something, and returns the things that its help would point at.
    static std::vector<Ref<SceneObject>> WaitForHelp() {
        for (int i = 0; i < 300; ++i, PlayFor(0.1))
            if (auto things = Conversion<std::vector<Ref<SceneObject>>>::Get(Ask("Help")); !things.empty() && things[0]) return things;
        throw std::runtime_error("the game asks for nothing");
    }
    static void Tap(Vec2 place, int times = 1) {
        for (int i = 0; i < 2 * times; ++i) {
            Input::Feed({.what = i % 2 ? InputEvent::What::PointerUp : InputEvent::What::PointerDown, .position = place});
            PlayFor(0.04);
        }
    }
    static void Tap(const SceneObject& thing, int times = 1) { Tap(*WhereToTap(thing), times); }
    static bool Hears(std::string_view sound) {
        return std::ranges::any_of(FindAll<AudioSource>(), [&](auto* source) { return source->IsPlaying() && source->clip->name == sound; });
    }
    static bool HearsWithin(double seconds, std::string_view sound) {
        for (double end = Time::SinceStart() + seconds; Time::SinceStart() < end; PlayFor(0.1))
            if (Hears(sound)) return true;
        return false;
    }
    static std::string Unquoted(const std::string& text) {
        std::string rest;
        for (size_t i = 0; auto& part : Split(Replace(text, "”", "“"), "“"))
            if (i++ % 2 == 0) rest += part;
        return rest;
    }
};

// A child who doesn't know what to do is shown it, tries other things first, and still gets to the end. Each game is played
// at one of its four steps. It must put its character in quotation marks, so that the voice says it as the card does.
TEST_F(LessonGames, LeadEveryChildToTheirEnd) {
    std::map<std::string, const Lesson*> games;
    for (auto& lesson : Lessons())  // the latest lessons, whose characters don't turn up in other sentences by chance
        if (lesson.part != "write" && lesson.text.at("step") == std::to_string(lesson.text.at("game").size() % 4 + 1)) games[lesson.text.at("game")] = &lesson;
    EXPECT_EQ(games.size(), 24u);
    for (auto& [game, lesson] : games) {
        SCOPED_TRACE(game);
        auto character = lesson->text.at("character");
        for (auto& text : PlayWrongly("level " + std::to_string(lesson->level) + " " + kParts.at(lesson->part))) {
            auto rest = Unquoted(text);
            for (auto& word : Split(lesson->text.at("words"), " ")) rest = Replace(rest, word, "");
            EXPECT_EQ(rest.find(character), rest.npos) << text;
        }
    }
}

TEST_F(LessonGames, SayTheWordsOfTheirCharacter) {
    auto& lesson = Open("tones");
    auto heard = PlayWrongly("level " + std::to_string(lesson.level) + " " + kParts.at(lesson.part));
    for (auto& word : Split(lesson.text.at("words"), " ")) EXPECT_TRUE(heard.contains(word + "！")) << word;
}

// A press at the right time counts, however long the finger stays down.
TEST_F(LessonGames, WaitForSlowFingers) {
    const std::map<std::string, std::string> tooLate{{"crane", "2.8 s"}, {"photo", "5 s"}, {"drum", "5 s"}};
    for (auto& [game, seconds] : tooLate) {
        SCOPED_TRACE(game);
        Open(game);
        Play("hold " + WaitForHelp()[0]->name + " " + seconds + "\npass 0.1 s");
        EXPECT_FALSE(IsAsking()) << "it was right";
    }
}

// Small hands are early or late: the drum is right for as long as the right bee can be seen.
TEST_F(LessonGames, TheDrumIsRightWhileTheRightBeeIsThere) {
    for (bool isLate : {false, true}) {
        SCOPED_TRACE(isLate);
        auto character = Open("drum").text.at("character");
        Play("wait " + character);
        auto* bee = Find(character);
        for (int i = 0; isLate && i < 1000 && bee->Position().x <= float(Screen::Width()) / 2 + 1; ++i) Step();
        ASSERT_TRUE(bee->IsActive());
        Play("hold Drum 0.6 s");
        EXPECT_FALSE(IsAsking());
    }
}

TEST_F(LessonGames, ABeeIsRightWhileTheOneBeforeItLeaves) {
    auto character = Open("drum").text.at("character");
    auto bees = Find("Bees")->Children();
    auto isThere = [&](size_t bee) { return bees[bee]->IsActive() && bees[bee]->name == character; };
    float middle = float(Screen::Width()) / 2;
    auto isNextHere = [&] { return isThere(0) && isThere(1) && bees[0]->Position().x > middle && bees[1]->Position().x > 0.9f * middle; };
    for (int i = 0; i < 100'000 && !isNextHere(); ++i) PlayFor(kStepSeconds);  // chance decides when
    ASSERT_TRUE(isNextHere());
    Tap(*bees[1]);
    EXPECT_FALSE(IsAsking());
}

TEST_F(LessonGames, ShakingTheTreeAgainIsNoMistake) {
    GoTo("pinyin 3 scene_1");
    Ref tree = WaitForHelp()[0];
    for (int taps = 0; taps < 20; ++taps) {
        Tap(*tree);
        ASSERT_FALSE(HearsWithin(0.3, "wrong"));
    }
}

// A hat on the letters, a key at the foot of the door, a label on the corner of its parcel.
TEST_F(LessonGames, PiecesNeedNotLieInTheMiddle) {
    const std::map<std::string, Vec2> places{{"pinyin 4 scene_1", {0, -232}}, {"pinyin 1 scene_3", {0, -180}}, {"level 13 study", {115, -135}}};
    for (auto& [lesson, place] : places) {
        SCOPED_TRACE(lesson);
        GoTo(lesson);
        while (WaitForHelp().size() < 2) Tap(*WaitForHelp()[0]);  // a parcel is shaken first
        auto help = WaitForHelp();
        Drag(*help[0], {}, *help[1], place);
        EXPECT_FALSE(IsAsking());
    }
}

TEST_F(LessonGames, NothingIsAMistakeBeforeItIsAskedFor) {
    GoTo("pinyin 4 scene_1");
    for (int round = 1; round < 4; ++round) {
        auto help = WaitForHelp();
        auto& other = *Find(help[0]->name == "Hat1" ? "Hat2" : "Hat1");
        Drag(*help[0], {}, *help[1], {});
        round % 2 ? Tap(other) : Drag(other, {}, *help[1], {});
        EXPECT_FALSE(HearsWithin(2.5, "wrong")) << round;
    }
}

// An elephant stands near the door of the middle size.
TEST_F(LessonGames, AFingerThatSlipsMakesNoMistake) {
    GoTo("level 4 study");
    WaitForHelp();
    Ref elephant = Find("Elephant");
    Drag(*elephant, {}, *elephant, {0, 50});
    EXPECT_FALSE(HearsWithin(0.5, "wrong"));
}

TEST_F(LessonGames, AThingCanBeTakenAgainOnItsWayHome) {
    Open("post");
    auto help = WaitForHelp();
    Drag(*help[0], {}, *help[0], {0, 40});
    Drag(*help[0], {}, *help[1], {});
    EXPECT_FALSE(IsAsking());
    for (double pause : {0.2, 0.5, 0.9, 1.1, 1.3}) {  // even from the tongue of a wrong box
        SCOPED_TRACE(pause);
        Open("post");
        Ref right = WaitForHelp()[1];
        auto boxes = Find("Boxes")->Children();
        Tap(*boxes[boxes[0] == right]);
        PlayFor(pause);
        Tap(*right);
        PlayFor(0.6);
        EXPECT_FALSE(IsAsking());
    }
}

// The key that was tapped after the right one is at the door when all keys get new letters.
TEST_F(LessonGames, WhatHasBecomeAnotherThingIsNoAnswer) {
    Ref<SceneObject> right, other;
    std::string before;
    do {
        GoTo("pinyin 1 scene_3");
        right = WaitForHelp()[0];
        auto keys = Find("Keys")->Children();
        other = keys[keys[0] == right];
        before = other->name;
        Tap(*right);
        Tap(*other);
        PlayFor(0.5);
        while (!right->IsActive()) Step();
        PlayFor(0.2);
    } while (other->name == before || (IsAsking() && WaitForHelp()[0] != other));  // until it has become what is asked for now
    EXPECT_TRUE(IsAsking());
}

// These levels have the most letters.
TEST_F(LessonGames, AskForEachLetterOfTheirLevel) {
    for (auto [level, sounds] : {std::pair("pinyin 7", "gē kē hē jī qī xī"), {"pinyin 10", "zī cī sī zhī chī shī rī"}}) {
        GameListener::heard.clear();
        for (auto* scene : {" scene_1", " scene_2", " scene_3"}) {
            GoTo(std::string(level) + scene);
            NewObject("Listener")->Add<GameListener>();
            Play("play");
        }
        auto said = Join({GameListener::heard.begin(), GameListener::heard.end()}, "");
        for (auto& sound : Split(sounds, " ")) EXPECT_NE(said.find("“" + sound + "”"), said.npos) << level << ": " << sound;
    }
}

// The child may leave while the door opens. A visit to this game alone doesn't count as a played level.
TEST_F(LessonGames, APinyinLevelIsDoneWithItsLastAnswer) {
    using Visit = LevelManager::VisitSceneType;
    auto& progress = ProgressService::getInstance();
    for (auto visit : {Visit::BeginScene, Visit::CompleteScene}) {
        GoTo("pinyin 1 scene_3");
        progress.SetList({});
        LevelManager::getInstance().VisitScene = visit;
        LevelManager::Star = 1;
        for (int locks = 3; locks > 0; --locks) {
            EXPECT_FALSE(progress.CompleteGame(1)) << locks;
            auto help = WaitForHelp();
            Drag(*help[0], {}, *help[1], {});
            PlayFor(0.2);
        }
        EXPECT_EQ(progress.CompleteGame(1), visit == Visit::BeginScene);
        if (auto level = progress.GetProgress(1)) EXPECT_EQ(level->Star, 2);
    }
}

// A child may leave during the praise, but not before.
TEST_F(LessonGames, ThoseFromTheDictionaryAreTickedWithTheirLastAnswer) {
    using Knows = ChineseDictionaryUserInfo;
    auto& dictionary = ChineseDictionaryService::getInstance();
    ASSERT_TRUE(Get(dictionary.UpdateChineseDatas()));
    for (auto [part, tick] : {std::pair("recognize", &Knows::recognize), {"study", &Knows::lesson}, {"practise", &Knows::practise}})
        for (int level : {1, 2, 3, 4, 5, 7}) {
            SCOPED_TRACE(fmt::format("level {} {}", level, part));
            GoTo(fmt::format("level {} {}", level, part));
            while ((*dictionary.GetChineseUserInfo(level)).*tick == 0) Play("play 0.1 s");
            EXPECT_FALSE(FindComponent<LevelModuleOver>());
            auto game = ActiveSceneName();
            auto isOver = [&] { return FindComponent<LevelModuleOver>() || ActiveSceneName() != game; };  // cheers follow, or a film
            for (int i = 0; i < 100 && !isOver(); ++i, PlayFor(0.1)) ASSERT_FALSE(IsAsking()) << "there is more to do";
        }
}

TEST_F(LessonGames, OfOtherCoursesTickNoCharacterAfterAVisitToTheDictionary) {
    auto& dictionary = ChineseDictionaryService::getInstance();
    ASSERT_TRUE(Get(dictionary.UpdateChineseDatas()));
    Kept course(currentAppType);
    Kept way(LevelSceneHelper::playType);
    currentAppType = AppType::English;
    LevelSceneHelper::playType = LevelPlayType::Dictionary;
    LevelSceneHelper::LevelId = 1;
    LevelSceneHelper::RecordModule(LessonType::Recognize);
    EXPECT_EQ(dictionary.GetChineseUserInfo(1)->recognize, 0);
}

// Tapping in one lane only, or the letter on most of the clouds, mustn't replace listening.
TEST_F(LessonGames, NeitherLaneNorNumberTellsWhichCloudsAreRight) {
    GoTo("pinyin 5 scene_1");
    std::set<int> lanes;
    for (int round = 0; round < 3; ++round) {
        Ref right = WaitForHelp()[0];
        std::map<std::string, int> clouds;
        for (auto& cloud : Find("Clouds")->Children()) {
            ++clouds[cloud->name];
            if (cloud->name == right->name) lanes.insert(int(cloud->Position().y) / 100);
        }
        for (auto& [letter, count] : clouds) EXPECT_EQ(count, clouds[right->name]) << letter;
        Tap(*right);
    }
    EXPECT_GT(lanes.size(), 1u);
}

// Otherwise a child could win these games by repeating what was right last time, without hearing the question.
TEST_F(LessonGames, NeitherPlaceNorColourNorOrderTellsWhatIsRight) {
    auto name = [](const SceneObject& thing) { return thing.name; };
    auto place = [](const SceneObject& thing) { return fmt::format("{:.0f}", thing.Position().x / 100); };
    auto colour = [](const SceneObject& thing) {
        auto* painted = thing.Find("Skin") ? thing.Find("Skin") : thing.Find("Leaf");
        return fmt::format("{:.2f} {:.2f}", painted->Need<Image>()->color.r, painted->Need<Image>()->color.g);
    };
    struct {
        std::string game;
        std::function<std::string(const SceneObject&)> look;
    } cases[] = {{"cookies", place}, {"bubbles", place}, {"level 2 practise", place}, {"english 1", colour}, {"english 2", colour}, {"english 3", name}, {"pinyin 5 scene_1", name}};
    for (auto& [game, look] : cases) {
        std::set<std::string> looks;
        for (int plays = 0; plays < 12 && looks.size() < 2; ++plays) {
            if (game.find(' ') != game.npos) GoTo(game);
            else Open(game);
            looks.insert(look(*WaitForHelp()[0]));
        }
        EXPECT_GT(looks.size(), 1u) << game;
    }
}

// After a wrong guest behind the boxes, the next one may be wrong again.
TEST_F(LessonGames, RightAndWrongDontTakeTurns) {
    auto character = Open("peek").text.at("character");
    SceneObject* last = nullptr;
    int wrongOnes = 0;
    for (int guests = 0; guests < 100 && wrongOnes < 2; Step())
        for (auto* box : Find("Boxes")->Children())
            if (auto* guest = box->FindBelow("Animal")->Parent(); guest->IsActive() && guest != last) {
                last = guest;
                ++guests;
                wrongOnes = guest->name == character ? 0 : wrongOnes + 1;
            }
    EXPECT_EQ(wrongOnes, 2);
}

// Otherwise pressing again at once would win with the same animal.
TEST_F(LessonGames, TheParadeGoesOnAfterEachPicture) {
    Open("photo");
    Tap(*WaitForHelp()[0]);
    auto fromMiddle = [](auto* walker) { return std::abs(walker->LocalPosition().x); };
    auto* taken = std::ranges::min(Find("Parade")->Children(), {}, fromMiddle);
    WaitForHelp();  // until pressing is right again
    EXPECT_GT(fromMiddle(taken), 100);
}

// The other cards are put away as soon as the right one is in the pot. The child may have caught one that was on its way there.
TEST_F(LessonGames, ACardThatVanishesUnderAFingerCanBeTappedLater) {
    for (bool isOnItsWay : {false, true}) {
        SCOPED_TRACE(isOnItsWay);
        Open("pot");
        Ref right = WaitForHelp()[0];
        auto cards = Find("Cards")->Children();
        auto& other = *cards[cards[0] == right];
        Tap(*right);
        if (isOnItsWay) Tap(other);
        Vec2 finger = *WhereToTap(other);
        for (auto what : {InputEvent::What::PointerDown, InputEvent::What::PointerMove, InputEvent::What::PointerUp}) {
            Input::Feed({.what = what, .position = finger});
            PlayFor(what == InputEvent::What::PointerDown ? 0.05 : 0.5);
            finger.y = 100;
        }
        while (WaitForHelp().size() < 2) Tap(*WaitForHelp()[0]);  // the soup is stirred
        PlayFor(0.5);
        Vec2 before = other.Position();
        Tap(other);
        PlayFor(0.2);
        EXPECT_GT(Distance(Vec2(other.Position()), before), 10) << "it goes to the pot";
    }
}

TEST_F(LessonGames, TheTowerMayBeTouchedAtItsTop) {
    GoTo("english 5");
    Ref top = Find("Top");
    while (WaitForHelp().size() == 2) Play("play 0.1 s");
    Tap(top->Position());
    EXPECT_FALSE(HearsWithin(0.2, "wrong"));
}

TEST_F(LessonGames, ChimeForWhatIsRightBesideItsOwnSound) {
    GoTo("math 2 scene_4");
    Tap(*WaitForHelp()[0]);
    EXPECT_TRUE(Hears("right") && Hears("wood"));
}

// Small children press the same thing again and again, whatever goes past, and some as fast as they can.
TEST_F(LessonGames, EndEvenIfAChildPressesTheSameThingAgainAndAgain) {
    constexpr double kLongest = 90;
    const std::map<std::string, std::string> pressed{{"crane", "Lever"}, {"photo", "Shutter"}, {"drum", "Drum"}};
    for (auto& [game, name] : pressed)
        for (auto* rhythm : {" 0.25 s\npass 0.2 s", " 0.04 s\npass 0.06 s"}) {
            SCOPED_TRACE(game + rhythm);
            Open(game);
            SceneObject* thing;
            double begun = Time::SinceStart();
            do {
                ASSERT_LT(Time::SinceStart() - begun, kLongest) << "it never ends";
                Play("hold " + name + rhythm);
                thing = Find(name);
            } while (thing && WhereToTap(*thing));
        }
}

TEST_F(LessonGames, FastTapsLeaveAThingAsLargeAsItIs) {
    Open("parcel");
    Ref parcel = WaitForHelp()[0];
    Tap(*parcel, 4);
    PlayFor(1);
    EXPECT_FLOAT_EQ(parcel->LocalScale().x, 1);
}

TEST_F(LessonGames, ADoubleTapIsOneAnswer) {
    Open("floes");
    Ref floe = WaitForHelp()[0];
    Tap(*floe, 2);
    PlayFor(0.5);
    EXPECT_FALSE(floe->IsActive()) << "it flew past its gap";

    GoTo("level 2 study");
    Ref frog = WaitForHelp()[0];
    Tap(*frog);
    PlayFor(0.4);
    Tap(*frog);
    EXPECT_FALSE(Hears("wrong")) << "the frog is no answer to the next question";

    Open("knock");
    Ref right = WaitForHelp()[1];
    auto doors = Find("Doors")->Children();
    Tap(*doors[doors[0] == right], 2);
    EXPECT_FALSE(HearsWithin(1, "wrong")) << "the child wants to hear who is there";

    GoTo("pinyin 1 scene_2");
    right = WaitForHelp()[0];
    PlayFor(1);
    auto stones = Find("Stones")->Children();
    Tap(*stones[stones[0] == right], 2);
    for (int i = 0; i < 10; ++i, PlayFor(0.1)) EXPECT_LT(right->LocalScale().x, 1.01f) << "that comes after two mistakes";

    for (auto* game : {"crane", "photo"}) {
        SCOPED_TRACE(game);
        Open(game);
        auto stars = Find("Star")->Parent()->Children();
        Tap(*WaitForHelp()[0], 2);
        EXPECT_FALSE(HearsWithin(6, "wrong"));
        EXPECT_LT(stars[1]->Need<Image>()->color.a, 1) << "nobody has asked again";
    }
}

TEST_F(LessonGames, KnockingAgainAndAgainHangsUpTheSign) {
    Open("knock");
    Ref right = WaitForHelp()[1];
    for (int knocks = 0; knocks < 30 && IsAsking(); ++knocks) {
        Tap(*right);
        PlayFor(0.1);
    }
    EXPECT_FALSE(IsAsking());
}

// This holds for the memory game, too.
TEST_F(LessonGames, FollowingTheFingerFindsAllPairs) {
    GoTo("level 3 practise");
    auto cards = Find("Cards")->Children();
    for (size_t i = 0; i < cards.size(); ++i) Tap(*WaitForHelp()[0]);
    PlayFor(2);
    for (auto* card : cards) EXPECT_TRUE(card->Need("Face")->IsActive()) << card->name;
}

// They tap each floe as soon as the one before has landed in its gap.
TEST_F(LessonGames, QuickChildrenNeedNotWait) {
    Open("floes");
    auto floes = Find("Floes")->Children();
    WaitForHelp();
    for (auto* floe : floes) {
        Tap(*floe);
        for (int i = 0; i < 60 && IsAsking(); ++i) Step();
    }
    PlayFor(1);
    for (auto* floe : floes) EXPECT_FALSE(floe->IsActive());
}

// Kites that are back, stones that were crossed, doors that stand open, and the place for the next thing.
TEST_F(LessonGames, WhatWasFoundIsNoMistakeLater) {
    for (std::string lesson : {"level 1 practise", "level 4 practise", "english 2", "english 5"}) {
        GoTo(lesson);
        Ref found = WaitForHelp()[0];
        Play("tap " + found->name + "\npass 2 s");
        WaitForHelp();
        Tap(*found);
        EXPECT_FALSE(Hears("wrong")) << lesson;
    }
    GoTo("level 5 recognize");
    Tap(*WaitForHelp()[0]);
    PlayFor(2);
    WaitForHelp();
    Tap(*Find("Chick2"));
    EXPECT_FALSE(Hears("wrong")) << "it has come out of the house";
}

TEST_F(LessonGames, TappingAFriendWhoAsksOrWaitsIsNoMistake) {
    for (auto [lesson, friendly] : {std::pair("pinyin 4 scene_1", "Guest"), {"pinyin 4 scene_2", "Friend"}}) {
        GoTo(lesson);
        WaitForHelp();
        Tap(*Find(friendly));
        EXPECT_FALSE(Hears("wrong")) << lesson;
    }
}

// After two mistakes the right card swells until it is found.
TEST_F(LessonGames, ATestShowsTheRightCardOnlyWhileItIsAskedFor) {
    Play("open Ways\nlevel 6\nwait scene scene_1");
    Ref<GameCard> game = FindComponent<GameCard>();
    auto tap = [&](bool isRight, int which) {
        for (int i = 0; i < 200 && !game->IsAsking(); ++i) PlayFor(0.1);
        auto question = size_t(game->kpCount);
        for (size_t slot = 0; slot < game->kpObjs.size(); ++slot)
            if ((game->kpRandNums[question][slot] == game->kpNums[question] + 1) == isRight && which-- == 0)
                return game->kpObjs[slot]->Get<PointerEvents>()->OnPointerDown({});
    };
    auto swells = [&] {
        for (int i = 0; i < 20; ++i, PlayFor(0.1))
            if (std::ranges::any_of(game->kpObjs, [](auto& card) { return card->LocalScale().x > 1.01f; })) return true;
        return false;
    };
    tap(false, 0);
    tap(false, 1);
    EXPECT_TRUE(swells());
    tap(true, 0);
    for (int i = 0; i < 200 && !game->IsAsking(); ++i) PlayFor(0.1);
    EXPECT_FALSE(swells()) << "another one is asked for";
}

// b is called "bō" there, not "bee". These levels have all games of the course.
TEST_F(LessonGames, CallLettersInChinese) {
    for (std::string game : {"1 scene_1", "1 scene_2", "1 scene_3", "2 scene_1", "2 scene_2", "2 scene_3", "3 scene_1", "3 scene_2", "4 scene_1"}) {
        SCOPED_TRACE(game);
        auto heard = PlayWrongly("pinyin " + game);
        EXPECT_FALSE(heard.empty());
        for (auto& text : heard) {
            auto rest = Unquoted(text);
            EXPECT_TRUE(std::ranges::none_of(rest, [](char c) { return c >= 'a' && c <= 'z'; })) << text;
        }
        Play("wait scene SpellMainScene");
    }
}

}  // namespace
