/*
 * Fills the score page and the review of mistakes from the results that the game manager holds.
 * The drawing of records and wrong answers is passed on to its stage, so both pages need a running
 * test behind ProxyFace.
 */
#include "courses/math/tests/over_page_manager.h"

#include "account/membership.h"
#include "courses/math/tests/math_game_manager.h"

SC_CLASS(Feedback, Component, title, question, content, btnPrevious, btnNext, ShowFeedbackPage, UpdateTitle, Close)
SC_CLASS(OverPageManager, Component, userName, userScore, content, btnWrong, feedback, audio, ShowOverPage)
SC_ALIAS("MathTest.Feedback", Feedback)
SC_ALIAS("MathTest.OverPageManager", OverPageManager)

void OverPageManager::ShowOverPage() {
    auto& test = *MathGameManager::ProxyFace;
    object->SetActive(true);
    userName->text = Membership::Instance().Nickname();
    userScore->text = std::to_string(test.Score());
    if (btnWrong) btnWrong->SetActive(!test.WrongSteps().empty());
    test.Stage()->ShowRecords(*this);
}

void Feedback::ShowFeedbackPage() {
    object->SetActive(true);
    // A change of 0 keeps the place reached at the last visit.
    UpdateTitle(0);
}

void Feedback::UpdateTitle(int value) {
    auto& test = *MathGameManager::ProxyFace;
    auto wrong = test.WrongSteps();
    if (wrong.empty()) return;
    // Stops at both ends: with 3 mistakes, going on from index 2 gives 3, which is clamped back to
    // 2 and shown as 3/3.
    current = std::clamp(current + value, 0, int(wrong.size()) - 1);
    title->text = "错误" + std::to_string(current + 1) + "/" + std::to_string(wrong.size());
    if (btnPrevious) btnPrevious->SetActive(current > 0);
    if (btnNext) btnNext->SetActive(current + 1 < int(wrong.size()));
    test.Stage()->ShowWrong(*this, wrong[size_t(current)]);
}
