/*
 * Lays out texts with the built fonts and checks where lines break, how markup styles glyphs,
 * where links and carets lie and how text shrinks to its box. Each test calls Update with a text,
 * a style and a box, then asks the layout for its glyphs, size or places. Lines turns the glyphs
 * back into text, with a bar between lines, so that breaks can be compared as strings.
 */
#include "engine/graphics/TextLayout.h"

#include <gtest/gtest.h>

#include <random>

#include "BuildPaths.h"
#include "engine/base/PlainText.h"
#include "engine/graphics/Font.h"
#include "tests/support/Allocations.h"

namespace wendlow {

namespace {

class TextLayoutTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts"); }

    // The lines as they were broken, each by the bytes of its first and last character.
    static std::string Lines(const TextLayout& layout) {
        std::string lines;
        // Higher than the first glyph can lie. Since y grows upwards, a drop of more than 1 means
        // a new line.
        float baseline = 1e9f;
        for (const PlacedGlyph& glyph : layout.Glyphs()) {
            if (glyph.position.y < baseline - 1 && !lines.empty())
                lines += '|';
            baseline = glyph.position.y;
            // The first byte of what the glyph stands for, so a picture shows up as the '<' of its
            // tag. Line breaks have no glyph and leave only the bar.
            lines += layout.Text()[glyph.byte];
        }
        return lines;
    }

    TextLayout m_layout;
    TextStyle m_style;
};

}  // namespace

TEST_F(TextLayoutTest, WrapsBetweenWordsAndInsideOnlyThoseThatAreTooLong) {
    // Widths are measured in the same style, so the cases don't depend on the numbers of a certain
    // font. One less than "one two" needs is enough to push "two" down.
    const auto widthOf = [&](const char* text) { return TextLayout::PreferredSize(text, m_style).x; };
    const struct {
        const char* text;
        float width;
        const char* lines;
    } cases[] = {
        {"one two three", widthOf("one two"), "one two |three"},
        {"one two three", widthOf("one two") - 1, "one |two |three"},
        {"one\ntwo<br>three", 1000, "one|two|three"},
        {"well-known", widthOf("known") + 5, "well-|known"},
        {"aaaaaa", widthOf("aaa"), "aaa|aaa"},
        {"a", 1, "a"},
        {"to <sprite name=A> 30", widthOf("to <sprite name=A> 3"), "to |< 30"},    // a picture stays with its number
        {"run it (level 1).", widthOf("run it (level 1)"), "run it |(level 1)."},  // and a last number with its word
        {"level 10.", widthOf("level"), "level |10."},
    };
    for (const auto& test : cases) {
        m_layout.Update(test.text, m_style, {test.width, 500});
        EXPECT_EQ(Lines(m_layout), test.lines) << test.text;
        // PreferredHeight must agree with the real layout, or a box sized by it would not suit its
        // text.
        EXPECT_FLOAT_EQ(m_layout.Size().y, TextLayout::PreferredHeight(test.text, m_style, test.width));
    }
}

TEST_F(TextLayoutTest, MarkupStylesTheTextAndAnythingElseStaysAsItIs) {
    m_layout.Update("a<color=#FF0000>b<color=#00FF0080>c</color>d</color>e<size=50%>f</size><b>g</b> <x> 1<2", m_style,
                    {2000, 100});
    EXPECT_EQ(Lines(m_layout), "abcdefg <x> 1<2");
    // The glyphs are a to g at 0 to 6. The end of the inner colour brings back the red around it
    // for d, not the colour of the style.
    const auto& glyphs = m_layout.Glyphs();
    EXPECT_EQ(glyphs[1].color, (Color{255, 0, 0, 255}));
    EXPECT_EQ(glyphs[2].color, (Color{0, 255, 0, 128}));
    EXPECT_EQ(glyphs[3].color, (Color{255, 0, 0, 255}));
    EXPECT_EQ(glyphs[4].color, m_style.color);
    EXPECT_FLOAT_EQ(glyphs[5].size, m_style.size / 2);
    EXPECT_TRUE(glyphs[6].bold);
    m_style.richText = false;
    m_layout.Update("<b>me</b>", m_style, {2000, 100});
    EXPECT_EQ(Lines(m_layout), "<b>me</b>");
    m_style.richText = true;
    // Hidden markup is shown as typed even though richText is on for the rest of the text.
    m_layout.Update("Hi " + PlainText::HideMarkup("<b>me</b>"), m_style, {2000, 100});
    EXPECT_EQ(Lines(m_layout), "Hi <b>me</b>");
}

TEST_F(TextLayoutTest, WhateverPlayersTypeShowsNoBoxes) {
    m_layout.Update("a\u0416\U0001F44D\U0001F3FD\uFE0F\u4F60", m_style, {2000, 100});
    const auto& glyphs = m_layout.Glyphs();
    ASSERT_EQ(glyphs.size(), 4u);  // a letter, a Cyrillic one, a thumb without its colour, one that no font has
    // Glyph 0 is what a font draws for characters that it lacks, usually a box.
    for (const PlacedGlyph& glyph : glyphs)
        EXPECT_NE(glyph.glyph, 0u);
    // What no font has is shown as a middle dot.
    EXPECT_EQ(glyphs[3].glyph, glyphs[0].font->Find(0xB7).glyph);
}

TEST_F(TextLayoutTest, LinksAndCaretsAreFoundByTheirPlace) {
    m_layout.Update("see <u><link=\"https://a.b\">here</link></u> now", m_style, {2000, 100});
    // A point halfway along the glyph and 5 above its baseline. In "see here now", glyphs 4 to 7
    // form the link.
    const auto middleOf = [&](size_t index) {
        const PlacedGlyph& glyph = m_layout.Glyphs()[index];
        return glyph.position + Vec2{glyph.advance / 2, 5};
    };
    EXPECT_EQ(m_layout.LinkAt(middleOf(1)), "");
    EXPECT_EQ(m_layout.LinkAt(middleOf(5)), "https://a.b");
    EXPECT_EQ(m_layout.LinkAt(middleOf(5) + Vec2{0, 60}), "");
    EXPECT_EQ(m_layout.LinkAt(middleOf(9)), "");
    EXPECT_EQ(m_layout.Underlines().size(), 1u);

    const std::string typed = "a\xC3\xA4 b\nc";
    m_layout.Update(typed, m_style, {2000, 200});
    // Byte 2 is left out because it lies inside the two bytes of the ä. Bytes 5 and 6 are the end
    // of the first line and the start of the second, told apart by the height of the caret. Byte 7
    // is the end of the text.
    for (const size_t byte : {0u, 1u, 3u, 4u, 5u, 6u, 7u}) {
        const Rect caret = m_layout.CaretAt(byte);
        EXPECT_EQ(m_layout.ByteAt({caret.x, caret.Center().y}), byte);
    }
}

TEST_F(TextLayoutTest, ShrinksUntilItFits) {
    m_style.size = 80;
    m_style.minimumSize = 10;
    const Vec2 box{300, 90};
    for (const char* text : {"Short", "Not so short any more", "Unbreakableandverylongindeed"}) {
        m_layout.Update(text, m_style, box);
        EXPECT_LE(m_layout.Size().x, box.x + 0.1f) << text;
        EXPECT_LE(m_layout.Size().y, box.y + 0.1f) << text;
        // At least one direction must be filled by more than 70 percent, so that shrinking doesn't
        // go further than needed.
        EXPECT_GT(std::max(m_layout.Size().x / box.x, m_layout.Size().y / box.y), 0.7f) << text;
    }
    // What players type ends in an ellipsis where shrinking isn't enough.
    TextStyle name = m_style;
    name.wrap = name.richText = false;
    name.minimumSize = 40;
    m_layout.Update("The Guild of Mountaineers", name, box);
    EXPECT_LE(m_layout.Size().x, box.x + 0.1f);
    // Only as much as necessary is cut off, so the rest still fills most of the width.
    EXPECT_GT(m_layout.Size().x, box.x * 0.8f);
    EXPECT_EQ(m_layout.Glyphs().back().glyph, Font::Default()->Find(0x2026).glyph);
    // Rather a little smaller still than a word cut in two.
    m_style.size = m_style.minimumSize = 40;
    // Measured at the minimum size of 40. Nine tenths of that width would need a size of about 36,
    // which is below the minimum, and still the word must stay whole.
    const float width = TextLayout::PreferredSize("Einstellungen", m_style).x;
    m_style.size = 50;
    m_layout.Update("Einstellungen", m_style, {width * 0.9f, 90});
    EXPECT_EQ(Lines(m_layout), "Einstellungen");
}

TEST_F(TextLayoutTest, SurvivesAnyBytesAndACounterAllocatesNothing) {
    std::mt19937 random(7);
    // Tags that are cut short or never opened, and bytes that begin a UTF-8 character without
    // ending it. The byte 0xFF never occurs in UTF-8. Nothing is expected of the result except
    // that Update and LinkAt return.
    const std::string pieces[] = {"<color=#12", "<size=", ">", "</size>", "<link=", "</link>", "<sprite", "\xE2\x82",
                                  "\xFF",       "\xF0",   "<", "\"",      "=",      "<u>",     "\n",      " word "};
    for (int i = 0; i < 500; ++i) {
        std::string text;
        for (int piece = 0; piece < 12; ++piece)
            text += pieces[random() % std::size(pieces)] + static_cast<char>(random());
        m_layout.Update(text, m_style, {static_cast<float>(random() % 300), 50});
        m_layout.LinkAt({50, 25});
    }
    char number[16];
    const auto count = [&](int value) {
        std::snprintf(number, sizeof number, "%d", value);
        m_layout.Update(number, m_style, {400, 50});
    };
    // Long numbers first, so that the layout has grown beyond what the counter will need and the
    // digits have been seen.
    for (const int value : {1234567890, 1122334455, 667788990, 1020304050, 1536475869, 1829384756})
        count(value);
    for (int digits = 0; digits < 100; ++digits)
        count(1000 + digits * 101);
    // Of the hundred numbers from here on only 1000 was laid out before, so it is not a remembered
    // text that saves the allocations.
    const Allocations allocations;
    for (int value = 1000; value < 1100; ++value)
        count(value);
    EXPECT_EQ(allocations.Count(), 0u);
}

}  // namespace wendlow
