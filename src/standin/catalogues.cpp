#include <set>

#include "base/app_const.h"
#include "standin/endpoint.h"
#include "standin/packs.h"
#include "standin/store.h"
#include "standin/tables.h"

// Lists of what there is to learn, the packs that contain it, and when each list last changed.
namespace standin {
namespace {

std::function<Json(Call&)> Table(const char* name) {
    return [=](Call&) { return ReadTable(name); };
}
std::function<Json(Call&)> Packs(const char* shelf) {
    return [=](Call&) { return ListPacks(shelf); };
}

// The app downloads a list again if its time is later than the one it knows. So the time is when this family first met the
// change: the files themselves may be older, if the data folder came from a computer with newer packs.
Json ChangedLists(Call& call) {
    constexpr char kShelf[] = "lists";
    auto kept = call.store.Kept(0, kShelf, call.host);
    Json known = RecordIn(kept), stamps = Json::object();
    for (auto& list : ReadTable("lists")) {
        if (list["host"] != call.host) continue;
        auto name = list["stamp"].get<std::string>(), packs = list["packs"].get<std::string>();
        auto changed = std::max(ChangedAt(list["table"]), packs.empty() ? 0 : PacksChangedAt(packs));
        auto heard = known.value(name, Json{{"change", 0}, {"at", 0}});
        if (heard["change"] != changed) heard = {{"change", changed}, {"at", std::max({changed, call.now, heard["at"].get<int64_t>() + 1})}};
        stamps[name] = heard["at"];
        known[name] = heard;
    }
    if (auto text = known.dump(); text != kept) call.store.Keep(0, kShelf, call.host, text);
    return stamps;
}

// Marks levels whose packs the store doesn't have yet, so that the child hears "soon" rather than an error. The first levels
// are built into the app, and tests have their own packs.
Json Levels(Call&) {
    std::set<int64_t> ready;
    for (auto& pack : ListPacks("literacy/levels")) ready.insert(pack["scene_id"].get<int64_t>());
    auto levels = ReadTable("literacy/levels");
    for (auto& level : levels) {
        auto id = level["scene_id"].get<int64_t>();
        if (level["type"] != "test" && id > AppConst::InBundleLevel && !ready.contains(id)) level["scene_status"] = "test";
    }
    return levels;
}

Json Pack(Call& call) {
    SendPack(call);
    return {};
}

Json Picture(Call& call) {
    SendPicture(call);
    return {};
}

const Endpoint kEndpoints[] = {
    {"GET", "courses", "v1/server/last-updated-at", ChangedLists},
    {"GET", "pinyin", "v1/service/last-updated-at", ChangedLists},
    {"GET", "chinese", "v1/scene-new/list", Levels},
    {"GET", "chinese", "v1/scene-new/category", Table("literacy/categories")},
    {"GET", "chinese", "v1/word-new/all", Table("literacy/characters")},
    {"GET", "chinese", "v1/word/all", Table("literacy/characters")},
    {"GET", "chinese", "v1/test/list", Table("literacy/tests")},

    {"GET", "chinese", "v1/res-new/package", Packs("literacy/levels")},
    {"GET", "chinese", "v1/library/package", Packs("literacy/library")},
    {"GET", "chinese", "v1/module/package", Packs("literacy/modules")},
    {"GET", "chinese", "v1/test/package", Packs("literacy/tests")},
    {"GET", "chinese", "v1/scene-new/category-package", Packs("literacy/themes")},
    {"GET", "chinese", "v1/stroke/radical-package", Packs("literacy/radicals")},
    {"GET", "chinese", "v1/stroke/category-package", Packs("literacy/strokes")},
    {"GET", "chinese", "v1/huiben/package", Packs("books/phone")},
    {"GET", "chinese", "v1/huiben/pad-package", Packs("books/tablet")},
    {"GET", "english", "v1/res/package", Packs("english/levels")},
    {"GET", "english", "v1/children-song/package", Packs("english/songs")},
    {"GET", "english", "v1/draw/package", Packs("english/paintings")},
    {"GET", "english", "v1/book/package", Packs("english/books")},
    {"GET", "english", "v1/spell/package", Packs("english/talks")},
    {"GET", "english", "v1/test/package", Packs("english/tests")},
    {"GET", "english", "v1/module/package", Packs("english/modules")},
    {"GET", "math", "v1/res/package", Packs("math/levels")},
    {"GET", "math", "v1/test/package", Packs("math/tests")},
    {"GET", "math", "v1/module/package", Packs("math/modules")},
    {"GET", "pinyin", "v1/res", Packs("pinyin/levels")},
    {"POST", "chinese", "admin-api/v1/server/upload", TakePack},
    {"GET", "packs", "packs/", Pack, Reply::Own, Check::None},
    {"GET", "packs", "pictures/", Picture, Reply::Own, Check::None},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
