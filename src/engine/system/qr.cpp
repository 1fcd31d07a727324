/*
 * Turns a text into a QR code and paints it into a square texture, each module as a block of whole
 * pixels.
 */
#include "engine/system/qr.h"

#include <qrencode.h>

#include "engine/base/log.h"

namespace engine {
namespace {
constexpr int kMargin = 4;  // modules on each side, as readers expect
}

Shared<Texture> QrPicture(const std::string& text, int size) {
    std::unique_ptr<QRcode, void (*)(QRcode*)> code(QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_L), QRcode_free);
    // Whole pixels keep all modules equally large. With 256 pixels and 25 modules, 256 / 33 gives
    // 7; 0 means that the code doesn't fit.
    int scale = code ? size / (code->width + 2 * kMargin) : 0;
    if (scale == 0) {
        LogError("no QR code of " + std::to_string(size) + " pixels can hold " + std::to_string(text.size()) + " bytes");
        return nullptr;
    }
    auto picture = Make<Texture>(size, size, false);
    picture->Fill(kWhite);
    int edge = (size - scale * code->width) / 2;
    for (int y = 0; y < scale * code->width; ++y)
        for (int x = 0; x < scale * code->width; ++x)
            if (code->data[y / scale * code->width + x / scale] & 1)
                picture->SetPixel(edge + x, size - 1 - edge - y, kBlack);
    picture->Changed();
    return picture;
}

}  // namespace engine
