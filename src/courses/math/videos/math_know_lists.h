#pragma once
#include "base/app_const.h"
#include "content/list_service.h"

// The films about maths that children can choose freely, and their categories. Each list is downloaded once per run of the app;
// if that fails, the stored one is used.
struct MathKnowCategoryInfo : ListItemInfo {
    int CategoryId = 0;
    std::string Name;
    void JsonMap(const Json& reply) override;
};
struct MathKnowVideoListInfo : ListItemInfo {
    int CategoryId = 0;
    std::string Name, Image, Video;  // `Image` and `Video` are URLs
    void JsonMap(const Json& reply) override;
};

template <class T> class MathKnowList : public ListService<T> {
public:
    MathKnowList(const std::string& name, const char* path) : ListService<T>(AppType::Math, name), path(path) {}

    // On failure, the message is meant for the user.
    Task<Result<>> Fetch() {
        if (isFresh && !this->GetList().empty()) co_return Result<>();
        auto reply = (co_await Api(CourseOf(AppType::Math)).Get(path)).template List<T>();
        if (reply.Code != 0) co_return Failure{reply.ErrMsg, path};
        isFresh = true;
        this->SetList(std::move(reply.Data));
        co_return Result<>();
    }

private:
    const char* path;
    bool isFresh = false;
};

class MathKnowCategoryService : public MathKnowList<MathKnowCategoryInfo>, public Service<MathKnowCategoryService> {
public:
    MathKnowCategoryService() : MathKnowList(MathAppConst::KnowCategoryModuleName, "v1/video/category") {}
};
class MathKnowVideoListService : public MathKnowList<MathKnowVideoListInfo>, public Service<MathKnowVideoListService> {
public:
    MathKnowVideoListService() : MathKnowList(MathAppConst::KnowVideoModuleName, "v1/video/list") {}
    std::vector<MathKnowVideoListInfo> KnowVideoListForCategory(int categoryId);
};
