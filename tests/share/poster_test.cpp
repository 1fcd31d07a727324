/*
 * Writes posters to files, decodes them again and checks what a person would get from them: the
 * size, the address behind the code, and a picture that changes with the family's choices. Scan
 * reads the code from the decoded pixels, so the drawing itself is tested.
 */
#include "share/poster.h"

#include "../account/family.h"
#include "base/application_util.h"
#include "base/deployment.h"
#include "engine/io/files.h"
#include "engine/run/window.h"
#include "engine/system/qr.h"
#include "scan.h"

namespace {

class Posters : public Family {
protected:
    void SetUp() override {
        if (!Window::IsOpen()) Window::Open({.visible = false});
        Family::SetUp();
        EnglishMembership::Instance().SetNickname("小明");
    }
};

TEST_F(Posters, HaveTheirOwnSizeAndACodeThatLeadsToTheCourse) {
    // The maths address comes from this preference and already ends in a question mark, so the
    // channel follows directly. The other kinds are expected to lead to the shared page without a
    // channel.
    Preferences::SetText(MathUserDefaultKey::ShareAppUrl, "https://maths.example/share?");
    std::string channel = "channel_id=" + std::to_string(ApplicationUtil::GetChannelId());
    struct {
        PosterKind kind;
        std::string file, address;
    } cases[] = {
        {PosterKind::LiteracyLevel, "GameShare/LiteracyShare12.png", Deployment("page.share")},
        {PosterKind::EnglishLevel, "GameShare/GameShare12.png", Deployment("page.share")},
        {PosterKind::EnglishTalk, "GameShare/NatureTalkShare12.png", Deployment("page.share")},
        {PosterKind::EnglishReading, "BookRecord12/hbshare.png", Deployment("page.share")},
        {PosterKind::EnglishReport, "StudyProgress/StudyProgress.png", Deployment("page.share")},
        {PosterKind::MathLevel, "math/GameShare/GameShare.png", "https://maths.example/share?" + channel},
    };
    for (auto& [kind, file, address] : cases) {
        auto written = Get(WritePoster({.kind = kind, .number = 12}));
        ASSERT_TRUE(written);
        EXPECT_EQ(*written, folder + "/" + file);
        auto picture = Texture::Decode(*ReadFile(*written));
        ASSERT_TRUE(picture) << file;
        EXPECT_EQ(std::pair((*picture)->Width(), (*picture)->Height()), std::pair(750, 1334)) << file;
        EXPECT_EQ(Scan(**picture), address) << file;
    }
    constexpr char kReading[] = "https://www.mokala.example/listen/q1w2e3r4t5y6u7i8o9p0a1s2d3f";
    // A code handed in takes the place of the usual one: without it, the same kind led to the
    // shared page above.
    auto withCode = Get(WritePoster({.kind = PosterKind::EnglishReading, .number = 12, .code = QrPicture(kReading)}));
    EXPECT_EQ(Scan(**Texture::Decode(*ReadFile(*withCode))), kReading);
}

TEST_F(Posters, HaveTheFaceAndTheEnglishNameThatTheFamilyHasChosen) {
    std::set<std::string> posters;
    // Changes one thing at a time, first the face and then the name. A choice that didn't reach
    // the picture would give the same bytes twice and leave fewer than three in the set.
    for (auto [face, name] : {std::pair(0, ""), {1, ""}, {1, "Abel"}}) {
        Preferences::SetInt(CourseOf(AppType::English).Key(UserDefaultKey::NewAvatar), face);
        Preferences::SetText(EnglishUserDefaultKey::EnNickName, name);
        posters.insert(*ReadFile(*Get(WritePoster({.kind = PosterKind::EnglishLevel, .number = 12}))));
    }
    EXPECT_EQ(posters.size(), 3u);
}

}  // namespace
