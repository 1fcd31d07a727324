/*
 * Puts one picture onto another pixel by pixel on the CPU, and makes resized copies by way of a
 * render target.
 */
#include "share/watermark.h"

#include "engine/gfx/render_target.h"

namespace {

// Pale pixels let the background through.
Color Blend(Color ground, Color stamp) {
    if (stamp.a == 0) return ground;
    return stamp.a >= 0.5f ? stamp : (ground * ground.a + stamp * (1 - stamp.a)) * 0.5f;
}

}  // namespace

Shared<Texture> TextureOverlay(Shared<Texture> backTextrue, Shared<Texture> upTeture, WaterMarkConrner w, float dis_x, float dis_y) {
    auto &ground = *backTextrue, &stamp = *upTeture;
    bool isRight = w == WaterMarkConrner::uperRight || w == WaterMarkConrner::lowerRight;
    bool isUpper = w == WaterMarkConrner::uperLeft || w == WaterMarkConrner::uperRight;
    // For a ground 750 pixels wide, a stamp of 256 and dis_x 80, the right-hand case gives 750 -
    // 80 - 256 = 414.
    int left = isRight ? ground.Width() - int(dis_x) - stamp.Width() : int(dis_x);
    int bottom = isUpper ? ground.Height() - int(dis_y) - stamp.Height() : int(dis_y);
    // The bounds keep both pictures' coordinates in range. With bottom at -10 the loop starts at
    // the stamp's row 10, which lands on the ground's row 0.
    for (int y = std::max(0, -bottom); y < std::min(stamp.Height(), ground.Height() - bottom); ++y)
        for (int x = std::max(0, -left); x < std::min(stamp.Width(), ground.Width() - left); ++x)
            ground.SetPixel(left + x, bottom + y, Blend(ground.Pixel(left + x, bottom + y), stamp.Pixel(x, y)));
    ground.Changed();
    return backTextrue;
}

Shared<Texture> ReSetTextureSize(Texture& tex, int width, int height) {
    auto target = Make<RenderTarget>(width, height);
    target->Copy(tex);
    return target->Read();
}
