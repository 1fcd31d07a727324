#pragma once
#include <string>
#include <utility>
#include <vector>

namespace engine {

using HttpFields = std::vector<std::pair<std::string, std::string>>;  // in order, names may repeat

// What a POST carries, ready to be looked at or logged before it is sent.
struct HttpBody {
    std::string bytes;
    HttpFields headers;

    static HttpBody Json(std::string text);
    static HttpBody Bytes(std::string bytes, const std::string& type = "application/octet-stream");
};

// Named fields: url-encoded, or in parts as soon as a file is among them.
class HttpForm {
public:
    void Add(const std::string& name, const std::string& value);
    void AddFile(const std::string& name, const std::string& fileName, const std::string& bytes,
                 const std::string& type = "application/octet-stream");
    HttpBody Encode() const;

private:
    struct Field {
        std::string name, value, fileName, type;
    };
    HttpBody InParts() const;

    std::vector<Field> fields;
};

// A name as it stands in the head of a part: between quotes, without anything that could end the line.
std::string QuotedFieldName(const std::string& name);

}  // namespace engine
