#include "host/photo_picker.h"

#include <filesystem>

#include "engine/gfx/texture.h"
#include "engine/io/files.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "host/desktop_host.h"
#include "host/family_pictures.h"
#include "host/host_window.h"

namespace {

constexpr size_t kMostPhotos = 60;
constexpr int kThumbnail = 240;                // pixels of the longer side
constexpr int64_t kLargestFile = 40 << 20;

std::vector<std::string> PhotosIn(const std::string& folder) {
    std::vector<std::string> photos;
    for (auto& name : ListFiles(folder)) {
        auto kind = ToLower(std::filesystem::path(name).extension().string());
        if (kind == ".png" || kind == ".jpg" || kind == ".jpeg") photos.push_back(folder + "/" + name);
        if (photos.size() == kMostPhotos) break;
    }
    return photos;
}

// Small enough that sixty of them fit into memory. None for what is no picture.
Shared<Texture> ReadSmall(const std::string& file) {
    if (FileSize(file).ValueOr(kLargestFile + 1) > kLargestFile) return nullptr;
    auto picture = Texture::Decode(ReadFile(file).ValueOr(""));
    if (!picture) return nullptr;
    Texture& whole = **picture;
    float scale = std::min(1.f, float(kThumbnail) / float(std::max(whole.Width(), whole.Height())));
    auto small = Make<Texture>(std::max(1, int(float(whole.Width()) * scale)), std::max(1, int(float(whole.Height()) * scale)));
    for (int y = 0; y < small->Height(); ++y)
        for (int x = 0; x < small->Width(); ++x)
            small->SetPixel(x, y, whole.Sample((float(x) + 0.5f) / float(small->Width()), (float(y) + 0.5f) / float(small->Height())));
    return small;
}

Task<> ShowPhoto(Ref<SceneObject> cell, std::string file) {
    auto picture = co_await InBackground([file] { return ReadSmall(file); });
    if (!cell) co_return;
    if (!picture) {
        Destroy(cell);
        co_return;
    }
    cell->Need<Image>("Picture")->sprite = Make<Sprite>(picture);
    cell->SetActive(true);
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
            host.Tell(receiver, photo);
            CloseHostWindow(window);
        });
        StartTask(*window, ShowPhoto(cell, photo));
    }
}
