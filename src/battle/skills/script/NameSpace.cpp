/*
 * Stores script variables as pairs of name and value and converts a value to the type that its
 * reader asks for. Names go through one table shared by all scripts: building a VariableName looks
 * its text up, and NameSpace afterwards scans its entries by number alone. A conversion without a
 * result throws ScriptError with the value's own text in the message.
 */
#include "battle/skills/script/NameSpace.h"

#include <deque>

#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

// Every variable name of every script; number 0 is the empty name.
struct VariableNames {
  // A deque leaves its strings in place when it grows at the end. A vector would move them, and
  // the keys of `numbers` would dangle.
  std::deque<std::string> texts{""};
  std::unordered_map<std::string_view, uint32_t> numbers{{"", 0}};  // the keys point into `texts`
};

[[noreturn]] void ThrowNotA(std::string_view wanted, const ScriptValue& value) {
  throw ScriptError(fmt::format("\"{}\" is not {}", value.ToString(), wanted));
}

}  // namespace

float ScriptValue::ToFloat() const {
  if (const auto* number = As<float>()) return *number;
  if (const auto* integer = As<int32_t>()) return static_cast<float>(*integer);
  if (const auto* integer = As<int64_t>()) return static_cast<float>(*integer);
  if (As<std::monostate>()) return 0;
  const auto* text = As<std::string>();
  // A unit list arrives here with a null `text`, so it ends in the same error as a text that does
  // not parse.
  std::optional<float> parsed = text ? engine::Text::ToFloat(*text) : std::nullopt;
  if (!parsed) ThrowNotA("a number", *this);
  return *parsed;
}

int64_t ScriptValue::ToLong() const {
  constexpr float kBeyondInt64 = 0x1p63f;
  if (const auto* integer = As<int32_t>()) return *integer;
  if (const auto* integer = As<int64_t>()) return *integer;
  // The largest float below 2^63 is 2^63 - 2^39, so whatever passes the bound fits. NaN fails the
  // comparison and goes on to the throw.
  if (const auto* number = As<float>(); number && std::abs(*number) < kBeyondInt64) return engine::RoundEven64(*number);
  if (As<std::monostate>()) return 0;
  const auto* text = As<std::string>();
  std::optional<int64_t> parsed = text ? engine::Text::ToInt64(*text) : std::nullopt;
  if (!parsed) ThrowNotA("an integer", *this);
  return *parsed;
}

int32_t ScriptValue::ToInt() const {
  int64_t integer = ToLong();
  // Checked before the cast, so 2147483648 throws instead of turning into -2147483648.
  if (!std::in_range<int32_t>(integer)) ThrowNotA("a 32-bit integer", *this);
  return static_cast<int32_t>(integer);
}

std::string ScriptValue::ToString() const {
  if (const auto* number = As<float>()) return engine::Text::Of(*number);
  if (const auto* text = As<std::string>()) return *text;
  if (const auto* units = As<EntityList>()) return fmt::format("{} units", units->size());
  // Only the two integer types get as far as ToLong, which cannot throw for them. This matters
  // because ThrowNotA itself calls ToString.
  return As<std::monostate>() ? "" : std::to_string(ToLong());
}

VariableName::VariableName(std::string_view name) {
  auto& names = engine::Services::Get<VariableNames>();
  auto found = names.numbers.find(name);
  if (found == names.numbers.end()) {
    auto number = static_cast<uint32_t>(names.texts.size());
    // The number was taken before the append and is therefore the index of the new text. The key
    // must view the stored copy, since the characters behind `name` may be gone after the call.
    found = names.numbers.emplace(names.texts.emplace_back(name), number).first;
  }
  number_ = found->second;
}

const std::string& VariableName::Text() const { return engine::Services::Get<VariableNames>().texts.at(number_); }

void NameSpace::AddVariable(VariableName id, ScriptValue value) {
  if (std::ranges::find(variables_, id, &Variable::name) == variables_.end())
    variables_.push_back({id, std::move(value)});
}

void NameSpace::SetVariable(VariableName id, ScriptValue value) {
  auto found = std::ranges::find(variables_, id, &Variable::name);
  if (found != variables_.end()) found->value = std::move(value);
}

const ScriptValue& NameSpace::GetVaiable(VariableName id) const {
  // Static, so that the returned reference stays valid after the call.
  static const ScriptValue kAbsent;
  auto found = std::ranges::find(variables_, id, &Variable::name);
  return found == variables_.end() ? kAbsent : found->value;
}

std::string NameSpace::ToString() const {
  std::string text;
  for (const auto& [name, value] : variables_) text += fmt::format("{} : {}\n", name.Text(), value.ToString());
  return text;
}

}  // namespace Tolvane
