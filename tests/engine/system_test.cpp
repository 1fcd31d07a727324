#include <gtest/gtest.h>

#include <set>

#include "engine/prelude.h"
#include "engine/system/device.h"
#include "engine/system/qr.h"
#include "engine/system/random.h"

namespace {

TEST(Browser, OpensWebAddressesOnly) {
    std::string opened;
    SetBrowser([&](const std::string& url) { opened += url + "\n"; });
    for (auto* url : {"file:///etc/passwd", "javascript:alert(1)", "https://a.example/ --new-window", "-h", "",
                      "HTTPS://a.example/?q=$(id)"})
        OpenInBrowser(url);
    EXPECT_EQ(opened, "HTTPS://a.example/?q=$(id)\n");
    SetBrowser({});
}

TEST(RandomNumbers, ExcludeTheUpperBoundAndRepeatWithTheirSeed) {
    auto draw = [] {
        Random::SetSeed(7);
        std::vector<int> numbers;
        for (int i = 0; i < 300; ++i) numbers.push_back(Random::Int(-1, 3));
        return numbers;
    };
    auto numbers = draw();
    EXPECT_EQ(std::set<int>(numbers.begin(), numbers.end()), (std::set<int>{-1, 0, 1, 2}));
    EXPECT_EQ(draw(), numbers);
    EXPECT_EQ(Random::Int(5, 5), 5);
}

TEST(Qr, FillsItsPictureWithinAMargin) {
    auto picture = QrPicture("https://example.com/share?id=1");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 256);
    int left = 0;
    while (picture->Pixel(left, 255 - left) == kWhite) ++left;  // the corner mark, upper left
    EXPECT_GT(left, 16);
    EXPECT_LT(left, 48);
    EXPECT_EQ(picture->Pixel(255 - left, left), kWhite);  // the one corner without a mark
    EXPECT_FALSE(QrPicture(std::string(5000, 'x')));
}

}  // namespace
