/*
 * Takes a reading from permission to playback. Leave creates a secret name for the reading,
 * remembers it by account and book, and returns a signed key for each page. TakeRecording accepts
 * a page if its signature fits the key, and Hear serves the web page and the sounds to whoever
 * knows the name. The recordings are kept under account 0, on a shelf named after the reading.
 */
#include <fmt/format.h>

#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/io/hashes.h"
#include "engine/prelude.h"
#include "engine/system/qr.h"
#include "standin/endpoint.h"
#include "standin/store.h"
#include "standin/tables.h"

// Picture books read aloud by children. An account asks for permission to upload the pages of a book and gets the address where
// they can be heard. The recording stays there until the child shares the same book again.
namespace standin {
namespace {

constexpr char kReadings[] = "english/readings", kUpload[] = "readings/", kPage[] = "listen/";
// 2 << 20 is 2097152 bytes, or 2 MiB, for each page.
constexpr size_t kMostPages = 40, kLargestPage = 2 << 20;

std::string ShelfOf(const std::string& reading) { return "english/reading " + reading; }
// Depends on the whole key, "reading/page", so the signature for one page doesn't fit another.
std::string SignatureOf(const std::string& key) { return engine::HexText(engine::Sha1(key + Deployment("sign.english"))); }

// The address without its "https://", as the app expects it.
std::string UploadHost() {
    auto address = Deployment("host.packs");
    // The 3 skips "://" itself. The setting has to end in "/", as kUpload is joined directly.
    return address.substr(address.find("://") + 3) + kUpload;
}

Json Leave(Call& call) {
    auto account = call.NamedAccount();
    auto pages = call.Number("quantity");
    // A missing or unreadable quantity is 0 and is refused here as well.
    if (pages < 1 || pages > int64_t(kMostPages)) throw Refusal{"参数格式错误：quantity", 400};
    auto book = std::to_string(call.Number("book_id"));
    auto old = call.store.Kept(account, kReadings, book);
    auto reading = engine::Secret();
    // The old recordings go in the same step that makes the book point to the new reading. After
    // that, the old address has nothing left to play.
    call.store.Together([&] {
        if (!old.empty()) call.store.Clear(0, ShelfOf(old));
        call.store.Keep(account, kReadings, book, reading);
    });
    auto policies = Json::array();
    for (int64_t page = 0; page < pages; ++page) {
        // Pages count from 0: a book of three gets keys that end in "/0", "/1" and "/2".
        auto key = reading + "/" + std::to_string(page);
        policies.push_back({{"policy", "one recording"}, {"url", "/" + std::string(kPage) + key}, {"host", UploadHost()}, {"Signature", SignatureOf(key)},
                            {"OSSAccessKeyId", "mokala"}, {"key", key}, {"callback", "none"}});
    }
    auto address = "https://www." + Deployment("domain") + "/" + kPage + reading;
    return {{"policy", policies}, {"buffer", engine::Base64(engine::QrPicture(address)->EncodePng())}};
}

Json TakeRecording(Call& call) {
    auto key = call.Need("key");
    auto sent = call.files.find("file");
    bool isSound = sent != call.files.end() && sent->second.content.starts_with("RIFF") && sent->second.content.size() <= kLargestPage;
    // Nothing about the permission was stored: the signature is calculated again from the key. One
    // that fits shows that Leave issued the key, so the slash sought below is there.
    if (!isSound || call["Signature"] != SignatureOf(key)) throw Refusal{"没有收到录音", 400};
    auto slash = key.find('/');
    call.store.Keep(0, ShelfOf(key.substr(0, slash)), key.substr(slash + 1), engine::Base64(sent->second.content));
    return {{"ret", "success"}};
}

// "reading" is the web page, "reading/3" the recording of a page.
Json Hear(Call& call) {
    auto slash = call.rest.find('/');
    if (slash != call.rest.npos) {
        auto sound = call.store.Kept(0, ShelfOf(call.rest.substr(0, slash)), call.rest.substr(slash + 1));
        if (sound.empty()) call.response.status = 404;
        else call.Send(engine::FromBase64(sound).value_or(""), "audio/wav");
        return {};
    }
    std::string pages;
    for (size_t page = 0; page < call.store.AllKept(0, ShelfOf(call.rest)).size(); ++page)
        pages += fmt::format("<p><audio controls src=\"/{}{}/{}\"></audio></p>\n", kPage, call.rest, page);
    auto frame = engine::ReadFile(ContentFolder() + "pages/reading.htm");
    // Without recordings there is no page: the reading is unknown, was replaced, or has no uploads
    // yet.
    if (pages.empty() || !frame) {
        call.response.status = 404;
        return {};
    }
    call.Send(engine::Replace(*frame, "<!-- recordings -->", pages), "text/html; charset=utf-8");
    return {};
}

// Uploads and listeners skip the usual check. An upload proves itself by the signature in its
// form, and a listener needs just the address.
const Endpoint kEndpoints[] = {
    {"GET", "english", "v1/user-book/audio", Leave},
    {"POST", "packs", kUpload, TakeRecording, Reply::Plain, Check::None},
    {"GET", "www", kPage, Hear, Reply::Own, Check::None},
};
const EndpointTable table{kEndpoints};

}  // namespace
}  // namespace standin
