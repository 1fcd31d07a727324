/*
 * Lists the newest pictures of the family's folder, shows them as square thumbnails and hands a
 * copy of the tapped one to the app. `PickPhoto` builds the window with one hidden cell per photo;
 * `ShowPhoto` fills the cells as their pictures become ready. Cells are created in list order, so
 * the order on screen doesn't depend on which picture is decoded first. Decoding runs in the
 * background, and thumbnails and the final copy both come from `ReadSquare`.
 */
#include "host/photo_picker.h"

#include <filesystem>

#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "host/desktop_host.h"
#include "host/family_pictures.h"
#include "host/host_window.h"

namespace {

constexpr size_t kMostPhotos = 60;
constexpr int kThumbnail = 240, kPhoto = 512;   // pixels
// 40 MiB. Larger files are treated like files that aren't pictures.
constexpr int64_t kLargestFile = 40 << 20;

// Newest first.
std::vector<std::string> PhotosIn(const std::string& folder) {
    std::vector<std::pair<std::filesystem::file_time_type, std::string>> byTime;
    for (auto& name : ListFiles(folder)) {
        std::filesystem::path file = folder + "/" + name;
        auto kind = ToLower(file.extension().string());
        // With an error code the call doesn't throw if the file vanishes after the listing; its
        // time is then the earliest possible, which sorts it last.
        std::error_code gone;
        if (kind == ".png" || kind == ".jpg" || kind == ".jpeg") byTime.emplace_back(std::filesystem::last_write_time(file, gone), file);
    }
    std::ranges::sort(byTime, std::greater());
    if (byTime.size() > kMostPhotos) byTime.resize(kMostPhotos);
    std::vector<std::string> photos;
    for (auto& [time, file] : byTime) photos.push_back(file);
    return photos;
}

// How the camera was held, as stored in the photo: 1 is upright; values go up to 8. 1 for files that aren't JPEGs.
int Orientation(std::string_view file) {
    constexpr int kOrientation = 0x0112;
    // The length is given because the text contains zero bytes, at the first of which it would
    // otherwise end.
    auto start = file.substr(0, 1 << 16).find(std::string_view("Exif\0\0", 6));
    if (!file.starts_with("\xff\xd8") || start == file.npos) return 1;
    auto notes = file.substr(start + 6);
    bool isLittle = notes.starts_with("II");
    auto number = [&](size_t at, int bytes) {
        // Bytes 06 00 in a little-endian file and 00 06 in a big-endian one both give 6. A number
        // that would reach past the end gives 0.
        size_t value = 0;
        for (int i = 0; i < bytes && at + size_t(bytes) <= notes.size(); ++i) value |= size_t(uint8_t(notes[at + size_t(i)])) << 8 * (isLittle ? i : bytes - 1 - i);
        return value;
    };
    // Offsets count from the byte order mark. The table starts with its number of entries, and
    // each entry takes 12 bytes.
    size_t table = number(4, 4), entries = number(table, 2);
    for (size_t entry = table + 2; entry < table + 2 + entries * 12 && entry < notes.size(); entry += 12)
        if (number(entry, 2) == kOrientation) return std::clamp(int(number(entry + 8, 2)), 1, 8);
    return 1;
}

// The middle of a photo, upright and cropped to a square. Null if the file isn't a picture.
Shared<Texture> ReadSquare(const std::string& file, int size) {
    // Checked before reading, so that a huge file never gets into memory. An unknown size counts
    // as too large.
    if (FileSize(file).ValueOr(kLargestFile + 1) > kLargestFile) return nullptr;
    auto bytes = ReadFile(file).ValueOr("");
    auto picture = Texture::Decode(bytes);
    if (!picture) return nullptr;
    int turned = Orientation(bytes);
    // Example: 6 swaps the axes and mirrors down, so the upper left corner of the upright picture
    // is read at (0, 0), the lower left corner of the stored one.
    bool liesOnSide = turned >= 5, isMirroredAcross = turned == 2 || turned == 3 || turned == 7 || turned == 8,
         isMirroredDown = turned == 3 || turned == 4 || turned == 6 || turned == 7;
    Texture& whole = **picture;
    Vec2 seen(float(whole.Width()), float(whole.Height()));
    if (liesOnSide) std::swap(seen.x, seen.y);
    float side = std::min(seen.x, seen.y);
    auto colorAt = [&](float x, float y) {  // coordinates in the upright square, from its upper left corner
        // In an upright photo of 4000 by 3000, x from 0 to 1 covers 0.125 to 0.875 of the width,
        // and y the full height.
        Vec2 at{((seen.x - side) / 2 + x * side) / seen.x, ((seen.y - side) / 2 + y * side) / seen.y};
        if (liesOnSide) std::swap(at.x, at.y);
        return whole.Sample(isMirroredAcross ? 1 - at.x : at.x, isMirroredDown ? at.y : 1 - at.y);
    };
    constexpr int kFiner = 3;  // each pixel is the mean of several, or fine patterns would flicker
    auto square = Make<Texture>(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            Color sum{0, 0, 0, 0};
            // Samples a grid of 3 by 3 points within the pixel; i = 4 is its centre.
            for (int i = 0; i < kFiner * kFiner; ++i)
                sum = sum + colorAt((float(x) + (float(i % kFiner) + 0.5f) / kFiner) / float(size), (float(y) + (float(i / kFiner) + 0.5f) / kFiner) / float(size));
            square->SetPixel(x, size - 1 - y, sum * (1.f / (kFiner * kFiner)));
        }
    return square;
}

Task<> ShowPhoto(Ref<SceneObject> cell, std::string file) {
    auto picture = co_await InBackground([file] { return ReadSquare(file, kThumbnail); });
    // The window may have been closed during the decoding, and its cells with it.
    if (!cell) co_return;
    if (!picture) {
        Destroy(cell);
        co_return;
    }
    cell->Need<Image>("Picture")->sprite = Make<Sprite>(picture);
    cell->SetActive(true);
}

// The app gets a reduced copy.
Task<> HandOver(DesktopHost& host, std::string receiver, std::string photo) {
    auto copy = Folders::Persistent() + "/photo.png";
    bool isWritten = co_await InBackground([=] {
        auto square = ReadSquare(photo, kPhoto);
        return square && WriteFile(copy, square->EncodePng(), 0600);
    });
    if (isWritten) host.Tell(receiver, copy);
}

Ref<SceneObject> window;

}  // namespace

void PickPhoto(DesktopHost& host, const Texts& a) {
    CloseHostWindow(window);
    window = OpenHostWindow("native/PhotoPicker");
    auto folder = FamilyPictures(host);
    auto photos = PhotosIn(folder);
    window->Need<Button>("Panel/btnClose")->onClick.Add(window.Get(), [] { CloseHostWindow(window); });
    window->Need("Panel/Photos")->SetActive(!photos.empty());
    window->Need("Panel/Empty")->SetActive(photos.empty());
    window->Need<Text>("Panel/Empty")->text = "这里还没有照片。请把照片放进文件夹：\n" + folder;
    auto* content = window->FindBelow("Content");
    for (auto& photo : photos) {
        auto* cell = Spawn("native/Photo", content);
        cell->SetActive(false);
        cell->Need<Button>()->onClick.Add(cell, [&host, receiver = a[0] + "." + a[1], photo] {
            // Started on the host's messages and not on the window, which closes on the next line
            // while the copy is still to be made.
            StartTask(host.Messages(), HandOver(host, receiver, photo));
            CloseHostWindow(window);
        });
        StartTask(*window, ShowPhoto(cell, photo));
    }
}
