// Reads what the server sends. The messages come from their own headers, such as "proto/level.pb.h". Those are slow to
// compile: include them in source files, and declare in headers what they need: namespace levelmod { class Chaps; }
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

namespace google::protobuf {
class MessageLite;
}

namespace proto {

// The bytes are no whole message; the text names the message that was asked for.
struct ParseError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Replaces what the message holds.
void ParseInto(google::protobuf::MessageLite& message, std::string_view body);

// The whole message, or ParseError. No bytes at all are a message with everything at its default. Fields that the
// schema does not know stay in the message: whoever writes one calls DiscardUnknownFields() first.
template <class M>
M Parse(std::string_view body) {
  M message;
  ParseInto(message, body);
  return message;
}

// The error text when the body is an error reply, which is known by the check text that the installation shares with
// the server. Without a check text no reply is one.
std::optional<std::string> ErrorOf(std::string_view body, std::string_view check_text);

// Entry i of a list, or 0, an empty text or an empty message where the list has none.
template <class List>
decltype(auto) At(const List& list, int i) {
  using T = typename List::value_type;
  const bool present = i >= 0 && i < list.size();
  if constexpr (std::is_arithmetic_v<T>) {
    return present ? list.Get(i) : T();
  } else {
    static const T none;
    return present ? list.Get(i) : none;
  }
}

// A map that the schema declares as a list of entries because its order counts. A key that was sent twice keeps its
// first place and has the last value.
template <class List>
auto Entries(const List& list) {
  using Entry = typename List::value_type;
  using Key = std::decay_t<decltype(std::declval<Entry>().key())>;
  using Value = std::decay_t<decltype(std::declval<Entry>().value())>;
  engine::OrderedMap<Key, Value> map;
  for (const Entry& entry : list) map.Set(entry.key(), entry.value());
  return map;
}

// A text that players typed: what is no character in it becomes U+FFFD.
inline std::string Text(const std::string& field) { return engine::Text::Repair(field); }

}  // namespace proto
