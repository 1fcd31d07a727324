/*
 * Opens a pack of files, decodes its pictures ahead of use and answers requests for the assets in
 * it. A worker opens the pack and hands each picture to the workers; whichever finishes last sends
 * the bundle to the main thread, which stores the pictures and registers it. Registering puts the
 * bundle in a list shared by all bundles and offers its scenes to `SceneList`. Other files are
 * read when first asked for and then kept, and a search that fails here goes on to the other
 * bundles and the built-in assets.
 */
#include "engine/scene/bundle.h"

#include <atomic>
#include <filesystem>

#include "engine/audio/audio_clip.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/workers.h"
#include "engine/gfx/render_target.h"
#include "engine/io/files.h"
#include "engine/io/outside_limits.h"
#include "engine/scene/scene_document.h"
#include "engine/scene/scene_list.h"
#include "engine/scene/scenes.h"
#include "engine/scene/sprite_sheet.h"
#include "engine/scene/template.h"

SC_CLASS(engine::Bundle, engine::Asset, FileNames, SceneNames)

namespace engine {
namespace {

constexpr std::string_view kProjectFolder = "assets/resources/";
constexpr int64_t kMostPixels = 16 << 20;  // decoded ahead: 64 MB; the rest is decoded when it is needed

// Never destroyed, so it stays usable while other statics are torn down. An entry may have turned
// null, so whoever walks the list has to check.
std::vector<Ref<Bundle>>& Loaded() {
    static auto* loaded = new std::vector<Ref<Bundle>>;
    return *loaded;
}

// Only a dot behind the last slash counts: "a/c.png" becomes "a/c", but "a.b/c" stays whole.
std::string WithoutExtension(std::string_view name) {
    auto dot = name.rfind('.');
    bool has = dot != name.npos && name.find('/', dot) == name.npos;
    return std::string(has ? name.substr(0, dot) : name);
}

// Without a dot, `rfind` gives `npos`, and `npos + 1` is 0, so the whole name is compared with the
// extensions.
bool IsPicture(std::string_view name) {
    auto& extensions = AssetKind::Of(TypeOf<Texture>())->extensions;
    return std::count(extensions.begin(), extensions.end(), ToLower(name.substr(name.rfind('.') + 1))) > 0;
}

// Parses the whole file just to see its top element, as templates and records end in .xml too. A
// file that can't be parsed is no scene, and the reason is added to `problems`.
bool IsScene(const PackedFiles::File& file, Problems& problems) {
    if (!ToLower(file.name).ends_with(".xml")) return false;
    auto document = SceneDocument::Parse(file.name, std::string(file.content), problems);
    return document && std::string_view(document->Top().name()) == "Scene";
}

}  // namespace

// For a bundle that comes as the answer to a request, say.
static AssetKind bundles(typeid(Bundle), {"bundle"}, [](const AssetFile& file) -> Shared<Asset> {
    return Bundle::FromBytes(file.bytes, file.path);
});

// A bundle that is being loaded: all workers decode its pictures side by side.
struct BundleOpening {
    std::string name;
    Async<Shared<Bundle>> result;
    Shared<Bundle> bundle;
    std::vector<std::pair<const PackedFiles::File*, Shared<Texture>>> pictures;
    // A running sum over all workers. Four pictures of 2048 x 2048 reach 16,777,216, which is
    // `kMostPixels`, so a fifth that starts after them is left for `Get` to decode. Those already
    // being decoded may still go beyond it.
    std::atomic<int64_t> pixels = 0;
    std::atomic<size_t> left = 0;

    static void Begin(const std::shared_ptr<BundleOpening>& opening) {
        auto bytes = ReadFile(opening->name);
        auto packed = bytes ? PackedFiles::Open(std::move(*bytes)) : Result<PackedFiles>(bytes.Error());
        if (!packed) {
            LogError(opening->name + ": " + packed.Error().details);
            return OnMainThread([opening] { opening->result.Resolve(); });
        }
        // The bundle takes over the files before `pictures` points at them, so the pointers hold
        // as long as it isn't unloaded.
        opening->bundle = new Bundle(std::move(*packed));
        for (auto& file : opening->bundle->files->Files())
            if (IsPicture(file.name)) opening->pictures.emplace_back(&file, nullptr);
        // The list and the count have to be complete before the first worker starts: workers keep
        // references into the list, and the one that counts down to zero finishes the loading.
        opening->left = opening->pictures.size();
        // With no pictures there is no worker to reach zero, so the end is called from here.
        if (opening->pictures.empty()) OnMainThread([opening] { opening->Finish(); });
        for (size_t i = 0; i < opening->pictures.size(); ++i) OnWorker([opening, i] { DecodeOne(opening, i); });
    }

    // Each call writes only its own entry of `pictures`, so the entries need no lock.
    static void DecodeOne(const std::shared_ptr<BundleOpening>& opening, size_t index) {
        auto& [file, picture] = opening->pictures[index];
        if (opening->pixels < kMostPixels) {
            if (auto decoded = Texture::Decode(file->content)) {  // a broken one is reported when it is used
                picture = *decoded;
                opening->pixels += int64_t(picture->Width()) * picture->Height();
            }
        }
        // Counts skipped and broken pictures too, or the result would never come. The decrement is
        // atomic, so exactly one worker sees zero.
        if (--opening->left == 0) OnMainThread([opening] { opening->Finish(); });
    }

    // Runs on the main thread after the last decoding, so it may touch the shared lists. The key
    // must be built as in `Get`, or the picture would be decoded a second time.
    void Finish() {
        for (auto& [file, picture] : pictures) {
            if (!picture) continue;
            picture->name = std::filesystem::path(file->name).stem().string();
            if (bundle->HasRoomFor(*picture)) bundle->assets[TypeOf<Texture>().name + ":" + ToLower(file->name)] = picture;
        }
        result.Resolve(Bundle::Register(bundle, name));
    }
};

// Returns at once. The pointer captured by each task keeps the opening alive until `Finish` has
// run.
Async<Shared<Bundle>> Bundle::LoadAsync(std::string_view pathOrAddress) {
    auto opening = std::make_shared<BundleOpening>();
    opening->name = PathOfAddress(pathOrAddress);
    OnWorker([opening] { BundleOpening::Begin(opening); });
    return opening->result;
}

// Decodes nothing ahead: pictures are read at the first `Get`. Registers on the calling thread.
Shared<Bundle> Bundle::FromBytes(std::string bytes, std::string name) {
    auto packed = PackedFiles::Open(std::move(bytes));
    if (packed) return Register(new Bundle(std::move(*packed)), name);
    LogError(name + ": " + packed.Error().details);
    return nullptr;
}

// The index points into the list inside `files`, which therefore mustn't change while the index is
// in use. `PackedFiles::Open` refuses names that differ only in case, so no entry replaces
// another.
Bundle::Bundle(PackedFiles packed) : files(std::move(packed)) {
    for (auto& file : files->Files()) byName[ToLower(file.name)] = &file;
}

Shared<Bundle> Bundle::Register(Shared<Bundle> bundle, const std::string& path) {
    bundle->path = path;
    // "packs/a.bundle" gives "a.bundle"; without a slash the whole path is the name.
    bundle->name = path.substr(path.rfind('/') + 1);
    std::erase_if(Loaded(), [](auto& known) { return !known; });
    Loaded().push_back(bundle.Get());
    // The list keeps the bundle until it is unloaded, so its scenes can be loaded even if nothing else holds it.
    Problems problems;
    for (auto& file : bundle->files->Files()) {
        if (!IsScene(file, problems)) continue;
        // `content` is only a view into the bytes of the bundle, so the functions hold the bundle
        // as well. The last value is the owner by which `OnUnload` removes the scenes.
        SceneList::Add({std::filesystem::path(file.name).stem().string(), bundle->name + "/" + file.name,
                        [content = file.content, bundle] { return std::string(content); },
                        [bundle](std::string_view name, const TypeInfo& kind) { return bundle->Find(name, kind); },
                        bundle.Get()});
    }
    for (auto& problem : problems) LogError(bundle->name + "/" + problem);
    return bundle;
}

void Bundle::OnUnload() {
    Shared<Bundle> alive = this;  // the list of scenes may be its last holder
    for (auto& [key, asset] : assets) asset->Unload();
    assets.clear();
    // Its pointers lead into `files`, so it is emptied first.
    byName.clear();
    files.reset();
    SceneList::RemoveAllOf(this);
}

// The files themselves stay, so the next `Get` of a template parses it again. Other kinds of
// assets are kept.
void Bundle::ForgetTemplates() {
    for (auto& bundle : Loaded())
        if (bundle) std::erase_if(bundle->assets, [](auto& entry) { return entry.second->Type().Is(TypeOf<Template>()); });
}

// Sorted by lower-case name, but spelled as in the pack.
std::vector<std::string> Bundle::FileNames() const {
    std::vector<std::string> names;
    for (auto& [name, file] : byName) names.push_back(file->name);
    return names;
}
std::vector<std::string> Bundle::SceneNames() const {
    std::vector<std::string> names;
    // `Register` has already logged them.
    Problems ignored;
    for (auto& [name, file] : byName)
        if (IsScene(*file, ignored)) names.push_back(std::filesystem::path(file->name).stem().string());
    return names;
}

// References are looked up with `Find`, as in real loading. Assets loaded on the way stay in the
// bundle and count towards its limits.
std::vector<std::string> Bundle::Check() {
    std::vector<std::string> problems;
    for (auto& [key, file] : byName) {
        if (!key.ends_with(".xml")) continue;
        auto found = CheckSceneText(name + "/" + file->name, std::string(file->content),
                                    [this](std::string_view other, const TypeInfo& kind) { return Find(other, kind); });
        problems.insert(problems.end(), found.begin(), found.end());
    }
    return problems;
}

// Tries the name as it is, then with each extension added, then with its own extension replaced.
// So "Assets/Resources/ui/Ball.png" is looked up as "ui/ball.png" first, and can still end at
// "ui/ball.jpg" if the kind knows "jpg". Adding comes before replacing, so that "level1.5" finds
// "level1.5.png" rather than "level1.png".
const PackedFiles::File* Bundle::FileFor(std::string_view name, const AssetKind& kind) const {
    auto full = ToLower(name);
    if (full.starts_with(kProjectFolder)) full = full.substr(kProjectFolder.size());
    if (auto exact = byName.find(full); exact != byName.end()) return exact->second;
    for (auto& stem : {full, WithoutExtension(full)}) {
        for (auto& extension : kind.extensions)
            if (auto file = byName.find(stem + "." + extension); file != byName.end()) return file->second;
    }
    return nullptr;
}

Shared<Asset> Bundle::Get(std::string_view wanted, const TypeInfo& type) {
    AssetFinder find = [this](std::string_view other, const TypeInfo& kind) { return Find(other, kind); };
    auto* kind = AssetKind::Of(type);
    auto* file = kind ? FileFor(wanted, *kind) : nullptr;
    // A sprite without a file of its own is looked for in a sprite sheet, and only in this bundle,
    // since the sheet is fetched by `Get` and not by `Find`.
    if (!file && type.cpp && *type.cpp == typeid(Sprite))
        return SpriteSheet::FindByPath(wanted,
                                       [this](std::string_view sheet, const TypeInfo& t) { return Get(sheet, t); });
    // A texture without a picture file may be described by the file of a render target.
    if (!file && type.cpp && *type.cpp == typeid(Texture) && FileFor(wanted, *AssetKind::Of(TypeOf<RenderTarget>())))
        return Get(wanted, TypeOf<RenderTarget>());
    if (!file) return nullptr;
    // Uses the name of the file that was found, not the one asked for, so "ball" and "Ball.png"
    // share one asset.
    auto key = type.name + ":" + ToLower(file->name);
    if (auto known = assets.find(key); known != assets.end()) return known->second;
    auto asset =
        kind->Read({name + "/" + file->name, std::string(file->content), WithoutExtension(file->name), find}, type);
    // An asset that is refused or broken isn't remembered; the next request reads it again.
    if (asset && !HasRoomFor(*asset)) return nullptr;
    if (asset) assets[key] = asset;
    return asset;
}

// Not a mere question: a yes also books the size, and nothing gives it back. So call it once for
// each asset that is about to be stored. Reaching the limit exactly is still allowed.
bool Bundle::HasRoomFor(const Asset& asset) {
    auto take = [&](int64_t own, int64_t& all, int64_t most, const char* kind) {
        if (all + own > most) {
            LogError(name + ": its " + kind + " are too large together");
            return false;
        }
        all += own;
        return true;
    };
    if (auto* picture = dynamic_cast<const Texture*>(&asset))
        return take(int64_t(picture->Width()) * picture->Height(), pixels, OutsideLimits::kPixelsOfBundle, "pictures");
    if (auto* sound = dynamic_cast<const AudioClip*>(&asset))
        return take(int64_t(sound->Samples()) * sound->Channels(), samples, OutsideLimits::kSamplesOfBundle, "sounds");
    return true;
}

// Among the other bundles the one registered last wins. They are asked by `Get`, because with
// `Find` two bundles that both lack the asset would ask each other forever.
Shared<Asset> Bundle::Find(std::string_view wanted, const TypeInfo& kind) {
    if (auto own = Get(wanted, kind)) return own;
    for (size_t i = Loaded().size(); i-- > 0;)
        if (Bundle* other = Loaded()[i]; other && other != this)
            if (auto asset = other->Get(wanted, kind)) return asset;
    return LoadAsset(wanted, kind);
}

}  // namespace engine
