/*
 * Plays the pinyin test papers the way a child would, from the list to the score, and checks the
 * answer sheet and the grading rules on their own first. The fixture drives the scenes with story
 * steps such as "paper 1" or "solve right" and with raw pointer events. The results are then read
 * from singletons that outlive a scene: ReadAnswer for the score, GradeController for the
 * mistakes, ReadTestInformation for the paper. A paper is opened, answered page by page with time
 * for each page to turn, then confirmed, and only in GradeScene are score and mistakes looked at.
 * The last group puts its own text in place of the first test's configuration.
 */
#include <gtest/gtest.h>

#include "../../engine/play.h"
#include "courses/pinyin/lesson_lists.h"
#include "courses/pinyin/lesson_texts.h"
#include "courses/pinyin/tests/audio_manager.h"
#include "courses/pinyin/tests/grade_controller.h"
#include "courses/pinyin/tests/question_controller.h"
#include "courses/pinyin/tests/question_kinds.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/input/pointer.h"
#include "engine/run/story_step.h"
#include "engine/run/window.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "progress/stores/progress_service.h"
#include "shell/game_manager_spell.h"

using namespace PaperTest;

namespace {

// ---------- The answer sheet

TEST(AnswerSheet, RoundsTheTimeUpToFullSecondsAndMinutes) {
    // From an hour on, seconds are rounded up into minutes: 3601 s are 60.02 minutes and read as
    // 61, "1小时1分", while 7199 s become 120 minutes, "2小时". Below an hour they stay, as in "1分15秒".
    auto& sheet = ReadAnswer::getInstance();
    for (auto [seconds, text] : {std::pair(59.2, "1分"), {0.5, "1秒"}, {75, "1分15秒"}, {120, "2分"}, {3601, "1小时1分"}, {3660, "1小时1分"}, {7199, "2小时"}}) {
        // The millisecond keeps the elapsed time just under the given one. Without it, the
        // slightest excess over 75 s would be rounded up to 76.
        sheet.StartTime = Time::SinceStart() - seconds + 0.001;
        EXPECT_EQ(sheet.GetUsedTime(), text) << seconds;
    }
    sheet.ResetAttribute();
    EXPECT_EQ(sheet.UsedTime, "0");
}

// ---------- What answers are worth

AnswerList Answers(const std::string& text, PointLayer layer = PointLayer::Center) {
    AnswerList answers;
    for (auto& part : Split(text, " ")) {  // "0ā": in the first part
        // The first byte is the number of the part, so only 0 to 9 can be written. The rest is the
        // text, which may take several bytes: "2ǐ" is "ǐ" in part 2.
        answers.push_back(NewAnswer({}, part[0] - '0', part.substr(1)));
        answers.back()->PointLayer = layer;
    }
    return answers;
}

// A half-right paper earns points for what is right. What is marked wrong comes back in the review.
TEST(PaperGrading, CountsWhatIsRight) {
    using enum QuestionType;
    struct Case {
        QuestionType type;
        const char *truth, *given;
        int points;
        std::vector<int> wrongParts;
        std::string marks;  // of the given answers
    };
    // At 10 points, Choice, Link and Supplement pay for each right part, and Classify for each
    // right card, so four cards bring 40. DoubleChoice, Sort and Select pay once, for the whole. A
    // part without an answer counts as wrong but leaves no mark: "1pí" alone gives {0, 2} and "1".
    // Sort and Select name no wrong parts and mark no answer, whether right or wrong.
    const Case cases[] = {
        {Choice, "0mā 1pí 2bǐ", "0mā 1pí 2mǐ", 20, {2}, "110"},
        {Choice, "0mā 1pí 2bǐ", "1pí", 10, {0, 2}, "1"},
        {DoubleChoice, "0m 1ā 2.", "0m 1ā 2.", 10, {}, "111"},
        {DoubleChoice, "0m 1ā 2.", "0m 1á 2.", 0, {1}, "101"},
        {DoubleChoice, "0m 1ā 2.", "0m", 0, {1, 2}, "1"},
        {Link, "0mā 1pí 2bǐ", "2bǐ 0pí 1mā", 10, {0, 1}, "100"},
        {Classify, "0ā 0ō 1á 2ǎ", "0ā 0ō 0á 2ǎ", 30, {0, 1}, "1101"},  // a foreign card spoils its box, but not the others in it
        {Classify, "0ā 0ā 1á 2ǎ", "0ā 1á 2ǎ", 30, {0}, "111"},        // one card isn't two
        {Classify, "0ā 0ā 1á 2ǎ", "0ā 0ā 1á 2ǎ", 40, {}, "1111"},
        {Supplement, "0m 0ā 1p 1í 2b 2ǐ", "0m 0ā 1í 1p 2b 2ǐ", 20, {1}, "110011"},  // the order counts
        {Supplement, "0m 0ā 1p 1í 2b 2ǐ", "0m 0ā 0í 1p 2b 2ǐ", 10, {0, 1}, "000011"},
        {Supplement, "0m 0ā", "0m 0ā", 10, {}, "11"},  // the other gaps hold nothing, and nothing is missing
        {Sort, "0ā 1á 2ǎ", "0ā 1á 2ǎ", 10, {}, "000"},
        {Sort, "0ā 1á 2ǎ", "1á 0ā 2ǎ", 0, {}, "000"},
        {Select, "0a 1o 2e", "2e 0a 1o", 10, {}, "000"},
        {Select, "0a 1o 2e", "2e 0a", 0, {}, "00"},
    };
    for (auto& [type, truth, given, points, wrongParts, marks] : cases) {
        // Each case gets the same three parts, even where the truth fills only one, as in the last
        // Supplement case.
        QuestionInformation question{.questionType = type, .gradeNum = 10, .subQuestionList = {{0}, {1}, {2}}};
        auto answers = Answers(given);
        // Grade writes its verdict into the given answers themselves, so they need a variable that
        // can be read afterwards. The truth can be a temporary.
        auto grading = Grade(question, Answers(truth), answers);
        std::string marked;
        for (auto& answer : answers) marked += answer->IsPlayerAnswerTrue ? '1' : '0';
        EXPECT_EQ(grading.points, points) << given;
        EXPECT_EQ(grading.wrongParts, wrongParts) << given;
        EXPECT_EQ(marked, marks) << given;
    }
    QuestionInformation select{.questionType = Select, .gradeNum = 10};
    // The same letters in the same order, but on another line than the truth: the layer counts
    // too.
    EXPECT_FALSE(Grade(select, Answers("0a 1o"), Answers("0a 1o", PointLayer::TopLine)).isRight);
}

TEST(FourLines, TakeACardInFiveRows) {
    using enum PointLayer;
    // Only the height chooses the row, and only within the length of the lines: x = -4.2 is still
    // on them, 4.3 no longer. The middle row holds at 0.2, and 0.3 already belongs to the line
    // above it. Beyond 1 in either direction it soon ends, at 1.3 there is no row.
    for (auto [place, layer] : {std::pair(Vec2(0, 0), Center), {{-4.2f, 0.2f}, Center}, {{0, 0.3f}, TopLine}, {{0, 1}, Top}, {{0, 1.3f}, None}, {{0, 3}, None},
                                {{0, -0.45f}, BottomLine}, {{0, -1}, Bottom}, {{0, -1.3f}, None}, {{4.3f, 0}, None}})
        EXPECT_EQ(int(Question_Sort::LayerAt(place)), int(layer)) << place.x << ' ' << place.y;
}

// ---------- Whole papers, by finger

class PaperTests : public testing::Test {
protected:
    void SetUp() override {
        // The window stays open for later tests, so it is opened only by the first one that finds
        // none.
        if (!Window::IsOpen()) Window::Open({.visible = false});
        // Progress is kept by a singleton, so what an earlier test has reached would otherwise
        // still count here.
        ProgressService::getInstance().ResetList();
    }
    void TearDown() override { World::Shutdown(); }

    static void Play(std::initializer_list<std::string> steps) {
        for (auto& step : steps) PlayStoryStep(step);
    }
    static void TapTwice(Vec2 pixel) {
        // Every press and every release gets a step of its own, so the second press follows two
        // steps after the first. That is too soon for a page to have finished turning.
        for (int i = 0; i < 2; ++i)
            for (auto what : {InputEvent::What::PointerDown, InputEvent::What::PointerUp}) {
                Input::Feed({what, pixel});
                Step();
            }
    }
    static QuestionController* OpenAt(QuestionType page, int test) {
        // Story steps count papers from 1, while LoadTestInformation counts them from 0. The paper
        // must have a page of the wanted kind, because the loop below ends only there. The pages
        // before it are answered correctly on the way, so the answer sheet isn't empty.
        Play({"paper " + std::to_string(test)});
        auto* paper = FindComponent<QuestionController>();
        while (paper->CurrentQuestion()->Information()->questionType != page) Play({"solve right", "pass 1 s"});
        return paper;
    }
    static void Drag(const Word& card, Vec2 goal) {
        auto text = [](Vec2 pixel) { return NumberText(pixel.x) + "," + NumberText(pixel.y); };
        // The card is taken where a tap would reach it, in pixels, but the goal is in world units
        // and goes through the camera. The pause lets the card settle before its place is checked.
        Play({"drag " + text(*WhereToTap(*card.object)) + " " + text(Camera::Main()->WorldToScreen(goal)), "pass 0.3 s"});
    }
    static int Score() { return ReadAnswer::getInstance().PlayerGrade(); }
};

TEST_F(PaperTests, GiveFullMarksForAllThatIsRightAndNoneForAllThatIsWrong) {
    // Every paper has seven pages, and the full marks of all of them add up to 100. The confirm
    // button comes up after the last one is answered.
    constexpr int kTests = 15, kPages = 7;
    for (int test = 1; test <= kTests; ++test)
        for (auto [how, score] : {std::pair("solve right", 100), {"solve wrong", 0}}) {
            Play({"paper " + std::to_string(test)});
            for (int page = 0; page < kPages; ++page) Play({how, "pass 1 s"});
            Play({"tap btnConfirm", "wait scene GradeScene", "pass 0.1 s"});
            EXPECT_EQ(Score(), score) << test;
            // Works in both directions: a perfect paper has nothing to review, and one with 0
            // points must have something.
            EXPECT_EQ(GradeController::_instance->mistakes.empty(), score == 100) << test;
        }
}

// For example "哭" for k and "草" for c. Gaps don't count: their beginning is already there.
TEST_F(PaperTests, AskForEachLetterThatBeginsAWord) {
    // An h in second place belongs to the beginning: "zhū" gives "zh", but "hē" gives only "h", as
    // its h is found at 0.
    std::set<std::string> asked;
    for (int test = 0; test < 15; ++test)
        for (auto& question : ReadTestInformation::getInstance().LoadTestInformation(test)->questionList)
            for (auto& part : question.subQuestionList)
                if (question.questionType != QuestionType::Supplement) asked.insert(part.audioName.substr(0, part.audioName.find('h') == 1 ? 2 : 1));
    for (int lesson = 3; lesson <= 9; ++lesson)
        for (auto& letter : ItemsOfLesson("write", lesson)) EXPECT_TRUE(asked.contains(letter)) << letter;
}

// Every other page is answered wrongly. The score and the review must agree on which.
TEST_F(PaperTests, ReviewWhatHasCostPoints) {
    Play({"paper 5"});
    int expected = 0;
    std::vector<int> wrong, reviewed;
    for (int page = 0; page < 7; ++page) {
        auto question = FindComponent<QuestionController>()->CurrentQuestion()->Information();
        // Pages count from 0 here, so the second, fourth and sixth are answered correctly. Select
        // is always answered wrongly, so that the review has such a page to look at below.
        bool isRight = page % 2 && question->questionType != QuestionType::Select;
        // A question can be worth several times its gradeNum, for example once per card. So the
        // points come from FullMarks, for a paper made of this one question.
        if (isRight) expected += FullMarks({.questionList = {*question}});
        else wrong.push_back(question->questionIndex);
        Play({isRight ? "solve right" : "solve wrong", "pass 1 s"});
    }
    Play({"tap btnConfirm", "wait scene GradeScene", "pass 0.1 s"});
    EXPECT_EQ(Score(), expected);
    auto& mistakes = GradeController::_instance->mistakes;
    // A question with several wrong parts has several mistakes in a row. Only the first of each
    // row is taken, which leaves one entry per question in the order of the pages.
    for (auto& mistake : mistakes)
        if (reviewed.empty() || reviewed.back() != mistake.question->questionIndex) reviewed.push_back(mistake.question->questionIndex);
    EXPECT_EQ(reviewed, wrong);
    // The number shown counts the mistakes, not the questions they belong to.
    Play({"tap btn-mistake", "pass 1 s", "expect tex-mistakeNum reads " + std::to_string(mistakes.size())});
    // The pictures on the cards in one half of the review, in their order there. Comparing two
    // such lists therefore compares the order as well.
    auto letters = [](const char* half) {
        std::vector<Shared<Sprite>> shown;
        for (auto* card : Find(half)->Child(0)->Need("AnswerWords")->GetAllBelow<Image>()) shown.push_back(card->sprite);
        return shown;
    };
    for (size_t page = 0; page < mistakes.size(); ++page) {
        // The first mistake is shown without a tap. The step to the second is a double tap, which
        // must lead only one further: the number read next has to be 2, not 3.
        if (page == 1) TapTwice(*WhereToTap(*Find("btn-next")));
        else if (page > 1) Play({"tap btn-next"});
        Play({"pass 0.3 s", "expect tex-currentIndex reads " + std::to_string(page + 1)});
        if (mistakes[page].question->questionType != QuestionType::Select) continue;
        EXPECT_EQ(letters("FalseAnswer"), letters("TrueAnswer")) << "the order isn't what was wrong";
    }
    // At the last mistake the button leads nowhere, and the number stays.
    Play({"tap btn-next", "pass 0.3 s", "expect tex-currentIndex reads " + std::to_string(mistakes.size())});
}

// Double taps, and taps beside the box that asks first, still hand in a single paper with all its answers.
TEST_F(PaperTests, AreHandedInOnce) {
    Play({"paper 1"});
    for (int page = 0; page < 7; ++page) Play({"solve right", "pass 1 s"});
    auto* paper = FindComponent<QuestionController>();
    auto* last = paper->CurrentQuestion();
    // Half a unit left of the middle of the button, then on a card of the page behind the box.
    // Neither may close the box or hand in the paper, so the state still waits for a button.
    TapTwice(Camera::Main()->WorldToScreen(Find("btn_Change")->Position() - Vec3(0.5f, 0)));
    TapTwice(Camera::Main()->WorldToScreen(last->Words()[0]->object->Position()));
    EXPECT_EQ(paper->QuestionState, QuestionState::TouchButton);
    Play({"pass 1 s", "tap btnCancel2"});
    // Cancelling leads back to the same page, with its answers, rather than to the next or the
    // first one.
    EXPECT_EQ(paper->CurrentQuestion(), last);
    Play({"tap btn_Submit", "wait btnConfirm"});
    GameManagerSpell::Instance()->ShowMsg("网络不好，请联系家长。");  // in place of the question
    // Closing the message must not leave the paper waiting for an answer to the question it
    // replaced. The submit button has to ask again.
    Play({"tap btnCancel", "pass 0.1 s", "tap btn_Submit", "wait btnConfirm"});
    TapTwice(*WhereToTap(*Find("btnConfirm")));
    Play({"wait scene GradeScene", "pass 0.1 s"});
    // Each answer of the paper is there once. A second handing in by the double tap would show
    // here as more than 32.
    EXPECT_EQ(ReadAnswer::getInstance().PlayerAnswer.size(), 32u);
    EXPECT_EQ(Score(), 100);
    // Opening the scene again grades the same answers again. The score has to be worked out
    // afresh, as adding to the old one would give 200.
    Play({"open GradeScene", "pass 0.1 s"});
    EXPECT_EQ(Score(), 100) << "counted again";
}

// Cards are narrow. But a card that already has a line takes no second one, nor does its neighbour take that line instead.
TEST_F(PaperTests, ALineMayEndBesideItsCard) {
    auto* paper = OpenAt(QuestionType::Link, 1);
    auto* page = paper->CurrentQuestion();
    // Both ends are world positions here, as a line starts at a picture or at a card. Unlike the
    // fixture's Drag, this one doesn't wait afterwards.
    auto drag = [](Vec2 from, Vec2 to) {
        auto text = [](Vec2 world) {
            Vec2 pixel = Camera::Main()->WorldToScreen(world);
            return NumberText(pixel.x) + "," + NumberText(pixel.y);
        };
        Play({"drag " + text(from) + " " + text(to)});
    };
    auto& cards = page->Words();
    Vec2 left = std::ranges::min(page->SubQuestions(), {}, [](auto& picture) { return picture->object->Position().x; })->object->Position();
    drag(left, cards[0]->Area().Center());
    // The goal lies 0.95 to the right of a picture that is already linked, on the side of its
    // neighbour. The count below must stay at one.
    drag(cards[1]->Area().Center(), left + Vec2(0.95f, 0));
    EXPECT_EQ(page->PlayerAnswer().size(), 1u);
    // Pulling a new line from a linked picture takes its old one away, even when the new one ends
    // nowhere. This also clears the page for the loop below.
    drag(left, {0, -1});
    EXPECT_TRUE(page->PlayerAnswer().empty()) << "let go between the rows";

    for (auto& picture : page->SubQuestions())
        for (auto& card : cards) {
            if (card->Information().subQuestionIndex != picture->Information().subQuestionIndex) continue;
            // Every line ends 0.3 beyond the right edge of its card, at the height of its middle,
            // and still has to reach it.
            drag(picture->object->Position(), {card->Area().Right() + 0.3f, card->Area().Center().y});
        }
    EXPECT_NE(paper->QuestionState, QuestionState::None) << "all are linked, and the next page comes";
}

// A card across the edges of two boxes lies in one of them; taken out and dropped beside them it lies in none.
TEST_F(PaperTests, ACardLiesInOneBoxAtMost) {
    auto* page = OpenAt(QuestionType::Classify, 3)->CurrentQuestion();
    auto& boxes = page->SubQuestions();
    auto& card = page->Words()[0];
    boxes[1]->object->SetLocalPosition(boxes[0]->object->LocalPosition() + Vec3(2.85f, 0));
    // The boxes now overlap, with their middles 2.85 apart. The card is dropped 1.5 from the first
    // and 2.85 - 1.5 = 1.35 from the second, so the nearer second one gets it. If both took it,
    // there would be two answers.
    Drag(*card, boxes[0]->object->Position() + Vec3(1.5f, 0));
    ASSERT_EQ(page->PlayerAnswer().size(), 1u);
    EXPECT_EQ(page->PlayerAnswer()[0]->SubQuestionIndex, boxes[1]->Information().subQuestionIndex);
    Drag(*card, {0, 2.2f});
    EXPECT_TRUE(page->PlayerAnswer().empty());
}

TEST_F(PaperTests, CardsInABoxCanAllBeRead) {
    auto* page = OpenAt(QuestionType::Classify, 9)->CurrentQuestion();
    auto& boxes = page->SubQuestions();
    // The number of the part serves as the index of the box, so the boxes must be listed in the
    // order of their parts.
    for (auto& card : page->Words()) Drag(*card, boxes[size_t(card->Information().subQuestionIndex)]->object->Position());
    // Cards may overlap in a full box, but none may cover the middle of another.
    for (auto& box : boxes)
        for (auto& card : box->words)
            for (auto& other : box->words) EXPECT_TRUE(card == other || !card->Area().Contains(other->Area().Center())) << other->Information().answerString;
}

// The last card turns the page, and may still be on its way then.
TEST_F(PaperTests, ACardArrivesInItsBoxWhileThePageTurns) {
    Play({"paper 3"});
    auto* paper = FindComponent<QuestionController>();
    auto& card = paper->CurrentQuestion()->Words()[0];
    Vec2 spot{5, -2};
    card->object->SetPosition({0, 0});
    // The move has only begun when the page turns in the next line. No time passes between the
    // two, so the card has to finish its way while its page is leaving.
    card->MoveWord(spot);
    paper->TurnNextQuestion(false);
    Play({"pass 1 s"});
    // Back to the page before, where the card lies.
    paper->TurnLastQuestion();
    Play({"pass 1 s"});
    EXPECT_LT(Distance(spot, Vec2(card->object->Position())), 0.01f);
}

// The right card may be laid on the wrong one, or on a card that was there from the start.
TEST_F(PaperTests, AFullGapTakesAnotherCardInstead) {
    for (int test : {1, 13}) {
        auto* page = OpenAt(QuestionType::Supplement, test)->CurrentQuestion();
        auto& gap = page->SubQuestions()[0];
        // A copy, because the cards that were there from the start are taken out of it. The page
        // keeps its own list.
        auto cards = page->Words();
        std::erase_if(cards, [](auto& card) { return card->IsPreSet(); });
        // The first card goes half a unit right of the gap's place on the line, the second one
        // unit left of it. Whatever lay there, the gap ends with two cards, and the one dropped
        // last has the second place.
        for (auto [card, place] : {std::pair(0, 0.5f), {1, -1}}) Drag(*cards[size_t(card)], gap->LineLocation() + Vec2(place, 0));
        ASSERT_EQ(gap->words.size(), 2u);
        EXPECT_EQ(gap->words[1], cards[1]);
        EXPECT_TRUE(gap->IsOnLine(cards[1]->object->Position()));
    }
}

// Even where two others touch, or at the ends of the lines: the others move aside, and all can be read.
TEST_F(PaperTests, ACardLiesWhereItWasPut) {
    using Drops = std::vector<std::pair<size_t, float>>;
    // Pairs of a card and the x where it is dropped, one after the other. The places are chosen so
    // that the cards end up in the order of their indexes: in the second list, -4.2, -4.15, -0.4
    // and 0.5 belong to cards 0, 1, 2 and 3. In the first, card 2 is dropped exactly on card 1 and
    // has to go to its right.
    for (auto& drops : {Drops{{0, 2.5f}, {1, 4}, {2, 4}}, Drops{{1, -4.15f}, {0, -4.2f}, {3, 0.5f}, {2, -0.4f}}}) {
        auto* page = OpenAt(QuestionType::Sort, 1)->CurrentQuestion();
        auto& cards = page->Words();
        for (auto [card, place] : drops) {
            Drag(*cards[card], {place, 0});
            // The taps hit the upper part of the card, at a height that isn't the middle row. If
            // they were taken for a drop, the layer checked below would no longer be Center.
            TapTwice(Camera::Main()->WorldToScreen(cards[card]->Area().Center() + Vec2(0, 0.7f)));  // tapping lets a child hear it again
        }
        ASSERT_EQ(page->PlayerAnswer().size(), drops.size());
        for (size_t i = 0; i < drops.size(); ++i) {
            EXPECT_EQ(page->PlayerAnswer()[i]->AnswerString, cards[i]->Information().answerString);
            EXPECT_EQ(page->PlayerAnswer()[i]->PointLayer, PointLayer::Center);
            if (i > 0) EXPECT_LE(cards[i - 1]->Area().Right(), cards[i]->Area().x + 0.01f) << "the one below can't be read";
        }
    }
}

// The page says what to do. For children who can't spell yet, pictures say a letter. A sentence that is being said doesn't start again.
TEST_F(PaperTests, SpeakWhenTheyAreTouched) {
    Play({"paper 1", "pass 0.5 s"});
    auto speaker = [](const char* name) { return AudioManager::_instance->object->Need<AudioSource>(name); };
    // Empty while the speaker is silent, since its clip stays set after the end. A clip bears the
    // name of what it says.
    auto said = [&](const char* name) { return speaker(name)->IsPlaying() ? speaker(name)->clip->name : ""; };
    EXPECT_TRUE(said("TittleAudioSource").ends_with("。"));
    while (FindComponent<QuestionController>()->CurrentQuestion()->Information()->questionType != QuestionType::Choice) Play({"solve right", "pass 1 s"});
    auto picture = FindComponent<QuestionController>()->CurrentQuestion()->SubQuestions()[0];
    TapTwice(*WhereToTap(*picture->Part("BG")));
    PlayFor(0.1);
    EXPECT_EQ(said("SubAudioSource"), picture->Information().audioName);
    // The letter interrupts the sentence; they don't speak together.
    EXPECT_EQ(said("TittleAudioSource"), "");
    Play({"tap btn_Tittle", "pass 0.2 s"});
    float heard = speaker("TittleAudioSource")->GetTime();
    Play({"tap btn_Tittle", "pass 0.2 s"});
    // If the second tap had started the sentence again, about 0.2 s would be heard by now, less
    // than what was heard before plus 0.2.
    EXPECT_GT(speaker("TittleAudioSource")->GetTime(), heard + 0.2f);
}

TEST_F(PaperTests, AreNotInterruptedByARest) {
    double now = Time::Wall();
    SpellCourse::Instance().SetPlaySpell("1");
    Play({"paper 1", "pass 2 s"});
    // Two hours later a rest is due. Neither the open paper nor the score gives way to it; only
    // the way back to the list does.
    Time::SetWall(now + 7200);
    Play({"pass 3 s", "expect scene SpellExamScene", "open GradeScene", "pass 3 s", "expect scene GradeScene"});
    Play({"open SpellExamListScene", "wait scene SpellRestScene"});
    // The later tests use the same clock.
    Time::SetWall(now);
}

// ---------- Damaged tests

class BrokenTests : public PaperTests {
protected:
    void Serve(const std::string& text) {
        served = Make<TextAsset>();
        served->text = text;
        // Whoever loads the configuration of the first test now gets this text. The log is emptied
        // so that Complaints counts only what the text causes.
        KeepLoaded("config/Test/TestConfiguration0", TypeOf<TextAsset>(), served);
        ForgetRecentLog();
    }
    void TearDown() override {
        served->Unload();  // the real one comes back
        PaperTests::TearDown();
    }
    static size_t Complaints() {
        return size_t(std::ranges::count_if(RecentLog(), [](auto& entry) { return entry.kind != LogKind::Log; }));
    }
    // TearDown unloads it without a check, so every test of this class has to call Serve.
    Shared<TextAsset> served;
};

TEST_F(BrokenTests, LeaveTheListOpenWhenNothingCanBeAsked) {
    ProgressService::getInstance().UpdateProgressForLevel(1, LevelResTypeSpell::Game, 100, 3);
    // A good paper comes first, so that there is something a failed one could wrongly replace.
    Play({"paper 2"});
    auto before = ReadTestInformation::getInstance().CurrentTestInformation;
    // Readable JSON, but with a question of kind 9 and another without words and parts, so no page
    // is left to show.
    constexpr const char* kStrange = R"({"questionList":[{"questionType":9,"questionWordList":[{"answerString":"a"}]},{"questionType":4}]})";
    for (auto* text : {"", "no json", "{}", kStrange}) {
        Play({"open SpellExamListScene", "pass 0.1 s"});
        Serve(text);
        FindComponent<LessonItem>()->onClickItem();
        EXPECT_LE(Complaints(), 1u) << text;
        Play({"expect text 未获取到场景资源信息", "tap btnCancel", "expect scene SpellExamListScene"});
        EXPECT_EQ(ReadTestInformation::getInstance().CurrentTestInformation, before) << text;
    }
}

// Without pictures, movements and clips, and with a duplicate question number and part.
TEST_F(BrokenTests, AreTakenWithWhatIsGood) {
    const std::string word = R"({"subQuestionIndex":0,"sortIndex":0,"animationIndex":-1,"answerString":"a"})";
    const std::string words = R"("questionWordList":[)" + word + "]}";
    // Neither part has a number, and the only word belongs to part 0. The closing brackets come
    // with `words`.
    const std::string choice = R"({"questionIndex":1,"questionType":4,"gradeNum":30,"subQuestionList":[{"animationIndex":-1},{}],)" + words;
    Serve(R"({"questionList":[)" + choice + "," + choice + R"(,{"questionIndex":2,"questionType":5,"gradeNum":20,)" + words + "]}");
    Play({"paper 1"});
    EXPECT_EQ(ReadTestInformation::getInstance().RandomQuestionList.size(), 2u);
    Play({"solve right", "pass 1 s", "solve right", "tap btnConfirm", "wait scene GradeScene", "pass 0.1 s"});
    // 30 for the first question and 20 for the second. The repeated question and the repeated part
    // add nothing, or it would be 80 or more.
    EXPECT_EQ(Score(), 50);
    Play({"tap btnBack", "tap btnConfirm", "wait scene SpellExamListScenePad"});
}

TEST_F(BrokenTests, WithTooManyPointsLoseOnlyWhatLeadsBeyondAHundred) {
    std::vector<std::string> parts, words;
    for (auto* part : {"0", "1", "2", "3"}) {
        parts.push_back(std::string(R"({"animationIndex":-1,"subQuestionIndex":)") + part + "}");
        words.push_back(std::string(R"({"animationIndex":-1,"answerString":"a","subQuestionIndex":)") + part + "}");
    }
    Serve(R"({"questionList":[{"questionType":4,"gradeNum":30,"subQuestionList":[)" + Join(parts, ",") + R"(],"questionWordList":[)" + Join(words, ",") + "]}]}");
    Play({"paper 1", "solve right", "tap btnConfirm", "wait scene GradeScene", "pass 0.1 s"});
    // Four parts at 30 points would make 120. They are added up while the sum stays within 100:
    // 30, 60, 90, and the fourth is left out whole rather than cut down to 10.
    EXPECT_EQ(Score(), 90);
}

}  // namespace
