/*
 * Packs small pictures into shared square textures and collects what is to be freed on the
 * graphics card. A page is cut into shelves from its start upwards, and each shelf keeps a list of
 * its free gaps, ordered by x. The freeing functions only put names and places into a list under a
 * lock; `FreeGpuLeftovers` later deletes them and returns the places to their shelves. The pages
 * themselves have no lock, so `Take`, `Name` and `FreeGpuLeftovers` belong on the graphics thread.
 */
#include "engine/gfx/texture_pages.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/gfx/texture_setup.h"

namespace engine {
namespace {

struct Gap {
    int x, width;
};
// A row of a page, for pictures of about its height.
struct Shelf {
    int y, height;
    std::vector<Gap> gaps;
};
struct Page {
    GLuint name = 0;
    int top = 0;  // where the next shelf begins
    std::vector<Shelf> shelves;
};
std::vector<Page>& Pages() {
    // Not deleted at exit, so textures destroyed late don't depend on the order in which statics
    // end. The same goes for `TheLeftovers`.
    static auto* pages = new std::vector<Page>;
    return *pages;
}

GLuint NewPageTexture() {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    AllocateGpuTexture(TexturePages::kSize, TexturePages::kSize);
    SetGpuSampling();
    return name;
}

// Takes room from a gap that is wide enough. Returns its x, or -1.
int TakeFrom(Shelf& shelf, int width) {
    for (auto& gap : shelf.gaps) {
        if (gap.width < width) continue;
        int x = gap.x;
        gap.x += width;
        gap.width -= width;
        return x;
    }
    return -1;
}

bool TakeFrom(Page& page, int width, int height, PagePlace& place) {
    for (auto& shelf : page.shelves) {
        // Keeps low pictures from wasting high shelves: a height of 20 accepts shelves from 20 to
        // 38.
        if (shelf.height < height || shelf.height > height * 3 / 2 + 8) continue;
        int x = TakeFrom(shelf, width);
        if (x < 0) continue;
        place.x = x;
        place.y = shelf.y;
        return true;
    }
    // Rounded up to a multiple of 16, so that similar heights can share the shelf: 20 gives 32.
    // The last shelf gets only what is left of the page, and if that is too low, the page can't
    // help.
    int shelfHeight = std::min((height + 15) / 16 * 16, TexturePages::kSize - page.top);
    if (shelfHeight < height) return false;
    page.shelves.push_back({page.top, shelfHeight, {{width, TexturePages::kSize - width}}});
    place.x = 0;
    place.y = page.top;
    page.top += shelfHeight;
    return true;
}

// Puts the place back among the gaps and joins it with its neighbours. Between gaps {0, 10} and
// {30, 994}, returning x = 10 with width 20 leaves the single gap {0, 1024}. The shelf stays, even
// when it is empty.
void Return(const PagePlace& place) {
    auto& shelves = Pages()[size_t(place.page)].shelves;
    auto& gaps = std::find_if(shelves.begin(), shelves.end(), [&](auto& s) { return s.y == place.y; })->gaps;
    auto next = std::find_if(gaps.begin(), gaps.end(), [&](auto& gap) { return gap.x > place.x; });
    next = gaps.insert(next, {place.x, place.width});
    // The later neighbour is joined first: erasing it leaves `next` valid for the second step.
    if (next + 1 != gaps.end() && next->x + next->width == (next + 1)->x) {
        next->width += (next + 1)->width;
        gaps.erase(next + 1);
    }
    if (next != gaps.begin() && (next - 1)->x + (next - 1)->width == next->x) {
        (next - 1)->width += next->width;
        gaps.erase(next);
    }
}

}  // namespace

// Tries the pages in order. When none has room, the loop ends with `place.page` equal to their
// number, which is the index of the page added next. An empty page has room for whatever `Fits`
// allows, as 514 pixels with the border are less than 1024.
PagePlace TexturePages::Take(int width, int height) {
    PagePlace place{.width = width + 2 * kBorder, .height = height + 2 * kBorder};
    for (place.page = 0; place.page < int(Pages().size()); ++place.page)
        if (TakeFrom(Pages()[size_t(place.page)], place.width, place.height, place)) return place;
    Pages().push_back({.name = NewPageTexture()});
    TakeFrom(Pages().back(), place.width, place.height, place);
    return place;
}

uint32_t TexturePages::Name(const PagePlace& place) { return Pages()[size_t(place.page)].name; }

// ---------- Freeing

namespace {

struct Leftovers {
    std::mutex mutex;
    std::vector<GLuint> textures, framebuffers, renderbuffers;
    std::vector<PagePlace> places;
};
Leftovers& TheLeftovers() {
    static auto* leftovers = new Leftovers;
    return *leftovers;
}

}  // namespace

// Only notes the name, because deleting needs the graphics context, which belongs to one thread.
// Name 0 means there is nothing to free.
void FreeGpuTexture(uint32_t name) {
    std::lock_guard lock(TheLeftovers().mutex);
    if (name) TheLeftovers().textures.push_back(name);
}
void FreeGpuFramebuffer(uint32_t framebuffer, uint32_t renderbuffer) {
    std::lock_guard lock(TheLeftovers().mutex);
    if (framebuffer) TheLeftovers().framebuffers.push_back(framebuffer);
    if (renderbuffer) TheLeftovers().renderbuffers.push_back(renderbuffer);
}
void FreeGpuPlace(PagePlace& place) {
    std::lock_guard lock(TheLeftovers().mutex);
    if (place.IsTaken()) TheLeftovers().places.push_back(place);
    // Resetting the caller's place makes a second call harmless, where returning it twice would
    // offer the same room to two pictures.
    place = {};
}

// Has to run with the graphics context current, since it deletes for real.
void FreeGpuLeftovers() {
    auto& l = TheLeftovers();
    std::lock_guard lock(l.mutex);
    if (!l.textures.empty()) glDeleteTextures(GLsizei(l.textures.size()), l.textures.data());
    if (!l.framebuffers.empty()) glDeleteFramebuffers(GLsizei(l.framebuffers.size()), l.framebuffers.data());
    if (!l.renderbuffers.empty()) glDeleteRenderbuffers(GLsizei(l.renderbuffers.size()), l.renderbuffers.data());
    for (auto& place : l.places) Return(place);
    l.textures.clear();
    l.framebuffers.clear();
    l.renderbuffers.clear();
    l.places.clear();
}

}  // namespace engine
