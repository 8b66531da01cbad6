#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/types/TypeListing.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

enum class Rank { Low, High = 5 };

struct Cost {
  int64_t amount = 1;
  std::string unit = "gold";
  static void Describe(TypeInfo<Cost>& type) { FIELDS(amount, unit); }
};
struct Part : Object {
  int size = 0;
  static void Describe(TypeInfo<Part>& type) { FIELDS(size); }
};
struct Wheel : Part {
  std::unique_ptr<Part> hub;
  static void Describe(TypeInfo<Wheel>& type) { FIELDS(hub); }
};
struct Mark {
  virtual ~Mark() = default;
  int marks = 3;
};
struct Stock {  // a described base that is no object
  int stock = 8;
  static void Describe(TypeInfo<Stock>& type) {
    FIELDS(stock);
    type.Constructor<>();
  }
};

class Shop : public Mark, public Component, public Stock {  // Component is the second base
 public:
  Rank rank = Rank::Low;
  uint8_t small = 0;
  std::vector<Cost> prices;
  std::vector<std::unique_ptr<Part>> parts;
  Ref<Component> next;
  std::array<float, 2> pair{};
  const std::string& Title() const { return title_; }
  void SetTitle(std::string_view title) { title_ = title; }
  int Sum(int a, int b) { return a + b; }
  int Sum(int a) { return -a; }
  std::string Greet(const std::string& name) const { return "hi " + name; }
  int64_t Order(int64_t id) const { return id; }
  static void Describe(TypeInfo<Shop>& type) {
    FIELDS(rank, small, prices, parts, next, pair, marks);
    type.Property("title", &Shop::Title, &Shop::SetTitle);
    type.Method<int, Shop, int, int>("Sum", &Shop::Sum).Method<int, Shop, int>("Sum", &Shop::Sum);
    METHODS(Greet, Order);
  }

 private:
  void Update() override {}
  std::string title_;
};
class CornerShop : public Shop {};

TypeRegistry& AddTypes() {
  auto& types = TypeRegistry::Instance();
  types.Add<CornerShop>("Test.CornerShop");  // before its base
  types.Add<Shop>("Test.Shop");
  types.Add<Part>("Test.Part");
  types.Add<Stock>("Test.Stock");
  types.Add<Wheel>("Test.Wheel");
  types.AddEnum<Rank>("Rank", VALUES(Rank, Low, High));
  return types;
}

struct Types : testing::Test {
  TypeRegistry& types = AddTypes();
  const Type& shop = *types.Find("Shop");
  CornerShop corner;
  const Type& type = *types.Of(typeid(corner));
};

TEST_F(Types, ASubclassAnswersItsBasesMembers) {
  EXPECT_EQ(type.Name(), "Test.CornerShop");
  EXPECT_TRUE(type.Is(shop));
  EXPECT_FALSE(shop.Is(type));
  EXPECT_TRUE(type.Set(&corner, "title", "Bakery"));
  EXPECT_TRUE(type.Set(&corner, "rank", 5));
  EXPECT_EQ(corner.Title(), "Bakery");
  EXPECT_EQ(corner.rank, Rank::High);
  EXPECT_EQ(type.Get(&corner, "marks"), Value(3));
  EXPECT_EQ(type.Get(&corner, "enabled"), Value(true));  // from Component
  EXPECT_EQ(type.Get(&corner, "stock"), Value(8));
  EXPECT_EQ(type.OverriddenHooks(), Type::Update);
  EXPECT_FALSE(type.Get(&corner, "nothing"));
}

TEST_F(Types, ConvertsOnlyWhatFits) {
  struct Case {
    const char* field;
    Value value;
    bool fits;
  };
  const Case cases[] = {{"small", int64_t(255), true},
                        {"small", 256, false},
                        {"small", 2.0, true},
                        {"small", 2.5, false},
                        {"small", "2", false},
                        {"rank", 5, true},
                        {"rank", 6, false},
                        {"rank", -1, false},
                        {"rank", Rank::High, true},
                        {"title", 5, false},
                        {"pair", Value::List{1, 2.5}, true},
                        {"pair", Value::List{1}, false},
                        {"pair", Value::List{1, 1e300}, false},
                        {"next", &corner, true},
                        {"next", Value(), true}};
  for (const Case& each : cases)
    EXPECT_EQ(type.Set(&corner, each.field, each.value), each.fits) << each.field << " " << each.value.Text();

  auto other = std::make_unique<CornerShop>();
  corner.next = &corner;
  Value gone = other.get();
  other.reset();
  EXPECT_TRUE(type.Set(&corner, "next", gone));
  EXPECT_FALSE(corner.next) << "a reference to what is destroyed empties the field";
}

TEST_F(Types, CallsTakeTooFewAndTooManyArguments) {
  EXPECT_EQ(type.Call(&corner, "Sum", {1, 2}), Value(3));
  EXPECT_EQ(type.Call(&corner, "Sum", {int64_t(4)}), Value(-4));
  EXPECT_EQ(type.Call(&corner, "Sum", {1, 2, 9}), Value(3));
  EXPECT_EQ(type.Call(&corner, "Sum"), Value(0));
  EXPECT_EQ(type.Call(&corner, "Greet", {"you"}), Value("hi you"));
  EXPECT_EQ(type.Call(&corner, "Order", {"9007199254740993"}), Value(int64_t(9007199254740993))) << "not rounded";
  EXPECT_EQ(type.Call(&corner, "Sum", {"2", " 3.0"}), Value(5));
  for (const char* text : {"", "-", "two", "2.5", "3000000000", "1e99"}) {
    EXPECT_EQ(type.Call(&corner, "Sum", {text, 1}), Value(1)) << text;
  }
  EXPECT_FALSE(type.Call(&corner, "Missing"));
}

TEST_F(Types, ReadsContentAndCopiesOwnedObjects) {
  auto json = ParseJson(R"({"rank": "High", "title": "T", "prices": [{"amount": 9007199254740993}, {"unit": "gem"}],
                            "parts": [{"type": "Wheel", "size": 2, "hub": {"type": "Part", "size": 7}}], "pair": [1, 0.5]})");
  ASSERT_TRUE(json);
  EXPECT_TRUE(type.Read(&corner, *json));
  CornerShop copy;
  type.Copy(&copy, &corner);
  EXPECT_EQ(copy.rank, Rank::High);
  EXPECT_EQ(copy.prices[0].amount, 9007199254740993);
  EXPECT_EQ(copy.prices[1].unit, "gem");
  auto* wheel = dynamic_cast<Wheel*>(copy.parts[0].get());
  ASSERT_TRUE(wheel);
  EXPECT_NE(wheel, corner.parts[0].get());
  EXPECT_EQ(wheel->hub->size, 7);
  EXPECT_EQ(copy.Title(), "T");
  EXPECT_TRUE(type.Read(&copy, *ParseJson(R"({"prices": [{"unit": "gem"}]})")));
  EXPECT_EQ(copy.prices.size(), 1u);
  EXPECT_EQ(copy.prices[0].amount, 1) << "nothing of the former list shows through";
}

TEST_F(Types, RecordsMakeTheRoundTrip) {
  Cost price{1LL << 60, "gem"};
  Json json = ToJson(price);
  EXPECT_EQ(WriteJson(json), R"({"amount":1152921504606846976,"unit":"gem"})");
  EXPECT_EQ(FromJson<Cost>(json)->amount, price.amount);
  struct Case {
    const char* json;
    bool reads;
  };
  const Case cases[] = {{R"({"amount": 1.5})", false},
                        {R"({"amount": "1"})", false},
                        {R"({"amount": 1e30})", false},
                        {R"({"amount": 18446744073709551615})", false},
                        {R"({"other": [], "unit": null})", true},
                        {R"([])", false}};
  for (const Case& each : cases) EXPECT_EQ(FromJson<Cost>(*ParseJson(each.json)).has_value(), each.reads) << each.json;
  EXPECT_EQ(FromJson<Cost>(*ParseJson(R"({"other": 1})"))->unit, "gold");
  EXPECT_EQ(FromJson<Stock>(*ParseJson(R"({"stock": 2})"))->stock, 2) << "its constructor is no field";
}

// The build packs content again when this list has changed.
TEST_F(Types, TheListNamesWhatContentCanUse) {
  const std::string list = ListTypes();
  EXPECT_THAT(list, testing::HasSubstr("\nTest.Shop, a component\n"));
  EXPECT_THAT(list, testing::HasSubstr("\nRank.High = 5\n"));
}

struct Unused {
  enum class Size { Large = 7 } size;
  static void Describe(TypeInfo<Unused>& type) { FIELDS(size); }
};

TEST_F(Types, ValuesAreKnownBeforeTheirTypesAreUsed) {
  Value size = Unused::Size::Large;
  EXPECT_EQ(FieldKind::Of(size), nullptr);
  types.Add<Unused>("Test.Unused");
  const FieldKind* kind = FieldKind::Of(size);
  ASSERT_TRUE(kind);
  EXPECT_EQ(kind->Plain(size.Look()), Value(int64_t(7)));
}

struct Twin1 : Object {};
struct Twin2 : Object {};

TEST_F(Types, AmbiguousAndUnknownNamesFindNothing) {
  types.Add<Twin1>("Test.One.Twin");
  types.Add<Twin2>("Test.Two.Twin");
  EXPECT_EQ(types.Find("Twin"), nullptr);
  EXPECT_EQ(types.Find("Nobody"), nullptr);
  EXPECT_EQ(types.Find("Twin", "Test.Two"), types.Of<Twin2>());
  EXPECT_EQ(types.Find("One.Twin"), types.Of<Twin1>());
  EXPECT_THROW(types.Add<Twin1>("Test.Two.Twin"), std::logic_error);
}

}  // namespace
}  // namespace engine
