#pragma once

#include <memory>
#include <string>

#include "engine/graphics/DrawList.h"

struct SDL_Window;

namespace wendlow {

struct Bitmap;

// Turns draw lists into pictures. Both kinds show the same.
class Renderer {
public:
    virtual ~Renderer() = default;

    // In pixels; hand it to DrawList::Begin.
    virtual Vec2 Size() const = 0;
    virtual void Resize(int width, int height) = 0;
    virtual void Draw(const DrawList& list) = 0;
    // When memory is short: drops the copies made of pictures and letters. What is still seen is copied again.
    virtual void FreeCopies() = 0;
    // What the last Draw showed.
    virtual const Bitmap& Picture() = 0;
    // Otherwise a part of it needs another frame, and a window goes on showing the last whole picture.
    virtual bool IsWhole() const { return true; }
    // The same as a PNG file; false, with a log line, when it can't be written.
    bool SaveScreenshot(const std::string& file);

    // Draws into memory with the processor: for tests, the game driver and machines without a graphics card.
    static std::unique_ptr<Renderer> CreateSoftware(int width, int height);
    // Draws into a window with the graphics card, waiting for the display; falls back to the processor without one.
    static std::unique_ptr<Renderer> CreateForWindow(SDL_Window* window);
};

}  // namespace wendlow
