#pragma once
#include "base/path_helper.h"
#include "content/cache_times.h"
#include "content/pack_records.h"
#include "content/service.h"
#include "engine/io/files.h"

// A list that a course's server sends and its screens show, kept in memory and in the course's config folder. A new
// list takes a described record and three lines:
//
//   struct SongListService : ListService<SongInfo>, Service<SongListService> {
//       SongListService() : ListService(AppType::English, "Song") {}   // the file SongList.txt
//   };
//   co_await SongListService::getInstance().Refresh(Stamp::SongList, "v1/children-song/list");
template <class T> class ListService {
public:
    using Item = std::shared_ptr<T>;
    ListService(AppType course, const std::string& configName)
        : course(course), file(PathHelper::GetConfigPath(CourseOf(course)) + configName + "List.txt") {}

    const std::vector<Item>& GetList() { return file.Get(); }
    Item GetInfo(int itemId) {  // the first with that number, or null
        for (auto& item : GetList())
            if (item->Key() == itemId) return item;
        return nullptr;
    }
    bool SetList(std::vector<T> list) {
        file.Set(std::move(list));
        return SaveConfig();
    }
    bool SaveConfig() { return PathHelper::InitPath(CourseOf(course)) && file.Save(); }
    // Deletes the file; the list in memory stays until the program ends.
    void DeleteConfig() {
        FileFence::Own own;
        (void)DeleteTree(file.Path());
    }

    // Fetches the list if the server has a newer one than this device, or `always`. A failure has a text for people.
    Task<Result<>> Refresh(Stamp stamp, std::string path, bool always = false) {
        return CacheTimeService::Of(course).template Refresh<T>(stamp, path, !GetList().empty() && !always,
                                                                [this](auto& list) { return SetList(list); });
    }

protected:
    uint64_t Version() const { return file.Version(); }

private:
    AppType course;
    RecordFile<T> file;
};
template <class T> using EnglishListService = ListService<T>;
