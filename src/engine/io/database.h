#pragma once
#include <sqlite3.h>

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <variant>
#include <vector>

namespace engine {

// One file of tables (SQLite). What was written survives the end of the process, however it ends. Any thread. What the
// file or a statement doesn't allow throws.
//
//   for (auto& row : database.Run("SELECT word FROM words WHERE level = ?", {level})) Show(TextIn(row[0]));
class Database {
public:
    using Field = std::variant<std::monostate, int64_t, std::string>;
    using Row = std::vector<Field>;

    // `tables` are the statements that make what is missing. Nobody but the user can read the file. One that is damaged stays
    // beside it as "….broken", and what can still be read of it goes on.
    Database(const std::string& file, const char* tables);
    bool WasDamaged() const { return wasDamaged; }  // some rows may be missing

    // `statement` is a constant of the code; whatever came from outside goes through its "?"s.
    std::vector<Row> Run(const char* statement, const Row& values = {});

    // Reads and writes that stand or fall together, and that nobody else comes between. Within others they are a part of
    // those.
    template <class F> void Together(F&& write) {
        std::lock_guard lock(mutex);
        if (!sqlite3_get_autocommit(database.get())) return write();
        Run("BEGIN IMMEDIATE");
        try {
            write();
            Run("COMMIT");
        } catch (...) {
            sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
            throw;
        }
    }

private:
    bool Open(const std::string& file, const char* tables);  // false when it is damaged

    struct Closer {
        void operator()(sqlite3* database) const { sqlite3_close_v2(database); }
    };
    std::recursive_mutex mutex;
    std::unique_ptr<sqlite3, Closer> database;
    bool wasDamaged = false;
};

int64_t NumberIn(const Database::Field&);    // 0 for what is no number
std::string TextIn(const Database::Field&);  // "" for what is no text

}  // namespace engine
