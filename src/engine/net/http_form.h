#pragma once
#include <string>
#include <utility>
#include <vector>

namespace engine {

using HttpFields = std::vector<std::pair<std::string, std::string>>;  // in order, names may repeat

// The body of a POST, which can be looked at or logged before it is sent.
struct HttpBody {
    std::string bytes;
    HttpFields headers;

    static HttpBody Json(std::string text);
    static HttpBody Bytes(std::string bytes, const std::string& type = "application/octet-stream");
};

// Named fields: URL-encoded, or as multipart data if there is a file among them.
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

// A name for the header of a multipart section: in quotes, with anything escaped that could end it.
std::string QuotedFieldName(const std::string& name);

}  // namespace engine
