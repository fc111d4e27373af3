#pragma once

#include <string>

namespace wendlow {

struct Sprite;

// One toast. What is empty isn't shown.
struct ToasterOptions {
    std::string title;
    std::string description;
    const Sprite* sprite = nullptr;
};

}  // namespace wendlow
