/*
 * Keeps finished parts in a file until the servers take them, and lets them count as progress
 * meanwhile. `Add` stores a part and wakes the one sending task, which works through the file
 * until nothing but refused parts is left. `Has` looks at both the file and `sent`, so a part
 * doesn't stop counting when it leaves the file.
 */
#include "courses/knowledge/pages/finished_parts.h"

#include "net/pauses.h"
#include "net/api.h"

SC_RECORD(FinishedPart, album_id, item_id, type)

void FinishedParts::Add(const FinishedPart& part) {
    if (std::ranges::none_of(file.Get(), [&](auto& waiting) { return *waiting == part; })) {
        // Saved before sending, so the part outlasts an end of the program.
        file.Add(std::make_shared<FinishedPart>(part));
        (void)file.Save();
    }
    Begin();
}

void FinishedParts::Send() {
    refused.clear();
    Begin();
}
void FinishedParts::Begin() {
    // A running task finds new parts by itself, as it searches the file afresh for each one.
    if (!sending.IsRunning()) sending = StartTask(*this, SendAll());
}

Task<> FinishedParts::Pause() {
    while (isOnItsWay) co_await NextFrame();
    sending.Stop();
    // The caller's own task takes the place of the sender, so `Begin` starts nothing while it
    // runs. Parts added meanwhile are stored, and go with the next `Add` or `Send`.
    sending = co_await ThisTask();
}

void FinishedParts::Forget() {
    sent.clear();
    file.Set({});
    (void)file.Save();
}

Task<> FinishedParts::SendAll() {
    Pauses pauses;
    while (BelongsToCurrentChild()) {
        auto next = std::ranges::find_if(file.Get(), [this](auto& waiting) { return std::ranges::find(refused, *waiting) == refused.end(); });
        if (next == file.Get().end()) co_return;
        // A copy, since the file may change while the reply is awaited.
        auto part = **next;
        HttpForm form;
        form.Add("user_id", UserId());
        form.Add("album_id", std::to_string(part.album_id));
        form.Add("item_id", std::to_string(part.item_id));
        form.Add("type", part.type);
        isOnItsWay = true;
        auto reply = co_await Api(CourseOf(AppType::Knowledge)).Post("v1/progress/save-course-progress", form);
        isOnItsWay = false;
        auto answer = JsonDataHelper::GetStringValue(reply.ok, reply.text);
        if (IsRefusal(answer)) {
            // It stays in the file and still counts as finished; `Send` clears this list and so
            // tries it again.
            refused.push_back(part);
            continue;
        }
        if (answer.Code != 0) {
            // Any other failure keeps the part first in line, and it is tried again after a pause.
            co_await pauses.Next();
            continue;
        }
        sent.push_back(part);
        // Built from the file as it is now, so parts added during the request are kept.
        std::vector<FinishedPart> left;
        for (auto& waiting : file.Get())
            if (*waiting != part) left.push_back(*waiting);
        file.Set(std::move(left));
        (void)file.Save();
    }
}

bool FinishedParts::Has(int item_id, const char* type) {
    auto isIt = [&](const FinishedPart& part) { return part.item_id == item_id && part.type == type; };
    return std::ranges::any_of(sent, isIt) || std::ranges::any_of(file.Get(), [&](auto& part) { return isIt(*part); });
}

ProgressData FinishedParts::Merged(ProgressData progress, int item_id) {
    // This can add a finished part to the servers' progress, but not take one away.
    progress.video |= Has(item_id, "video");
    progress.question |= Has(item_id, "question");
    progress.summary |= Has(item_id, "summary");
    return progress;
}

// The summary comes last, so an item with a finished summary is done.
void FinishedParts::Merge(std::vector<AlbumProgressData>& album) {
    for (auto& item : album)
        if (Has(item.item_id, "summary")) item.finish = 1;
}
