/*
 * Checks how pictures are fetched, cached on disk and put on images, meshes and sprites. A small
 * HTTP server answers every path with the PNG in answer and counts the requests, so a test can
 * tell a cached picture from a fetched one. Changing answer between calls gives later pictures
 * another width or makes them unreadable. The last two tests draw from memory and don't need the
 * server's replies.
 */
#include "content/async_image.h"
#include "content/load_texture.h"
#include "content/tools_cache.h"
#include "fresh_device.h"
#include "pack_server.h"

namespace {

struct Pictures : FreshDevice {
    httplib::Server server;
    // The server must be declared above, since members are initialised in that order. The port is
    // bound here, but nobody listens before SetUp.
    int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread;
    std::atomic<int> requests{0};
    std::string answer = Make<Texture>(3, 2)->EncodePng();

    void SetUp() override {
        FreshDevice::SetUp();
        server.Get("/.*", [this](const httplib::Request& request, httplib::Response& response) {
            ++requests;
            response.set_content(answer, "image/png");
            // The content is set before the sleep, so the slow reply carries the picture of the
            // time when it was asked for, even if answer changes meanwhile.
            if (request.path == "/slow.png") SleepOnGivenClock(0.1);
        });
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    void TearDown() override {
        server.stop();
        thread.join();
        FreshDevice::TearDown();
    }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(port) + "/face.png"; }
    // The width of the picture, or 0 when none came.
    int WidthOf(const std::string& url) {
        // Stays -1 when the callback doesn't come within 0.2 seconds, which sets a missing answer
        // apart from the 0 for no picture.
        int width = -1;
        auto* images = AsyncImageBehaviour::Instance();
        images->Start(images->SetImageBlock(
            url, [&](Shared<Sprite> sprite) { width = sprite ? int(sprite->PixelSize().x) : 0; }));
        PlayFor(0.2);
        return width;
    }
};

TEST_F(Pictures, AreFetchedOnceAndAnewWhenTheirFileIsBroken) {
    // Pins the name made from an address: another number would leave pictures already on a device
    // unfound.
    EXPECT_EQ(AsyncImageBehaviour::GetFileName("abc"), "1099313834.png");
    EXPECT_EQ(WidthOf(Url()), 3);
    EXPECT_EQ(WidthOf(Url()), 3);
    EXPECT_EQ(requests, 1);
    auto file = folder + "/ImageCache/" + AsyncImageBehaviour::GetFileName(Url());
    // The file exists but is no PNG, so it has to be fetched again, which makes the second
    // request.
    ASSERT_TRUE(WriteFile(file, "half a pict"));
    EXPECT_EQ(WidthOf(Url()), 3);
    EXPECT_EQ(requests, 2);
    EXPECT_EQ(WidthOf("http://127.0.0.1:1/"), 0);
    EXPECT_EQ(WidthOf(""), 0);
}

TEST_F(Pictures, TheLatestCallForAnImageCounts) {
    auto* image = NewObject("Cell")->Add<Image>();
    auto* images = AsyncImageBehaviour::Instance();
    // The slow reply takes 0.1 seconds and arrives after the newer one. Both requests are counted,
    // yet the image must end up with the picture that is 5 wide and not with the 3 of the first
    // call.
    images->SetImage(Replace(Url(), "face", "slow"), image);
    World::StepBeforeDrawing(0);
    answer = Make<Texture>(5, 5)->EncodePng();
    images->SetImage(Url(), image);
    PlayFor(0.3);
    EXPECT_EQ(requests, 2);
    ASSERT_TRUE(image->sprite);
    EXPECT_EQ(image->sprite->PixelSize().x, 5);
}

TEST_F(Pictures, AreKeptUnderTheNameThatTheCallerChose) {
    std::string told;
    auto ask = [&](const std::string& id) {
        // The type of the callback's parameter, Texture or Sprite, selects what is delivered.
        ToolsCache::LoadFileUtile::DownLoad(Url() + "?size=2", id,
                                            [&told, id](Shared<Texture> t) { told += t ? id : "-"; });
    };
    ask("Tom");
    ask("Ann");
    ask("../Tom");
    PlayFor(0.2);
    std::sort(told.begin(), told.end());
    // These are the sorted letters of Tom and Ann and one dash, for the name that would lead out
    // of the folder.
    EXPECT_EQ(told, "-ATmnno");
    EXPECT_TRUE(ToolsCache::LoadFileUtile::isDownLoadCheck("png", "Tom"));
    ToolsCache::LoadFileUtile::DownLoad(Url(), "Tom", [&told](Shared<Sprite> s) { told = s ? "sprite" : "-"; });
    PlayFor(0.2);
    EXPECT_EQ(told, "sprite");
    // From here the server sends no picture. Tom still comes because he is stored; Sue fails, and
    // the bad reply must not be kept under her name.
    answer = "an error page";
    told.clear();
    ask("Tom");
    ask("Sue");
    PlayFor(0.2);
    EXPECT_EQ(told, "Tom-");
    EXPECT_FALSE(ToolsCache::LoadFileUtile::isDownLoad(Url(), "Sue"));
}

TEST_F(Pictures, FitTheMeshThatShowsThem) {
    struct Case {
        Vec3 first, second;
        Rect area;
    };
    // In the first case the corner (-2, 1.5) is mirrored around the origin, giving 4 by 3. An x of
    // 0.02 counts as the middle: the second vertex then sets the size, and the mesh reaches from x
    // = 0 to its side, 3 wide and twice 2 high.
    for (auto& [first, second, area] : {Case{{-2, 1.5f, 0}, {}, {-2, -1.5f, 4, 3}},
                                        {{0.02f, 1, 0}, {-3, -2, 0}, {-3, -2, 3, 4}},
                                        {{0.02f, 1, 0}, {3, -2, 0}, {0, -2, 3, 4}}}) {
        auto* object = NewObject("Card");
        object->Add<MeshView>()->OwnMesh().vertices = {first, second};
        LoadTexture::BindMeshRenderer(*object, Make<Texture>(1, 1));
        auto bounds = object->Get<MeshView>()->mesh->Bounds();
        EXPECT_EQ(std::vector({bounds.x, bounds.y, bounds.width, bounds.height}),
                  std::vector({area.x, area.y, area.width, area.height}));
    }
    auto* half = NewObject("Half");
    half->Add<MeshView>()->OwnMesh().vertices = {{-1.5f, 2, 0}};
    std::vector<Vec2> corners{{0, 0}, {0, 1}, {0.5f, 1}, {0.5f, 0}};
    // Goes through the type's registered name, so the arguments alone select the variant: an
    // object with PNG bytes and corners, or a MeshView with a texture.
    auto call = [](auto... values) { FindType("Texture2DDrawUtil")->Call(nullptr, "BindMeshRenderer", ValuesOf(values...)); };
    call(half, Make<Texture>(2, 2)->EncodePng(), corners);
    EXPECT_EQ(half->Get<MeshView>()->mesh->uv, corners);
    auto other = Make<Texture>(1, 1);
    call(half->Get<MeshView>(), other);
    EXPECT_EQ(half->Get<MeshView>()->Texture().Get(), other.Get());
    auto atlas = LoadTexture::PackAtlas({Make<Texture>(10, 5), Make<Texture>(20, 8)}, 2, "atlas.png");
    // The width is 10 + 20 plus twice the padding of 2; the height is that of the taller picture,
    // without padding.
    EXPECT_EQ(Vec2(float(atlas->Width()), float(atlas->Height())), Vec2(34, 8));
    EXPECT_TRUE(FileExists(folder + "/atlas.png"));
}

TEST_F(Pictures, PartOfAPictureKeepsItsPlace) {
    Texture picture(4, 4);
    picture.Fill(kWhite);
    Sprite sprite(Make<Texture>(1, 1));
    LoadTexture::BindTexture(sprite, 1, 3, 4, picture.EncodePng(), 2);
    std::string shown;
    for (int y = 0; y < sprite.texture->Height(); ++y)
        for (int x = 0; x < sprite.texture->Width(); ++x) shown += sprite.texture->Pixel(x, y).a > 0 ? '#' : '.';
    // Rows are joined from y = 0 without a break. Read three to a row, the first two rows and the
    // first column stay clear, and four pixels of the white picture show.
    EXPECT_EQ(shown, "......"
                     ".##.##");
}

}  // namespace
