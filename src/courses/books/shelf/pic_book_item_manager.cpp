/*
 * Opens the shelf of picture books, from the greeting to the start of a book. OnStart runs two
 * tasks side by side: Greet for the sound, and Open, which waits for the request's downloads and
 * then calls InitData to build the boards. The tabs and boards advance together along
 * total_length. OpenBook saves the child's place in Preferences before it leaves, and
 * ReturnToPlace restores it once the boards stand again.
 */
#include "courses/books/shelf/pic_book_item_manager.h"

#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/scene/template.h"
#include "shell/package_scene_helper.h"

SC_CLASS(PicBookItemManager, Component, tabs, scroll, player, bg, onclickItem, canvas, text, slider, loading, cantTouchWhenAnimation, OnClick)
SC_STATIC(PicBookStaticCache, PicBook_HelloWorld)

void PicBookItemManager::OnStart() {
    Start(Greet());
    Start(Open());
}

void PicBookItemManager::OnClick() { PackageSceneHelper::LoadMainScene(); }

Task<> PicBookItemManager::Greet() {
    // A set flag skips the greeting once and is cleared by the exchange. The wait below lasts as
    // long as the clip in either case.
    if (!std::exchange(PicBookStaticCache::PicBook_HelloWorld, false)) player->Play();
    co_await Seconds(LengthOf(player->clip));
    if (!bg) co_return;
    player->loop = true;
    player->Play(bg);
}

// ---------- Until it stands

Task<> PicBookItemManager::Open() {
    text->text = "正在确认资源完整性";
    request = Make<PicBookRequest>();
    request->GetServerData(*this);
    if (co_await WaitForPictures()) {
        text->text = "正在加载资源中,请稍等";
        slider->fillAmount = 0;
        co_await Seconds(0.02);
        slider->fillAmount = 1;
        co_await Seconds(0.5);
    } else {
        co_await Seconds(0.2);
        text->text = "当前网络处于离线或者不顺畅中";
        slider->fillAmount = 1;
        co_await Seconds(0.8);
        text->text = "正在加载资源中,请稍等";
        co_await Seconds(0.2);
        // Without a list there is nothing to build boards from, so this waits until the request is
        // over, however long that takes.
        if (!PicBookRequest::HasList()) {
            text->text = "当前无可用本地资源，请检查网络是否离线";
            // Progress is shown only once the count is above 0, since ShowDownloads divides by it.
            for (; !request->isOver; co_await NextFrame())
                if (request->MaxTaskCount > 0) ShowDownloads();  // the network has come back
        }
    }
    co_await InitData();
}

// False if the servers can't be reached or take too long. Waits less when this device already has a shelf: missing
// pictures are then downloaded another time.
Task<bool> PicBookItemManager::WaitForPictures() {
    // Read once at the start, so a list that arrives during the wait doesn't shorten the patience
    // from 20 seconds to 5.
    const bool hasShelf = PicBookRequest::HasList();
    const double patience = hasShelf ? 5 : 20;
    double lastNews = Time::Now();
    auto stalls = [&] { return Time::Now() - lastNews > patience; };
    // A negative MaxTaskCount means that the number of downloads isn't known yet. This is the only
    // phase that can return false.
    while (request->MaxTaskCount < 0) {
        if (Network::Reachability() == Reach::None || stalls()) co_return false;
        co_await NextFrame();
    }
    // Without a shelf this goes on until the request is over. With one it also ends after 5
    // seconds in which taskCount hasn't changed, and still returns true.
    for (int shown = 0; !request->isOver && !(hasShelf && stalls()); co_await NextFrame()) {
        if (shown != request->taskCount) lastNews = Time::Now();
        shown = request->taskCount;
        ShowDownloads();
    }
    co_return true;
}

void PicBookItemManager::ShowDownloads() {
    text->text = "下载资源中: " + std::to_string(request->taskCount) + "/" + std::to_string(request->MaxTaskCount);
    // 3 of 12 downloads fill a quarter of the bar.
    slider->fillAmount = float(request->taskCount) / float(request->MaxTaskCount);
}

// ---------- Boards

Task<> PicBookItemManager::InitData() {
    auto heads = co_await PicBookRequest::GetCategoryImgSprites();
    canvas->SetActive(false);
    loading->SetActive(true);
    std::vector<TaskHandle> readings;
    auto elites = PicBookRequest::GetElites();
    // The best books go first, as category 0, with neither title nor head picture; if there are
    // none, the board is left out.
    if (!elites.huiben_id.empty()) readings.push_back(AddBoard({0, elites.huiben_id, elites.name, PicBookRequest::ReadSprites(elites.image)}, "", nullptr));
    auto names = PicBookRequest::GetCategoryName();
    auto ids = PicBookRequest::GetCategoryId();
    // ids, names and heads are matched by index. A category beyond the end of the shorter of ids
    // and heads gets no board.
    for (size_t i = 0; i < std::min(ids.size(), heads.size()); ++i)
        readings.push_back(AddBoard({ids[i], PicBookRequest::GetHuibenId(ids[i]), PicBookRequest::GetListItemName(ids[i]), PicBookRequest::GetListItemSprites(ids[i])},
                                    names[i], heads[i]));
    // Needs every tab and the full width of the content, so it comes after the last AddBoard, but
    // it doesn't wait for covers.
    ReturnToPlace();
    for (auto& reading : readings) co_await Finished(reading);
    loading->SetActive(false);
}

// Adds a board at once. Its covers follow when their files are loaded.
TaskHandle PicBookItemManager::AddBoard(Books books, const std::string& title, const Shared<Sprite>& head) {
    constexpr float kSpare = 2, kEnd = 105;  // room for each board beside its width, and after the last one
    auto* content = scroll->content.Get();
    auto* board = Spawn("books/Board", content)->Need<PicBookItemListManager>();
    board->object->name = "bookItem" + std::to_string(tabs->Count() + 1);
    board->object->SetAnchoredPosition({total_length, board->object->AnchoredPosition().y});
    // Cards of the best books get no tap sound, so their playEffect is null.
    board->Show(books.category, books.ids, books.titles, books.category ? onclickItem : nullptr);
    board->SetHeadImg(head);
    // The tab is given the left edge of its board, so it is added before total_length grows.
    tabs->Add(title, head, total_length);
    total_length += board->Width();
    // If the first board starts at 0 and is 879 wide, the content becomes 879 + 2 * 1 + 105 = 986
    // wide.
    content->SetSizeOffset({total_length + kSpare * float(tabs->Count()) + kEnd, content->SizeOffset().y});
    return board->Start(board->ShowCovers(std::move(books.covers)));
}

// ---------- Where it was left

void PicBookItemManager::OpenBook(const PicBookItemElement& book) {
    constexpr float kPause = 0.5f;
    // PicBookImgLoad::Load reads this number to find the book's folder, so it has to be stored
    // before the scene changes.
    Preferences::SetInt(PicBookKeys::kBook, book.id);
    // The board's place among its siblings serves as the tab's index, which holds as long as the
    // content has no children but the boards, in the order of the tabs.
    Preferences::SetInt(PicBookKeys::kTab, book.object->GetInParents<PicBookItemListManager>()->object->SiblingIndex());
    Preferences::SetFloat(PicBookKeys::kTabs, tabs->strip->content->AnchoredPosition().x);
    Preferences::SetFloat(PicBookKeys::kBoards, scroll->content->AnchoredPosition().x);
    if (book.playEffect) PlayOnce(book.playEffect);
    cantTouchWhenAnimation->SetActive(true);
    After(kPause, [] { PackageSceneHelper::LoadScene("BookPlayScene"); });
}

void PicBookItemManager::ReturnToPlace() {
    int tab = Preferences::GetInt(PicBookKeys::kTab, -1);
    // -1 stands for no saved place. A tab past the end can be left over from a shelf that had more
    // boards.
    if (tab < 0 || tab >= tabs->Count()) return;
    // OnClick2 counts from 1, the saved index from 0. The exact offsets are set after it, so they
    // have the last word on where both strips stand.
    tabs->OnClick2(tab + 1);
    for (auto [strip, key] : {std::pair(tabs->strip, PicBookKeys::kTabs), {scroll, PicBookKeys::kBoards}})
        strip->content->SetAnchoredPosition({Preferences::GetFloat(key), strip->content->AnchoredPosition().y});
}
