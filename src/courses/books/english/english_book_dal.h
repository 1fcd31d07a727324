#pragma once
#include "net/api.h"
#include "net/upload_tokens.h"

// Uploads a child's recordings of a book, so that others can hear them.
class EnglishBookDal {
public:
    // An upload token for each page, and a picture of the code that leads to the recordings.
    static Task<Result<EnglishUploadAudioTokenInfo>> GetToken(int book, int pages);
    static Task<Result<>> UploadAudio(std::string recording, HttpFields leave);

    static std::string UnBase64String(const std::string& value);
};
