#pragma once
#include "net/api.h"
#include "net/upload_tokens.h"

// Brings a child's recordings of a book to the store, so that others can hear them.
class EnglishBookDal {
public:
    // Leave for each page, and a picture of the code under which they will be heard.
    static Task<Result<EnglishUploadAudioTokenInfo>> GetToken(int book, int pages);
    static Task<Result<>> UploadAudio(std::string recording, HttpFields leave);

    static std::string UnBase64String(const std::string& value);
};
