/*
 * Loads the picked book from its folder into `pages` and puts its pictures on the screen. Load
 * looks in the memory cache first; otherwise ReadBook collects the raw files on a background
 * thread, and pictures and voices are decoded there too and joined by page number. The film stays
 * as bytes until BringVideo writes it out, and DeleteVideo removes that copy again. SetImgPage
 * needs a finished Load, since it takes its sprites from `pages`.
 */
#include "courses/books/shelf/pic_book_img_load.h"

#include "base/application_util.h"
#include "base/deployment.h"
#include "base/kept_picture.h"
#include "content/module_catalogues.h"
#include "courses/books/shelf/pic_book_request.h"
#include "engine/io/files.h"
#include "engine/io/outside_limits.h"
#include "engine/io/preferences.h"
#include "engine/io/zip.h"
#include "ui/fitting/fitted_picture.h"

SC_CLASS(PicBookImgLoad, Component, movie_1, movie_2, SetImgPage, DownLoadTexture)

// ---------- The last archive

namespace {
std::string cachedBook;
PicBookPages cached;
}  // namespace

// Load passes the folder path as `book`, so the Pad and Mobile versions of one book aren't
// mistaken for each other.
void PicBookDataMemoryCache::Init(const std::string& book, const PicBookPages& pages) {
    cachedBook = book;
    cached = pages;
}
// The pointer leads into the single cached entry, which the next Init or Disposed overwrites; Load
// therefore copies it.
const PicBookPages* PicBookDataMemoryCache::Find(const std::string& book) { return !cached.sprites.empty() && cachedBook == book ? &cached : nullptr; }
void PicBookDataMemoryCache::Disposed() {
    cachedBook.clear();
    cached = {};
}
void PicBookDataMemoryCache::DeleteLocal() {
    (void)DeleteTree(BookResService::getInstance().GetModulePath());
    (void)DeleteTree(PicBookRequest::Folder());
}

// ---------- Files

namespace {

// Returns an empty string when neither name exists, which ReadBook takes as a folder of plain
// files.
std::string ArchiveOf(const std::string& folder) {
    for (auto* name : {"0", "res.dat"})
        if (FileExists(folder + name)) return folder + name;
    return "";
}

// Can run on any thread.
std::vector<ZippedFile> ReadBook(const std::string& folder, const std::string& archive, const std::string& password) {
    std::vector<ZippedFile> files;
    auto add = [&](const std::string& name, Result<std::string> content) {
        if (content) files.push_back({name, std::move(*content)});
        else LogWarning(content.Error().details);
    };
    if (archive.empty()) {
        for (auto* kind : {"*.png", "*.mp3"})
            for (auto& name : ListFiles(folder, kind)) add(name, ReadFile(folder + name));
        return files;
    }
    auto zip = ZipReader::Open(archive, password);
    // An archive that can't be opened gives an empty list, so Load finds no pages and asks for the
    // folder again.
    if (!zip) {
        LogWarning(zip.Error().details);
        return files;
    }
    // One byte budget for the whole archive: after an entry of 30 bytes, the next Read is given 30
    // less. Entries that fail take nothing from it.
    int64_t left = OutsideLimits::kEntriesBytes;
    for (size_t i = 0; i < zip->Entries().size(); ++i) {
        if (zip->Entries()[i].IsFolder()) continue;
        auto content = zip->Read(i, left);
        if (content) left -= int64_t(content->size());
        add(zip->Entries()[i].name, std::move(content));
    }
    return files;
}

// 3 for "page_3.png" and "page_03.png".
std::optional<int> NumberIn(std::string_view name, std::string_view before, std::string_view after) {
    // The size check demands at least one character between the two parts, so "page_.png" is no
    // page.
    if (!name.starts_with(before) || !name.ends_with(after) || name.size() <= before.size() + after.size()) return {};
    auto digits = name.substr(before.size(), name.size() - before.size() - after.size());
    // Four digits at most keep std::stoi within range; a longer number is treated as no page at
    // all.
    if (digits.size() > 4 || digits.find_first_not_of("0123456789") != digits.npos) return {};
    return std::stoi(std::string(digits));
}

Async<Shared<Texture>> DecodePage(std::string bytes) {
    return InBackground([bytes = std::move(bytes)] { return DecodeForScreen(bytes); });
}
Async<Shared<AudioClip>> DecodeVoice(std::string bytes) {
    return InBackground([bytes = std::move(bytes)] { return AudioClip::Decode(bytes).ValueOr(nullptr); });
}

// The folder for the shape of this screen, or else the other one: the window may have changed since the book was downloaded.
std::string FolderOf(int book) {
    auto item = BookResService::getInstance().GetItemPath(book);
    auto own = item + (ApplicationUtil::IsDeviceForPad() ? "Pad/" : "Mobile/"), other = item + (ApplicationUtil::IsDeviceForPad() ? "Mobile/" : "Pad/");
    // The other shape is taken only if it exists and the own one doesn't; with neither present,
    // the own path is returned.
    return !FolderExists(own) && FolderExists(other) ? other : own;
}

}  // namespace

// ---------- Reading

Task<bool> PicBookImgLoad::Load() {
    path = FolderOf(Preferences::GetInt(PicBookKeys::kBook));
    video = path + "video.mp4";
    if (auto* known = PicBookDataMemoryCache::Find(path)) {
        pages = *known;
        co_return true;
    }
    auto archive = ArchiveOf(path);
    // Folder, archive and password are captured by value, so the background thread doesn't touch
    // the component.
    auto files = co_await InBackground([folder = path, archive, password = Deployment("books.password")] { return ReadBook(folder, archive, password); });
    // The maps are sorted by page number, so the order of the files doesn't matter. Of two files
    // with the same number, such as "page_3.png" and "page_03.png", emplace keeps the first.
    std::map<int, Async<Shared<Texture>>> pictures;
    std::map<int, Async<Shared<AudioClip>>> voices;
    for (auto& [name, content] : files) {
        // Voices are stored under the number of their picture: title.mp3 goes with page_1, and
        // v1.mp3 becomes 2 to go with page_2. Plain folders are listed for png and mp3 alone, so
        // videoBuffer is filled just from archives; DeleteVideo relies on that.
        if (auto page = NumberIn(name, "page_", ".png")) pictures.emplace(*page, DecodePage(std::move(content)));
        else if (name == "title.mp3") voices.emplace(1, DecodeVoice(std::move(content)));
        else if (auto voice = NumberIn(name, "v", ".mp3")) voices.emplace(*voice + 1, DecodeVoice(std::move(content)));
        else if (name == "video.mp4") pages.videoBuffer = std::move(content);
    }
    for (auto& [page, reading] : pictures) {
        auto picture = co_await reading;
        if (!picture) continue;
        auto voice = voices.find(page);
        auto clip = voice == voices.end() ? nullptr : co_await voice->second;
        if (clip) clip->isSpoken = true;
        // Both lists grow together, so one index fits both. If page_2 can't be decoded, page_3
        // moves up to index 1 with its own voice.
        pages.sprites.push_back(Make<Sprite>(picture));
        pages.clips.push_back(clip);
    }
    // With no pages the folder is marked to be fetched again. Only archives are cached; plain
    // files are read anew each time.
    if (Count() == 0) PackFolders::FetchAgain(path);
    else if (!archive.empty()) PicBookDataMemoryCache::Init(path, pages);
    co_return Count() > 0;
}

Task<bool> PicBookImgLoad::BringVideo() {
    if (FileExists(video)) co_return true;
    if (pages.videoBuffer.empty()) co_return false;
    // The bytes are copied for the thread, not moved: DeleteVideo still needs a filled videoBuffer
    // to know where the film came from.
    co_return bool(co_await InBackground([file = video, bytes = pages.videoBuffer] { return WriteFile(file, bytes); }));
}

void PicBookImgLoad::DeleteVideo() const {
    // With an empty buffer the file is the book's own film, and deleting it would lose it.
    if (!pages.videoBuffer.empty()) (void)DeleteTree(video);
}

float PicBookImgLoad::SecondPagePosition() const { return ApplicationUtil::IsDeviceForPad() ? 19.2f : 15.6f; }

// Moves the lines at both sides of a page, if it has any, to the edges of the picture.
static void SetEdges(SpriteView& page) {
    constexpr float kHalfLine = 0.02f;
    if (!page.sprite || page.object->ChildCount() < 2) return;
    Vec2 size = page.sprite->PixelSize() / kPixelsPerUnit;
    for (int side : {0, 1}) {
        auto* edge = page.object->Child(side);
        // For a picture of 12.8 by 7.2 units the lines stand at -6.42 and 6.42 with a height scale
        // of 1.
        edge->SetLocalPosition({(side ? 1 : -1) * (size.x / 2 + kHalfLine), 0, 0});
        edge->SetLocalScale({1, size.y / 7.2f, 1});
    }
}

void PicBookImgLoad::SetImgPage(int a, int b) {
    // Indexes outside the book give null, so asking for the page after the last one is allowed.
    auto at = [this](int page) { return page >= 0 && page < Count() ? pages.sprites[size_t(page)] : nullptr; };
    constexpr Vec2 kScreen{INFINITY, 7.2f};  // only the height is fitted: a wide picture runs past the edges
    ShowFitted(*movie_1, at(a), kScreen);
    ShowFitted(*movie_2, at(b), kScreen);
    SetEdges(*movie_1);
    SetEdges(*movie_2);
}
