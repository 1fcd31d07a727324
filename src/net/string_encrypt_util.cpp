/*
 * Writes UTF-8 text as escapes of UTF-16 units and reads it back, reduces text to the characters
 * of GB2312, and computes MD5 digests.
 */
#include "net/string_encrypt_util.h"

#include <fmt/format.h>

#include "engine/io/hashes.h"
#include "engine/prelude.h"

SC_STATIC(StringEncryptUtil, StringToUnicode, UnicodeToString, GB2312ToUTF8, UTF8ToGB2312, GetMD532)

std::string StringEncryptUtil::StringToUnicode(const std::string& inputText) {
    std::string text;
    for (char16_t unit : ToUtf16(inputText)) text += fmt::format("\\u{:04X}", unsigned(unit));
    return text;
}

std::string StringEncryptUtil::UnicodeToString(const std::string& srcText) {
    std::u32string text;
    // Expects nothing but escapes of six characters. The first two of each are skipped unread, and
    // a shorter rest at the end is ignored.
    for (size_t at = 0; at + 6 <= srcText.size(); at += 6) {
        auto unit = char32_t(std::stoul(srcText.substr(at + 2, 4), nullptr, 16));
        bool endsPair = !text.empty() && (unit & 0xFC00) == 0xDC00 && (text.back() & 0xFFFFFC00) == 0xD800;
        // Joins a surrogate pair: D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600. A
        // surrogate without its partner is kept as it is.
        if (endsPair) text.back() = 0x10000 + ((text.back() & 0x3FF) << 10) + (unit & 0x3FF);
        else text += unit;
    }
    return Encode(text);
}

std::string StringEncryptUtil::GB2312ToUTF8(const std::string& srcText) { return FromGb2312(ToGb2312(srcText)); }
std::string StringEncryptUtil::GetMD532(const std::string& content) { return ToUpper(HexText(Md5(content))); }
