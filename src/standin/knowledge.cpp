/*
 * Answers the requests of the knowledge course. The JSON endpoints join rows of the tables and
 * fill in addresses that name a kind of file and what it shows or says. When such an address is
 * requested, File finds the kind in kKinds and makes the contents on the spot, so the address is
 * all that links an answer to its files, and both sides must use the same kinds. Progress is kept
 * in the store as one record for each account and item.
 */
#include "base/deployment.h"
#include "engine/audio/speech.h"
#include "engine/io/files.h"
#include "engine/net/address.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"
#include "standin/drawings.h"
#include "standin/endpoint.h"
#include "standin/store.h"
#include "standin/tables.h"

// The knowledge course has no packs: its albums, questions and cards are made from content/data/knowledge for each request, and
// so are their pictures and voices.
namespace standin {
namespace {

// kFiles is both the route of File and a part of the addresses that FileAt builds, so the two
// can't drift apart.
constexpr char kFiles[] = "knowledge/", kProgress[] = "knowledge/items";
constexpr const char* kParts[] = {"video", "question", "summary"};
constexpr int kQuestions = 4, kCards = 3;
constexpr const char* kAlbumColors[] = {"#BFE8C6", "#FFD3C2", "#BBD8FF", "#D9CBFA", "#FFE08A"};

// ---------- The tables

const Json& Albums() {
    // Read once, at the first request, so a changed table shows only after a restart. The rows
    // stay in place, which lets RowOf hand out references to them.
    static const Json albums = ReadTable("knowledge/albums");
    return albums;
}
const Json& Items() {
    static const Json items = ReadTable("knowledge/items");
    return items;
}
std::string TextOf(const Json& row, const std::string& column) { return row[column].get<std::string>(); }
std::vector<std::string> PicturesOf(const Json& item, const char* column) { return Split(TextOf(item, column), " "); }

// The result refers into `table`, so pass only tables that outlive it. An unknown id ends the
// request with a 404.
const Json& RowOf(const Json& table, const char* column, int64_t id) {
    for (auto& row : table)
        if (row[column] == id) return row;
    throw Refusal{"没有这个内容", 404};
}

std::string NameOf(const std::string& picture) {
    static const Json names = ReadTable("knowledge/pictures");
    for (auto& row : names)
        if (row["picture"] == picture) return row["name"];
    // Not a Refusal, since the gap is in the tables and not in the request.
    throw std::runtime_error("pictures.tsv has no name for " + picture);
}

std::string FileAt(const std::string& kind, const std::string& name, const char* extension) {
    return Deployment("host.packs") + kFiles + kind + "/" + PercentEncode(name) + extension;
}
std::string Drawn(const char* kind, const std::string& name) { return FileAt(kind, name, ".svg"); }
// Ids turn into plain digits here, which the drawing functions read back with atoi.
std::string Drawn(const char* kind, const Json& id) { return Drawn(kind, std::to_string(id.get<int64_t>())); }
std::string Spoken(const std::string& text) { return FileAt("voice", text, ".mp3"); }

// ---------- Albums, items and their content

Json AlbumList(Call&) {
    auto list = Json::array();
    for (auto& album : Albums()) {
        auto name = TextOf(album, "name");
        list.push_back({{"album_id", album["album_id"]}, {"name", name}, {"name_image", Drawn("title", name)},
                        {"name_mp3", Spoken(name)}, {"image", Drawn("album", album["album_id"])}});
    }
    return list;
}

// Returns copies of the rows. An album without items, or an unknown one, gives an empty list and
// not a 404.
std::vector<Json> ItemsOf(const Json& album) {
    std::vector<Json> items;
    for (auto& item : Items())
        if (item["album_id"] == album) items.push_back(item);
    return items;
}

Json ItemList(Call& call) {
    auto list = Json::array();
    for (auto& item : ItemsOf(call.Number("album_id"))) {
        auto &id = item["item_id"], &name = item["name"];
        // Films are stored files below packs/, unlike the drawings and voices, which File makes.
        auto film = Deployment("host.packs") + "packs/knowledge/films/" + std::to_string(id.get<int>()) + ".mp4";
        list.push_back({{"item_id", id}, {"album_id", item["album_id"]}, {"name", name}, {"name_image", Drawn("title", TextOf(item, "name"))},
                        {"name_mp3", Spoken(name)}, {"normal_image", Drawn("cover", id)}, {"finish_image", Drawn("finished", id)},
                        {"zhishi_image", Drawn("scene", id)}, {"video", film}, {"report_image", Drawn("report", id)}, {"free", 1}, {"sort", id},
                        {"status", 1}, {"question_mp3", Spoken(name)}});
    }
    return list;
}

// The right choice is on the left as often as on the right, and from one question to the next it stays on its side about as
// often as it changes.
bool IsRightAnswerSecond(int64_t item, int question) {
    constexpr const char* kOrders[] = {"0110", "0011", "1101", "1000", "0100", "1001", "1100", "0010", "0111", "1011"};
    // Item 13 takes row 13 % 10 = 3, "1000": its first question has the right picture second, the
    // other three have it first. Each row needs a digit for every question, so a larger kQuestions
    // needs longer rows.
    return kOrders[size_t(item) % std::size(kOrders)][question] == '1';
}

Json Questions(Call& call) {
    auto& item = RowOf(Items(), "item_id", call.Number("item_id"));
    // Both columns must name at least kQuestions pictures, as the loop takes one from each for
    // every question.
    auto fits = PicturesOf(item, "fits"), others = PicturesOf(item, "others");
    auto list = Json::array();
    for (int i = 0; i < kQuestions; ++i) {
        bool isSecond = IsRightAnswerSecond(item["item_id"], i);
        // For item 13 and question 0, isSecond is true: others[0] comes first, fits[0] second, and
        // correct_index is 1.
        auto &first = isSecond ? others[i] : fits[i], &second = isSecond ? fits[i] : others[i];
        // Question 2 of item 13 gets the id 132. The ids stay distinct as long as an item has at
        // most ten questions.
        list.push_back({{"question_id", item["item_id"].get<int>() * 10 + i}, {"album_id", item["album_id"]}, {"item_id", item["item_id"]},
                        {"question", item["name"]}, {"question_audio", Spoken(item["name"])},
                        {"answer1_image", Drawn("picture", first)}, {"answer1_audio", Spoken(NameOf(first))},
                        {"answer2_image", Drawn("picture", second)}, {"answer2_audio", Spoken(NameOf(second))},
                        {"correct_image", Drawn("right", fits[i])}, {"correct_index", int(isSecond)}, {"sort", i}, {"status", 1}});
    }
    return list;
}

// Cards count from 0, the columns from 1: card 0 reads "fact1".
std::string Fact(const Json& item, int card) { return TextOf(item, "fact" + std::to_string(card + 1)); }

Json Cards(Call& call) {
    auto& item = RowOf(Items(), "item_id", call.Number("item_id"));
    // The cards show the first three of the fitting pictures, each with the fact of the same
    // position.
    auto fits = PicturesOf(item, "fits");
    auto list = Json::array();
    for (int i = 0; i < kCards; ++i)
        list.push_back({{"item_id", item["item_id"]}, {"image", Drawn("picture", fits[i])}, {"audio", Spoken(Fact(item, i))}});
    return list;
}

// ---------- Progress

// The progress of an item: each part is 1 once it has been finished.
Json ProgressOf(Call& call, const Json& item) {
    auto kept = call.store.Kept(call.NamedAccount(), kProgress, std::to_string(item["item_id"].get<int>()));
    Json progress{{"user_id", call.account}, {"album_id", item["album_id"]}, {"item_id", item["item_id"]},
                  {"video", 0}, {"question", 0}, {"summary", 0}, {"finish", 0}, {"practice_num", 0}};
    // Stored fields win over the defaults above, so an item that was never started still has every
    // field, with zeros, and callers can read them without checking.
    progress.update(RecordIn(kept));
    return progress;
}
int Stars(const Json& progress) {
    int stars = 0;
    // Gives 0 to 3 stars, one for each finished part.
    for (auto* part : kParts) stars += progress[part] != 0;
    return stars;
}

Json ItemProgress(Call& call) { return ProgressOf(call, RowOf(Items(), "item_id", call.Number("item_id"))); }

Json AlbumProgress(Call& call) {
    auto list = Json::array();
    for (auto& item : ItemsOf(call.Number("album_id")))
        list.push_back({{"album_id", item["album_id"]}, {"item_id", item["item_id"]}, {"finish", ProgressOf(call, item)["finish"]}});
    return list;
}

Json SaveProgress(Call& call) {
    auto account = call.NeedAccount();
    auto part = call.Need("type");
    // The part becomes a key of the record below, so without this check a request could set other
    // fields, such as "finish".
    if (std::ranges::find(kParts, part) == std::end(kParts)) throw Refusal{"参数格式错误：type", 400};
    // Reads the item from the same call, so an unknown item is refused before anything is stored.
    auto progress = ItemProgress(call);
    progress[part] = 1;
    // Only the summary counts as a practice. Finishing it again raises practice_num from 1 to 2,
    // while the stars stay the same.
    if (part == kParts[2]) progress["practice_num"] = progress["practice_num"].get<int>() + 1;
    // Must come after the part has been set, so that the last missing part, whichever it is,
    // finishes the item.
    progress["finish"] = int(Stars(progress) == int(std::size(kParts)));
    // Stores the whole record under the key that ProgressOf reads, the item's id as text.
    call.store.Keep(account, kProgress, std::to_string(progress["item_id"].get<int>()), progress.dump());
    return "success";
}

Json ClearProgress(Call& call) {
    call.store.Clear(call.NeedAccount(), kProgress);
    return "success";
}

Json Report(Call& call) {
    int items = 0, points = 0;
    auto albums = Json::array();
    for (auto& album : Albums()) {
        auto children = Json::array();
        for (auto& item : ItemsOf(album["album_id"])) {
            auto progress = ProgressOf(call, item);
            // The points depend on the summary alone: an item with only that part done adds 3
            // points but doesn't count as a finished course.
            int gained = progress["summary"] != 0 ? kCards : 0;
            items += progress["finish"].get<int>();
            points += gained;
            children.push_back({{"album_id", item["album_id"]}, {"item_id", item["item_id"]}, {"name", item["name"]},
                                {"report_image", Drawn("report", item["item_id"])}, {"zhishi_point", gained}, {"star", Stars(progress)}});
        }
        albums.push_back({{"album_id", album["album_id"]}, {"name", album["name"]},
                          {"report_name_image", Drawn("heading", TextOf(album, "name"))}, {"children", children}});
    }
    return {{"done_course", items}, {"done_zhishi_point", points}, {"albums", albums}};
}

Json ShareData(Call& call) {
    auto& item = RowOf(Items(), "item_id", call.Number("item_id"));
    auto gained = Json::array();
    for (int i = 0; i < kCards; ++i) gained.push_back(Fact(item, i));
    return {{"name", item["name"]}, {"share_image", Drawn("scene", item["item_id"])}, {"zhishi_point", kCards}, {"zhishi_gain", gained},
            {"album_name", RowOf(Albums(), "album_id", item["album_id"])["name"]}, {"practice_num", ProgressOf(call, item)["practice_num"]},
            {"background_image", Drawn("album", item["album_id"])}, {"report_url", ReadRecord("settings/knowledge")["h5_course_report_url"]}};
}

// ---------- Pictures, drawn from those of the app

constexpr int kCover = 612;
// The card leaves 8 units on each side of the 612 wide sheet (8 + 596 + 8). Its outline reaches 5
// units outwards, so it isn't cut off.
std::string Card(const std::string& color) {
    return "<rect x='8' y='8' width='596' height='596' rx='76' fill='" + color + "' stroke='#34315A' stroke-width='10'/>";
}
// The colors repeat after five albums: album 7 gets index 2, and album 5 index 0.
const char* ColorOf(const Json& album) { return kAlbumColors[album.get<int>() % std::size(kAlbumColors)]; }

std::string DrawAlbum(const std::string& id) {
    // Text that isn't a number becomes 0; unless the table has such an id, RowOf refuses it and
    // File answers 404.
    auto& album = RowOf(Albums(), "album_id", std::atoi(id.c_str()));
    return Sheet(kCover, kCover, Card(ColorOf(album["album_id"])) + "<circle cx='306' cy='306' r='236' fill='#FFF8EC' opacity='0.75'/>" +
                                     Picture(album["picture"], 96, 96, 420));
}

// Hints at the item's subject without giving away which things fit, since that is the question.
std::string DrawCover(const std::string& id, bool isFinished) {
    auto& item = RowOf(Items(), "item_id", std::atoi(id.c_str()));
    auto fits = PicturesOf(item, "fits"), others = PicturesOf(item, "others");
    // A finished item shows its four fitting pictures; before that, two of them are mixed with two
    // that don't fit.
    if (isFinished) others = {fits[2], fits[3]};
    auto drawing = Card(isFinished ? "#FFE08A" : ColorOf(item["album_id"]));
    // Two rows of two: 48 + 256 = 304, then a gap of 4, and the second picture ends at 564, which
    // leaves 48 at the far edge as well.
    drawing += Picture(fits[0], 48, 48, 256) + Picture(others[0], 308, 48, 256) + Picture(others[1], 48, 308, 256) + Picture(fits[1], 308, 308, 256);
    return Sheet(kCover, kCover, drawing);
}

// The report shows it much smaller, where its fine lines would break up.
std::string DrawForReport(const std::string& id) {
    // 612 * 0.575 is 351.9, so the scaled cover just fills the sheet of 352. A change to kCover
    // needs a new factor.
    return Sheet(352, 352, "<g transform='scale(0.575)'>" + DrawCover(id, false) + "</g>");
}

std::string DrawScene(const std::string& id) {
    auto& item = RowOf(Items(), "item_id", std::atoi(id.c_str()));
    auto fits = PicturesOf(item, "fits");
    return Sheet(kCover, kCover, Card(ColorOf(item["album_id"])) + Picture(fits[0], 126, 60, 360) + Picture(fits[1], 30, 370, 190) +
                                     Picture(fits[2], 211, 390, 190) + Picture(fits[3], 392, 370, 190));
}

std::string DrawTitle(const std::string& text, const char* fill, const char* line) {
    constexpr int kHeight = 120, kLetter = 84;
    // Counts letters and not bytes, as a Chinese character takes three bytes in UTF-8. Two letters
    // give 2 * 84 + 40 = 208, where the 40 leave room for the outline at both ends.
    int width = int(Decode(text).size()) * kLetter + 40;
    // With this paint-order the outline is drawn first and the filling over it, so the wide line
    // doesn't eat into the letters.
    auto look = std::string("fill='") + fill + "' stroke='" + line + "' stroke-width='16' paint-order='stroke'";
    return Sheet(width, kHeight, Words(text, width / 2, 92, kLetter, look));
}

std::string DrawRight(const std::string& name) {
    return Sheet(288, 288, Picture(name, 14, 14, 260) + Star(34, 54, 62) + Star(258, 40, 48) + Star(250, 244, 70) + Star(36, 250, 44));
}

// ---------- Voices

std::string Say(const std::string& text) {
    auto clip = Speak(text, SpokenLanguage::Chinese);
    if (!clip) throw Refusal{"没有这个声音", 404};
    return clip->EncodeMp3();
}

// `make` is a plain function pointer, so the lambdas in the table below can't capture anything. It
// gets the name from the address without its extension.
struct FileKind {
    std::string_view name;
    std::string (*make)(const std::string& what);
};
constexpr FileKind kKinds[] = {
    {"album", DrawAlbum},
    {"cover", [](const std::string& id) { return DrawCover(id, false); }},
    {"finished", [](const std::string& id) { return DrawCover(id, true); }},
    {"report", DrawForReport},
    {"scene", DrawScene},
    {"title", [](const std::string& text) { return DrawTitle(text, "#FFF8EC", "#34315A"); }},
    {"heading", [](const std::string& text) { return DrawTitle(text, "#34315A", "#FFFFFF"); }},
    {"picture", [](const std::string& name) { return Sheet(288, 288, Picture(name, 0, 0, 288)); }},
    {"right", DrawRight},
    {"voice", Say},
};

// Examples: "picture/eagle.svg", "voice/老鹰.mp3".
Json File(Call& call) {
    // For "picture/eagle.svg" the slash is at 7, and `what` becomes "eagle.svg", then "eagle". The
    // calls of std::min cover a missing slash or dot, where find and rfind return npos: `what` is
    // then empty or keeps its full length.
    auto slash = std::min(call.rest.find('/'), call.rest.size());
    auto what = call.rest.substr(std::min(slash + 1, call.rest.size()));
    what.resize(std::min(what.rfind('.'), what.size()));
    // A Refusal from a maker, such as for an unknown item, falls through to the same bare 404 as
    // an unknown kind. Other exceptions pass on to the caller.
    try {
        for (auto& [name, make] : kKinds) {
            if (name != call.rest.substr(0, slash)) continue;
            call.Send(make(what), name == "voice" ? "audio/mpeg" : "image/svg+xml");
            return {};
        }
    } catch (const Refusal&) {
    }
    call.response.status = 404;
    return {};
}

// The last entry differs from the others: File writes the response itself, and with Check::None
// the gate lets the request through without a signature or account.
const Endpoint kEndpoints[] = {
    {"GET", "knowledge", "v1/album/all", AlbumList},
    {"GET", "knowledge", "v1/album-item/list", ItemList},
    {"GET", "knowledge", "v1/question/all", Questions},
    {"GET", "knowledge", "v1/summary/all", Cards},
    {"GET", "knowledge", "v1/share/item-data", ShareData},
    {"GET", "knowledge", "v1/progress/get-album-progress", AlbumProgress},
    {"GET", "knowledge", "v1/progress/get-course-progress", ItemProgress},
    {"POST", "knowledge", "v1/progress/save-course-progress", SaveProgress},
    {"GET", "knowledge", "v1/progress/clear", ClearProgress},
    {"GET", "knowledge", "v1/progress/get-report", Report},
    {"GET", "packs", kFiles, File, Reply::Own, Check::None},
};

const EndpointTable table{kEndpoints};

}  // namespace

}  // namespace standin
