#include <SDL.h>

#include <algorithm>
#include <cstring>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/graphics/SoftwareRenderer.h"

namespace wendlow {

namespace {

// Shows the software renderer's pictures in a window, for machines without a graphics card.
class PlainWindowRenderer : public Renderer {
public:
    explicit PlainWindowRenderer(SDL_Window* window)
        : m_window(window), m_drawing(WidthOf(window), HeightOf(window), PATIENCE) {
        // X11 takes pictures as they are. Otherwise a driver would draw each of them once more.
        if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11")
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }

    Vec2 Size() const override { return m_drawing.Size(); }
    void Resize(int width, int height) override {
        m_drawing.Resize(width, height);
        m_changed.clear();
    }
    void FreeCopies() override { m_drawing.FreeCopies(); }
    const Bitmap& Picture() override { return m_drawing.Picture(); }
    bool IsWhole() const override { return m_drawing.IsWhole(); }

    void Draw(const DrawList& list) override {
        m_drawing.Draw(list);
        SDL_Surface* surface = SDL_GetWindowSurface(m_window);
        if (!surface || surface->format->BytesPerPixel != 4)
            return;
        const Bitmap& picture = m_drawing.Picture();
        for (const DrawList::PixelRect& area : m_drawing.Painted()) {
            const int right = std::min(area.right, surface->w), bottom = std::min(area.bottom, surface->h);
            if (area.left >= right || area.top >= bottom)
                continue;
            AddChange({area.left, area.top, right - area.left, bottom - area.top});
            for (int y = area.top; y < bottom; ++y)
                std::memcpy(static_cast<char*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch +
                                static_cast<ptrdiff_t>(area.left) * 4,
                            picture.Row(y) + area.left, static_cast<size_t>(right - area.left) * 4);
        }
        if (m_changed.empty() || !IsWhole())
            return;
        SDL_UpdateWindowSurfaceRects(m_window, m_changed.data(), static_cast<int>(m_changed.size()));
        m_changed.clear();
    }

private:
    static constexpr double PATIENCE = 0.005;

    // The window shows one area after the other, so what is one to the eye goes there as one.
    void AddChange(const SDL_Rect& area) {
        const auto above = std::ranges::find_if(m_changed, [&area](const SDL_Rect& other) {
            return other.x == area.x && other.w == area.w && other.y + other.h == area.y;
        });
        if (above != m_changed.end())
            above->h += area.h;
        else
            m_changed.push_back(area);
    }

    static int WidthOf(SDL_Window* window) {
        int width = 0;
        SDL_GetWindowSize(window, &width, nullptr);
        return width;
    }
    static int HeightOf(SDL_Window* window) {
        int height = 0;
        SDL_GetWindowSize(window, nullptr, &height);
        return height;
    }

    SDL_Window* m_window;
    SoftwareRenderer m_drawing;
    std::vector<SDL_Rect> m_changed;  // since the window showed the last whole picture
};

// Whether the system knows of any. Drivers that emulate one take some 50 MB, and keep them once they were asked.
bool HasGraphicsCard() {
    std::error_code error;
    if (std::filesystem::exists("/dev/nvidiactl", error) || std::filesystem::exists("/dev/dxg", error))
        return true;
    for (const auto& device : std::filesystem::directory_iterator("/dev/dri", error))
        if (device.path().filename().string().starts_with("renderD"))
            return true;
    return false;
}

}  // namespace

std::unique_ptr<Renderer> Renderer::CreateForWindow(SDL_Window* window) {
    auto renderer = HasGraphicsCard() ? GpuRenderer::Create(window) : nullptr;
    if (renderer && !renderer->IsEmulated())
        return renderer;
    renderer.reset();
    Log::Info("No usable graphics card; drawing with the processor");
    return std::make_unique<PlainWindowRenderer>(window);
}

}  // namespace wendlow
