/*
 * Checks how zip archives are made, opened and unpacked, using real files in a folder of their
 * own. Most archives are written with libzip directly, so that passwords, links and odd names can
 * be put into them. Pack writes an archive to one fixed path, Unpack opens it with ZipReader and
 * unpacks it into "out", and the tests then look at what landed on the disk. TearDown deletes the
 * whole tree, so no test finds files of the one before.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include "engine/io/files.h"
#include "engine/io/outside_limits.h"
#include "engine/io/zip.h"
#include "engine/prelude.h"
#include "engine/run/folders.h"

namespace {

struct Packed {
    std::string name, content;
    // Null leaves the file unencrypted.
    const char* password = nullptr;
    // Zero leaves the attributes as libzip sets them.
    uint32_t unixMode = 0;
};

class Zip : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(MakeFolders(folder + "/out")); }
    void TearDown() override { EXPECT_TRUE(DeleteTree(folder)); }

    // Packs the files into a new archive and returns its path.
    std::string Pack(const std::vector<Packed>& files) {
        std::string path = folder + "/pack.zip";
        // A test may pack twice to this path, and the second archive must not keep entries of the
        // first.
        auto* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (auto& file : files) {
            // The 0 leaves the bytes with the caller and libzip makes no copy, so they must stay
            // alive until zip_close has written them.
            auto* source = zip_source_buffer(archive, file.content.data(), file.content.size(), 0);
            auto index = zip_uint64_t(zip_file_add(archive, file.name.c_str(), source, ZIP_FL_ENC_UTF_8));
            if (file.password) zip_file_set_encryption(archive, index, ZIP_EM_TRAD_PKWARE, file.password);
            // Archives made on Unix keep the file mode in the upper 16 bits of the attributes.
            if (file.unixMode) zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, file.unixMode << 16);
        }
        EXPECT_EQ(zip_close(archive), 0);
        return path;
    }
    Result<> Unpack(const std::vector<Packed>& files, UnzipOptions options = {}) {
        auto zip = ZipReader::Open(Pack(files));
        if (!zip) return zip.Error();
        return zip->UnpackTo(folder + "/out", options);
    }

    std::string folder = Folders::Persistent() + "/zip";
};

TEST_F(Zip, UnpacksFoldersAndChineseNames) {
    int64_t last = 0, all = 0;
    std::string large(300'000, 'x');
    ASSERT_TRUE(Unpack({{"第一课/图/1.png", "picture"}, {"read.txt", large}},
                       {.progress = [&](int64_t d, int64_t a) { last = d; all = a; }}));
    EXPECT_EQ(*ReadFile(folder + "/out/第一课/图/1.png"), "picture");
    // 7 bytes of "picture" and 300,000 of the large text.
    EXPECT_EQ(last, 300'007);
    EXPECT_EQ(all, last);

    ASSERT_TRUE(Unpack({{"read.txt", "new"}, {"more.txt", "more"}}, {.replaces = false}));
    EXPECT_EQ(ReadFile(folder + "/out/read.txt")->size(), large.size());
    EXPECT_TRUE(FileExists(folder + "/out/more.txt"));
}

TEST_F(Zip, FilesOutsideTheFolderAndZipBombsAreRefused) {
    struct Case {
        const char* why;
        Packed file;
        int64_t mostBytes = 1'000'000;
    };
    for (auto& [why, file, mostBytes] : {Case{"parent", {"a/../../evil", "x"}},
                                         {"absolute", {"/tmp/mokala-evil", "x"}},
                                         {"backslashes", {"..\\evil", "x"}},
                                         {"link", {"evil", "/etc/passwd", nullptr, S_IFLNK | 0777}},
                                         {"bomb", {"big", std::string(2'000'000, 0)}}}) {
        // The harmless file comes first and must still be there afterwards: a refusal stops at the
        // bad entry and doesn't take back what was unpacked before it.
        auto unpacked = Unpack({{"first", "1"}, file}, {.mostBytes = mostBytes});
        EXPECT_FALSE(unpacked) << why;
        EXPECT_TRUE(FileExists(folder + "/out/first")) << why;
        EXPECT_FALSE(FileExists(folder + "/evil") || FileExists("/tmp/mokala-evil") || FileExists(folder + "/out/evil"))
            << why;
    }
}

TEST_F(Zip, TooManyFilesAreRefusedAtOnce) {
    std::vector<ZippedFile> files;
    for (size_t i = 0; i <= OutsideLimits::kZipEntries; ++i) files.push_back({std::to_string(i), ""});
    EXPECT_FALSE(ZipReader::FromBytes(*MakeZip(files)));
}

TEST_F(Zip, TheSameFilesAreTheSameArchiveInEveryTimeZone) {
    std::set<std::string> archives;
    // Zip entries carry local time without a zone, so UTC, eight hours east and five hours west
    // could each give other bytes. The set keeps equal archives once.
    for (auto* zone : {"UTC0", "CST-8", "EST5"}) {
        setenv("TZ", zone, 1);
        tzset();
        archives.insert(*MakeZip({{"scene", "one"}}));
    }
    unsetenv("TZ");
    tzset();
    EXPECT_EQ(archives.size(), 1);
}

TEST_F(Zip, APasswordOpensAnArchiveInMemory) {
    auto bytes = *ReadFile(Pack({{"page_1.png", "one", "abc"}, {"title.mp3", "two", "abc"}}));
    auto zip = ZipReader::FromBytes(bytes, "abc");
    ASSERT_TRUE(zip);
    EXPECT_EQ(zip->Entries()[1].name, "title.mp3");
    EXPECT_EQ(*zip->Read(1), "two");
    // The second argument is the most bytes to read, and "two" has three.
    EXPECT_FALSE(zip->Read(1, 2));
    EXPECT_FALSE(ZipReader::FromBytes(bytes, "wrong")->Read(0));
    EXPECT_FALSE(ZipReader::FromBytes(bytes)->Read(0));
    EXPECT_FALSE(ZipReader::FromBytes("PK no archive"));
}

TEST_F(Zip, ADamagedFileIsNoticed) {
    auto bytes = *ReadFile(Pack({{"a", std::string(1000, 'a') + "the end"}}));
    // The entry's header takes 30 bytes and its name one, so byte 40 lies behind both. The damage
    // may show on opening or on reading.
    bytes[40] = char(bytes[40] ^ 0x55);
    auto zip = ZipReader::FromBytes(bytes);
    EXPECT_FALSE(zip && zip->Read(0));
}

}  // namespace
