#pragma once
#include "engine/prelude.h"

// Brings a list up to date, while people read what is done. False when there is none at all, which is told.
Task<bool> FetchList(std::string doing, std::string failed, Task<Result<>> request, std::function<bool()> hasList);

// The catalogue of the packs that cards open.
struct CardPacks {
    Task<Result<>> (*request)(bool always);
    bool (*hasAny)();
    const char *doing, *failed;

    // `always`: it lacks one that people have asked for.
    Task<bool> Fetch(bool always = false) const { return FetchList(doing, failed, request(always), hasAny); }
};
template <class Packs> constexpr CardPacks PacksOf(const char* doing, const char* failed) {
    return {[](bool always) { return Packs::getInstance().RequestResList(always); }, [] { return !Packs::getInstance().GetList().empty(); }, doing, failed};
}
