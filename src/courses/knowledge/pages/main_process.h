#pragma once
#include <set>

#include "courses/knowledge/pages/cover_row.h"
#include "courses/knowledge/pages/records.h"
#include "courses/knowledge/parts/performance.h"

class ReportPerformance;

// The knowledge course, all on one screen: the albums, the items of one album, an item with its three parts, and the parts
// themselves. Everything that it shows comes live from the course's servers.
class MainProcess : public Component {
public:
    enum class Level { Level_1, Level_2, Level_3, Play, Question, Summary, Report };

    // ---------- Taps
    void EndingLevel1(SceneObject* album);
    void EndingLevel2(SceneObject* item);
    void EndingLevel3(SceneObject* tile);
    void BackClick();
    void ConfirmBackToMenu(bool leaves);
    void OpenReport();
    void OpenInformation();  // for parents: what the course is
    void UserCenter();
    void UserSetting();

    Level CurrentLevel() const { return level; }

    void OnStart() override;
    void OnFrame() override;

private:
    SC_PRIVATE;
    void ConnectParts();
    void InitUserInfo();
    Task<> FetchSettings();

    void Opening();
    Task<> OpenAlbums();
    Task<> WaitForNetwork();
    Task<> LeaveAlbums(SceneObject* album);
    enum class Centre { FirstUnfinished, OpenItem };
    Task<> OpeningLevel2(Centre centre);
    Task<> LeaveItems(SceneObject* item);
    Task<> OpeningLevel3();
    void ShowTiles();
    int NextPart() const;
    SceneObject* WhatToTap() const;    // to go on; null if it isn't on the page
    Task<> LeaveItemPage();
    void Open(IPerformance& part);
    void BackToLevel3(IPerformance& part);
    void BackToHome();

    IPerformance* OpenPart() const;
    const Level2Data& OpenItem() const { return cache_data.at(size_t(select_index)); }
    void OpenReportedCollect(int item_id);
    Task<> ShowInformation();
    Task<> Share(int item_id);

    void Turn(Task<> task);            // goes to another page, even if one is still opening
    void Block(bool blocked);          // while covers move, taps are ignored
    void ShowLoading(bool shown);
    void Gesture(const std::string& animation);  // of the helper
    void HideBackButton(const std::string& state);

    Ref<CoverRow> level1, level2;
    Ref<KeyframePlayer> level3;
    std::vector<Ref<Image>> tiles;     // what the item is about, film, questions, rockets
    std::vector<Shared<Sprite>> completePng, uncompletePng;  // for the last three tiles; then for those that are still closed
    Ref<SceneObject> loading, blockFrame, UserHead, textLoginStatus, headBottom;
    Ref<KeyframePlayer> BG, backCanvas;
    Ref<SceneObject> BGAudio;
    Ref<ArmatureView> helper;
    Ref<SceneObject> finger;
    Ref<RemoteFiles> files;
    Ref<IPerformance> perfermance, question, summary;
    Ref<ReportPerformance> report;
    // 0: an item opens, 1: an album is tapped, 3: an item or a part, 4 to 6: what comes next, 7: welcome, 9: a part that is still closed
    std::vector<Shared<AudioClip>> other_clip;

    Level level = Level::Level_1, lastLevel = Level::Level_1;
    int request_index = 0;  // the open album
    std::set<int> finishedAlbums;  // only those that have been opened
    int select_index = 0;   // the open item's place in the album
    std::vector<Level2Data> cache_data;
    ProgressData cache_net_progress;
    std::optional<ServerData> server;
    double lastTouch = 0;
    TaskHandle turning;
    TaskHandle asking;  // a request for something that parents want to see
};
SC_ENUM(MainProcess::Level, Level_1, Level_2, Level_3, Play, Question, Summary, Report)
