#include "engine/viewmodel/Property.h"

#include <gtest/gtest.h>

#include "../Heard.h"
#include "engine/viewmodel/Collection.h"

namespace engine {
namespace {

enum class Status { Ready, Busy };
struct Info {
  std::string title;
};

TEST(Property, ReadsLikeItsValue) {
  Property<int> level(3);
  Property<int64_t> gold;
  Property<std::string> name(std::string("x")), other;
  Property<std::shared_ptr<Info>> info;
  gold = level;
  other = name;
  EXPECT_TRUE(level > 2 && level == gold && level + 1 == 4);
  EXPECT_TRUE(name == "x" && "x" == name && name == other && name != std::string("y"));
  EXPECT_FALSE(info);
  Property<Status> status(Status::Ready);
  EXPECT_TRUE(status == Status::Ready && Status::Busy != status);
  info = std::make_shared<Info>(Info{"First"});
  EXPECT_TRUE(info && info->title == "First");
}

TEST(Property, TellsEveryAssignmentAndKnowsTheValueBefore) {
  Property<int> level;
  Heard heard;
  auto listening = level.Subscribe(
      [&](int now) { heard.push_back(std::to_string(level.LastValue().value_or(-1)) + ">" + std::to_string(now)); });
  EXPECT_FALSE(level.HasValue());
  level = 1;
  level = 1;
  level = 2;
  EXPECT_EQ(heard, (Heard{"-1>1", "1>1", "1>2"}));
}

TEST(Property, LeavesNobodyWithAnOldValue) {
  Property<int> level;
  std::vector<int> first, last;
  auto a = level.Subscribe([&](int now) {
    first.push_back(now);
    if (now < 3) level = now + 1;
  });
  auto b = level.Subscribe([&](int now) { last.push_back(now); });
  level = 1;
  EXPECT_EQ(first, (std::vector{1, 2, 3}));
  EXPECT_EQ(last, (std::vector{3, 3, 3}));
}

TEST(Property, SubscribersMayComeAndGoWhileItPublishes) {
  auto level = std::make_unique<Property<int>>();
  Heard heard;
  std::vector<Subscription> late;
  Subscription first, second;
  first = level->Subscribe([&, keep = std::string("a text that needs memory of its own")](int) {
    heard.push_back("first");
    first.End();  // its own lambda is still running
    second.End();
    late.push_back(level->Subscribe([&](int) { heard.push_back("late"); }));
    EXPECT_EQ(keep.size(), 35u);
  });
  second = level->Subscribe([&](int) { heard.push_back("second"); });
  auto third = level->Subscribe([&](int) -> void { throw std::runtime_error("broken"); });
  auto fourth = level->Subscribe([&](int) { heard.push_back("fourth"); });
  *level = 1;
  EXPECT_EQ(heard, (Heard{"first", "fourth"}));

  heard.clear();
  auto closing = level->Subscribe([&](int) { level.reset(); });
  auto never = level->Subscribe([&](int) { heard.push_back("never"); });
  *level = 2;
  EXPECT_EQ(heard, (Heard{"fourth", "late"}));
  never.End();  // outlives the property
}

TEST(Subscription, EndsWithItsLastCopyOrItsOwner) {
  int ends = 0;
  auto end = [&] { ++ends; };
  Subscription copy;
  {
    Subscription one(end);
    copy = one;
  }
  EXPECT_TRUE(copy);
  copy = {};
  EXPECT_EQ(ends, 1);

  Heard order;
  {
    BindingOwner owner;
    for (std::string name : {"a", "b", "c"}) owner.AddBinding(Subscription([&, name] { order.push_back(name); }));
  }
  EXPECT_EQ(order, (Heard{"a", "b", "c"}));
}

struct Listener : Object {
  int calls = 0;
  void Hear(int) { ++calls; }
};

TEST(Subscription, DoesNothingOnceItsTargetIsGone) {
  Property<int> level;
  auto listener = std::make_unique<Listener>();
  auto listening = level.Subscribe({listener.get(), &Listener::Hear});
  level = 1;
  EXPECT_EQ(listener->calls, 1);
  listener.reset();
  level = 2;
}

TEST(Collection, TellsPresentItemsFirstAndNewOnesBeforeOld) {
  Collection<std::string> items;
  for (const char* each : {"a", "b", "c"}) items.Add(each);
  Heard heard;
  BindingOwner owner;
  BindCollection(
      items, owner, [&](const std::string& item) { heard.push_back("+" + item); },
      [&](const std::string& item) { heard.push_back("-" + item); });
  EXPECT_EQ(heard, (Heard{"+a", "+b", "+c"}));

  heard.clear();
  items.Replace(1, "B");
  items.Insert(0, "first");
  EXPECT_TRUE(items.Remove("c"));
  EXPECT_FALSE(items.Remove("c"));
  items.Clear();
  EXPECT_EQ(heard, (Heard{"+B", "-b", "+first", "-c", "-first", "-a", "-B"}));

  heard.clear();
  owner.DisposeBindings();
  items.Add("unheard");
  EXPECT_TRUE(heard.empty());
  EXPECT_THROW(items.RemoveAt(1), std::out_of_range);
  EXPECT_THROW(items.Insert(-1, ""), std::out_of_range);
}

}  // namespace
}  // namespace engine
