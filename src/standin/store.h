#pragma once
#include "engine/io/database.h"

namespace standin {

// What the servers remember, in one file of the data folder.
class Store : public engine::Database {
public:
    explicit Store(const std::string& file);
    bool IsEmpty();  // nobody has ever been here
    void TakeAlongGuest(const std::string& device);  // who has played on another computer, before the family took its folder to this one
    // Without a number it is the device's guest.
    void Restore(int64_t account, const std::string& mobile, const std::string& device, const std::string& token, int64_t coins);

    // ---------- What an account keeps: one JSON text for each name, in shelves such as "english/progress"
    std::string Kept(int64_t account, const std::string& shelf, const std::string& name);
    int64_t KeptNumber(int64_t account, const std::string& shelf, const std::string& name);  // 0 when there is none
    std::vector<std::pair<std::string, std::string>> AllKept(int64_t account, const std::string& shelf);
    void Keep(int64_t account, const std::string& shelf, const std::string& name, const std::string& json);
    void Clear(int64_t account, const std::string& shelf);
};

}  // namespace standin
