/*
 * Builds a multipart body with the form fields in their given order and the WAV data as the last
 * part, since the store requires the fields first.
 */
#include "net/recording_form.h"

#include <fmt/format.h>

#include "engine/prelude.h"

namespace {

// The time in units of 100 ns since the year 1, increased until it doesn't occur in the content.
std::string Boundary(const std::string& fields, const std::string& fileData) {
    constexpr double kFrom1To1970 = 62135596800;
    auto ticks = uint64_t((Time::Wall() + Time::ZoneOffset() + kFrom1To1970) * 1e7);
    for (;; ++ticks) {
        auto boundary = std::string(27, '-') + fmt::format("{:x}", ticks);
        if (fields.find(boundary) == fields.npos && fileData.find(boundary) == fileData.npos) return boundary;
    }
}

}  // namespace

HttpBody RecordingForm(const HttpFields& fields, const std::string& fileName, const std::string& fileData) {
    std::string values;
    // The newline keeps the end of one value and the start of the next from forming a match that
    // neither contains.
    for (auto& [name, value] : fields) values += value + '\n';
    auto boundary = Boundary(values, fileData), line = "--" + boundary;
    std::string body;
    // The line break before a delimiter belongs to the delimiter, so no value gains a trailing
    // break, and the first part goes without one.
    for (auto& [name, value] : fields)
        body += (body.empty() ? "" : "\r\n") + line +
                "\r\nContent-Disposition: form-data; name=" + QuotedFieldName(name) + "\r\n\r\n" + value;
    body += "\r\n" + line + "\r\nContent-Disposition: form-data; name=\"file\"; filename=" + QuotedFieldName(fileName) +
            "\r\nContent-Type: audio/wave\r\n\r\n" + fileData + "\r\n" + line + "--\r\n";
    return HttpBody::Bytes(body, "multipart/form-data; boundary=" + boundary);
}
