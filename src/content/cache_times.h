#pragma once
#include "base/course.h"
#include "content/record_file.h"
#include "net/api.h"

// Lists and catalogues for which the servers say when they last changed.
enum class Stamp {
    Scene, Res, SceneCategory, VideoCategory, SceneCategoryPackage, Exam, ExamRes, SingleModule, Chinese, NewChinese,
    StrokeRedical, StrokeRedicalPackage, StrokeCategory, StrokeCategoryPackage, StrokeExample, GenericRes, HuiBen,
    HuiBenRes, HuiBenPadRes, PaintCategory, PaintRes, PaintList, BookRes, BookList, SongList, SongRes, NatureTalkRes,
    AssessmentList, AssessmentRes
};

// Knows when a course's lists changed on the server, and which change this device has seen, so that only new lists are fetched:
//
//   co_await times.Refresh<SongInfo>(Stamp::SongList, "v1/children-song/list", !songs.empty(), [&](auto& list) { … });
class CacheTimeService {
public:
    static CacheTimeService& Of(AppType course);
    explicit CacheTimeService(AppType course);

    int64_t Server(Stamp stamp) const;
    int64_t Local(Stamp stamp) const;
    bool IsCurrent(Stamp stamp) const;
    void SetLocal(Stamp stamp, int64_t serverTime);  // also saves the file

    // Asks the server for its times. A failure changes nothing.
    Task<bool> RequestCacheTime();

    // Fetches a list if this device has none or the server has a newer one. `store` returns whether the list is safely
    // on the disk; only then is it marked as seen. A failure has the server's text for people.
    template <class T>
    Task<Result<>> Refresh(Stamp stamp, std::string path, bool hasList,
                           std::function<bool(const std::vector<T>&)> store) {
        if (hasList && IsCurrent(stamp)) co_return Result<>();
        int64_t changed = Server(stamp);
        auto reply = (co_await Api(CourseOf(course)).Get(path)).template List<T>();
        if (reply.Code != 0) co_return Failure{reply.ErrMsg, path};
        if (!store(reply.Data)) co_return Failure{"文件读写失败。", path};
        SetLocal(stamp, changed);
        co_return Result<>();
    }

private:
    using Times = std::vector<std::pair<std::string, int64_t>>;  // as in the file
    int64_t* Find(const std::string& name);
    int64_t Get(const std::string& name) const;
    void Save() const;

    AppType course;
    std::string path;
    Times times;
};
