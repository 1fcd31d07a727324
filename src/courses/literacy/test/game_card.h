#pragma once
#include "engine/audio/audio_source.h"
#include "engine/skeleton/armature_view.h"

// The game of a test: five cards with the last five characters, a voice that asks for one of them, and a tap that answers. What
// comes between the questions is up to the code module of the test:
//
//   game.ActionChooseTrue = function(question) … game:ShowKp(0) end
//   game:ShowKp(0)
//
// "GameCard.txt" in the module's bundle says how many questions there are: "10||5-0,5-1" are ten in two groups, and in the
// second one the speaker goes after each. Cards and voices lie in the folder "Common" of the test.
class GameCard : public Component {
public:
    using Callback = std::function<void(int question)>;  // from 0

    // ---------- For code modules
    void ShowKp(int wrong);  // asks the next question; `wrong` is written to `wrongNum`
    void ShowKp(int wrong, bool isIips, const std::string& tipstr);  // with this voice first; the first question always has one
    void DownKp(bool isSkip);  // takes the cards away, and leaves out the rest of the group if wanted
    const std::vector<int>& GetRandomNum() const { return kpNums; }
    static std::string LoadFile(const std::string& path);

    int wrongNum = 0;      // mistakes after which a question stays closed until the module goes on; 0: none
    bool isClick = true;   // cards answer
    Callback ActionChooseTrueAfterClicking, ActionChooseTrue;  // a right tap; the cards are gone, with the next question
    Callback ActionChooseFalse, ActionFalseDown;               // a wrong tap; `DownKp` has taken the cards away

    // ---------- The questions
    bool IsAsking() const { return isKp; }      // a tap on a card counts
    int totalNumber = 0;
    int kpCount = 0;                            // which one is asked
    std::string ciStr;                          // whatever the module wants to know
    std::vector<int> kpNums;                    // which character it asks for, from 0
    std::vector<std::vector<int>> kpRandNums;   // what the five cards show, from 1

    // ---------- The cards
    Ref<SceneObject> prefab1;  // holds them all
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
    std::vector<int> groupEnds;   // the question after each group
    std::vector<bool> isHides;    // the speaker goes after it
    std::vector<int> hasNums;     // slots that were wrong
    int wrongConnt = 0;
    bool isKp = false;            // waits for a tap
    std::string tipstring;        // none: no tip comes first
    Ref<SceneObject> tipsObj;
    TaskHandle asking;            // the voice and whatever follows it
};
