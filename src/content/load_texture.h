#pragma once
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite_view.h"
#include "engine/gfx/texture.h"

// Pictures for games: decodes them, puts them on sprites and meshes, scales them, joins them into one, and saves them.
// Bytes that aren't a picture are logged, and give a transparent one.
class LoadTexture {
public:
    static std::string ReadTextureBytes(const std::string& path);
    static Shared<Texture> GetToBytes(const std::string& bytes);

    static void BindTexture(Sprite& sprite, const std::string& bytes);  // changes everything that shows the sprite's texture
    static void BindTexture(SpriteView& view, const std::string& bytes);
    // Shows part of a picture, at its place in the whole: columns from `startX`, rows from `startY` up to `height`.
    static void BindTexture(Sprite& sprite, int startX, int width, int height, const std::string& bytes, int startY);
    static void BindMeshRenderer(MeshView& view, const std::string& bytes) {
        BindMeshRenderer(view, GetToBytes(bytes));
    }
    static void BindMeshRenderer(MeshView& view, Shared<Texture> texture) { view.SetTexture(std::move(texture)); }
    static void BindMeshRenderer(SpriteView& sprite, MeshView& mesh, const std::string& bytes);
    // Turns the object's mesh into a rectangle around the origin, with the mesh's first corner as one of its corners. If
    // that corner is on the vertical axis, the rectangle reaches from the axis to the second corner.
    static void BindMeshRenderer(SceneObject& object, const std::string& bytes) {
        BindMeshRenderer(object, GetToBytes(bytes));
    }
    static void BindMeshRenderer(SceneObject& object, Shared<Texture> texture);
    static void BindMeshRenderer2(SceneObject& object, Shared<Texture> texture);  // always centred
    // The same, with the texture coordinates of the corners, clockwise from the lower left one. Empty: the whole picture.
    static void BindMeshRenderer(SceneObject& object, const std::string& bytes, const std::vector<Vec2>& uv);

    // A sprite of what the object or view shows; null when it shows nothing.
    static Shared<Sprite> GetMeshFilterToSprite(SceneObject& object, SpriteView* unused = nullptr);
    static Shared<Sprite> CreateNewSprite(SpriteView& view);

    static bool SaveTextureToLocal(const std::string& path, Texture& texture);
    // Puts them side by side from left to right, with `padding` after each, on a transparent ground; saves the result
    // in the data folder.
    static Shared<Texture> PackAtlas(const std::vector<Shared<Texture>>& textures, int padding,
                                     const std::string& fileName);
    static Shared<Texture> ScaleTexture(const Texture& source, int width, int height);
    static Shared<Texture> CaptureScreenshot2(Rect pixels);
};
