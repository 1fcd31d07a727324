#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"

// A ball game with five characters. A voice asks for one of them, the child taps its card, and Vom kicks the ball into the net
// or against the post. What was wrong once is to be repeated from then on, all others are learned.
class ExamGame : public Component {
public:
    void OnClickCard(int index);
    void OnClickLaba();   // says it again
    void OnClickBack();   // asks whether to leave
    void InGame();        // no
    void OutGame();       // yes
    void ReStartGame();
    void ToMain();

    bool IsAsking() const { return canThouch; }
    int AskedCard() const;  // the right one; -1 while nothing is asked

    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Init();
    void TakeChosen();
    void TakeLatest();
    void Take(const ChineseDictionaryInfo* character);
    int QuestionCount() const { return int(dataDict.size()) * (isOnlyModel ? 1 : 2); }
    bool IsByEar() const { return isOnlyModel || count > int(dataDict.size()); }  // the question that is asked

    Task<> LateStartGame();
    void StartGame();
    void GameCardUp();
    void GameCardDown();
    Task<> SetQuestion();
    void SetBoll();
    Task<> IsRight(int index);
    Task<> IsError(int index);
    Task<> Kick(int index, const char* cardAnswer, Vec3 target);

    void ToResult();
    void ShowAnswers();
    void WriteDown();
    void ShowScore(int score);
    Task<> playAnimat(std::string one, std::string two);
    Task<> playVomAnimat(std::string one, std::string two, std::string three);
    Task<> ResetCounters();

    Ref<SceneObject> gameCard;  // the row of cards, each with a picture "Word"
    Ref<KeyframePlayer> kuang, laba, boll, men;
    Ref<Text> questionTxt, countTxt;
    Ref<ArmatureView> vom;
    Ref<SceneObject> back, resultPlane;
    Ref<SceneObject> plane;  // a cell for each answer, with "Word" and "Wrong"
    Ref<Text> person, personTxt;
    Ref<KeyframePlayer> jiangbei;
    Ref<ArmatureView> vom2;
    Ref<SceneObject> jxxxBtn, jxcsBtn;  // the way on after a test of the latest characters, and after a chosen one
    Ref<AudioSource> audio, audioBG, audioSay, audioPlay;

    bool isOnlyModel = false;
    std::vector<ChineseDictionaryInfo> dataDict;      // the characters, in their own order
    std::vector<ChineseDictionaryInfo> list;          // the same, as the cards show them now
    std::vector<ChineseDictionaryInfo> questionList;  // still to be asked
    int count = 0;                                    // of the question that is asked, from 1
    int questionID = 0;                               // its character
    bool canThouch = false;
    std::map<int, int> worngDict;                     // the character, by the question that was answered wrongly
    TaskHandle playing;
};
