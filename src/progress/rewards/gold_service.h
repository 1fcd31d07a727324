#pragma once
#include "content/record_file.h"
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
    GoldService() : file(FileOf("Gold")) {}

    const std::vector<std::shared_ptr<GoldRecordInfo>>& GetList() { return file.Get(); }
    void Earn(AddGoldType type, int coins, int levelId);  // adds to the balance, and to the ledger
    void AddRecord(AddGoldType addGoldType, int goldNum, int levelId);  // to the ledger alone
    bool CanRewardGold(AddGoldType, int /*levelId*/) const { return true; }

    void UpdateToClound();  // one upload at a time
    int Waiting();          // coins that the servers don't have yet

private:
    Task<> Upload();

    RecordFile<GoldRecordInfo> file;
    bool isUploading = false;
};
