#pragma once
#include <mutex>

#include "engine/skeleton/atlas.h"
#include "engine/skeleton/skeleton_data.h"

namespace engine {

class ArmatureView;
class SceneObject;

// Holds skeletons and atlases by name and builds armatures from them. A skeleton is shown with the atlas of its name.
//
// Data may be added, removed and cleared on any thread while armatures play: they keep what they were built from.
class SkeletonFactory : public Object {
public:
    static SkeletonFactory& Main();

    // From JSON texts. Without a name, the text's own one is used; data that had the name before is replaced. They
    // throw if a text can't be read.
    Shared<SkeletonData> AddSkeleton(std::string_view json, std::string name = {}, float scale = 0.01f);
    Shared<Atlas> AddAtlas(std::string_view json, Shared<Texture> texture, std::string name = {});
    // By path without extension, from `FindText` and `FindTexture`, or from the atlas's drawing. Null, with a log
    // entry, if there is nothing.
    Shared<SkeletonData> LoadSkeleton(const std::string& path, std::string name = {}, float scale = 0.01f);
    Shared<Atlas> LoadAtlas(const std::string& path, std::string name = {});

    Shared<SkeletonData> GetSkeleton(const std::string& name) const;
    Shared<Atlas> GetAtlas(const std::string& name) const;
    void RemoveSkeleton(const std::string& name);
    void RemoveAtlas(const std::string& name);
    virtual void Clear();

    // Builds it on a new object with the armature's name, or on a given one. Without `data`, uses the first skeleton
    // that has such an armature. Null, with a log entry, if there is none.
    ArmatureView* Build(const std::string& armature, const std::string& data = {}, SceneObject* onto = nullptr);

protected:
    // Find built-in resources by path, or files by absolute path. Called on any thread.
    virtual std::optional<std::string> FindText(const std::string& path);
    virtual Shared<Texture> FindTexture(const std::string& path);

private:
    template <class T> using Table = std::map<std::string, Shared<T>>;
    template <class T> void Put(Table<T>& table, Shared<T> entry, std::string name);
    template <class T> Shared<T> Get(const Table<T>& table, const std::string& name) const;
    template <class T> void Remove(Table<T>& table, const std::string& name);

    mutable std::mutex mutex;
    Table<SkeletonData> skeletons;
    Table<Atlas> atlases;
};

}  // namespace engine
