#pragma once
#include "courses/pinyin/tests/read_answer.h"
#include "courses/pinyin/tests/sub_question.h"
#include "engine/system/random.h"

namespace PaperTest {

class QuestionController;

// A page of the paper. All kinds of question are answered by dragging: a card follows the finger and stays where it is dropped
// if that is a valid place, otherwise it glides home. When everything has found its place for the first time, the page turns.
//
// The subclasses decide where cards lie at first, and what happens to a card in its place.
class Question : public Component {
public:
    void InitQuestionInformation(QuestionRecord record) { information = std::move(record); }
    const QuestionRecord& Information() const { return information; }
    const AnswerList& PlayerAnswer() const { return playerAnswer; }
    const AnswerList& TrueAnswer() const { return trueAnswer; }
    const std::vector<Ref<Word>>& Words() const { return words; }
    const std::vector<Ref<SubQuestion>>& SubQuestions() const { return subQuestions; }

    static std::string NameOf(QuestionType type);  // as used in the names of templates

    void OnStart() override;
    void OnFrame() override;

protected:
    explicit Question(bool isRow = false) : isRow(isRow) {}

    // ---------- To be defined by each kind
    virtual void LoadWord() = 0;
    virtual SubQuestion* PlaceFor(const Word& word, Vec2 finger) const;  // null: the card would glide home
    virtual Vec2 PointIn(const SubQuestion&, Vec2 finger) const { return finger; }
    virtual void Settle(SubQuestion&, Word&) {}
    virtual void Describe(Answer&, const Word&) const {}  // adds what is special about its place
    virtual bool IsComplete() const { return playerAnswer.size() == trueAnswer.size(); }

    // ---------- Dragging, which also draws lines
    virtual bool OnTouchBegan(SceneObject& touched);  // returns false if there was nothing to pick up
    virtual void OnTouchMoved(Vec2 finger);
    virtual bool OnTouchEnded();                      // returns true if something has found its place
    virtual AnswerList ReadAnswers() const;

    void LoadSubQuestion(float size, bool isMixed = false);
    Word* NewWord(const QuestionWordInformation& word, SceneObject* parent, CardPose pose = {});
    std::string TemplateOf(const char* part) const;  // such as "Prefabs/Test/Question-Link/Word"

    std::vector<Ref<SubQuestion>> subQuestions;
    std::vector<Ref<Word>> words;
    Ref<Word> held;
    Ref<SubQuestion> target;  // where the held card would stay if dropped now

private:
    void SaveAnswer();

    Vec2 grip;         // from the finger to the centre of the held card
    const bool isRow;  // cards lie side by side in their places and push each other away
    QuestionRecord information;
    AnswerList playerAnswer, trueAnswer;
    Ref<QuestionController> controller;
    bool m_IsFirstTime = true;
};

// Lays out cards around an anchor on the page and makes this their home.
void LayOutCards(const SceneObject& anchor, const std::vector<Ref<Word>>& cards, float size);

template <class T> void RandomList(std::vector<T>& list) {
    for (auto& entry : list) std::swap(entry, list[size_t(Random::Int(0, int(list.size())))]);
}

}  // namespace PaperTest
