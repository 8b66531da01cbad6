// The enabled components that have one frame hook, in the order in which it runs.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

class Component;

// Sorted by type order, then by enabling. Entries do not move during a pass: a removed component leaves a gap, and an
// added one waits for the next pass.
class HookList {
 public:
  void Add(Component& component, int order, int64_t turn);  // turn: counts up with each enabling
  void Remove(int order, int64_t turn);

  void BeginPass();
  size_t Length() const { return entries_.size(); }
  Component* operator[](size_t index) const { return entries_[index].component; }  // null: a gap

 private:
  struct Entry {
    int order;
    int64_t turn;
    Component* component;
    auto Place() const { return std::pair(order, turn); }
  };

  std::vector<Entry> entries_;
  std::vector<Entry> added_;  // by turn
  bool hasGaps_ = false;
};

}  // namespace engine
