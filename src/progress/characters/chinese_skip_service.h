#pragma once
#include "progress/child_service.h"

// The characters that the parents have ticked as known: the course doesn't teach them. They are named by word id. What
// a server hasn't taken yet is sent again after the next login, and holds over what it says.
class ChineseSkipService : public Object, public ChildService<ChineseSkipService, AppType::Chinese> {
public:
    ChineseSkipService();

    const std::vector<std::string>& GetList() const { return words; }
    const std::vector<int>& GetListForInt() const { return numbers; }
    bool Has(int wordId) const { return std::binary_search(sorted.begin(), sorted.end(), wordId); }
    uint64_t Version() const { return version; }  // another number whenever the list has changed

    void SaveStringConfig(const std::string& text);  // "12,45", on this device
    // What a person has chosen: on this device too, until the server has it.
    void Keep(const std::vector<std::string>& list);
    void Toggle(int wordId);  // on the list or off it
    // The same, and tells the server at once.
    void SaveSkipWordList(const std::vector<std::string>& list);
    void SaveSkipWordList(const std::string& text);
    // For who waits for it. A failure has the words of a server that refuses, or none when no server was reached.
    Task<Result<>> Send();
    Task<> Sent();  // when nothing is on its way to the server any more

    void GetSkipWordList();     // asks the server, after a login
    void BeginAnew();           // the server has agreed, and knows none any more
    void DeleteStringConfig();  // when somebody logs out; what no server has yet stays for them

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
