/*
 * Fetches pictures through a cache folder and hands them on as textures, as sprites or straight
 * into an image. The methods that take an address share Load, which asks the virtual GetPath for
 * the folder, so the Pinyin class changes only that. SetImage numbers its requests, and Show drops
 * a picture whose number is out of date.
 */
#include "content/async_image.h"

#include "base/kept_picture.h"
#include "base/path_helper.h"
#include "engine/io/files.h"
#include "engine/scene/resources.h"

SC_CLASS(AsyncImageBehaviour, Component, (GetInstance), Init, GetPath, GetFileName, SetImage, SetImageBlock,
         GetTexture2D, LoadSprite)
SC_DEFAULTS(AsyncImageBehaviour, SetImage, std::string())
SC_CLASS(AsyncImageBehaviourSpell, AsyncImageBehaviour, (GetInstance), DestroyInstance)

namespace {

constexpr Vec2 kLowerLeft{0, 0}, kMiddle{0.5f, 0.5f};

// Makes the component at its first use, and the Pinyin one again after DestroyInstance has cleared
// its reference.
template <class T> T* InstanceOf(Ref<T>& instance, const char* name) {
    if (instance) return instance;
    auto* object = NewObject(name);
    KeepAcrossScenes(object);
    instance = object->Add<T>();
    instance->Init();
    return instance;
}
Ref<AsyncImageBehaviour> shared;
Ref<AsyncImageBehaviourSpell> spell;

Shared<Sprite> ToSprite(const Shared<Texture>& picture, Vec2 pivot) {
    return picture ? Make<Sprite>(picture, pivot) : nullptr;
}

}  // namespace

AsyncImageBehaviour* AsyncImageBehaviour::Instance() { return InstanceOf(shared, "AsyncImageBehaviour"); }
AsyncImageBehaviourSpell* AsyncImageBehaviourSpell::Instance() { return InstanceOf(spell, "AsyncImageBehaviourSpell"); }
void AsyncImageBehaviourSpell::DestroyInstance() {
    if (spell) Destroy(spell->object);
    spell = nullptr;
}

std::string AsyncImageBehaviour::GetPath() const { return PathHelper::GetSaveDirectory() + "ImageCache/"; }
std::string AsyncImageBehaviourSpell::GetPath() const { return PathHelperSpell::GetSaveDirectory() + "ImageCache/"; }
std::string AsyncImageBehaviour::GetFileName(const std::string& url) { return PictureFileName(url); }
bool AsyncImageBehaviour::Init() const { return bool(MakeFolders(GetPath())); }

Task<Shared<Texture>> AsyncImageBehaviour::Load(std::string url, bool keeps) {
    // The folder is made before each fetch because GetPath follows the open course, which may have
    // changed since the instance was made.
    if (url.empty() || !Init()) co_return nullptr;
    co_return co_await LoadPicture(url, GetPath() + GetFileName(url), keeps);
}

void AsyncImageBehaviour::SetImage(const std::string& url, Image* image, const std::string& placeholderName) {
    auto placeholder = placeholderName.empty() ? nullptr : engine::Load<Sprite>(placeholderName);
    if (placeholder && image) image->sprite = placeholder;
    // Drops the claim of a request still under way. Even an empty address therefore cancels it:
    // Show then finds no entry and leaves the image alone.
    latestRequests.erase(image);
    if (url.empty() || !image) return;
    latestRequests[image] = ++requests;
    Start(Show(url, image, image, requests));
}
Task<> AsyncImageBehaviour::Show(std::string url, Ref<Image> image, const Image* key, int request) {
    auto picture = co_await Load(url, true);
    // If requests 4 and 5 were for the same image, 4 finds 5 here and ends, whichever arrives
    // first. `key` is only compared, since the image may be gone by now; `image` is tested before
    // it is used.
    auto latest = latestRequests.find(key);
    if (latest == latestRequests.end() || latest->second != request) co_return;
    latestRequests.erase(latest);
    if (picture && image) image->sprite = ToSprite(picture, kLowerLeft);
}

Task<> AsyncImageBehaviour::SetImageBlock(std::string url, SpriteCallback callback) {
    auto picture = co_await Load(url, true);
    if (callback) callback(ToSprite(picture, kLowerLeft));
}
Task<> AsyncImageBehaviour::GetTexture2D(std::string url, TextureCallback callback) {
    auto picture = co_await Load(url, false);
    if (callback) callback(picture);
}
// Reads the path directly, past Load and the cache folder. The pivot is in the middle here, but at
// the lower left for pictures from servers.
Task<> AsyncImageBehaviour::LoadSprite(std::string path, SpriteCallback callBack) {
    auto picture = co_await ReadPicture(path);
    if (!picture) LogError("Error Downloading Texture2D " + path);
    if (callBack) callBack(ToSprite(picture, kMiddle));
}
