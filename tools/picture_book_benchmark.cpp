#include "benchmarked_app.h"
#include "courses/books/shelf/pic_book_play_manager.h"
#include "engine/run/story_step.h"

// How long a child waits for the bookshelf and for a book, and what a frame costs while a page turns. The screens' own
// pauses pass on the given clock and don't count.

namespace {

template <class F> double MillisecondsUntil(const char* scene, F isThere) {
    auto start = Clock::now();
    LoadScene(scene);
    do ShowStep();
    while (!isThere());
    return Milliseconds(start);
}

bool ShelfStands() {
    auto* loading = Find("Canvas/Loading", true);
    return Find("bookItem5") && loading && !loading->IsActive();
}
bool BookShows() {
    auto* book = FindComponent<PicBookImgLoad>();
    return book && book->movie_1->sprite;
}

}  // namespace

int main() {
    BenchmarkedApp app("/tmp/picture_book_benchmark");
    for (auto* step : {"open BookList", "wait bookItem5", "pass 1 s", "tap bookItem1/Books/item1", "wait scene BookPlayScene", "pass 1 s"}) PlayStoryStep(step);
    std::printf("bookshelf, from request to its covers     %6.0f ms\n", MillisecondsUntil("BookList", ShelfStands));
    PicBookDataMemoryCache::Disposed();
    std::printf("picture book, from request to its title   %6.0f ms\n", MillisecondsUntil("BookPlayScene", BookShows));
    PlayStoryStep("pass 1 s");
    FindComponent<PicBookPlayManager>()->OnClickRight();
    double most = 0, sum = 0;
    constexpr int kFrames = 12;
    for (int i = 0; i < kFrames; ++i) {
        double now = MillisecondsOfFrame();
        most = std::max(most, now);
        sum += now;
    }
    std::printf("a frame while a page turns                %6.2f ms, %.2f at most\n", sum / kFrames, most);
}
