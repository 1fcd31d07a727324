#pragma once
#include "content/record_file.h"
#include "net/api_reply.h"
#include "progress/child_service.h"

enum class AddGoldType { Game, BookRead, BookFollowRead, Exam, Stroke, Spell, Song };
SC_ENUM(AddGoldType, Game, BookRead, BookFollowRead, Exam, Stroke, Spell, Song)

// An award that the servers don't know yet.
struct GoldRecordInfo {
    int num = 0;
    std::string type;  // "game", "test", "stroke" or nothing
    int sn = 0;        // of the level or item that it was earned with
};

// The coins of the home account, whichever course they were earned in. They count at once; a ledger keeps them until
// the servers have accepted them.
//
//   GoldService::getInstance().Earn(AddGoldType::Game, 10, levelId);
class GoldService : public Object, public ChildService<GoldService, AppType::Chinese> {
public:
    GoldService();

    const std::vector<std::shared_ptr<GoldRecordInfo>>& GetList() { return file.Get(); }
    void Earn(AddGoldType type, int coins, int levelId);  // to the balance and the ledger
    void AddRecord(AddGoldType addGoldType, int goldNum, int levelId);  // to the ledger only
    bool CanRewardGold(AddGoldType, int /*levelId*/) const { return true; }

    void UpdateToClound();  // one upload at a time

    // The child's coins when a server says `balance`. Answers may arrive out of order, and coins are never taken away:
    // the highest count holds.
    int Count(int balance);
    void TakeBalance(int balance);
    static void TellBalance();  // notifies the screens that show it

private:
    Task<> Upload();
    void Show(int balance);

    RecordFile<GoldRecordInfo> file;
    TaskHandle uploading;
    size_t sent = 0;  // the first records of the list: they are being sent, and may be in the server's balance already
    int highest = 0;
};

// The server calls for coins.
struct GoldDal {
    struct Reward {
        bool ok = false;
        int num = 0;                 // coins that were credited; also 0 if the server had credited them before
        std::optional<int> balance;  // after that
    };
    static Task<Reward> BatchAdd(std::string strJson);
    static Task<Reward> AddGold(std::string type, int levelId);
    static Task<Reward> AddGoldNumber(std::string type, int levelId, int number);
};
