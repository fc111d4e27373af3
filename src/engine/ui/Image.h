#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/DrawList.h"
#include "engine/ui/Graphic.h"

namespace wendlow {

enum class ImageMaterial : uint8_t { Normal, Grayscale, Additive };
WENDLOW_DESCRIBE_ENUM(ImageMaterial, Normal, Grayscale, Additive)
WENDLOW_DESCRIBE_ENUM(ImageFill, Whole, Horizontal, Vertical, Radial)

// A picture in the rectangle of its object. One with a border stretches only between its borders. Without a picture it
// is a plain area of its colour.
class Image : public Graphic {
public:
    const Sprite* GetSprite() const;
    void SetSprite(const Sprite* value);
    void SetSprite(std::string_view name);
    void SetMaterial(ImageMaterial value) { material = value; }
    void SetKeepAspect(bool value) { keepAspect = value; }

    // How much of the picture shows, 0 to 1, for pictures with a fill.
    ImageFill GetFill() const { return fill; }
    void SetFillAmount(float amount) { fillAmount = amount; }
    void SetFillReversed(bool value) { fillReversed = value; }
    // Where the picture stands in the object's rectangle.
    Rect GetPictureRect(const Rect& rect) const;

    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;
    LayoutSize MeasureContent(Axis axis) override;

protected:
    WENDLOW_DESCRIBE(Image, (Graphic), (sprite, material, keepAspect, fill, fillAmount, fillReversed, fillStartAngle))

    std::string sprite;
    ImageMaterial material = ImageMaterial::Normal;
    bool keepAspect = true;  // of pictures without a border
    ImageFill fill = ImageFill::Whole;
    float fillAmount = 1;
    bool fillReversed = false;  // from the right, from the top, or counter-clockwise
    float fillStartAngle = 0;   // degrees clockwise from the top

private:
    mutable const Sprite* m_sprite = nullptr;
};

}  // namespace wendlow
