#include "engine/reflection/Json.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <functional>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/reflection/Register.h"

namespace wendlow {

namespace {

enum class Size { None, Small, Large = 7 };
WENDLOW_DESCRIBE_ENUM(Size, None, Small, Large)
WENDLOW_REGISTER(Size)

struct IPrize {
    virtual ~IPrize() = default;
    WENDLOW_DESCRIBE(IPrize, (), ())
};
WENDLOW_REGISTER(IPrize)

struct BasePrize : Object, IPrize {
    double amount = -DBL_MAX;
    WENDLOW_DESCRIBE(BasePrize, (IPrize), (amount))
};
WENDLOW_REGISTER(BasePrize)

struct CoinPrize : BasePrize {
    std::string coin = "Gold";
    WENDLOW_DESCRIBE(CoinPrize, (BasePrize), (coin))
};
WENDLOW_REGISTER(CoinPrize)

struct BundlePrize : BasePrize {
    std::vector<std::shared_ptr<IPrize>> prizes;
    std::vector<std::string> tags = {"bundle"};
    std::shared_ptr<BundlePrize> outer;
    WENDLOW_DESCRIBE(BundlePrize, (BasePrize), (prizes, tags, outer))
};
WENDLOW_REGISTER(BundlePrize)

struct Slot {
    int level = 1;
    bool open = true;
    std::optional<float> speed;
    WENDLOW_DESCRIBE(Slot, (), (level, open, speed))
};
WENDLOW_REGISTER(Slot)

struct Save : Object {
    OrderedMap<std::string, double> amounts;
    OrderedMap<std::string, Slot> slots;
    std::map<int, std::string> milestones;
    std::map<Size, int8_t> bySize;
    std::set<std::string> muted;
    std::vector<std::shared_ptr<BasePrize>> prizes;
    std::shared_ptr<IPrize> best = std::make_shared<CoinPrize>();
    Slot slot{5};
    Size size = Size::Small;
    uint64_t big = 0;
    int32_t count = 3;
    Vec2 spot{1, 2};
    Rect area;
    Color tint;
    JsonText extra;
    DateTime end;
    Ref<Save> other;
    WENDLOW_DESCRIBE(Save, (),
                     (amounts, slots, milestones, bySize, muted, prizes, best, slot, size, big, count, spot, area, tint,
                      extra, end, other))
};
WENDLOW_REGISTER(Save)

constexpr const char* FULL_SAVE = R"({
    "amounts": {"zinc": 1.7976931348623157e308, "\u00e4ther \"x\"": 0, "b": 0.1, "a": -5e-324},
    "slots": {"two": {"level": 0, "open": false, "speed": 0}, "one": {}},
    "milestones": {"10": "ten", "-2": "minus", "9": ""},
    "bySize": {"Large": 300, "Small": -1},
    "muted": ["y", "x"],
    "prizes": [{"$type": "CoinPrize", "amount": 5}, {"$type": "BundlePrize, Wendlow", "prizes":
               [{"$type": "CoinPrize", "coin": ""}, null], "tags": ["more"]}],
    "best": {"coin": "Silver"},
    "slot": {"level": 9},
    "size": "None",
    "big": 18446744073709551615,
    "count": 0,
    "spot": {"x": 0, "y": 0},
    "area": {"x": 1, "width": 2.5},
    "tint": {"r": 255, "g": 128, "b": 0, "a": 255},
    "extra": {"anything": [1, {"goes": null}]},
    "unknown": {"is": ["passed", {"over": 1}]}
})";

}  // namespace

TEST(Json, EveryValueSurvivesWritingAndReading) {
    Save save;
    ReadJson(save, FULL_SAVE);
    EXPECT_EQ(save.amounts.front().second, DBL_MAX);
    EXPECT_EQ(std::next(save.amounts.begin())->first, "\u00e4ther \"x\"");
    EXPECT_EQ(save.amounts.Get("a"), -5e-324);
    EXPECT_EQ(save.slots.find("two")->second.speed, 0.f);
    EXPECT_EQ(save.slots.find("one")->second.level, 1);
    EXPECT_EQ(save.milestones.begin()->second, "minus");
    EXPECT_EQ(save.bySize[Size::Large], 127);
    const auto& bundle = dynamic_cast<BundlePrize&>(*save.prizes[1]);
    EXPECT_EQ(bundle.tags, (std::vector<std::string>{"bundle", "more"}));
    EXPECT_EQ(bundle.prizes.size(), 2u);
    EXPECT_EQ(dynamic_cast<CoinPrize&>(*save.best).coin, "Silver");
    EXPECT_EQ(save.big, UINT64_MAX);
    EXPECT_EQ(save.count, 0);
    EXPECT_EQ(save.spot, Vec2());
    EXPECT_EQ(save.extra.text, R"({"anything": [1, {"goes": null}]})");

    for (const JsonStyle& style :
         {JsonStyle{}, JsonStyle{.indented = true}, JsonStyle{.allTypeNames = true, .typeSuffix = ", Wendlow"}}) {
        const std::string text = WriteJson(save, style);
        EXPECT_TRUE(nlohmann::json::accept(text)) << text;
        Save again;
        ReadJson(again, text);
        for (const Field& field : Type::Of<Save>().GetFields())
            EXPECT_TRUE(field.GetValueType().Equals(field.In(save), field.In(again))) << field.GetName();
        EXPECT_EQ(WriteJson(again, style), text);
    }
}

TEST(Json, MembersAreMeasuredByWhatTheirOwnerGaveThem) {
    Save save, again;
    save.slot.level = 1;
    save.best = std::make_shared<BundlePrize>();
    save.prizes = {std::make_shared<BasePrize>()};
    const std::string text = WriteJson(save);
    ReadJson(again, text);
    EXPECT_EQ(again.slot.level, 1);
    EXPECT_EQ(WriteJson(again), text);
}

TEST(Json, LeavesOutWhatIsZeroUnlessTheConstructorGivesMore) {
    Save save;
    const auto write = [&save](std::string_view member) {
        const auto all = nlohmann::json::parse(WriteJson(save, {.typeSuffix = ", Wendlow"}));
        return all.contains(member) ? all[member].dump() : "";
    };
    for (const char* zero : {"big", "area", "extra", "end"})
        EXPECT_EQ(write(zero), "");
    EXPECT_EQ(write("amounts"), "{}");
    EXPECT_EQ(write("count"), "3");
    save.count = 0;
    EXPECT_EQ(write("count"), "0");
    save.slots["one"].open = false;
    EXPECT_EQ(write("slots"), R"({"one":{"level":1,"open":false}})");
    save.prizes = {std::make_shared<BasePrize>(), std::make_shared<CoinPrize>()};
    for (const auto& prize : save.prizes)
        prize->amount = 0;
    EXPECT_EQ(write("prizes"), R"([{"amount":0},{"$type":"CoinPrize, Wendlow","amount":0,"coin":"Gold"}])");
    EXPECT_EQ(WriteJson(ValueType::Of<Slot>(), &save.slot, {.indented = true, .showDefaults = true}),
              "{\n  \"level\": 5,\n  \"open\": true,\n  \"speed\": null\n}");
}

TEST(Json, CopiesShareNothingAndLoopsAreCut) {
    const auto bundle = std::make_shared<BundlePrize>();
    bundle->amount = 1;
    bundle->prizes = {std::make_shared<BasePrize>(), bundle};
    dynamic_cast<BasePrize&>(*bundle->prizes[0]).amount = 2;
    bundle->outer = bundle;
    EXPECT_EQ(WriteJson(*bundle), R"({"amount":1,"prizes":[{"$type":"BasePrize","amount":2},null],"tags":[]})");
    bundle->prizes.pop_back();
    bundle->outer = nullptr;

    Save save, copy;
    save.prizes = {bundle};
    const Field& prizes = *Type::Of<Save>().FindField("prizes");
    prizes.Copy(copy, save);
    dynamic_cast<BasePrize&>(*bundle->prizes[0]).amount = 3;
    EXPECT_EQ(WriteJson(*copy.prizes[0]), R"({"amount":1,"prizes":[{"$type":"BasePrize","amount":2}],"tags":[]})");
}

TEST(Json, ADateIsReadInEachFormAndWrittenInOne) {
    const ValueType& type = ValueType::Of<DateTime>();
    for (const char* text : {R"("2027-02-02T10:37:08Z")", R"("2027-02-02T10:37:08.1234567")",
                             R"("2027-02-02T12:37:08+02:00")", "1801564628"}) {
        DateTime date;
        ReadJson(type, &date, text);
        EXPECT_EQ(date, 1801564628) << text;
        EXPECT_EQ(WriteJson(type, &date), R"("2027-02-02T10:37:08Z")");
    }
    DateTime date;
    EXPECT_THROW(ReadJson(type, &date, R"("tomorrow")"), JsonError);
}

TEST(Json, AShortTextCantFillTheMemory) {
    std::string text = "[{}";
    for (int i = 0; i < 1000000; ++i)
        text += ",{}";
    std::vector<Slot> slots;
    EXPECT_THROW(ReadJson(ValueType::Of<std::vector<Slot>>(), &slots, text + "]"), JsonError);
    EXPECT_LT(slots.size(), 500000u);
}

TEST(Json, ErrorsNameThePlaceOnce) {
    const struct {
        std::string text, message;
    } cases[] = {
        {R"({"slots": {"one": {"level": "high"}}})", "slots.one.level (line 1): \"high\" does not fit here"},
        {"{\"prizes\": [null,\n{\"$type\": \"Prince\"}]}", "prizes[1] (line 2): there is no class \"Prince\""},
        {R"({"prizes": [{"$type": "Save"}]})", "prizes[0] (line 1): Save is no BasePrize"},
        {R"({"size": "Huge"})", "size (line 1): \"Huge\" does not fit here"},
        {R"({"milestones": {"ten": ""}})", "milestones.ten (line 1): the key does not fit"},
        {R"({"count": [1]})", "count (line 1): expected a plain value"},
        {R"({"muted": 5})", "muted (line 1): expected ["},
        {R"({"count": 5} x)", "(line 1): more text after the end"},
        {R"({"count": nil})", "count (line 1): unexpected word"},
        {"{\"a\": " + std::string(200000, '['), "(line 1): nested too deeply"},
        {"", "(line 1): expected {"},
    };
    for (const auto& [text, message] : cases) {
        Save save;
        try {
            ReadJson(save, text);
            ADD_FAILURE() << text.substr(0, 100);
        } catch (const JsonError& error) {
            EXPECT_EQ(error.what(), message);
        }
    }
}

TEST(Json, WhatDoesNotFitCostsNoMoreThanItself) {
    constexpr auto VALUE = JsonLosses::Unit::Value, ENTRY = JsonLosses::Unit::Entry;
    const struct {
        JsonLosses::Unit unit;
        std::string text, read, problem;
    } cases[] = {
        {VALUE, R"({"prizes": [{"amount": 1}, {"$type": "Prince", "x": [{}]}, {"amount": 2}], "count": 4})",
         R"({"prizes":[{"amount":1},{"amount":2}],"count":4})", "prizes[1] (line 1): there is no class \"Prince\""},
        {VALUE, R"({"slots": {"one": {"level": {"a": 1}, "open": false}}, "big": 5})",
         R"({"slots":{"one":{"open":false}},"big":5})", "slots.one.level (line 1): expected a plain value"},
        {VALUE, R"({"size": "Huge", "bySize": {"Huge": 1, "Large": 2}, "count": 4})",
         R"({"bySize":{"Large":2},"count":4})", "size (line 1): \"Huge\" does not fit here"},
        {VALUE, R"({"muted": 5, "best": {"$type": "Save"}, "slot": [], "count": 4})", R"({"count":4})",
         "muted (line 1): expected ["},
        {ENTRY, R"({"prizes": [{"amount": 1}, {"$type": "BundlePrize", "prizes": [{"$type": "Prince"}]}], "count": 4})",
         R"({"prizes":[{"amount":1}],"count":4})", "prizes[1].prizes[0] (line 1): there is no class \"Prince\""},
        {ENTRY, R"({"prizes": [null, {"amount": 1}]})", R"({"prizes":[{"amount":1}]})",
         "prizes[0] (line 1): expected an object"},
        {ENTRY, R"({"slots": {"one": {"level": {}}, "two": {}}})", R"({"slots":{"two":{}}})",
         "slots.one.level (line 1): expected a plain value"},
    };
    for (const auto& [unit, text, read, problem] : cases) {
        Save save;
        JsonLosses losses(unit);
        ReadJson(save, text, &losses);
        Save expected;
        ReadJson(expected, read);
        EXPECT_EQ(WriteJson(save), WriteJson(expected));
        ASSERT_FALSE(losses.problems.empty());
        EXPECT_EQ(losses.problems[0], problem);
    }
    Save save;
    JsonLosses losses(VALUE);
    EXPECT_THROW(ReadJson(save, R"({"prizes": [{"$type": "Prince"}, {"amount": ]})", &losses), JsonError);
}

TEST(Json, OddNumbersBecomeTheNearestThatFits) {
    const struct {
        const char* text;
        int32_t count;
        uint64_t big;
    } cases[] = {{"1e999", INT32_MAX, UINT64_MAX},
                 {"-1e999", INT32_MIN, 0},
                 {"99999999999999999999999", INT32_MAX, UINT64_MAX},
                 {"-9223372036854775809", INT32_MIN, 0},
                 {"2.5", 2, 2},
                 {"1e-999", 0, 0},
                 {"\"12\"", 12, 12}};
    for (const auto& [text, count, big] : cases) {
        Save save;
        ReadJson(save, std::string("{\"count\":") + text + ",\"big\":" + text + ",\"amounts\":{\"x\":" + text + "}}");
        EXPECT_EQ(save.count, count) << text;
        EXPECT_EQ(save.big, big) << text;
        EXPECT_TRUE(std::isfinite(save.amounts.Get("x"))) << text;
    }
}

TEST(Json, BrokenTextsNeverDoHarm) {
    std::mt19937 random(7);
    const std::string whole = FULL_SAVE;
    const char* const pieces[] = {"null", "{}", "[", "1e400", "\"", "\\u", "-", "{\"$type\":\"BundlePrize\"", "\xff"};
    int failed = 0;
    for (int i = 0; i < 5000; ++i) {
        std::string text = whole;
        const size_t at = random() % text.size();
        switch (i % 4) {
            case 0:
                text.resize(at);
                break;
            case 1:
                text[at] = static_cast<char>(text[at] ^ (1 << random() % 8));
                break;
            case 2:
                text.insert(at, pieces[random() % std::size(pieces)]);
                break;
            default:
                text.erase(at, random() % 20);
        }
        Save save;
        try {
            ReadJson(save, text);
        } catch (const JsonError& error) {
            ++failed;
            EXPECT_LT(std::string_view(error.what()).size(), 300u);
        }
    }
    EXPECT_GT(failed, 2500);
}

TEST(Json, EveryRegisteredClassIsWhollyReadable) {
    const std::function<void(const ValueType&, const std::string&)> check = [&](const ValueType& type,
                                                                                const std::string& place) {
        if (type.GetElement())
            check(*type.GetElement(), place);
        if (type.GetKey())
            check(*type.GetKey(), place);
        if (type.GetType() && type.GetKind() != ValueKind::Ref) {
            EXPECT_TRUE(type.GetType()->IsRegistered()) << place << " is a " << type.GetType()->GetName();
        }
    };
    for (const Type* type : Type::GetAll())
        for (const Field& field : type->GetFields())
            check(field.GetValueType(), std::string(type->GetName()) + "." + std::string(field.GetName()));
}

}  // namespace wendlow
