/*
 * Runs the writing of a letter as a chain of callbacks, one stroke at a time. ShowTips draws the
 * way, DrawReadyLine(true) then brings out the number and the things to pick up, and
 * PickupThingsShowOverEvent drops the friend in and says the letter. DrawReadyLine(false) ends the
 * stroke, but the next one waits until OnFrame sees the finger lifted. OnWake sets _instance,
 * through which the other classes here reach the game.
 */
#include "courses/letters/game_controller.h"

#include "courses/literacy/writing/tracing.h"
#include "courses/pinyin/level_manager.h"
#include "engine/gfx/camera.h"
#include "engine/input/input.h"
#include "engine/scene/resources.h"
#include "engine/scene/template.h"

SC_CLASS(TipsIndex, Component, ShowIndex)
SC_CLASS(AudioController, Component, m_LetterAudio, saysItAtEachStroke, PlayerLetterAudio)
SC_CLASS(GameController, Component, m_Paths, m_TipsLines, m_ReadyLine, m_TouchLines, m_TipsIndex, m_Player, m_PickupThingsController,
         m_ParticleIndex, IsTouchEnabled, IsGameOver, DrawReadyLine, PickupThingsShowOverEvent, DrawOverEvent, ShowTips, GameOver)

namespace {
constexpr float kGrowth = 5, kNearlyThere = 0.05f;
constexpr float kWidestAspect = 2.1657407f, kHalfHeight = 3.6f;  // wider screens show no more than this
}  // namespace

// ---------- Numbers and sound

void TipsIndex::ShowIndex() {
    // Gathered at the first stroke; by then LetterScene, on waking, has added its numbers.
    if (m_TipsIndexs.empty())
        for (auto* marker : object->GetAllBelow<SpriteView>(false)) m_TipsIndexs.push_back(marker->object);
    if (m_CurrentIndex < std::ssize(m_TipsIndexs)) m_CurrentTips = m_TipsIndexs[size_t(m_CurrentIndex++)];
}

void TipsIndex::OnFrame() {
    if (!m_CurrentTips) return;
    Vec3 whole = GameController::_instance->HasNewLayout() ? kSmallScale : Vec3(1, 1, 1);
    // Each frame covers a share of what is left: at 60 frames a second 5 / 60, a twelfth. Clamp01
    // keeps a frame longer than 0.2 s from overshooting.
    Vec3 scale = Lerp(m_CurrentTips->LocalScale(), whole, Clamp01(kGrowth * Time::Delta()));
    // Growth slows down towards its end and would hardly arrive, so the last 0.05 is a jump.
    bool isThere = Distance(scale, whole) <= kNearlyThere;
    m_CurrentTips->SetLocalScale(isThere ? whole : scale);
    if (isThere) m_CurrentTips = nullptr;
}

void AudioController::PlayerLetterAudio() {
    if (m_HadLetterAudioPlay && !saysItAtEachStroke && !GameController::_instance->SaysLetterAtEachStroke()) return;
    PlayOnce(m_LetterAudio);
    m_HadLetterAudioPlay = true;
}

// ---------- The game

bool GameController::HasNewLayout() const { return LevelManager::getInstance().GetIsNewWriteVersion(); }
Shared<AudioClip> GameController::PickupSound() const { return Load<AudioClip>("Audios/Write/Pickup"); }

void GameController::OnWake() {
    _instance = this;
    m_WriteOverClip = Load<AudioClip>("Audios/Write/WriteOver");
    if (HasNewLayout()) FitWideScreens();
}

void GameController::FitWideScreens() {
    float aspect = Need<Camera>()->Aspect();
    if (aspect <= kWidestAspect) return;
    auto* model = Find("SmallWordAnimation/Camera", true);
    // The width shown is aspect times height, so a smaller height holds it at that of the widest
    // aspect: for 2.4, 2.1657 * 3.6 / 2.4 gives a half height of 3.25.
    for (auto* camera : {Get<Camera>(), model ? model->Get<Camera>() : nullptr})
        if (camera) camera->halfHeight = kWidestAspect * kHalfHeight / aspect;
}

void GameController::OnStart() {
    if (m_Paths.empty()) return Leave();  // the log says why
    if (m_ParticleIndex >= 0 && m_ParticleIndex < 6)
        m_TouchingParticle = Spawn("Particles/TouchingPatical_" + std::to_string(m_ParticleIndex + 1))->Need<Particles>();
    m_WriteOverParticle = Spawn("Particles/WriteOverPartical")->Need<Particles>();
    m_LiHuaAnimation = Spawn("Particles/LihuaAnimation")->Need<ArmatureView>();
    Begin();
}

Task<> GameController::ShowTips() {
    m_Player->Hide();
    if (m_CurrentWriteTimes > 0 && m_PickupThingsController) m_PickupThingsController->Hide();
    co_await Seconds(1);
    auto stroke = size_t(m_CurrentWriteTimes);
    m_TipsLines.at(stroke)->object->SetActive(true);
    m_TipsLines[stroke]->StartDrawLine(m_Paths.at(stroke).Get());
}

void GameController::DrawReadyLine(bool isStart, Vec3 playerStartPos) {
    auto& ink = *m_ReadyLine.at(size_t(m_CurrentWriteTimes));
    if (!isStart) {
        IsTouchEnabled = false;
        ink.DrawEnd();
        return DrawOverEvent();
    }
    ink.DrawStart();
    if (m_TipsIndex) m_TipsIndex->ShowIndex();
    m_PlayerStartPos = playerStartPos;
    // OnFrame has set m_LastWriteTimes to the current stroke by now, so both indexes agree.
    // Without things to show, the friend comes at once.
    if (m_PickupThingsController) m_PickupThingsController->ShowByIndex(m_LastWriteTimes);
    else PickupThingsShowOverEvent();
}

void GameController::PickupThingsShowOverEvent() {
    m_Player->Show(m_PlayerStartPos);
    m_TouchLines.at(size_t(m_CurrentWriteTimes))->Init();
    if (auto* audio = Get<AudioController>()) audio->PlayerLetterAudio();
}

void GameController::DrawOverEvent() {
    // With three paths the index goes 0, 1, 2 and then stays at 2, so it remains valid for the
    // lists after the game is over.
    if (m_CurrentWriteTimes + 1 < std::ssize(m_Paths)) ++m_CurrentWriteTimes;
    else m_IsGameOver = true;
}

void GameController::OnFrame() {
    Vec3 finger = CCWrite::FingerInWorld();
    bool hasLetGo = Input::PointerWentUp();
    // The two differ from the end of a stroke until the finger lifts; making them equal here
    // starts the next stroke just once.
    if (hasLetGo && m_LastWriteTimes != m_CurrentWriteTimes) {
        Start(ShowTips());
        m_LastWriteTimes = m_CurrentWriteTimes;
        Praise(finger);
    }
    if (m_TouchingParticle) {
        if (Input::PointerWentDown()) m_TouchingParticle->Play();
        if (Input::PointerIsHeld() || hasLetGo) m_TouchingParticle->object->SetPosition(finger);
        if (hasLetGo) m_TouchingParticle->Stop();
    }
    if (!hasLetGo || !m_IsGameOver) return;
    // The last stroke doesn't move the index, so it is praised here. The count stops further
    // praise for taps during the ending.
    if (m_OverParticalTimes < std::ssize(m_Paths)) Praise(finger);
    // Later releases get here too; the flag lets just the first one start the ending.
    if (!std::exchange(m_IsChangingScene, true)) Start(GameOver());
}

void GameController::Praise(Vec3 place) {
    ++m_OverParticalTimes;
    PlayOnce(m_WriteOverClip);
    m_WriteOverParticle->object->SetPosition(place);
    m_WriteOverParticle->Play();
}

Task<> GameController::GameOver() {
    ScenesController::GetInstance().RecordScene();
    co_await Seconds(1.2);
    PlayOnce(Load<AudioClip>("Audios/Write/GameOver"));
    ShowFireworks();
    co_await Seconds(4);
    Leave();
}

void GameController::Leave() { ScenesController::GetInstance().ChangeScene(); }

void GameController::ShowFireworks() { m_LiHuaAnimation->Play("1", 1); }
