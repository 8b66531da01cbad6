// Observable lists, which notify their subscribers of added and removed items.
#pragma once

#include <algorithm>
#include <span>
#include <stdexcept>
#include <vector>

#include "engine/viewmodel/Member.h"
#include "engine/viewmodel/ScriptWatch.h"

namespace engine {

template <class T>
struct CollectionChange {
  int index;                          // of the first item concerned
  std::span<const T> added, removed;  // Handle the added items before the removed ones.
};

template <class T>
class Collection : public Member {
 public:
  Collection() = default;
  Collection(ViewModel* owner, const char* name) : Member(owner, name) {}

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int at, T item) {
    CheckPlace(at, Count());
    items_.insert(items_.begin() + at, item);
    Tell({at, {&item, 1}, {}});
  }
  bool Remove(const T& item) {  // the first equal one
    auto place = std::ranges::find(items_, item);
    if (place == items_.end()) return false;
    RemoveAt(static_cast<int>(place - items_.begin()));
    return true;
  }
  void RemoveAt(int at) {
    CheckPlace(at, Count() - 1);
    T item = std::move(items_[at]);
    items_.erase(items_.begin() + at);
    Tell({at, {}, {&item, 1}});
  }
  void Replace(int at, T item) {
    CheckPlace(at, Count() - 1);
    T old = std::exchange(items_[at], item);
    Tell({at, {&item, 1}, {&old, 1}});
  }
  void Clear() {
    auto old = std::exchange(items_, {});
    if (!old.empty()) Tell({0, {}, old});
  }

  int Count() const { return static_cast<int>(items_.size()); }
  const T& operator[](int at) const {
    CheckPlace(at, Count() - 1);
    return items_[at];
  }
  const T* begin() const { return items_.data(); }
  const T* end() const { return items_.data() + items_.size(); }

  MemberKind Kind() const override { return {.type = TypeName<T>(), .isCollection = true}; }

  // Calls back on each later change.
  Subscription Subscribe(Delegate<void(const CollectionChange<T>&)> call) {
    if (!call) return {};
    return AddSubscriber(std::make_unique<SubscriberOf<const CollectionChange<T>&>>(std::move(call)));
  }

  // For scripts, besides its items: bag:Subscribe(function(added, removed) ... end).
  static void Describe(TypeInfo<Collection>& type) {
    using Items = std::vector<T>;
    type.Method(
        "Subscribe", +[](Collection& self, Delegate<void(Items, Items)> call) {
          return ScriptWatch::Begin([&](auto watch) {
            return self.Subscribe([watch, call](const CollectionChange<T>& change) {
              call({change.added.begin(), change.added.end()}, {change.removed.begin(), change.removed.end()});
            });
          });
        });
  }

 protected:
  virtual void OnChange(const CollectionChange<T>& change) {}  // Runs before the subscribers are notified.

 private:
  static void CheckPlace(int at, int last) {
    if (at < 0 || at > last) throw std::out_of_range("a collection has no such place");
  }
  void Tell(const CollectionChange<T>& change) {
    OnChange(change);
    Publish(&change);
  }

  std::vector<T> items_;
};

template <class T>
using Hook = Delegate<void(std::type_identity_t<T>)>;  // so that lambdas fit as well

// Calls `added` for each current and future item and `removed` for each that leaves, until the owner ends it.
template <class T>
void BindCollection(Collection<T>& items, BindingOwner& owner, Hook<T> added, Hook<T> removed) {
  owner.AddBinding(items.Subscribe([added, removed](const CollectionChange<T>& change) {
    for (const T& item : change.added) CallGuarded(added, item);
    for (const T& item : change.removed) CallGuarded(removed, item);
  }));
  for (const T& item : std::vector<T>(items.begin(), items.end())) CallGuarded(added, item);
}

}  // namespace engine
