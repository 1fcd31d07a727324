#pragma once

// Four rules say whether a screen is a tablet's. They disagree for some shapes, and screens rely on the one they were
// made with: never swap one for another.

// Width over height, written as text and cut to four characters, is below 1.77. Chooses "…Pad" scenes and templates.
bool IsTabletByCutAspect(float aspect);
// Short side over long side is above 0.68. Chooses scale factors, and the device in the courses' headers.
bool IsTabletByRatio(int width, int height);
// Short side over long side is at least 0.5625, which takes in 16:9. The Pinyin course's scenes.
bool IsSpellTablet(int width, int height);
// Width over height is below 16:9.
bool IsNarrowerThanWide(float aspect);

// Width over height as screens compare it with their tables: decimal text, cut to four characters, read again.
double CutAspect(float aspect);
