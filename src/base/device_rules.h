#pragma once

// Four rules decide whether a screen counts as a tablet's. They disagree about some shapes, and each screen relies on
// the rule it was made with: never swap one for another.

// Width over height, written as text and cut to four characters, is below 1.77. Chooses "…Pad" scenes and templates.
bool IsTabletByCutAspect(float aspect);
// Short side over long side is above 0.68. Chooses scale factors, and the device in the courses' headers.
bool IsTabletByRatio(int width, int height);
// Short side over long side is at least 0.5625, which includes 16:9. For the Pinyin course's scenes.
bool IsSpellTablet(int width, int height);
// Width over height is below 16:9.
bool IsNarrowerThanWide(float aspect);

// Width over height as screens compare it with their tables: written as decimal text, cut to four characters and parsed again.
double CutAspect(float aspect);
