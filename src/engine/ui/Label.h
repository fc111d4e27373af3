#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace wendlow {

WENDLOW_DESCRIBE_ENUM(HorizontalAlign, Left, Center, Right)
WENDLOW_DESCRIBE_ENUM(VerticalAlign, Top, Middle, Bottom)

// A text in the rectangle of its object. For its markup see TextLayout.
class Label : public Graphic {
public:
    Label() { touchable = false; }

    const std::string& GetText() const { return text; }
    void SetText(std::string_view value);
    float GetFontSize() const { return fontSize; }
    void SetFontSize(float size);
    void SetColor(Color value) override;
    void SetAlign(HorizontalAlign value);
    void SetLineSpacing(float value);
    // Degrees that each character turns along an arc.
    void SetCurve(float degrees);
    void SetRichText(bool value);

    // The text as it stands in the rectangle now.
    const TextLayout& GetLayout();
    // The id of the link under a point of the display, or an empty text.
    std::string_view GetLinkAt(Vec2 screen);

    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;
    LayoutSize MeasureContent(Axis axis) override;

protected:
    WENDLOW_DESCRIBE(Label, (Graphic),
                     (text, font, fontSize, minFontSize, outline, outlineColor, shadow, shadowColor, align,
                      verticalAlign, lineSpacing, characterSpacing, curve, wrap, richText))

    std::string text;
    std::string font;  // empty: the house font
    float fontSize = 36;
    float minFontSize = 0;  // above 0 the text shrinks down to it until it fits
    float outline = 0;
    Color outlineColor{59, 44, 53, 255};
    float shadow = 0;  // how far it falls
    Color shadowColor{59, 44, 53, 90};
    HorizontalAlign align = HorizontalAlign::Left;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    float lineSpacing = 1;
    float characterSpacing = 0;
    float curve = 0;
    bool wrap = true;
    bool richText = true;  // off for whatever players type

private:
    void Restyle();
    const TextStyle& GetStyle();
    const TextLayout& GetLayout(Vec2 box);

    TextLayout m_layout;
    TextStyle m_style;
    Vec2 m_preferred{-1, -1};  // height: for m_preferredWidth
    float m_preferredWidth = -1;
    bool m_styleKnown = false;
    bool m_changed = true;
};

}  // namespace wendlow
