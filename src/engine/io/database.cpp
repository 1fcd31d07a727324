/*
 * Opens an SQLite file, checks it and rebuilds it if it is damaged. The constructor calls Open; if
 * that returns false, it fills a second file with the rows that can still be read, puts it in
 * place of the first and opens again. Open returns false for faults that a rebuild may mend and
 * throws for others, such as a lock that another program doesn't give up. Queries then go through
 * Run, one at a time under the mutex, and NumberIn and TextIn take the values out of the fields.
 */
#include "engine/io/database.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/base/text.h"

namespace engine {
namespace {

constexpr int kPatienceMilliseconds = 5000;  // how long to wait for a second copy of the program

struct Statement {
    // Only the first statement in `text` is compiled. If this throws, the destructor doesn't run,
    // but a failed prepare leaves `handle` null, so there is nothing to free.
    Statement(sqlite3* database, const char* text) {
        if (sqlite3_prepare_v2(database, text, -1, &handle, nullptr) != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(database));
    }
    ~Statement() { sqlite3_finalize(handle); }
    sqlite3_stmt* handle = nullptr;
};

// Places count from 1. An empty field isn't bound, which SQLite treats as NULL. SQLITE_TRANSIENT
// makes it copy the text, so the value needn't outlive this call.
void Bind(sqlite3_stmt* statement, int place, const Database::Field& value) {
    if (auto* number = std::get_if<int64_t>(&value)) sqlite3_bind_int64(statement, place, *number);
    else if (auto* text = std::get_if<std::string>(&value))
        sqlite3_bind_text(statement, place, text->data(), int(text->size()), SQLITE_TRANSIENT);
}

Database::Field Column(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_NULL: return {};
        case SQLITE_INTEGER: return int64_t(sqlite3_column_int64(statement, column));
        default: {
            // The text must be fetched before its size, because fetching may convert the value: a
            // stored 1.5 comes back as the text "1.5", and the size is that of the converted form.
            auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            return std::string(text, size_t(sqlite3_column_bytes(statement, column)));
        }
    }
}

int Do(sqlite3* database, const char* statements) { return sqlite3_exec(database, statements, nullptr, nullptr, nullptr); }

// Gives names such as "table.column". The set keeps them sorted, which std::ranges::includes
// relies on.
std::set<std::string> Columns(sqlite3* database) {
    std::set<std::string> columns;
    auto add = [](void* all, int, char** words, char**) {
        static_cast<std::set<std::string>*>(all)->insert(words[0] ? words[0] : "");
        return 0;
    };
    sqlite3_exec(database, "SELECT t.name || '.' || c.name FROM sqlite_schema t, pragma_table_info(t.name) c WHERE t.type = 'table'", add,
                 &columns, nullptr);
    return columns;
}

// Checks the whole file: damage in the middle would otherwise only show when its rows are read.
int LookForDamage(sqlite3* database, const char* tables) {
    // A callback that returns 1 makes sqlite3_exec stop with SQLITE_ABORT, so below that code
    // means a fault was reported, not that the check itself failed.
    auto isFault = [](void*, int, char** words, char**) { return std::string_view(words[0] ? words[0] : "") != "ok" ? 1 : 0; };
    int result = sqlite3_exec(database, "PRAGMA integrity_check(1)", isFault, nullptr, nullptr);
    if (result != SQLITE_OK) return result == SQLITE_ABORT ? SQLITE_CORRUPT : result;
    if (sqlite3_db_readonly(database, "main") == 1) return SQLITE_READONLY;
    // An empty database in memory, made with the same statements, shows which columns the program
    // expects. Additional columns in the file do no harm; a missing one counts as damage, so an
    // older file is rebuilt with the new columns.
    sqlite3* fresh = nullptr;
    sqlite3_open(":memory:", &fresh);
    bool hasAll = Do(fresh, tables) == SQLITE_OK && std::ranges::includes(Columns(database), Columns(fresh));
    sqlite3_close(fresh);
    return hasAll ? SQLITE_OK : SQLITE_CORRUPT;
}

// The rows of a damaged table that can still be read, from its beginning and from its end.
std::vector<Database::Row> ReadableRows(sqlite3* damaged, const std::string& table, const std::string& columns) {
    std::vector<Database::Row> rows;
    int step = SQLITE_ROW;
    for (auto* order : {"PRAGMA reverse_unordered_selects = OFF", "PRAGMA reverse_unordered_selects = ON"}) {
        if (step == SQLITE_DONE) break;
        Do(damaged, order);
        sqlite3_stmt* all = nullptr;
        step = sqlite3_prepare_v2(damaged, ("SELECT " + columns + " FROM " + table).c_str(), -1, &all, nullptr);
        if (step == SQLITE_OK)
            while ((step = sqlite3_step(all)) == SQLITE_ROW) {
                auto& row = rows.emplace_back();
                for (int i = 0; i < sqlite3_column_count(all); ++i) row.push_back(Column(all, i));
            }
        sqlite3_finalize(all);
    }
    return rows;
}

}  // namespace

Database::Database(const std::string& file, const char* tables) {
    if (Open(file, tables)) return;
    LogError(file + " is damaged; the rows that can still be read are moved to a new file");
    auto mended = file + ".mended", broken = file + ".broken";
    // A file left over from a rebuild that was cut short would mix its rows with the new ones.
    std::filesystem::remove(mended);
    {
        Database fresh(mended, tables);
        fresh.Together([&] {
            std::map<std::string, std::vector<std::string>> shared;  // columns that both files have, by table: older files lack some
            auto old = Columns(database.get());
            for (auto& row : fresh.Run("SELECT t.name, c.name FROM sqlite_schema t, pragma_table_info(t.name) c "
                                       "WHERE t.type = 'table' AND t.name NOT LIKE 'sqlite_%'"))
                if (old.contains(TextIn(row[0]) + "." + TextIn(row[1]))) shared[TextIn(row[0])].push_back('"' + TextIn(row[1]) + '"');
            for (auto& [table, names] : shared) {
                auto columns = Join(names, ","), places = Join(std::vector<std::string>(names.size(), "?"), ",");
                // Both passes of ReadableRows may give the same row; OR IGNORE skips one whose key
                // is already there instead of failing.
                auto insert = "INSERT OR IGNORE INTO " + table + " (" + columns + ") VALUES (" + places + ")";
                for (auto& row : ReadableRows(database.get(), table, columns)) fresh.Run(insert.c_str(), row);
            }
        });
    }
    database.reset();
    std::error_code ignored;  // some file systems have no links
    std::filesystem::remove(broken, ignored);
    // The link keeps the damaged data under a second name, since the rename below only replaces
    // the first. It can't be made over an existing file, so an older broken copy is removed
    // before.
    std::filesystem::create_hard_link(file, broken, ignored);
    // These belong to the damaged file. If they stayed, SQLite could apply the old -wal to the new
    // one.
    for (auto* beside : {"-wal", "-shm"}) std::filesystem::remove(file + beside);
    std::filesystem::rename(mended, file);
    wasDamaged = true;
    if (!Open(file, tables)) throw std::runtime_error(file + ": still damaged");
}

bool Database::Open(const std::string& file, const char* tables) {
    // SQLite gives the files that it puts beside this one the same permissions.
    if (int made = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); made >= 0) close(made);
    // The mode given to open() counts only for a file that it creates; this narrows one that was
    // there before.
    chmod(file.c_str(), 0600);
    int result = SQLITE_OK;
    // A full disk has no room for the file that programs would share: then this program opens the database for itself alone.
    for (auto* locking : {"PRAGMA locking_mode = NORMAL", "PRAGMA locking_mode = EXCLUSIVE"}) {
        sqlite3* opened = nullptr;
        result = sqlite3_open(file.c_str(), &opened);
        // Kept even if opening failed: SQLite still gives a handle, which holds the error message
        // and has to be closed.
        database.reset(opened);
        sqlite3_busy_timeout(opened, kPatienceMilliseconds);
        // The locking mode comes first: set before WAL is used, EXCLUSIVE lets SQLite do without
        // the shared -shm file.
        for (auto* statements : {locking, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;", tables})
            if (result == SQLITE_OK) result = Do(opened, statements);
        if (result == SQLITE_OK) result = LookForDamage(opened, tables);
        if (result != SQLITE_IOERR && result != SQLITE_FULL) break;
    }
    // The statements are correct, so a file that rejects one is damaged. It may also claim to be read-only when it isn't.
    bool forbidsChanges = result == SQLITE_READONLY && access(file.c_str(), W_OK) == 0;
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR || forbidsChanges) return false;
    if (result != SQLITE_OK) throw std::runtime_error(file + ": " + sqlite3_errmsg(database.get()));
    return true;
}

std::vector<Database::Row> Database::Run(const char* text, const Row& values) {
    std::lock_guard lock(mutex);
    // Declared after the lock, so the statement is finalized before another thread gets the
    // connection. The error message below is also read under the lock, as the next call would
    // replace it.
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

int64_t NumberIn(const Database::Field& field) {
    // Nothing is converted: the text "12" gives 0, just as an empty field does.
    auto* number = std::get_if<int64_t>(&field);
    return number ? *number : 0;
}

std::string TextIn(const Database::Field& field) {
    auto* text = std::get_if<std::string>(&field);
    return text ? *text : "";
}

}  // namespace engine
