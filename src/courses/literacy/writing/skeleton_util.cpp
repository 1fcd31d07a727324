/*
 * Reads textures back, looks up atlas entries by name and swaps the picture in a figure's slot,
 * through static methods that share no state.
 */
#include "courses/literacy/writing/skeleton_util.h"

#include "engine/gfx/render_target.h"
#include "engine/skeleton/armature_view.h"

SC_RECORD(CCWrite::SubTextureModel, name, x, y, height, width)
SC_STATIC(CCWrite::SkeletonUtil, GetTexture2D, ReplaceSlot)

namespace CCWrite {

Shared<Texture> SkeletonUtil::GetTexture2D(Shared<Texture> texture) {
    // The texture is drawn into a render target of the same size, and the result is read back from
    // there.
    RenderTarget copy(texture->Width(), texture->Height());
    copy.Copy(*texture);
    return copy.Read();
}

std::optional<SubTextureModel> SkeletonUtil::GetModel(const std::vector<SubTextureModel>& models, const std::string& slot) {
    // The name must match exactly. If it occurs twice, the first entry wins.
    auto model = std::ranges::find(models, slot, &SubTextureModel::name);
    return model == models.end() ? std::nullopt : std::optional(*model);
}

void SkeletonUtil::ReplaceSlot(Ref<SceneObject> armature, const Shared<Sprite>& picture, const std::string& slot) {
    auto* figure = armature->GetBelow<ArmatureView>(false);
    if (auto* part = figure ? figure->Slot(slot) : nullptr) part->Replace(picture);
}

}  // namespace CCWrite
