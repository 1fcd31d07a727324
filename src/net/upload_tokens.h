#pragma once
#include "base/json_data_converter.h"
#include "engine/net/http_form.h"

// Leave to put recordings into the object store: for each of them the fields that go before the file, in their order.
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
