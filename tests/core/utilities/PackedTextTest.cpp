#include "core/utilities/PackedText.h"

#include <gtest/gtest.h>

#include <random>

namespace wendlow {

TEST(PackedText, GivesEveryTextBack) {
    std::mt19937 random(3);
    std::string noise;
    for (int i = 0; i < 100000; ++i)
        noise += static_cast<char>(random());
    for (const std::string& text :
         {std::string(), std::string("a"), std::string("\u00e4\u20ac\U0001F410"), noise, std::string(1 << 20, 'x')})
        EXPECT_EQ(PackedText::Unpack(PackedText::Pack(text)), text);
    // Raw Deflate, standard Base64, no checksum yet.
    EXPECT_EQ(PackedText::Unpack("y0jNyclXKMlILUpVBAA="), "hello there!");
}

TEST(PackedText, RefusesWhatWouldFillTheMemory) {
    const std::string bomb = PackedText::Pack(std::string(PackedText::MAX_UNPACKED_BYTES + 1, '\0'));
    EXPECT_LT(bomb.size(), 300000u);
    EXPECT_THROW(PackedText::Unpack(bomb), PackedTextError);
}

TEST(PackedText, DamageIsReportedAndHarmless) {
    std::mt19937 random(5);
    std::string text;
    for (int i = 0; i < 300; ++i)
        text += "\"Statistic" + std::to_string(i) + "\":{\"career\":" + std::to_string(random()) + "},";
    const std::string whole = PackedText::Pack(text);
    int failed = 0;
    for (int i = 0; i < 3000; ++i) {
        std::string packed = whole;
        if (i % 2)
            packed.resize(random() % packed.size());
        else
            packed[random() % packed.size()] ^= static_cast<char>(1 << random() % 8);
        try {
            EXPECT_EQ(PackedText::Unpack(packed), text);
        } catch (const PackedTextError&) {
            ++failed;
        }
    }
    EXPECT_GE(failed, 2900);
}

}  // namespace wendlow
