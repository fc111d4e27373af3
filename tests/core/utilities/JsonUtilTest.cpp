#include "core/utilities/JsonUtil.h"

#include <gtest/gtest.h>

#include "core/utilities/LinearInterpolation.h"
#include "engine/reflection/Register.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

namespace {

struct CurveSet : Object {
    std::vector<std::shared_ptr<IInterpolation>> curves;
    std::string note = "none";
    WENDLOW_DESCRIBE(CurveSet, (), (curves, note))
};
WENDLOW_REGISTER(CurveSet)

constexpr const char* CURVES = R"({"curves":[{"$type":"LinearInterpolation, Wendlow","points":[{"x":0,"y":0},)"
                               R"({"x":10,"y":100}]}],"note":"a  {b}"})";

}  // namespace

TEST(JsonUtil, ClassNamesAreReadWithAndWithoutTheirSuffix) {
    const auto saved = JsonUtil::DeserializeObject<CurveSet>(CURVES);
    const auto configured = JsonUtil::DeserializeObject<CurveSet>(
        R"({"curves": [{"$type": "LinearInterpolation", "points": [{}, {"x": 10, "y": 100}]}], "note": "a  {b}"})");
    ASSERT_TRUE(saved && configured);
    EXPECT_EQ(JsonUtil::SerializeObject(*configured), CURVES);
    EXPECT_EQ(saved->curves[0]->Interpolate(5), 50);
    EXPECT_EQ(JsonUtil::SerializeObject(*JsonUtil::Clone(*saved)), CURVES);
}

TEST(JsonUtil, FailuresAreLoggedOnceAndGiveNothing) {
    LogWatch log;
    EXPECT_FALSE(JsonUtil::DeserializeObject<CurveSet>(""));
    EXPECT_EQ(log.Take(), "");
    EXPECT_FALSE(JsonUtil::DeserializeObject<CurveSet>("{\"note\": [}"));
    EXPECT_EQ(log.Take(), "Failed to deserialize CurveSet! note (line 1): expected a plain value");
    EXPECT_FALSE(JsonUtil::DeserializeObject(nullptr, "{}"));
    EXPECT_EQ(log.Take(), "Cannot deserialize; type is null.");
    EXPECT_FALSE(JsonUtil::DeserializeObject<std::vector<int>>("[1, x]"));
    EXPECT_EQ(log.messages.size(), 1u);
}

TEST(JsonUtil, PacksForPeople) {
    EXPECT_EQ(JsonUtil::SerializeAndPackObject(*JsonUtil::DeserializeObject<CurveSet>(CURVES)),
              "{\n\t\"curves\": [\n\t\t{\n\t\t\t\"$type\": \"LinearInterpolation\",\n\t\t\t\"points\": [\n"
              "\t\t\t\t{ \"x\": 0, \"y\": 0 },\n\t\t\t\t{ \"x\": 10, \"y\": 100 }\n\t\t\t]\n\t\t}\n\t],\n"
              "\t\"note\": \"a  {b}\"\n}");
}

}  // namespace wendlow
