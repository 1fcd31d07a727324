#pragma once
#include "content/level_catalogues.h"
#include "engine/io/json.h"
#include "engine/scene/resources.h"
#include "hotfix/bundle_cache.h"

// A step of an English lesson that is played in a scene of the program. Lessons differ only in their texts and some pictures:
//
//   {"scene_info": [{"id": 3, "level_info": [{"clip": "cat"}, {"clip": "car"}, {"clip": "cake"}]}]}
class LessonStep : public Component {
public:
    int id = 1;        // of the lesson; the open lesson's number replaces it
    std::string path;  // the program's own texts, for a lesson whose pack has none

    // Leaves for the next step, once. If a scene is still loading, waits for it first.
    void GameSetToScene(Action method);
    bool HasEnded() const { return hasEnded; }

protected:
    void TakeLesson();
    std::string BuiltInText() const;
    // Texts that can't be read are logged and left empty: such a lesson goes on without this step.
    template <class Texts> static Texts Read(const std::string& json) {
        auto texts = FromJson<Texts>(json);
        if (!texts) LogError("can't read the texts of a lesson: " + texts.Error().details);
        return texts ? *texts : Texts();
    }
    // The last entry with the lesson's number, or an empty one.
    template <class Entry> Entry EntryIn(const std::vector<Entry>& entries) const {
        auto found = std::find_if(entries.rbegin(), entries.rend(), [&](auto& entry) { return entry.id == id; });
        return found == entries.rend() ? Entry() : *found;
    }
    static std::string Folder(int lesson) { return EnglishLevelResService::getInstance().GetItemPath(lesson); }

private:
    Task<> Leave(Action method);
    bool hasEnded = false;
};

// From the lesson's pack, or else from the program.
template <class T> Shared<T> LoadForLesson(const std::string& path) {
    auto own = ResourcesUtil::Load<T>(path);
    return own ? own : Load<T>(path);
}
