/*
 * Searches a scene for paths of pictures, then lets workers and the caller of `Finish` decode them
 * from one shared list. An atomic counter hands out the entries, so the list has to be complete
 * before the first worker starts. Only `Finish` puts the results into the cache of loaded assets,
 * which has no lock.
 */
#include "engine/scene/picture_preload.h"

#include <thread>

#include "engine/base/text.h"
#include "engine/core/workers.h"
#include "engine/scene/resources.h"
#include "engine/skeleton/atlas.h"

namespace engine {

PicturePreload::PicturePreload(const SceneDocument& scene) {
    std::vector<std::string> seen;
    Collect(scene, seen);
    // Each task shares the ownership of `work`, which thus outlives this object if need be. Three
    // pictures start three tasks, twenty start eight.
    for (size_t i = 0; i < std::min<size_t>(work->pictures.size(), 8); ++i) OnWorker([work = work] { work->Run(); });
}

// Only the classes know which of their attributes name pictures, so any text that is the path of a picture counts as one.
void PicturePreload::Collect(const SceneDocument& document, std::vector<std::string>& seen) {
    // Noting a path before following it also ends the recursion when templates name each other.
    // Text that fits no picture is tried as a template.
    auto look = [&](std::string_view text, const TypeInfo& type) {
        auto path = ToLower(Trim(text));
        if (path.empty() || path.find('/') == path.npos || std::count(seen.begin(), seen.end(), path)) return;
        seen.push_back(path);
        for (auto& extension : AssetKind::Of(type)->extensions) {
            auto file = ResourceFiles().find(path + "." + extension);
            if (file == ResourceFiles().end()) continue;
            // What is already loaded needs no decoding.
            if (!FindLoaded(path, type)) work->pictures.push_back({path, file->second.name, file->second.file, &type, nullptr});
            return;
        }
        Problems ignored;
        if (auto file = ResourceFiles().find(path + ".xml"); file != ResourceFiles().end())
            if (auto inner = SceneDocument::Parse(path, file->second.Read(), ignored)) Collect(*inner, seen);
    };
    struct Walker : pugi::xml_tree_walker {
        std::function<void(std::string_view, const TypeInfo&)> look;
        bool for_each(pugi::xml_node& node) override {
            bool isFigure = node.name() == std::string_view("ArmatureView");
            // One attribute may list several paths: "ui/a, ui/b" is looked up as two, and `look`
            // trims the space.
            for (auto attribute : node.attributes())
                for (auto& part : Split(attribute.value(), ",")) look(part, isFigure ? TypeOf<Atlas>() : TypeOf<Texture>());
            return true;
        }
    } walker;
    walker.look = look;
    auto top = document.Top();
    walker.for_each(top);  // `traverse` leaves out the top element, which may use another template
    top.traverse(walker);
}

// Any number of threads may run this: with two pictures and three threads, they draw 0, 1 and 2,
// and the third stops at once. `done` rises only after the decoding, even if that failed, so
// `Finish` can't wait forever for a broken picture.
void PicturePreload::Work::Run() {
    for (size_t i; (i = next++) < pictures.size(); ++done) {
        auto& picture = pictures[i];
        picture.decoded = AssetKind::Of(*picture.type)->Read(
            {picture.name, ResourceFile{picture.name, picture.file}.Read(), picture.path}, *picture.type);
    }
}

// Nothing to do counts as finished, and avoids dividing by zero.
float PicturePreload::Progress() const {
    return work->pictures.empty() ? 1 : float(work->done) / float(work->pictures.size());
}

std::vector<Shared<Asset>> PicturePreload::Finish() {
    work->Run();
    while (work->done < work->pictures.size()) std::this_thread::sleep_for(std::chrono::microseconds(100));
    std::vector<Shared<Asset>> pictures;
    for (auto& picture : work->pictures) {
        if (!picture.decoded) continue;
        KeepLoaded(picture.path, *picture.type, picture.decoded);
        pictures.push_back(picture.decoded);
    }
    return pictures;
}

}  // namespace engine
