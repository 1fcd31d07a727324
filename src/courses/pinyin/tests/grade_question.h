#pragma once
#include "courses/pinyin/tests/grading.h"

namespace PaperTest {

// Shows a question with its cards, on the result and in the review of mistakes alike: as the child has answered it, or as it is right.
// With the number of a part only that one. Gives what the answers are worth.
Grading ShowAnswers(SceneObject* place, const QuestionInformation& question, bool isTrueAnswer, std::optional<int> part = {});

}  // namespace PaperTest
