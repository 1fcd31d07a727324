#include "engine/run/window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include "engine/core/time.h"
#include "engine/gfx/screen.h"

namespace engine {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
Shared<RenderTarget> picture;
int width = 1280, height = 720;
uint64_t drawnStep = 0;
bool visible = false, closing = false;

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

}  // namespace

void Window::Open(const WindowOptions& options) {
    width = options.width, height = options.height, visible = options.visible;
    if (!options.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) Fail("no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_OPENGL);
    if (!window) Fail("no window");
    SDL_StopTextInput();  // until a field asks for it
    context = SDL_GL_CreateContext(window);
    if (!context) Fail("no drawing context");
    picture = Make<RenderTarget>(width, height);
}

bool Window::IsOpen() { return window; }
bool Window::DrawsInSoftware() {
    auto* name = window ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : nullptr;
    if (!name) return false;
    std::string_view renderer = name;
    return renderer.find("llvmpipe") != renderer.npos || renderer.find("softpipe") != renderer.npos;
}
bool Window::IsVisible() { return window && visible; }
bool Window::WantsToClose() { return closing; }
void Window::Quit() { closing = true; }

void Window::StartTyping(Rect field) {
    if (!window) return;
    SDL_Rect area{int(field.x), int(float(height) - field.Top()), int(field.width), int(field.height)};
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}
void Window::StopTyping() {
    if (window) SDL_StopTextInput();
}

void Window::SetSize(int w, int h) {
    width = w, height = h;
    picture = Make<RenderTarget>(width, height);
}

void Window::Draw() {
    drawnStep = Time::Step();
    if (DrawScene() && visible) Show();
}

void Window::Show() {
    picture->Bind();
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(window);
}

int Screen::Width() { return width; }
int Screen::Height() { return height; }
Shared<Texture> Screen::Capture() { return Capture({0, 0, float(width), float(height)}); }
Shared<Texture> Screen::Capture(Rect pixels) {
    if (drawnStep != Time::Step()) Window::Draw();
    return picture->Read(pixels, false);
}
RenderTarget& Screen::Picture() { return *picture; }

}  // namespace engine
