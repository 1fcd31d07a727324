/*
 * Joins files into one string and takes such a string apart again. Names are copied out, but
 * contents remain views into the one string, which the object owns. The helpers throw on malformed
 * input, and `Open` turns that into a failure with the message.
 */
#include "engine/scene/packed_files.h"

#include <zlib.h>

#include <set>

#include "engine/base/text.h"

namespace engine {
namespace {

constexpr std::string_view kMark = "mokala bundle 1\n";

// Lowest byte first on every machine: 300 becomes 44, 1, 0, 0.
void PutNumber(std::string& out, size_t number) {
    if (number > UINT32_MAX) throw std::length_error("a bundle holds less than 4 GB");
    for (int shift = 0; shift < 32; shift += 8) out.push_back(char(number >> shift & 255));
}

uint32_t Checksum(std::string_view bytes) {
    return uint32_t(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// Takes pieces off the front of a text; asking for more than there is throws.
struct Reader {
    std::string_view rest;

    std::string_view Take(size_t length) {
        // `substr` would quietly return a shorter piece, so the length is checked before.
        if (length > rest.size()) throw std::runtime_error("it ends too early");
        auto piece = rest.substr(0, length);
        rest.remove_prefix(length);
        return piece;
    }
    uint32_t Number() {
        uint32_t number = 0;
        for (int shift = 0; auto c : Take(4)) {
            // Without the cast to `uint8_t`, a byte above 127 could become negative and set all
            // the higher bits.
            number |= uint32_t(uint8_t(c)) << shift;
            shift += 8;
        }
        return number;
    }
};

std::vector<PackedFiles::File> ReadAll(std::string_view bytes) {
    Reader reader{bytes};
    if (!bytes.starts_with(kMark)) throw std::runtime_error("it isn't a bundle");
    reader.Take(kMark.size());
    if (reader.Number() != Checksum(reader.rest)) throw std::runtime_error("its checksum is wrong");
    std::vector<PackedFiles::File> files;
    std::set<std::string> names;
    // Ends only when nothing is left, so stray bytes at the end are read as another file.
    while (!reader.rest.empty()) {
        auto name = std::string(reader.Take(reader.Number()));
        // Compared in lower case, as a bundle looks files up: "A.png" and "a.png" can't both be in
        // it.
        if (name.empty() || !names.insert(ToLower(name)).second)
            throw std::runtime_error("it names a file twice: '" + name + "'");
        files.push_back({std::move(name), reader.Take(reader.Number())});
    }
    return files;
}

}  // namespace

Result<PackedFiles> PackedFiles::Open(std::string content) {
    PackedFiles packed;
    packed.bytes = std::make_unique<const std::string>(std::move(content));
    try {
        packed.files = ReadAll(*packed.bytes);
        return packed;
    } catch (const std::exception& e) {
        return Failure{"", e.what()};
    }
}

// A file "a" that holds "hi" takes 4 + 1 + 4 + 2 = 11 bytes, after 16 for the mark and 4 for the
// checksum. Names aren't compared here; `Open` refuses duplicates.
std::string PackedFiles::Pack(const std::vector<File>& files) {
    std::string content;
    for (auto& file : files) {
        PutNumber(content, file.name.size());
        content += file.name;
        PutNumber(content, file.content.size());
        content += file.content;
    }
    std::string packed(kMark);
    PutNumber(packed, Checksum(content));
    return packed + content;
}

}  // namespace engine
