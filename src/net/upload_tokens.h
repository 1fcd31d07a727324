#pragma once
#include "base/json_data_converter.h"
#include "engine/net/http_form.h"

// Permissions to upload recordings to the object store: for each recording, the form fields that precede the file, in order.
struct UploadTokens {
    std::vector<HttpFields> tokens;
    std::string buffer;

protected:
    void Read(const Json& data, std::initializer_list<const char*> members);
};

struct UploadAudioTokenInfo : UploadTokens {
    void JsonMap(const Json& data) { Read(data, {"policy", "authorization"}); }
};
struct EnglishUploadAudioTokenInfo : UploadTokens {
    void JsonMap(const Json& data) {
        Read(data, {"policy", "url", "host", "Signature", "OSSAccessKeyId", "key", "callback"});
    }
};
