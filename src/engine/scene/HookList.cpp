/*
 * Additions collect in a side list and removals only null a pointer, so an index into the main
 * list stays good until BeginPass drops the gaps and merges the newcomers in.
 */
#include "engine/scene/HookList.h"

#include <algorithm>
#include <utility>

namespace engine {

void HookList::Add(Component& component, int order, int64_t turn) { added_.push_back({order, turn, &component}); }

void HookList::Remove(int order, int64_t turn) {
  auto entry = std::ranges::lower_bound(entries_, std::pair(order, turn), {}, &Entry::Place);
  if (entry == entries_.end() || entry->turn != turn) {
    // Not merged yet: turn alone finds it, because Add appends with rising turns.
    entry = std::ranges::lower_bound(added_, turn, {}, &Entry::turn);
    if (entry == added_.end() || entry->turn != turn) return;
  }
  entry->component = nullptr;
  hasGaps_ = true;
}

void HookList::BeginPass() {
  if (std::exchange(hasGaps_, false)) {
    for (auto* list : {&entries_, &added_}) std::erase_if(*list, [](const Entry& each) { return !each.component; });
  }
  if (added_.empty()) return;

  std::ranges::sort(added_, {}, &Entry::Place);
  auto middle = entries_.insert(entries_.end(), added_.begin(), added_.end());
  added_.clear();
  // Saves the merge when the newcomers belong at the end, as with (0, 5) before (0, 9).
  if (middle == entries_.begin() || (middle - 1)->Place() < middle->Place()) return;
  std::ranges::inplace_merge(entries_, middle, {}, &Entry::Place);
}

}  // namespace engine
