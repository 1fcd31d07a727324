/*
 * Takes one spoken answer from the text on the screen to its points. Ask gives time to think,
 * records, and then looks at the taps in each frame: one button hands the recording in, the other
 * records again. The points arrive outside that loop, through ScoreCallback, and setting them is
 * what ends Ask. `isAwaiting` links the two: handing in sets it, and a reply or a new recording
 * clears it, so that replies at other times are dropped.
 */
#include "courses/english/tests/spoken_answer.h"

#include <cmath>

#include "base/native_host.h"
#include "engine/io/preferences.h"
#include "engine/net/http.h"
#include "engine/physics/collider.h"
#include "engine/skeleton/armature_view.h"
#include "shell/game_manager.h"
#include "ui/fitting/fitted_picture.h"

SC_CLASS(SpokenAnswer, Component, Myrecording, Texttwo, Spoken1, luyin, Rdimage, complete, Rerecord, total_record_time, ScoreCallback)

namespace {

constexpr char kNetworkAlert[] = "Assessment_NetworkAlert";
constexpr double kPatience = 10;  // seconds for the host to score, before the child may hand in again

// A child needs longer to get ready for a long text.
double SecondsToThink(const std::string& text) {
    auto length = Decode(text).size();
    // A text of 15 decoded characters gets 1.5 seconds, 16 to 24 get 2, and 25 or more get 3.
    return length < 16 ? 1.5 : length <= 24 ? 2 : 3;
}

}  // namespace

void SpokenAnswer::OnStart() {
    // CheckNetwork alerts only while this is 0, so clearing it lets a new test alert again.
    Preferences::SetInt(kNetworkAlert, 0);
    luyin->object->SetActive(false);
    ShowButtons(false);
}

void SpokenAnswer::OnDisable() {
    if (recordings == 0) return;
    CallHost("resolveStopRecord");
    CallHost("NewStopRecordNative");
}

void SpokenAnswer::CheckNetwork() {
    notnet = Network::Reachability() == Reach::None;
    if (notnet && Preferences::GetInt(kNetworkAlert) == 0) GameManager::Instance()->ShowNetworkAlert("网络不好，请联系家长", kNetworkAlert);
}

void SpokenAnswer::Present(const std::string& text, Shared<Sprite> picture) {
    Texttwo->text = text;
    ShowFitted(*Spoken1, std::move(picture), {3.8f, 2.9f});
    ShowButtons(false);
    luyin->object->SetActive(true);
    luyin->Play("1");
}

Task<double> SpokenAnswer::Ask() {
    co_await Seconds(SecondsToThink(Texttwo->text));
    co_await Record();
    co_await Need<AssessmentGuide>()->Show(AssessmentGuide::Again, Rerecord);
    complete->Need<Collider>()->SetEnabled(true);
    while (!points) {
        // Touched hands out a tap only once, so it is read a single time and compared with both
        // buttons.
        auto* tapped = Need<WorldTaps>()->Touched();
        if (tapped == complete) Submit();
        if (tapped == Rerecord) co_await Record();
        co_await NextFrame();
    }
    ShowButtons(false);
    // Taking the points out leaves `points` empty. Otherwise the next Ask would end without
    // waiting for its own score.
    co_return *std::exchange(points, {});
}

// ---------- A recording

// The host replies to an object by its name, so each further recording renames this one: late replies to earlier recordings
// are lost.
Task<> SpokenAnswer::Record() {
    // Recording again gives up the score that may still be due for the previous recording.
    EndWaiting();
    // The first recording keeps the object's own name, the second makes it bj1-2, the third bj1-3.
    // This has to come before the name is passed to the host below.
    if (recordings++ > 0) object->name = "bj1-" + std::to_string(recordings);
    ShowButtons(false);
    luyin->object->SetActive(true);
    luyin->Play("2", 0);
    CallHost("NewStartRecordNative", {Texttwo->text, object->name, "ScoreCallback"});
    float record_time = 0;
    for (; record_time < total_record_time && Need<WorldTaps>()->Touched() != luyin->object; record_time += Time::Delta()) {
        Rdimage->fillAmount = record_time / total_record_time;
        co_await NextFrame();
    }
    CallHost("NewPlayRecordNative");
    // The last frame can carry the time past the limit, say to 4.02 with a limit of 4, so it is
    // cut before it sets the length of the playback.
    co_await EndRecording(std::min(record_time, total_record_time));
}

// Plays the recording back to the child.
Task<> SpokenAnswer::EndRecording(float seconds) {
    Rdimage->fillAmount = 0;
    luyin->Play("4");
    co_await Seconds(0.3);
    luyin->Play("3", 0);
    co_await Seconds(seconds);
    luyin->object->SetActive(false);
    ShowButtons(true);
}

void SpokenAnswer::ShowButtons(bool isReady) {
    complete->SetActive(isReady);
    Rerecord->SetActive(isReady);
}

// ---------- Its points

SceneObject* SpokenAnswer::HandIn() const { return complete->IsActiveInTree() && complete->Need<Collider>()->IsEnabled() ? complete.Get() : nullptr; }

void SpokenAnswer::Submit() {
    isAwaiting = true;
    complete->Need<Collider>()->SetEnabled(false);
    // Only the button comes back after the wait. `isAwaiting` stays set, so a slow reply to this
    // recording still counts.
    patience = After(kPatience, [this] { complete->Need<Collider>()->SetEnabled(true); });
    // Without a network the answer takes the same path as a reply of the host: the points become
    // -1 and the address "offline".
    if (notnet) ScoreCallback("-1+offline");
    else CallHost("NewStopRecordNative");
}

void SpokenAnswer::EndWaiting() {
    isAwaiting = false;
    patience.Stop();
    complete->Need<Collider>()->SetEnabled(true);
}

void SpokenAnswer::ScoreCallback(const std::string& score) {
    if (!isAwaiting) return Log("ignoring a score that came too late: " + score);
    // Comes before the checks, so that even an unusable reply gives the button back and the child
    // can hand in again.
    EndWaiting();
    if (score.find("error") != std::string::npos) {
        Log("交互失败");
        return GameManager::Instance()->ShowMsg(score);
    }
    auto parts = Split(score, "+");
    double number = 0;
    if (parts.size() < 2 || !ParseNumber(parts[0], number) || !std::isfinite(number)) return Log("--------fenshu-----" + score);
    Myrecording = parts[1];
    // Only the top is limited: 104 becomes 100, while a negative number stays as it is.
    points = std::min(number, 100.0);
}
