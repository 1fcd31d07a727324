/*
 * Keeps the characters and each child's progress in the local database and reconciles them with
 * the servers. The table new_chinese is cached in memory with three indexes; new_chinese_user
 * holds the progress, and unsent marks the rows that the server hasn't confirmed. Marked rows that
 * couldn't be written wait in unstored and are treated as if they were in the file. A change goes
 * through Store to Send, while Merge fetches the server's rows without overwriting marked ones.
 * The user may change during a request, so the tasks remember whom they serve and compare after
 * waiting.
 */
#include "progress/characters/chinese_dictionary_service.h"

#include <fmt/format.h>

#include <set>

#include "account/login_supplies.h"
#include "account/membership.h"
#include "content/cache_times.h"
#include "progress/characters/chinese_skip_service.h"
#include "progress/stores/study_progress_service.h"

SC_RECORD(ChineseDictionaryInfo, wordId, word, levelId, status, x, y)
SC_RECORD(ChineseDictionaryUserInfo, wordId, status, userId, lesson, write, practise, recognize)
SC_RECORD(ChineseDictionaryData, wordId, word, levelId, status, lesson, write, practise, recognize, x, y)

namespace {

const Course& Literacy() { return CourseOf(AppType::Chinese); }
int User() { return Membership::Instance().UserId(); }
Database& Data() { return DBManager::Instance().GetConnection(); }

// Runs database work. Errors of the disk or of a broken file are logged, and the child plays on.
template <class F> bool Try(const char* what, F&& work) {
    try {
        work();
        return true;
    } catch (const std::exception& e) {
        LogError(std::string(what) + " 失败" + e.what());
        return false;
    }
}
// After an error the result is empty, which callers can't tell from a table without matching rows.
std::vector<Database::Row> Ask(const char* statement, const Database::Row& values = {}) {
    std::vector<Database::Row> rows;
    Try("chinese data", [&] { rows = Data().Run(statement, values); });
    return rows;
}

float Offset(const std::string& text) {
    double number = 0;
    ParseNumber(text, number);
    return float(number);
}

}  // namespace

// ---------- Characters

void ChineseDictionaryInfo::JsonMap(const Json& reply) {
    wordId = JsonDataConverter::GetInt(reply, "word_id");
    word = JsonDataConverter::GetString(reply, "word");
    // What the server calls scene_id is the level id throughout this service.
    levelId = JsonDataConverter::GetInt(reply, "scene_id");
    status = JsonDataConverter::GetInt(reply, "status");
    x = JsonDataConverter::GetString(reply, "x");
    y = JsonDataConverter::GetString(reply, "y");
}
// The reply's rows don't set the user here, so Merge has to fill it in before it stores them.
void ChineseDictionaryUserInfo::JsonMap(const Json& reply) {
    wordId = JsonDataConverter::GetInt(reply, "word_id");
    status = JsonDataConverter::GetInt(reply, "status");
    lesson = JsonDataConverter::GetInt(reply, "lesson");
    write = JsonDataConverter::GetInt(reply, "write");
    practise = JsonDataConverter::GetInt(reply, "practise");
    recognize = JsonDataConverter::GetInt(reply, "recognize");
}

ChineseDictionaryService::ChineseDictionaryService() = default;
ChineseDictionaryService::~ChineseDictionaryService() {
    if (unstored.empty()) return;
    // The empty list still writes something: for marked rows, Store puts the unstored ones in
    // front. This is the last opportunity to get them into the file.
    Store({}, true);
    DBManager::Instance().CloseDB();  // `Store` may have opened it again at the program's end
}

// The three maps hold positions in characters, so all four have to be emptied together. The next
// call of Characters reads the table again, and pointers obtained earlier are no longer valid.
void ChineseDictionaryService::Forget() {
    characters.clear();
    byWordId.clear();
    byLevelId.clear();
    byWord.clear();
}

const std::vector<ChineseDictionaryInfo>& ChineseDictionaryService::Characters() {
    // An empty cache counts as not loaded, so after a failed query or with an empty table each
    // call tries again.
    if (!characters.empty()) return characters;
    for (auto& row : Ask("SELECT word_id, word, level_id, status, x, y FROM new_chinese ORDER BY level_id")) {
        // The size before push_back is the position that the row is about to get. try_emplace
        // keeps the first of several equal keys, and because of the sorting a text that occurs
        // twice leads to its lowest level.
        byWordId.try_emplace(int(NumberIn(row[0])), characters.size());
        byLevelId.try_emplace(int(NumberIn(row[2])), characters.size());
        byWord.try_emplace(TextIn(row[1]), characters.size());
        characters.push_back({int(NumberIn(row[0])), TextIn(row[1]), int(NumberIn(row[2])), int(NumberIn(row[3])), TextIn(row[4]), TextIn(row[5])});
    }
    return characters;
}

namespace {

template <class K> const ChineseDictionaryInfo* At(const std::vector<ChineseDictionaryInfo>& list, const std::unordered_map<K, size_t>& places, const K& key) {
    auto found = places.find(key);
    return found != places.end() ? &list[found->second] : nullptr;
}

}  // namespace

// The map is passed by reference, so it doesn't matter whether Characters fills it before or after
// the arguments are bound. The same holds for the two functions below.
const ChineseDictionaryInfo* ChineseDictionaryService::GetChineseByWordId(int wordId) { return At(Characters(), byWordId, wordId); }
const ChineseDictionaryInfo* ChineseDictionaryService::GetChineseByLevelId(int levelId) { return At(Characters(), byLevelId, levelId); }
const ChineseDictionaryInfo* ChineseDictionaryService::GetChineseByWord(const std::string& word) { return At(Characters(), byWord, word); }

// ---------- The child's progress

namespace {

// RowsOf assigns the columns by position, so this statement and the next must list them in the
// order of its values array.
constexpr const char* kRowsOfChild = "SELECT word_id, status, user_id, lesson, write, practise, recognize FROM new_chinese_user WHERE user_id = ?";
// The join leaves only rows with a mark. USING merges the shared columns, so user_id needs no
// table name.
constexpr const char* kMarkedRowsOfChild =
    "SELECT word_id, status, user_id, lesson, write, practise, recognize FROM new_chinese_user JOIN unsent USING (user_id, word_id) WHERE user_id = ?";

// The child's rows in the file, overlaid with those for which the disk had no room.
std::vector<ChineseDictionaryUserInfo> RowsOf(int user, const char* statement, const std::vector<ChineseDictionaryUserInfo>& unstored) {
    std::vector<ChineseDictionaryUserInfo> list;
    for (auto& row : Ask(statement, {int64_t(user)})) {
        auto& own = list.emplace_back();
        int* values[] = {&own.wordId, &own.status, &own.userId, &own.lesson, &own.write, &own.practise, &own.recognize};
        for (size_t i = 0; i < std::size(values); ++i) *values[i] = int(NumberIn(row[i]));
    }
    // Each unstored row replaces the one from the file. They are in order of age, so of two for
    // the same word the newer remains.
    for (auto& news : unstored) {
        if (news.userId != user) continue;
        std::erase_if(list, [&](auto& row) { return row.wordId == news.wordId; });
        list.push_back(news);
    }
    return list;
}

}  // namespace

std::vector<ChineseDictionaryUserInfo> ChineseDictionaryService::GetChineseUserInfoListByUerId() { return RowsOf(User(), kRowsOfChild, unstored); }
// Unstored rows count as marked even though their marks aren't in the file: Store puts only marked
// rows there.
std::vector<ChineseDictionaryUserInfo> ChineseDictionaryService::Marked(int user) { return RowsOf(user, kMarkedRowsOfChild, unstored); }

std::vector<ChineseDictionaryData> ChineseDictionaryService::GetChineseDataListByType(int type) {
    std::unordered_map<int, ChineseDictionaryUserInfo> known;
    // Built once for all characters, which avoids a query for each of them in the loop below.
    for (auto& row : GetChineseUserInfoListByUerId()) known.try_emplace(row.wordId, row);
    auto& skip = ChineseSkipService::getInstance();
    std::vector<ChineseDictionaryData> list;
    for (auto& character : Characters()) {
        // A character that the child has no row for gets a default one here, so it can still be
        // listed.
        auto& own = known[character.wordId];
        bool isSkipped = skip.Has(character.wordId);
        // Skipping takes precedence over the status: a skipped character appears under Skipped,
        // but not under NotLearned to Learned. Any other type outside that range selects every
        // character, skipped or not.
        bool fits = type == Skipped ? isSkipped : type < NotLearned || type > Learned || (own.status == type && !isSkipped);
        if (fits)
            list.push_back({character.wordId, character.word, character.levelId, own.status, own.lesson, own.write, own.practise, own.recognize,
                            Offset(character.x), Offset(character.y)});
    }
    return list;
}
// Goes by the child's rows, so a character without one doesn't appear, whatever status is asked
// for. GetChineseDataListByType, in contrast, gives such characters a default status.
std::vector<ChineseDictionaryData> ChineseDictionaryService::GetChineseDataListByStatus(int status) {
    std::set<int> known;
    for (auto& row : GetChineseUserInfoListByUerId())
        if (row.status == status) known.insert(row.wordId);
    auto list = GetChineseDataListByType(All);
    std::erase_if(list, [&](auto& entry) { return !known.contains(entry.wordId); });
    return list;
}
std::optional<ChineseDictionaryData> ChineseDictionaryService::SearchForChineseData(const std::string& txt) {
    for (auto& entry : GetChineseDataListByType(All))
        if (entry.word == txt) return entry;
    return {};
}
// Counts the rows themselves, without checking that their words still occur in the character
// table.
int ChineseDictionaryService::CountChineseData(int status) {
    auto list = GetChineseUserInfoListByUerId();
    return int(std::count_if(list.begin(), list.end(), [&](auto& row) { return row.status == status; }));
}

std::optional<ChineseDictionaryUserInfo> ChineseDictionaryService::GetChineseUserInfo(int levelId) {
    auto* character = GetChineseByLevelId(levelId);
    // Word id 0 is treated like an unknown level: there is nothing to which progress could belong.
    if (!character || character->wordId == 0) return {};
    for (auto& row : GetChineseUserInfoListByUerId())
        if (row.wordId == character->wordId) return row;
    // A known character without progress yields a blank row for this child rather than an empty
    // result, so callers can tell it from an unknown level.
    return ChineseDictionaryUserInfo{.wordId = character->wordId, .userId = User()};
}

void ChineseDictionaryService::Store(std::vector<ChineseDictionaryUserInfo> list, bool isMarked) {
    // Older rows go first: if the new list has the same word, its row is written later and
    // replaces the older one.
    if (isMarked) list.insert(list.begin(), unstored.begin(), unstored.end());
    bool isStored = Try("updata/insert chinese user data", [&] {
        Data().Together([&] {
            for (auto& row : list) {
                int64_t user = row.userId, word = row.wordId;
                // Deleting first makes the insertion work as a replacement, whether or not the
                // child already has a row for the word.
                Data().Run("DELETE FROM new_chinese_user WHERE user_id = ? AND word_id = ?", {user, word});
                Data().Run("INSERT INTO new_chinese_user (word_id, status, user_id, lesson, write, practise, recognize) VALUES (?, ?, ?, ?, ?, ?, ?)",
                           {word, int64_t(row.status), user, int64_t(row.lesson), int64_t(row.write), int64_t(row.practise), int64_t(row.recognize)});
                // The mark is kept in the file, so a row that couldn't be sent is still found
                // after a restart. A word that is already marked keeps its single mark.
                if (isMarked) Data().Run("INSERT OR IGNORE INTO unsent VALUES (?, ?)", {user, word});
            }
        });
    });
    // After a failure the whole list, old and new, waits for the next marked call. Unmarked rows
    // come from the server and aren't kept, since a later Merge can fetch them again.
    if (isMarked) unstored = isStored ? std::vector<ChineseDictionaryUserInfo>() : std::move(list);
}

void ChineseDictionaryService::UpdateStatus(const std::vector<ChineseDictionaryUserInfo>& updateList) {
    if (updateList.empty()) return;
    Store(updateList, true);
    // The rows are stored under the user they name, but only the current user's are sent. Those of
    // somebody else stay marked until Send is called for that user.
    Send(User());
}

void ChineseDictionaryService::DeleteChineseUserByUserId() {
    // Without this the next marked Store would write the deleted progress back into the file.
    std::erase_if(unstored, [](auto& row) { return row.userId == User(); });
    Try("delete user data", [&] {
        Data().Together([&] {
            Data().Run("DELETE FROM new_chinese_user WHERE user_id = ?", {int64_t(User())});
            Data().Run("DELETE FROM unsent WHERE user_id = ?", {int64_t(User())});
        });
    });
}

// ---------- The servers

Task<Result<>> ChineseDictionaryService::UpdateChineseDatas() {
    // Replaces the whole table with the server's list and reports whether that worked. Progress is
    // in another table and isn't touched.
    auto keep = [this](const std::vector<ChineseDictionaryInfo>& list) {
        bool isKept = Try("插入chinese data", [&] {
            Data().Together([&] {
                Data().Run("DELETE FROM new_chinese");
                for (auto& character : list)
                    Data().Run("INSERT OR IGNORE INTO new_chinese VALUES (?, ?, ?, ?, ?, ?)",
                               {int64_t(character.wordId), character.word, int64_t(character.levelId), int64_t(character.status), character.x, character.y});
            });
        });
        // Needed after a failure too: the next access then reads what the table really contains.
        Forget();
        return isKept;
    };
    auto done = co_await CacheTimeService::Of(AppType::Chinese)
                    .Refresh<ChineseDictionaryInfo>(Stamp::NewChinese, "v1/word-new/all", !Characters().empty(), keep);
    // An old table is good enough. A failed refresh is reported only if there are no characters at
    // all.
    if (done || !Characters().empty()) co_return Result<>();
    auto& cause = done.Error().message;
    co_return Failure{cause.empty() ? "获取汉字数据失败" : "获取汉字数据失败，错误：" + cause};
}

// At most one task runs for each user. A running one reads the marks again after every successful
// request, so it also picks up rows that are added meanwhile.
void ChineseDictionaryService::Send(int user) {
    if (!sending[user].IsRunning()) sending[user] = StartTask(*this, SendMarked(user));
}

// Waits for the task to end, which may also be due to a failed request, so marks can remain. The
// user is looked up in every frame: after a change of user this waits for the new one's task.
Task<> ChineseDictionaryService::Sent() {
    while (sending[User()].IsRunning()) co_await NextFrame();
}

// Repeats until everything has arrived, or a request fails. Rows that change meanwhile stay marked.
Task<> ChineseDictionaryService::SendMarked(int user) {
    std::map<int, ChineseDictionaryUserInfo> sent;  // on a full disk their marks can't be removed
    // When the user changes, the loop ends after the current request, and the remaining rows keep
    // their marks.
    while (user == User()) {
        auto rows = Marked(user);
        // Leaves out rows that the server has accepted in this run but whose marks are still
        // there; otherwise the loop would send them forever. A row that has changed since then
        // differs from its copy and is sent again.
        std::erase_if(rows, [&](auto& row) { return sent.contains(row.wordId) && sent[row.wordId] == row; });
        if (rows.empty()) co_return;
        std::vector<std::string> objects;
        for (auto& row : rows)
            objects.push_back(fmt::format(R"({{"word_id":{},"status":{},"lesson":{},"write":{},"practise":{},"recognize":{}}})", row.wordId, row.status,
                                          row.lesson, row.write, row.practise, row.recognize));
        HttpForm form;
        form.Add("user_id", std::to_string(user));
        form.Add("data", "[" + Join(objects, ",") + "]");
        auto reply = co_await Api(Literacy()).Post("v1/progress/save-word-new", form);
        // Any error ends the task with the marks in place, so the next Send tries the same rows
        // again.
        if (JsonDataHelper::GetBoolValue(reply.ok, reply.text).Code != 0) co_return;
        for (auto& row : rows) sent[row.wordId] = row;
        Try("unsent", [&] {
            Data().Together([&] {
                // The marks are read again because the child may have gone on during the request.
                // If word 7 was sent with write 1 and now has write 2, it isn't among the sent
                // rows and keeps its mark.
                for (auto& now : Marked(user))
                    if (std::find(rows.begin(), rows.end(), now) != rows.end())
                        Data().Run("DELETE FROM unsent WHERE user_id = ? AND word_id = ?", {int64_t(user), int64_t(now.wordId)});
            });
        });
    }
}

// The earlier service had other ids for the characters: these are matched by their text. What the child has learned
// since takes precedence.
Task<> ChineseDictionaryService::CarryOver(int user) {
    auto known = (co_await Api(Literacy()).Get("v1/progress/word", {{"user_id", std::to_string(user)}})).List<ChineseDictionaryUserInfo>();
    if (known.Data.empty()) co_return;
    auto words = (co_await Api(Literacy()).Get("v1/word/all")).List<ChineseDictionaryInfo>();
    // The rows read below belong to the current user, so after a change they would be compared
    // with another child's progress.
    if (user != User()) co_return;
    std::map<int, std::string> texts;
    for (auto& word : words.Data) texts.try_emplace(word.wordId, word.word);
    std::set<int> own;
    for (auto& row : GetChineseUserInfoListByUerId()) own.insert(row.wordId);
    std::vector<ChineseDictionaryUserInfo> carried;
    for (auto& row : known.Data) {
        auto& text = texts[row.wordId];
        // For example, old id 12 leads to its text, and that text to new id 305. An old id without
        // a text, or a text that the new table lacks, is passed over.
        auto* character = text.empty() ? nullptr : GetChineseByWord(text);
        // Words with a row of their own are left alone. Carried ones start as Met whatever their
        // earlier status, and with 0 for recognize, while the other three values are taken over.
        if (character && !own.contains(character->wordId))
            carried.push_back({character->wordId, ChineseDictionaryUserInfo::Met, user, row.lesson, row.write, row.practise, 0});
    }
    // Marked, because the new service doesn't know these rows yet; Merge sends them at its end.
    Store(carried, true);
}

void ChineseDictionaryService::UpdateLocalStatus() { StartTask(*this, Merge()); }
Task<> ChineseDictionaryService::Merge() {
    int user = User();
    auto reply = co_await Api(Literacy()).Get("v1/progress/word-new", {{"user_id", std::to_string(user)}});
    auto list = reply.List<ChineseDictionaryUserInfo>();
    if (list.Code != 0 || user != User()) co_return;
    // Has to finish before the local rows are read below, so that what it adds is included.
    if (list.Data.empty()) co_await CarryOver(user);
    if (user != User()) co_return;

    std::set<int> marked, known;
    for (auto& row : Marked(user)) marked.insert(row.wordId);
    // Suppose the server has words 1 and 2, and the file has 2, which is marked, and 3. Then
    // theirs is 1 and ours is 3: word 1 is stored, 3 gets a mark, and 2 and 3 are sent.
    std::vector<ChineseDictionaryUserInfo> theirs, ours;
    for (auto& row : list.Data) {
        // Includes the marked words, so that ours gets only rows that the server lacks entirely.
        known.insert(row.wordId);
        row.userId = user;
        // A marked row is a local change that the server hasn't confirmed, so it wins over the
        // server's version.
        if (!marked.contains(row.wordId)) theirs.push_back(row);
    }
    for (auto& row : GetChineseUserInfoListByUerId())
        if (!known.contains(row.wordId)) ours.push_back(row);
    Store(theirs, false);
    // Even an empty list is useful here, as a marked call also tries to write the unstored rows
    // again.
    Store(ours, true);
    Send(user);
}

// ---------- Repair

Task<> ChineseDictionaryService::CheckChineseDataIsRight() {
    auto& learned = StudyProgressService::getInstance().StudyingLevelList();
    // Compares only the numbers: with 10 studied levels and at least 10 characters met or learned,
    // nothing is searched or added.
    if (CountChineseData(ChineseDictionaryUserInfo::Met) + CountChineseData(ChineseDictionaryUserInfo::Learned) >= int(learned.size())) co_return;
    std::set<int> known;
    for (auto& row : GetChineseUserInfoListByUerId()) known.insert(row.wordId);
    std::vector<ChineseDictionaryUserInfo> missing;
    for (int level : learned) {
        int word = StudyProgressService::GetWordIdForLevleId(level);
        // The insertion fails for a word that has a row or was added for an earlier level, so
        // existing progress isn't overwritten and no word is added twice. Levels without a
        // positive word id are skipped.
        if (word > 0 && known.insert(word).second) missing.push_back(ChineseDictionaryUserInfo::AllDone(word, User()));
    }
    UpdateStatus(missing);
    co_await NextFrame();
}

// ---------- After a login

namespace {

// The constructor of the global object below installs the two hooks when the program starts, so
// CharacterKnowledge can call this service without depending on it. The service itself is
// requested only when a hook runs.
struct Installation {
    Installation() {
        CharacterKnowledge::updateCharacters = [] { return ChineseDictionaryService::getInstance().UpdateChineseDatas(); };
        CharacterKnowledge::updateStatus = [] { ChineseDictionaryService::getInstance().UpdateLocalStatus(); };
    }
} installation;

}  // namespace
