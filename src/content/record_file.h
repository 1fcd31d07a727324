#pragma once
#include <mutex>

#include "base/file_util.h"
#include "engine/core/workers.h"
#include "engine/io/json.h"

// Enciphers a file. `open` returns none for a text that it can't read.
struct TextSeal {
    std::string (*close)(const std::string& text);
    std::optional<std::string> (*open)(const std::string& sealed);
};

// Texts for which the disk had no room, by the path of their file. Until the program ends, they are read in place of the
// file, even if the child leaves the course and comes back. At the program's end they are written once more. Any thread.
struct UnsavedTexts {
    static std::optional<std::string> Find(const std::string& path);
    static Result<> Write(std::string text, const std::string& path);  // to its file, or to these texts if that fails
};

// A list of described records and its file: a JSON array, read on first use and always written whole. Items are shared
// with the list.
template <class T> class RecordFile {
public:
    using Item = std::shared_ptr<T>;

    explicit RecordFile(std::string path, const TextSeal* seal = nullptr) : path(std::move(path)), seal(seal) {}

    const std::vector<Item>& Get() {
        if (!items.empty() || isNew) return items;
        auto unsaved = UnsavedTexts::Find(path);
        if (!unsaved || !Read(*unsaved)) FileUtil::LoadWith(path, [this](const std::string& text) { return Read(text); });
        return items;
    }
    void Set(std::vector<T> list) {
        items.clear();
        isNew = true;
        for (auto& item : list) items.push_back(std::make_shared<T>(std::move(item)));
        ++version;
    }
    void Add(Item item) {
        Get();
        items.push_back(std::move(item));
        ++version;
    }
    // Changes whenever items are added or removed, for callers that keep an index.
    uint64_t Version() const { return version; }

    // Failures are logged too.
    Result<> Save() {
        Get();  // reads the file first, so that a call right after the start doesn't lose its records
        return saves->Write(++lastSave, path, seal, items);
    }
    // Saves the current state on a worker thread: thousands of records would delay a frame.
    Async<Result<>> SaveInBackground() {
        std::vector<T> copies;
        for (auto& item : Get()) copies.push_back(*item);
        return engine::InBackground([saves = saves, number = ++lastSave, path = path, seal = seal, copies = std::move(copies)] {
            return saves->Write(number, path, seal, copies);
        });
    }
    const std::string& Path() const { return path; }

private:
    // Shared with the workers: the latest save wins, whichever is written last.
    struct Saves {
        std::mutex mutex;
        uint64_t written = 0;

        static const T& In(const Item& item) { return *item; }
        static const T& In(const T& item) { return item; }
        Result<> Write(uint64_t number, const std::string& path, const TextSeal* seal, const auto& records) {
            constexpr size_t kUsualLength = 400;  // bytes per record
            std::string text = "[";
            text.reserve(records.size() * kUsualLength);
            for (auto& item : records) text.append(text.size() > 1 ? "," : "").append(ToJson(In(item)));
            text += ']';
            std::lock_guard lock(mutex);
            if (number < written) return {};
            written = number;
            if (seal) text = seal->close(text);
            return UnsavedTexts::Write(std::move(text), path);
        }
    };

    // A file may be valid JSON and still make no sense.
    static bool HasNumber(const T& record) {
        if constexpr (requires { { record.Key() } -> std::convertible_to<int>; }) return record.Key() >= 0;
        else if constexpr (requires { { record.LevelId } -> std::convertible_to<int>; }) return record.LevelId >= 0;
        else return true;
    }
    bool Read(const std::string& text) {
        std::vector<Item> read;
        auto plain = seal ? seal->open(text) : std::optional(text);
        auto done = plain && ReadJsonItems(*plain, [&](const Value& record) {
            read.push_back(std::make_shared<T>());
            LoadRecord(read.back().get(), record, typeid(T));
        });
        bool isDamaged = !read.empty() && std::ranges::none_of(read, [](auto& record) { return HasNumber(*record); });
        if (!done || isDamaged) return false;
        items = std::move(read);
        ++version;
        return true;
    }

    std::string path;
    const TextSeal* seal;
    std::vector<Item> items;
    bool isNew = false;  // the file is out of date
    uint64_t version = 1;
    std::shared_ptr<Saves> saves = std::make_shared<Saves>();
    uint64_t lastSave = 0;
};
