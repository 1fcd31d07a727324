#include <gtest/gtest.h>

#include <set>

#include "engine/io/files.h"
#include "engine/net/system_reach.h"
#include "engine/prelude.h"
#include "engine/system/device.h"
#include "engine/system/qr.h"
#include "engine/system/random.h"

namespace {

TEST(Browser, OpensWebAddressesOnly) {
    std::string opened;
    SetBrowser([&](const std::string& url) { opened += url + "\n"; });
    // Only the last one passes: the scheme may be in capitals, but other schemes, a space and a
    // leading dash are refused. What passes arrives unchanged, $(id) included.
    for (auto* url : {"file:///etc/passwd", "javascript:alert(1)", "https://a.example/ --new-window", "-h", "",
                      "HTTPS://a.example/?q=$(id)"})
        OpenInBrowser(url);
    EXPECT_EQ(opened, "HTTPS://a.example/?q=$(id)\n");
    // The function set above holds a reference to opened and must be gone before that variable is.
    SetBrowser({});
}

TEST(Connection, IsReadFromTheRoutes) {
    const std::string head = "Iface\tDestination\tGateway\tFlags\tRefCnt\tUse\tMetric\tMask\n", zeros(32, '0');
    // A destination of zeros marks the default route. When both are present the lower metric wins,
    // 600 against 700, so the answer is Local.
    const std::string modem = "wwan0\t00000000\t0100A8C0\t0003\t0\t0\t700\t00000000\n", home = "wlan0\t00000000\t0100A8C0\t0003\t0\t0\t600\t00000000\n";
    struct {
        const char* what;
        std::string routes, newRoutes;
        Reach reach;
    } cases[] = {
        {"nothing", head, zeros + " 00 " + zeros + " 00 " + zeros + " ffffffff 00000001 00000000 00200200       lo\n", Reach::None},
        {"a modem", head + modem, "", Reach::Mobile},
        {"the better way counts", head + modem + home, "", Reach::Local},
        {"the house alone", head + "eth0\t0000A8C0\t00000000\t0001\t0\t0\t0\t00FFFFFF\n", "", Reach::Local},
        {"new addresses only", head, zeros + " 00 " + zeros + " 00 fe80 00000400 00000001 00000000 00000003    wwan0\n", Reach::Mobile},
    };
    auto root = testing::TempDir() + "routes";
    ASSERT_TRUE(MakeFolders(root + "/proc/net") && MakeFolders(root + "/sys/class/net/wwan0"));
    // DEVTYPE=wwan is what makes wwan0 a modem. The other interfaces have no such entry under this
    // root.
    ASSERT_TRUE(WriteFile(root + "/sys/class/net/wwan0/uevent", "DEVTYPE=wwan\nINTERFACE=wwan0\n"));
    for (auto& c : cases) {
        // Both tables are written anew for each case, even when empty, so that no route is left
        // over from the case before.
        ASSERT_TRUE(WriteFile(root + "/proc/net/route", c.routes) && WriteFile(root + "/proc/net/ipv6_route", c.newRoutes));
        EXPECT_EQ(SystemReach(root), c.reach) << c.what;
    }
    (void)DeleteTree(root);
}

TEST(RandomNumbers, ExcludeTheUpperBoundAndRepeatWithTheirSeed) {
    auto draw = [] {
        Random::SetSeed(7);
        std::vector<int> numbers;
        for (int i = 0; i < 300; ++i) numbers.push_back(Random::Int(-1, 3));
        return numbers;
    };
    auto numbers = draw();
    // -1 to 3 without the 3 leaves four values. In 300 draws each of them turns up practically for
    // certain, and the fixed seed makes the outcome the same on each run.
    EXPECT_EQ(std::set<int>(numbers.begin(), numbers.end()), (std::set<int>{-1, 0, 1, 2}));
    EXPECT_EQ(draw(), numbers);
    // An empty range gives its lower bound.
    EXPECT_EQ(Random::Int(5, 5), 5);
}

TEST(Qr, FillsItsPictureWithinAMargin) {
    auto picture = QrPicture("https://example.com/share?id=1");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->Width(), 256);
    // Walks inwards along the diagonal from the upper left, y counting from the bottom, until a
    // pixel isn't white. That distance is the margin, which has to be 17 to 47 of 256 pixels.
    int left = 0;
    while (picture->Pixel(left, 255 - left) == kWhite) ++left;  // the corner mark, upper left
    EXPECT_GT(left, 16);
    EXPECT_LT(left, 48);
    EXPECT_EQ(picture->Pixel(255 - left, left), kWhite);  // the one corner without a mark
    // More than a QR code can hold, which is 2953 bytes at most.
    EXPECT_FALSE(QrPicture(std::string(5000, 'x')));
}

}  // namespace
