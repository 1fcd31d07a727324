#include "engine/scene/picture_preload.h"

#include <thread>

#include "engine/base/text.h"
#include "engine/core/workers.h"
#include "engine/scene/resources.h"

namespace engine {

PicturePreload::PicturePreload(const SceneDocument& scene) {
    std::vector<std::string> seen;
    Collect(scene, seen);
    for (size_t i = 0; i < std::min<size_t>(work->pictures.size(), 8); ++i) OnWorker([work = work] { work->Run(); });
}

// Which attributes name pictures is known only to their classes: whatever is the path of a picture counts as one.
void PicturePreload::Collect(const SceneDocument& document, std::vector<std::string>& seen) {
    auto look = [&](std::string_view text) {
        auto path = ToLower(Trim(text));
        if (path.empty() || path.find('/') == path.npos || std::count(seen.begin(), seen.end(), path)) return;
        seen.push_back(path);
        for (auto& extension : AssetKind::Of(TypeOf<Texture>())->extensions) {
            auto file = ResourceFiles().find(path + "." + extension);
            if (file == ResourceFiles().end()) continue;
            if (!FindLoaded(path, TypeOf<Texture>()))
                work->pictures.push_back({path, file->second.name, file->second.file, nullptr});
            return;
        }
        Problems ignored;
        if (auto file = ResourceFiles().find(path + ".xml"); file != ResourceFiles().end())
            if (auto inner = SceneDocument::Parse(path, file->second.Read(), ignored)) Collect(*inner, seen);
    };
    struct Walker : pugi::xml_tree_walker {
        std::function<void(std::string_view)> look;
        bool for_each(pugi::xml_node& node) override {
            for (auto attribute : node.attributes())
                for (auto& part : Split(attribute.value(), ",")) look(part);
            return true;
        }
    } walker;
    walker.look = look;
    document.Top().traverse(walker);
}

void PicturePreload::Work::Run() {
    auto& type = TypeOf<Texture>();
    for (size_t i; (i = next++) < pictures.size(); ++done) {
        auto& picture = pictures[i];
        picture.decoded = AssetKind::Of(type)->Read(
            {picture.name, ResourceFile{picture.name, picture.file}.Read(), picture.path}, type);
    }
}

float PicturePreload::Progress() const {
    return work->pictures.empty() ? 1 : float(work->done) / float(work->pictures.size());
}

std::vector<Shared<Asset>> PicturePreload::Finish() {
    work->Run();
    while (work->done < work->pictures.size()) std::this_thread::sleep_for(std::chrono::microseconds(100));
    std::vector<Shared<Asset>> pictures;
    for (auto& picture : work->pictures) {
        if (!picture.decoded) continue;
        KeepLoaded(picture.path, TypeOf<Texture>(), picture.decoded);
        pictures.push_back(picture.decoded);
    }
    return pictures;
}

}  // namespace engine
