#pragma once
#include <deque>

#include "account/login_step.h"
#include "content/record_file.h"
#include "net/api.h"

// A number of a record that only rises, on this device and on the servers, so that two devices never take anything from
// each other. What lies outside 0 to `most` came from a broken file or server and changes nothing.
template <class T, class N> struct Rising {
    N T::*value;
    N most;
};
template <class T, class N> Rising(N T::*, N) -> Rising<T, N>;

// How far one child is in one course: a record for each level. It is kept on the device first and then told to the
// servers, level by level; what they don't take waits for the next change or login. A store has one row:
//
//   struct MathProgressRow {
//       using Record = StudyProgressInfo;
//       static constexpr AppType course = AppType::Math;
//       static constexpr int levels = 30;
//       static constexpr std::tuple rising{Rising{&Record::Game, 1}, Rising{&Record::Star, 3}};
//   };
template <class Row> class ProgressStore : public Object {
public:
    using T = typename Row::Record;
    using Item = std::shared_ptr<T>;

    const std::vector<Item>& GetList() { return file.Get(); }
    Item GetProgress(int levelId) {
        for (auto& record : GetList())
            if (record->LevelId == levelId) return record;
        return nullptr;
    }
    bool CompleteGame(int levelId) {
        auto record = GetProgress(levelId);
        return record && record->Game == Most(&T::Game);
    }
    int GetTotalComplete() {
        auto& list = GetList();
        return int(std::count_if(list.begin(), list.end(), [](auto& record) { return record->Game == Most(&T::Game); }));
    }
    void SetList(std::vector<T> list) {
        file.Set(Checked(std::move(list)));
        SaveConfig();
    }
    bool SaveConfig() { return PathHelper::InitPath(CourseOf(Row::course)) && file.Save(); }

    // Takes over what is higher on the server, and tells it what is higher here.
    void CompareCloudProgress(const std::vector<T>& cloudProgressList) {
        auto server = Checked(cloudProgressList);
        bool isNew = GetList().empty(), isChanged = false;
        auto find = [&](int levelId) {
            return std::find_if(server.begin(), server.end(), [&](auto& record) { return record.LevelId == levelId; });
        };
        for (auto& own : GetList()) {
            auto theirs = find(own->LevelId);
            if (theirs == server.end() || HasMore(*own, *theirs)) AddNeedUpdateCloud(own->LevelId);
            if (theirs != server.end()) isChanged |= Raise(*own, *theirs);
        }
        for (auto& theirs : server)
            if (isNew || !GetProgress(theirs.LevelId)) file.Add(std::make_shared<T>(theirs)), isChanged = true;
        if (isChanged) SaveConfig();
        UpdateCloudProgress();
    }

    // ---------- Upload
    void AddNeedUpdateCloud(int levelId) {
        if (std::find(needUpdateCloudList.begin(), needUpdateCloudList.end(), levelId) == needUpdateCloudList.end())
            needUpdateCloudList.push_back(levelId);
    }
    void UpdateCloudProgress() {
        if (!isUpdateingCloud && !needUpdateCloudList.empty()) RunInBackground(UpdateCloud());
    }

protected:
    ProgressStore(const std::string& path, std::string owner) : file(path), owner(std::move(owner)) {
        std::vector<T> stored;
        for (auto& record : file.Get()) stored.push_back(*record);
        if (!stored.empty()) file.Set(Checked(std::move(stored)));
    }

    // Tells the server of one level. False when it didn't take it.
    virtual Task<bool> Send(T record) = 0;

    // The level's record with its values raised to those of `news`; a level that doesn't exist changes nothing.
    bool Record(const T& news) {
        auto checked = Checked({news});
        if (checked.empty()) return false;
        auto own = GetProgress(news.LevelId);
        if (own && !Raise(*own, checked[0])) return false;
        if (!own) file.Add(std::make_shared<T>(checked[0]));
        SaveConfig();
        AddNeedUpdateCloud(news.LevelId);
        UpdateCloudProgress();
        return true;
    }

    // The course begins anew here, and nothing that was on its way brings the old one back.
    void Clear() {
        needUpdateCloudList.clear();
        file.Set({});
        (void)DeleteTree(file.Path());
    }
    // Until then an upload may still be on its way.
    Task<> UploadsToEnd() {
        while (isUpdateingCloud) co_await NextFrame();
    }
    uint64_t Version() const { return file.Version(); }

    std::deque<int> needUpdateCloudList;
    bool isUpdateingCloud = false;

private:
    template <class N> static constexpr N Most(N T::*value) {
        N most{};
        EachRising([&](auto& rising) {
            if constexpr (std::is_same_v<decltype(rising.value), N T::*>)
                if (rising.value == value) most = rising.most;
        });
        return most;
    }
    template <class F> static constexpr void EachRising(F&& take) {
        std::apply([&](auto&... rising) { (take(rising), ...); }, Row::rising);
    }
    static bool Raise(T& own, const T& other) {
        bool isRaised = false;
        EachRising([&](auto& rising) {
            if (other.*rising.value <= own.*rising.value) return;
            own.*rising.value = other.*rising.value;
            isRaised = true;
        });
        return isRaised;
    }
    static bool HasMore(const T& own, const T& other) {
        T copy = other;
        return Raise(copy, own);
    }
    bool IsOthers(const T& record) const {
        if constexpr (std::is_same_v<decltype(T::UserId), std::string>) return !record.UserId.empty() && record.UserId != owner;
        else return record.UserId != 0 && std::to_string(record.UserId) != owner;
    }
    // One record a level, all of this child and of levels and values that exist.
    std::vector<T> Checked(std::vector<T> list) const {
        std::vector<T> checked;
        std::vector<int> places(Row::levels + 1, -1);
        for (auto& record : list) {
            bool isGood = record.LevelId >= 1 && record.LevelId <= Row::levels && !IsOthers(record);
            EachRising([&](auto& rising) { isGood &= record.*rising.value >= 0 && record.*rising.value <= rising.most; });
            if (!isGood) continue;
            auto& place = places[record.LevelId];
            if (place >= 0) Raise(checked[place], record);
            else place = int(checked.size()), checked.push_back(std::move(record));
        }
        return checked;
    }

    Task<> UpdateCloud() {
        isUpdateingCloud = true;
        while (!needUpdateCloudList.empty()) {
            int levelId = needUpdateCloudList.front();
            auto record = GetProgress(levelId);
            T sent = record ? *record : T();
            if (record && !co_await Send(sent)) break;
            // Meanwhile the value may have risen again, or the course begun anew.
            auto now = GetProgress(levelId);
            auto done = std::find(needUpdateCloudList.begin(), needUpdateCloudList.end(), levelId);
            if (done != needUpdateCloudList.end() && !(now && HasMore(*now, sent))) needUpdateCloudList.erase(done);
        }
        isUpdateingCloud = false;
    }

    RecordFile<T> file;
    const std::string owner;
};
