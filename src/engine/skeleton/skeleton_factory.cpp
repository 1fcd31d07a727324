/*
 * Loads skeletons and atlases, keeps them by name in two tables and sets up the views that show
 * them. Loading finds the bytes for a path, turns them into data and ends in `Put`; `Build` looks
 * up a skeleton and an atlas under one name and hands both to an `ArmatureView`. One mutex guards
 * both tables and is held just for short work on them, so parsing a text doesn't keep other
 * threads waiting. It can't be locked twice by the same thread, so code that holds it must not
 * call `Get`, `Put` or `Remove`.
 */
#include "engine/skeleton/skeleton_factory.h"

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/core/world.h"
#include "engine/io/files.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/armature_view.h"

SC_CLASS(engine::SkeletonFactory, engine::Object, Main, LoadSkeleton, LoadAtlas, GetSkeleton, GetAtlas, RemoveSkeleton, RemoveAtlas, Clear, Build)
SC_DEFAULTS(engine::SkeletonFactory, LoadSkeleton, std::string(), 0.01f)
SC_DEFAULTS(engine::SkeletonFactory, LoadAtlas, std::string())
SC_DEFAULTS(engine::SkeletonFactory, Build, std::string(), Ref<SceneObject>())

namespace engine {
namespace {

// The bytes of a built-in resource or of a file with a full path.
std::optional<std::string> BytesOf(const std::string& path, const char* extension) {
    if (path.starts_with("/")) {
        auto bytes = ReadFile(path + extension);
        return bytes ? std::optional(std::move(*bytes)) : std::nullopt;
    }
    // A full path keeps its case, but a built-in one is looked up in lower case: "Hero/Arm" with
    // ".json" becomes "hero/arm.json".
    auto file = ResourceFiles().find(ToLower(path) + extension);
    return file == ResourceFiles().end() ? std::nullopt : std::optional(file->second.Read());
}

}  // namespace

SkeletonFactory& SkeletonFactory::Main() {
    // The pointer is never deleted, so the factory can still be used while static objects are
    // destroyed at exit.
    static auto* factory = new Shared<SkeletonFactory>(Make<SkeletonFactory>());
    return **factory;
}

// ---------- The tables

// An entry that leaves a table is freed once the lock is released.
template <class T> void SkeletonFactory::Put(Table<T>& table, Shared<T> entry, std::string name) {
    if (name.empty()) name = entry->name;
    std::lock_guard lock(mutex);
    // The old entry moves into the parameter, which outlives the lock.
    std::swap(table[name], entry);
}
template <class T> Shared<T> SkeletonFactory::Get(const Table<T>& table, const std::string& name) const {
    std::lock_guard lock(mutex);
    auto found = table.find(name);
    // The copy is made under the lock and shares ownership, so the data stays alive for the caller
    // even if another thread removes it right afterwards.
    return found == table.end() ? nullptr : found->second;
}
template <class T> void SkeletonFactory::Remove(Table<T>& table, const std::string& name) {
    // Declared before the lock and so destroyed after it. In the other order, the data could be
    // freed while the mutex is held.
    Shared<T> removed;
    std::lock_guard lock(mutex);
    if (auto found = table.find(name); found != table.end()) {
        removed = found->second;
        table.erase(found);
    }
}

Shared<SkeletonData> SkeletonFactory::GetSkeleton(const std::string& name) const { return Get(skeletons, name); }
Shared<Atlas> SkeletonFactory::GetAtlas(const std::string& name) const { return Get(atlases, name); }
void SkeletonFactory::RemoveSkeleton(const std::string& name) { Remove(skeletons, name); }
void SkeletonFactory::RemoveAtlas(const std::string& name) { Remove(atlases, name); }
void SkeletonFactory::Clear() {
    Table<SkeletonData> oldSkeletons;
    Table<Atlas> oldAtlases;
    std::lock_guard lock(mutex);
    skeletons.swap(oldSkeletons);
    atlases.swap(oldAtlases);
}

// ---------- Adding

Shared<SkeletonData> SkeletonFactory::AddSkeleton(std::string_view json, std::string name, float scale) {
    auto data = SkeletonData::Parse(json);
    // Set before `Put`, because other threads can fetch the data as soon as it is in the table.
    data->scale = scale;
    Put(skeletons, data, std::move(name));
    return data;
}
Shared<Atlas> SkeletonFactory::AddAtlas(std::string_view json, Shared<Texture> texture, std::string name) {
    auto atlas = Atlas::FromJson(json, std::move(texture));
    Put(atlases, atlas, std::move(name));
    return atlas;
}

Shared<SkeletonData> SkeletonFactory::LoadSkeleton(const std::string& path, std::string name, float scale) {
    Shared<SkeletonData> data;
    Guarded(path, [&] {
        auto text = FindText(path);
        if (!text) throw std::runtime_error("no such skeleton");
        // Assigned last, so the result stays null if the text is missing or can't be parsed.
        data = AddSkeleton(*text, std::move(name), scale);
    });
    return data;
}
Shared<Atlas> SkeletonFactory::LoadAtlas(const std::string& path, std::string name) {
    Shared<Atlas> atlas;
    Guarded(path, [&] {
        // A drawing wins over a JSON text with the same path, and it needs no separate texture.
        if (auto drawing = BytesOf(path, ".svg")) return Put(atlases, atlas = Atlas::FromSvg(*drawing), std::move(name));
        auto text = FindText(path);
        if (!text) throw std::runtime_error("no such atlas");
        atlas = AddAtlas(*text, FindTexture(path), std::move(name));
    });
    return atlas;
}

std::optional<std::string> SkeletonFactory::FindText(const std::string& path) { return BytesOf(path, ".json"); }
Shared<Texture> SkeletonFactory::FindTexture(const std::string& path) {
    for (auto* extension : {".png", ".jpg"}) {
        auto bytes = BytesOf(path, extension);
        if (!bytes) continue;
        // A PNG that can't be decoded doesn't end the search; the JPG is tried next.
        if (auto texture = Texture::Decode(*bytes)) return *texture;
    }
    return nullptr;
}

// ---------- Building

ArmatureView* SkeletonFactory::Build(const std::string& armature, const std::string& name, SceneObject* onto) {
    std::string from = name;
    if (from.empty()) {
        // This block releases the mutex before `GetSkeleton` locks it again. The table is sorted
        // by name, so if "a" and "b" both have the armature, "a" is used.
        std::lock_guard lock(mutex);
        auto has = std::find_if(skeletons.begin(), skeletons.end(), [&](auto& entry) { return entry.second->Find(armature) != nullptr; });
        if (has != skeletons.end()) from = has->first;
    }
    auto data = GetSkeleton(from);
    // Needed even after a successful search, since another thread may have removed or replaced the
    // entry in between.
    if (!data || !data->Find(armature)) {
        LogError("no armature '" + armature + "'" + (name.empty() ? "" : " in " + name));
        return nullptr;
    }
    // Takes the name from the data, because `armature` may be empty, which stands for the first
    // one.
    auto* object = onto ? onto : NewObject(data->Find(armature)->name);
    auto* view = object->GetOrAdd<ArmatureView>();
    view->Build(data, GetAtlas(from), armature);
    return view;
}

}  // namespace engine
