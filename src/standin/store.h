#pragma once
#include <sqlite3.h>

#include <memory>
#include <mutex>
#include <string>
#include <variant>
#include <vector>

namespace standin {

// What the servers remember, in one file of the data folder. What was written survives the end of the process, however
// it ends. Any thread.
class Store {
public:
    using Field = std::variant<std::monostate, int64_t, std::string>;
    using Row = std::vector<Field>;

    explicit Store(const std::string& file);

    // `statement` is a constant of the code; whatever came from outside goes through its "?"s.
    std::vector<Row> Run(const char* statement, const Row& values = {});

    // ---------- What an account keeps: one JSON text for each name, in shelves such as "english/progress"
    std::string Kept(int64_t account, const std::string& shelf, const std::string& name);
    int64_t KeptNumber(int64_t account, const std::string& shelf, const std::string& name);  // 0 when there is none
    std::vector<std::pair<std::string, std::string>> AllKept(int64_t account, const std::string& shelf);
    void Keep(int64_t account, const std::string& shelf, const std::string& name, const std::string& json);
    void Clear(int64_t account, const std::string& shelf);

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
    struct Closer {
        void operator()(sqlite3* database) const { sqlite3_close_v2(database); }
    };
    std::recursive_mutex mutex;
    std::unique_ptr<sqlite3, Closer> database;
};

int64_t Number(const Store::Field&);
std::string Text(const Store::Field&);

}  // namespace standin
