#pragma once
#include "courses/pinyin/tests/read_answer.h"
#include "courses/pinyin/tests/sub_question.h"
#include "engine/system/random.h"

namespace PaperTest {

class QuestionController;

// A page of the paper. All kinds are answered by one drag: a card is taken, follows the finger, and stays where it is dropped if that is
// a place for it; else it glides home. When everything has its place for the first time, the paper turns.
//
// The kinds say where their cards lie at first, and what a place does with a card.
class Question : public Component {
public:
    void InitQuestionInformation(QuestionRecord record) { information = std::move(record); }
    const QuestionRecord& Information() const { return information; }
    const AnswerList& PlayerAnswer() const { return playerAnswer; }
    const AnswerList& TrueAnswer() const { return trueAnswer; }
    const std::vector<Ref<Word>>& Words() const { return words; }
    const std::vector<Ref<SubQuestion>>& SubQuestions() const { return subQuestions; }

    static std::string NameOf(QuestionType type);  // in the names of templates

    void OnStart() override;
    void OnFrame() override;

protected:
    explicit Question(bool isRow = false) : isRow(isRow) {}

    // ---------- What a kind adds
    virtual void LoadWord() = 0;
    virtual SubQuestion* PlaceFor(const Word& word, Vec2 finger) const;  // none: it would glide home
    virtual Vec2 PointIn(const SubQuestion&, Vec2 finger) const { return finger; }
    virtual void Settle(SubQuestion&, Word&) {}
    virtual void Describe(Answer&, const Word&) const {}  // what is special about its place
    virtual bool IsComplete() const { return playerAnswer.size() == trueAnswer.size(); }

    // ---------- The drag; lines are drawn by it too
    virtual bool OnTouchBegan(SceneObject& touched);  // false: there was nothing to take
    virtual void OnTouchMoved(Vec2 finger);
    virtual bool OnTouchEnded();                      // something has found its place
    virtual AnswerList ReadAnswers() const;

    void LoadSubQuestion(float size, bool isMixed = false);
    Word* NewWord(const QuestionWordInformation& word, SceneObject* parent, CardPose pose = {});
    std::string TemplateOf(const char* part) const;  // "Prefabs/Test/Question-Link/Word"

    std::vector<Ref<SubQuestion>> subQuestions;
    std::vector<Ref<Word>> words;
    Ref<Word> held;
    Ref<SubQuestion> target;  // where the held card would stay

private:
    void SaveAnswer();

    Vec2 grip;         // from the finger to the middle of the held card
    const bool isRow;  // cards lie side by side in their places, and push each other away
    QuestionRecord information;
    AnswerList playerAnswer, trueAnswer;
    Ref<QuestionController> controller;
    bool m_IsFirstTime = true;
};

// Lays cards out around an anchor of the page; they are at home there.
void LayOutCards(const SceneObject& anchor, const std::vector<Ref<Word>>& cards, float size);

template <class T> void RandomList(std::vector<T>& list) {
    for (auto& entry : list) std::swap(entry, list[size_t(Random::Int(0, int(list.size())))]);
}

}  // namespace PaperTest
