/*
 * Turns each entry of the reply's policy list into form fields, in the order of the requested
 * members, and rejects incomplete replies with an exception.
 */
#include "net/upload_tokens.h"

#include "base/data_converter.h"

void UploadTokens::Read(const Json& data, std::initializer_list<const char*> members) {
    auto list = data["policy"];
    if (list.IsMissing()) throw BadValue("no permissions in the reply");
    for (size_t i = 0; i < list.Count(); ++i) {
        // An exception below leaves the entries read so far in tokens, the last one incomplete.
        auto& token = tokens.emplace_back();
        for (auto* member : members) {
            auto value = list[i][member].Get();
            if (value.IsEmpty()) throw BadValue(std::string("a permission without ") + member);
            token.emplace_back(member, DataConverter::ToString(value));
        }
    }
    buffer = JsonDataConverter::GetString(data, "buffer");
}
