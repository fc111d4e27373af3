#include "engine/base/PlainText.h"

#include <gtest/gtest.h>

namespace wendlow {
namespace {

TEST(PlainTextTest, WhatSomebodyTypedBecomesOneReadableLine) {
    const std::pair<std::string, std::string> CASES[] = {
        {"  Grüße\nan alle ", "Grüße an"},                    // eight characters, whatever their bytes
        {"a\u202Eb\u200B\uFEFFc\u00AD", "abc"},               // turned round, and hidden from filters
        {"\u200B\x01 ", ""},                                  // nothing to read
        {"日本語のとても長い名前", "日本語のとても長"},       //
        {std::string(100, '\x80'), std::string(32, '\x80')},  // no text at all
    };
    for (const auto& [typed, tidy] : CASES)
        EXPECT_EQ(PlainText::Tidy(typed, 8), tidy);
}

}  // namespace
}  // namespace wendlow
