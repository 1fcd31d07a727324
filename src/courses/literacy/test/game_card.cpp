/*
 * Runs a test with five cards that ask for the characters of the five levels before it. OnWake
 * reads the questions from a text asset, OnStart builds the cards, and ShowKp asks the question at
 * `kpCount`. A tap leads to AnswerRight, which advances to the next question, or to AnswerWrong,
 * which may let the child try again. `isKp` says whether taps count, and `asking` holds the one
 * running sequence of a question, which must be stopped before another takes over. The owner
 * follows through the Action callbacks and calls ShowKp for each question.
 */
#include "courses/literacy/test/game_card.h"

#include "base/file_util.h"
#include "courses/level/level_scene_helper.h"
#include "courses/level/toolbar.h"
#include "courses/literacy/never_together.h"
#include "courses/literacy/test/exam_result.h"
#include "engine/input/event_system.h"
#include "engine/io/files.h"
#include "engine/motion/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/resources.h"
#include "engine/system/random.h"
#include "hotfix/bundle_cache.h"
#include "progress/characters/chinese_dictionary_service.h"
#include "progress/level_lists.h"
#include "shell/audio_helper.h"

SC_CLASS(GameCard, Component, (ShowKp, int), (ShowKp, int, bool, const std::string&), DownKp, GetRandomNum, LoadFile, wrongNum, isClick,
         ActionChooseTrueAfterClicking, ActionChooseTrue, ActionChooseFalse, ActionFalseDown, totalNumber, kpCount, ciStr, kpNums, kpRandNums,
         prefab1, kpObjs)

namespace {

using Helper = LevelSceneHelper;

constexpr int kCards = 5;
constexpr int kLastByEar = 5;  // the last questions are spoken only
constexpr int kFirstTest = 6;  // up to this level, a hand helps
constexpr float kStep = 1.7f;  // distance between cards
constexpr Vec2 kCardSize{1.2f, 1.55f};
constexpr Vec3 kBelow{0, -5, 0}, kUp{0, -2.5f, 0}, kTipsFromCard{0.68f, -0.6f, 0};
constexpr float kTipsSize = 0.6f;  // so that the whole hand is visible below the card
constexpr float kMoveSeconds = 0.35f;
constexpr int kCardOrder = 4000, kTipsOrder = 5000;

// The animations of a card are numbered, five for each value; these count back from the last of the five.
constexpr int kTurn = 4, kSettle = 3, kCheer = 2, kRefuse = 1;

// The middle slot lies at 0: slot 0 is at x = -3.4 and slot 4 at 3.4.
Vec3 PlaceOf(int slot) { return {(float(slot) - kCards / 2) * kStep, 0, -1}; }

// In a test at level 12, values 1 to 5 stand for levels 7 to 11. ExamResult counts the same way,
// and the two have to agree.
std::string CharacterOf(int value) {  // `value` counts from 1
    auto* character = ChineseDictionaryService::getInstance().GetChineseByLevelId(Helper::LevelId - kCards - 1 + value);
    return character ? character->word : "";
}
std::string TextOf(const std::vector<int>& values) {
    std::string text;
    for (int value : values) text += CharacterOf(value);
    return text;
}

// Text that is not a number counts as 0, and larger or negative numbers are limited to the range 0
// to 1000.
int NumberIn(const std::string& text) {
    int64_t number = 0;
    return ParseNumber(Trim(text), number) ? int(std::clamp<int64_t>(number, 0, 1000)) : 0;
}

}  // namespace

std::string GameCard::LoadFile(const std::string& path) { return FileUtil::LoadFile(path); }

// ---------- Building

void GameCard::OnWake() {
    prefab1 = NewObject("kp", nullptr);
    prefab1->SetPosition(kBelow);
    // Separate sources allow a tap to silence the tip without cutting off the character or the
    // sound of the cards.
    for (auto* player : {&audioPlayer, &TipsPlayer, &soundPlayer}) *player = prefab1->Add<AudioSource>();
    // Greater than 0 if the level was left in the middle of the test; GoTo stores it.
    kpCount = Helper::KpCount;
    if (auto plan = ResourcesUtil::Load<TextAsset>("GameCard")) ReadQuestions(plan->text);
}

void GameCard::OnStart() {
    if (!kpNums.empty()) Start(CreateCards());
}

// The characters take turns in one random order, which all groups share.
void GameCard::ReadQuestions(const std::string& plan) {
    // The parts are the number of questions, a text and the groups. Groups of "3-1,2" give five
    // questions: the first three have `isHides` set, the last two don't, and `groupEnds` becomes
    // 3, 5.
    auto fields = Split(plan, "|");
    if (fields.size() < 3) return LogWarning("GameCard.txt has no questions: " + plan);
    ciStr = fields[1];
    const std::vector all{1, 2, 3, 4, 5};
    // The order starts over after the fifth question, so its first character also follows its
    // last. The text to be checked therefore ends with the first character again.
    auto order = ShufflePolitely(all, [](auto& round) { return TextOf(round) + CharacterOf(round.front()); });
    for (auto& group : Split(fields[2], ",")) {
        auto parts = Split(group, "-");
        for (int i = std::min(NumberIn(parts[0]), kCards); i > 0; --i) {
            // Stored from 0, while the values on the cards and in CharacterOf count from 1.
            kpNums.push_back(order[kpNums.size() % kCards] - 1);
            isHides.push_back(parts.size() > 1 && NumberIn(parts[1]) == 1);
            // Each question has its own arrangement of the cards.
            kpRandNums.push_back(ShufflePolitely(all, TextOf));
        }
        groupEnds.push_back(int(kpNums.size()));
    }
    totalNumber = int(kpNums.size());
    // The questions actually read decide; the number in the text serves only as a check.
    if (totalNumber != NumberIn(fields[0])) LogWarning("GameCard.txt has " + std::to_string(totalNumber) + " questions, not as many as it says: " + plan);
}

// Files are read and the picture is decoded in the background. The folder is passed by value so
// that it outlives the wait. On failure the figure has no skeleton, which callers must check.
Task<GameCard::Figure> GameCard::ReadFigure(std::string folder) {
    co_return co_await InBackground([folder]() -> Figure {
        auto skeleton = ReadFile(folder + "skeleton.json"), atlas = ReadFile(folder + "texture.json"), picture = ReadFile(folder + "texture.png");
        if (!skeleton || !atlas || !picture) return {};
        auto texture = Texture::Decode(*picture);
        if (!texture) LogError("Error Downloading Texture2D " + texture.Error().details);
        if (!texture) return {};
        (*texture)->SetMipmaps(true);
        return {SkeletonData::Parse(*skeleton), Atlas::FromJson(*atlas, *texture)};
    });
}

Task<> GameCard::CreateCards() {
    auto figure = co_await ReadFigure(Helper::GetGameCommonPath() + "GameCard/");
    if (!figure.skeleton) co_return LogError("can't load the cards of a test from " + Helper::GetGameCommonPath());
    // Nothing is awaited between the cards, so Ask, which waits for `kpObjs` to fill, finds all
    // five.
    for (int slot = 0; slot < kCards; ++slot) CreateCard(slot, figure);
}

void GameCard::CreateCard(int slot, const Figure& figure) {
    auto* card = NewObject("KpCard" + std::to_string(slot + 1), prefab1);
    card->SetLocalPosition(PlaceOf(slot));
    auto* view = card->Add<ArmatureView>();
    view->Build(figure.skeleton, figure.atlas, "kapai");
    view->sortingOrder = kCardOrder + slot + 1;
    view->Play("1");
    card->Add<BoxCollider>()->size = kCardSize;
    // Bound to the slot and not to a value, because the value of a card changes with each
    // question.
    card->Add<PointerEvents>()->onDown.Add(this, [this, slot](const PointerEvent&) { Tap(slot); });
    kpObjs.push_back(card);
}

float GameCard::Play(int slot, int part) {
    auto* card = kpObjs[size_t(slot)]->Need<ArmatureView>();
    // For value 2, the turn is animation 6 (5 * 2 - 4), settling 7, the cheer 8 and the refusal 9.
    auto animation = std::to_string(kCards * ValueOf(slot) - part);
    card->Play(animation, 1);
    return card->Duration(animation);
}

void GameCard::MoveCards(bool isUp) { Tween::MoveTo(prefab1, isUp ? kUp : kBelow, kMoveSeconds).Ease(Ease::Linear); }

// ---------- A question

void GameCard::ShowKp(int wrong) { ShowKp(wrong, false, "tips"); }
void GameCard::ShowKp(int wrong, bool isIips, const std::string& tipstr) {
    wrongNum = wrong;
    // The first question of the test has a tip even if the caller asks for none.
    tipstring = isIips || kpCount == 0 ? tipstr : "";
    isKp = false;
    if (!HasQuestion()) return LogWarning("the test has no question " + std::to_string(kpCount + 1));
    // An earlier sequence that kept running could open the new question too soon.
    asking.Stop();
    asking = Start(Ask());
}

// The child can answer while the tip is playing; without a tip, it hears the character first.
Task<> GameCard::Ask() {
    while (kpObjs.empty()) co_await NextFrame();
    co_await Seconds(1);
    hasNums.clear();
    wrongConnt = 0;
    for (int slot = 0; slot < kCards; ++slot) Play(slot, kTurn);
    MoveCards(true);
    // With ten questions, the first five (10 to 6 left) pass true and the last five pass false.
    Helper::ShowSpeaker(Asked(), totalNumber - kpCount > kLastByEar);
    Helper::PlaySpeakerClip(audioPlayer, nullptr, {});  // stops asking for the previous character
    co_await Seconds(1);
    if (!tipstring.empty()) co_await SayTip();
    co_await SayCharacter();
    isKp = true;
    // The question is already open here, so the child may answer while the hand is still loading.
    if (Helper::LevelId <= kFirstTest && kpCount == 0 && !tipsObj) co_await CreateTips();
}

Task<> GameCard::SayTip() {
    isKp = true;
    auto tip = Load<AudioClip>("Audios/" + tipstring);
    TipsPlayer->Play(tip);
    co_await Seconds(LengthOf(tip));
}

// If the pack has no recording, the character is read by the app's own voice.
Task<> GameCard::SayCharacter() {
    auto recording = ReadFile(Helper::GetGameCommonPath() + "Audio/" + std::to_string(Asked()) + ".mp3");
    // A recording that can't be decoded is treated like a missing one.
    auto voice = recording ? AudioClip::Decode(std::move(*recording)).ValueOr(nullptr) : nullptr;
    if (auto character = CharacterOf(Asked()); !voice && !character.empty()) voice = Load<AudioClip>("Audios/Exam/1200/" + character);
    if (Helper::toolbarScript) Helper::PlaySpeakerClip(audioPlayer, voice, {});
    else audioPlayer->Play(voice);
    co_await Seconds(LengthOf(voice));
}

// ---------- An answer

void GameCard::Tap(int slot) {
    TipsPlayer->Stop();
    // Ignored are taps while the question is closed, while the owner has switched clicks off, and
    // on cards already tried for this question.
    if (!isKp || !isClick || !HasQuestion() || std::ranges::count(hasNums, slot)) return;
    isKp = false;
    // Otherwise Ask could go on after the tip and open the question again in the middle of the
    // reaction.
    asking.Stop();
    if (ValueOf(slot) == Asked()) AnswerRight(slot);
    else AnswerWrong(slot);
}

void GameCard::AnswerRight(int slot) {
    Helper::AnswerRightSpeaker();
    HideTips();
    AudioHelper::PlayAudio(soundPlayer, "kapai");
    // `kpCount` advances only after the animations, so the last question is recognized by adding
    // 1. Saving here does not depend on the cheers being watched to the end.
    if (kpCount + 1 == totalNumber && LevelListInfoService::IsExam(Helper::LevelId)) ExamResult::Record(Helper::dicWrong, Helper::dicWrongSecond);
    asking = Start(Succeed(slot));
    if (ActionChooseTrueAfterClicking) ActionChooseTrueAfterClicking(kpCount);
}
Task<> GameCard::Succeed(int slot) {
    co_await Seconds(Play(slot, kCheer));
    co_await Seconds(Play(slot, kSettle));
    bool isGroupOver = std::ranges::count(groupEnds, kpCount + 1);
    // Must be decided before GoTo, as `kpCount` has to be the answered question still.
    if (isGroupOver || isHides[size_t(kpCount)]) Helper::HideSpeaker();
    GoTo(kpCount + 1);
    MoveCards(false);
    // The owner gets the number of the next question here, whereas ActionChooseTrueAfterClicking
    // got the answered one.
    if (ActionChooseTrue) ActionChooseTrue(kpCount);
}

void GameCard::AnswerWrong(int slot) {
    hasNums.push_back(slot);
    Play(slot, kRefuse);
    Helper::SetWrong(kpNums[size_t(kpCount)], kpCount + 1);
    ++wrongConnt;
    // With a limit of 2, the first mistake is corrected and the second is not; the question then
    // stays closed until ShowKp is called. A limit of 0 allows any number of tries.
    if (wrongNum == 0 || wrongConnt < wrongNum) asking = Start(Correct());
    if (ActionChooseFalse) ActionChooseFalse(kpCount);
}
Task<> GameCard::Correct() {
    auto again = Load<AudioClip>("Audios/wrong" + std::to_string(Random::Int(1, 4)));
    audioPlayer->Play(again);
    co_await Seconds(LengthOf(again));
    co_await SayCharacter();
    // The refused card remains in `hasNums`, so only the others can be tapped now.
    isKp = true;
}

void GameCard::DownKp(bool isSkip) {
    isKp = false;
    asking.Stop();
    MoveCards(false);
    HideTips();
    // Finds the first group end beyond the current question. With ends 3 and 5, question 1 skips
    // to 3 and question 3 to 5. Without a skip, the same question comes again.
    auto next = std::ranges::upper_bound(groupEnds, kpCount);
    if (isSkip && next != groupEnds.end()) GoTo(*next);
    // The cards need 0.35 seconds to go down, so they are gone when the owner is told.
    After(1, [this] {
        if (ActionFalseDown) ActionFalseDown(kpCount);
    });
}

// If the scene is opened again in the same level, it continues from here.
void GameCard::GoTo(int question) { Helper::KpCount = kpCount = question; }

// ---------- The hand that points at the first answer

Task<> GameCard::CreateTips() {
    auto figure = co_await ReadFigure(Helper::GetGameCommonPath() + "tips/");
    // The child may have answered during the loading, and a hand would come too late.
    if (!figure.skeleton || !isKp) co_return;
    auto& shown = kpRandNums[size_t(kpCount)];
    int slot = int(std::ranges::find(shown, Asked()) - shown.begin());
    tipsObj = NewObject("Tips", prefab1);
    tipsObj->SetLocalPosition(PlaceOf(slot) + kTipsFromCard + Vec3{0, 0, 1});
    tipsObj->SetLocalScale(kTipsSize);
    auto* hand = tipsObj->Add<ArmatureView>();
    hand->Build(figure.skeleton, figure.atlas, "drt");
    hand->sortingOrder = kTipsOrder;
    hand->Play("2");
}
void GameCard::HideTips() {
    // Only hidden: the object remains, which keeps Ask from creating a second hand.
    if (tipsObj) tipsObj->SetActive(false);
}
