#include "engine/base/log.h"
#include "engine/scene/field_writer.h"

namespace engine {
namespace {

// The name of the file's element says which class of asset it holds.
AssetKind records(typeid(Asset), {"xml"}, [](const AssetFile& file) -> Shared<Asset> {
    Problems problems;
    Shared<Asset> record;
    if (auto document = SceneDocument::Parse(file.path, file.bytes, problems)) {
        auto* type = FindType(document->Top().name());
        if (type && type->create && type->Is(typeid(Asset))) {
            record = static_cast<Asset*>(type->create(*type));
            FieldWriter(*document, problems).SetAll(*record, document->Top(), ValueReader(file.find, nullptr, {}));
        } else {
            problems.push_back(document->At(document->Top()) + "no such kind of record: " + document->Top().name());
        }
    }
    for (auto& problem : problems) LogWarning(problem);
    return record;
});

}  // namespace
}  // namespace engine
