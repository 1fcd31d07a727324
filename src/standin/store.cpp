#include "standin/store.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>

#include "engine/base/text.h"

namespace standin {
namespace {

constexpr int kPatienceMilliseconds = 5000;  // when the program was started twice
constexpr const char* kTables = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = NORMAL;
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

struct Statement {
    Statement(sqlite3* database, const char* text) {
        if (sqlite3_prepare_v2(database, text, -1, &handle, nullptr) != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(database));
    }
    ~Statement() { sqlite3_finalize(handle); }
    sqlite3_stmt* handle = nullptr;
};

void Bind(sqlite3_stmt* statement, int place, const Store::Field& value) {
    if (auto* number = std::get_if<int64_t>(&value)) sqlite3_bind_int64(statement, place, *number);
    else if (auto* text = std::get_if<std::string>(&value))
        sqlite3_bind_text(statement, place, text->data(), int(text->size()), SQLITE_TRANSIENT);
}

Store::Field Column(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_NULL: return {};
        case SQLITE_INTEGER: return int64_t(sqlite3_column_int64(statement, column));
        default: {
            auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            return std::string(text, size_t(sqlite3_column_bytes(statement, column)));
        }
    }
}

}  // namespace

Store::Store(const std::string& file) {
    // Tokens and phone numbers are in there: nobody else may read it, nor the files that the library puts beside it.
    if (int made = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); made >= 0) close(made);
    chmod(file.c_str(), 0600);
    sqlite3* opened = nullptr;
    int result = sqlite3_open(file.c_str(), &opened);
    database.reset(opened);
    sqlite3_busy_timeout(opened, kPatienceMilliseconds);
    if (result == SQLITE_OK) result = sqlite3_exec(opened, kTables, nullptr, nullptr, nullptr);
    if (result != SQLITE_OK) throw std::runtime_error(file + ": " + sqlite3_errmsg(opened));
}

std::vector<Store::Row> Store::Run(const char* text, const Row& values) {
    std::lock_guard lock(mutex);
    Statement statement(database.get(), text);
    for (int i = 0; i < int(values.size()); ++i) Bind(statement.handle, i + 1, values[i]);
    std::vector<Row> rows;
    int step;
    while ((step = sqlite3_step(statement.handle)) == SQLITE_ROW) {
        auto& row = rows.emplace_back();
        for (int i = 0; i < sqlite3_column_count(statement.handle); ++i) row.push_back(Column(statement.handle, i));
    }
    if (step != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(database.get()));
    return rows;
}

std::string Store::Kept(int64_t account, const std::string& shelf, const std::string& name) {
    auto rows = Run("SELECT json FROM kept WHERE account = ? AND shelf = ? AND name = ?", {account, shelf, name});
    return rows.empty() ? "" : Text(rows[0][0]);
}

int64_t Store::KeptNumber(int64_t account, const std::string& shelf, const std::string& name) {
    int64_t number = 0;
    ParseNumber(Kept(account, shelf, name), number);
    return number;
}
std::vector<std::pair<std::string, std::string>> Store::AllKept(int64_t account, const std::string& shelf) {
    std::vector<std::pair<std::string, std::string>> all;
    for (auto& row : Run("SELECT name, json FROM kept WHERE account = ? AND shelf = ?", {account, shelf}))
        all.emplace_back(Text(row[0]), Text(row[1]));
    return all;
}

void Store::Keep(int64_t account, const std::string& shelf, const std::string& name, const std::string& json) {
    Run("INSERT OR REPLACE INTO kept VALUES (?, ?, ?, ?)", {account, shelf, name, json});
}

void Store::Clear(int64_t account, const std::string& shelf) {
    Run("DELETE FROM kept WHERE account = ? AND shelf = ?", {account, shelf});
}

int64_t Number(const Store::Field& field) {
    auto* number = std::get_if<int64_t>(&field);
    return number ? *number : 0;
}

std::string Text(const Store::Field& field) {
    auto* text = std::get_if<std::string>(&field);
    return text ? *text : "";
}

}  // namespace standin
