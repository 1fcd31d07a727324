/*
 * Holds one child's list of skipped characters in memory and mirrors it in a text file and on the
 * server. A new list enters through Take, which rebuilds the lists and draws a new version. Keep
 * also sets a mark, which Send removes once the server has accepted that same version. Fetch sends
 * a marked list before it asks for the server's, and drops the answer if the list changed while it
 * waited.
 */
#include "progress/characters/chinese_skip_service.h"

#include "account/login_step.h"
#include "account/login_supplies.h"
#include "base/file_util.h"
#include "content/record_file.h"
#include "engine/io/preferences.h"
#include "net/api.h"

namespace {

struct SkippedWord {
    std::string wordId;
    void JsonMap(const Json& reply) { wordId = std::to_string(JsonDataConverter::GetInt(reply, "word_id")); }
};
const Course& Literacy() { return CourseOf(AppType::Chinese); }
uint64_t latest = 0;  // one counter for all, so that versions of different children differ too

std::string Joined(const std::vector<std::string>& list) {
    std::vector<std::string> kept;
    std::copy_if(list.begin(), list.end(), std::back_inserter(kept), [](auto& word) { return word != "0"; });
    return Join(kept, ",");
}

}  // namespace

ChineseSkipService::ChineseSkipService() : configPath(FileOf("ChineseSkipList")) {
    auto unsaved = UnsavedTexts::Find(configPath);
    Take(unsaved ? *unsaved : FileUtil::LoadFile(configPath));
}

void ChineseSkipService::Take(const std::string& text) {
    words.clear();
    numbers.clear();
    version = ++latest;
    auto plain = Trim(text);
    if (!plain.empty())
        for (auto& part : Split(plain, ",")) {
            words.emplace_back(Trim(part));
            // "12, x, 0" leaves three entries in words, but only 12 in numbers.
            if (int64_t wordId = 0; ParseNumber(words.back(), wordId) && wordId != 0) numbers.push_back(int(wordId));
        }
    // Has searches by halving, which needs ascending order; numbers keeps the order of the list.
    sorted = numbers;
    std::sort(sorted.begin(), sorted.end());
}

void ChineseSkipService::SaveStringConfig(const std::string& text) {
    Take(text);
    if (PathHelper::InitPath(Literacy())) (void)UnsavedTexts::Write(std::string(Trim(text)), configPath);
}

void ChineseSkipService::Keep(const std::vector<std::string>& list) {
    // The mark goes first: if the program ended with the file written but not yet marked, the next
    // fetch would replace the new choice with the server's list.
    Preferences::SetInt(UnsentKey(), 1);
    SaveStringConfig(Joined(list));
}
void ChineseSkipService::Toggle(int wordId) {
    auto changed = words;
    // From 12,45 toggling 45 leaves 12, and toggling 7 gives 12,45,7.
    if (std::erase(changed, std::to_string(wordId)) == 0) changed.push_back(std::to_string(wordId));
    Keep(changed);
}

void ChineseSkipService::SaveSkipWordList(const std::string& text) { SaveSkipWordList(Split(text, ",")); }
void ChineseSkipService::SaveSkipWordList(const std::vector<std::string>& list) {
    ApplicationUtil::tempLevelId = 0;  // the map opens where the child is now
    Keep(list);
    sending = StartTask(*this, Ignore(Send()));
}

Task<Result<>> ChineseSkipService::Send() {
    // The list can change during the wait. The mark then stays, as the server has only the older
    // list.
    auto sent = version;
    HttpForm form;
    form.Add("user_id", UserId());
    form.Add("word_id", Joined(words));
    auto reply = co_await Api(Literacy()).Post("v1/skip-word/save", form);
    auto answer = JsonDataHelper::GetIntValue(reply.ok, reply.text);
    if (answer.Code != 0) co_return Failure{reply.ok ? answer.ErrMsg : ""};
    if (sent == version) Preferences::Delete(UnsentKey());
    co_return Result<>();
}

// Fetches count too, since they share the handle with the sends that SaveSkipWordList starts. The
// end of the wait says nothing about success.
Task<> ChineseSkipService::Sent() {
    while (sending.IsRunning()) co_await NextFrame();
}

void ChineseSkipService::GetSkipWordList() { sending = StartTask(*this, Fetch()); }
Task<> ChineseSkipService::Fetch() {
    if (Preferences::GetInt(UnsentKey()) && !co_await Send()) co_return;
    auto asked = version;
    auto reply = co_await Api(Literacy()).Get("v1/skip-word/list", {{"user_id", UserId()}});
    auto list = reply.List<SkippedWord>();
    if (list.Code != 0 || asked != version) co_return;  // the list has changed meanwhile
    std::vector<std::string> known;
    for (auto& word : list.Data) known.push_back(word.wordId);
    // Not Keep, which would mark a list that the server already has.
    SaveStringConfig(Join(known, ","));
}

void ChineseSkipService::StartOver() {
    Preferences::Delete(UnsentKey());
    SaveStringConfig("");
    GetSkipWordList();
}

void ChineseSkipService::DeleteStringConfig() {
    if (Preferences::GetInt(UnsentKey())) return;
    // The new version also makes a Fetch that waits for the server's list drop its answer, which
    // would otherwise write the file again.
    Take("");
    FileFence::Own own;
    (void)DeleteTree(configPath);
}

namespace {

// The global object's constructor sets these hooks at program start. Forgetting only lets go of
// the object; the file stays.
struct Installation {
    Installation() {
        CharacterKnowledge::fetchSkipped = [] { ChineseSkipService::getInstance().GetSkipWordList(); };
        CharacterKnowledge::forgetSkipped = [] { ChineseSkipService::DestoryInstance(); };
    }
} installation;

}  // namespace
