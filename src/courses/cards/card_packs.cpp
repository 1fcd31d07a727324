/*
 * Runs a list request behind the loading display and returns whether a list exists afterwards, so
 * a failed request with an old list still counts as success.
 */
#include "courses/cards/card_packs.h"

#include "shell/game_manager.h"

Task<bool> FetchList(std::string doing, std::string failed, Task<Result<>> request, std::function<bool()> hasList) {
    auto* host = GameManager::Instance();
    host->ShowLoading(doing);
    auto fetched = co_await std::move(request);
    host->HideLoading();
    if (hasList()) co_return true;  // an old one is better than none
    if (!fetched) host->ShowMsg(failed);
    co_return false;
}
