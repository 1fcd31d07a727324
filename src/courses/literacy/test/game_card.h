#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// The game of a test: five cards with the last five characters, a voice that asks for one of them, and a tap that answers. What
// happens between the questions is up to the test's code module:
//
//   game.ActionChooseTrue = function(question) … game:ShowKp(0) end
//   game:ShowKp(0)
//
// "GameCard.txt" in the module's bundle lists the questions: "10||5-0,5-1" means ten, in two groups of five; in the second
// group, the speaker disappears after each question. Cards and voices are in the test's "Common" folder.
class GameCard : public Component {
public:
    using Callback = std::function<void(int question)>;  // counts from 0

    // ---------- For code modules
    void ShowKp(int wrong);  // asks the next question; `wrong` becomes `wrongNum`
    void ShowKp(int wrong, bool isIips, const std::string& tipstr);  // plays this tip first; the first question always has one
    void DownKp(bool isSkip);  // takes the cards away; `isSkip` also skips the rest of the group
    const std::vector<int>& GetRandomNum() const { return kpNums; }
    static std::string LoadFile(const std::string& path);

    int wrongNum = 0;      // after this many mistakes, a question stays closed until the module goes on; 0: no limit
    bool isClick = true;   // the cards can be tapped
    Callback ActionChooseTrueAfterClicking, ActionChooseTrue;  // after a right tap; when the cards leave, with the next question
    Callback ActionChooseFalse, ActionFalseDown;               // after a wrong tap; after `DownKp`

    // ---------- The questions
    bool IsAsking() const { return isKp; }      // a tap on a card counts as an answer
    int totalNumber = 0;
    int kpCount = 0;                            // the current question, from 0
    std::string ciStr;                          // free text for the module
    std::vector<int> kpNums;                    // the character asked for in each question, from 0
    std::vector<std::vector<int>> kpRandNums;   // the values of the five cards in each question, from 1

    // ---------- The cards
    Ref<SceneObject> prefab1;  // parent of the cards
    std::vector<Ref<SceneObject>> kpObjs;

    void OnWake() override;
    void OnStart() override;

private:
    SC_PRIVATE;
    struct Figure {
        Shared<SkeletonData> skeleton;
        Shared<Atlas> atlas;
    };
    void ReadQuestions(const std::string& plan);
    static Task<Figure> ReadFigure(std::string folder);
    Task<> CreateCards();
    void CreateCard(int slot, const Figure& figure);
    Task<> Ask();
    Task<> SayTip();
    Task<> SayCharacter();
    Task<> CreateTips();
    void HideTips();

    void Tap(int slot);
    void AnswerRight(int slot);
    void AnswerWrong(int slot);
    Task<> Succeed(int slot);
    Task<> Correct();

    bool HasQuestion() const { return kpCount >= 0 && kpCount < int(kpNums.size()); }
    int ValueOf(int slot) const { return kpRandNums[size_t(kpCount)][size_t(slot)]; }
    int Asked() const { return kpNums[size_t(kpCount)] + 1; }
    float Play(int slot, int part);
    void MoveCards(bool isUp);
    void GoTo(int question);

    Ref<AudioSource> audioPlayer, TipsPlayer, soundPlayer;
    std::vector<int> groupEnds;   // for each group, the question after its last
    std::vector<bool> isHides;    // for each question, whether the speaker disappears after it
    std::vector<int> hasNums;     // slots that were tapped wrongly in this question
    int wrongConnt = 0;
    bool isKp = false;            // the game is waiting for an answer
    std::string tipstring;        // the tip to play before the question; empty: none
    Ref<SceneObject> tipsObj;
    TaskHandle asking;            // the question's voice, or what follows an answer
};
