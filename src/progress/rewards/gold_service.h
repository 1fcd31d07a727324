#pragma once
#include "content/record_file.h"
#include "net/api_reply.h"
#include "progress/child_service.h"

enum class AddGoldType { Game, BookRead, BookFollowRead, Exam, Stroke, Spell, Song };
SC_ENUM(AddGoldType, Game, BookRead, BookFollowRead, Exam, Stroke, Spell, Song)

// One award that the servers don't have yet.
struct GoldRecordInfo {
    int num = 0;
    std::string type;  // "game", "test", "stroke" or nothing
    int sn = 0;        // of the level or item that it was earned with
};

// The coins of the home account, whatever course they were earned in. They count at once; the ledger keeps what the
// servers don't know yet until they have taken it.
//
//   GoldService::getInstance().Earn(AddGoldType::Game, 10, levelId);
class GoldService : public Object, public ChildService<GoldService, AppType::Chinese> {
public:
    GoldService();

    const std::vector<std::shared_ptr<GoldRecordInfo>>& GetList() { return file.Get(); }
    void Earn(AddGoldType type, int coins, int levelId);  // adds to the balance, and to the ledger
    void AddRecord(AddGoldType addGoldType, int goldNum, int levelId);  // to the ledger alone
    bool CanRewardGold(AddGoldType, int /*levelId*/) const { return true; }

    void UpdateToClound();  // one upload at a time

    // What the child has when a server says `balance`. Answers overtake each other, and nobody takes coins away: the
    // highest count holds.
    int Count(int balance);
    void TakeBalance(int balance);
    static void TellBalance();  // to the screens that show it

private:
    Task<> Upload();
    void Show(int balance);

    RecordFile<GoldRecordInfo> file;
    TaskHandle uploading;
    size_t sent = 0;  // of the list, from its beginning: they are on their way, and perhaps in the balance already
    int highest = 0;
};

// The calls for it.
struct GoldDal {
    struct Reward {
        bool ok = false;
        int num = 0;                 // that were given; 0 also when the server had given them before
        std::optional<int> balance;  // now
    };
    static Task<Reward> BatchAdd(std::string strJson);
    static Task<Reward> AddGold(std::string type, int levelId);
    static Task<Reward> AddGoldNumber(std::string type, int levelId, int number);
};
