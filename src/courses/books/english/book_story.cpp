/*
 * Registers the step, which replaces the GameManager, runs the download as a task on the new one
 * and opens the scene when the book is ready.
 */
#include "content/module_catalogues.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_books.h"
#include "engine/run/story_step.h"
#include "shell/game_manager.h"

// A step for stories about English picture books:
//
//   book 3 EnglishPictureBookScene      fetches book 3 and opens it in that scene

namespace {

Task<> Fetch(int book, std::shared_ptr<bool> isReady) {
    co_await CacheTimeService::Of(AppType::English).RequestCacheTime();
    (void)co_await EnglishBookResService::getInstance().RequestResList();
    auto preparation = Make<LevelPreparation>(kEnglishBookPreparation);
    // Waits here because the local pointer holds the preparation while it works. If it fails, the
    // flag stays false and the step doesn't get past its wait.
    preparation->Begin(book, [isReady] { *isReady = true; }, [] {});
    while (preparation->IsRunning()) co_await NextFrame();
}

StoryStep step("book", [](std::string_view line) {
    auto words = Split(std::string(line), " ");
    int64_t book = 0;
    if (words.size() != 2 || !ParseNumber(words[0], book)) throw StoryFailure("'book' needs a number and a scene");
    currentAppType = AppType::English;
    GameManager::DestoryInstance();
    // Shared, since the task and its callback may still hold the flag after the step has ended.
    auto isReady = std::make_shared<bool>();
    StartTask(*GameManager::Instance(), Fetch(int(book), isReady));
    StoryStep::PassUntil([&] { return *isReady; }, "the book isn't downloaded");
    BookSceneHelper::LevelId = int(book);
    BookSceneHelper::LoadScene(words[1]);
});

}  // namespace
