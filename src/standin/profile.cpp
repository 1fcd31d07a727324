/*
 * Gathers a child's profile from values kept on shelves of the store, and takes changes and
 * portraits back into it. A course can have a shelf of its own beside the general one: ShelfOf
 * decides where a change is written, and Profile reads both so that the course's own values win.
 * TakePortrait puts an image into the data folder and its address into the profile, and
 * SendPortrait serves the image from there.
 */
#include "standin/profile.h"

#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "standin/store.h"
#include "standin/tables.h"

namespace standin {
namespace {

constexpr const char* kShelf = "profile";

// Fields of the profile forms, stored as received.
constexpr const char* kFields[] = {
    "nickname",    "avatar",     "new_avatar", "avatar_type", "gender",      "age",          "birthday",
    "post_name",   "post_mobile", "post_address", "en_nickname", "hobby",    "province_id",  "city_id",
    "district_id", "nursery_name", "parent_mobile", "parent_address", "login_medal"};

// English names and Pinyin portraits only apply to their own course, and the others keep theirs. Until a child has a Pinyin
// portrait, that course shows the general one.
std::string ShelfOf(const std::string& host, std::string_view field) {
    // A nickname sent by the English course goes to "english/profile", for example, while one sent
    // by the maths course goes to the general shelf.
    bool isOwn = (host == "english" && field == "nickname") || (host == "pinyin" && (field == "avatar" || field == "avatar_type"));
    return isOwn ? host + "/profile" : kShelf;
}

bool WasSent(const Call& call, const char* field) {
    // The form always sends an empty nickname first; if that is the only one, it means nothing.
    auto count = call.form.count(field);
    return std::string_view(field) == "nickname" ? count > 1 || !call[field].empty() : count > 0;
}

// Portraits sent by families are in the data folder, those to choose from are among the app's pictures.
std::string PortraitFolder() { return Folders::Persistent() + "/standin/portraits"; }
std::string DrawnPortraits() { return Folders::Assets() + "/Sprites/Avatar"; }

std::string AddressOf(const Call& call, const std::string& portrait) {
    return "https://" + call.request.get_header_value("Host") + "/portraits/" + portrait;
}

}  // namespace

Json Profile(Call& call, int64_t account) {
    // The second column is 1 for an account that has a device and isn't listed in `outside`; that
    // is what makes it a guest.
    auto rows = call.store.Run("SELECT mobile, device IS NOT NULL AND id NOT IN (SELECT account FROM outside) FROM accounts WHERE id = ?", {account});
    if (rows.empty()) throw Refusal{"账号不存在", 404};
    bool isGuest = engine::NumberIn(rows[0][1]) == 1;
    Json profile{{"user_id", account}, {"user_token", ""}, {"mobile", engine::TextIn(rows[0][0])}, {"guest", isGuest}, {"too_many_device", false}};
    for (auto* field : kFields) profile[field] = "";
    // The order matters: the general shelf comes first, so a value on the course's own shelf
    // replaces it. Text that isn't valid JSON is passed over and leaves what was there before, at
    // least the empty text from above.
    for (auto& shelf : {std::string(kShelf), call.host + "/profile"})
        for (auto& [name, json] : call.store.AllKept(account, shelf))
            if (auto value = Json::parse(json, nullptr, false); !value.is_discarded()) profile[name] = value;
    if (call.host == "pinyin") {
        profile["reset_count"] = PinyinResets(call, account);
        if (profile["avatar"] == "") {
            profile["avatar"] = profile["new_avatar"];
            profile["avatar_type"] = "system";
        }
    }
    // Outside Pinyin the type is a number: 0 for a "system" portrait or none, 1 for another. This
    // must follow the reading of the shelves, because it replaces the text found there.
    if (call.host != "pinyin") profile["avatar_type"] = profile["avatar_type"] == "system" || profile["avatar"] == "" ? 0 : 1;
    auto since = call.store.KeptNumber(account, "account", "since");
    profile["login_medal"] = int(since && DayOf(call.now) > DayOf(since));  // earned by coming back on another day
    profile["credit"] = call.store.KeptNumber(account, "gold", "balance");
    profile["word_progress"] = call.store.KeptNumber(account, "counters", "word_progress");
    profile["word_progress_temp"] = call.store.KeptNumber(account, "counters", "word_progress_temp");
    profile["real_verify"] = call.store.KeptNumber(account, kShelf, "real_verify");
    profile["need_real_verify"] = 0;
    return profile;
}

void ChangeProfile(Call& call, int64_t account) {
    // One transaction for the whole form, so its fields change together. Values are stored as JSON
    // because Profile parses them.
    call.store.Together([&] {
        for (auto* field : kFields)
            if (WasSent(call, field)) call.store.Keep(account, ShelfOf(call.host, field), field, Json(call[field]).dump());
    });
}

int64_t PinyinResets(Call& call, int64_t account) {
    constexpr int64_t kMost = 3;
    // After 1 reset, 2 are left. The floor keeps the answer from going below 0 if more than 3 were
    // ever counted.
    return std::max<int64_t>(0, kMost - call.store.KeptNumber(account, "pinyin/resets", "done"));
}

Json Portraits(Call& call) {
    auto portraits = ReadTable("portraits");
    for (auto& portrait : portraits) portrait["image"] = AddressOf(call, portrait["image"].get<std::string>());
    return portraits;
}

Json TakePortrait(Call& call) {
    auto account = call.NeedAccount();
    auto picture = call.files.find("data");
    if (picture == call.files.end() || picture->second.content.empty()) throw Refusal{"没有收到图片", 400};
    if (!engine::Texture::Decode(picture->second.content)) throw Refusal{"这不是图片，请换一张", 400};
    // For account 12 this is "12-" and the time in seconds, so a later portrait gets another
    // address.
    auto name = std::to_string(account) + "-" + std::to_string(call.now);
    // The file comes before the profile, so a failure here leaves the old portrait in place.
    if (!MakeFolders(PortraitFolder()) || !WriteFile(PortraitFolder() + "/" + name, picture->second.content, 0600))
        throw Refusal{"图片保存失败", 500};
    auto address = AddressOf(call, name);
    call.store.Keep(account, kShelf, "avatar", Json(address).dump());
    // This is an empty JSON text rather than "system", which makes Profile answer 1 for the
    // portrait.
    call.store.Keep(account, kShelf, "avatar_type", "\"\"");
    return address;
}
Json SendPortrait(Call& call) {
    if (call.rest.ends_with(".svg")) call.SendFile(DrawnPortraits(), call.rest, "image/svg+xml");
    else call.SendFile(PortraitFolder(), call.rest, "application/octet-stream");
    return {};
}

}  // namespace standin
