#pragma once
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/table_view.h"
#include "engine/ui/text.h"
#include "net/api_reply.h"

enum class RankListTypeSpell { Follow, Nearby, Country, School };
SC_ENUM(RankListTypeSpell, Follow, Nearby, Country, School)

// A child of the Pinyin course, as others see it.
struct RankListInfo {
    std::string UserId, NickName, Avatar, Complete, SchoolName, Province, City;
    bool IsSystemAvatar = false, IsFollow = false;
    int lastSceneId = 1, CupNum = 0;
    void JsonMap(const Json& reply);
};

struct RankDal {
    static Task<ApiModelListInfo<RankListInfo>> GetRankList(RankListTypeSpell listType, std::string keyword, int pageSize = 100);
    static Task<ApiActionInfo> AddFollow(std::string followUserId);
    static Task<ApiActionInfo> CancelFollow(std::string followUserId);
};

// The portraits of the first three children that this one follows, on the course's main screen. A tap opens the whole list.
class MainRankUI : public Component {
public:
    Ref<SceneObject> rank1, rank2, rank3;
    Ref<Image> rankUser1, rankUser2, rankUser3;

    void Refresh() { Start(GetRankList()); }
    void OnClickRankList();
    void OnStart() override { Refresh(); }

private:
    SC_PRIVATE;
    Task<> GetRankList();
};

// The whole list: children that this one follows, those nearby, in the country, and at the kindergarten.
class RankListUI : public Component, public TableDataSource {
public:
    Ref<SceneObject> imgMenuFollow, imgMenuNearby, imgMenuCountry, imgMenuSchool;
    Ref<InputField> inputSearch;
    Ref<TableView> tableView;
    Action UpdateMainRankCallback;  // on closing, if the child has followed or unfollowed somebody

    void OnClickFollow() { OpenTab(RankListTypeSpell::Follow); }
    void OnClickNearby() { OpenTab(RankListTypeSpell::Nearby); }
    void OnClickCountry() { OpenTab(RankListTypeSpell::Country); }
    void OnClickSchool() { OpenTab(RankListTypeSpell::School); }
    void OnClickSearch() { Start(DataBinding()); }
    void OnClickClose();

    int NumberOfRowsInTableView(TableView&) override { return int(rankList.size()); }
    float SizeForRowInTableView(TableView&, int) override { return 119; }
    TableCell* CellForRowInTableView(TableView&, int row) override;

    void OnStart() override;

private:
    SC_PRIVATE;
    void OpenTab(RankListTypeSpell type);
    Task<> DataBinding();

    std::vector<std::shared_ptr<RankListInfo>> rankList;
    RankListTypeSpell listType = RankListTypeSpell::Follow;
    bool needUpdateMainRank = false;
    int asked = 0;  // counts requests for a list: only the answer to the last one counts
};

class RankTableCell : public TableCell {
public:
    RankListTypeSpell listType = RankListTypeSpell::Follow;
    std::function<void(const std::shared_ptr<RankListInfo>&)> cancelFollowCallback;  // in the list of followed children
    Action UpdateFollowStatusCallback;
    std::shared_ptr<RankListInfo> rankInfo;

    void OnClickFollow();
    void Display() override;

private:
    SC_PRIVATE;
    void SetFollowStatus();
    Task<> Follow(std::shared_ptr<RankListInfo> info);
    Task<> Unfollow(std::shared_ptr<RankListInfo> info);
    static void TellFailure(const std::string& why);

    Ref<SceneObject> goNum, btnFollow, textSelf;
    Ref<Image> imgPortrait, imgNum;
    Ref<Text> textNum, textNickname, textLastLevel, textCupNum, textComplete, textArea, textSchool;
};
