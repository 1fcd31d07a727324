#include "engine/run/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <chrono>
#include <csignal>
#include <cstring>
#include <optional>

#include "engine/base/log.h"
#include "engine/core/time.h"
#include "engine/core/world.h"
#include "engine/gfx/screen.h"
#include "engine/io/files.h"
#include "engine/run/folders.h"

namespace engine {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
Shared<RenderTarget> picture;
int width = 1280, height = 720;  // the size that screens are laid out for
uint64_t drawnStep = 0;
bool visible = false;
std::optional<std::chrono::steady_clock::time_point> closedAt;  // when somebody closed the window
StepHook isOver{Phase::Shutdown, [] { closedAt.reset(); }};

// After a resize, whole pictures are shown for a while: X is a picture late, and only whole ones clear the margins.
constexpr int kWholePictures = 3;
int wholePictures = 0;  // still to come

// Copies only a part of the drawn picture to the window. That is only needed without a graphics card, where copying the
// whole picture takes longer than drawing what moves in it. Only X can do it.
class PartCopier {
public:
    void Find() {
        auto* library = Window::DrawsInSoftware() ? SDL_LoadObject("libGL.so.1") : nullptr;
        auto find = [&](const char* name) { return library ? SDL_LoadFunction(library, name) : nullptr; };
        auto currentDisplay = reinterpret_cast<void* (*)()>(find("glXGetCurrentDisplay"));
        auto currentTarget = reinterpret_cast<unsigned long (*)()>(find("glXGetCurrentDrawable"));
        auto extensions = reinterpret_cast<const char* (*)(void*, int)>(find("glXQueryExtensionsString"));
        if (!currentDisplay || !currentTarget || !extensions) return;
        display = currentDisplay();
        target = currentTarget();
        if (!display || !std::strstr(extensions(display, 0), "GLX_MESA_copy_sub_buffer")) return;
        copy = reinterpret_cast<Copy>(SDL_GL_GetProcAddress("glXCopySubBufferMESA"));
        IgnoreXErrors();
    }
    explicit operator bool() const { return copy; }
    void operator()(const PixelArea& a) const {
        if (!a.IsEmpty()) copy(display, target, a.left, a.bottom, a.right - a.left, a.top - a.bottom);
    }

private:
    // If the window shrinks at that moment, the part lies outside it: X reports an error, and Xlib would end the program.
    static void IgnoreXErrors() {
        using Handler = int (*)(void* display, void* error);
        auto* library = SDL_LoadObject("libX11.so.6");
        auto set = reinterpret_cast<Handler (*)(Handler)>(library ? SDL_LoadFunction(library, "XSetErrorHandler") : nullptr);
        if (!set) return;
        set([](void*, void*) {
            LogWarning("the X server refused a request, most likely to show a part of the picture while the window shrank");
            return 0;
        });
    }

    using Copy = void (*)(void* display, unsigned long target, int x, int y, int width, int height);
    Copy copy = nullptr;
    void* display = nullptr;
    unsigned long target = 0;
} copyPart;

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

// Treats SIGHUP like SIGTERM, which SDL doesn't. It comes when a terminal closes, or right after SIGTERM as a session ends.
void CloseOnHangup() {
    auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    if (before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // set by nohup
}

// Makes the window as large as fits between the desktop's panels, with room for its frame, and centres it there: in the
// middle of the whole desktop its lower edge would lie under a panel.
void FitToDesktop(SDL_Rect& place) {
    constexpr int kFrame = 8, kTitle = 40;
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free)) return;
    auto fitting = Window::PlaceOf({float(width), float(height)}, {float(free.w - kFrame), float(free.h - kTitle)});
    place = {free.x + int(fitting.x), free.y + int(fitting.y), int(fitting.width), int(fitting.height)};
}

// Desktops show it in the window's frame and in their panels.
void ShowIcon(const std::string& file) {
    auto picture = Texture::Decode(ReadFile(Folders::Assets() + "/" + file).ValueOr(""));
    if (!picture) return;
    Texture& texture = **picture;
    auto* icon = SDL_CreateRGBSurfaceWithFormat(0, texture.Width(), texture.Height(), 32, SDL_PIXELFORMAT_RGBA32);
    size_t rowBytes = size_t(texture.Width()) * 4;
    auto* row = static_cast<uint8_t*>(icon->pixels) + texture.Pixels().size();  // SDL has the top row first
    for (size_t i = 0; i < texture.Pixels().size(); i += rowBytes) std::memcpy(row -= rowBytes, &texture.Pixels()[i], rowBytes);
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

Vec2 PixelsOfWindow() {
    int w = width, h = height;
    if (visible) SDL_GL_GetDrawableSize(window, &w, &h);
    return {float(w), float(h)};
}
// The picture's place in the window, in the window's pixels.
Rect PlaceInWindow() { return Window::PlaceOf({float(width), float(height)}, PixelsOfWindow()); }

}  // namespace

Rect Window::PlaceOf(Vec2 shape, Vec2 window) {
    float scale = std::min(window.x / shape.x, window.y / shape.y);
    Vec2 size{std::round(shape.x * scale), std::round(shape.y * scale)};
    return {std::floor((window.x - size.x) / 2), std::floor((window.y - size.y) / 2), size.x, size.y};
}

Vec2 Window::ToScreen(Vec2 point, Vec2 window, Vec2 shape) {
    auto place = PlaceOf(shape, window);
    return {(point.x - place.x) * shape.x / place.width, (window.y - point.y - place.y) * shape.y / place.height};
}

Vec2 Window::Size() {
    int w = width, h = height;
    if (visible) SDL_GetWindowSize(window, &w, &h);
    return {float(w), float(h)};
}

void Window::Open(const WindowOptions& options) {
    width = options.width;
    height = options.height;
    visible = options.visible;
    if (!options.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (options.visible) CloseOnHangup();
    else SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // a visible window is closed by signals, as by a click
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // a long sentence comes in pieces otherwise
    // Without a graphics card, Mesa's own threads need half as much computing time again for the same picture, which
    // comes out slightly different each time: rebuilt packs would get other hashes.
    setenv("LP_NUM_THREADS", "0", 0);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) Fail("can't open the display");
    if (visible && !std::getenv("SDL_VIDEODRIVER") && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("mokala needs a display, but none was found.");  // SDL would go on unseen
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Rect place{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
    if (visible && options.fitsDesktop) FitToDesktop(place);
    window = SDL_CreateWindow(options.title.c_str(), place.x, place.y, place.w, place.h,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) Fail("can't open a window");
    SDL_StopTextInput();  // until a field asks for it
    context = SDL_GL_CreateContext(window);
    if (!context) Fail("can't create a drawing context");
    TakeSize();
    if (visible) copyPart.Find();
    if (visible) ShowIcon(options.icon);
}

bool Window::IsOpen() { return window; }
bool Window::DrawsInSoftware() {
    auto* name = window ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : nullptr;
    if (!name) return false;
    std::string_view renderer = name;
    return renderer.find("llvmpipe") != renderer.npos || renderer.find("softpipe") != renderer.npos;
}
bool Window::IsVisible() { return window && visible; }
bool Window::IsMinimised() { return window && SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED; }
void Window::Tell(const std::string& sentence) {
    for (int ending : {SIGHUP, SIGINT, SIGTERM}) std::signal(ending, SIG_DFL);  // the message box ignores them otherwise
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "mokala", sentence.c_str(), nullptr);
}
bool Window::IsClosed() { return closedAt.has_value(); }
bool Window::WantsToClose() {
    constexpr std::chrono::seconds kPatience{5};
    return closedAt && (!HeldOpen::count || std::chrono::steady_clock::now() - *closedAt > kPatience);
}
void Window::Quit() {
    if (!closedAt) closedAt = std::chrono::steady_clock::now();  // clicking again doesn't prolong the wait
}

void Window::StartTyping(Rect field) {
    if (!window) return;
    auto place = PlaceOf({float(width), float(height)}, Size());
    float scale = place.width / float(width);
    SDL_Rect area{int(place.x + field.x * scale), int(Size().y - place.y - field.Top() * scale), int(field.width * scale), int(field.height * scale)};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}
void Window::StopTyping() {
    if (!window) return;
    SDL_StopTextInput();
    // An input method that composes can keep the release of Ctrl to itself, and would let only Latin letters through.
    SDL_SetModState(SDL_Keymod(SDL_GetModState() & ~KMOD_CTRL));
}

void Window::SetSize(int w, int h) {
    width = w;
    height = h;
    picture = nullptr;
    TakeSize();
}

void Window::TakeSize() {
    auto place = PlaceInWindow();
    int w = std::max(int(place.width), 1), h = std::max(int(place.height), 1);
    if (!picture || picture->Width() != w || picture->Height() != h) picture = Make<RenderTarget>(w, h);
    wholePictures = kWholePictures;
}

void Window::SwitchFullScreen() {
    if (!visible) return;
    bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
    SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::Draw() {
    drawnStep = Time::Step();
    bool hasChanged = DrawScene();
    if (!visible) return;
    if (wholePictures > 0) {
        --wholePictures;
        Show();
    } else if (hasChanged) {
        if (copyPart) ShowChanges();
        else Show();
    }
}

void Window::ShowChanges() {
    auto place = PlaceInWindow();
    int x = int(place.x), y = int(place.y);
    picture->Bind();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    auto blit = [&](const PixelArea& a) {
        PixelArea there{a.left + x, a.bottom + y, a.right + x, a.top + y};
        glBlitFramebuffer(a.left, a.bottom, a.right, a.top, there.left, there.bottom, there.right, there.top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        return there;
    };
    PixelArea all;
    for (auto& a : std::exchange(picture->unseen, {})) all = all.Including(blit(a));
    copyPart(all);
    // KWin can lose what the window showed, without a word. So a strip of the picture comes along each time.
    constexpr int kStrips = 20;
    static int strip = 0;
    strip = (strip + 1) % kStrips;
    copyPart(blit({0, picture->Height() * strip / kStrips, picture->Width(), picture->Height() * (strip + 1) / kStrips}));
}

void Window::Show() {
    auto place = PlaceInWindow();
    picture->Bind();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    if (place.Size() != PixelsOfWindow()) {  // clears the margins
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBlitFramebuffer(0, 0, picture->Width(), picture->Height(), int(place.x), int(place.y), int(place.Right()), int(place.Top()), GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    picture->unseen.clear();
    SDL_GL_SwapWindow(window);
}

int Screen::Width() { return width; }
int Screen::Height() { return height; }
float Screen::Density() { return picture ? float(picture->Height()) / float(height) : 1; }
Shared<Texture> Screen::Capture() { return Capture({0, 0, float(width), float(height)}); }
Shared<Texture> Screen::Capture(Rect pixels) {
    if (drawnStep != Time::Step()) Window::Draw();
    Vec2 size = pixels.Size();
    for (auto* value : {&pixels.x, &pixels.y, &pixels.width, &pixels.height}) *value *= Density();
    auto read = picture->Read(pixels, false);
    return Density() == 1 ? read : read->Scaled(int(size.x), int(size.y));
}
RenderTarget& Screen::Picture() { return *picture; }

}  // namespace engine
