#pragma once
#include "courses/english/talk/follow_talk.h"
#include "engine/ui/image.h"

// The child's turn in the speaking game: the host records and scores it, then the child is praised or asked to try again.
// A page is scored at most twice a day; after two failures the child moves on with a small coin.
namespace FollowTalk {

// Receives the host's reply to a recording: "<score>+<address of the recording>", or something with "error".
class GetScore : public Component {
public:
    static inline Ref<GetScore> _instance;
    static inline std::string _score = "0", Mp3File;
    static inline Action callback;  // runs once, at the next score
    static inline bool hasMicrophone = true;  // if not, the host has told the parents and sends a score without a recording

    void ScoreCallback(const std::string& score);
    void StopListening();  // a reply that the host still sends is ignored

    void OnWake() override { _instance = this; }
    void OnDestroy() override { callback = {}; }

private:
    int answersMissed = 0;
};

class MicManager : public Component {
public:
    static constexpr char kNetworkAlert[] = "FollowTalk_NetworkAlert";  // preference: the parent was told, and wants no reminder
    static inline Ref<MicManager> _instance;
    Ref<SceneObject> mic;  // to be tapped
    Ref<ArmatureView> _animation, _bgAnim;
    Ref<SceneObject> Bg_Image;
    Ref<Image> ring;  // on the microphone; fills up while the child speaks
    int touch_anim = 2, record_anim = 3, save_anim = 1;
    float record_time = 0, total_record_time = 6;
    float local_wait_time = 10;  // seconds to wait for a score
    bool startRecord = false;    // a recording is running
    bool isStartRecord = false;  // its time is running, too; it stops while the skip panel asks

    void Touch();  // begins a recording, or ends it
    void Invite();
    void PlaySkeletonAnim(int id, bool loop);
    void Save();  // ends the page
    void Release();  // gives up the recording, or the wait for its score

    void OnWake() override { _instance = this; }
    void OnStart() override { Rest(); }
    void OnFrame() override;
    void OnDisable() override { Release(); }
    void OnDestroy() override;

private:
    SC_PRIVATE;
    void Record();
    void Check();
    void Rest();
    Task<> Judge();
    Task<> TellNoNetwork();
    Task<bool> AwaitScore();
    Task<> Marking();
    Task<> Reward(int coins);
    Task<> TryAgain();
    Task<> Turn();

    bool hasAnswer = false;
};

// Skips the sentences, if the parents allow it.
class SkipRecord : public Component {
public:
    static inline Ref<SkipRecord> _instance;
    Ref<SceneObject> panel;  // asks whether the child really wants to
    Ref<SceneObject> button;
    bool CanTouch = false;   // only while the child may speak
    int lockLevel = 0;

    void SetLockLevel(int level);
    void ShowSkip() { button->SetActive(true); }
    void Touch();
    void Confirm();
    void Cancel();

    void OnWake() override { _instance = this; }
    void OnStart() override;

private:
    SC_PRIVATE;
    void Ask(bool isAsking);
};

}  // namespace FollowTalk
