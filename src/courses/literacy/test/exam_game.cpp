/*
 * Runs the ball game: the child picks the card of the asked character, and the ball goes into the
 * net or against the post. Init gathers up to five characters and queues two rounds of questions.
 * StartGame then deals the cards, SetQuestion asks, OnClickCard judges, and IsRight or IsError
 * plays the kick and calls StartGame again, until the question count is reached and the result
 * shows. The flag canThouch is true only while an answer is awaited, and worngDict collects the
 * mistakes for the score and the stored progress.
 */
#include "courses/literacy/test/exam_game.h"

#include "account/membership.h"
#include "anim/tween_util.h"
#include "base/application_util.h"
#include "base/preference_keys.h"
#include "courses/literacy/characters/character_pictures.h"
#include "courses/level/level_scene_helper.h"
#include "courses/literacy/never_together.h"
#include "courses/literacy/test/exam_select.h"
#include "engine/audio/pronunciation.h"
#include "engine/audio/speech.h"
#include "engine/io/preferences.h"
#include "engine/scene/resources.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/exam_lists.h"
#include "progress/stores/study_progress_service.h"
#include "shell/audio_helper.h"
#include "shell/game_manager.h"
#include "shell/package_scene_helper.h"
#include "shell/scene_pause.h"

SC_CLASS(ExamGame, Component, gameCard, kuang, laba, boll, men, questionTxt, countTxt, vom, back, resultPlane, plane, person, personTxt, jiangbei, vom2,
         jxxxBtn, jxcsBtn, audio, audioBG, audioSay, audioPlay, OnClickCard, OnClickLaba, OnClickBack, InGame, OutGame, ReStartGame, ToMain)

namespace {

// This is both the limit of characters in a game and the number of cells in a row of the result.
constexpr int kCards = 5;
constexpr Vec3 kCardsUp{0, -0.85f, 0}, kCardsDown{0, -3, 0};
constexpr Vec3 kBallRests{2.72f, -1.36f, 0}, kNet{0, 0, 0}, kPost{-1.64f, 0, 0}, kOutOfView{9.59f, 20, 0};

constexpr char kVoices[] = "Exam/1200/";

void Say(AudioSource* source, int wordId) {
    auto* character = ChineseDictionaryService::getInstance().GetChineseByWordId(wordId);
    if (character) AudioHelper::PlayAudio(source, kVoices + character->word);
}

// True for homophones such as 他 and 她, unless a whole word is spoken for them.
bool SoundAlike(const std::string& one, const std::string& other) {
    return NumberedPinyin(SpokenText(kVoices + one)) == NumberedPinyin(SpokenText(kVoices + other));
}

std::string TextOf(const std::vector<ChineseDictionaryInfo>& characters) {
    std::string text;
    for (auto& character : characters) text += character.word;
    return text;
}

}  // namespace

void ExamGame::OnStart() {
    isOnlyModel = ExamChoice::IsByEar();
    AudioHelper::PlayAudio(audio, "Exam/GameStart");
    AudioHelper::PlayAudio(audioBG, "Exam/bg", true);
    Init();
}
void ExamGame::OnDestroy() {
    ExamChoice::Forget();
    // If the scene goes while the leave dialog is open, the pause it began is ended here.
    if (back && back->IsActive()) ScenePause::End();
}

// Everything left from an earlier game is cleared first, since a replay runs through here too.
void ExamGame::Init() {
    dataDict.clear();
    list.clear();
    questionList.clear();
    worngDict.clear();
    count = questionID = 0;
    canThouch = false;
    kuang->object->SetActive(false);
    countTxt->object->Parent()->SetActive(false);  // hidden until the first question
    bool isChosen = ExamChoice::WasMade();
    jxxxBtn->SetActive(!isChosen);
    jxcsBtn->SetActive(isChosen);
    if (isChosen) TakeChosen();
    else TakeLatest();
    // Without a known character there is nothing to ask, so the game leaves before its first timer
    // starts.
    if (dataDict.empty()) return ToMain();
    if (IsRude(TextOf(dataDict))) dataDict = ShufflePolitely(dataDict, TextOf);
    // The first round is checked together with the second that follows it, so no rude word forms
    // across the seam either. Characters A, B, C with a first round of C, A, B are asked as C, A,
    // B, A, B, C; the second round keeps the order of dataDict, which the result rows use too.
    questionList = ShufflePolitely(dataDict, [this](auto& firstRound) { return TextOf(firstRound) + TextOf(dataDict); });
    questionList.insert(questionList.end(), dataDict.begin(), dataDict.end());
    vom->Play("常态", 0);
    playing = Start(LateStartGame());
}

void ExamGame::Take(const ChineseDictionaryInfo* character) {
    // Unknown and repeated characters are skipped, as are those beyond the fifth: the ids 3, 3, 8
    // give two cards.
    bool isNew = character && std::ranges::none_of(dataDict, [&](auto& known) { return known.wordId == character->wordId; });
    if (isNew && dataDict.size() < kCards) dataDict.push_back(*character);
}
void ExamGame::TakeChosen() {
    for (int id : ExamChoice::WordIds()) Take(ChineseDictionaryService::getInstance().GetChineseByWordId(id));
}
void ExamGame::TakeLatest() {
    auto levels = StudyProgressService::getInstance().GetListNoExam();
    // Starts at the last five levels: of 8 levels it takes places 3 to 7, and of 2 levels both.
    // The minimum keeps the unsigned subtraction from wrapping below zero.
    for (size_t i = levels.size() - std::min<size_t>(levels.size(), kCards); i < levels.size(); ++i)
        Take(ChineseDictionaryService::getInstance().GetChineseByWordId(StudyProgressService::GetWordIdForLevleId(levels[i]->LevelId)));
}

// ---------- A question

Task<> ExamGame::LateStartGame() {
    co_await Seconds(3);
    StartGame();
}

void ExamGame::StartGame() {
    // SetQuestion raises the count, so after the last answer it equals the total and the result
    // follows.
    if (count >= QuestionCount()) return ToResult();
    // The cards are dealt anew for each question. A card's index is its place in this list, which
    // OnClickCard relies on.
    list = ShufflePolitely(dataDict, TextOf);
    for (int i = 0; i < gameCard->ChildCount(); ++i) {
        bool isUsed = size_t(i) < list.size();
        gameCard->Child(i)->SetActive(isUsed);
        if (isUsed) gameCard->Child(i)->FindBelow("Word")->Need<Image>()->sprite = Load<Sprite>(PictureOf(list[size_t(i)].word));
    }
    GameCardUp();
}
void ExamGame::GameCardUp() {
    for (auto* card : gameCard->GetAllBelow<KeyframePlayer>()) card->Play("1");
    TweenUtil::MoveTo(gameCard, nullptr, kCardsUp, 0.3f);
    playing = Start(SetQuestion());
}
void ExamGame::GameCardDown() { TweenUtil::MoveTo(gameCard, nullptr, kCardsDown, 0.3f); }

Task<> ExamGame::SetQuestion() {
    // The wait lets the cards, which take 0.3 seconds to rise, arrive before an answer is
    // accepted.
    co_await Seconds(1);
    if (questionList.empty()) co_return;
    auto& asked = questionList.front();
    ++count;
    questionID = asked.wordId;
    questionTxt->text = asked.word;
    countTxt->text = std::to_string(count) + "/" + std::to_string(QuestionCount());
    countTxt->object->Parent()->SetActive(true);
    Say(audioSay, questionID);
    // Taps are accepted only from here, when the id and text that they are judged by are set.
    canThouch = true;
    SetBoll();

    kuang->object->SetActive(true);
    questionTxt->object->SetActive(!IsByEar());
    laba->object->SetActive(IsByEar());
    kuang->Play(IsByEar() ? "4" : count == 1 ? "1" : "2");
    if (!IsByEar()) co_return;
    // The second round starts the listening: with five characters this is question 6. Its extra
    // animation gets half a second before the usual one.
    bool isFirstByEar = !isOnlyModel && count == int(dataDict.size()) + 1;
    if (isFirstByEar) {
        laba->Play("1");
        co_await Seconds(0.5);
    }
    laba->Play("2");
}
void ExamGame::SetBoll() {
    // Undoes the last kick, which shrank the ball to 0.6 and left it out of view.
    TweenUtil::ScaleTo(boll->object, nullptr, {0.8f, 0.8f, 0}, 0.1f);
    boll->object->SetPosition(kBallRests);
    boll->Play("1");
}

// Gives -1 while no answer is awaited, or if the asked character isn't among the cards.
int ExamGame::AskedCard() const {
    auto asked = std::ranges::find(list, questionID, &ChineseDictionaryInfo::wordId);
    return canThouch && asked != list.end() ? int(asked - list.begin()) : -1;
}

void ExamGame::OnClickCard(int index) {
    if (!canThouch || index < 0 || size_t(index) >= list.size()) return;
    AudioHelper::PlayAudio(audioPlay, "Exam/click");
    // By ear, a homophone's card is as right as the asked one, because the child can't hear a
    // difference; when the character is shown, only its own card counts. This must come before
    // canThouch is cleared, since AskedCard would then give -1.
    bool isRight = index == AskedCard() || (IsByEar() && SoundAlike(list[size_t(index)].word, questionTxt->text));
    canThouch = false;
    if (!isRight) {
        // The key is the question's number, so a character missed in both rounds is kept twice:
        // with five characters, perhaps under 2 and 8.
        worngDict.emplace(count, questionID);
        Log("答错了：" + std::to_string(count) + questionTxt->text);
    }
    questionList.erase(questionList.begin());
    // The last mistake is already in worngDict here, so the stored progress includes it.
    if (count == QuestionCount()) WriteDown();
    playing = Start(isRight ? IsRight(index) : IsError(index));
}

void ExamGame::OnClickLaba() {
    if (questionList.empty()) return;
    Say(audioSay, questionList.front().wordId);
    laba->Play("2");
}

// ---------- The kick

Task<> ExamGame::Kick(int index, const char* cardAnswer, Vec3 target) {
    gameCard->Child(index)->Need<KeyframePlayer>()->Play(cardAnswer);
    co_await Seconds(1);
    GameCardDown();
    vom->Play("向左踢");
    co_await Seconds(1);
    AudioHelper::PlayAudio(audioPlay, "Exam/ti");
    boll->Play("2");
    TweenUtil::MoveTo(boll->object, nullptr, target, 0.5f);
    TweenUtil::ScaleTo(boll->object, nullptr, {0.6f, 0.6f, 0}, 0.5f);
    // Slightly longer than the ball's flight of 0.5 seconds, so the movement is over before the
    // ball is put out of view.
    co_await Seconds(0.6);
    boll->object->SetPosition(kOutOfView);
}

Task<> ExamGame::IsRight(int index) {
    co_await Kick(index, "3", kNet);
    AudioHelper::PlayAudio(audioPlay, "Exam/ye");
    men->Play("进网掉下");
    vom->Play("踢中转正开心");
    co_await Seconds(2);
    vom->Play("常态", 0);
    StartGame();
}

Task<> ExamGame::IsError(int index) {
    co_await Kick(index, "4", kPost);
    vom->Play("不中，可惜");
    AudioHelper::PlayAudio(audioPlay, "Exam/error");
    men->Play("踢到左门框弹走");
    co_await Seconds(0.6);
    men->Play("门框");
    co_await Seconds(0.3);
    vom->Play("常态", 0);
    co_await Seconds(2);
    StartGame();
}

// ---------- The result

void ExamGame::ToResult() {
    resultPlane->SetActive(true);
    ShowAnswers();
    // The share of mistakes is rounded, then taken from 100: 3 wrong of 10 give 70, and 1 wrong of
    // 3 gives 67.
    ShowScore(100 - int(std::lround(100.0 * double(worngDict.size()) / QuestionCount())));
}

// The upper row shows the answers of the first round, the lower one those of the second.
void ExamGame::ShowAnswers() {
    constexpr float kOneRow = -60, kTwoRows = -10;
    plane->SetLocalPosition({0, isOnlyModel ? kOneRow : kTwoRows, 0});
    for (int cell = 0; cell < plane->ChildCount(); ++cell) {
        // Cell 7 is place 2 of the lower row. Places without a character are hidden, as is the
        // whole lower row in a game of one round.
        size_t place = size_t(cell % kCards);
        bool isSecond = cell >= kCards;
        auto* answer = plane->Child(cell);
        answer->SetActive(place < dataDict.size() && !(isSecond && isOnlyModel));
        if (!answer->IsActive()) continue;
        auto& character = dataDict[place];
        answer->Need<Image>("Word")->sprite = Load<Sprite>(PictureOf(character.word));
        answer->Need("Wrong")->SetActive(std::ranges::any_of(worngDict, [&](auto& wrong) {
            // The question's number tells its round: with three characters, question 4 already
            // belongs to the second, although each row still has five cells.
            return wrong.second == character.wordId && (wrong.first > int(dataDict.size())) == isSecond;
        }));
    }
}

// Called with the last answer, since a child may leave before the result shows.
void ExamGame::WriteDown() {
    using Knows = ChineseDictionaryUserInfo;
    int user = Membership::Instance().UserId();
    std::vector<Knows> chineseUsersList;
    for (auto& character : dataDict) {
        // One mistake in either round is enough to mark the character for repeating.
        bool wasWrong = std::ranges::any_of(worngDict, [&](auto& wrong) { return wrong.second == character.wordId; });
        chineseUsersList.push_back(wasWrong ? Knows::ToRepeat(character.wordId, user) : Knows::AllDone(character.wordId, user));
    }
    ChineseDictionaryService::getInstance().UpdateStatus(chineseUsersList);
    Preferences::SetInt(UserDefaultKey::LearnExamTemp, 0);
    Preferences::SetInt(UserDefaultKey::LearnTotalTemp, 0);
    // The request runs on the game manager, because this component may be gone with its scene
    // before the reply comes.
    if (ExamChoice::WasMade()) GameManager::Instance()->Start(ResetCounters());
}

void ExamGame::ShowScore(int score) {
    constexpr int kGood = 70, kFair = 50;
    constexpr char kRed[] = "D43A3A", kBlue[] = "3561C4";
    bool isGood = score >= kGood;
    AudioHelper::PlayAudio(audio, worngDict.empty() ? "Exam/result_1" : "Exam/result_2");
    person->text = ApplicationUtil::SetTextColor(isGood ? kRed : kBlue, std::to_string(score) + "%");
    // The share follows from fixed bands of the score, not from other children's results: no
    // mistakes give 100, a score of 85 gives 80, 65 gives 50 and 40 gives 10.
    int beaten = worngDict.empty() ? 100 : isGood ? 80 : score >= kFair ? 50 : 10;
    personTxt->text = "超过全国" + std::to_string(beaten) + (isGood ? "%的小朋友！" : "%的小朋友,要继续加油啊！");
    Start(isGood ? playAnimat("1", "2") : playAnimat("3", "4"));
    Start(isGood ? playVomAnimat("1", "3", "2") : playVomAnimat("4", "6", "5"));
}
Task<> ExamGame::playAnimat(std::string one, std::string two) {
    jiangbei->Play(one);
    co_await Seconds(jiangbei->StateLength());
    jiangbei->Play(two);
}
Task<> ExamGame::playVomAnimat(std::string one, std::string two, std::string three) {
    vom2->Play(one);
    // The length is read after Play, so that it is that of the animation just started.
    co_await Seconds(vom2->TotalDuration());
    vom2->Play(two, 5);
    co_await Seconds(vom2->TotalDuration());
    vom2->Play(three, 0);
}

Task<> ExamGame::ResetCounters() {
    auto reply = co_await ExamDal::SetExamProgress(0, 0);
    Log(reply.Code == 0 ? "更新进度成功" : "更新进度失败");
}

// ---------- Ways out

void ExamGame::OnClickBack() {
    // The result has its own ways out, and a second tap must not begin another pause.
    if (resultPlane->IsActive() || back->IsActive()) return;
    back->SetActive(true);
    AudioHelper::PlayAudio(audioBG, "Exam/dontGo");
    if (!LevelSceneHelper::ForbidPauseScene) ScenePause::Begin(audioBG.Get(), WhileHere([this] { InGame(); }));
}
void ExamGame::InGame() {
    back->SetActive(false);
    AudioHelper::PlayAudio(audioBG, "Exam/bg", true);
    ScenePause::End();
}
void ExamGame::OutGame() {
    ScenePause::End();
    // The parent is asked only if the setting, on by default, and the entrance both call for it.
    // Otherwise the game leaves at once through ToMain.
    bool asksParent = Preferences::GetInt(UserDefaultKey::ExamNeedVerify, 1) == 1 && ApplicationUtil::examEntrance == 1;
    if (!asksParent) return ToMain();
    AudioHelper::PlayAudio(audio, "Exam/needParent");
    GameManager::Instance()->ShowParentalgate2(WhileHere([] {
        ExamChoice::Forget();
        // Once the parent has agreed, the entrance is cleared, so this condition no longer holds
        // until it is set again.
        ApplicationUtil::examEntrance = 0;
        PackageSceneHelper::LoadMainScene();
    }), {}, {}, "需家长验证是否不进行测试");
}

// The choice isn't forgotten here, so Init takes the same chosen characters again; without a
// choice it reads the latest levels afresh.
void ExamGame::ReStartGame() {
    resultPlane->SetActive(false);
    Log("re startGame");
    Init();
}

// Returns to the screen where the characters were chosen, or to the map.
void ExamGame::ToMain() {
    // Read before Forget drops the choice, as it decides which screen comes next.
    bool wasChosen = ExamChoice::WasMade();
    ExamChoice::Forget();
    if (wasChosen) PackageSceneHelper::LoadScene("ExamListScene");
    else PackageSceneHelper::LoadMainScene();
}
