#pragma once
#include "engine/audio/audio_source.h"
#include "engine/motion/keyframe_player.h"
#include "engine/skeleton/armature_view.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "progress/characters/chinese_records.h"

// A ball game with five characters. A voice asks for one of them, the child taps its card, and Vom kicks the ball into the net
// or against the post. Characters with a wrong answer are marked for repetition, all others as learned.
class ExamGame : public Component {
public:
    void OnClickCard(int index);
    void OnClickLaba();   // repeats the question
    void OnClickBack();   // asks whether to leave
    void InGame();        // answers no
    void OutGame();       // answers yes
    void ReStartGame();
    void ToMain();

    bool IsAsking() const { return canThouch; }
    int AskedCard() const;  // the index of the right card; -1 while no question is open

    void OnStart() override;
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Init();
    void TakeChosen();
    void TakeLatest();
    void Take(const ChineseDictionaryInfo* character);
    int QuestionCount() const { return int(dataDict.size()) * (isOnlyModel ? 1 : 2); }
    bool IsByEar() const { return isOnlyModel || count > int(dataDict.size()); }  // whether the current question is spoken only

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
    Ref<SceneObject> jxxxBtn, jxcsBtn;  // the way on after a test of the latest characters, and after one of chosen characters
    Ref<AudioSource> audio, audioBG, audioSay, audioPlay;

    bool isOnlyModel = false;
    std::vector<ChineseDictionaryInfo> dataDict;      // the characters in their original order
    std::vector<ChineseDictionaryInfo> list;          // the same characters in the order of the cards
    std::vector<ChineseDictionaryInfo> questionList;  // still to be asked
    int count = 0;                                    // number of the current question, from 1
    int questionID = 0;                               // the word id of its character
    bool canThouch = false;
    std::map<int, int> worngDict;                     // wrong answers: question number → word id
    TaskHandle playing;
};
