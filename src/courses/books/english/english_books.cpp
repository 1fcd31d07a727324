/*
 * Looks up the pack that a book must have on the device, and ties this lookup, the download calls
 * and the waiting texts to the shared code for preparing and listing lessons.
 */
#include "courses/books/english/english_books.h"

#include "base/json_data_converter.h"
#include "content/background_download.h"
#include "content/module_catalogues.h"

SC_RECORD(EnglishBookInfo, BookName, Thumb, ItemId)

void EnglishBookInfo::JsonMap(const Json& reply) {
    auto text = [&](const char* key) { return JsonDataConverter::GetString(reply, key); };
    *this = {text("name"), text("image"), JsonDataConverter::GetInt(reply, "book_id", 0)};
}

// A book that the service has no pack for is a failure, not an empty need, so `EnterLevel` stops
// there and offers to fetch the list of packs again.
static Result<PackNeeds> NeedsOf(int book) {
    auto& books = EnglishBookResService::getInstance();
    auto pack = books.GetPack(book);
    if (!pack) return Failure{"未获取到资源信息"};
    return PackNeeds{{pack}, {{pack, books.GetAssetBundleFilePath(book, "levelresources"), "绘本资源"}}};
}

const PreparationRow kEnglishBookPreparation{NeedsOf, [] { EnglishLevelBGDownload::getInstance().StopDownload(); },
                                             [](int change) { return EnglishBookResService::getInstance().SetDownloadCount(change); }, false};
const CardPacks kPacksOfEnglishBooks = PacksOf<EnglishBookResService>("正在获取绘本资源信息", "获取绘本资源信息失败");
