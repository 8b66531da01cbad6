// A map that iterates in insertion order.
#pragma once

#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

namespace engine {

// Assigning to an existing key keeps its position; a key that is erased and set again comes last. Values keep their
// address, and other entries may be erased during iteration.
template <class K, class V>
class OrderedMap {
  static constexpr bool kText = std::is_same_v<K, std::string>;
  using Asked = std::conditional_t<kText, std::string_view, K>;  // String keys are looked up without allocating.

 public:
  OrderedMap() = default;
  OrderedMap(std::initializer_list<std::pair<K, V>> entries) {
    for (const auto& [key, value] : entries) Set(key, value);
  }
  OrderedMap(const OrderedMap& other) : entries_(other.entries_) { BuildIndex(); }
  OrderedMap(OrderedMap&& other) noexcept : entries_(std::move(other.entries_)), index_(std::move(other.index_)) {
    other.Clear();
  }
  OrderedMap& operator=(OrderedMap other) noexcept {
    entries_.swap(other.entries_);
    index_.swap(other.index_);
    return *this;
  }

  V* Find(const Asked& key) {
    auto place = index_.find(key);
    return place == index_.end() ? nullptr : &place->second->second;
  }
  const V* Find(const Asked& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const Asked& key) const { return index_.find(key) != index_.end(); }
  V& operator[](const K& key) {
    if (V* present = Find(key)) return *present;
    return Append(key, V());
  }
  V& Set(const K& key, V value) {
    V* present = Find(key);
    if (!present) return Append(key, std::move(value));
    return *present = std::move(value);
  }
  bool Erase(const Asked& key) {
    auto place = index_.find(key);
    if (place == index_.end()) return false;
    auto entry = place->second;
    index_.erase(place);
    entries_.erase(entry);
    return true;
  }
  void Clear() {
    index_.clear();
    entries_.clear();
  }

  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

 private:
  using Entries = std::list<std::pair<const K, V>>;
  struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  using Index =
      std::conditional_t<kText,
                         std::unordered_map<std::string_view, typename Entries::iterator, TextHash, std::equal_to<>>,
                         std::unordered_map<K, typename Entries::iterator>>;

  V& Append(const K& key, V value) {
    entries_.emplace_back(key, std::move(value));
    auto entry = std::prev(entries_.end());
    index_.emplace(entry->first, entry);
    return entry->second;
  }
  void BuildIndex() {
    for (auto entry = entries_.begin(); entry != entries_.end(); ++entry) index_.emplace(entry->first, entry);
  }

  Entries entries_;
  Index index_;  // String keys are views into the entries.
};

}  // namespace engine
