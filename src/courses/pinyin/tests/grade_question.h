#pragma once
#include "courses/pinyin/tests/grading.h"

namespace PaperTest {

// Shows a question with its cards, for the result and for the review of mistakes: either the child's answer or the right one,
// and if `part` is given, only that part. Returns the grading of the answers shown.
Grading ShowAnswers(SceneObject* place, const QuestionInformation& question, bool isTrueAnswer, std::optional<int> part = {});

}  // namespace PaperTest
