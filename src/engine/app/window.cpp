/*
 * Keeps one SDL window and its OpenGL ES context in two file-wide pointers, which Open fills and
 * Close empties. Open goes from the video driver to the window to the context. A step that fails
 * goes through Fail, which logs the reason, tidies up with Close and hands back false. Headless
 * runs take the same path with another driver, a fixed size, no waiting for the screen and no
 * swapping.
 */
#include "engine/app/window.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <string>

#include "engine/app/application.h"
#include "engine/core/log.h"
#include "engine/graphics/assets.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/texture.h"

namespace engine {

namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;

// SDL's message goes into the sentence before Close is called, whose own SDL calls could replace
// it. Close copes with a half-finished Open, such as a window without a context.
bool Fail(const char* what) {
    LogOnce(LogKind::error, std::string("No picture: ") + what + " (" + SDL_GetError() + ")");
    Window::Close();
    return false;
}

}  // namespace

bool Window::Open() {
    if (context) return true;
    const Options& options = Application::Given();
    if (Application::Headless()) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail("there is no display");

    // Left to itself, SDL takes a screen that nobody sees for better than none.
    const std::string driver = SDL_GetCurrentVideoDriver();
    if (!Application::Headless() && !std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
        SDL_SetError("--picture and --headless do without one");
        return Fail("there is no display");
    }

    // SDL chooses the pixel format when it creates the window, so these have to be set before
    // that.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    const Uint32 flags = SDL_WINDOW_OPENGL | (Application::Headless() ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height, flags);
    if (!window) return Fail("the window can't be opened");
    context = SDL_GL_CreateContext(window);
    if (!context) return Fail("OpenGL ES 3 is missing");
    if (!Application::Headless()) SDL_SetWindowMinimumSize(window, 480, 270);
    // SDL counts how often the GL library is loaded. This extra load keeps it in memory when Close
    // destroys the window.
    if (Application::Headless()) SDL_GL_LoadLibrary(nullptr);
    SDL_GL_SetSwapInterval(Application::Headless() ? 0 : 1);
    return true;
}

bool Window::IsOpen() { return context != nullptr; }

int Window::Width() {
    // Without a window the size asked for in the options is the answer. With one, a high-density
    // screen can give more pixels than were asked for.
    int width = Application::Given().width, height;
    if (window) SDL_GL_GetDrawableSize(window, &width, &height);
    return width;
}
int Window::Height() {
    int width, height = Application::Given().height;
    if (window) SDL_GL_GetDrawableSize(window, &width, &height);
    return height;
}

void Window::SwitchFullScreen() {
    // The desktop variant contains the SDL_WINDOW_FULLSCREEN bit, so this test recognises it.
    if (window) SDL_SetWindowFullscreen(window, SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::SetIcon(const std::string& picture) {
    if (!window || Application::Headless() || !Sprite::Exists(picture)) return;
    constexpr int enlarged = 4;  // by us: a desktop would blur the pixels
    const Sprite sprite = Sprite::Named(picture);
    const Texture& atlas = *sprite->texture;
    Texture::Pixels pixels = atlas.Read();
    const SDL_Rect area{int(sprite->area.x), int(sprite->area.y), int(sprite->area.w), int(sprite->area.h)};
    const int side = std::max(area.w, area.h) * enlarged;
    // Centres the picture in the square: 16 by 24 pixels give a side of 96, and the picture lies
    // at 16, 0 with 64 by 96.
    SDL_Rect middle{(side - area.w * enlarged) / 2, (side - area.h * enlarged) / 2, area.w * enlarged, area.h * enlarged};
    // This surface borrows the pixels instead of copying them, so `pixels` has to outlive it.
    SDL_Surface* const from =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), atlas.width, atlas.height, 32, atlas.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_Surface* const icon = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32);
    if (SDL_BlitScaled(from, &area, icon, &middle) == 0) SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
    SDL_FreeSurface(from);
}

void Window::Present() {
    if (window && !Application::Headless()) SDL_GL_SwapWindow(window);
}

void Window::Close() {
    if (context) {
        // The painter closes first, while the context still exists.
        Painter::Close();
        SDL_GL_DeleteContext(context);
    }
    if (window) SDL_DestroyWindow(window);
    context = nullptr;
    window = nullptr;
    // Off-screen the driver stays loaded: the next picture comes sooner, and its own memory is never taken for lost.
    if (SDL_WasInit(SDL_INIT_VIDEO) && !Application::Headless()) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

}  // namespace engine
