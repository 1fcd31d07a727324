/*
 * Base for tests that load packs: it writes them to a folder, runs loading tasks and turns the
 * managers' messages into a short text. SetUp registers the listeners, which append to told, and
 * Told hands the text out and empties it. TearDown clears the managers, listeners and folder
 * before the host goes.
 */
#pragma once
#include "../shell/host_fixture.h"
#include "base/message_keys.h"
#include "engine/io/files.h"
#include "engine/scene/packed_files.h"
#include "hotfix/bundle_cache.h"
#include "ui/messenger.h"

// A folder for the files of packs, and a record of what the loaders report: "+scene_1" was loaded, "-scene_1" wasn't.
class LoadsPacks : public WithHost {
protected:
    // The process id keeps test programs that run at the same time out of each other's files.
    std::string folder = testing::TempDir() + "packs-" + std::to_string(getpid()) + "/", told;

    void SetUp() override {
        WithHost::SetUp();
        for (auto* key : {MsgConst::LoadAssetBundleComplete, MsgConst::LoadSceneBundleComplete}) RecordMessages(key, "+");
        for (auto* key : {MsgConst::LoadAssetBundleFail, MsgConst::LoadSceneBundleFail}) RecordMessages(key, "-");
    }
    void TearDown() override {
        AssetBundleManagerSpell::getInstance().Remove();
        SceneBundleManagerSpell::getInstance().Remove();
        // The listeners capture this; one left behind would write to a fixture that is gone.
        for (auto& [key, token] : listeners) Messenger::RemoveListener(key, token);
        EXPECT_TRUE(DeleteTree(folder));
        WithHost::TearDown();
    }

    std::string Write(const std::string& name, const std::string& content) {
        auto path = folder + name;
        EXPECT_TRUE(MakeFolders(path.substr(0, path.rfind('/'))));
        EXPECT_TRUE(WriteFile(path, content));
        return path;
    }
    std::string WriteBundle(const std::string& name, const std::string& file, const std::string& content) {
        return Write(name, PackedFiles::Pack({{file, content}}));
    }
    static void Play(Task<> task) {
        StartTask(LoadingCtrl::getInstance(), std::move(task));
        // Plays a fixed time, so a task has to be done within 0.1 seconds.
        PlayFor(0.1);
    }
    std::string Told() { return std::exchange(told, {}); }

private:
    void RecordMessages(const char* key, const char* sign) {
        listeners.emplace_back(key, Messenger::AddListener(key, [this, sign](const std::string& path) {
                                   // Cuts off the folder, so folder + "7/one" becomes "7/one". The
                                   // min keeps substr from throwing on a path shorter than the
                                   // folder.
                                   told += sign + path.substr(std::min(path.size(), folder.size()));
                               }));
    }
    std::vector<std::pair<const char*, Messenger::Token>> listeners;
};
