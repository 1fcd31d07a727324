/*
 * Turns form fields, JSON text or raw bytes into a request body together with its Content-Type
 * header. Fields are kept in the order they were added, and encoding leaves them as they are, so
 * it can be repeated. One field with a type is enough to switch the whole form from URL encoding
 * to multipart.
 */
#include "engine/net/http_form.h"

#include "engine/base/text.h"
#include "engine/io/hashes.h"
#include "engine/net/address.h"

namespace engine {

std::string QuotedFieldName(const std::string& name) {
    return '"' + Replace(Replace(Replace(name, "\"", "%22"), "\r", "%0D"), "\n", "%0A") + '"';
}

HttpBody HttpBody::Json(std::string text) { return Bytes(std::move(text), "application/json"); }
HttpBody HttpBody::Bytes(std::string bytes, const std::string& type) {
    return {std::move(bytes), {{"Content-Type", type}}};
}

void HttpForm::Add(const std::string& name, const std::string& value) { fields.push_back({name, value, {}, {}}); }
void HttpForm::AddFile(const std::string& name, const std::string& fileName, const std::string& bytes,
                       const std::string& type) {
    fields.push_back({name, bytes, fileName, type});
}

HttpBody HttpForm::Encode() const {
    std::string text;
    for (auto& field : fields) {
        // The type marks a file, so a file added with an empty type goes out as an ordinary field,
        // without its file name.
        if (!field.type.empty()) return InParts();
        // Each field leaves at least a "=" in the text, so only the first goes without "&": a=1
        // and b=2 give a=1&b=2.
        text.append(text.empty() ? "" : "&").append(FormEncode(field.name)).append("=").append(FormEncode(field.value));
    }
    return HttpBody::Bytes(std::move(text), "application/x-www-form-urlencoded");
}

HttpBody HttpForm::InParts() const {
    std::string all;
    for (auto& field : fields) all += field.name + '\n' + field.value + '\n';
    std::string boundary = "----mokala" + HexText(Md5(all));  // a hash of the fields can't occur in them
    std::string text;
    for (auto& field : fields) {
        text += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + QuotedFieldName(field.name);
        if (!field.type.empty()) text += "; filename=" + QuotedFieldName(field.fileName) + "\r\nContent-Type: " + field.type;
        text += "\r\n\r\n" + field.value + "\r\n";
    }
    return HttpBody::Bytes(text + "--" + boundary + "--\r\n", "multipart/form-data; boundary=" + boundary);
}

}  // namespace engine
