/*
 * Gets a picture from its file or, failing that, from the server. File access, decoding and
 * encoding run in the background, and both sources pass through the same limit on pixels.
 */
#include "base/kept_picture.h"

#include "base/url_hash.h"
#include "engine/io/files.h"
#include "engine/io/outside_limits.h"
#include "engine/net/http.h"

namespace {

constexpr float kSeconds = 20;  // time limit for a download

Shared<Texture> Take(const std::string& bytes, const std::string& file, bool keeps) {
    auto picture = DecodeForScreen(bytes);
    if (!picture) return nullptr;
    // An empty result stands for success when nothing is to be kept. A failed write is only
    // logged: the picture is still shown, and the next load fetches it again.
    auto kept = keeps ? WriteFile(file, picture->EncodePng(), 0600) : Result<>();
    if (!kept) LogError("Exception=" + kept.Error().details);
    return picture;
}

}  // namespace

Shared<Texture> DecodeForScreen(std::string_view bytes) {
    auto picture = Texture::Decode(bytes).ValueOr(nullptr);
    // The limit is on the area, so each side shrinks by the square root: four times the pixels
    // gives 0.5. A null picture gets 1 and is returned as null.
    double part = picture ? std::sqrt(double(OutsideLimits::kPixelsOnScreen) / picture->Width() / picture->Height()) : 1;
    if (part >= 1) return picture;
    return picture->Scaled(std::max(1, int(picture->Width() * part)), std::max(1, int(picture->Height() * part)));
}

std::string PictureFileName(const std::string& url) { return std::to_string(UrlHash(url)) + ".png"; }

Async<Shared<Texture>> ReadPicture(std::string file) {
    return InBackground([file]() -> Shared<Texture> {
        auto bytes = ReadFile(file);
        return bytes ? DecodeForScreen(*bytes) : nullptr;
    });
}

Task<Shared<Texture>> LoadPicture(std::string url, std::string file, bool keeps) {
    if (auto kept = co_await ReadPicture(file)) co_return kept;
    auto request = Make<HttpRequest>(url);
    request->timeout = kSeconds;
    co_await request->Send();
    if (!request->Succeeded()) co_return nullptr;
    co_return co_await InBackground([=, bytes = request->Text()] { return Take(bytes, file, keeps); });
}
