/*
 * Runs a round against walking monsters and then a boss. MonsterManager adds copies, deals out the
 * words and lets all walk after a greeting. Each defeat goes through Dead, which finds the target
 * with Accept and lowers GlobeManager's shared count from 0: at kAllMonsters SendBoss switches to
 * the boss, and at kBossBeaten Win saves the result and shows the end. CourseAction halts the
 * monsters for the tutorial until the first one is beaten. GameOver is the other way out and
 * clears the field for the lost picture.
 */
#include "courses/english/talk/monster_game.h"

#include <numeric>

#include "anim/course_finger.h"
#include "anim/idle_life.h"
#include "courses/cards/coins.h"
#include "courses/english/talk/monster_end.h"
#include "courses/english/talk/monster_hero.h"
#include "courses/english/talk/monster_walkers.h"
#include "courses/english/talk/nature_talk.h"
#include "engine/gfx/camera.h"
#include "engine/io/preferences.h"
#include "engine/scene/template.h"
#include "engine/skeleton/armature_view.h"
#include "engine/system/random.h"
#include "progress/stores/english_study_progress_service.h"

SC_CLASS(NatureTalk::GlobeManager, Component, _instance, enemies_count, player, GetOffset, GameOver)
SC_CLASS(NatureTalk::MonsterManager, Component, _instance, monsters, boss, boom_effect, spacing, recept_str, isBan, isBossLevel, isFirstMonster, is_course)
SC_CLASS(NatureTalk::ClipManager, Component, Interface, clips, other_clip)
SC_CLASS(NatureTalk::TextureManager, Component, _instance, sprites, hint, curent, IsLast)
SC_CLASS(NatureTalk::BackgroundMusicManager, Component, _instance, player, clips)
SC_CLASS(NatureTalk::SeasonRandomer, Component, _instance, sprites, current_sprite)
SC_CLASS(NatureTalk::CourseAction, Component, finger, trigger_point, isTrigger)

namespace NatureTalk {
namespace {

constexpr float kHalfHeight = 3.6f, kNarrowestHalf = 4.8f;  // of the picture, in units
constexpr size_t kCopies = 2;

// Half the visible width in units: a 16:9 screen gives 1.78 * 3.6 = 6.4.
float HalfWidth() { return Camera::Main()->Aspect() * kHalfHeight; }

// Removes what it draws, so repeated calls on one list don't give the same entry twice. The list
// must not be empty.
template <class T> size_t TakeRandom(std::vector<T>& from, T& taken) {
    size_t index = size_t(Random::Int(0, int(from.size())));
    taken = from[index];
    from.erase(from.begin() + ptrdiff_t(index));
    return index;
}

}  // namespace

// ---------- The game

void GlobeManager::OnWake() {
    _instance = this;
    // The count is static and would otherwise carry over from the last game. Defeats take it below
    // zero.
    enemies_count = 0;
}
void GlobeManager::PlayAudio(const Shared<AudioClip>& clip) {
    if (clip) player->Play(clip);
}
// How much wider each side is than on the narrowest screen: 0 at 4:3, and 6.4 - 4.8 = 1.6 at 16:9.
float GlobeManager::GetOffset() const { return HalfWidth() - kNarrowestHalf; }

void GlobeManager::GameOver() {
    auto& game = *MonsterManager::_instance;
    // Has to come before the monsters are hidden, because StopAll passes over inactive ones.
    game.StopAll();
    for (auto& monster : game.monsters) monster->SetActive(false);
    LifeManager::ProxyFace->object->SetActive(false);
    EnergyManager::ProxyFace->object->SetActive(false);
    game.boss->Need<BossMove>()->StopMove();
    game.boss->SetActive(false);
    // A lost game also counts as having seen the tutorial.
    Preferences::SetInt(MonsterManager::kTutorialDone, 1);
    GameSetTexture::_instance->SetUpGameOverSprite(SeasonRandomer::_instance->current_sprite->name);
}

// ---------- The monsters

void MonsterManager::OnWake() { _instance = this; }
void MonsterManager::OnStart() {
    // The copies must exist before the words are dealt out, or they would get none.
    AddCopies();
    RandomWordBringer();
    Start(Greet());
}

Vec3 MonsterManager::GetPostion() const { return {HalfWidth() + 1.42f, -2.55f, 0}; }

void MonsterManager::AddCopies() {
    std::erase(monsters, nullptr);  // scenes leave room for the copies
    // Draws from a separate list, so the two copies come from different monsters and a copy isn't
    // copied again.
    auto originals = monsters;
    for (size_t i = 0; i < kCopies && !originals.empty(); ++i) {
        Ref<SceneObject> original;
        TakeRandom(originals, original);
        auto* copy = Clone(original, original->Parent());
        // A copied tutorial would start the guide a second time.
        if (auto* tutorial = copy->Get<CourseAction>()) Destroy(tutorial);
        Vec3 lane = monsters[i]->Position();
        // The list grows with each copy, so the second one starts farther out. On a 16:9 screen
        // with a spacing of 1 and four monsters, they stand at 7.82 * 4 = 31.3 and 7.82 * 5 =
        // 39.1, each in the lane of an earlier monster.
        copy->SetPosition({GetPostion().x * spacing * float(monsters.size()), lane.y, lane.z});
        monsters.push_back(copy);
    }
}

// No word comes again before all others have been used.
void MonsterManager::RandomWordBringer() {
    std::vector<int> all(TextureManager::_instance->sprites.size()), deck;
    std::iota(all.begin(), all.end(), 0);
    for (auto& monster : monsters) {
        // With 3 words and 5 monsters, the first three get different words and a fresh deck serves
        // the other two. A deck that is still empty after this means that there are no words.
        if (deck.empty()) deck = all;
        if (deck.empty()) return;
        int word = 0;
        TakeRandom(deck, word);
        monster->Need<MonsterMove>()->Show(word);
    }
}

Task<> MonsterManager::Greet() {
    constexpr double kUntilPlaced = 0.04;
    co_await Seconds(kUntilPlaced);
    // The monsters stand still until the greeting has been spoken.
    StopAll();
    auto* voices = EnterClipManager::ProxyFace.Get();
    auto greeting = voices && !voices->clips.empty() ? voices->clips[0] : nullptr;
    GlobeManager::_instance->PlayAudio(greeting);
    co_await Seconds(LengthOf(greeting.Get()));
    LetAllWalk();
}

// The monster named in `recept_str` is left standing, as it is the present target.
void MonsterManager::LetAllWalk() {
    for (auto& monster : monsters)
        if (monster->IsActive() && monster->name != recept_str) monster->Need<MonsterMove>()->ReMove();
}
void MonsterManager::StopAll() {
    for (auto& monster : monsters)
        if (monster->IsActive()) monster->Need<MonsterMove>()->StopMove();
}

// In the boss level the boss is the target whatever the name says. Before that the result is null
// if no monster bears the name, and Dead then does nothing.
SceneObject* MonsterManager::Accept() const {
    if (isBossLevel) return boss;
    for (auto& monster : monsters)
        if (monster->name == recept_str) return monster;
    return nullptr;
}

void MonsterManager::Sort(SceneObject* target) {
    auto place = std::find(monsters.begin(), monsters.end(), target);
    // Moves the target to the end and keeps the order of the rest: A B C D with target B becomes A
    // C D B. Recovery relies on this when it removes the last entry.
    if (place != monsters.end()) std::rotate(place, place + 1, monsters.end());
}
void MonsterManager::Recovery(SceneObject* target) {
    // The last monster stays in the list even when beaten, so the list doesn't become empty here.
    if (monsters.size() < 2) return;
    Sort(target);
    monsters.pop_back();
}

void MonsterManager::Dead() {
    auto* target = Accept();
    if (!target) return;
    boom_effect->object->SetPosition(target->Position());
    boom_effect->Play("1", 1);
    if (!isBossLevel) return LoseMonster(target);
    // Each hit on the boss lowers the count by one, so it equals kBossBeaten only once and further
    // hits can't start Win again.
    if (--GlobeManager::enemies_count == GlobeManager::kBossBeaten && GlobeManager::_instance->Decide()) Start(Win());
}

void MonsterManager::LoseMonster(SceneObject* monster) {
    // Read before the count changes below: 0 means that nothing has been beaten yet.
    bool isFirst = GlobeManager::enemies_count == 0;
    // Noted before EndAll destroys the component; Win needs it to record the tutorial as done.
    is_course = is_course || monster->Get<CourseAction>();
    Recovery(monster);
    monster->SetActive(false);
    // The last monster remains in the list, and with its name still set Accept would return it
    // again.
    recept_str.clear();
    if (isFirst) {
        // HideGuide reaches the fingers through the tutorial components, so it has to run before
        // EndAll destroys them. Then the monsters, which the tutorial had halted, may walk.
        CourseAction::HideGuide();
        CourseAction::EndAll();
        LetAllWalk();
    }
    if (--GlobeManager::enemies_count == GlobeManager::kAllMonsters) Start(SendBoss());
}

Task<> MonsterManager::SendBoss() {
    constexpr double kPause = 0.9 + 0.5;
    // Waits for the full length of the voice's clip and 1.4 seconds more: after a clip of 2
    // seconds the boss comes at 3.4.
    co_await Seconds(LengthOf(GlobeManager::_instance->player->clip.Get()) + kPause);
    LifeManager::ProxyFace->FullLife();
    isBossLevel = true;
    EnergyManager::ProxyFace->ShowBoss();
}

// ---------- Won

// Saves the success before the cheering, during which a child may leave.
Task<> MonsterManager::Win() {
    int level = EnglishNatureTalkSceneHelper::LevelId;
    EnglishStudyProgressService::getInstance().UpdateProgressForLevel(level, EnglishStudyType::Spell, 1);
    if (is_course) Preferences::SetInt(kTutorialDone, 1);
    coins = EarnCoins(AddGoldType::Spell, level);
    auto figure = boss->Need<BossMove>()->anim;
    figure->Play("3", 1);
    co_await Seconds(figure->Duration("3"));
    EnergyManager::ProxyFace->anim->Play("12", 1);
    Async<> cheered;
    RoleManager::_instance->win([cheered] { cheered.Resolve(); });
    co_await cheered;
    co_await Seconds(1);
    LifeManager::ProxyFace->object->SetActive(false);
    EnergyManager::ProxyFace->object->SetActive(false);
    GameSet();
}

void MonsterManager::GameSet() {
    float cheer = GameSetTexture::_instance->SetUpSprite(SeasonRandomer::_instance->current_sprite->name);
    // The coins appear when the voice ends, so they don't cover the cheering.
    After(cheer, [this] { ShowCoins(coins, [] {}); });
}

// ---------- Seasons

void BackgroundMusicManager::Play(Shared<AudioClip> clip) {
    player->loop = true;
    player->Play(std::move(clip));
}
void BackgroundMusicManager::StepBack(float seconds) {
    // Scales the volume instead of setting it, so overlapping voices undo each other in any order:
    // 0.5 goes to 0.2 and 0.08, then back to 0.2 and 0.5.
    player->volume *= 0.4f;
    After(seconds, [this] { player->volume /= 0.4f; });
}

void SeasonRandomer::RandomSeason() {
    int season = Random::Int(0, int(sprites.size()));
    // One index picks both ground and music, so the two lists need the same order. A season
    // without a clip leaves the music as it was.
    for (auto& ground : sprites) ground->SetActive(false);
    current_sprite = sprites.at(size_t(season));
    current_sprite->SetActive(true);
    auto& music = *BackgroundMusicManager::_instance;
    if (size_t(season) < music.clips.size()) music.Play(music.clips[size_t(season)]);
}

// ---------- The tutorial

void CourseAction::OnStart() {
    // One unit inside the right edge, 5.4 on a 16:9 screen, so the guide starts once the monster
    // has come into view.
    trigger_point = HalfWidth() - 1;
    if (!Preferences::Has(MonsterManager::kTutorialDone)) Preferences::SetInt(MonsterManager::kTutorialDone, 0);
    if (Preferences::GetInt(MonsterManager::kTutorialDone) == 1) EndAll();
}

void CourseAction::OnFrame() {
    // The monsters come from the right, so x falls until it passes the point. The flag lets the
    // guide start only once.
    if (isTrigger || object->Position().x >= trigger_point) return;
    isTrigger = true;
    auto* mask = Spawn("Prefabs/NatureTalk/GuideMaskNoUi");
    mask->name = "GuideMaskNoUi";
    Vec3 place = object->Position();
    mask->SetPosition(place);
    auto* voices = EnterClipManager::ProxyFace.Get();
    if (voices && voices->clips.size() > 1) GlobeManager::_instance->PlayAudio(voices->clips[1]);
    constexpr float kBelowFace = 0.5f;
    if (CourseFinger::ProxyFace) CourseFinger::ProxyFace->ShowFinger(place.x, place.y - kBelowFace, place.z);
    Init();
}
void CourseAction::Init() {
    // All monsters wait here until LoseMonster sets them walking after the first defeat.
    MonsterManager::_instance->StopAll();
    if (!finger) return;
    finger->object->SetActive(true);
    finger->Play("1", 0);
}

void CourseAction::HideGuide() {
    // The mask is found by the name that OnFrame gave it, so the two must stay the same.
    if (auto* mask = Find("GuideMaskNoUi")) Destroy(mask);
    if (CourseFinger::ProxyFace) CourseFinger::ProxyFace->Dispose();
    for (auto* tutorial : FindAll<CourseAction>(true))
        if (tutorial->finger) tutorial->finger->object->SetActive(false);
}
void CourseAction::EndAll() {
    for (auto* tutorial : FindAll<CourseAction>(true)) Destroy(tutorial);
}

}  // namespace NatureTalk
