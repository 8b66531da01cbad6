/*
 * Checks the bridge between C++ and Lua, from converting values to stopping scripts that take too
 * much. Small records and components describe their members, the fixture registers them under
 * names that begin with Test.Lua, and scripts reach them by those names. Tests mostly run a chunk,
 * compare its first result and read the log, because a failing script reports there instead of
 * throwing into C++. Globals and objects live as long as the test, so rows of a case table may
 * build on earlier rows. The values in LuaLimits are shared by all hosts, so a test that changes
 * them puts them back.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/base/Signal.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "engine/lua/Lua.h"
#include "engine/lua/LuaLimits.h"
#include "engine/math/Math.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine::scripts {  // other tests have classes of these names, too
namespace {

// Large is 7 and not 1, so a script that reads 7 has received the enumerator's value and not its
// position.
enum class Size { Small, Large = 7 };

struct Price {
  int gold = 1;
  std::string unit = "gold";
  static void Describe(TypeInfo<Price>& type) {
    type.Constructor<>();
    FIELDS(gold, unit);
  }
};

struct Goods {
  Goods() = default;
  explicit Goods(std::string name) : name(std::move(name)) {}

  std::string name;
  int64_t id = 0;
  Size size = Size::Small;
  Price price;
  std::vector<int> parts;
  std::shared_ptr<Goods> next;
  // Scripts assign a plain Lua function here, and Sell then calls it like any C++ listener.
  Delegate<void(const Price&, int)> onSold;

  // The comma runs the listener first and works out the result afterwards: at 30 gold, Sell(2)
  // tells the listener and then returns 60.
  int Sell(int count) { return onSold(price, count), price.gold * count; }
  int Sum(int a, int b) { return a + b; }
  int Sum(int a) { return -a; }
  // The exception must not pass through the script's caller. It becomes a Lua error with the
  // script's place in front, "test:1: sold out".
  void Fail() { throw std::runtime_error("sold out"); }
  static std::shared_ptr<Goods> Best() { return std::make_shared<Goods>("best"); }

  static void Describe(TypeInfo<Goods>& type) {
    type.Constructor<>().Constructor<std::string>().Constant("Most", 99).Static("Best", &Best);
    FIELDS(name, id, size, price, parts, next, onSold);
    METHODS(Sell, Fail);
    // Sum is overloaded, so its name alone would be ambiguous, and the template arguments pick
    // each version. In a script the number of arguments decides: Sum(3, 4) gives 7 and Sum(3)
    // gives -3.
    type.Method<int, Goods, int, int>("Sum", &Goods::Sum).Method<int, Goods, int>("Sum", &Goods::Sum);
  }
};

struct Letter : Object {
  Letter() = default;
  explicit Letter(std::string text) : text(std::move(text)) {}
  std::string text = "letter";
  static void Describe(TypeInfo<Letter>& type) {
    type.Constructor<>().Constructor<std::string>();
    FIELDS(text);
  }
};
// Describes only its own weight and an empty constructor, yet scripts also set text on it and pass
// a string when making one, as they do with a Letter.
struct Parcel : Letter {
  int weight = 3;
  static void Describe(TypeInfo<Parcel>& type) {
    type.Constructor<>();
    FIELDS(weight);
  }
};
struct Office {
  // A script's nil arrives as an empty pointer, and a Parcel is accepted where a Letter is asked
  // for.
  static std::string Post(std::shared_ptr<Letter> letter) { return letter ? letter->text : "nothing"; }
  static void Describe(TypeInfo<Office>& type) { type.Static("Post", &Post); }
};

// Keeps the listeners that scripts add and take away.
struct Bell : Component {
  Signal<std::string> rung;
  void Add(Delegate<void(std::string)> listener) { rung += listener; }
  void Remove(Delegate<void(std::string)> listener) { rung -= listener; }
  void Ring(std::string text) { rung(text); }
  static void Describe(TypeInfo<Bell>& type) { METHODS(Add, Remove, Ring); }
};

// Answers records that live elsewhere, by their places.
struct Shelf {
  // The prices are static, so their addresses hold for the whole run and two calls with the same
  // place name the same record. The place must be 0 or 1, since it indexes the array directly.
  static Value At(int place) {
    static Price prices[] = {{5, "gold"}, {7, "gems"}};
    return RecordPlace{&TypeOfRecord<Price>(), &prices[place]};
  }
  // Takes the price by value, so a record that a script knows only by its place has to be copied
  // into the argument.
  static int GoldOf(Price price) { return price.gold; }
  static void Describe(TypeInfo<Shelf>& type) { type.Static("At", &At).Static("GoldOf", &GoldOf); }
};

// Keeps what scripts reach into.
struct Market : Component {
  std::vector<Price> prices{{5, "gold"}, {7, "gems"}};
  // The second key is 9007199254740993, one more than 2 to the 53rd, which a double cannot hold.
  // It is found again only if keys travel as whole numbers.
  std::map<int64_t, int> stock{{31, 2}, {(int64_t(1) << 53) + 1, 4}};
  std::vector<bool> open{true, false};

  const std::vector<Price>& Offers() const { return offers_; }
  // Counts its calls, so that a test can tell a write through the setter from one made behind its
  // back.
  void SetOffers(std::vector<Price> offers) { offers_ = std::move(offers), ++told; }
  const OrderedMap<std::string, int>& Camps() const { return camps_; }
  std::vector<int> Hours() const { return {8, 12}; }
  // Points into prices, so a change through the result is a change of the list. The pointer is
  // good only until the vector moves or drops that element. An unknown unit gives null, which
  // scripts see as nil.
  Price* Find(const std::string& unit) {
    auto found = std::ranges::find(prices, unit, &Price::unit);
    return found == prices.end() ? nullptr : &*found;
  }
  // The static lives as long as the program, so a fee set by one test is still there for the next
  // one in the same run.
  static int& Fee() {
    static int fee = 1;
    return fee;
  }
  static double Hour() { return Fee() * 2.0; }
  static void SetHour(double hour) { Fee() = static_cast<int>(hour) / 2; }
  static int Age() { return 100; }

  static void Describe(TypeInfo<Market>& type) {
    FIELDS(prices, stock, open);
    type.Property("offers", &Market::Offers, &Market::SetOffers).Property("camps", &Market::Camps, nullptr);
    type.Property("hours", &Market::Hours, nullptr);
    METHODS(Find);
    // Fee has no setter but hands out a reference that can be written, so scripts may assign to
    // it. Age returns a plain value and stays read-only. Assigning Hour goes through SetHour,
    // which stores half of it in Fee.
    type.Property("Fee", &Fee, nullptr).Property("Hour", &Hour, &SetHour).Property("Age", &Age, nullptr);
  }

  int told = 0;

 private:
  std::vector<Price> offers_{{3, "gold"}};
  // Keeps its entries in the order given here, which a script's pairs must follow.
  OrderedMap<std::string, int> camps_{{"north", 1}, {"south", 2}};
};

struct Desk : Component {
  Price price;
  static void Describe(TypeInfo<Desk>& type) { FIELDS(price); }
};

class LuaTest : public testing::Test {
 protected:
  // Runs before each test that uses the fixture, while the registry is one instance for the whole
  // program, so the same types are added again under the same names.
  LuaTest() {
    auto& types = TypeRegistry::Instance();
    types.Add<Goods>("Test.Lua.Goods");
    types.Add<Price>("Test.Lua.Price");
    types.Add<Bell>("Test.Lua.Bell");
    types.Add<Desk>("Test.Lua.Desk");
    types.Add<Market>("Test.Lua.Market");
    types.Add<Letter>("Test.Lua.Letter");
    types.Add<Parcel>("Test.Lua.Parcel");
    types.Add<Office>("Test.Lua.Office");
    types.Add<Shelf>("Test.Lua.Shelf");
    types.AddEnum<Size>("Test.Lua.Goods.Size", VALUES(Size, Small, Large));
  }
  // Gives the first result, or an empty Value when there is none. A failed script and one that
  // returns nil look alike here, so tests also read the log.
  Value Run(std::string_view text) {
    auto results = lua_.DoText(text, "test");
    return results.empty() ? Value() : results[0];
  }

  // Members are destroyed in reverse order, so Lua goes while the log and the world still stand.
  World world_;
  TestLog log_;
  Lua lua_;
};

TEST_F(LuaTest, AScriptMakesARecordAndIsCalledBack) {
  // Control goes from the script into Sell, back into the script's own function, and out again.
  // The price handed to the callback is the sword's, already changed to 30.
  EXPECT_EQ(Run(R"(
    local Goods = Test.Lua.Goods
    local sword, sold = Goods("sword"), {}
    sword.price.gold = 30
    sword.onSold = function(price, count) sold = price.gold .. " " .. price.unit .. " x " .. count end
    assert(sword:Sell(2) == 60)
    return sword.name .. ": " .. sold)"),
            Value("sword: 30 gold x 2"));
  EXPECT_EQ(log_.All(), "");

  // One made by C++ is changed in place.
  auto shield = std::make_shared<Goods>("shield");
  // The script receives the same object that the shared pointer holds, not a copy. The table {1,
  // 2} is converted to the vector, and New() makes an object just as calling the type does.
  Run("function Change(goods) goods.id, goods.next, goods.parts = 5, Test.Lua.Goods.New(), {1, 2} end");
  ASSERT_TRUE(lua_.Call("Change", {shield}));
  EXPECT_EQ(shield->id, 5);
  EXPECT_TRUE(shield->next);
  EXPECT_EQ(shield->parts, (std::vector{1, 2}));
}

TEST_F(LuaTest, ScriptsReachWhatIsDescribed) {
  struct Case {
    const char* text;
    Value value;
  };
  // Two calls of At(1) give handles that are equal and serve as one table key, because they name
  // one place. In the vector row, (1, 2, 3) doubled less (1, 1, 1) is (1, 3, 5), and then x is set
  // to 9.
  const Case cases[] = {
      {"local g = Test.Lua.Goods() return g:Sum(3)", -3.0},
      {"local g = Test.Lua.Goods() return g:Sum(3, 4)", 7.0},
      {"return Test.Lua.Goods.Most", 99.0},
      {"return Test.Lua.Goods.Best().name", "best"},
      {"return Test.Lua.Goods.Size.Large", 7.0},
      {"local g = Test.Lua.Goods() g.size = Test.Lua.Goods.Size.Large return g.size", 7.0},
      {"local g = Test.Lua.Goods() g.price = Test.Lua.Price() g.price.gold = 8 return g.price.gold", 8.0},
      {"return Test.Lua.Goods().next", Value()},
      {"return #Test.Lua.Goods().parts", 0.0},
      {"return Time.Now", 0.0},
      {"return Test.Lua.Parcel('as a letter is made').weight", 3.0},
      {"local p = Test.Lua.Parcel() p.text = 'parcel' return Test.Lua.Office.Post(p)", "parcel"},
      {"return Test.Lua.Office.Post(nil)", "nothing"},
      {"return Test.Lua.Shelf.At(1).unit", "gems"},
      {"local at = Test.Lua.Shelf.At return at(1) == at(1) and at(0) ~= at(1)", true},
      {"return Test.Lua.Shelf.GoldOf(Test.Lua.Shelf.At(1))", 7.0},
      {"local seen = {[Test.Lua.Shelf.At(1)] = 'row'} return seen[Test.Lua.Shelf.At(1)]", "row"},
      {"local v = Vec3(1, 2, 3) * 2 - Vec3(1, 1, 1) v.x = 9 return v", Vec3(9, 3, 5)},
      {"return Vec3(1, 2, 3) == Vec3(1, 2, 3)", true},
      {R"(local o = SceneObject.Create("o") o.position = Vec3(1, 2, 3) return SceneObject.Find("o").position.z)", 3.0},
      {R"(SceneObject.Create("wall"):Add("BoxCollider").center = Vec3(0, 0, 5)
          return Physics.Raycast(Vec3(), Vec3(0, 0, 1)).object.name)",
       "wall"},
      {R"(local o = SceneObject.Create("p") local seen = {[o] = "same"} return seen[SceneObject.Find("p")])", "same"},
  };
  for (const Case& each : cases) EXPECT_EQ(Run(each.text), each.value) << each.text;
  EXPECT_EQ(log_.All(), "");
}

TEST_F(LuaTest, WhatLiesInARecordIsShared) {
  // The component is registered as Test.Lua.Market, but the script below finds it by the last part
  // of the name alone.
  auto market = SceneObject::Create("market")->Add<Market>();
  Run("m = SceneObject.Find('market'):Get('Market') Price, Market = Test.Lua.Price, Test.Lua.Market");
  // The rows run in order on one market. Writing to the index just past the end appends, and
  // setting the last one to nil shortens the list, after which the kept handle to shells counts as
  // nil. For stock, 32 is added and 31 removed, so 5 plus two entries makes 7. In the fee row,
  // Hour goes from 10 to 12 and Fee to 6, so 6 + 100 + 6 is 112.
  const std::pair<const char*, Value> cases[] = {
      {"m.prices[2].gold = 9 return m:Find('gems').gold", 9.0},
      {"m:Find('gems').gold = 7 return m.prices[2].gold", 7.0},
      {"return #m.prices .. tostring(m.prices[3]) .. tostring(m:Find('shells'))", "2nilnil"},
      {"m.prices[3] = Price() m.prices[3].unit = 'shells' return m:Find('shells').gold", 1.0},
      {"shells = m:Find('shells') m.prices[3] = nil return IsNil(shells) and #m.prices", 2.0},
      {"m.offers[1].gold = 4 return m.offers[1].gold", 4.0},
      {"m.open[2] = true return m.open[2]", true},
      {"m.stock[32] = 5 m.stock[31] = nil return m.stock[32] + #m.stock", 7.0},
      {"return m.stock[Int64('9007199254740993')]", 4.0},
      {"m.stock = {[7] = 8} return tostring(m.stock[32]) .. m.stock[7]", "nil8"},
      {"m.stock = {} return #m.stock", 0.0},
      {"return m.camps.south + m.camps['north']", 3.0},
      {"local t = '' for camp, side in pairs(m.camps) do t = t .. camp .. side end return t", "north1south2"},
      {"local t = '' for i, price in ipairs(m.prices) do t = t .. i .. price.unit end return t", "1gold2gems"},
      {"return require('cjson').encode({m.open, m.stock})", "[[true,true],{}]"},
      {"return select('#', unpack(m.prices)) + #m.hours", 4.0},
      {"Market.Fee = 5 Market.Hour = Market.Hour + 2 return Market.Fee + Market.Age + m.Fee", 112.0},
      {"local t = {[Int64('9007199254740993')] = 'id'} return t[Int64('9007199254740992') + 1]", "id"},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(Run(text), value) << text;
  // Offers are read by const reference, so the write to offers[1].gold had to be handed back as a
  // whole list, once.
  EXPECT_EQ(market->told, 1) << "a change goes through the setter";
  EXPECT_EQ(log_.All(), "");

  // Each of these must fail with a single log line and change nothing. Index 5 would leave a gap
  // after two prices, a list with one bad item is refused whole, and table.insert does not take a
  // list that lives in C++.
  for (const char* write :
       {"m.camps.north = 2", "m.prices[1] = 5", "m.prices[5] = Price()", "m.prices = {Price(), 5}", "m.stock.x = 1",
        "Market.Age = 5", "Market.Fee = 'five'", "Test.Lua.Shelf.At(0).gold = 6", "table.insert(m.prices, Price())"}) {
    log_.Clear();
    Run(write);
    EXPECT_EQ(log_.Count(), 1) << write << log_.All();
  }
  // Two prices, north still 1, the fee of 6 from above and the shelf's first price of 5 join to
  // "2165".
  EXPECT_EQ(Run("return #m.prices .. m.camps.north .. Market.Fee .. Test.Lua.Shelf.At(0).gold"), Value("2165"));
}

TEST_F(LuaTest, ValuesTravelThereAndBack) {
  Run("function Same(...) return ... end");
  // Numbers come back as doubles while a double holds them exactly. Beyond 2 to the 53rd a whole
  // number stays an int64_t, so 9007199254740993 does not turn into its neighbour. Strings keep
  // zero bytes and bytes that are not text.
  const std::pair<Value, Value> cases[] = {
      {true, true},
      {5, 5.0},
      {0.5f, 0.5},
      {"text\0zero", "text\0zero"},
      {std::string("\0\xFF", 2), std::string("\0\xFF", 2)},
      {(int64_t(1) << 53), 0x1p53},
      {(int64_t(1) << 53) + 1, (int64_t(1) << 53) + 1},
      {std::numeric_limits<int64_t>::min(), std::numeric_limits<int64_t>::min()},
      {Size::Large, 7.0},
      {Value::List{1, "a", Value::List{true}}, Value::List{1.0, "a", Value::List{true}}},
      {std::vector<int>{3, 4}, Value::List{3.0, 4.0}},
      {Vec2(1, 2), Vec2(1, 2)},
      {std::shared_ptr<Goods>(), Value()},
      {Value(), Value()},
  };
  for (const auto& [there, back] : cases) EXPECT_EQ(lua_.Call("Same", {there})->at(0), back) << there.Text();
  // A nil in the middle holds its place and does not cut the results short.
  EXPECT_EQ(lua_.Call("Same", {1, Value(), 3})->size(), 3u);
}

TEST_F(LuaTest, LargeWholeNumbersCountAndCompare) {
  // A small difference, such as the 3 in the second row, becomes an ordinary number again. The
  // least value divided by -1 has no int64_t result and would be undefined in C++, so it is
  // expected to wrap to itself. Dividing by zero is an error that pcall catches.
  const std::pair<const char*, Value> cases[] = {
      {"local a = Int64('9007199254740993') return tostring(a + 1)", "9007199254740994"},
      {"return Int64('9007199254740993') - Int64('9007199254740990')", 3.0},
      {"return Int64('9223372036854775807') > Int64(5)", true},
      {"return Int64('9007199254740993') == Int64('9007199254740993')", true},
      {"return 'id ' .. Int64('9007199254740993')", "id 9007199254740993"},
      {"return Int64('-9223372036854775808') / -1", std::numeric_limits<int64_t>::min()},
      {"return pcall(function() return Int64(5) / 0 end)", false},
      {"return pcall(Int64, 'five')", false},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(Run(text), value) << text;
}

TEST_F(LuaTest, TheSameFunctionIsTheSameDelegate) {
  auto bell = SceneObject::Create("bell")->Add<Bell>();
  // Add and Remove each turn Hear into a delegate of their own, and removal works only if the two
  // compare equal. The second listener has no name, so nothing in Lua refers to it.
  Run(R"(
    heard = ""
    function Hear(text) heard = heard .. text end
    bell = SceneObject.Find("bell"):Get("Test.Lua.Bell")
    bell:Add(Hear)
    bell:Add(function(text) heard = heard .. "+" end)
    bell:Ring("a"))");
  // From here on the bell alone keeps the unnamed listener alive.
  lua_.Collect();
  bell->Ring("b");
  Run("bell:Remove(Hear)");
  bell->Ring("c");
  // Rings a and b reach both listeners, giving "a+b+". After the removal, c reaches only the
  // unnamed one, which adds another "+".
  EXPECT_EQ(Run("return heard"), Value("a+b++"));
}

TEST_F(LuaTest, ErrorsEndInTheLog) {
  EXPECT_FALSE(lua_.Call("No.Such.Function"));
  EXPECT_EQ(log_.Count("No.Such.Function"), 1);
  struct Case {
    const char *text, *line;
  };
  // Each row must leave exactly one line in the log, holding the text beside it. The last row
  // looks at the trace: Inner is called on the chunk's third line, inside Outer.
  const Case cases[] = {
      {"local x = nil + 1", "test:1: attempt to perform arithmetic on a nil value"},
      {"x x", "test:1:"},
      {"Test.Lua.Goods():Fail()", "test:1: sold out"},
      {"return Test.Lua.Goods().colour", "Test.Lua.Goods has no member colour"},
      {"Test.Lua.Goods().id = 'five'", "Test.Lua.Goods.id cannot be five"},
      {"Test.Lua.Goods().id = 0.5", "Test.Lua.Goods.id cannot be 0.5"},
      {"Test.Lua.Goods.Sell(5)", "object:Sell()"},
      {"return Test.Lua.Bell()", "Test.Lua.Bell is not made by scripts"},
      {"error({})", "an error that is a table"},
      {"function Inner() error('deep') end\nfunction Outer()\nInner() end\nOuter()", "test:3 in Outer"},
  };
  for (const Case& each : cases) {
    log_.Clear();
    Run(each.text);
    EXPECT_EQ(log_.Count(each.line), 1) << each.text << "\n" << log_.All();
    EXPECT_EQ(log_.Count(), 1) << log_.All();
  }
}

TEST_F(LuaTest, AnErrorInACallbackLeavesTheFrameWhole) {
  // The script's listener is added first and fails, yet the C++ listener behind it must still be
  // called and the world must still step.
  auto bell = SceneObject::Create("bell")->Add<Bell>();
  int heard = 0;
  Run("SceneObject.Find('bell'):Get('Test.Lua.Bell'):Add(function(text) error('bad') end)");
  bell->rung += [&](std::string) { ++heard; };
  world_.Step(1 / 30.0);
  bell->Ring("a");
  world_.Step(1 / 30.0);
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(log_.Count("bad"), 1);
}

TEST_F(LuaTest, DestroyedObjectsAreNil) {
  auto object = SceneObject::Create("object");
  Run("object = SceneObject.Find('object')");
  EXPECT_EQ(Run("return IsNil(object)"), Value(false));
  // The script's handle counts as nil at once, before the next step, and using it is an error. It
  // is not Lua's own nil, though, so scripts have to ask IsNil.
  Destroy(object);
  EXPECT_EQ(Run("return IsNil(object) and IsNil(nil) and not IsNil(0)"), Value(true));
  EXPECT_EQ(Run("return pcall(function() return object.name end)"), Value(false));
  EXPECT_EQ(Run("return pcall(function() object:Path() end)"), Value(false));
  world_.Step(0);
  EXPECT_EQ(Run("return IsNil(object)"), Value(true));
  EXPECT_EQ(Run("return tostring(object)"), Value("a destroyed object"));
}

TEST_F(LuaTest, PartsOfDestroyedObjectsAreErrors) {
  // The price is part of the component and not an object of its own, so the script's handle to it
  // is good only as long as its owner.
  auto desk = SceneObject::Create("desk")->Add<Desk>();
  EXPECT_EQ(Run("price = SceneObject.Find('desk'):Get('Desk').price return price.gold"), Value(1.0));
  Destroy(desk->Owner());
  // Merely handing the dead part back to C++ is an error, which yields no value and one log line.
  EXPECT_EQ(Run("return price"), Value());
  EXPECT_EQ(log_.Count("destroyed"), 1);
}

TEST_F(LuaTest, OnlySourceTextRuns) {
  // Reading the missing name must give nil. The copies under package.loaded are tried too, since a
  // library dropped only from the globals could still be fetched there.
  for (const char* name :
       {"io", "debug", "newproxy", "string.dump", "package.loadlib", "os.execute", "os.remove", "os.rename", "os.exit",
        "os.getenv", "os.tmpname", "os.setlocale", "package.loaded.io", "package.loaded.debug", "package.loaders[3]"})
    EXPECT_EQ(Run(std::string("return ") + name), Value()) << name;
  // Byte 27 starts a precompiled Lua chunk, which is refused whether it comes as a string or piece
  // by piece from a function. The added "or nil" turns the false of a failed pcall into nil, so
  // one comparison serves all rows.
  for (const char* text :
       {"return loadstring('\\27Lua')", "return load(function() if not done then done = true return '\\27Lua' end end)",
        "return (pcall(require, 'pb')) or nil", "return getmetatable(Vec2()) or nil", "return loadfile('/etc/passwd')",
        "return (pcall(dofile, '../../etc/passwd')) or nil"})
    EXPECT_EQ(Run(text), Value()) << text;
  EXPECT_EQ(log_.Count("the library pb"), 1);
  Run("\x1bLuaQ");
  EXPECT_EQ(log_.Count("only source text"), 1);

  // Script time is a fixed moment here and not the machine's clock.
  EXPECT_EQ(Run("return os.time()"), Value(static_cast<double>(DateTime::Of(2024, 6, 3, 12)->Unix())));
  // 6 and 3 share the bit worth 2, and lpeg returns the position after the match, 3, which makes
  // 5.
  EXPECT_EQ(Run("return bit.band(6, 3) + require('lpeg').match(require('lpeg').P('ab'), 'abc')"), Value(5.0));
  EXPECT_EQ(Run("local r = math.random(3, 5) return r >= 3 and r <= 5 and math.random() < 1 and math.floor(r) == r"),
            Value(true));
}

TEST_F(LuaTest, AScriptThatTakesTooMuchIsStopped) {
  // Low limits let the runaway scripts below end quickly. The checks are all EXPECT, which carries
  // on after a failure, so the lines at the end that put the limits back are still reached.
  LuaLimits::steps = 3;
  LuaLimits::memory = 20 << 20;
  int items = std::exchange(LuaLimits::items, 1000);
  size_t text = std::exchange(LuaLimits::text, 400'000);
  Run("while true do end");
  EXPECT_EQ(log_.Count("too long"), 1);
  // The inner pcall must not swallow the stop, or the outer loop would start the next round for
  // ever.
  Run("while true do pcall(function() while true do end end) end");
  EXPECT_EQ(log_.Count("too long"), 2);
  // Here the error handler loops as well, so the limit must also hold while an error is being
  // handled. The two scripts add one line each.
  Run("local function spin() while true do end end xpcall(spin, spin) spin()");
  Run("local function spin() while true do end end xpcall(error, spin) spin()");
  EXPECT_EQ(log_.Count("too long"), 4);
  // An ordinary handler must still run and give its result.
  EXPECT_EQ(Run("return select(2, xpcall(error, function() return 'handled' end))"), Value("handled"));
  // The text doubles each round, so it meets the limit of 20 MiB within 25 rounds.
  Run("local t = 'x' while true do t = t .. t end");
  EXPECT_EQ(log_.Count("not enough memory"), 1);
  // The addition keeps this from being a tail call, so each call leaves a frame on the stack.
  Run("local function f() return 1 + f() end f()");
  EXPECT_EQ(log_.Count("stack overflow"), 1);
  Run("local t = {} t[1] = t function Same(x) return x end return t");
  // Each level holds the table twice, so the copy would double at every step and pass 1000 items
  // within ten levels.
  Run("local t = {} t[1], t[2] = t, t return t");
  EXPECT_EQ(log_.Count("too many items"), 1);
  // Only 61 tables exist, but they are shared: written out, the innermost would appear 2 to the
  // 60th times. The limit has to count what is written, not what is stored.
  Run("local t = {1} for i = 1, 60 do t = {t, t} end return require('cjson').encode(t)");
  EXPECT_EQ(log_.Count("too many items"), 2);
  // The list has 500 items, under the item limit, and they share a single string. Copied out, it
  // comes to 500,000 characters, over the 400,000 allowed.
  const std::string repeated = "local text, t = ('x'):rep(1000), {} for i = 1, 500 do t[i] = text end return ";
  Run(repeated + "t");
  Run(repeated + "require('cjson').encode(t)");
  EXPECT_EQ(log_.Count("too much text"), 2);
  EXPECT_EQ(Run("return 5"), Value(5.0)) << "and the next one runs";
  LuaLimits::steps = 500;
  LuaLimits::items = items;
  LuaLimits::text = text;
  LuaLimits::memory = size_t(512) << 20;
}

TEST_F(LuaTest, AHostileScriptCostsOneError) {
  // These scripts spend their time or stack inside C functions or in ever new coroutines, so the
  // limit on time is shortened as well.
  const double seconds = std::exchange(LuaLimits::seconds, 0.05);
  // Each coroutine in the fourth row is new, so the time must count for the whole run. In the last
  // row the work is done inside upper, where few Lua instructions pass.
  const std::pair<const char*, const char*> cases[] = {
      {"unpack({}, 0, 2^31 - 1)", "too many results"},
      {"local function f() StartTask(f) end f()", "C stack overflow"},
      {"('a'):rep(300000):find(('a?'):rep(300000))", "pattern is too long"},
      {"while true do coroutine.resume(coroutine.create(function() while true do end end)) end", "runs for too long"},
      {"local text = ('a'):rep(100000) while true do text:upper() end", "runs for too long"},
  };
  for (auto [script, error] : cases) {
    log_.Clear();
    Run(script);
    EXPECT_GE(log_.Count(error), 1) << script << log_.All();
  }
  LuaLimits::seconds = seconds;
  // Large but honest work still goes through: the plain search starts at 2 and matches there, and
  // unpack gives two results, so the sum is 4.
  EXPECT_EQ(Run("return (('a'):rep(5000):find(('a'):rep(4000), 2, true)) + select('#', unpack({1, 2}))"), Value(4.0));
}

TEST_F(LuaTest, HandlesKeepWhatTheyHoldAndNoMore) {
  // The table weak does not keep its values alive, so weak[1] shows whether anything else still
  // holds what Make returned.
  Run("weak = setmetatable({}, {__mode = 'v'}) function Make() local t = {n = 5, Get = function(self) return self.n "
      "end} weak[1] = t return t end");
  // Once the call is over, this handle is all that keeps the table from being collected.
  LuaTable table = lua_.Call("Make")->at(0).As<LuaTable>();
  lua_.Collect();
  EXPECT_TRUE(table);
  EXPECT_EQ(table.Get("n"), Value(5.0));
  table.Set("n", "six");
  EXPECT_EQ(table.Call("Get", {table})->at(0), Value("six"));
  // By now n is a string, so asking for it as a function gives an empty handle.
  EXPECT_FALSE(table.Function("n"));
  EXPECT_EQ(Run("return weak[1]").As<LuaTable>(), table);
  // Lets go of the last hold, so the next collection clears weak[1].
  table = {};
  lua_.Collect();
  EXPECT_EQ(Run("return weak[1]"), Value());

  auto other = std::make_unique<Lua>();
  other->DoText("function F() return 1 end", "other");
  LuaFunction function = other->Function("F");
  EXPECT_EQ(function, other->Function("F"));
  EXPECT_TRUE(function.Call());
  // A handle may outlive its host. It then turns false, and calling it gives no result.
  other.reset();
  EXPECT_FALSE(function);
  EXPECT_FALSE(function.Call());
}

TEST_F(LuaTest, AScriptMayEndItsOwnHost) {
  auto own = std::make_unique<Lua>();
  auto bell = SceneObject::Create("bell")->Add<Bell>();
  // The listener destroys the host while one of the host's own functions is still running.
  bell->rung += [&](std::string) { own.reset(); };
  LuaFunction function;
  own->DoText("function F() SceneObject.Find('bell'):Get('Test.Lua.Bell'):Ring('') return 5 end", "own");
  function = own->Function("F");
  // The running call must finish and deliver its 5 although its host was released halfway. Only
  // afterwards is the handle empty.
  EXPECT_EQ(function.Call()->at(0), Value(5.0));
  EXPECT_FALSE(function);
  world_.Step(0);
}

TEST_F(LuaTest, TasksWaitForTimeAndFrames) {
  // A task runs at once up to its first wait, so "a" is told before "!".
  Run(R"(
    told = ""
    function Tell(text) told = told .. text end
    StartTask(function(name)
      Tell(name)
      Wait(0.1) Tell("b")
      WaitFrames(2) Tell("c")
      Wait(0) Tell("d")
      error("broken")
    end, "a")
    StartTask(function() Wait(1000) end)
    Tell("!"))");
  std::string frames;
  for (int i = 0; i < 8; ++i) {
    world_.Step(1 / 30.0);
    frames += Run("local t = told told = '' return t").Text() + ",";
  }
  // One entry for each step of a thirtieth of a second. Waiting 0.1 seconds takes three steps, so
  // b comes in the third; two frames later comes c, and Wait(0) puts d in the one after. The error
  // that follows ends only that task.
  EXPECT_EQ(frames, "a!,,b,,c,d,,,");
  EXPECT_EQ(log_.Count("broken"), 1);
  EXPECT_EQ(Run("return pcall(Wait, 1)"), Value(false)) << "outside a task";
}

TEST_F(LuaTest, JsonMakesTheRoundTrip) {
  // The id is beyond what a double holds exactly and must come back digit for digit. A null in a
  // list keeps its place, so the length is 3, and an empty table is written as an object.
  EXPECT_EQ(Run(R"(
    local cjson = require "cjson"
    local t = cjson.decode('{"id": 9007199254740993, "list": [1, 2.5, null], "name": "x", "none": null}')
    assert(t.none == cjson.null and t.list[2] == 2.5 and #t.list == 3)
    return cjson.encode({t.id, t.list, {}, {name = t.name}}))"),
            Value(R"([9007199254740993,[1,2.5,null],{},{"name":"x"}])"));
  // The gap and the named key rule out a JSON list, so an object is written with its whole-number
  // keys as text.
  EXPECT_EQ(Run("return require('cjson').encode({1, nil, 3, x = 5})"), Value(R"({"1":1,"3":3,"x":5})"));
  // A table that holds itself has no end, so encoding must fail instead of running on.
  EXPECT_EQ(Run("local t = {} t.t = t return pcall(require('cjson').encode, t)"), Value(false));
  EXPECT_EQ(Run("return pcall(require('cjson').decode, '{')"), Value(false));
}

// Does without the fixture, because the content has to be packed before the world that reads it is
// made.
TEST(LuaSources, FilesAreFoundByFolderAndName) {
  TestContent content;
  content.Write("assetbundle/lua/lua.ab/init.lua", "order = 'init' require 'shop.Main' return order");
  // The dots are the chunk's arguments, here the name given to require. That is how the result
  // shows the name exactly as asked for.
  content.Write("assetbundle/lua/lua_shop.ab/main.lua", "order = order .. ' ' .. ... return {}");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  Lua lua;
  // The key ties a bundle to the first part of a name: shop.Main is found as main.lua in lua_shop,
  // and names without a folder in lua.
  for (const char* key : {"lua", "lua_shop"}) {
    auto bundle = Bundle::Open(content.Shipped("assetbundle/lua/" + std::string(key) + ".ab"));
    ASSERT_TRUE(bundle) << key;
    lua.AddSource(key, bundle);
  }
  EXPECT_EQ(lua.DoFile("Init.lua"), std::vector<Value>{"init shop.Main"});

  Files::Write(Files::PersistentPath() + "/Lua/Extra/Tool.lua", "return 'tool'");
  lua.AddFolder(Files::PersistentPath() + "/Lua");
  // The file was written as Extra/Tool.lua, so names match without regard to case or ending in
  // folders, too.
  EXPECT_EQ(lua.DoFile("extra/tool"), std::vector<Value>{"tool"});
  // A missing file gives an empty list and a single log line that names it.
  EXPECT_EQ(lua.DoFile("extra/none"), std::vector<Value>{});
  EXPECT_EQ(log.Count("extra/none"), 1);
  EXPECT_EQ(log.Count(), 1) << log.All();
}

}  // namespace
}  // namespace engine::scripts
