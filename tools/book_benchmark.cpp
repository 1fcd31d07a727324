#include "benchmarked_app.h"
#include "content/module_catalogues.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_book_pro.h"
#include "courses/books/english/english_books.h"
#include "shell/game_manager.h"

// How long a child waits for the shelf of English picture books and for a book, and what a frame costs while a page follows
// the finger that turns it.

namespace {

Task<> Fetch(int book, bool& isReady) {
    (void)co_await EnglishBookListService::getInstance().Refresh();
    (void)co_await EnglishBookResService::getInstance().RequestResList();
    auto preparation = Make<LevelPreparation>(kEnglishBookPreparation);
    preparation->Begin(book, [&] { isReady = true; }, [] {});
    while (preparation->IsRunning()) co_await NextFrame();
}

// Counts from when the transition, which has pauses of its own, covers everything.
double MillisecondsToRead(const char* scene) {
    BookSceneHelper::LoadScene(scene);
    while (ActiveSceneName() != "TransitionScene") ShowStep();
    auto start = Clock::now();
    while (ActiveSceneName() != scene) ShowStep();
    ShowStep();
    return Milliseconds(start);
}

double MillisecondsWhileTurning() {
    Ref book = FindComponent<EnglishBookPro>();
    book->DragRightPageToPoint(book->EndBottomRight());
    std::vector<double> frames;
    for (float part = 0; part < 1; part += 0.01f) {
        auto start = Clock::now();
        book->TweenUpdate(Lerp(book->EndBottomRight(), Vec2(-200, 100), part));
        double turning = Milliseconds(start);
        frames.push_back(turning + MillisecondsOfFrame());
    }
    std::ranges::sort(frames);
    return frames[frames.size() * 9 / 10];  // the slowest tenth is left out: other programs use this machine, too
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/book_benchmark");
    currentAppType = AppType::English;
    MillisecondsToOpen("ComingSoonScene");
    bool isReady = false;
    StartTask(*GameManager::Instance(), Fetch(1, isReady));
    while (!isReady) ShowStep();
    BookSceneHelper::LevelId = 1;
    std::printf("English books, from request to picture    %6.0f ms\n", MillisecondsToOpen("EnglishBookListScene"));
    std::printf("a book to be heard                        %6.0f ms\n", MillisecondsToRead("EnglishPictureBookScene"));
    for (int i = 0; i < 60; ++i) ShowStep();
    std::printf("a frame while a page follows the finger   %6.2f ms\n", MillisecondsWhileTurning());
    std::printf("a book to be read aloud                   %6.0f ms\n", MillisecondsToRead("EnglishToReadScene"));
}
