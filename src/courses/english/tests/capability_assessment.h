#pragma once
#include "courses/english/tests/assessment_config.h"
#include "courses/english/tests/spoken_answer.h"

// The test of an English lesson. The child hears words and taps their pictures, says some texts, and then sees on a board
// what it can do; a tap on a row there repeats that question. Results are saved with the last answer, and again with each
// repeated one, always all of them.
//
// Finds its parts by their names in the scene. The components that help it sit on the same object.
class CapabilityAssessment : public Component {
public:
    int Checkpoint = 0;                    // the lesson
    std::vector<int> MyChoice, Judgelist;  // listening: the option tapped, from 1, and 1 if it was right
    std::vector<int> MyChoice2;            // speaking: 1 once it was good
    std::vector<std::string> Myrecording;  // addresses of the latest recordings

    SceneObject* Answer(bool rightly) const;  // what a child would tap now, for stories; none while nothing can be tapped

    void OnStart() override;

private:
    SC_PRIVATE;
    void FindParts();
    int All() const { return int(MyChoice.size() + MyChoice2.size()); }
    bool IsHeard() const { return item < int(MyChoice.size()); }
    size_t Place() const { return size_t(item) - (IsHeard() ? 0 : MyChoice.size()); }  // among the listening or the speaking questions

    bool BoardFollows() const { return ischongce || item + 1 == All(); }

    Task<> Run();
    Task<> game_start();
    Task<> Nextquestion();
    float MarkerPlace() const;
    void Arrangement();
    void Ask();
    Shared<Sprite> Picture(const std::string& name) const;
    void PlayAudio(const std::string& text);
    Task<> Say(std::string text);
    void Play(int clip);

    Task<> Listen();
    void Choose(int option);
    Task<> ExplainButtons();

    Task<> Speak();
    Task<> scoreExpression(double points);

    Task<> gameover();
    Task<> ExplainBoard();
    void FillRow(SceneObject* row, int index) const;
    void clickType(int index);
    void WriteDown();
    Task<> PostSaveresult();

    Ref<AssessmentConfig> Checkpoints;
    Ref<SpokenAnswer> speech;
    Ref<AssessmentGuide> guide;
    Ref<WorldTaps> taps;
    int item = 0;           // the current question: first all listening, then all speaking
    bool ischongce = false;  // the board has been shown, and comes back after each question
    Async<> retake;         // resolves when a row of the board is tapped

    Ref<WorldText> m_Text;
    Ref<AudioSource> effectAudio;
    Ref<ArmatureView> bf, vomscore;
    Ref<SceneObject> hearing, hearingBox1, hearingBox2, spoken, queding, quxiao, heimu, bj2, jindutiao1;
    TaskHandle voice, replay;
};
