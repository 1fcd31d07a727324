/*
 * Checks that a child's progress with characters survives lost connections, full disks, broken
 * files, killed programs and changes of child or device. Most tests change a status through the
 * dictionary service, disturb the servers or the database, restart or log in again, and then
 * compare what this device knows with what the servers know. Progress that is still unsent wins
 * over the server, while progress already sent gives way to it. The singletons, the wall clock and
 * the data folder are shared, so tests that change the clock or folder put them back.
 */
#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "../account/family.h"
#include "../engine/full_disk.h"
#include "../killed_program.h"
#include "account/learned_today.h"
#include "account/login_step.h"
#include "account/user_api.h"
#include "base/path_helper.h"
#include "net/api.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"

namespace {

constexpr int kFire = 9;  // 火
using Status = ChineseDictionaryUserInfo::Status;

// Starts each test with a logged-in child. The helpers come in two kinds: those that use the app's
// services, and those that speak to the servers directly as another device would.
class Characters : public Family {
protected:
    void SetUp() override {
        Family::SetUp();
        LogIn("13800000001");
    }
    // The member is set before the dictionary is updated, because the records belong to that
    // member. A failed ASSERT leaves only this function, and the test itself goes on.
    static void LogIn(const std::string& phone) {
        auto login = Get(Make<UserApi>(Literacy())->MobileLoginByOther(phone));
        ASSERT_EQ(login.Code, 0) << login.ErrMsg;
        Membership::Instance().SetUserInfo(login.Data);
        ASSERT_TRUE(Get(Dictionary().UpdateChineseDatas()));
    }
    static const Course& Literacy() { return CourseOf(AppType::Chinese); }
    static ChineseDictionaryService& Dictionary() { return ChineseDictionaryService::getInstance(); }
    static ChineseSkipService& Skipped() { return ChineseSkipService::getInstance(); }

    // Goes through the complete list, as a screen would, and gives a default record if the id
    // isn't there.
    static ChineseDictionaryData Known(int wordId) {
        for (auto& character : Dictionary().GetChineseDataListByType(ChineseDictionaryService::All))
            if (character.wordId == wordId) return character;
        return {};
    }
    // Marks the character as fully learned, then plays half a second so that the upload can leave.
    static void Learn(int wordId) {
        Dictionary().UpdateStatus({ChineseDictionaryUserInfo::AllDone(wordId, Membership::Instance().UserId())});
        PlayFor(0.5);
    }
    static void AfterLogin() {
        Dictionary().UpdateLocalStatus();
        Skipped().GetSkipWordList();
        GameManager::DestoryInstance();  // the hub makes a host of its own while the servers still answer
        PlayFor(1);
    }

    // The child's other device: it sends a status, and reads what the servers know.
    static void OtherDeviceTells(int wordId, int status) {
        HttpForm form;
        form.Add("user_id", std::to_string(Membership::Instance().UserId()));
        form.Add("data", R"([{"word_id":)" + std::to_string(wordId) + R"(,"status":)" + std::to_string(status) + "}]");
        ASSERT_TRUE(Get(Api(Literacy()).Post("v1/progress/save-word-new", form)).ok);
    }
    // A character without a row on the server counts as new.
    static int OtherDeviceSees(int wordId) {
        auto reply = Get(Api(Literacy()).Get("v1/progress/word-new", {{"user_id", std::to_string(Membership::Instance().UserId())}}));
        for (auto& row : reply.List<ChineseDictionaryUserInfo>().Data)
            if (row.wordId == wordId) return row.status;
        return Status::New;
    }
};

TEST_F(Characters, LearnedWithoutANetworkAreSentLaterAndOverruleTheServer) {
    // The server first holds the lower status, so the end shows that the unsent one has overruled
    // it.
    OtherDeviceTells(kFire, Status::Met);
    Standin::Misbehave("*", "refuse");
    Learn(kFire);
    RestartProgram();
    AfterLogin();
    // Nothing has reached a server yet, so this status comes from what the device saved before the
    // restart.
    EXPECT_EQ(Known(kFire).status, Status::Learned);

    RestartProgram();
    Standin::BehaveWell();
    AfterLogin();
    EXPECT_EQ(Known(kFire).status, Status::Learned);
    EXPECT_EQ(OtherDeviceSees(kFire), Status::Learned);
}

TEST_F(Characters, WhatAChildKnewInTheOldDictionaryIsCarriedOver) {
    // Sent to the older save-word, not to save-word-new. The status has to come over at the next
    // login.
    HttpForm form;
    form.Add("user_id", std::to_string(Membership::Instance().UserId()));
    form.Add("data", R"([{"word_id":)" + std::to_string(kFire) + R"(,"status":1}])");
    ASSERT_TRUE(Get(Api(Literacy()).Post("v1/progress/save-word", form)).ok);
    AfterLogin();
    EXPECT_EQ(Known(kFire).status, Status::Met);
}

TEST_F(Characters, LearnedOnAFullDiskAreSentOnceAndStillShow) {
    // Imitates a full disk for one kind of change: the trigger aborts the statement. A temporary
    // trigger belongs to its connection, so CloseDB removes it.
    auto full = [](const char* change) {
        auto trigger = "CREATE TEMP TRIGGER full BEFORE " + std::string(change) + " BEGIN SELECT RAISE(ABORT, 'database or disk is full'); END";
        DBManager::Instance().GetConnection().Run(trigger.c_str());
    };
    full("INSERT ON new_chinese_user");
    Learn(kFire);
    // The row could not be written, yet the character shows as learned and has reached the server.
    EXPECT_EQ(Known(kFire).status, Status::Learned);
    EXPECT_EQ(OtherDeviceSees(kFire), Status::Learned);

    DBManager::Instance().CloseDB();
    full("DELETE ON unsent");  // so that the character stays marked as unsent
    Learn(kFire + 1);
    // Also clears the recorded paths, so the check below sees later requests only. A mark that
    // can't be deleted must not cause the same upload again and again.
    Standin::BehaveWell();
    PlayFor(0.5);
    EXPECT_TRUE(Standin::AskedPaths().empty());
    DBManager::Instance().CloseDB();
    RestartProgram();
    EXPECT_EQ(Known(kFire).status, Status::Learned);

    full("INSERT ON new_chinese_user");
    // Now neither the table nor the servers accept the character. It must still be known once the
    // trigger is gone and the program has restarted.
    Standin::Misbehave("*", "refuse");
    Learn(kFire + 2);
    DBManager::Instance().CloseDB();  // there is room again
    RestartProgram();
    EXPECT_EQ(Known(kFire + 2).status, Status::Learned);
}

TEST_F(Characters, OneChildsUploadDoesntHoldUpTheNext) {
    // The answer takes 5 seconds and Learn plays half a second, so the first child's upload is
    // still open when the second child logs in.
    Standin::Misbehave("v1/progress/save-word-new", "delay 5");
    Learn(kFire);
    LogIn("13800000002");
    Standin::BehaveWell();
    Learn(kFire);
    EXPECT_EQ(OtherDeviceSees(kFire), Status::Learned);
}

// Its rows only say that the child has met the characters.
TEST_F(Characters, AnOlderServiceNeverUndoesProgress) {
    auto words = Get(Api(Literacy()).Get("v1/word/all")).List<ChineseDictionaryInfo>().Data;
    ASSERT_GT(words.size(), 2u);
    HttpForm form;
    form.Add("user_id", std::to_string(Membership::Instance().UserId()));
    // Doubled braces stand for single ones in a format text. The rows carry no status.
    form.Add("data", fmt::format(R"([{{"word_id":{}}},{{"word_id":{}}}])", words[0].wordId, words[1].wordId));
    ASSERT_TRUE(Get(Api(Literacy()).Post("v1/progress/save-word", form)).ok);
    // The two lists are matched by the character itself, without assuming that their ids agree.
    int learned = Dictionary().GetChineseByWord(words[0].word)->wordId, met = Dictionary().GetChineseByWord(words[1].word)->wordId;
    // Only the newer service refuses, so the learned status stays on this device while the older
    // one says merely met.
    Standin::Misbehave("v1/progress/save-word-new", "refuse");
    Learn(learned);
    Standin::BehaveWell();
    AfterLogin();
    EXPECT_EQ(Known(learned).status, Status::Learned);
    EXPECT_EQ(Known(met).status, Status::Met);
}

TEST_F(Characters, ATestOnAnotherDeviceMayTakeACharacterBack) {
    // This status was sent successfully, so the lower one from the other device is a later
    // decision and not a stale one.
    Learn(kFire);
    OtherDeviceTells(kFire, Status::Met);
    AfterLogin();
    EXPECT_EQ(Known(kFire).status, Status::Met);
}

TEST_F(Characters, BelongToTheChildWhoLearnedThem) {
    Learn(kFire);
    // The 0 is no character and is dropped, so 12 and 45 come back at the end.
    Skipped().SaveSkipWordList("12,0,45");
    PlayFor(0.5);
    LogIn("13800000002");
    EXPECT_EQ(Known(kFire).status, Status::New);
    EXPECT_TRUE(Skipped().GetList().empty());
    Skipped().SaveSkipWordList("7");
    PlayFor(0.5);

    LogIn("13800000001");
    // Logging in again brings back the first child's data, untouched by the second child's 7.
    EXPECT_EQ(Known(kFire).status, Status::Learned);
    EXPECT_EQ(Skipped().GetListForInt(), (std::vector{12, 45}));
}

TEST_F(Characters, ABrokenDatabaseIsSetAsideAndFilledFromTheServers) {
    auto file = PathHelper::GetSaveDirectory(Literacy()) + "ChineseData.db";
    struct Damage {
        const char* name;
        void (*damage)(const std::string& file);
    };
    // The lambdas capture nothing, so they convert to plain function pointers.
    constexpr Damage kDamages[] = {
        {"other bytes", [](auto& file) { std::ofstream(file) << std::string(5000, 'x'); }},
        {"half of it", [](auto& file) { std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2); }},
        {"a gap", [](auto& file) {
             // Opened for reading and writing, because opening for writing alone would empty the
             // file. The zeros go over the bytes from 4096 on and the beginning stays intact.
             std::fstream stream(file, std::ios::in | std::ios::out | std::ios::binary);
             stream.seekp(4096);
             stream << std::string(20'000, '\0');
         }},
    };
    Learn(kFire);
    for (auto& [name, damage] : kDamages) {
        SCOPED_TRACE(name);
        // The program lets go of the file before it is damaged.
        World::Shutdown();
        damage(file);
        RestartProgram();
        ASSERT_TRUE(Get(Dictionary().UpdateChineseDatas()));
        AfterLogin();
        EXPECT_EQ(Dictionary().Characters().size(), 1200u);
        EXPECT_EQ(Dictionary().GetChineseByLevelId(11)->word, "山") << "the levels between are tests";
        // The status can't be relied on to survive in the damaged file. It was uploaded before the
        // loop and comes back with the login.
        EXPECT_EQ(Known(kFire).status, Status::Learned);
        EXPECT_TRUE(std::filesystem::exists(file + ".broken"));
        // Removed so that the next kind of damage has to produce its own copy.
        std::filesystem::remove(file + ".broken");
    }
}

TEST_F(Characters, AListThatRepeatsItselfOrHasGapsStillServes) {
    // Makes the service once before the rows are replaced. Destroying it afterwards forces the
    // next call to read the new rows.
    Dictionary();
    auto& data = DBManager::Instance().GetConnection();
    data.Run("DELETE FROM new_chinese");
    // The first two rows carry the same numbers and so claim the same level, the second has a
    // NULL, and the fourth has no character.
    data.Run("INSERT INTO new_chinese VALUES (1, '人', 1, 1, '', ''), (2, '口', 1, 1, 'a', NULL), (3, '手', 0, 1, '', ''), (4, '', 9, 1, '', '')");
    ChineseDictionaryService::DestoryInstance();
    EXPECT_EQ(Dictionary().GetChineseDataListByType(ChineseDictionaryService::All).size(), 4u);
    // Of the two characters with this level, the first one is found.
    EXPECT_EQ(Dictionary().GetChineseByLevelId(1)->word, "人");
    EXPECT_FALSE(Dictionary().GetChineseUserInfo(77));
}

TEST_F(Characters, SkippedOnesStayUntilAServerHasSaidOtherwise) {
    Skipped().SaveSkipWordList("12,45");
    PlayFor(0.5);
    // No connection, an unreadable answer and a server error all say nothing about the list, so it
    // must not be emptied.
    for (auto* trouble : {"refuse", "garbage", "error"}) {
        Standin::Misbehave("v1/skip-word/list", trouble);
        AfterLogin();
        EXPECT_EQ(Skipped().GetListForInt(), (std::vector{12, 45})) << trouble;
    }
    // A change made without a network is sent after the next login.
    Standin::Misbehave("*", "refuse");
    // Takes 12 out of the list, and the next Toggle adds 7 at the end: 12,45 becomes 45 and then
    // 45,7.
    Skipped().Toggle(12);
    {
        // Lasts until the end of the block, so the change to 7 is made while the disk is full and
        // the restart finds room again.
        FullDisk full;
        Skipped().Toggle(7);
    }
    RestartProgram();
    Standin::BehaveWell();
    AfterLogin();
    EXPECT_EQ(Skipped().GetListForInt(), (std::vector{45, 7}));
    // A change made on another device arrives.
    HttpForm form;
    // Replaces the whole list on the server. This device has nothing unsent any more, so 45
    // disappears here too.
    form.Add("user_id", std::to_string(Membership::Instance().UserId()));
    form.Add("word_id", "7");
    ASSERT_TRUE(Get(Api(Literacy()).Post("v1/skip-word/save", form)).ok);
    AfterLogin();
    EXPECT_EQ(Skipped().GetListForInt(), (std::vector{7}));
}

TEST_F(Characters, DontComeBackAfterTheCourseWasReset) {
    // The skip list is either unsent or still under way when the course is reset. Neither may
    // bring the old list back.
    for (auto* trouble : {"refuse", "delay 3"}) {
        Standin::Misbehave("v1/skip-word/save", trouble);
        Skipped().SaveSkipWordList("12,45");
        // Learn plays half a second of these 2, so the reset happens while the upload is open. The
        // 4 seconds below outlast both delays.
        Standin::Misbehave("v1/progress/save-word-new", "delay 2");
        Learn(kFire);
        Standin::BehaveWell();
        StudyProgressService::getInstance().ResetProgress({});
        PlayFor(4);
        EXPECT_EQ(OtherDeviceSees(kFire), Status::New) << trouble;
        EXPECT_EQ(Known(kFire).status, Status::New) << trouble;
        // A login is when unsent changes are sent, so a list left over from before the reset would
        // show up here.
        AfterLogin();
        EXPECT_TRUE(Skipped().GetListForInt().empty()) << trouble;
    }
}

// A parent has given up waiting, and another child is playing when the servers answer.
TEST_F(Characters, OfTheNextChildArentChangedByLateAnswers) {
    Learn(kFire);
    LogIn("13800000002");
    Standin::Misbehave("v1/progress/save-word-new", "delay 2");
    Standin::Misbehave("v1/progress/word-new-progress", "delay 2");
    Learn(kFire);
    // The second child's upload, reset and progress request have all begun before the first child
    // returns.
    StudyProgressService::getInstance().ResetProgress();
    RunInBackground(Ignore(Make<UserDal>()->GetWordNewProgress()));
    PlayFor(0.5);
    Standin::BehaveWell();
    LogIn("13800000001");
    // Set after the login, so a late count for the other child would overwrite it and be noticed.
    SetLearnedToday(3);
    PlayFor(4);
    EXPECT_EQ(Known(kFire).status, Status::Learned);
    EXPECT_EQ(OtherDeviceSees(kFire), Status::Learned);
    EXPECT_EQ(LearnedToday(), 3);
}

// A mistake in a test takes nothing from today, nor does a test that went well add to it.
TEST_F(Characters, LearnedTodayAreThoseWhoseLevelsWereDoneToday) {
    auto counted = [] {
        // The -1 can't be a count, so a request that stores nothing is noticed.
        SetLearnedToday(-1);
        (void)Get(Make<UserDal>()->GetWordNewProgress());
        return LearnedToday();
    };
    auto& progress = StudyProgressService::getInstance();
    constexpr int kTest = 6;
    Learn(kFire);
    progress.UpdateProgressForLevel(StudyProgressService::GetLevleIdForWordId(kFire), StudyType::Game, 1);
    // The test level is finished too, but it teaches no character and must not raise the count.
    progress.UpdateProgressForLevel(kTest, StudyType::Game, 1);
    // Characters 1 to 5 become learned without their levels being finished today, so just the
    // first one, kFire, counts.
    for (int word = 1; word < kTest; ++word) Learn(word);
    EXPECT_EQ(counted(), 1);
    OtherDeviceTells(kFire, Status::Met);
    // The status has gone back to met, yet its level was done today, so the count stays 1.
    EXPECT_EQ(counted(), 1);

    SetLearnedToday(2);
    (void)Get(Make<UserDal>()->GetWordNewProgress());
    // The servers would give 1, and the higher number on the device is kept.
    EXPECT_EQ(LearnedToday(), 2) << "one is still on its way";

    double now = Time::Wall();
    // Moves the clock on by 86,400 seconds, one day. The character is learned again on the new
    // day, but its level was done the day before, so it counts 0.
    Time::SetWall(now + 24 * 60 * 60);
    OtherDeviceTells(kFire, Status::Learned);
    EXPECT_EQ(counted(), 0);
    Time::SetWall(now);
}

TEST_F(Characters, LearnedTodayEndsWithTheDay) {
    SetLearnedToday(4);
    EXPECT_EQ(LearnedToday(), 4);
    double now = Time::Wall();
    Time::SetWall(now + 24 * 60 * 60);
    EXPECT_EQ(LearnedToday(), 0);
    Time::SetWall(now);
}

// This is the program that gets killed: it changes a hundred characters at once, again and again. Only the test below starts it.
TEST(KilledDictionary, DISABLED_WritesForEver) {
    // The folder comes from the test that starts this program and is set before the service is
    // first used.
    Folders::SetPersistent(std::getenv("KILLED_FOLDER"));
    for (int round = 0;; ++round) {
        std::vector<ChineseDictionaryUserInfo> all;
        // All hundred get the same status, and it alternates with each round, so a half-written
        // round would show two different ones.
        for (int word = 1; word <= 100; ++word) all.push_back(round % 2 ? ChineseDictionaryUserInfo::AllDone(word, 0) : ChineseDictionaryUserInfo::ToRepeat(word, 0));
        ChineseDictionaryService::getInstance().UpdateStatus(all);
        Step();
    }
}

TEST(Killed, AProgramLeavesTheOldOrTheNewStateOfTheDictionary) {
    auto before = Folders::Persistent(), folder = testing::TempDir() + "killed-dictionary/";
    std::filesystem::remove_all(folder);
    Folders::SetPersistent(folder);
    // The number of kills can be set from outside and is 12 otherwise. Extra kills happen only
    // while nothing has been seen, up to ten times that number.
    auto* wanted = std::getenv("MOKALA_KILLS");
    // Collects the statuses found after the kills. If it stays empty, the loop has checked
    // nothing.
    std::set<int> seen;
    // A busy machine gets a few more kills, each after a longer time, until something has been written.
    for (int kills = 0, most = wanted ? std::atoi(wanted) : 12; kills < most || (seen.empty() && kills < 10 * most); ++kills) {
        {
            // Lives to the end of the block, so this process opens the database only after the
            // other one has gone.
            KilledProgram program("KilledDictionary*", {{"KILLED_FOLDER", folder}});
            // Waits up to 10 seconds for the first sign of a database, so that the start of the
            // program doesn't use up the time before the kill.
            for (int i = 0; i < 1000 && ListFiles(folder, "*.db*").empty() && !std::filesystem::exists(folder + "Config"); ++i) usleep(10'000);
            // Spreads the kills over different moments. With 12 kills, number 8 waits 20 + 37 * 8
            // = 316 ms and number 9 just 20 ms. From number 12 on the added part doubles: 20 + 37
            // * 3 * 2 = 242 ms.
            usleep(unsigned(20'000 + 37'000 * (kills % 9) * (1 + kills / most)));
        }
        // Drops the services and the connection, so that the list below is read afresh from the
        // file the killed program left.
        World::Shutdown();
        DBManager::Instance().CloseDB();
        auto list = ChineseDictionaryService::getInstance().GetChineseUserInfoListByUerId();
        if (list.empty()) continue;  // it had just begun
        ASSERT_EQ(list.size(), 100u);
        // A mixture would mean that a part of one round was kept without the rest.
        for (auto& known : list) ASSERT_EQ(known.status, list.front().status) << "after kill " << kills;
        seen.insert(list.front().status);
    }
    EXPECT_FALSE(seen.empty()) << "the program never wrote anything";
    World::Shutdown();
    DBManager::Instance().CloseDB();
    // The folder applies to the whole process, so later tests need the former one back.
    Folders::SetPersistent(before);
    std::filesystem::remove_all(folder);
}

TEST_F(Characters, OfLearnedLevelsGetTheirMissingRecords) {
    for (int level : {1, 2}) StudyProgressService::getInstance().UpdateProgressForLevel(level, StudyType::Game, 1);
    // Finishing a level doesn't itself write the character's record, which is the gap that the
    // check then fills.
    EXPECT_EQ(Known(1).status, Status::New);
    StartTask(Dictionary(), Dictionary().CheckChineseDataIsRight());
    PlayFor(0.1);
    EXPECT_EQ(Known(1).status, Status::Learned);
    // Both finished levels have their record now, and nothing else was marked.
    EXPECT_EQ(Dictionary().CountChineseData(Status::Learned), 2);
}

TEST_F(Characters, TheirFileTakesOtherTablesToo) {
    auto& data = DBManager::Instance();
    data.CreateTable("toys", {"name", "count"}, {"TEXT", "INTEGER"});
    // The second name is itself a piece of SQL. Put into the statement as it is, it would match
    // both rows, and the update would change the ball's 3 as well.
    for (auto* name : {"ball", "x' OR 1=1 --"}) data.InsertValues("toys", {name, "3"});
    data.UpdataData("toys", {"count", "5"}, {"name", "x' OR 1=1 --"});
    // The rows come back as one flat list of texts, field after field, so numbers are texts too.
    EXPECT_EQ(data.GetDataBySqlQuery("toys"), (DBManager::Texts{"ball", "3", "x' OR 1=1 --", "5"}));
    EXPECT_EQ(NumberIn(data.SelectData("toys", {"count"}, {"name", "ball"}).at(0)[0]), 3);
    // Without a condition every row would match, so the call throws and the table stays as it is.
    EXPECT_THROW(data.DeleteValues("toys", {}), std::exception) << "all of them?";
    // Names and values alternate, so this means name ball and count 3. One row is left.
    data.DeleteValues("toys", {"name", "ball", "count", "3"});
    EXPECT_EQ(data.SelectFullTableData("toys").size(), 1u);
    data.AddCloumn("toys", "weight");
    EXPECT_TRUE(data.IsExistColumn("toys", "weight"));
    data.DeleteTable("toys");
    EXPECT_FALSE(data.isExistTable("toys"));

    data.CreateTable<ChineseDictionaryInfo>();
    data.Insert(ChineseDictionaryInfo{1, "人", 7});
    // The table is named after the type. The fields not given are stored as 0 and empty texts.
    EXPECT_EQ(data.GetDataBySqlQuery("ChineseDictionaryInfo"), (DBManager::Texts{"1", "人", "7", "0", "", ""}));
    data.DeleteTable("ChineseDictionaryInfo");
}

}  // namespace
