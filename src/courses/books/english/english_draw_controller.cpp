/*
 * A tap on a lesson passes through `EnterLevel`, which checks what the book needs and hands it to
 * a download queue, and then through `Open`, which plays a sound and changes the scene. The queue
 * is made at the first such tap and kept for later ones. The next scene learns which book to show
 * from the static fields of `BookSceneHelper`.
 */
#include "courses/books/english/english_draw_controller.h"

#include "account/login_step.h"
#include "content/module_catalogues.h"
#include "courses/books/english/book_scene_helper.h"
#include "courses/books/english/english_books.h"
#include "progress/stats/stats_service.h"
#include "shell/audio_helper.h"
#include "shell/loading_ctrl.h"
#include "shell/open_scene.h"

SC_CLASS(EnglishDrawController, Component, audioDub, EnterLevel, OnClickGoWord)

void EnglishDrawController::OnStart() {
    BookSceneHelper::IsStudy = false;
    RunInBackground(Ignore(EnglishBookListService::getInstance().Refresh()));
    RunInBackground(Ignore(EnglishBookResService::getInstance().RequestResList()));
    EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Book);
}

// A second tap while the book is downloading cancels the download.
void EnglishDrawController::EnterLevel(int itemId) {
    // While `Open` waits for its sound, the scene change is already coming, so more taps mustn't
    // begin a second one.
    if (opening.IsRunning()) return;
    if (levelQueue && levelQueue->IsRunning(itemId)) return levelQueue->Stop();
    auto needs = kEnglishBookPreparation.needsOf(itemId);
    if (!needs) return OfferToAskAgain(needs.Error().message, WhileHere([this] { Start(Ignore(kPacksOfEnglishBooks.Fetch(true))); }));
    if (!levelQueue) levelQueue = Make<LevelPreparation>(kEnglishBookPreparation);
    levelQueue->Begin(itemId, WhileHere([this, itemId] { opening = Start(Open(itemId)); }), [] {});
}

Task<> EnglishDrawController::Open(int book) {
    co_await AudioHelper::PlayAndWait(audioDub, "EnglishBook/4");
    if (LoadingCtrl::getInstance().IsLeaving()) co_return;  // the child has tapped something else meanwhile
    // Set before the scene is loaded, since the scenes of a book build the paths of its prefabs
    // from `LevelId`.
    BookSceneHelper::LevelId = book;
    BookSceneHelper::IsNewMainScene = true;
    BookSceneHelper::LoadScene("EnglishPictureBookScene");
    EnglishStatsService::GetInstance().ModuleClick(EnglishStatsService::ModuleType::Book, book, EnglishStatsService::SubModuleType::BookRead);
}

void EnglishDrawController::OnClickGoWord() { OpenScene("MyWordListScene"); }
