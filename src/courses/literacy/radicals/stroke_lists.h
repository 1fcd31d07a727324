#pragma once
#include "base/app_const.h"
#include "base/kept_picture.h"
#include "content/list_service.h"
#include "net/api.h"

// The servers' lists of radicals and strokes. Numbers stay text, as received.

struct Sideinfo : ListItemInfo {  // a radical, or a stroke
    std::string radical_id, category_id, name, image, rank, audio, ver, platform, file, size_byte;
    void JsonMap(const Json& reply) override;
};
using Strokesinfo = Sideinfo;

struct Exampleinfo : ListItemInfo {  // the characters that contain a stroke
    std::string category_id, name, rank;
    std::vector<std::string> images1;  // one picture for each character, in the order of the pack
    void JsonMap(const Json& reply) override;
};

// A list whose pictures are cached in a folder of their own.
template <class T> class PicturedList : public ListService<T> {
public:
    PicturedList(const std::string& name, std::string thumbs) : ListService<T>(AppType::Chinese, name), thumbs(std::move(thumbs)) {}

    std::string GetThumbPath() const { return PathHelper::GetSaveDirectory(CourseOf(AppType::Chinese)) + thumbs; }
    std::string GetFileName(const std::string& url) const { return PictureFileName(url); }
    std::string GetThumbFilePath(const std::string& url) const { return GetThumbPath() + GetFileName(url); }

private:
    std::string thumbs;
};

struct RadicalService : PicturedList<Sideinfo>, Service<RadicalService> {
    RadicalService() : PicturedList(AppConst::ChineseRadicalName, "RadicalThumb/") {}
};
struct StrokesService : PicturedList<Strokesinfo>, Service<StrokesService> {
    StrokesService() : PicturedList(AppConst::ChineseStrokesName, "BiHuaThumb/") {}
};
struct ExampleService : PicturedList<Exampleinfo>, Service<ExampleService> {
    ExampleService() : PicturedList(AppConst::ChineseExampleName, "LiziThumb/") {}
};

// Submits the results of test scenes; called by code modules.
struct RadicalListSet {
    using Callback = std::function<void(bool ok, std::string message)>;
    static Task<> SyncApiCount(int scene_id, int UserId, std::vector<int> receiptList, Callback callback);
    static Task<> Saveresult(int scene_id, int UserId, std::vector<int> result, std::vector<int> api, Callback callback);
};
