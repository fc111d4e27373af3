#pragma once

#include <optional>
#include <vector>

namespace wendlow {

// Finds room for small rectangles in a large one, in rows of similar height.
class Shelves {
public:
    struct Place {
        int x, y;
    };

    Shelves(int width, int height) : m_width(width), m_height(height) {}

    std::optional<Place> Add(int width, int height) {
        Shelf* best = nullptr;
        for (Shelf& shelf : m_shelves)
            if (shelf.height >= height && shelf.used + width <= m_width && (!best || shelf.height < best->height))
                best = &shelf;
        const bool isWasteful = best && best->height > height + height / 2 + 4;
        if ((!best || isWasteful) && m_used + height <= m_height && width <= m_width) {
            m_shelves.push_back({m_used, height, 0});
            m_used += height;
            best = &m_shelves.back();
        }
        if (!best)
            return std::nullopt;
        best->used += width;
        return Place{best->used - width, best->y};
    }

private:
    struct Shelf {
        int y, height, used;
    };
    int m_width, m_height;
    int m_used = 0;
    std::vector<Shelf> m_shelves;
};

}  // namespace wendlow
