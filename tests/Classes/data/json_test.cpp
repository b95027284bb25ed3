/*
 * Checks parsing, reading and writing of Json values. Reading never needs a check beforehand: a
 * missing member, a wrong type or a number out of range ends in a fallback or the nearest limit.
 */
#include "Classes/data/json.h"

#include <gtest/gtest.h>

#include <climits>

namespace {

TEST(JsonTest, ReadsWhatIsThereAndFallsBackForTheRest)
{
    const Json goods =
        Json::parse(R"({"goods": [{"name": "lamp", "price": -2.9, "id": 4000000000}, 1e300]})")["goods"];
    const Json lamp = goods.at(0);
    EXPECT_EQ(goods.size(), 2u);
    EXPECT_STREQ(lamp["name"].text(), "lamp");
    // Numbers are cut towards zero and then held within the type asked for, so -2.9 gives -2 or,
    // unsigned, 0. integer takes whole numbers and otherwise gives its fallback.
    EXPECT_EQ(lamp["price"].number(), -2);
    EXPECT_EQ(lamp["price"].number<unsigned>(), 0u);
    EXPECT_EQ(lamp["price"].integer(7), 7);
    EXPECT_EQ(lamp["id"].number(), INT_MAX);
    EXPECT_EQ(lamp["id"].number<unsigned>(), 4000000000u);
    EXPECT_EQ(goods.items()[1].number<int64_t>(), INT64_MAX);
    EXPECT_EQ(lamp.members()[1].first, "price");
    EXPECT_EQ(lamp["name"].number(5), 5);
    EXPECT_EQ(goods["no"].at(3)["deeper"].text(nullptr), nullptr);
}

TEST(JsonTest, TakesOnlyWholeTexts)
{
    for (const char* text : {"", "{", "[1] x", "5", static_cast<const char*>(nullptr)})
        EXPECT_FALSE(Json::parse(text));
    EXPECT_EQ(Json::parse("5", Json::Top::kAnyValue).number(), 5);
    // A length of 3 ends the text after "[1]", so the rest isn't seen.
    EXPECT_EQ(Json::parse("[1] x", 3).size(), 1u);
}

TEST(JsonTest, WritesMembersInTheirOrder)
{
    // The byte FF is no valid UTF-8, so this member is left out.
    Json request = Json::object({{"z", 1u}, {"list", Json::array({true, "a\"", 0.5})}, {"broken", "\xFF"}});
    request.set("a", std::string());
    EXPECT_EQ(request.dump(), R"({"z": 1, "list": [true, "a\"", 0.5], "a": ""})");
    EXPECT_EQ(request["list"].dumpCompact(), R"([true,"a\"",0.5])");
    EXPECT_EQ(Json().dump(), "");
}

}  // namespace
