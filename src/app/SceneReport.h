#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class SceneObject;

// The current scene in words, for the game driver.
class SceneReport {
public:
    // By a chain of names, each somewhere below the one before. Prefers what is active; null when nothing fits.
    static SceneObject* Find(std::string_view path);
    // A line for each text that a player can see: its path, what it says, and whether that is too long for its place.
    static std::string Texts();
    // The active objects at and below one, or all of them, with their components.
    static std::string Tree(const SceneObject* top);
};

}  // namespace wendlow
