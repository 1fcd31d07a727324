#pragma once
#include "courses/pinyin/tests/question.h"
#include "engine/gfx/line_view.h"

namespace PaperTest {

// Sort and Select: cards are placed on four lines. Sort shows all cards, and their order counts; Select shows three, in any order.
class Question_Sort : public Question {
public:
    Question_Sort() : Question(true) {}
    static PointLayer LayerAt(Vec2 place);  // the height of a card that is dropped there; None if it isn't on the lines

protected:
    void LoadWord() override;
    SubQuestion* PlaceFor(const Word& word, Vec2 finger) const override;
    Vec2 PointIn(const SubQuestion&, Vec2 finger) const override;
    void Settle(SubQuestion& lines, Word& word) override;
    void OnTouchMoved(Vec2 finger) override;
    bool OnTouchEnded() override;
    void Describe(Answer& answer, const Word& word) const override;

private:
    SubQuestion* Lines() const { return subQuestions.at(0); }
    bool HasRoomBeside(Vec2 finger) const;
};

// Choice and DoubleChoice: one card in each row is right and belongs on the line above it. Choice has a picture for each
// line, DoubleChoice one for all lines.
class Question_Choice : public Question {
protected:
    void LoadWord() override;
    SubQuestion* PlaceFor(const Word& word, Vec2 finger) const override;
    Vec2 PointIn(const SubQuestion& line, Vec2) const override { return line.LineLocation(); }
    void Settle(SubQuestion& line, Word& word) override;
};

// Gaps next to cards that are already in place.
class Question_Supplement : public Question {
public:
    Question_Supplement() : Question(true) {}

protected:
    void LoadWord() override;
    Vec2 PointIn(const SubQuestion& gap, Vec2 finger) const override { return {finger.x, gap.LineLocation().y}; }
    void OnTouchMoved(Vec2 finger) override;
    void Settle(SubQuestion& gap, Word& word) override;
    bool IsComplete() const override;
};

// Up to ten cards to sort into boxes.
class Question_Classify : public Question {
protected:
    void LoadWord() override;
    SubQuestion* PlaceFor(const Word& word, Vec2 finger) const override;
    void Settle(SubQuestion& box, Word& word) override;
};

struct LinkGroup {
    Ref<SubQuestion> subQuestion;
    Ref<Word> word;
    Ref<LineView> line;
};

// Lines to draw between pictures and cards, starting at either end.
class Question_Link : public Question {
protected:
    void LoadWord() override;
    bool OnTouchBegan(SceneObject& touched) override;
    void OnTouchMoved(Vec2 finger) override;
    bool OnTouchEnded() override;
    AnswerList ReadAnswers() const override;
    bool IsComplete() const override { return m_LinkGroupList.size() == subQuestions.size(); }

private:
    bool IsLinked(const SceneObject& end) const;

    std::vector<LinkGroup> m_LinkGroupList;
    Ref<SceneObject> from, to;  // the ends of the line that is being drawn
    Ref<LineView> line;
};

}  // namespace PaperTest
