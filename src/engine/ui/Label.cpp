/*
 * Lays out and draws a text and tells the layout how much room it wants. Changes only note what
 * went stale: m_styleKnown for the style, m_changed for the placed glyphs, and negative numbers in
 * m_preferred for the sizes. GetStyle, GetLayout and MeasureContent work these out again when
 * asked and keep them until the next change.
 */
#include "engine/ui/Label.h"

#include <cmath>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Font.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

WENDLOW_REGISTER(HorizontalAlign)
WENDLOW_REGISTER(VerticalAlign)
WENDLOW_REGISTER(Label)

void Label::SetText(std::string_view value) {
    if (value == text)
        return;
    text = value;
    m_changed = true;
    m_preferred = {-1, -1};
    Layout::MarkChanged(GetObject());
}

void Label::Restyle() {
    m_styleKnown = false;
    m_changed = true;
    m_preferred = {-1, -1};
    Layout::MarkChanged(GetObject());
}

void Label::SetFontSize(float size) {
    fontSize = size;
    Restyle();
}

// Fading is left to the drawing, so that the text stays as it was laid out.
void Label::SetColor(Color value) {
    // Compares the colours without their alpha. Another colour needs a new style and layout, but
    // takes no other room, so m_preferred stays.
    const bool faded = value.WithAlpha(1) == color.WithAlpha(1);
    color = value;
    if (!faded) {
        m_styleKnown = false;
        m_changed = true;
    }
}

void Label::SetAlign(HorizontalAlign value) {
    align = value;
    Restyle();
}

void Label::SetLineSpacing(float value) {
    lineSpacing = value;
    Restyle();
}

void Label::SetCurve(float degrees) {
    curve = degrees;
    Restyle();
}

void Label::SetRichText(bool value) {
    richText = value;
    Restyle();
}

static int GetBrightness(Color color) {
    return (299 * color.r + 587 * color.g + 114 * color.b) / 1000;
}

// Red, for instance, can't be read on the dark outline of most texts.
static Color ChooseOutline(Color outline, Color text) {
    constexpr int LEAST_CONTRAST = 40;
    // The default outline has a brightness of 49 and pure red one of 76; 27 apart is too close, so
    // red text gets a white outline.
    return std::abs(GetBrightness(outline) - GetBrightness(text)) < LEAST_CONTRAST ? Color::White() : outline;
}

const TextStyle& Label::GetStyle() {
    if (m_styleKnown)
        return m_style;
    m_styleKnown = true;
    m_style.font = font.empty() ? nullptr : Font::Load(font);
    m_style.size = fontSize;
    m_style.minimumSize = minFontSize;
    // Opaque, since Draw applies the alpha to the whole text.
    m_style.color = color.WithAlpha(1);
    m_style.outline = outline;
    m_style.outlineColor = ChooseOutline(outlineColor, color);
    m_style.shadowColor = shadow > 0 ? shadowColor : shadowColor.WithAlpha(0);
    // A shadow of 4 falls 4 down and is blurred by 2.
    m_style.shadowOffset = {0, -shadow};
    m_style.shadowBlur = shadow / 2;
    m_style.horizontal = align;
    m_style.vertical = verticalAlign;
    m_style.lineSpacing = lineSpacing;
    m_style.characterSpacing = characterSpacing;
    m_style.curve = curve;
    m_style.wrap = wrap;
    m_style.richText = richText;
    return m_style;
}

const TextLayout& Label::GetLayout(Vec2 box) {
    // A resized rectangle is noticed here by its size, without any setter having been called.
    if (m_changed || box != m_layout.Box()) {
        m_layout.Update(text, GetStyle(), box);
        m_changed = false;
    }
    return m_layout;
}

const TextLayout& Label::GetLayout() {
    return GetLayout(GetRect().GetSize());
}

std::string_view Label::GetLinkAt(Vec2 screen) {
    const Vec2 local = GetRect().WorldToLocal(ScreenToWorld(GetObject(), screen));
    return GetLayout().LinkAt(local - GetRect().GetLocalRect().Position());
}

void Label::Draw(DrawList& list, const Matrix& world, const Rect& rect) {
    // White keeps the colours of the layout as they are; only the alpha takes effect.
    if (!text.empty())
        list.Text(world, rect.Position(), GetLayout(rect.Size()), Color{255, 255, 255, color.a});
}

LayoutSize Label::MeasureContent(Axis axis) {
    if (text.empty())
        return {};
    if (axis == Axis::Horizontal) {
        // The small extra makes a text of exactly 120 ask for 121, so its room is a little more
        // than its measure.
        if (m_preferred.x < 0)
            m_preferred.x = std::ceil(TextLayout::PreferredSize(text, GetStyle()).x + 0.01f);
        return {0, m_preferred.x, 0};
    }
    const float width = GetRect().GetSize().x;
    // Wrapping makes the height depend on the width, so a kept height holds only for the width it
    // was measured with.
    if (m_preferred.y < 0 || m_preferredWidth != width) {
        m_preferredWidth = width;
        m_preferred.y = std::ceil(TextLayout::PreferredHeight(text, GetStyle(), width));
    }
    return {0, m_preferred.y, 0};
}

}  // namespace wendlow
