/*
 * Loads pictures and sounds by address and keeps their bytes on disk, so that later requests read
 * the local file. The public DownLoad overloads start one shared coroutine template on a cache
 * component that is created on demand. The file's path is built from the address's suffix and the
 * caller's id, and the existence of that file alone decides between disk and network.
 */
#include "content/tools_cache.h"

#include "engine/io/files.h"
#include "engine/net/http.h"
#include "engine/run/folders.h"

SC_CLASS(ToolsCache::LoadFileUtile, Component, isDownLoad, isDownLoadCheck, GetCache)

namespace ToolsCache {
namespace {

Ref<LoadFileUtile> cache;

std::string SuffixOf(const std::string& url) {
    // Cuts off a query or fragment first: "a/b.mp3?v=1.2" gives "mp3", not "2".
    auto address = url.substr(0, url.find_first_of("?#"));
    return address.substr(address.rfind('.') + 1);
}

// Empty for names that would lead to another folder.
std::string FileFor(const std::string& suffix, const std::string& id) {
    auto name = id + "." + suffix;
    return IsPlainFileName(suffix) && IsPlainFileName(name) ? Folders::Persistent() + "/" + suffix + "/" + name : "";
}

template <class T> Shared<T> AssetOf(HttpRequest& request) { return request.As<T>(); }
// A sprite is requested as a texture and then wrapped; a failed conversion stays null.
template <> Shared<Sprite> AssetOf<Sprite>(HttpRequest& request) {
    auto picture = request.As<Texture>();
    return picture ? Make<Sprite>(picture) : nullptr;
}

void Keep(const std::string& file, const std::string& bytes) {
    auto kept = MakeFolders(file.substr(0, file.rfind('/')));
    if (kept) kept = WriteFile(file, bytes);
    if (!kept) LogError(kept.Error().details);
}

}  // namespace

LoadFileUtile* LoadFileUtile::GetCache() {
    // Made anew if the previous component has gone with its scene.
    if (!cache) cache = NewObject("CacheManager")->Add<LoadFileUtile>();
    return cache;
}

bool LoadFileUtile::isDownLoad(const std::string& url, const std::string& id) {
    return isDownLoadCheck(SuffixOf(url), id);
}
bool LoadFileUtile::isDownLoadCheck(const std::string& suffix, const std::string& id) {
    return FileExists(FileFor(suffix, id));
}

// The strings are taken by value because the coroutine outlives the call that started it.
template <class T> Task<> LoadFileUtile::Load(std::string url, std::string id, Callback<T> callback) {
    auto file = FileFor(SuffixOf(url), id);
    if (url.empty() || file.empty()) co_return callback(nullptr);
    bool isKept = FileExists(file);
    auto request = Make<HttpRequest>(isKept ? "file://" + file : url);
    co_await request->Send();
    auto asset = request->Succeeded() ? AssetOf<T>(*request) : nullptr;
    // Only bytes that became a usable asset are kept. Writing happens on a worker, so the callback
    // doesn't wait for it, and a failed write is only logged.
    if (asset && !isKept) OnWorker([file, bytes = request->Text()] { Keep(file, bytes); });
    if (!asset && isKept) (void)DeleteTree(file);  // broken: fetched again the next time
    callback(asset);
}

void LoadFileUtile::DownLoad(const std::string& url, const std::string& id, Callback<Texture> f) {
    GetCache()->Start(GetCache()->Load<Texture>(url, id, f));
}
void LoadFileUtile::DownLoad(const std::string& url, const std::string& id, Callback<Sprite> f) {
    GetCache()->Start(GetCache()->Load<Sprite>(url, id, f));
}
void LoadFileUtile::DownLoad(const std::string& url, const std::string& id, Callback<AudioClip> f) {
    GetCache()->Start(GetCache()->Load<AudioClip>(url, id, f));
}

}  // namespace ToolsCache
