#pragma once
#include <unordered_map>

#include "content/service.h"
#include "engine/core/task.h"
#include "progress/characters/chinese_records.h"
#include "progress/characters/db_manager.h"

// The course's 1,200 characters, and how far each child on this device has got with them. Characters are looked up
// often, so they stay in memory; a child's progress is read from the file each time.
//
// Rows that the servers don't have yet are marked, sent again, and take precedence over the servers' answers; in all
// other rows the servers' values hold. Rows for which the disk has no room are sent all the same.
class ChineseDictionaryService : public Object, public Service<ChineseDictionaryService> {
public:
    ChineseDictionaryService();
    ~ChineseDictionaryService() override;

    // ---------- Characters: null when there is none
    const std::vector<ChineseDictionaryInfo>& Characters();  // in the order of their levels
    const ChineseDictionaryInfo* GetChineseByWordId(int wordId);
    const ChineseDictionaryInfo* GetChineseByLevelId(int levelId);
    const ChineseDictionaryInfo* GetChineseByWord(const std::string& word);

    // ---------- Characters with the current child's progress
    enum Type { NotLearned, ToRepeat, Learned, All, Skipped };  // skipped ones are in the last two only
    std::vector<ChineseDictionaryData> GetChineseDataListByType(int type);
    std::vector<ChineseDictionaryData> GetChineseDataListByStatus(int status);  // skipped ones too
    std::optional<ChineseDictionaryData> SearchForChineseData(const std::string& txt);
    int CountChineseData(int status);

    // The child's record of the level's character, or a new one that isn't stored yet. None for levels without one.
    std::optional<ChineseDictionaryUserInfo> GetChineseUserInfo(int levelId);
    std::vector<ChineseDictionaryUserInfo> GetChineseUserInfoListByUerId();

    // Stores the records and sends them to the servers.
    void UpdateStatus(const std::vector<ChineseDictionaryUserInfo>& updateList);
    void DeleteChineseUserByUserId();  // the course starts over

    // ---------- The servers
    // Fetches the list of characters, if the servers have a newer one. Fails only when this device has none.
    Task<Result<>> UpdateChineseDatas();
    void UpdateLocalStatus();  // after a login: merges the child's progress with the servers'
    Task<> Sent();  // waits until nothing is on its way to them
    Task<> CheckChineseDataIsRight();  // adds missing records for characters of learned levels

private:
    Task<> Merge();
    Task<> CarryOver(int user);
    void Send(int user);  // sends the marked rows
    Task<> SendMarked(int user);
    std::vector<ChineseDictionaryUserInfo> Marked(int user);
    void Store(std::vector<ChineseDictionaryUserInfo> list, bool isMarked);
    void Forget();  // drops the characters from memory

    std::vector<ChineseDictionaryInfo> characters;
    std::unordered_map<int, size_t> byWordId, byLevelId;
    std::unordered_map<std::string, size_t> byWord;
    std::vector<ChineseDictionaryUserInfo> unstored;  // the disk may have room for them later
    std::map<int, TaskHandle> sending;                // by child
};
