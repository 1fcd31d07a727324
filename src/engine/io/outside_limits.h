#pragma once
#include <cstddef>
#include <cstdint>

namespace engine {

// How much time and memory a file from outside may take: even a small one can ask for minutes or gigabytes. Anything beyond
// these limits is refused or cut, and the log says which limit it was. All readers of such files have their limits here.
struct OutsideLimits {
    // Pictures
    static constexpr int kSide = 8192;                       // pixels
    static constexpr int64_t kPixels = 32 << 20;             // of one picture: 128 MB
    static constexpr int64_t kPixelsOfBundle = 128 << 20;    // of all pictures of a bundle together: 512 MB
    static constexpr int64_t kPixelsOnScreen = 4 << 20;      // of one that is only shown; a larger one is made smaller
    static constexpr int kJpegScans = 100;
    static constexpr long kJpegBytes = 384 << 20;            // working memory beside the picture, while it is read
    static constexpr int kFilmSide = 4096;
    static constexpr double kFilmWorkSeconds = 2;            // CPU time for opening a film, and for each of its packets

    // Sounds
    static constexpr int64_t kSamples = 160'000'000;         // half an hour of music: 320 MB
    static constexpr int64_t kSamplesOfBundle = 256'000'000; // of all sounds of a bundle together: 512 MB
    static constexpr int kChannels = 8;

    // Scenes and texts
    static constexpr size_t kSceneBytes = 4 << 20;
    static constexpr int kSceneParts = 20'000;               // elements and attributes in one file
    static constexpr int kCopiedObjects = 20'000;            // objects that templates add to one file
    static constexpr size_t kCharacters = 20'000;            // in one text
    static constexpr int64_t kPixelsOfTexts = 64 << 20;      // of the pictures of all texts together: 256 MB
    static constexpr size_t kParagraphs = 1000;              // of a web page; the rest is cut
    static constexpr size_t kParagraphBytes = 6000;

    // Archives
    static constexpr size_t kZipEntries = 20'000;
    static constexpr int64_t kEntryBytes = 256 << 20;        // unpacked into memory
    static constexpr int64_t kEntriesBytes = 512 << 20;      // of all files together, unpacked into memory
    static constexpr int64_t kUnzippedBytes = int64_t(4) << 30;    // of all files together, onto the disk

    // Answers of servers
    static constexpr size_t kReplyBytes = 64 << 20;                // of a reply that is kept in memory
    static constexpr int64_t kDownloadBytes = int64_t(2) << 30;    // into a file: no pack comes near it
};

}  // namespace engine
