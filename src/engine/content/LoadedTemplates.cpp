#include "engine/content/LoadedTemplates.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace engine {
namespace {

// How many objects of the tree belong to the template itself, and not to another that was put into it.
long OwnObjects(const Ref<SceneObject>& object, const void* record) {
  if (!object) return 0;
  long count = object->Origin().get() == record;
  for (int i = 0; i < object->ChildCount(); ++i) count += OwnObjects(object->Child(i), record);
  return count;
}

using Records = std::unordered_set<LoadedTemplate*>;

// Those that somebody else holds: not their own objects, not the list of all, and no other template.
Records HeldFromOutside(const std::vector<std::shared_ptr<LoadedTemplate>>& all) {
  std::unordered_map<LoadedTemplate*, long> holders;
  for (const auto& record : all) {
    holders[record.get()] += record.use_count() - 1 - OwnObjects(record->root, record.get());
    for (const auto& named : record->names) --holders[named.get()];
  }
  Records held;
  for (const auto& [record, count] : holders) {
    if (count > 0) held.insert(record);
  }
  return held;
}

void AddNamed(const LoadedTemplate& record, Records& used) {
  for (const auto& named : record.names) {
    if (used.insert(named.get()).second) AddNamed(*named, used);
  }
}

}  // namespace

// They may name each other in a ring.
LoadedTemplates::~LoadedTemplates() {
  for (const auto& record : all_) record->names.clear();
}

std::shared_ptr<LoadedTemplate> LoadedTemplates::Add() { return all_.emplace_back(std::make_shared<LoadedTemplate>()); }

void LoadedTemplates::DestroyUnused() {
  Records used = HeldFromOutside(all_);
  for (LoadedTemplate* record : std::vector(used.begin(), used.end())) AddNamed(*record, used);
  auto unused = std::ranges::stable_partition(all_, [&](const auto& record) { return used.contains(record.get()); });
  std::vector<std::shared_ptr<LoadedTemplate>> going(unused.begin(), unused.end());
  all_.erase(unused.begin(), unused.end());
  for (const auto& record : going) {
    record->names.clear();
    DestroyNow(record->root);
  }
}

}  // namespace engine
