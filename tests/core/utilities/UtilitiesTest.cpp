#include <gtest/gtest.h>

#include <cmath>

#include "core/GameMode.h"
#include "core/utilities/ColorUtil.h"
#include "core/utilities/ComparisonUtil.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/EnumUtil.h"
#include "core/utilities/LinearInterpolation.h"
#include "core/utilities/NumberPrecisionUtil.h"
#include "core/utilities/SegmentFunctionCalculator.h"
#include "core/utilities/VersionUtil.h"
#include "tests/support/LogWatch.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

TEST(VersionUtil, ComparesPartByPart) {
    const struct {
        const char *required, *actual;
        bool meets;
    } cases[] = {{"1.2.0", "1.2", true}, {"1.10", "1.9", false}, {"2.0", "10.0", true},
                 {"1.2", "1.2.5", true}, {"", "1", true},        {"1", "", true}};
    for (const auto& [required, actual, meets] : cases)
        EXPECT_EQ(VersionUtil::MeetsOrExceedsVersion(required, actual), meets) << required << " " << actual;
    LogWatch log;
    EXPECT_TRUE(VersionUtil::MeetsOrExceedsVersion("soon", "1.0"));
    EXPECT_EQ(log.messages.size(), 1u);
}

TEST(ConvertUtil, StaysWithinRange) {
    LogWatch log;
    EXPECT_EQ(ConvertUtil::ToInt32(2.5), 2);
    EXPECT_EQ(ConvertUtil::ToInt32(3.5), 4);
    EXPECT_EQ(ConvertUtil::ToInt32(" -7 "), -7);
    for (const char* text : {"", "7.5", "seven", "3000000000"})
        EXPECT_EQ(ConvertUtil::ToInt32(text), 0) << text;
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(ConvertUtil::ToInt32(3e9), INT32_MAX);
    EXPECT_EQ(log.Take(), "Double value (3000000000) exceeds Int32 range; returning (2147483647) instead.");
    EXPECT_EQ(ConvertUtil::ToInt32(std::nan(""), true), INT32_MIN);
    EXPECT_EQ(log.Take(), "");
}

TEST(NumberPrecisionUtil, Remainders) {
    LogWatch log;
    EXPECT_EQ(NumberPrecisionUtil::Mod(-7.0, 3.0), 1);
    EXPECT_EQ(NumberPrecisionUtil::Mod(-7.f, 3.f), -7);
    EXPECT_EQ(NumberPrecisionUtil::Mod(3.0, -3.0), 0);
    EXPECT_EQ(NumberPrecisionUtil::Mod(3.0, 0.0), std::numeric_limits<double>::lowest());
    EXPECT_EQ(log.messages.size(), 1u);
}

TEST(ComparisonUtil, KnowsItsCodes) {
    LogWatch log;
    EXPECT_TRUE(ComparisonUtil::Compare(3, 3, "le"));
    EXPECT_FALSE(ComparisonUtil::Compare(3, 3, "gt"));
    EXPECT_TRUE(ComparisonUtil::Compare(5e-324, 0.0, "eq"));
    EXPECT_TRUE(ComparisonUtil::Compare(WorkerRarity::Epic, WorkerRarity::Rare, "gt"));
    EXPECT_EQ(log.Take(), "");
    EXPECT_FALSE(ComparisonUtil::Compare(3, 3, "GE"));
    EXPECT_FALSE(ComparisonUtil::Compare(WorkerGender::Male, WorkerGender::Female, "gt"));
    EXPECT_FALSE(ComparisonUtil::Compare(WorkerGender::Male, WorkerGender::None, "ne"));
    EXPECT_EQ(log.Take(), "Unsupported comparison type GE\nUnsupported comparison type gt\nValue 2 is None.");

    for (const char* code : {"eq", "ne", "gt", "ge", "lt", "le"}) {
        EXPECT_TRUE(ComparisonUtil::Compare(ValidatableUtil::GetValidValue(10, code), 10, code)) << code;
        EXPECT_FALSE(ComparisonUtil::Compare(ValidatableUtil::GetInvalidValue(10, code), 10, code)) << code;
    }
    EXPECT_EQ(ValidatableUtil::GetValidValue(10.0, "?"), ValidatableUtil::UNDEFINED_DOUBLE);
}

TEST(EnumUtil, ParsesNamesAndNumbers) {
    LogWatch log;
    EXPECT_EQ(EnumUtil::Parse<GameMode>("Default"), GameMode::Default);
    EXPECT_EQ(EnumUtil::Parse<GameMode>("2"), GameMode::UserEvent);
    EXPECT_EQ(EnumUtil::Parse<GameMode>(""), GameMode::None);
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(EnumUtil::Parse<GameMode>("default"), GameMode::None);
    EXPECT_EQ(log.Take(), "Cannot parse; default is not a member of the GameMode enum.");
    EXPECT_EQ(EnumUtil::GetValues<GameMode>().size(), 3u);
}

TEST(ColorUtil, ReadsWhatItWrites) {
    EXPECT_EQ(ColorUtil::ColorToHex({255, 128, 0, 7}), "FF8000");
    EXPECT_EQ(ColorUtil::HexToColor("FF8000"), (Color{255, 128, 0}));
    EXPECT_EQ(ColorUtil::HexToColor("red"), Color::White());
}

TEST(LinearInterpolation, GoesOnBeyondItsEnds) {
    LogWatch log;
    LinearInterpolation curve;
    curve.points = {{0, 0}, {10, 100}, {5, 0}};
    EXPECT_EQ(curve.Interpolate(5), 50);
    EXPECT_EQ(curve.Interpolate(-5), -50);
    EXPECT_EQ(curve.Interpolate(20), 200);
    EXPECT_EQ(log.messages.size(), 1u);
    curve = {};
    curve.points = {{0, 0}, {10, 100}};
    EXPECT_EQ(curve.InterpolateAndClampMaxX(20), 100);
    EXPECT_EQ(log.messages.size(), 1u);
    EXPECT_TRUE(std::isinf(LinearInterpolation().Interpolate(1)));
}

TEST(SegmentFunctions, AreByName) {
    LogWatch log;
    EXPECT_EQ(SegmentFunctionCalculatorHelper::GetFunctionValue(SegmentFunctionCalculatorType::OneMinusLnX, 1), 1);
    EXPECT_EQ(SegmentFunctionCalculatorHelper::GetFunctionValue(SegmentFunctionCalculatorType::OneOverX, 4), 0.25f);
    EXPECT_EQ(SegmentFunctionCalculatorHelper::GetFunctionValue(SegmentFunctionCalculatorType::None, 1), 0);
    EXPECT_EQ(log.Take(), "Cannot calculate function type None; unsupported SegmentFunctionCalculatorType");
}

}  // namespace wendlow
