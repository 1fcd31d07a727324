/*
 * Runs a quiz of picture pairs. Load fetches the content, requests the files of all questions and
 * waits only for those of the first; Perform then takes the questions one by one. For each it
 * starts Ask as a task of its own and waits on answered, which OnClick resolves after the right
 * tap, so voices and taps run side by side. m_canClick opens and closes the taps, and m_subject_id
 * picks the question that Asked() returns. StopAsking cuts off the running voices before a tap is
 * judged or the question is repeated.
 */
#include "courses/knowledge/parts/question_performance.h"

#include "courses/knowledge/parts/played.h"
#include "engine/input/input.h"

SC_RECORD(QusetionData, question, question_audio, answer1_image, answer1_audio, answer2_image, answer2_audio, correct_image, correct_index)
SC_RECORD(QuestionModel, data, enable_error_alert)
SC_CLASS(QuestionPerformance, IPerformance, questionBar, border, choices, pictures, learning_fireworks, learning_avatar, audio_icon, questionText,
         serialObj, defaultImg, serialImg, other_audio, OnClick, PlayAudioAnimation)

namespace {

// Names under which the voices are played, so that StopAsking can silence each of them: the
// question, the first answer, the second answer and the hint.
constexpr const char* kVoices[] = {"audio_subject", "audio_subject_1", "audio_subject_2", "temp_audio"};
constexpr float kSilentOption = 0.6f;  // seconds for which a picture without a voice is shown

}  // namespace

// ---------- Content

std::vector<std::string> QuestionPerformance::FilesOf(const QusetionData& q) {
    return {q.answer1_image, q.answer2_image, q.question_audio, q.answer1_audio, q.answer2_audio, q.correct_image};
}

Task<bool> QuestionPerformance::Load() {
    for (auto& cheers : {learning_fireworks, learning_avatar}) cheers->object->SetActive(false);  // the child may have left during them
    model = co_await RequestContent<QuestionModel>("v1/question/all", GetItem().item_id, files);
    if (model.data.empty()) co_return false;
    FetchAll();
    ShowMarkers();
    // Only the first question holds up the start; Perform waits for the files of each later one.
    co_await files->WaitFor(FilesOf(model.data[0]), kFilePatience);
    co_return true;
}

// In the order in which they are needed.
void QuestionPerformance::FetchAll() {
    for (auto& q : model.data) {
        for (auto& picture : {q.answer1_image, q.answer2_image, q.correct_image}) files->Picture(picture);
        for (auto& voice : {q.question_audio, q.answer1_audio, q.answer2_audio}) files->Voice(voice);
    }
}

void QuestionPerformance::OnDisable() {
    IPerformance::OnDisable();
    m_canClick = false;
}

// ---------- The questions

void QuestionPerformance::ShowMarkers() {
    // With five markers and four questions the fifth is hidden; all go back to the unanswered
    // look.
    for (size_t i = 0; i < serialObj.size(); ++i) {
        serialObj[i]->object->SetActive(i < model.data.size());
        serialObj[i]->sprite = defaultImg;
    }
}

Task<> QuestionPerformance::Perform(bool again) {
    ShowMarkers();
    for (m_subject_id = 0; m_subject_id < int(model.data.size()); ++m_subject_id) {
        // Load has already waited for the first question, and a repeat doesn't wait at all. A
        // picture that is still missing is filled in by OnFrame.
        if (m_subject_id > 0 && !again) co_await files->WaitFor(FilesOf(Asked()), kFilePatience);
        ShowQuestion();
        co_await Played(questionBar, "QuestionBar_appear");
        co_await Seconds(0.4);
        // Renewed for each question before Ask can open the taps; the resolved one of the previous
        // question would end the wait at once.
        answered = {};
        asking = Start(Ask(again));
        auto answer = answered;
        co_await answer;
        bool isLast = m_subject_id + 1 == int(model.data.size());
        // Posted ahead of the praise, so it doesn't depend on the praise playing to its end.
        if (isLast) Post(Name());
        co_await Celebrate();
        if (isLast) break;
        co_await Seconds(0.3);
        PlayAudio(other_audio[3]);
        questionBar->Play("QuestionBar_disappear");
        co_await Seconds(0.7);
    }
}

void QuestionPerformance::ShowQuestion() {
    auto& question = Asked();
    questionText->text = question.question;
    ShowPicture(0, question.answer1_image);
    ShowPicture(1, question.answer2_image);
    // The comparison gives 1 or 0: an index of 1 makes the second picture right, any other value
    // the first.
    m_currentRight = question.correct_index == 1;
}

void QuestionPerformance::ShowPicture(size_t choice, const std::string& url) {
    pictures[choice]->sprite = files->Picture(url);
    pictures[choice]->SetEnabled(bool(pictures[choice]->sprite));
}

// The pictures can be tapped soon after the voice has begun or, when the questions are repeated, once it has finished.
Task<> QuestionPerformance::Ask(bool waitsForVoice) {
    auto voice = files->Voice(Asked().question_audio);
    audio_icon->Play("2");
    PlayAudio2(kVoices[0], voice);
    co_await Seconds(0.2);
    if (!waitsForVoice) m_canClick = true;
    co_await Seconds(LengthOf(voice));
    audio_icon->Play("idle");
    m_canClick = true;
    co_await ShowOption("QuestionBar_border_shake", kVoices[1], Asked().answer1_audio);
    // A separate task, started before the second answer is spoken, because Ask ends soon after
    // that voice while the hint is still to come. If the voice takes 2 seconds, the hint sounds 5
    // seconds after the voice began.
    hint = Start(PlayHint(LengthOf(files->Voice(Asked().answer2_audio))));
    co_await ShowOption("QuestionBar_border_shake_2", kVoices[2], Asked().answer2_audio);
    border->Play("idle");
}

Task<> QuestionPerformance::ShowOption(const char* movement, std::string voice, std::string sound) {
    auto clip = files->Voice(sound);
    border->Play(movement);
    PlayAudio2(voice, clip);
    // A clip of 1.5 seconds holds the border for 1.6 seconds.
    co_await Seconds(clip ? clip->Length() + 0.1f : kSilentOption);
}

// Any touch from now on cancels the hint.
Task<> QuestionPerformance::PlayHint(float voice) {
    co_await Seconds(voice + 3);
    PlayAudio2(kVoices[3], other_audio[4]);
}

void QuestionPerformance::OnFrame() {
    if (Input::PointerIsHeld()) hint.Stop();
    // Past this point a question is up, so Asked() has a valid index.
    if (!m_canClick) return;
    // Pictures may arrive late.
    if (!pictures[0]->sprite) ShowPicture(0, Asked().answer1_image);
    if (!pictures[1]->sprite) ShowPicture(1, Asked().answer2_image);
}

// Leaves m_canClick as it is, so the pictures can still be tapped after a wrong answer or while
// the question is repeated.
void QuestionPerformance::StopAsking() {
    asking.Stop();
    hint.Stop();
    for (auto* voice : kVoices) Silence(voice);
    audio_icon->Play("idle");
    border->Play("idle");
}

void QuestionPerformance::PlayAudioAnimation() {
    // Ask keeps the icon in state "2" while the question itself is spoken. The speaker is ignored
    // then, but works again while the answers are being named.
    if (!m_canClick || audio_icon->IsInState("2")) return;
    StopAsking();
    asking = Start(Ask(false));
}

// ---------- Answers

void QuestionPerformance::OnClick(int selection) {
    if (!m_canClick) return;
    StopAsking();
    if (selection != m_currentRight) {
        PlayAudio(other_audio[2]);
        PlayAudio(other_audio[5]);
        choices[size_t(selection)]->Play("QuestionBar_border_wrong");
        PlayHelper("sad");
        return;
    }
    // Closed before anything else, so that a second tap can't resolve the same question again.
    m_canClick = false;
    PlayAudio(other_audio[1]);
    if (size_t(m_subject_id) < serialObj.size()) serialObj[size_t(m_subject_id)]->sprite = serialImg;
    // If the picture of the solution hasn't arrived, the tapped one stays.
    if (auto picture = files->Picture(Asked().correct_image)) pictures[size_t(selection)]->sprite = picture;
    choices[size_t(selection)]->Play("right");
    learning_fireworks->object->SetPosition(choices[size_t(selection)]->object->Position());
    PlayHelper("cheer");
    // Comes last because it lets Perform go on to Celebrate, which shows the fireworks at the
    // position set above.
    answered.Resolve();
}

Task<> QuestionPerformance::Celebrate() {
    learning_fireworks->object->SetActive(true);
    co_await Played(learning_fireworks, "idle");
    learning_fireworks->object->SetActive(false);
    PlayAudio(other_audio[0]);
    // Questions 0 and 2 get clip 6, the others clip 7, so four questions alternate 6, 7, 6, 7.
    PlayAudio(other_audio[m_subject_id == 0 || m_subject_id == 2 ? 6 : 7]);
    learning_avatar->object->SetActive(true);
    co_await Played(learning_avatar, "idle");
    learning_avatar->object->SetActive(false);
    co_await Seconds(0.5);
}
