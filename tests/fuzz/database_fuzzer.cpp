#include "engine/io/database.h"
#include "engine/io/files.h"
#include "engine/prelude.h"

static const std::string folder = "/dev/shm/mokala-fuzz-database-" + std::to_string(getpid()), file = folder + "/words.db";
static std::string whole;
static constexpr const char* kTables = "CREATE TABLE IF NOT EXISTS words (id INTEGER PRIMARY KEY, word TEXT UNIQUE);";

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    SetLogLevel(LogKind::Exception);
    (void)MakeFolders(folder);
    {
        Database database(file, kTables);
        for (int64_t i = 0; i < 500; ++i) database.Run("INSERT INTO words VALUES (?, ?)", {i, std::to_string(i) + std::string(40, 'x')});
    }
    whole = ReadFile(file).ValueOr("");
    return 0;
}

// Three bytes are one change: two for the position, one for the value. However damaged it is, the file opens and can be written to.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    auto damaged = whole;
    for (size_t i = 0; i + 3 <= size; i += 3) damaged[size_t(bytes[i] << 8 | bytes[i + 1]) % damaged.size()] = char(bytes[i + 2]);
    (void)DeleteTree(folder);
    (void)MakeFolders(folder);
    (void)WriteFile(file, damaged);
    Database database(file, kTables);
    database.Run("INSERT OR REPLACE INTO words VALUES (1000, 'new')");
    if (TextIn(database.Run("SELECT word FROM words WHERE id = 1000").at(0).at(0)) != "new") std::abort();
    return 0;
}
