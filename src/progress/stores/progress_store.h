#pragma once
#include <deque>

#include "account/login_supplies.h"
#include "base/data_converter.h"
#include "content/record_file.h"
#include "progress/child_service.h"
#include "progress/stores/progress_dal.h"

// What people see of a reset. `refusal` comes before the server's reason.
void ShowResetting();
bool ShowResetResult(const ApiReply& reply, const std::string& refusal);

// A child's progress in one course: a record for each level. It is saved on the device first, then sent to the servers
// level by level. Without a network, levels wait for the next change or login; refused ones are sent again after a
// login. Values only rise, here and on the servers, so that two devices never take anything from each other. Values out
// of range come from a broken file or server, and are ignored. A store has one row:
//
//   struct MathProgressRow : ProgressRow {
//       using Record = StudyProgressInfo;
//       static constexpr AppType course = AppType::Math;
//       static constexpr int levels = 30;
//       static constexpr std::tuple kFields{ProgressField{&Record::Game, "game", 1}, ProgressField{&Record::Star, "star", 3}};
//   };
template <class Row> class ProgressStore : public Object {
public:
    using T = typename Row::Record;
    using Item = std::shared_ptr<T>;
    using Dal = ProgressDal<Row>;

    const std::vector<Item>& GetList() { return file.Get(); }
    Item GetProgress(int levelId) { return levelId >= 1 && levelId <= Row::levels ? ByLevel()[size_t(levelId)] : nullptr; }
    bool CompleteGame(int levelId) {
        auto record = GetProgress(levelId);
        return record && IsDone(*record);
    }
    int GetTotalComplete() {
        return int(std::count_if(GetList().begin(), GetList().end(), [](auto& record) { return IsDone(*record); }));
    }

    // The first level that isn't done; the last one when all are.
    int StudyingLevel() {
        int levelId = 1;
        while (levelId < Row::levels && CompleteGame(levelId)) ++levelId;
        return levelId;
    }
    // The first record that isn't done; the last level's if all are done, and a new one for the first level if there is none.
    T GetCurrentStudy(const std::function<bool(const T&)>& isDone = &IsDone) {
        for (auto& record : ByLevel())
            if (record && (!isDone(*record) || record->LevelId == Row::levels)) return *record;
        T first;
        first.LevelId = 1;
        if constexpr (std::is_same_v<decltype(T::UserId), int>) first.UserId = std::atoi(owner.c_str());
        else first.UserId = owner;
        return first;
    }

    void SetList(std::vector<T> list) {
        file.Set(Checked(std::move(list)));
        SaveConfig();
    }
    bool SaveConfig() { return PathHelper::InitPath(CourseOf(Row::course)) && file.Save(); }

    // ---------- The servers

    // Fetches the child's progress after a login and merges it.
    Task<Result<>> Merge() {
        auto begun = beginnings;
        auto server = co_await Dal::GetStudyProgress();
        if (!server.ok) co_return Failure{server.msg, Row::kRead};
        bool isOwn = server.list.empty() || server.userId == owner;  // an empty list carries no user id
        if (begun == beginnings && isOwn) CompareCloudProgress(server.list);
        co_return Result<>();
    }
    // Takes over higher values from the server, and queues levels that are higher here.
    void CompareCloudProgress(const std::vector<T>& cloudProgressList) {
        auto server = Checked(cloudProgressList);
        std::vector<const T*> theirs(Row::levels + 1);
        for (auto& record : server) theirs[size_t(record.LevelId)] = &record;
        bool isChanged = false;
        for (auto& own : GetList()) {
            auto* their = std::exchange(theirs[size_t(own->LevelId)], nullptr);
            if (!their || HasMore(*own, *their)) AddNeedUpdateCloud(own->LevelId);
            if (their) isChanged |= Raise(*own, *their);
        }
        for (auto& record : server) {
            if (!theirs[size_t(record.LevelId)]) continue;
            file.Add(std::make_shared<T>(record));
            isChanged = true;
        }
        if (isChanged) SaveConfig();
        UpdateCloudProgress();
    }

    void AddNeedUpdateCloud(int levelId) {
        if (std::find(needUpdateCloudList.begin(), needUpdateCloudList.end(), levelId) == needUpdateCloudList.end())
            needUpdateCloudList.push_back(levelId);
    }
    void UpdateCloudProgress() {
        if (!uploading.IsRunning() && !needUpdateCloudList.empty()) uploading = StartTask(*this, UpdateCloud());
    }

protected:
    // `seal` enciphers the file.
    ProgressStore(const std::string& path, std::string owner, const TextSeal* seal = nullptr) : file(path, seal), owner(std::move(owner)) {
        std::vector<T> stored;
        for (auto& record : file.Get()) stored.push_back(*record);
        file.Set(Checked(std::move(stored)));
    }

    // Raises the level's record to the values of `news`; ignores levels that don't exist.
    bool Record(const T& news) {
        auto checked = Checked({news});
        if (checked.empty()) return false;
        auto own = GetProgress(news.LevelId);
        if (!own) {
            own = std::make_shared<T>();
            own->LevelId = news.LevelId;
            file.Add(own);
        } else if (!HasMore(news, *own)) {
            return false;
        }
        Raise(*own, news, Today());
        SaveConfig();
        AddNeedUpdateCloud(news.LevelId);
        UpdateCloudProgress();
        return true;
    }

    // The course starts over on this device. Answers that are still to come can't bring the old progress back.
    void Clear() {
        ++beginnings;
        needUpdateCloudList.clear();
        SetList({});
    }
    // Resets the server first, and shows people the result. False when the server refuses, and when another child plays
    // by now: a parent has given up waiting.
    Task<bool> StartOver(std::string refusal) {
        co_await BlockUploads();
        if (!IsOwnerLoggedIn()) co_return false;
        if (!ShowResetResult(co_await Dal::ResetProgress(), refusal)) co_return false;
        Clear();
        co_return IsOwnerLoggedIn();
    }

    // For requests that mustn't overlap with an upload: waits for its end, then blocks others until the calling task ends.
    Task<> BlockUploads() {
        while (uploading.IsRunning()) co_await NextFrame();
        uploading = co_await ThisTask();
    }
    // The level may have risen again since it was sent.
    void Sent(const T& record) {
        auto now = GetProgress(record.LevelId);
        if (!now || !HasMore(*now, record)) std::erase(needUpdateCloudList, record.LevelId);
    }
    uint64_t Version() const { return file.Version(); }
    const std::string& Path() const { return file.Path(); }

    std::deque<int> needUpdateCloudList;

private:
    bool IsOwnerLoggedIn() const { return CourseOf(Row::course).Session().UserId() == owner; }
    static bool IsDone(const T& record) { return record.Game == std::get<0>(Row::kFields).most; }

    const std::vector<Item>& ByLevel() {
        if (auto& list = GetList(); indexed != file.Version()) {
            byLevel.assign(Row::levels + 1, nullptr);
            for (auto& record : list) byLevel[size_t(record->LevelId)] = record;
            indexed = file.Version();
        }
        return byLevel;
    }

    template <class F> static constexpr void ForEachRisingField(F&& take) {
        auto pass = [&](auto& field) {
            if constexpr (std::decay_t<decltype(field)>::isNumber)
                if (field.most > 0) take(field);
        };
        std::apply([&](auto&... fields) { (pass(fields), ...); }, Row::kFields);
    }
    // A value that is higher elsewhere comes with its day.
    static bool Raise(T& own, const T& other, const std::string& today = {}) {
        bool isRaised = false;
        ForEachRisingField([&](auto& field) {
            if (other.*field.value <= own.*field.value) return;
            own.*field.value = other.*field.value;
            if (field.risenOn) own.*field.risenOn = today.empty() ? other.*field.risenOn : today;
            isRaised = true;
        });
        return isRaised;
    }
    static bool HasMore(const T& own, const T& other) {
        bool hasMore = false;
        ForEachRisingField([&](auto& field) { hasMore |= own.*field.value > other.*field.value; });
        return hasMore;
    }
    static std::string Today() { return DataConverter::TimeStampToString(Time::Wall(), "yyyy-MM-dd"); }

    bool IsOthers(const T& record) const {
        if constexpr (std::is_same_v<decltype(T::UserId), std::string>) return !record.UserId.empty() && record.UserId != owner;
        else return record.UserId != 0 && std::to_string(record.UserId) != owner;
    }
    // One record a level: only this child's, and only with levels and values that exist.
    std::vector<T> Checked(std::vector<T> list) const {
        std::vector<T> checked;
        std::vector<int> places(Row::levels + 1, -1);
        for (auto& record : list) {
            bool isGood = record.LevelId >= 1 && record.LevelId <= Row::levels && !IsOthers(record);
            ForEachRisingField([&](auto& field) { isGood &= record.*field.value >= 0 && record.*field.value <= field.most; });
            if (!isGood) continue;
            auto& place = places[size_t(record.LevelId)];
            if (place >= 0) {
                Raise(checked[size_t(place)], record);
            } else {
                place = int(checked.size());
                checked.push_back(std::move(record));
            }
        }
        return checked;
    }

    Task<> UpdateCloud() {
        while (!needUpdateCloudList.empty()) {
            auto record = GetProgress(needUpdateCloudList.front());
            if (!record) {
                needUpdateCloudList.pop_front();
                continue;
            }
            if (!IsOwnerLoggedIn()) co_return;
            T sent = *record;
            auto answer = co_await Dal::UpdateProgress(sent);
            if (answer.Code == 0) {
                Sent(sent);
                continue;
            }
            // A level that a server can't handle mustn't block the others.
            std::erase(needUpdateCloudList, sent.LevelId);
            if (IsRefusal(answer)) continue;
            needUpdateCloudList.push_back(sent.LevelId);
            co_return;
        }
    }

    RecordFile<T> file;
    const std::string owner;
    std::vector<Item> byLevel;
    uint64_t indexed = 0;  // version of the list from which `byLevel` was made
    TaskHandle uploading;
    int beginnings = 0;
};

// Connects a course's store with logins: `static CourseProgressOf<MathStudyProgressService> math(AppType::Math);`
template <class Store> struct CourseProgressOf : CourseProgress {
    explicit CourseProgressOf(AppType type) { Set(type, this); }
    Task<Result<>> Merge() override { return Store::getInstance().Merge(); }
    void Forget() override { Store::DestoryInstance(); }
};
