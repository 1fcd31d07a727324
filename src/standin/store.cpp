/*
 * Keeps accounts, sessions and their data in SQL tables. Everything stored for an account is a
 * text in the table `kept`, found by account, shelf and name; numbers are kept as decimal text and
 * parsed on reading.
 */
#include "standin/store.h"

#include "engine/base/text.h"

namespace standin {
namespace {

// Can run again on an existing file, as each statement skips what is already there. The row 100000
// makes AUTOINCREMENT give 100001 to the first new account.
constexpr const char* kTables = R"(
    CREATE TABLE IF NOT EXISTS accounts (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        mobile TEXT UNIQUE,
        device TEXT UNIQUE   -- that a guest plays on; none for all others
    );
    CREATE TABLE IF NOT EXISTS outside (name TEXT PRIMARY KEY, account INTEGER NOT NULL);  -- accounts of chat apps and makers
    CREATE TABLE IF NOT EXISTS sessions (token TEXT PRIMARY KEY, account INTEGER NOT NULL);
    CREATE TABLE IF NOT EXISTS kept (
        account INTEGER, shelf TEXT, name TEXT, json TEXT,
        PRIMARY KEY (account, shelf, name)
    ) WITHOUT ROWID;
    INSERT OR IGNORE INTO accounts (id) VALUES (100000);  -- the ids of families begin above it
)";

}  // namespace

Store::Store(const std::string& file) : Database(file, kTables) {}

// The one row is the 100000 that `kTables` inserts, so a second one means that an account exists.
bool Store::IsEmpty() { return Run("SELECT id FROM accounts").size() == 1; }

// Usually this writes nothing. That matters on a full disk, where a failed write would also block all that can still be read.
void Store::MoveGuestTo(const std::string& device) { Run("UPDATE OR IGNORE accounts SET device = ? WHERE device != ?", {device, device}); }

void Store::Restore(int64_t account, const std::string& mobile, const std::string& device, const std::string& token, int64_t coins) {
    // An account that is already there stays as it is. Only one of mobile and device is filled in;
    // the columns are UNIQUE, but SQLite allows any number of NULLs in them.
    Run("INSERT OR IGNORE INTO accounts (id, mobile, device) VALUES (?, ?, ?)",
        {account, mobile.empty() ? Field() : Field(mobile), mobile.empty() ? Field(device) : Field()});
    Run("INSERT OR IGNORE INTO sessions VALUES (?, ?)", {token, account});
    // The balance can only rise: with 50 stored, 80 coins make it 80, while 30 change nothing.
    if (coins > KeptNumber(account, "gold", "balance")) Keep(account, "gold", "balance", std::to_string(coins));
}

std::string Store::Kept(int64_t account, const std::string& shelf, const std::string& name) {
    auto rows = Run("SELECT json FROM kept WHERE account = ? AND shelf = ? AND name = ?", {account, shelf, name});
    // A missing entry and an empty text look the same to the caller.
    return rows.empty() ? "" : engine::TextIn(rows[0][0]);
}

int64_t Store::KeptNumber(int64_t account, const std::string& shelf, const std::string& name) {
    int64_t number = 0;
    engine::ParseNumber(Kept(account, shelf, name), number);
    return number;
}
// The query asks for no order, so callers can't rely on one.
std::vector<std::pair<std::string, std::string>> Store::AllKept(int64_t account, const std::string& shelf) {
    std::vector<std::pair<std::string, std::string>> all;
    for (auto& row : Run("SELECT name, json FROM kept WHERE account = ? AND shelf = ?", {account, shelf}))
        all.emplace_back(engine::TextIn(row[0]), engine::TextIn(row[1]));
    return all;
}

// The primary key covers account, shelf and name, so a second text under the same three replaces
// the first.
void Store::Keep(int64_t account, const std::string& shelf, const std::string& name, const std::string& json) {
    Run("INSERT OR REPLACE INTO kept VALUES (?, ?, ?, ?)", {account, shelf, name, json});
}

// The shelf must match exactly: clearing "english" leaves "english/progress" alone.
void Store::Clear(int64_t account, const std::string& shelf) {
    Run("DELETE FROM kept WHERE account = ? AND shelf = ?", {account, shelf});
}

}  // namespace standin
