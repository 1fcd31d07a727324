/*
 * Reads picture books from the device and looks after the shelf they stand on. `Book` builds a
 * small book in memory, helpers damage or pack it, `PutOnDevice` stores it as the chosen book, and
 * `Play` runs short scripts of taps and waits through the scenes. The shelf tests make the played
 * server fail, return garbage or answer late, and then check that the books already known remain.
 * Preferences and stored files carry over from one opening to the next, and several tests rely on
 * that.
 */
#include "../../engine/double_tap.h"
#include "../with_packs.h"
#include "content/module_catalogues.h"
#include "courses/books/shelf/pic_book_item_manager.h"
#include "courses/books/shelf/pic_book_play_manager.h"
#include "engine/io/zip.h"

namespace {

class PicBooks : public WithPacks {
protected:
    void TearDown() override {
        // The cache is static, so a book left in it would be found by the next test.
        PicBookDataMemoryCache::Disposed();
        WithPacks::TearDown();
    }

    static constexpr int kPages = 3;

    // Three pages with voices of 0.1, 0.2 and 0.3 seconds.
    static std::vector<ZippedFile> Book() {
        std::vector<ZippedFile> files;
        for (int page = 1; page <= kPages; ++page) {
            // The numbers are written with and without a leading zero, so pages must be ordered by
            // value and not by the spelling of the name. The first entry is page 1, which `Closed`
            // and the test of heights rely on.
            files.push_back({"page_" + std::string(page == 2 ? "0" : "") + std::to_string(page) + ".png", Make<Texture>(16, 9)->EncodePng()});
            files.push_back({page == 1 ? "title.mp3" : "v" + std::to_string(page - 1) + ".mp3", Make<AudioClip>(800 * page, 1, 8000)->EncodeWav()});
        }
        return files;
    }
    // Makes this the chosen book and removes what an earlier case left, so the folder holds these
    // files and no others. Returns the folder with its separator.
    static std::string PutOnDevice(const std::vector<ZippedFile>& files, const std::string& inFolder = "Mobile/") {
        constexpr int kNumber = 99;
        Preferences::SetInt(PicBookKeys::kBook, kNumber);
        auto item = BookResService::getInstance().GetItemPath(kNumber);
        (void)DeleteTree(item);
        (void)MakeFolders(item + inFolder);
        for (auto& file : files) (void)WriteFile(item + inFolder + file.name, file.content);
        return item + inFolder;
    }
    static std::vector<int> VoicesInTenths() {
        std::vector<int> tenths;
        // Rounded, since the lengths are fractions: 800 samples at 8000 a second are 0.1 s and
        // give 1. A page without a usable voice gives 0.
        for (auto& clip : FindComponent<PicBookImgLoad>()->pages.clips) tenths.push_back(int(std::lround(LengthOf(clip.Get()) * 10)));
        return tenths;
    }
};

// Takes a copy, so the caller's book stays whole. A name that isn't there changes nothing.
std::vector<ZippedFile> Without(std::vector<ZippedFile> files, const std::string& name) {
    std::erase_if(files, [&](auto& file) { return file.name == name; });
    return files;
}
std::vector<ZippedFile> Broken(std::vector<ZippedFile> files, const std::string& name) {
    for (auto& file : files)
        if (file.name == name) file.content = "nonsense";
    return files;
}
std::vector<ZippedFile> Closed(std::vector<ZippedFile> files, const char* name, const std::string& password) {
    // The name leads out of the book's folder. An archive with this entry must still give three
    // pages.
    files.push_back({"../page_4.png", files[0].content});  // no page of any book
    return {{name, *MakeZip(files, password)}};
}

// A child gets to the end of every book and back to the shelf, whatever the book lacks. The remaining pages keep their own voices.
TEST_F(PicBooks, AreReadToTheirEndWithWhateverTheyHave) {
    auto password = Deployment("books.password");
    struct {
        const char* what;
        std::vector<ZippedFile> files;
        // One number for each page that can be shown. A page that drops out takes its voice along:
        // without page 2 the voices are 1 and 3, not 1 and 2.
        std::vector<int> voices;
        const char* folder = "Mobile/";
    } cases[] = {
        {"whole", Book(), {1, 2, 3}},
        {"no title voice", Without(Book(), "title.mp3"), {0, 2, 3}},
        {"a broken voice", Broken(Book(), "v1.mp3"), {1, 0, 3}},
        {"a page is missing", Without(Book(), "page_02.png"), {1, 3}},
        {"a page is broken", Broken(Book(), "page_1.png"), {2, 3}},
        {"an archive", Closed(Book(), "res.dat", password), {1, 2, 3}},
        {"a broken film", [] { auto book = Book(); book.push_back({"video.mp4", "nonsense"}); return book; }(), {1, 2, 3}},
        {"for a window of another shape", Book(), {1, 2, 3}, "Pad/"},
    };
    for (auto& book : cases) {
        SCOPED_TRACE(book.what);
        PutOnDevice(book.files, book.folder);
        Play("open BookPlayScene\npass 0.7 s");
        EXPECT_EQ(VoicesInTenths(), book.voices);
        Play("tap btnAuto");
        // One tap more than it takes to reach the last page, because reading starts on the first.
        // The extra one leads to the end, where the way back to the shelf appears.
        for (size_t page = 0; page < book.voices.size(); ++page) Play("tap right\npass 1 s");
        Play("wait btnShelf\npass 1 s\ntap btnShelf\nwait scene BookList");
    }
}

TEST_F(PicBooks, AreAsHighAsTheScreenWhateverTheirSize) {
    // One picture far lower and one far higher than wide is usual; both must be scaled to the same
    // 7.2 units.
    for (int height : {90, 1440}) {
        auto files = Book();
        files[0].content = Make<Texture>(160, height)->EncodePng();
        PutOnDevice(files);
        Play("open BookPlayScene\npass 0.1 s");
        EXPECT_NEAR(FindComponent<PicBookImgLoad>()->movie_1->WorldBounds().height, 7.2f, 0.01f);
    }
}

TEST_F(PicBooks, TellOnceWhenNothingCanBeRead) {
    // Nothing at all, an archive with another password, and a file that is no archive. The three
    // end in the same message.
    for (auto& files : {std::vector<ZippedFile>{}, Closed(Book(), "0", "other"), std::vector<ZippedFile>{{"0", "nonsense"}}}) {
        PutOnDevice(files);
        // The 3 s after the return give a second message time to appear.
        Play("open BookPlayScene\nwait text 这本书打不开\ntap btnCancel\nwait scene BookList\npass 3 s");
        EXPECT_FALSE(Shows("这本书打不开，请重新下载。"));
    }
}

TEST_F(PicBooks, TurnOneWayAtATimeAndByThemselves) {
    PutOnDevice(Book());
    Play("open BookPlayScene\npass 0.1 s");
    auto& book = *FindComponent<PicBookPlayManager>();
    book.OnClickRight();
    EXPECT_EQ(book.index, 1) << "the title isn't read yet";
    PlayFor(0.7);
    book.OnClickRight();
    // The page turned by the first tap is still moving, so this one must not take the book to 3.
    book.OnClickRight();
    EXPECT_EQ(book.index, 2) << "a page on its way";
    PlayFor(0.4);
    book.OnClickRight();
    EXPECT_EQ(book.index, 2) << "too soon after the last tap";
    // Going back is accepted at the very moment when going on is still refused. The second call
    // must not lead below the first page.
    book.OnClickLeft();
    book.OnClickLeft();
    EXPECT_EQ(book.index, 1);
    // Page 1 has 0.1 s of voice and rests for 1.5 s, so it turns after 1.6 s: not yet at 1.5, but
    // by 1.7.
    PlayFor(1.5);
    EXPECT_EQ(book.index, 1);
    PlayFor(0.2);  // 0.1 s of voice, and then 1.5 s
    EXPECT_EQ(book.index, 2);
    // Switches off turning by itself. The 5 s are longer than the voice and the rest of page 2
    // together.
    book.OnClickAutoPage();
    PlayFor(5);
    EXPECT_EQ(book.index, 2);
    Play("open BookPlayScene\npass 5 s");
    EXPECT_EQ(FindComponent<PicBookPlayManager>()->index, 1) << "the switch is remembered";
}

TEST_F(PicBooks, ReadTheLastPageAfterADoubleTapToo) {
    PutOnDevice(Book());
    // Page 1 has been read by then, and with the switch off it is the taps alone that turn pages.
    Play("open BookPlayScene\npass 0.7 s\ntap btnAuto");
    auto& book = *FindComponent<PicBookPlayManager>();
    for (int page = 2; page <= kPages; ++page) {
        PlayFor(1);
        TapTwice(*Find("right"));
        EXPECT_EQ(book.index, page);
    }
    // Reaching the last page must not end the book: the second tap of the pair would otherwise
    // skip it. The next double tap does end it.
    EXPECT_FALSE(book.egg->object->IsActive());
    PlayFor(1);
    TapTwice(*Find("right"));
    EXPECT_TRUE(book.egg->object->IsActive());
}

// ---------- The shelf

TEST_F(PicBooks, StandOnTheOldShelfUntilTheNewOneIsWhole) {
    // The first opening succeeds and stores the list that the failures below must leave alone.
    Play("open BookList\nwait bookItem5");
    auto titles = PicBookRequest::GetListItemName(3);
    ASSERT_EQ(titles.size(), 3u);
    EXPECT_EQ(PicBookRequest::GetListItemImgAddress(3)[0], "cover_7");
    // The three faults hit different steps: no categories at all, a list that can't be read, and
    // one that breaks off in the middle.
    for (auto [path, fault] : {std::pair("v1/huiben/category", "error"), {"v1/huiben/list", "garbage"}, {"v1/huiben/list", "cut 100"}}) {
        Standin::Misbehave(path, fault);
        Play("open BookList\nwait bookItem5\nexpect text " + titles[0]);
        EXPECT_EQ(PicBookRequest::GetListItemName(3), titles);
        Standin::BehaveWell();
    }
}

TEST_F(PicBooks, SayThatThereAreNoneUntilTheyArrive) {
    Standin::Misbehave("v1/huiben/category", "error");
    Play("open BookList\nwait text 当前无可用本地资源，请检查网络是否离线");
    Standin::BehaveWell();
    // The scene isn't opened again, so the shelf has to keep asking by itself.
    Play("wait bookItem5");
}

TEST_F(PicBooks, HaveOneFileForEachCover) {
    auto covers = PicBookRequest::Folder() + "Category/3/";
    // A cover stored under another name for the same picture. It must go when the new one arrives,
    // or the folder would keep both.
    ASSERT_TRUE(MakeFolders(covers) && WriteFile(covers + "cover_7.png", "old"));
    Play("open BookList\nwait bookItem5");
    EXPECT_TRUE(FileExists(covers + "cover_7"));
    EXPECT_FALSE(FileExists(covers + "cover_7.png"));
}

TEST_F(PicBooks, AreThereWithoutTheirCovers) {
    // One picture fails outright, the other arrives but can't be decoded. Loading has to finish in
    // both cases, with the titles in place.
    Standin::Misbehave("packs/books/pictures/header_1.png", "error");
    Standin::Misbehave("packs/books/pictures/cover_1.png", "garbage");
    Play("open BookList\nwait bookItem5\npass 1 s\nexpect gone Loading\nexpect text 小象的鼻子");
    EXPECT_EQ(FindComponent<PicBookTagListManager>()->Count(), 5);
}

TEST_F(PicBooks, HaveTheirCoversWhenTheNetworkComesBack) {
    Play("offline\nopen BookList\nwait text 当前无可用本地资源\nonline\nwait text 下载资源中\nwait bookItem5");
    EXPECT_NE(Find("bookItem5")->Need<Image>("Head/Picture")->sprite, Load<Sprite>("books/head"));
}

TEST_F(PicBooks, DontWaitLongForACoverOnAShelfThatIsKnown) {
    Standin::Misbehave("packs/books/pictures/cover_1.png", "error");
    // This opening makes the shelf known, though one cover is missing. On the next one the same
    // cover hangs, and the books must be there within 8 s all the same.
    Play("open BookList\nwait bookItem5\npass 1 s");
    Standin::Misbehave("packs/books/pictures/cover_1.png", "delay 600");
    Play("open BookList\npass 8 s\nexpect bookItem5");
}

TEST_F(PicBooks, ForgetATabThatIsGone) {
    // One number beyond the last tab and one below the first. The stored scroll position has to be
    // dropped together with the tab, or the first shelf would open far off its start.
    for (int tab : {7, -3}) {
        Preferences::SetInt(PicBookKeys::kTab, tab);
        Preferences::SetFloat(PicBookKeys::kBoards, -9000);
        Play("open BookList\nwait bookItem5\npass 1 s");
        EXPECT_EQ(FindComponent<PicBookTagListManager>()->lastId, 1);
        EXPECT_EQ(FindComponent<PicBookItemManager>()->scroll->content->AnchoredPosition().x, 0);
    }
}

}  // namespace
