#pragma once
#include <unordered_map>

#include "content/service.h"
#include "engine/core/task.h"
#include "progress/characters/chinese_records.h"
#include "progress/characters/db_manager.h"

// The course's 1,200 characters, and how far each child of this device has come with them. Characters are asked for
// often and stay in memory; what the child knows is read from the file each time.
//
// What the servers haven't taken yet is marked, sent again, and holds over what they say; all other rows are theirs. What
// the disk has no room for is sent all the same.
class ChineseDictionaryService : public Object, public Service<ChineseDictionaryService> {
public:
    ChineseDictionaryService();
    ~ChineseDictionaryService() override;

    // ---------- Characters: null for what there isn't
    const std::vector<ChineseDictionaryInfo>& Characters();  // in the order of their levels
    const ChineseDictionaryInfo* GetChineseByWordId(int wordId);
    const ChineseDictionaryInfo* GetChineseByLevelId(int levelId);
    const ChineseDictionaryInfo* GetChineseByWord(const std::string& word);

    // ---------- With what the child who plays now knows of them
    enum Type { NotLearned, ToRepeat, Learned, All, Skipped };  // skipped ones are in the last two only
    std::vector<ChineseDictionaryData> GetChineseDataListByType(int type);
    std::vector<ChineseDictionaryData> GetChineseDataListByStatus(int status);  // skipped ones too
    std::optional<ChineseDictionaryData> SearchForChineseData(const std::string& txt);
    int CountChineseData(int status);

    // The child's record of the level's character, or a new one that isn't stored yet. None for levels without one.
    std::optional<ChineseDictionaryUserInfo> GetChineseUserInfo(int levelId);
    std::vector<ChineseDictionaryUserInfo> GetChineseUserInfoListByUerId();

    // Stores them, and tells the servers.
    void UpdateStatus(const std::vector<ChineseDictionaryUserInfo>& updateList);
    void DeleteChineseUserByUserId();  // the course begins anew

    // ---------- The servers
    // The list of characters, if there is a newer one. A failure only when there is none here.
    Task<Result<>> UpdateChineseDatas();
    void UpdateLocalStatus();  // after a login: merges what the child knows
    Task<> Sent();  // when nothing is on its way to them any more
    Task<> CheckChineseDataIsRight();  // characters of learned levels that have no record get one

private:
    Task<> Merge();
    Task<> CarryOver(int user);
    void Send(int user);  // what is marked
    Task<> SendMarked(int user);
    std::vector<ChineseDictionaryUserInfo> Marked(int user);
    void Store(std::vector<ChineseDictionaryUserInfo> list, bool isMarked);
    void Forget();  // what is in memory of the characters

    std::vector<ChineseDictionaryInfo> characters;
    std::unordered_map<int, size_t> byWordId, byLevelId;
    std::unordered_map<std::string, size_t> byWord;
    std::vector<ChineseDictionaryUserInfo> unstored;  // the disk may have room for them later
    std::map<int, TaskHandle> sending;                // by child
};
