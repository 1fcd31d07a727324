/*
 * Decodes picture bytes and shows them on sprites or on flat meshes, and also copies, joins,
 * scales and saves textures. The functions that take bytes decode them through GetToBytes, which
 * gives a texture even on failure, so they don't check for null. The overloads for scene objects
 * read the corners of the present mesh to find a size, then replace that mesh with a new rectangle
 * through ShowQuad. The class keeps no state between calls.
 */
#include "content/load_texture.h"

#include <cmath>

#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

SC_STATIC(LoadTexture, ReadTextureBytes, GetToBytes, (BindTexture, Sprite&, const std::string&), (BindTexture, SpriteView&, const std::string&),
          (BindTexture, Sprite&, int, int, int, const std::string&, int), (BindMeshRenderer, MeshView&, const std::string&),
          (BindMeshRenderer, MeshView&, Shared<Texture>), (BindMeshRenderer, SpriteView&, MeshView&, const std::string&),
          (BindMeshRenderer, SceneObject&, const std::string&), (BindMeshRenderer, SceneObject&, Shared<Texture>),
          (BindMeshRenderer, SceneObject&, const std::string&, const std::vector<Vec2>&),
          BindMeshRenderer2, GetMeshFilterToSprite, CreateNewSprite, SaveTextureToLocal, PackAtlas, ScaleTexture, CaptureScreenshot2)
SC_DEFAULTS(LoadTexture, GetMeshFilterToSprite, Ref<SpriteView>())
SC_ALIAS("Texture2DDrawUtil", LoadTexture)

namespace {

void ShowQuad(SceneObject& object, Rect area, const Shared<Texture>& texture) {
    auto* view = object.GetOrAdd<MeshView>();
    auto quad = Make<MeshData>();
    float left = area.x, right = area.x + area.width, bottom = area.y, top = area.y + area.height;
    // Corners run clockwise from the lower left. The texture coordinates and the triangle indices
    // below rely on this order, and so do callers that pass their own coordinates.
    quad->vertices = {{left, bottom, 0}, {left, top, 0}, {right, top, 0}, {right, bottom, 0}};
    quad->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    quad->triangles = {0, 2, 1, 0, 3, 2};
    view->mesh = quad;
    view->SetTexture(texture);
}

// Without a mesh, or with too few vertices, this gives the origin, and the rectangle made from it
// has no area.
Vec3 Corner(SceneObject& object, size_t index) {
    auto* view = object.Get<MeshView>();
    return view && view->mesh && index < view->mesh->vertices.size() ? view->mesh->vertices[index] : Vec3();
}
// Signs don't matter: the corners (-2, -1) and (2, 1) both give x from -2 to 2 and y from -1 to 1.
Rect Around(Vec3 corner) {
    float x = std::abs(corner.x), y = std::abs(corner.y);
    return {-x, -y, 2 * x, 2 * y};
}

}  // namespace

std::string LoadTexture::ReadTextureBytes(const std::string& path) { return ReadFile(path).ValueOr(""); }

Shared<Texture> LoadTexture::GetToBytes(const std::string& bytes) {
    auto picture = Texture::Decode(bytes);
    if (picture) return *picture;
    LogError(picture.Error().details);
    return Make<Texture>(1, 1);
}

// Replaces the content of the existing texture, whereas the SpriteView overload makes a new sprite
// and leaves the old texture alone.
void LoadTexture::BindTexture(Sprite& sprite, const std::string& bytes) {
    if (sprite.texture) sprite.texture->Replace(*GetToBytes(bytes));
}
void LoadTexture::BindTexture(SpriteView& view, const std::string& bytes) {
    view.sprite = Make<Sprite>(GetToBytes(bytes));
}
// `width` and `height` are the size of the result, not of the copied part. With startX 10 and
// width 100, columns 10 to 99 are copied and columns 0 to 9 stay clear.
void LoadTexture::BindTexture(Sprite& sprite, int startX, int width, int height, const std::string& bytes, int startY) {
    if (!sprite.texture) return;
    auto picture = GetToBytes(bytes), part = Make<Texture>(width, height);
    part->Fill(kClear);
    // A negative start counts as 0, which keeps SetPixel inside the new texture.
    for (int y = std::max(startY, 0); y < height; ++y)
        for (int x = std::max(startX, 0); x < width; ++x) part->SetPixel(x, y, picture->Pixel(x, y));
    sprite.texture->Replace(*part);
}
void LoadTexture::BindMeshRenderer(SpriteView& sprite, MeshView& mesh, const std::string& bytes) {
    BindTexture(sprite, bytes);
    mesh.SetTexture(sprite.sprite->texture);
}

void LoadTexture::BindMeshRenderer(SceneObject& object, Shared<Texture> texture) {
    auto corner = Corner(object, 0);
    // A first corner less than 0.05 from the vertical axis counts as being on it.
    if (std::abs(corner.x) >= 0.05f) return ShowQuad(object, Around(corner), texture);
    // Around gives both halves, so one is cut off: a second corner at (3, 2) gives x from 0 to 3,
    // one at (-3, 2) gives -3 to 0.
    auto area = Around(Corner(object, 1));
    area.width /= 2;
    if (Corner(object, 1).x > 0) area.x = 0;
    ShowQuad(object, area, texture);
}
void LoadTexture::BindMeshRenderer2(SceneObject& object, Shared<Texture> texture) {
    ShowQuad(object, Around(Corner(object, 0)), texture);
}

void LoadTexture::BindMeshRenderer(SceneObject& object, const std::string& bytes, const std::vector<Vec2>& uv) {
    BindMeshRenderer2(object, GetToBytes(bytes));
    // The mesh was made just now for this object, so changing it in place affects no other. It has
    // four corners; a list of another length is ignored.
    auto& corners = object.Get<MeshView>()->mesh->uv;
    if (uv.size() == corners.size()) corners = uv;
}

Shared<Sprite> LoadTexture::GetMeshFilterToSprite(SceneObject& object, SpriteView* /*unused*/) {
    auto* view = object.Get<MeshView>();
    auto texture = view ? view->Texture() : nullptr;
    return texture ? Make<Sprite>(texture) : nullptr;
}
// Keeps the part of the texture that the view's sprite shows, while GetMeshFilterToSprite passes
// on the texture alone.
Shared<Sprite> LoadTexture::CreateNewSprite(SpriteView& view) {
    return view.sprite && view.sprite->texture ? Make<Sprite>(view.sprite->texture, view.sprite->PixelRect()) : nullptr;
}

bool LoadTexture::SaveTextureToLocal(const std::string& path, Texture& texture) {
    // 0600 lets only the file's owner read and write it.
    auto written = WriteFile(path, texture.EncodePng(), 0600);
    if (written) Log("write file to: " + path);
    else LogError(written.Error().details);
    return bool(written);
}

Shared<Texture> LoadTexture::PackAtlas(const std::vector<Shared<Texture>>& textures, int padding,
                                       const std::string& fileName) {
    // Widths of 10 and 20 with padding 2 give a width of 24, and the second picture starts at 12.
    // Lower pictures start at row 0 and leave the rows above them transparent.
    int width = 0, height = 0, left = 0;
    for (auto& t : textures) {
        width += t->Width() + padding;
        height = std::max(height, t->Height());
    }
    auto atlas = Make<Texture>(width, height);
    // White with zero alpha: smoothing at a picture's edge mixes in white, not black.
    atlas->Fill({1, 1, 1, 0});
    for (auto& t : textures) {
        for (int y = 0; y < t->Height(); ++y)
            for (int x = 0; x < t->Width(); ++x) atlas->SetPixel(left + x, y, t->Pixel(x, y));
        left += t->Width() + padding;
    }
    // A failed save is only logged; the caller still gets the atlas.
    SaveTextureToLocal(Folders::Persistent() + "/" + fileName, *atlas);
    return atlas;
}

Shared<Texture> LoadTexture::ScaleTexture(const Texture& source, int width, int height) { return source.Scaled(width, height); }

Shared<Texture> LoadTexture::CaptureScreenshot2(Rect pixels) { return Screen::Capture(pixels); }
