#pragma once
#include "courses/english/talk/follow_talk.h"
#include "engine/ui/image.h"

// The child's turn in the speaking game: it is recorded, scored by the host, and praised or asked to try again. A page is scored
// twice a day at most; whoever has failed twice goes on with a small coin.
namespace FollowTalk {

// Hears what the host says to a recording: "<score>+<address of the recording>", or something with "error".
class GetScore : public Component {
public:
    static inline Ref<GetScore> _instance;
    static inline std::string _score = "0", Mp3File;
    static inline Action callback;  // whoever waits for the next score, once
    static inline bool hasMicrophone = true;  // else the host has told the parents, and sends a score without a recording

    void ScoreCallback(const std::string& score);
    void StopListening();  // what the host still has to say finds nobody

    void OnWake() override { _instance = this; }
    void OnDestroy() override { callback = {}; }

private:
    int answersMissed = 0;
};

class MicManager : public Component {
public:
    static constexpr char kNetworkAlert[] = "FollowTalk_NetworkAlert";  // the parent was told that there is no network
    static inline Ref<MicManager> _instance;
    Ref<SceneObject> mic;  // to be tapped
    Ref<ArmatureView> _animation, _bgAnim;
    Ref<SceneObject> Bg_Image;
    Ref<Image> ring;  // on it: fills up while the child speaks
    int touch_anim = 2, record_anim = 3, save_anim = 1;
    float record_time = 0, total_record_time = 6;
    float local_wait_time = 10;  // for a score
    bool startRecord = false;    // the child is heard
    bool isStartRecord = false;  // and its time runs

    void Touch();  // begins a recording, or ends it
    void Invite();
    void PlaySkeletonAnim(int id, bool loop);
    void Save();  // the page is done
    void Release();  // nobody is listened to any more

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

// The way past the sentences, for those whose parents allow it.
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
