/*
 * Builds the Pinyin rankings anew for each request, from the levels and profiles in the store. Top
 * computes a row for each family with RankOf, filters and sorts the rows, and cuts the list to the
 * requested size. Follow and Unfollow add and remove entries on a shelf of the child's account,
 * which RankOf reads to mark the families it follows.
 */
#include "engine/prelude.h"
#include "standin/endpoint.h"
#include "standin/profile.h"
#include "standin/store.h"

// Rankings of the families on these servers in the Pinyin course, and which of them a child follows.
namespace standin {
namespace {

constexpr int kLevels = 20, kDone = 100;
constexpr int64_t kMostRows = 100;
constexpr const char* kFollowed = "pinyin/followed";

Json RankOf(Call& call, int64_t account) {
    int last = 0, cups = 0, done = 0;
    for (auto& [name, json] : call.store.AllKept(account, "pinyin/levels")) {
        auto level = RecordIn(json);
        last = std::max(last, level.value("scene_id", 0));
        cups += level.value("star", 0) > 0;
        // A level is done when its game reaches 100. With 7 such levels the progress is 7 * 100 /
        // 20 = "35%".
        done += level.value("game", 0.0) >= kDone;
    }
    auto profile = Profile(call, account);
    return {{"user_id", std::to_string(account)}, {"nickname", profile["nickname"]}, {"avatar", profile["avatar"]}, {"avatar_type", profile["avatar_type"]},
            {"last_scene_id", last}, {"medal_count", cups}, {"progress", std::to_string(done * 100 / kLevels) + "%"},
            {"is_follow", !call.store.Kept(call.account, kFollowed, std::to_string(account)).empty()},
            {"nursery_name", profile["nursery_name"]}, {"province", ""}, {"city", ""}};
}

// An account appears once it has at least one Pinyin level.
std::vector<int64_t> Families(Call& call) {
    std::vector<int64_t> all;
    for (auto& row : call.store.Run("SELECT DISTINCT account FROM kept WHERE shelf = 'pinyin/levels'")) all.push_back(engine::NumberIn(row[0]));
    return all;
}

Json Top(Call& call) {
    auto own = call.NeedAccount();
    auto nursery = Profile(call, own)["nursery_name"];
    auto keyword = ToLower(call["keyword"]);
    std::vector<Json> ranks;
    for (auto account : Families(call)) {
        auto rank = RankOf(call, account);
        // The last part of the address chooses the list. Among the followed, the child itself is
        // included for comparison; without a nursery name the school list is empty, since others
        // without one would match.
        bool isListed = call.rest == "follow"   ? rank["is_follow"].get<bool>() || account == own
                        : call.rest == "school" ? nursery != "" && rank["nursery_name"] == nursery
                                                : true;
        // An empty keyword is found in every nickname, so it filters nothing.
        if (isListed && ToLower(rank["nickname"].get<std::string>()).find(keyword) != std::string::npos) ranks.push_back(std::move(rank));
    }
    // Cups decide first, then the last level: 5 cups at level 9 come before 5 at level 7, and both
    // before 4 at level 20.
    std::ranges::stable_sort(ranks, std::ranges::greater(), [](const Json& rank) { return std::pair(rank["medal_count"].get<int>(), rank["last_scene_id"].get<int>()); });
    auto most = std::clamp<int64_t>(call.Number("pageSize"), 1, kMostRows);
    // Without the smaller of the two, a short list would be padded with nulls.
    ranks.resize(std::min(ranks.size(), size_t(most)));
    return Json(ranks);
}

Json Follow(Call& call) {
    auto own = call.NeedAccount(), other = call.Number("follow_user_id");
    (void)Profile(call, other);  // refuses accounts that don't exist
    // Following twice leaves one entry, as the name is the same.
    call.store.Keep(own, kFollowed, std::to_string(other), "1");
    return other;
}
Json Unfollow(Call& call) {
    call.store.Run("DELETE FROM kept WHERE account = ? AND shelf = ? AND name = ?", {call.NeedAccount(), kFollowed, std::to_string(call.Number("follow_user_id"))});
    return "success";
}

const Endpoint kEndpoints[] = {
    {"GET", "pinyin", "v1/top/", Top},
    {"GET", "pinyin", "v1/relation/follow", Follow},
    {"GET", "pinyin", "v1/relation/cancel", Unfollow},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
