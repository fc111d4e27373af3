#pragma once

#include <string>

namespace wendlow {

class RectTransform;
struct Sprite;

// Asks for copies of an icon that fly from where something was earned to the HUD element that counts it.
struct DooberConfig {
    std::string name;  // says which HUD element
    const Sprite* sprite = nullptr;
    int amount = 0;
    bool simplifiedAnimation = false;
    const RectTransform* origin = nullptr;
};

}  // namespace wendlow
