#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/prelude.h"

// A room of the program that uses a later one still compiles, and from then on neither can be changed alone.
TEST(Rooms, UseOnlyThoseThatCMakeListsNamesBefore) {
    constexpr std::string_view kList = "foreach(name ", kInclude = "#include \"";
    std::vector<std::string> rooms;
    std::ifstream list("CMakeLists.txt");
    for (std::string line; std::getline(list, line);)
        if (line.starts_with(kList)) rooms = Split(line.substr(kList.size(), line.size() - kList.size() - 1), " ");
    ASSERT_FALSE(rooms.empty());
    for (auto room = rooms.begin(); room != rooms.end(); ++room)
        for (auto& entry : std::filesystem::recursive_directory_iterator("src/" + *room)) {
            std::ifstream file(entry.path());
            for (std::string line; std::getline(file, line);) {
                if (!line.starts_with(kInclude)) continue;
                auto used = line.substr(kInclude.size(), line.find('/') - kInclude.size());
                EXPECT_EQ(std::count(room + 1, rooms.end(), used), 0) << entry.path() << ": " << line;
            }
        }
}
