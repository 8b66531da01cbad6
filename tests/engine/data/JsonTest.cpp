#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "engine/types/TypeInfo.h"
#include "support/TestLog.h"

namespace engine {
namespace {

struct Item {
  int64_t id = 0;
  int count = 1;
  static void Describe(TypeInfo<Item>& type) { FIELDS(id, count); }
};

struct Bag {
  std::string owner = "nobody";
  bool open = false;
  float weight = 0.5f;
  std::vector<Item> items;
  static void Describe(TypeInfo<Bag>& type) { FIELDS(owner, open, weight, items); }
};

constexpr const char* kBag =
    R"({"owner":"Ann","open":true,"weight":1.25,"items":[{"id":9007199254740993,"count":-2}]})";

TEST(JsonTest, RecordsMakeTheRoundTrip) {
  auto bag = FromJson<Bag>(*ParseJson(kBag));
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->items.at(0).id, 9007199254740993);
  EXPECT_EQ(WriteJson(ToJson(*bag)), kBag);
}

TEST(JsonTest, TakesMembersByExactName) {
  auto bag = FromJson<Bag>(*ParseJson(R"({"Owner": 1, "weight": 2, "owner": null, "colour": {"r": 1}})"));
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->owner, "nobody");
  EXPECT_EQ(bag->weight, 2);
}

TEST(JsonTest, AnswersNoneForWhatDoesNotFit) {
  for (const char* text : {R"({"items": [{"count": 1.5}]})", R"({"items": [{"count": 2147483648}]})",
                           R"({"items": [{"id": 9223372036854775808}]})", R"({"items": {}})", R"({"owner": 5})",
                           R"({"open": 1})", R"({"weight": "1"})", "[]", "5"}) {
    EXPECT_FALSE(FromJson<Bag>(*ParseJson(text))) << text;
  }
}

TEST(JsonTest, KeepsTheOrderOfMembers) {
  const std::string text = R"({"z":1,"a":{"y":18446744073709551615,"b":-9223372036854775808},"m":[]})";
  EXPECT_EQ(WriteJson(*ParseJson(text)), text);
}

TEST(JsonTest, BrokenTextsAreNone) {
  World world;
  TestLog log;
  for (const char* text : {"", "{", "{\"a\":1,}", "nul", "{} {}", "\"\xFF\""}) EXPECT_FALSE(ParseJson(text)) << text;
  EXPECT_EQ(log.Count("a JSON text cannot be read"), 6);
  EXPECT_FALSE(ParseJson(std::string(100'000, '[') + std::string(100'000, ']'))) << "copying it would end the program";
  EXPECT_EQ(WriteJson(Json("\xFF")), "\"\xEF\xBF\xBD\"");
}

TEST(JsonTest, ALargeObjectKeepsItsOrderAndItsLastValues) {
  std::string text = "{";
  for (int i = 100'000; i > 0; --i) text += fmt::format("\"k{}\": {},", i, i);  // minutes, were it quadratic
  const Json json = MustParseJson(text + R"("k100000": [7]})");
  EXPECT_EQ(json.size(), 100'000u);
  EXPECT_EQ(json.begin().key(), "k100000");
  EXPECT_EQ(json.front(), Json::array({7}));
}

}  // namespace
}  // namespace engine
