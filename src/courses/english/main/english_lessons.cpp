#include "courses/english/main/english_lessons.h"

EnglishTurn NextEnglishTurn() {
    constexpr int kWhatIsLeft[] = {2, 3, 1};  // after the lesson itself: test, game, book
    auto& progress = EnglishStudyProgressService::getInstance();
    int studying = progress.StudyingLevel();
    int played = progress.CompleteGame(studying) ? studying : studying - 1;  // the last lesson may be done, too
    if (auto lesson = progress.GetProgress(played))
        for (int part : kWhatIsLeft)
            if ((*lesson).*kEnglishParts[part] != 1) return {played, part};
    return {studying, 0};
}
