#pragma once
#include "courses/math/tests/math_game_manager.h"
#include "courses/math/tests/scene_answers.h"
#include "engine/ui/image.h"

namespace MathTest {

class StaticImageList : public Component {
public:
    std::vector<Shared<Sprite>> images;  // for right, wrong and chosen
};
class TitleContentSerialized : public Component {
public:
    Ref<Text> userName, userScore;
};

// The result of a question, for the final pages of a scene that is supplied by a pack.
struct Answered {
    const QuestionField& question;
    const Answer& answer;
    bool isRight = false;
    SceneObject* layout = nullptr;  // the layout in which it was answered
    bool isReview = false;          // for the review of mistakes, which needs no marks
};
class AnswerRecord : public Component {
public:
    virtual void Show(const Answered& answered) = 0;

protected:
    enum Sign { kRight, kWrong, kChosen };
    static void Put(const Ref<Image>& image, Sign sign);
    static Sign SignOf(bool isRight) { return isRight ? kRight : kWrong; }
};

// These classes keep the names that the scenes use.
class _3squareContentSerialized : public AnswerRecord {
public:
    Ref<Text> number, describe;
    Ref<Image> mark1, mark2, mark3, mark4, icon1, icon2, icon3;
    void Show(const Answered& answered) override;
};
class _2or3setPicture : public AnswerRecord {
public:
    Ref<SpriteView> wrong;  // for special questions, its children mark the options
    void Show(const Answered& answered) override;
};
class _multiselectSerialized : public AnswerRecord {
public:
    Ref<Image> select1, select2, select3, select4, select5, select6, select7, select8, mark;
    void Show(const Answered& answered) override;
};
class _lineContentSerialized : public AnswerRecord {
public:
    Ref<Image> mark1, mark2, mark3, mark4, mark5;  // in the order of the targets
    void Show(const Answered& answered) override;
};
class _dragContentSerialized : public AnswerRecord {
public:
    std::vector<Ref<Image>> item1, item2, item3, item4, item5, item6;  // for each place, the item of the left side and that of the right
    Ref<Image> mark1, mark2;
    void Show(const Answered& answered) override;
};
class _2rectContentSerialized : public Component {};

}  // namespace MathTest
