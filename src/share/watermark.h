#pragma once
#include "engine/gfx/texture.h"
#include "engine/prelude.h"

enum class WaterMarkConrner { uperLeft, uperRight, lowerLeft, lowerRight };
SC_ENUM(WaterMarkConrner, uperLeft, uperRight, lowerLeft, lowerRight)

// Stamps a picture onto another, at the given distance in pixels from the corner's edges; parts that reach beyond the
// other picture are cut off. Changes and returns `backTextrue`. Any thread.
Shared<Texture> TextureOverlay(Shared<Texture> backTextrue, Shared<Texture> upTeture, WaterMarkConrner w, float dis_x, float dis_y);

Shared<Texture> ReSetTextureSize(Texture& tex, int width, int height);  // a copy; main thread
