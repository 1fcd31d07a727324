/*
 * Reads an XML file as an asset of the class that its top element names, and offers this as the
 * way to read classes without a kind of their own.
 */
#include "engine/scene/data_record.h"

#include "engine/base/log.h"
#include "engine/scene/field_writer.h"

namespace engine {
namespace {

// Problems with single fields are only logged; the record is still returned with the rest.
AssetKind records(typeid(Asset), {"xml"}, [](const AssetFile& file) -> Shared<Asset> {
    Problems problems;
    auto document = SceneDocument::Parse(file.path, file.bytes, problems);
    auto record = document ? ReadRecord(*document, file.find, problems) : nullptr;
    for (auto& problem : problems) LogWarning(problem);
    return record;
});

}  // namespace

Shared<Asset> ReadRecord(const SceneDocument& document, const AssetFinder& find, Problems& problems) {
    auto top = document.Top();
    auto* type = FindType(top.name());
    // The last condition is what makes the cast below valid.
    if (!type || !type->create || !type->Is(typeid(Asset))) {
        problems.push_back(document.At(top) + "no such kind of record: " + top.name());
        return nullptr;
    }
    Shared<Asset> record = static_cast<Asset*>(type->create(*type));
    FieldWriter(document, problems).SetAll(*record, top, ValueReader(find, nullptr, {}));
    return record;
}

}  // namespace engine
