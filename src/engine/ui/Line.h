#pragma once

#include <string>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/ui/Graphic.h"

namespace wendlow {

// A line through points, smooth if wanted, with a picture along it. The first and last part of the picture, as wide as
// the line, are its end caps.
class Line : public Graphic {
public:
    Line() { touchable = false; }

    // From the pivot of the object.
    void SetPoints(std::vector<Vec2> points);
    void SetThickness(float value);
    void SetSmooth(bool value);

    Vec2 GetPointAt(float fraction);  // of the length
    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;

private:
    WENDLOW_DESCRIBE(Line, (Graphic), (sprite, thickness, smooth, points))
    void Build();

    std::string sprite;
    float thickness = 10;
    bool smooth = true;
    std::vector<Vec2> points;
    const Sprite* m_sprite = nullptr;
    std::vector<Vec2> m_path;
    std::vector<float> m_distances;
    std::vector<StripVertex> m_vertices;
    bool m_built = false;
};

}  // namespace wendlow
