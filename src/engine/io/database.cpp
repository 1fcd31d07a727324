#include "engine/io/database.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <stdexcept>

namespace engine {
namespace {

constexpr int kPatienceMilliseconds = 5000;  // when the program was started twice

struct Statement {
    Statement(sqlite3* database, const char* text) {
        if (sqlite3_prepare_v2(database, text, -1, &handle, nullptr) != SQLITE_OK)
            throw std::runtime_error(sqlite3_errmsg(database));
    }
    ~Statement() { sqlite3_finalize(handle); }
    sqlite3_stmt* handle = nullptr;
};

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
            auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            return std::string(text, size_t(sqlite3_column_bytes(statement, column)));
        }
    }
}

}  // namespace

Database::Database(const std::string& file, const char* tables) {
    // The files that the library puts beside this one get the same rights.
    if (int made = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); made >= 0) close(made);
    chmod(file.c_str(), 0600);
    sqlite3* opened = nullptr;
    int result = sqlite3_open(file.c_str(), &opened);
    database.reset(opened);
    sqlite3_busy_timeout(opened, kPatienceMilliseconds);
    for (auto* text : {"PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;", tables})
        if (result == SQLITE_OK) result = sqlite3_exec(opened, text, nullptr, nullptr, nullptr);
    if (result != SQLITE_OK) throw std::runtime_error(file + ": " + sqlite3_errmsg(opened));
}

std::vector<Database::Row> Database::Run(const char* text, const Row& values) {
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

int64_t NumberIn(const Database::Field& field) {
    auto* number = std::get_if<int64_t>(&field);
    return number ? *number : 0;
}

std::string TextIn(const Database::Field& field) {
    auto* text = std::get_if<std::string>(&field);
    return text ? *text : "";
}

}  // namespace engine
