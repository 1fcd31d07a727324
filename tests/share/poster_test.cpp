#include "share/poster.h"

#include <zbar.h>

#include "../account/family.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "engine/system/qr.h"

namespace {

// What a phone's camera reads in the picture.
std::string Scan(const Texture& picture) {
    std::vector<uint8_t> grey;
    for (int y = picture.Height() - 1; y >= 0; --y)
        for (int x = 0; x < picture.Width(); ++x) grey.push_back(uint8_t(picture.Pixel(x, y).g * 255));
    zbar::Image image(unsigned(picture.Width()), unsigned(picture.Height()), "Y800", grey.data(), grey.size());
    zbar::ImageScanner scanner;
    scanner.scan(image);
    auto first = image.symbol_begin();
    return first == image.symbol_end() ? "" : first->get_data();
}

class Posters : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        EnglishMembership::Instance().SetNickname("小明");
    }
};

TEST_F(Posters, HaveTheirOwnSizeAndACodeThatLeadsToTheCourse) {
    Preferences::SetText(MathUserDefaultKey::ShareAppUrl, "https://maths.example/share?");
    std::string channel = "channel_id=" + std::to_string(ApplicationUtil::GetChannelId());
    struct {
        PosterKind kind;
        std::string file, address;
    } cases[] = {
        {PosterKind::EnglishLevel, "GameShare/GameShare12.png", Deployment("page.share")},
        {PosterKind::EnglishTalk, "GameShare/NatureTalkShare12.png", Deployment("page.share")},
        {PosterKind::EnglishReading, "BookRecord12/hbshare.png", Deployment("page.share")},
        {PosterKind::EnglishReport, "StudyProgress/StudyProgress.png", Deployment("page.share")},
        {PosterKind::MathLevel, "math/GameShare/GameShare.png", "https://maths.example/share?" + channel},
    };
    for (auto& [kind, file, address] : cases) {
        auto written = Get(WritePoster({.kind = kind, .number = 12, .texts = {{"wordText", "48个"}, {"sentenceText", "20个"}}}));
        ASSERT_TRUE(written);
        EXPECT_EQ(*written, folder + "/" + file);
        auto picture = Texture::Decode(*ReadFile(*written));
        ASSERT_TRUE(picture) << file;
        EXPECT_EQ(std::pair((*picture)->Width(), (*picture)->Height()), std::pair(750, 1334)) << file;
        EXPECT_EQ(Scan(**picture), address) << file;
        if (auto* kept = std::getenv("KEEP_POSTERS")) (void)WriteFile(std::string(kept) + "/" + std::to_string(int(kind)) + ".png", *ReadFile(*written));
    }
    constexpr char kReading[] = "https://www.mokala.example/listen/q1w2e3r4t5y6u7i8o9p0a1s2d3f";
    auto withCode = Get(WritePoster({.kind = PosterKind::EnglishReading, .number = 12, .code = QrPicture(kReading)}));
    EXPECT_EQ(Scan(**Texture::Decode(*ReadFile(*withCode))), kReading);
}

}  // namespace
