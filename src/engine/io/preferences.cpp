/*
 * Keeps small values in three maps, fills them from a JSON file on the first access and writes
 * them back as a whole. Getters and setters go through `Loaded`, which reads the file once until
 * `Reload` clears the path; setters only mark the store as changed. A hook at the end of the frame
 * then hands a copy to a worker, at most once a second, while `Save` writes on the calling thread.
 * Both ways end in `Write`, where a mutex and a rising version number keep older values from
 * replacing newer ones.
 */
#include "engine/io/preferences.h"

#include <atomic>
#include <cmath>
#include <map>
#include <mutex>
#include <variant>

#include "engine/core/registry.h"
#include "engine/core/time.h"
#include "engine/core/workers.h"
#include "engine/core/world.h"
#include "engine/io/file_fence.h"
#include "engine/io/files.h"
#include "engine/io/json.h"
#include "engine/run/folders.h"

namespace engine {
namespace {

constexpr double kSecondsBetweenWrites = 1;

struct PreferenceEntries {
    std::map<std::string, int> ints;
    std::map<std::string, float> floats;
    std::map<std::string, std::string> texts;
};

// Workers get copies of the path and the entries and leave `changed`, `lastWrite` and `version` to
// the main thread. `written` may only be touched while `writing` is held. `isRefused` is atomic
// because the hook reads it without the lock.
struct Store {
    std::string path;  // empty until the first access
    PreferenceEntries entries;
    bool changed = false;
    // Lets the first change be written at the end of its frame, without waiting a second.
    double lastWrite = -kSecondsBetweenWrites;
    uint64_t version = 0;

    std::mutex writing;
    uint64_t written = 0;
    std::atomic<bool> isRefused = false;  // the last write failed
};
// The store is never deleted, so a worker that still runs during the exit finds it intact.
Store& Stored() {
    static auto* store = new Store;
    static struct AtExit {
        ~AtExit() {
            std::unique_lock lock(store->writing);  // a worker may still be writing, if the end of the display ended the program
            bool isWritten = store->written == store->version;  // workers drop queued jobs at exit
            // `Save` takes the same mutex in `Write`, so keeping it locked here would block
            // forever.
            lock.unlock();
            if (store->changed || store->isRefused || !isWritten) Preferences::Save();
        }
    } atExit;
    return *store;
}

PreferenceEntries& Loaded() {
    auto& store = Stored();
    if (!store.path.empty()) return store.entries;
    FileFence::Own own;
    // A path that is set marks the store as loaded, even if the file is absent or can't be read.
    store.path = Folders::Persistent() + "/preferences.json";
    if (!FileExists(store.path)) return store.entries;
    auto text = ReadFile(store.path);
    auto entries = text ? FromJson<PreferenceEntries>(*text) : Result<PreferenceEntries>(text.Error());
    if (entries) {
        store.entries = std::move(*entries);
    } else {
        LogError("the preferences can't be read and start empty; the old file is kept as preferences.json.broken: " +
                 entries.Error().details);
        // The next write goes to the same path and would replace the old file if it stayed there.
        if (auto moved = MoveFile(store.path, store.path + ".broken"); !moved) LogError(moved.Error().details);
    }
    return store.entries;
}

// Writes from two threads may arrive in the wrong order; the older one is dropped then.
void Write(const std::string& path, const PreferenceEntries& entries, uint64_t version) {
    auto& store = Stored();
    std::lock_guard lock(store.writing);
    if (version <= store.written) return;
    // Set before the result is known: a failed version counts as done too, and the next attempt
    // brings a higher number.
    store.written = version;
    FileFence::Own own;
    auto result = WriteFile(path, ToJson(entries), 0600);
    bool wasRefused = store.isRefused.exchange(!result);
    if (result) return;
    // Of several failures in a row only the first is logged, but each one raises the event.
    if (!wasRefused) LogError("preferences not saved: " + result.Error().details);
    OnMainThread([reason = result.Error().message] { Preferences::NotSaved()(reason); });
}

StepHook writeChanges(Phase::EndOfFrame, [] {
    auto& store = Stored();
    bool isDue = store.changed || store.isRefused;
    if (!isDue || Time::SinceStart() < store.lastWrite + kSecondsBetweenWrites) return;
    // Cleared before the job has run. If the write fails, `isRefused` makes the hook try again
    // after a second.
    store.changed = false;
    store.lastWrite = Time::SinceStart();
    // The job owns a copy of the entries, so the main thread can go on changing the maps
    // meanwhile.
    OnWorker([path = store.path, entries = store.entries, version = ++store.version] { Write(path, entries, version); });
});

template <class T> T Get(const std::map<std::string, T>& values, const std::string& key, const T& other) {
    auto found = values.find(key);
    return found == values.end() ? other : found->second;
}

// A key has one value, whatever its kind was before.
template <class T> void Set(std::map<std::string, T> PreferenceEntries::*kind, const std::string& key, const T& value) {
    auto& entries = Loaded();
    auto known = (entries.*kind).find(key);
    if (known != (entries.*kind).end() && known->second == value) return;
    // Clears the key from all three maps. After SetInt("a", 3), SetFloat("a", 0.5) leaves no "a"
    // in `ints`, and GetInt("a", 7) gives 7.
    Preferences::Delete(key);
    (entries.*kind)[key] = value;
    Stored().changed = true;
}

}  // namespace

int Preferences::GetInt(const std::string& key, int other) { return Get(Loaded().ints, key, other); }
float Preferences::GetFloat(const std::string& key, float other) { return Get(Loaded().floats, key, other); }
std::string Preferences::GetText(const std::string& key, const std::string& other) {
    return Get(Loaded().texts, key, other);
}

void Preferences::SetInt(const std::string& key, int value) { Set(&PreferenceEntries::ints, key, value); }
void Preferences::SetFloat(const std::string& key, float value) {
    // JSON has no infinity or NaN, and NaN would also differ from itself in `Set` and count as a
    // change each time.
    Set(&PreferenceEntries::floats, key, std::isfinite(value) ? value : 0);
}
void Preferences::SetText(const std::string& key, const std::string& value) {
    Set(&PreferenceEntries::texts, key, value);
}

bool Preferences::Has(const std::string& key) {
    auto& entries = Loaded();
    return entries.ints.contains(key) || entries.floats.contains(key) || entries.texts.contains(key);
}
void Preferences::Delete(const std::string& key) {
    auto& entries = Loaded();
    // Added up rather than joined with ||, which would stop at the first map that had the key.
    if (entries.ints.erase(key) + entries.floats.erase(key) + entries.texts.erase(key)) Stored().changed = true;
}
void Preferences::DeleteAll() {
    // Goes through `Loaded` so that the path is set. Otherwise `Save` would do nothing and the
    // next access would bring the old values back.
    Loaded() = {};
    Stored().changed = true;
}

void Preferences::Save() {
    auto& store = Stored();
    // Nothing has been loaded yet, so there can be no unsaved change.
    if (store.path.empty()) return;
    store.changed = false;
    Write(store.path, store.entries, ++store.version);
}
Event<const std::string&>& Preferences::NotSaved() {
    static auto* event = new Event<const std::string&>;
    return *event;
}
void Preferences::Reload() {
    auto& store = Stored();
    // Waits for a write that is under way before the state is reset.
    std::lock_guard lock(store.writing);
    store.isRefused = false;
    store.entries = {};
    store.path.clear();
    store.changed = false;
}

}  // namespace engine

using engine::PreferenceEntries;
// The description that `ToJson` and `FromJson` work by: these field names become the members of
// the file, in this order.
SC_RECORD(PreferenceEntries, ints, floats, texts)
SC_STATIC(engine::Preferences, GetInt, GetFloat, GetText, SetInt, SetFloat, SetText, Has, Delete, DeleteAll, Save)
SC_DEFAULTS(engine::Preferences, GetInt, 0)
SC_DEFAULTS(engine::Preferences, GetFloat, 0.f)
SC_DEFAULTS(engine::Preferences, GetText, "")
