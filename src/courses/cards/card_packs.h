#pragma once
#include "engine/prelude.h"

// Refreshes a list while `doing` is shown. False when there is no list at all, not even an old one; if the request
// failed, `failed` is shown then.
Task<bool> FetchList(std::string doing, std::string failed, Task<Result<>> request, std::function<bool()> hasList);

// The catalogue of the packs that cards open.
struct CardPacks {
    Task<Result<>> (*request)(bool always);
    bool (*hasAny)();
    const char *doing, *failed;

    // `always`: even if the catalogue is up to date, because it lacks a pack that somebody wants.
    Task<bool> Fetch(bool always = false) const { return FetchList(doing, failed, request(always), hasAny); }
};
template <class Packs> constexpr CardPacks PacksOf(const char* doing, const char* failed) {
    return {[](bool always) { return Packs::getInstance().RequestResList(always); }, [] { return !Packs::getInstance().GetList().empty(); }, doing, failed};
}
