#pragma once
#include <sqlite3.h>

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <variant>
#include <vector>

namespace engine {

// One file of tables (SQLite). Written data survives the end of the process, however it ends. Any thread. Errors throw.
//
//   for (auto& row : database.Run("SELECT word FROM words WHERE level = ?", {level})) Show(TextIn(row[0]));
class Database {
public:
    using Field = std::variant<std::monostate, int64_t, std::string>;
    using Row = std::vector<Field>;

    // `tables` are the statements that create missing tables. Only the user can read the file. A damaged file is kept
    // beside it as "….broken", and everything that can still be read goes into a new one.
    Database(const std::string& file, const char* tables);
    bool WasDamaged() const { return wasDamaged; }  // some rows may be missing

    // `statement` must be a constant in the code; anything from outside goes through its "?"s.
    std::vector<Row> Run(const char* statement, const Row& values = {});

    // Runs reads and writes as one transaction. Inside another one, they are a part of it.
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

int64_t NumberIn(const Database::Field&);    // 0 if it isn't a number
std::string TextIn(const Database::Field&);  // "" if it isn't a text

}  // namespace engine
