#pragma once
#include "progress/child_service.h"

// The characters that parents have ticked as known: the course doesn't teach them. They are named by word id. A list
// that the server doesn't have yet is sent again after the next login, and takes precedence over the server's.
class ChineseSkipService : public Object, public ChildService<ChineseSkipService, AppType::Chinese> {
public:
    ChineseSkipService();

    const std::vector<std::string>& GetList() const { return words; }
    const std::vector<int>& GetListForInt() const { return numbers; }
    bool Has(int wordId) const { return std::binary_search(sorted.begin(), sorted.end(), wordId); }
    uint64_t Version() const { return version; }  // changes whenever the list does

    void SaveStringConfig(const std::string& text);  // "12,45"; only on this device
    // Stores a new choice on this device, and marks it until the server has it.
    void Keep(const std::vector<std::string>& list);
    void Toggle(int wordId);  // adds it to the list or removes it
    // Like `Keep`, but sends the list at once.
    void SaveSkipWordList(const std::vector<std::string>& list);
    void SaveSkipWordList(const std::string& text);
    // For callers that wait for the result. A failure has the server's text if it refused, and none if it couldn't be reached.
    Task<Result<>> Send();
    Task<> Sent();  // waits until nothing is on its way to the server

    void GetSkipWordList();     // fetches the list, after a login
    void StartOver();           // clears the list, after the server has done so
    void DeleteStringConfig();  // after a logout; a list that the server doesn't have yet stays

private:
    void Take(const std::string& text);
    Task<> Fetch();
    std::string UnsentKey() const { return "ChineseSkipUnsent_" + UserId(); }

    std::string configPath;
    std::vector<std::string> words;
    std::vector<int> numbers, sorted;
    uint64_t version = 0;
    TaskHandle sending;
};
