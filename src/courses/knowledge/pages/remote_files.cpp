/*
 * Keeps one download per address and hands the result out by polling. The first request puts an
 * empty entry into `files` and starts a fetch, which fills that entry once it succeeds; callers
 * ask again or wait until `IsHere` holds. Disabling the component stops the fetches and empties
 * the map together.
 */
#include "courses/knowledge/pages/remote_files.h"

#include "net/pauses.h"
#include "engine/net/http.h"
#include "shell/game_manager.h"
#include "shell/network_alert.h"

SC_CLASS(RemoteFiles, Component, timeout, silentFailures, Picture, Voice, IsHere)

void ShowDisconnected() { GameManager::Instance()->ShowNetworkAlert("与服务器断开连接，请重试"); }
Task<> TellDisconnected() {
    ShowDisconnected();
    while (FindComponent<NetworkAlertBehaviour>()) co_await NextFrame();
}

template <class T> Shared<T> RemoteFiles::Get(const std::string& url) {
    if (url.empty()) return nullptr;
    // The empty entry marks a running download, so asking in each frame starts just one. The cast
    // isn't checked, so an address must keep to one type.
    auto [file, isNew] = files.try_emplace(url);
    if (isNew) Start(Fetch(url, TypeOf<T>()));
    return static_cast<T*>(file->second.Get());
}

bool RemoteFiles::IsHere(const std::string& url) const {
    auto file = files.find(url);
    return url.empty() || (file != files.end() && file->second);
}

Task<bool> RemoteFiles::WaitFor(std::vector<std::string> urls, float seconds) const {
    double end = Time::Now() + seconds;
    while (!std::ranges::all_of(urls, [this](auto& url) { return IsHere(url); })) {
        if (Time::Now() >= end) co_return false;
        co_await NextFrame();
    }
    co_return true;
}

Task<> RemoteFiles::Fetch(std::string url, const TypeInfo& kind) {
    Pauses pauses;
    for (int failures = 0;; ++failures) {
        // With `silentFailures` at 4, the fifth failure in a row of one file shows the alert;
        // `isTold` then keeps the other files quiet.
        if (silentFailures && failures > silentFailures && !std::exchange(isTold, true)) ShowDisconnected();
        if (failures) co_await pauses.Next();
        auto request = Make<HttpRequest>(url);
        request->timeout = timeout;
        co_await request->Send();
        if (!request->Succeeded()) continue;
        Shared<Asset> file;
        if (&kind == &TypeOf<Sprite>()) {
            if (auto picture = co_await request->Picture()) file = Make<Sprite>(picture);
        } else if (auto voice = request->As<AudioClip>()) {
            voice->isSpoken = true;
            file = voice;
        }
        // A reply that can't be decoded counts as a failure too.
        if (!file) continue;
        files[url] = file;
        co_return;
    }
}

void RemoteFiles::OnDisable() {
    StopAllTasks();
    files.clear();
    isTold = false;
}
