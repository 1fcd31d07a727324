/*
 * Turns PNG, JPEG and SVG bytes into RGBA pixels, writes them out again as PNG or JPEG, and lets
 * the processor read and change them. Decoding goes by the first bytes of the data, and errors
 * thrown on the way come back as a `Failure`. The constructor refuses impossible sizes before it
 * takes memory. Changes made here only mark an area as dirty and drop the sharper copy; nothing in
 * this code talks to the graphics card. Names and places there are handed to a queue when the
 * picture is unloaded or destroyed.
 */
#include "engine/gfx/texture.h"

#include <png.h>

#include <cstring>

// clang-format off
#include <cstdio>
#include <jpeglib.h>
// clang-format on

#include "engine/core/registry.h"
#include "engine/gfx/screen.h"
#include "engine/gfx/svg.h"
#include "engine/io/outside_limits.h"

SC_CLASS(engine::Asset, engine::Object, name)
SC_CLASS(engine::Texture, engine::Asset, SetRepeats, Width, Height, Pixel, SetPixel, Fill, Sample)

namespace engine {
namespace {

constexpr int kLargeScreen = 900;  // pixels in height; pictures are made for 720

// Takes 64-bit numbers so that the product can't overflow: both sides are checked before they are
// multiplied.
bool IsPossible(int64_t width, int64_t height) {
    using Limits = OutsideLimits;
    return width >= 1 && height >= 1 && width <= Limits::kSide && height <= Limits::kSide && width * height <= Limits::kPixels;
}
// Runs while the constructor sets up `pixels`, so an impossible size throws before any memory is
// taken for it.
size_t ByteCount(int width, int height) {
    if (!IsPossible(width, height))
        throw std::runtime_error("impossible picture size: " + std::to_string(width) + " × " + std::to_string(height) + " pixels");
    return size_t(width) * size_t(height) * 4;
}

// Reads the header first, which gives the size for the texture, and then lets libpng convert
// whatever the file holds to 8-bit RGBA.
Shared<Texture> DecodePng(std::string_view bytes) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) throw std::runtime_error(image.message);
    // Releases what libpng holds however the function ends, also when `Make` throws because of the
    // size.
    struct Free {
        png_image& image;
        ~Free() { png_image_free(&image); }
    } free{image};
    // Until the next line replaces it, `format` describes the file; afterwards it says what libpng
    // shall deliver, so the alpha flag has to be read here.
    auto texture = Make<Texture>(int(image.width), int(image.height), image.format & PNG_FORMAT_FLAG_ALPHA);
    image.format = PNG_FORMAT_RGBA;
    // A negative row step makes libpng store the bottom row first: a picture 3 pixels wide has a
    // step of -12.
    if (!png_image_finish_read(&image, nullptr, texture->Pixels().data(), -int(image.width) * 4, nullptr))
        throw std::runtime_error(image.message);
    return texture;
}

// libjpeg expects that `error_exit` doesn't return, so it throws the formatted message. Warnings
// are dropped, and decoding goes on after them.
struct JpegError : jpeg_error_mgr {
    static void Throw(j_common_ptr info) {
        char message[JMSG_LENGTH_MAX];
        info->err->format_message(info, message);
        throw std::runtime_error(message);
    }
    JpegError() {
        jpeg_std_error(this);
        error_exit = &Throw;
        emit_message = [](j_common_ptr, int) {};
    }
};

Shared<Texture> DecodeJpeg(std::string_view bytes) {
    JpegError error;
    jpeg_decompress_struct jpeg{};
    jpeg.err = &error;
    // Needs `err` already, since creating can fail too. It clears the other fields, so `progress`
    // may only be set after it.
    jpeg_create_decompress(&jpeg);
    struct Free {
        jpeg_decompress_struct& jpeg;
        ~Free() { jpeg_destroy_decompress(&jpeg); }
    } free{jpeg};
    jpeg_progress_mgr scans{};  // a small file can have thousands, which take minutes
    // libjpeg calls this again and again as it works through the data, so the exception ends the
    // decoding in the middle.
    scans.progress_monitor = [](j_common_ptr info) {
        if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number > OutsideLimits::kJpegScans)
            throw std::runtime_error("the JPEG has too many scans");
    };
    jpeg.progress = &scans;
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    // Reading the header chooses a default colour space, so this must come after it, and before
    // the output size is calculated. The alpha byte is filled with 255.
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg.mem->max_memory_to_use = OutsideLimits::kJpegBytes;
    // Half sizes are rounded up: 6001 × 4000 would become 3001 × 2000. If even that is too large,
    // the constructor of the texture throws.
    if (!IsPossible(jpeg.image_width, jpeg.image_height)) jpeg.scale_denom = 2;  // cameras take larger photos: load those at half size
    jpeg_calc_output_dimensions(&jpeg);
    auto texture = Make<Texture>(int(jpeg.output_width), int(jpeg.output_height), false);
    jpeg_start_decompress(&jpeg);
    while (jpeg.output_scanline < jpeg.output_height) {
        // libjpeg delivers the top row first, and it belongs at the end of the pixels: with a
        // height of 4, scanline 0 goes to row 3.
        auto* row = texture->Pixels().data() + size_t(jpeg.output_height - 1 - jpeg.output_scanline) * jpeg.output_width * 4;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    return texture;
}

// Takes the size from the drawing's width and height, or from its viewBox if those can't be turned
// into pixels.
Shared<Texture> DecodeSvg(std::string_view bytes, float scale) {
    auto svg = OpenSvg(bytes);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height)) {
        gboolean hasBox = FALSE;
        RsvgRectangle box{};
        rsvg_handle_get_intrinsic_dimensions(svg.get(), nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
        if (!hasBox) throw std::runtime_error("an SVG picture needs a size or a viewBox");
        width = box.width;
        height = box.height;
    }
    // Rounded up, so that a part of a pixel at the edge still gets a whole one: 10.2 becomes 11.
    width = std::ceil(width * scale);
    height = std::ceil(height * scale);
    // Put as "not within the limits" so that NaN is refused too. It is checked before the
    // conversion to int, which couldn't hold huge values.
    if (!(width >= 1 && height >= 1 && width <= OutsideLimits::kSide && width * height <= OutsideLimits::kPixels))
        throw std::runtime_error("the SVG picture is empty or too large");
    return PaintTexture(int(width), int(height), [&](cairo_t* context) {
        GError* error = nullptr;
        RsvgRectangle area{0, 0, width, height};
        if (!rsvg_handle_render_document(svg.get(), context, &area, &error)) ThrowSvgError(error);
    });
}

// Icons are often shown much smaller than they are. Larger drawings aren't, and smaller ones share a page.
bool IsIcon(const Texture& drawing) {
    constexpr int kLargest = 512;
    // 256 × 256 still fits a page and is no icon; 300 × 300 is one, and 600 × 100 is too wide.
    return std::max(drawing.Width(), drawing.Height()) <= kLargest && !TexturePages::Fits(drawing.Width(), drawing.Height());
}

}  // namespace

// With alpha the picture starts transparent, without it opaque white. It is marked as changed as a
// whole, so the first drawing uploads all of it.
Texture::Texture(int width, int height, bool hasAlpha)
    : width(width), height(height), hasAlpha(hasAlpha), pixels(ByteCount(width, height), hasAlpha ? 0 : 255) {
    Changed();
}

Texture::~Texture() { Texture::OnUnload(); }

// May run twice, first for unloading and then from the destructor: the name and the place are
// reset, so the second run queues nothing.
void Texture::OnUnload() {
    FreeGpuTexture(std::exchange(gpuName, 0));
    FreeGpuPlace(place);
    sharper = nullptr;
    FreePixels();
}

Result<Shared<Texture>> Texture::Decode(std::string_view bytes, float scale) {
    try {
        // PNG and JPEG are known by their first bytes; anything else is tried as SVG.
        if (bytes.starts_with("\x89PNG")) return DecodePng(bytes);
        if (bytes.starts_with("\xFF\xD8")) return DecodeJpeg(bytes);
        auto texture = DecodeSvg(bytes, scale);
        // With a height of 540 and a density of 2, 1080 reaches the limit, and a second drawing
        // with double the scale is kept beside the first.
        if (float(Screen::Height()) * Screen::Density() >= kLargeScreen) texture->sharper = DecodeSvg(bytes, scale * 2);
        // Has to follow the line above, because it passes the setting on to `sharper`.
        texture->SetMipmaps(IsIcon(*texture));
        return texture;
    } catch (const std::exception& e) {
        return Failure{"这张图片打不开。", e.what()};
    }
}

// Takes the pixels and the size, but keeps its own settings for repeating and mipmaps. If the size
// differs, the next drawing notices it and takes new room on the graphics card.
void Texture::Replace(const Texture& other) {
    width = other.width;
    height = other.height;
    hasAlpha = other.hasAlpha;
    pixels = other.pixels;
    Changed();
}

std::string Texture::EncodePng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);  // asking for the exact size takes as long as encoding
    std::string bytes(size, '\0');
    // `size` goes in as the room there is and comes back as the bytes used, to which the string is
    // then cut. A failure gives an empty string.
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), -width * 4, nullptr)) return {};
    bytes.resize(size);
    return bytes;
}

// Ignores alpha, so transparent pixels appear in the colour they have stored.
std::string Texture::EncodeJpeg(int quality) const {
    JpegError error;
    jpeg_compress_struct jpeg{};
    jpeg.err = &error;
    jpeg_create_compress(&jpeg);
    // With no buffer given, libjpeg allocates one and enlarges it as needed. The final address and
    // size are known after `jpeg_finish_compress`, and the caller has to free it.
    unsigned char* buffer = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&jpeg, &buffer, &size);
    jpeg.image_width = JDIMENSION(width);
    jpeg.image_height = JDIMENSION(height);
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_RGBX;
    // The defaults depend on `in_color_space` and would overwrite the quality, hence this order.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, quality, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
        auto* row = const_cast<unsigned char*>(pixels.data()) + size_t(height - 1 - int(jpeg.next_scanline)) * size_t(width) * 4;
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    std::string bytes(reinterpret_cast<char*>(buffer), size);
    jpeg_destroy_compress(&jpeg);
    free(buffer);
    return bytes;
}

// Throws if the picture has a size but its pixels are gone, as after `SetOnlyShown` or unloading.
// A texture without a size passes, so callers must still expect empty pixels.
void Texture::NeedPixels() const {
    if (pixels.empty() && width > 0) throw std::logic_error("only the graphics card has the pixels of " + name);
}

Color Texture::Pixel(int x, int y) const {
    NeedPixels();
    if (pixels.empty()) return kClear;
    auto* p = &pixels[(size_t(std::clamp(y, 0, height - 1)) * size_t(width) + size_t(std::clamp(x, 0, width - 1))) * 4];
    return {p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f};
}

namespace {
// Rounds to the nearest step: 0.5 gives 127.5 and so 128.
uint8_t ToByte(float f) { return uint8_t(std::lround(Clamp01(f) * 255)); }
}  // namespace

// Ignores places outside the picture, while `Pixel` moves them to the edge. Without alpha, the
// stored alpha stays 255.
void Texture::SetPixel(int x, int y, Color c) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    NeedPixels();
    auto* p = &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4];
    p[0] = ToByte(c.r);
    p[1] = ToByte(c.g);
    p[2] = ToByte(c.b);
    p[3] = hasAlpha ? ToByte(c.a) : 255;
    Changed(x, y, 1, 1);
}
void Texture::Fill(Color c) {
    NeedPixels();
    uint8_t p[4] = {ToByte(c.r), ToByte(c.g), ToByte(c.b), hasAlpha ? ToByte(c.a) : uint8_t(255)};
    for (size_t i = 0; i < pixels.size(); i += 4) std::memcpy(&pixels[i], p, 4);
    Changed();
}
Shared<Texture> Texture::Scaled(int newWidth, int newHeight) const {
    auto scaled = Make<Texture>(newWidth, newHeight, hasAlpha);
    for (int y = 0; y < newHeight; ++y)
        for (int x = 0; x < newWidth; ++x) scaled->SetPixel(x, y, Sample(float(x) / float(newWidth), float(y) / float(newHeight)));
    return scaled;
}

// Pixel centres lie at halves: with a width of 4, u = 0.5 gives x = 1.5, an even mix of pixels 1
// and 2. At u = 0, x is -0.5, and `Pixel` turns column -1 into 0.
Color Texture::Sample(float u, float v) const {
    float x = u * float(width) - 0.5f, y = v * float(height) - 0.5f;
    // `floor` is needed because a plain cast would turn -0.5 into 0 and make `fx` negative.
    int left = int(std::floor(x)), bottom = int(std::floor(y));
    float fx = x - float(left), fy = y - float(bottom);
    return Lerp(Lerp(Pixel(left, bottom), Pixel(left + 1, bottom), fx), Lerp(Pixel(left, bottom + 1), Pixel(left + 1, bottom + 1), fx), fy);
}

void Texture::Changed() {
    dirty = {0, 0, width, height};
    sharper = nullptr;
}
// The sharper copy would still show the old picture, and drawing prefers it, so it goes. Right and
// top are exclusive: pixel (3, 5) becomes {3, 5, 4, 6}.
void Texture::Changed(int x, int y, int w, int h) {
    sharper = nullptr;
    dirty = dirty.Including({x, y, x + w, y + h});
}

}  // namespace engine
