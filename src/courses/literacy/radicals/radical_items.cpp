/*
 * Shows how far a grid item's pack has come and drives its download. Prepare starts a
 * LevelPreparation, whose reports pass through ShowDownload and SetProgress until the pack is
 * ready and the open action runs. A tapped example instead hands over its stroke's id and its own
 * place for writing.
 */
#include "courses/literacy/radicals/radical_items.h"

#include <fmt/format.h>

#include "base/app_const.h"
#include "courses/level/level_scene_helper.h"

SC_CLASS(RadicalItem, Component, namestr, Iron, goDownload, goProgressBg, imgProgress, textProgress, id, rank, ClickItem)
SC_CLASS(ExampleItem, Component, Iron, ids, rank, ClickItem)

void RadicalItem::ShowDownload(bool isMissing, bool isComing) {
    // The two marks exclude each other: a missing pack that is already coming shows only its
    // progress.
    goDownload->SetActive(isMissing && !isComing);
    goProgressBg->SetActive(isComing);
}

void RadicalItem::UpdateBtnStatus(const PackRecord& pack) { ShowDownload(!pack || !pack->IsDownloaded(), IsPreparing()); }

void RadicalItem::SetProgress(float part, int64_t downloadLength, int64_t totalLength) {
    constexpr double kMega = 1e6;
    imgProgress->fillAmount = part;
    textProgress->text = fmt::format("{:.1f}/{:.1f}MB", double(downloadLength) / kMega, double(totalLength) / kMega);
}

void RadicalItem::Prepare(const PreparationRow& row, Action open) {
    preparation = Make<LevelPreparation>(row);
    imgProgress->fillAmount = 0;
    textProgress->text.clear();
    preparation->onDownload = [self = Ref(this)](const std::string& pack, float part, int64_t done, int64_t all) {
        if (!self) return;
        self->ShowDownload(false, true);
        bool isShared = pack == AppConst::GenericModuleName;  // the progress bar is only for the radical's or stroke's own pack
        if (!isShared) self->SetProgress(part, done, all);
    };
    // Readiness is asked again at either end, so the download mark returns if the pack is still
    // missing.
    auto end = [this](const Action& next) {
        return WhileHere([this, next] {
            ShowDownload(!preparation->IsReady(), false);
            if (next) next();
        });
    };
    preparation->Begin(id, end(open), end({}));
}

void ExampleItem::ClickItem() {
    LevelSceneHelper::LevelId = ids;
    LevelSceneHelper::LoadWriteForStroke(rank);
}
