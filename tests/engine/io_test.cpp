/*
 * Checks what the program keeps on disk: files, hashes and ciphers, JSON, the fence, databases and
 * preferences. Tests that touch the disk build on InFolder, which gives each an empty folder and
 * afterwards restores the persistent folder. Many bring about a real failure, such as a device
 * that is always full, a killed process or overwritten pages, and then read the file again to see
 * what survived. Preferences are checked by calling Reload, so that values come from the file and
 * not from memory.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/io/database.h"
#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/io/json.h"
#include "engine/io/preferences.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "full_disk.h"
#include "play.h"

namespace {

namespace fs = std::filesystem;

// The process number in the folder's name keeps test programs running side by side apart. SetUp
// also clears what an earlier program with the same number may have left.
class InFolder : public testing::Test {
protected:
    void SetUp() override {
        folder = fs::temp_directory_path() / ("mokala-test-" + std::to_string(getpid()));
        fs::remove_all(folder);
        fs::create_directories(folder);
    }
    void TearDown() override {
        Preferences::Reload();
        // Put back before the folder is deleted, so the persistent folder does not point at
        // something that is gone.
        Folders::SetPersistent(dataFolder);
        fs::remove_all(folder);
    }

    // dataFolder is filled in as the fixture is constructed, before a test body can call
    // SetPersistent, so it holds the folder to return to.
    std::string folder, dataFolder = Folders::Persistent();
};
using Files = InFolder;

TEST_F(Files, AFailedWriteLeavesTheOldFileWhole) {
    // The name really contains %20. If the file URL were decoded, the second write would make
    // another file and the listing would show two names. The listing also proves that no temporary
    // file stays behind.
    std::string path = folder + "/a%20 b.txt";
    ASSERT_TRUE(WriteFile(path, "old"));
    ASSERT_TRUE(WriteFile("file://" + path, "new"));
    EXPECT_EQ(*ReadFile("file://" + path), "new");
    EXPECT_EQ(ListFiles(folder), std::vector<std::string>{"a%20 b.txt"});

    // /dev/full is a device and not a folder, so this path can't be opened at all. That failure
    // must not be taken for a full disk.
    auto full = WriteFile("/dev/full/x", "1");
    EXPECT_FALSE(full);
    EXPECT_FALSE(IsDiskFull(full.Error()));
}

TEST_F(Files, AFolderInTheWayGoesAside) {
    ASSERT_TRUE(WriteFile(folder + "/from", "moved"));
    // Each way leaves its own name as the file's content, so one comparison serves all three. The
    // folder in the way is not empty, which rules out simply removing it with rmdir.
    std::pair<std::string, std::function<Result<>(const std::string&)>> ways[] = {
        {"written", [](auto& path) { return WriteFile(path, "written"); }},
        {"grown", [](auto& path) { return AppendedFile::Open(path)->Write("grown"); }},
        {"moved", [&](auto& path) { return MoveFile(folder + "/from", path); }}};
    for (auto& [name, write] : ways) {
        ASSERT_TRUE(MakeFolders(folder + "/" + name + "/inside"));
        EXPECT_TRUE(write(folder + "/" + name)) << name;
        EXPECT_EQ(ReadFile(folder + "/" + name).ValueOr(""), name);
    }
}

TEST_F(Files, UnfinishedFilesOfADeadProgramAreDeleted) {
    // The number before the dash is the writer's process. 4194305 lies above the largest process
    // number Linux gives out, 4194304, so its writer can't be running; own carries the number of
    // this very program. The name brand.new has the ending but no number, and must be left alone.
    auto half = folder + "/a/Res.txt.4194305-7.new", own = folder + "/b." + std::to_string(getpid()) + "-1.new";
    for (auto& path : {half, own, folder + "/a/brand.new"}) {
        ASSERT_TRUE(MakeFolders(path.substr(0, path.rfind('/'))));
        ASSERT_TRUE(WriteFile(path, "x"));
    }
    DeleteUnfinished(folder);
    EXPECT_FALSE(FileExists(half));
    EXPECT_TRUE(FileExists(own) && FileExists(folder + "/a/brand.new"));
}

TEST_F(Files, AFullDiskIsAnErrorOfItsOwn) {
    // On Linux this device opens normally and refuses each write for lack of space, so the error
    // has to come from Write and not from Open.
    auto file = AppendedFile::Open("/dev/full");
    ASSERT_TRUE(file);
    auto written = file->Write("x");
    ASSERT_FALSE(written);
    EXPECT_TRUE(IsDiskFull(written.Error()));
    EXPECT_NE(written.Error().details.find("Disk full"), std::string::npos);
}

TEST_F(Files, AnInterruptedFileIsContinued) {
    std::string path = folder + "/pack.temp";
    ASSERT_TRUE(AppendedFile::Open(path)->Write("1234"));
    auto file = AppendedFile::Open(path);
    // Opening an existing file keeps its content and counts it: 4 bytes are there, 2 are added,
    // and the result is 123456.
    EXPECT_EQ(file->Length(), 4);
    ASSERT_TRUE(file->Write("56"));
    ASSERT_TRUE(file->Close());
    // Something already stands at the target, so the move has to replace it.
    ASSERT_TRUE(WriteFile(folder + "/pack", "older"));
    ASSERT_TRUE(MoveFile(path, folder + "/pack"));
    EXPECT_EQ(*ReadFile(folder + "/pack"), "123456");
    EXPECT_FALSE(FileExists(path));
}

TEST_F(Files, TreesAreCopiedListedAndDeleted) {
    ASSERT_TRUE(MakeFolders(folder + "/a/b"));
    for (auto* name : {"a/level10.png", "a/level2.png", "a/x.mp3", "a/b/deep"})
        ASSERT_TRUE(WriteFile(folder + "/" + name, name));
    ASSERT_TRUE(CopyTree(folder + "/a", folder + "/c"));
    // Numbers in names are compared as numbers: 2 comes before 10, where comparing characters
    // would put level10 first. The names are relative to the listed folder.
    EXPECT_EQ(ListFiles(folder + "/c", "*.png"), (std::vector<std::string>{"level2.png", "level10.png"}));
    EXPECT_EQ(*ReadFile(folder + "/c/b/deep"), "a/b/deep");
    ASSERT_TRUE(DeleteTree(folder + "/c"));
    EXPECT_FALSE(FolderExists(folder + "/c"));
}

TEST(FileNames, OnlyPlainOnesPass) {
    // Two dots are refused only as the whole name, so ..a passes.
    for (auto* name : {"a", "头像.png", "..a", "a b"}) EXPECT_TRUE(IsPlainFileName(name)) << name;
    // A backslash separates folders too. The last name needs its length of 3, since the zero would
    // otherwise end it at a, which is a plain name.
    for (std::string name : {std::string(), std::string("."), std::string(".."), std::string("a/b"),
                             std::string("..\\b"), std::string("a\0b", 3)})
        EXPECT_FALSE(IsPlainFileName(name)) << name;
}

// ---------- Hashes and ciphers

TEST(Hashes, KnownAnswers) {
    EXPECT_EQ(HexText(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(HexText(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    // The literal is in two parts because a is a hex digit and would be read as part of \xD0.
    EXPECT_EQ(ToGb2312("中a"), "\xD6\xD0" "a");
    EXPECT_EQ(FromGb2312("\xD6\xD0" "a"), "中a");
}

TEST(Hashes, Base64BothWaysInBothAlphabets) {
    struct Case {
        std::string bytes, text;
    };
    // The last case yields the two characters in which the alphabets differ: FB FF BF splits into
    // the six-bit values 62, 63, 62, 63, written +/+/ here and -_-_ in the URL-safe form.
    for (auto& [bytes, text] : {Case{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF\xBF", "+/+/"}}) {
        EXPECT_EQ(Base64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    EXPECT_EQ(UrlSafeBase64("\xFB\xFF\xBF"), "-_-_");
    // Reading accepts either alphabet, skips line breaks and does without the padding.
    EXPECT_EQ(FromBase64("-_\r\n-_"), "\xFB\xFF\xBF");
    EXPECT_EQ(FromBase64("Zg"), "f");
    // In turn: too few bits for one byte, a letter after the padding, a character outside the
    // alphabet, and text that is not ASCII.
    for (auto* broken : {"Z", "Zg=a", "Z!==", "中文"}) EXPECT_FALSE(FromBase64(broken)) << broken;
}

TEST_F(Files, TheStoreHashesInBlocksOfFourMegabytes) {
    constexpr size_t kBlock = 4 << 20;
    // The sizes lie around the edge of a block of 4,194,304 bytes: an exact block still counts as
    // one, and a single byte more makes two.
    for (size_t size : {size_t(0), size_t(5), kBlock, kBlock + 1, 2 * kBlock}) {
        std::string bytes(size, 'x'), path = folder + "/pack.zip";
        ASSERT_TRUE(WriteFile(path, bytes));
        auto hash = ObjectStoreHash(path);
        ASSERT_TRUE(hash);
        EXPECT_EQ(hash, ObjectStoreHashOf(bytes)) << size;
        // The first byte tells the two forms apart: 0x16 for up to one block, 0x96 for more. In
        // the second form the rest is the SHA-1 of the blocks' own SHA-1s joined together, as the
        // check for kBlock + 1 spells out with a full block and a lone x.
        EXPECT_EQ(FromBase64(*hash)->front(), size <= kBlock ? '\x16' : '\x96') << size;
        if (size == kBlock + 1)
            EXPECT_EQ(FromBase64(*hash)->substr(1), Sha1(Sha1(std::string(kBlock, 'x')) + Sha1("x")));
    }
    EXPECT_FALSE(ObjectStoreHash(folder + "/none"));
}

TEST(Ciphers, EncipheredTextComesBackAndWrongKeysGiveNone) {
    // The plain text is 15 characters of 3 bytes, 45 in all, so it does not fill its last block of
    // 16 and its exact length has to be restored.
    std::string key(32, 'k'), start(16, 's'), plain = "十六个字节正好的一段话还多一点";
    EXPECT_EQ(DecipherCbc(EncipherCbc(plain, key, start), key, start), plain);
    EXPECT_EQ(DecipherEcb(EncipherEcb(plain, key), key), plain);
    EXPECT_EQ(HexText(EncipherEcb(std::string(16, 0), std::string(32, 0)).substr(0, 16)),
              "dc95c078a2408989ad48a21492842087");
    // 11 bytes can't be whole blocks. The 16 in the next check can, so there the refusal has to
    // come from what the deciphered block holds.
    EXPECT_FALSE(DecipherCbc("not a block", key, start));
    EXPECT_FALSE(DecipherEcb(std::string(16, 'x'), key));
}

// ---------- JSON

enum class Mood { Calm, Wild = 7 };

}  // namespace
SC_ENUM(Mood, Calm, Wild)

struct JsonWord {
    // These defaults show in the tests: a field absent from the JSON keeps the value it has here.
    int id = 3;
    std::string text;
    float share = 0.5f;
    Mood mood = Mood::Wild;
};
class JsonBook {
public:
    std::vector<JsonWord> words;
    std::map<int, std::vector<bool>> seen;
    int64_t Secret() const { return secret; }

private:
    // Lets the SC_RECORD below reach secret, which is private.
    SC_PRIVATE;
    int64_t secret = 5;
};
// Fields are written in the order they are listed here.
SC_RECORD(JsonWord, id, text, share, mood)
SC_RECORD(JsonBook, words, seen, secret)

namespace {

TEST(JsonRecords, AreWrittenInOrderAndReadWithDefaults) {
    JsonWord word{.id = 1, .text = "日\"\n\x01", .share = 16.f / 9};
    // The float 16/9 is written with seven digits, the control character as an escape, and the
    // enum as its number and not its name.
    EXPECT_EQ(ToJson(word), R"({"id":1,"text":"日\"\n\u0001","share":1.777778,"mood":7})");
    EXPECT_TRUE(Json::Parse(ToJson(JsonWord{.text = "\xe6\x97"}))) << "half a character costs nobody the file";

    // The first record lacks an id and has an unknown member; the second has null for a number.
    // None of this fails the read, while a value of the wrong kind, as in the two checks at the
    // end, does.
    auto read = FromJson<std::vector<JsonWord>>(R"([{"text":"月","unknown":[1]},{"id":null,"mood":0}])");
    ASSERT_TRUE(read);
    EXPECT_EQ((*read)[0].text, "月");
    EXPECT_EQ((*read)[0].id, 3);
    EXPECT_EQ((*read)[1].mood, Mood::Calm);
    EXPECT_FALSE(FromJson<std::vector<JsonWord>>(R"([{"id":"x"}])"));
    EXPECT_FALSE(FromJson<std::vector<JsonWord>>(R"({"id":1})"));
}

TEST(JsonRecords, PrivateFieldsAndNestedListsComeBack) {
    std::string text =
        R"({"words":[{"id":9,"text":"","share":0.5,"mood":7}],"seen":{"2":[true,false]},"secret":9007199254740993})";
    JsonBook book;
    ASSERT_TRUE(ReadJson(text, &book, ValueTypeOf<JsonBook>()));
    EXPECT_EQ(book.Secret(), 9007199254740993);
    EXPECT_EQ(WriteJson(&book, ValueTypeOf<JsonBook>()), text);
}

TEST(JsonTree, TellsKindsApartAndKeepsOrder) {
    auto tree = Json::Parse(R"({"z":1,"a":{"list":[null,true,3000000000,1.0,"t"]}})");
    ASSERT_TRUE(tree);
    EXPECT_EQ(tree->MemberName(0), "z");
    auto list = (*tree)["a"]["list"];
    using enum Json::Kind;
    // The list has five values, so index 5 lies past its end and gives Missing. 3000000000 is
    // above 2147483647 and therefore Int64, and 1.0 is Real although it is written back as 1.
    std::vector kinds{Null, Bool, Int64, Real, Text, Missing};
    for (size_t i = 0; i < kinds.size(); ++i) EXPECT_EQ(list[i].GetKind(), kinds[i]) << i;
    // Looking further into something missing gives Missing again, so a chain needs no check at
    // each step.
    EXPECT_EQ((*tree)["no"]["such"][3].GetKind(), Missing);
    EXPECT_EQ((*tree)["z"].GetKind(), Int);
    EXPECT_EQ(WriteJson(tree->Get()), R"({"z":1,"a":{"list":[null,true,3000000000,1,"t"]}})");
}

TEST(JsonTree, BrokenTextGivesAReason) {
    // 1e999 is too large for a double, and a million open brackets would exhaust the stack of a
    // reader that recursed without a limit. Text after a complete value is an error too.
    for (std::string text : {std::string(), std::string("{"), std::string("[1,]"), std::string("\"\xff\""),
                             std::string("1e999"), std::string(1'000'000, '['), std::string("{\"a\":1} x")}) {
        auto tree = Json::Parse(text);
        ASSERT_FALSE(tree) << text.substr(0, 20);
        EXPECT_GT(tree.Error().details.size(), 8u);
    }
}

// ---------- The fence around code modules

Task<> ReadInAMoment(std::string path, std::vector<std::string>& read) {
    // Puts the read off to a later frame, when the caller's fence is already gone. The path is
    // taken by value because the coroutine outlives the call; the vector has to outlive the task.
    co_await NextFrame();
    read.push_back(ReadFile(path).ValueOr("none"));
}

using Fence = InFolder;

TEST_F(Fence, HoldsForWorkThatBeganBehindItAndForNoOther) {
    std::string path = folder + "/secret";
    ASSERT_TRUE(WriteFile(path, "open"));
    auto before = Folders::Persistent();
    Folders::SetPersistent(folder + "/data");
    std::vector<std::string> read;
    Shared<Object> owner = new Object;
    // The worker only reads the file. The result is added on the main thread, so the vector is
    // never touched by two threads.
    auto onWorker = [&] {
        OnWorker([&, path] {
            auto text = ReadFile(path).ValueOr("none");
            OnMainThread([&, text] { read.push_back(text); });
        });
    };
    {
        // The file lies outside the persistent folder set above, so the fence hides it. The fence
        // ends with this block, before PlayFor runs the work, and both reads must still find
        // nothing: work keeps the fence it was started behind.
        FileFence fence;
        EXPECT_FALSE(FileExists(path));
        StartTask(*owner, ReadInAMoment(path, read));
        onWorker();
    }
    PlayFor(0.1);
    EXPECT_EQ(read, (std::vector<std::string>{"none", "none"}));

    // The same two pieces of work, started with no fence, now see the file.
    StartTask(*owner, ReadInAMoment(path, read));
    onWorker();
    PlayFor(0.1);
    EXPECT_EQ(read, (std::vector<std::string>{"none", "none", "open", "open"}));
    Folders::SetPersistent(before);
}

TEST_F(Fence, FoldersWithTheProgramsOwnFilesStayWhereTheyAre) {
    auto before = Folders::Persistent();
    Folders::SetPersistent(folder + "/data");
    std::string data = Folders::Persistent(), kept = data + "/edition/Config/child.txt", theirs = data + "/theirs";
    // Each file holds its own path as text, so the check of kept at the end would notice if the
    // other child.txt had taken its place.
    for (auto& path : {kept, theirs + "/Config/child.txt", theirs + "/game/score.txt"})
        ASSERT_TRUE(MakeFolders(std::filesystem::path(path).parent_path()) && WriteFile(path, path));
    {
        FileFence fence;
        // Both folders have kept somewhere below them, so replacing, deleting or moving either
        // would take it along.
        for (auto& holder : {data, data + "/edition"}) {
            EXPECT_FALSE(WriteFile(holder, "a file in its place"));
            EXPECT_FALSE(AppendedFile::Open(holder));
            EXPECT_FALSE(DeleteTree(holder));
            EXPECT_FALSE(MoveFile(holder, data + "/elsewhere"));
        }
        // Refused because theirs has a Config/child.txt as well, which would land on kept. The
        // game folder holds nothing of the kind and may be moved and deleted.
        EXPECT_FALSE(CopyTree(theirs, data + "/edition"));
        EXPECT_TRUE(MoveFile(theirs + "/game", data + "/games"));
        EXPECT_TRUE(DeleteTree(data + "/games"));
    }
    EXPECT_EQ(ReadFile(kept).ValueOr("gone"), kept);
    EXPECT_TRUE(DeleteTree(data + "/edition"));
    Folders::SetPersistent(before);
}

// ---------- Databases

class DatabaseFile : public InFolder {
protected:
    static constexpr int kWords = 2000;
    // These statements run at each opening, so they must do no harm to tables that already exist.
    // The row with id 1 comes from here and not from the loop in SetUp.
    static constexpr const char* kTables = R"(
        CREATE TABLE IF NOT EXISTS words (id INTEGER PRIMARY KEY, word TEXT);
        CREATE TABLE IF NOT EXISTS kept (shelf TEXT, name TEXT, PRIMARY KEY (shelf, name)) WITHOUT ROWID;
        INSERT OR IGNORE INTO words VALUES (1, 'first');
    )";
    void SetUp() override {
        InFolder::SetUp();
        file = folder + "/words.db";
        // Local to SetUp, so the database is closed before a test opens or damages the file.
        Database database(file, kTables);
        database.Together([&] {
            for (int64_t i = 2; i <= kWords; ++i) {
                // The long texts spread the table over many pages: 2000 rows of over 100 bytes
                // make more than 48 pages of 4096, so one lost page costs a small share of the
                // rows.
                database.Run("INSERT INTO words VALUES (?, ?)", {i, std::string(100, 'x')});
                database.Run("INSERT INTO kept VALUES ('shelf', ?)", {std::to_string(i) + std::string(100, 'y')});
            }
        });
    }
    static int Count(Database& database, const char* question) { return int(NumberIn(database.Run(question)[0][0])); }

    std::string file;
};

TEST_F(DatabaseFile, IsReadOnAFullDisk) {
    // Declared before the database so that it is destroyed after it: closing happens on the full
    // disk too.
    FullDisk full;
    Database database(file, kTables);
    EXPECT_EQ(Count(database, "SELECT COUNT(*) FROM words"), kWords);
    EXPECT_THROW(database.Run("INSERT INTO words VALUES (9999, 'one more')"), std::exception);
    // A failed write for lack of space must not pass for damage, which would set the file aside.
    EXPECT_FALSE(database.WasDamaged());
}

TEST_F(DatabaseFile, OfAnEarlierVersionGetsItsNewColumns) {
    // An existing table is left as it is by IF NOT EXISTS, so the new column has to be added
    // separately. It is listed first here although the old table lacks it; the check on word shows
    // that the old values stayed in their own column.
    Database database(file, "CREATE TABLE IF NOT EXISTS words (stars INTEGER NOT NULL DEFAULT 3, id INTEGER PRIMARY KEY, word TEXT)");
    EXPECT_EQ(Count(database, "SELECT COUNT(*) FROM words WHERE stars = 3 AND word != ''"), kWords);
}

TEST_F(DatabaseFile, ADamagedOneKeepsWhatCanBeRead) {
    // Rounds half the size down to the start of a page: 101 pages are 413,696 bytes, half is
    // 206,848, and the result is 204,800, the start of page 50 counted from 0.
    auto middle = std::filesystem::file_size(file) / 2 / 4096 * 4096;
    for (auto place : {uintmax_t(8 * 4096), middle}) {  // a page in each table
        // Opened for reading and writing, so the rest of the file stays; writing alone would empty
        // it first.
        std::fstream stream(file, std::ios::in | std::ios::out | std::ios::binary);
        stream.seekp(std::streamoff(place));
        stream << std::string(4096, '\0');
    }
    Database database(file, kTables);
    EXPECT_TRUE(database.WasDamaged());
    EXPECT_TRUE(FileExists(file + ".broken"));
    for (auto* question : {"SELECT COUNT(*) FROM words", "SELECT COUNT(*) FROM kept"}) {
        EXPECT_GT(Count(database, question), kWords / 2) << question;
        EXPECT_LT(Count(database, question), kWords) << question;
    }
    EXPECT_EQ(TextIn(database.Run("SELECT word FROM words WHERE id = 1")[0][0]), "first");
    // The highest id survives, so reading went on beyond the damaged page.
    EXPECT_EQ(Count(database, "SELECT MAX(id) FROM words"), kWords);
    // The first opening left a repaired file in place, so the next one finds nothing wrong.
    EXPECT_FALSE(Database(file, kTables).WasDamaged());
}

TEST_F(DatabaseFile, CanBeWrittenToWhateverItsHeaderSays) {
    for (int place : {0, 18, 47}) {  // the file's type, who may write, and the format of its tables
        SCOPED_TRACE(place);
        // The stream is a temporary and closes at the end of this statement, so the byte is in the
        // file before the database opens it. The rounds share one file, which is why the insert
        // below allows for row 9999 being there already.
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(place) << '\x09';
        Database database(file, kTables);
        EXPECT_NO_THROW(database.Run("INSERT OR REPLACE INTO words VALUES (9999, 'one more')"));
    }
}

// ---------- Preferences

using PreferencesFile = InFolder;

TEST_F(PreferencesFile, BelongsToOneProgramAtATime) {
    EXPECT_TRUE(Folders::LockPersistent());
    // The lock is refused to a second call even from the program that holds it.
    EXPECT_FALSE(Folders::LockPersistent());
}

TEST_F(PreferencesFile, AFolderThatCantBeWrittenIsntOpenElsewhere) {
    // A folder takes the place of the lock's file. The result is an exception, because false would
    // mean that another program has the folder open.
    ASSERT_TRUE(MakeFolders(folder + "/running"));
    Folders::SetPersistent(folder);
    EXPECT_THROW(Folders::LockPersistent(), fs::filesystem_error);
}

TEST_F(PreferencesFile, ComeBackAfterARestart) {
    Folders::SetPersistent(folder);
    Preferences::Reload();
    Preferences::SetInt("gold", 3);
    Preferences::SetFloat("volume", 1);
    Preferences::SetText("token", "机密");
    EXPECT_EQ(Preferences::GetInt("none", 7), 7);
    // Nothing calls Save here; the changes have to reach the disk by themselves within this time.
    PlayFor(2);

    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gold"), 3);
    EXPECT_EQ(Preferences::GetFloat("volume"), 1);
    EXPECT_EQ(Preferences::GetText("token"), "机密");
    Preferences::Delete("gold");
    EXPECT_FALSE(Preferences::Has("gold"));
    Preferences::Save();
    struct stat info;
    ASSERT_EQ(stat((folder + "/preferences.json").c_str(), &info), 0);
    // The owner alone may read and write the file.
    EXPECT_EQ(info.st_mode & 0777, 0600u);
}

TEST_F(PreferencesFile, SurviveAKillAtAnyMoment) {
    std::string path = folder + "/preferences.json", text(300'000, 'x');
    auto save = [&] { return WriteFile(path, ToJson(std::map<std::string, std::string>{{"text", text}}), 0600); };
    // A whole file must exist before the first kill, or a child killed early would leave nothing
    // to read.
    ASSERT_TRUE(save());
    for (int round = 0; round < 10; ++round) {
        auto child = fork();
        if (child == 0) {
            // The loop never ends, so the child can't go on into the rest of the test.
            for (;;) (void)save();
        }
        // The wait grows from 3,000 to 18,300 microseconds over the ten rounds, so that the kill
        // strikes at different points of a save.
        usleep(useconds_t(3000 + 1700 * round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        ASSERT_TRUE(FileExists(path));
        auto read = FromJson<std::map<std::string, std::string>>(*ReadFile(path));
        ASSERT_TRUE(read);
        EXPECT_EQ((*read)["text"].size(), text.size());
    }
}

// As a computer shuts down, the display often closes first, and its library then ends the program.
TEST_F(PreferencesFile, AreSavedEvenIfTheProgramExitsWhileWritingThem) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // starts this program again; a fork of it would have no workers
    setenv("FIRST_FOLDER", folder.c_str(), 0);  // the second program keeps what the first has set
    constexpr size_t kLength = 30'000'000;  // takes a moment to write
    auto exitWhileWriting = [&] {
        // The second program makes a folder of its own in SetUp and leaves through exit, which
        // skips TearDown, so it removes that folder here.
        fs::remove(folder);
        Folders::SetPersistent(std::getenv("FIRST_FOLDER"));
        Preferences::SetText("text", std::string(kLength, 'x'));
        // Starts the save. The loop then waits for the unfinished .new file to appear, so that the
        // exit falls in the middle of the writing.
        Step();
        while (ListFiles(Folders::Persistent(), "*.new").empty()) usleep(100);
        std::exit(0);
    };
    EXPECT_EXIT(exitWhileWriting(), testing::ExitedWithCode(0), "");
    unsetenv("FIRST_FOLDER");

    Folders::SetPersistent(folder);
    Preferences::Reload();
    // The full length shows that the exit waited for the write to finish.
    EXPECT_EQ(Preferences::GetText("text").size(), kLength);
}

TEST_F(PreferencesFile, WaitUntilTheDiskTakesThem) {
    Folders::SetPersistent(folder + "/full");
    // With its folder gone the file can't be written, which stands in for a disk that refuses.
    fs::remove(folder + "/full");
    Preferences::Reload();
    int refusals = 0;
    Preferences::NotSaved().Add([&](const std::string&) { ++refusals; });
    Preferences::SetInt("gold", 3);
    PlayFor(3);
    // More than one refusal shows that saving is tried again without a new change.
    EXPECT_GE(refusals, 2);
    // The listener refers to a local variable and must not outlive it.
    Preferences::NotSaved().RemoveAll();

    fs::create_directory(folder + "/full");
    // No value is set again, so what arrives on disk is the change that was refused before.
    PlayFor(2);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("gold"), 3);
}

TEST_F(PreferencesFile, ABrokenFileIsKeptAside) {
    Folders::SetPersistent(folder);
    // Cut off in the middle of a name. The stream closes with this statement, so Reload sees the
    // text.
    std::ofstream(folder + "/preferences.json") << "{\"ints\":{\"go";
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("gold"));
    EXPECT_TRUE(FileExists(folder + "/preferences.json.broken"));
}

}  // namespace
