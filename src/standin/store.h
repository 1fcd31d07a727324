#pragma once
#include "engine/io/database.h"

namespace standin {

// The servers' database, a file in the data folder.
class Store : public engine::Database {
public:
    explicit Store(const std::string& file);
    bool IsEmpty();  // true until the first account is created
    void MoveGuestTo(const std::string& device);  // the guest of the computer that the data folder came from becomes this one's
    // Without a mobile number, the account is the device's guest.
    void Restore(int64_t account, const std::string& mobile, const std::string& device, const std::string& token, int64_t coins);

    // ---------- Stored data of an account: a JSON text for each name, on shelves such as "english/progress"
    std::string Kept(int64_t account, const std::string& shelf, const std::string& name);
    int64_t KeptNumber(int64_t account, const std::string& shelf, const std::string& name);  // 0 if there is none
    std::vector<std::pair<std::string, std::string>> AllKept(int64_t account, const std::string& shelf);
    void Keep(int64_t account, const std::string& shelf, const std::string& name, const std::string& json);
    void Clear(int64_t account, const std::string& shelf);
};

}  // namespace standin
