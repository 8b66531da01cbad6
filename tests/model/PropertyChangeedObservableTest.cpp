#include "model/PropertyChangeedObservable.h"

#include <gtest/gtest.h>

namespace Tolvane::Mirel::Data::Entity {
namespace {

struct Watcher : engine::Object {
  Watcher(std::string& told, char name) : told(told), name(name) {}
  void Changed(PropertyChangeedObservable& record) { told += name, last = &record; }
  std::string& told;
  char name;
  PropertyChangeedObservable* last = nullptr;
};

TEST(PropertyChangeedObservableTest, EachPublicationReachesThoseWhoStillWatchInTheirOrder) {
  PropertyChangeedObservable record;
  record.SelfChange();
  EXPECT_FALSE(record.IsSubscribed());

  std::string told;
  Watcher a(told, 'a');
  auto b = std::make_unique<Watcher>(told, 'b');
  engine::Subscription first = record.Subscribe({&a, &Watcher::Changed});
  engine::Subscription second = record.Subscribe({b.get(), &Watcher::Changed});
  EXPECT_EQ(told, "");
  record.SelfChange();
  record.SelfChange();
  EXPECT_EQ(told, "abab");
  EXPECT_EQ(a.last, &record);

  first.End();
  record.SelfChange();
  b.reset();
  record.SelfChange();
  EXPECT_EQ(told, "ababb");
  EXPECT_TRUE(record.IsSubscribed());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
