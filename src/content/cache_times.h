#pragma once
#include "base/course.h"
#include "content/record_file.h"
#include "net/api.h"

// The lists and catalogues whose last change the servers tell.
enum class Stamp {
    Scene, Res, SceneCategory, VideoCategory, SceneCategoryPackage, Exam, ExamRes, SingleModule, Chinese, NewChinese,
    StrokeRedical, StrokeRedicalPackage, StrokeCategory, StrokeCategoryPackage, StrokeExample, GenericRes, HuiBen,
    HuiBenRes, HuiBenPadRes, PaintCategory, PaintRes, PaintList, BookRes, BookList, SongList, SongRes, NatureTalkRes,
    AssessmentList, AssessmentRes
};

// When a course's lists changed on the server, and which change this device has seen, so that only what is new is
// fetched:
//
//   co_await times.Refresh<SongInfo>(Stamp::SongList, "v1/children-song/list", !songs.empty(), [&](auto& list) { … });
class CacheTimeService {
public:
    static CacheTimeService& Of(AppType course);
    explicit CacheTimeService(AppType course);

    int64_t Server(Stamp stamp) const;
    int64_t Local(Stamp stamp) const;
    bool IsCurrent(Stamp stamp) const;
    void SetLocal(Stamp stamp, int64_t serverTime);  // and saves

    // Asks the server for its side. A failure changes nothing.
    Task<bool> RequestCacheTime();

    // Fetches a list if there is none here or the server has a newer one. `store` tells whether it is safely on the
    // disk; only then it counts as seen. A failure has the server's text for people.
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
