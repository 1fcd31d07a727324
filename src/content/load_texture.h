#pragma once
#include "engine/gfx/mesh_view.h"
#include "engine/gfx/sprite_view.h"
#include "engine/gfx/texture.h"

// Pictures for games: from bytes onto sprites and meshes, scaled, side by side in one, and as files. Bytes that are no
// picture show nothing, and are logged.
class LoadTexture {
public:
    static std::string ReadTextureBytes(const std::string& path);
    static Shared<Texture> GetToBytes(const std::string& bytes);

    static void BindTexture(Sprite& sprite, const std::string& bytes);  // all who show its texture change with it
    static void BindTexture(SpriteView& view, const std::string& bytes);
    // Part of a picture, which keeps its place in it: columns from `startX`, rows from `startY` up to `height`.
    static void BindTexture(Sprite& sprite, int startX, int width, int height, const std::string& bytes, int startY);
    static void BindMeshRenderer(MeshView& view, const std::string& bytes) {
        BindMeshRenderer(view, GetToBytes(bytes));
    }
    static void BindMeshRenderer(MeshView& view, Shared<Texture> texture) { view.SetTexture(std::move(texture)); }
    static void BindMeshRenderer(SpriteView& sprite, MeshView& mesh, const std::string& bytes);
    // The object's mesh becomes a rectangle of the size that its first corner tells; one that stands on the vertical
    // axis lies to one side of it.
    static void BindMeshRenderer(SceneObject& object, const std::string& bytes) {
        BindMeshRenderer(object, GetToBytes(bytes));
    }
    static void BindMeshRenderer(SceneObject& object, Shared<Texture> texture);
    static void BindMeshRenderer2(SceneObject& object, Shared<Texture> texture);  // always around the middle
    // The same, with the places of the picture that its corners show: from the lower left one, clockwise. None: all of it.
    static void BindMeshRenderer(SceneObject& object, const std::string& bytes, const std::vector<Vec2>& uv);

    // Sprites of what others show; none where nothing shows.
    static Shared<Sprite> GetMeshFilterToSprite(SceneObject& object, SpriteView* unused = nullptr);
    static Shared<Sprite> CreateNewSprite(SpriteView& view);

    static bool SaveTextureToLocal(const std::string& path, Texture& texture);
    // From left to right, with `padding` after each, on a transparent ground; kept in the data folder.
    static Shared<Texture> PackAtlas(const std::vector<Shared<Texture>>& textures, int padding,
                                     const std::string& fileName);
    static Shared<Texture> ScaleTexture(const Texture& source, int width, int height);
    static Shared<Texture> CaptureScreenshot2(Rect pixels);
};
