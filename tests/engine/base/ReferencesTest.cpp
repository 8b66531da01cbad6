#include <gtest/gtest.h>

#include <unordered_map>

#include "engine/base/Delegate.h"
#include "engine/base/Errors.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/math/Math.h"

namespace engine {
namespace {

struct Listener {
  virtual void Hear(int amount) { heard += amount; }
  virtual ~Listener() = default;
  int heard = 0;
};
struct Unit : Object {
  void Add(int amount) { sum += amount; }
  // An overload that int handlers pass over.
  void Add(const std::string& text) { sum += static_cast<int>(text.size()); }
  int Twice(const int& amount) const { return 2 * amount; }
  virtual void Hit(int amount) { sum -= amount; }
  void Leave() { EndHandles(); }
  int sum = 0;
};
struct Hero : Unit, Listener {
  void Hit(int amount) override { sum -= 10 * amount; }
};
struct Record {
  void Add(int amount) { sum += amount; }
  int sum = 0;
};
struct OnlyDeclared;
struct Holder {  // fields of types that are only declared
  Ref<OnlyDeclared> ref;
  Asset<OnlyDeclared> asset;
  Delegate<void(OnlyDeclared)> call;
  Signal<OnlyDeclared&> signal;
};

TEST(Ref, TellsTheEndOfItsObject) {
  Holder holder;
  EXPECT_FALSE(holder.ref);
  auto hero = std::make_unique<Hero>();
  Ref<Hero> ref = hero.get();
  Ref<Unit> unit = ref;
  Ref<Object> object = ref;
  std::unordered_map<Ref<Hero>, int> found{{ref, 7}};
  EXPECT_EQ(object.As<Listener>().Get(), static_cast<Listener*>(hero.get()));
  EXPECT_FALSE(Ref<Object>(new Unit).As<Hero>());

  hero->Leave();  // destroyed, but reachable until it is removed
  EXPECT_FALSE(ref);
  EXPECT_EQ(ref.Get(), nullptr);
  EXPECT_EQ(ref->sum, 0);
  hero.reset();
  EXPECT_THROW(ref->Hit(1), MissingReference);
  EXPECT_EQ(ref, unit);
  EXPECT_EQ(found.at(ref), 7);
  Hero successor;  // takes the same place, perhaps, but never the id
  EXPECT_NE(ref, Ref<Hero>(&successor));
  EXPECT_FALSE(ref);
}

TEST(Delegate, FindsItsMethodAndKeepsItsIdentity) {
  auto hero = std::make_unique<Hero>();
  Delegate<void(int)> add{hero.get(), &Hero::Add};
  Delegate<int(int)> twice{hero.get(), &Hero::Twice};
  Delegate<void(int)> unwanted{hero.get(), &Hero::Twice};
  add(3);
  unwanted(1);
  EXPECT_EQ(hero->sum, 3);
  EXPECT_EQ(twice(4), 8);
  Delegate<void(int)> fromBase{static_cast<Unit*>(hero.get()), &Unit::Add};
  EXPECT_EQ(add, fromBase);
  EXPECT_FALSE(add == Delegate<void(int)>(hero.get(), &Hero::Hit));
  Delegate<void(int)> hear{hero.get(), &Hero::Hear};
  EXPECT_EQ(hear, (Delegate<void(int)>{hero.get(), &Hero::Hear}));
  EXPECT_EQ(hear, (Delegate<void(int)>{static_cast<Listener*>(hero.get()), &Listener::Hear}));

  auto lambda = [](int) {};
  Delegate<void(int)> first = lambda, second = lambda, copy = first;
  EXPECT_EQ(first, copy);
  EXPECT_FALSE(first == second);

  int calls = 0;
  Delegate<void(int)> owned{hero.get(), [&](int amount) { calls += amount; }};
  owned(1);
  Ref<Hero> ref = hero.get();
  hero->Leave();
  EXPECT_EQ(add, (Delegate<void(int)>{ref, &Hero::Add})) << "it can still be taken back by its handle";
  hero.reset();
  EXPECT_FALSE(add);
  EXPECT_EQ(add, fromBase);
  owned(1);
  EXPECT_EQ(twice(4), 0);
  EXPECT_EQ(calls, 1);

  auto record = std::make_shared<Record>();
  Delegate<void(int)> shared{record, &Record::Add};
  EXPECT_EQ(shared, Delegate<void(int)>(record, &Record::Add));
  EXPECT_EQ(shared, Delegate<void(int)>(record.get(), &Record::Add)) << "as the record itself would take it back";
  shared(5);
  EXPECT_EQ(record->sum, 5);
  Delegate<void(int)> plain{record.get(), &Record::Add};
  record.reset();
  EXPECT_FALSE(shared);
  EXPECT_FALSE(shared == plain) << "another record may stand at that address by now";
}

TEST(Delegate, IsEmptyOnceItIsMovedAway) {
  auto record = std::make_shared<Record>();
  for (Delegate<void(int)> kept : {Delegate<void(int)>(record, &Record::Add), {[record](int n) { record->Add(n); }}}) {
    {
      auto taken = std::move(kept);
      taken(1);
    }
    EXPECT_FALSE(kept);
    kept(10);
  }
  EXPECT_EQ(record->sum, 2);
}

TEST(Delegate, ASharedTargetOutlivesItsCall) {
  struct Leaver {
    int Leave() { return self.reset(), answer; }
    std::shared_ptr<Leaver> self;
    int answer = 7;
  };
  auto* leaver = new Leaver;
  leaver->self.reset(leaver);
  Delegate<int()> leave{leaver->self, &Leaver::Leave};
  EXPECT_EQ(leave(), 7);
  EXPECT_FALSE(leave);
}

TEST(Delegate, APlainFunctionEndsWithItsOwner) {
  static int calls;
  calls = 0;
  auto owner = std::make_shared<int>();
  const Delegate<void()> count(owner, +[] { ++calls; });
  count();
  owner.reset();
  count();
  EXPECT_EQ(calls, 1);
}

TEST(Signal, WhatAHandlerHoldsMayUseTheSignalAsItEnds) {
  Signal<int> signal;
  Record staying;
  auto listener = [&] {  // hears the signal as long as it lives
    std::shared_ptr<Record> made(new Record, [&](Record* ending) {
      signal -= {ending, &Record::Add};
      delete ending;
    });
    signal += {made.get(), &Record::Add};
    return made;
  };
  Delegate<void(int)> holder = [held = listener()](int) {};
  signal += holder;
  signal += {&staying, &Record::Add};
  holder = nullptr;
  const auto& inList = signal.Handlers()->at(1);  // its only copy
  signal -= inList;
  EXPECT_EQ(signal.Count(), 1);

  Unit owner;
  signal += {&owner, [held = listener()](int) {}};
  owner.Leave();
  for (int i = 0; i < 9; ++i) signal += {&staying, &Record::Add};  // the dead one makes room
  EXPECT_EQ(signal.Count(), 10);
  signal(1);
  EXPECT_EQ(staying.sum, 10);
}

TEST(Signal, CallsThoseOfTheBeginning) {
  Unit unit, other;
  Signal<int> signal;
  signal += {&unit, &Unit::Add};
  signal += [&](int) {
    signal -= {&other, &Unit::Add};  // still gets this call
    signal += {&unit, &Unit::Add};   // waits for the next
  };
  signal += {&other, &Unit::Add};
  signal(1);
  EXPECT_EQ(unit.sum, 1);
  EXPECT_EQ(other.sum, 1);
  signal(1);
  EXPECT_EQ(unit.sum, 3);
  EXPECT_EQ(other.sum, 1);

  signal.Set({&other, &Unit::Hit});
  other.Leave();
  EXPECT_EQ(signal.Count(), 0);
  signal -= {&other, &Unit::Hit};  // a dead target's delegate can still be taken back
  signal += [](int) { throw std::runtime_error("broken"); };
  signal += {&unit, &Unit::Hit};
  EXPECT_THROW(signal(1), std::runtime_error);
  EXPECT_EQ(unit.sum, 3);
  signal.CallGuarded(1);
  EXPECT_EQ(unit.sum, 2);
}

TEST(Value, NeverConverts) {
  EXPECT_EQ(Value(5).As<int64_t>(), 0);
  EXPECT_EQ(Value(short(5)).As<int>(), 5);
  EXPECT_EQ(Value(5u).As<int64_t>(), 5);
  EXPECT_THROW(Value(5).Get<float>(), WrongKind);
  EXPECT_EQ(Value("text").Get<std::string>(), "text");
  EXPECT_TRUE(Value(0));
  EXPECT_FALSE(Value());
  EXPECT_FALSE(Value(1) == Value(1.0f));
  EXPECT_EQ(Value(Vec3(1, 2, 3)), Value(Vec3(1, 2, 3)));

  auto hero = std::make_unique<Hero>();
  Value value = hero.get(), copy = value;
  EXPECT_TRUE(value.Is<Ref<Listener>>());
  EXPECT_EQ(value.As<Ref<Unit>>().Get(), hero.get());
  hero.reset();
  EXPECT_FALSE(value);
  EXPECT_EQ(value, copy);
  EXPECT_FALSE(value.As<Ref<Unit>>());

  Value list = Value::List{1, "two", true}, changed = list;
  changed.Edit<Value::List>()->push_back(4);
  EXPECT_EQ(list.Get<Value::List>().size(), 3u);
  EXPECT_EQ(changed.Text(), "[1, two, True, 4]");
}

TEST(OrderedMap, WalksInOrderOfInsertion) {
  OrderedMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}};
  map.Set("a", 10);
  map.Erase("b");
  int* kept = map.Find("c");
  map.Set("b", 20);
  std::string order;
  for (auto& [key, value] : map) {
    order += key;
    if (key == "c") map.Erase("a"), map.Erase("b");  // others may go while walking
  }
  EXPECT_EQ(order, "ac");
  EXPECT_EQ(kept, map.Find("c"));
  auto copy = map;
  copy["d"] = 4;
  EXPECT_FALSE(map.Contains("d"));
  EXPECT_EQ(copy.size(), 2u);
}

}  // namespace
}  // namespace engine
