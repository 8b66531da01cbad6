// String helpers. Strings are UTF-8, and numbers in them never depend on the locale.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::Text {

// Lengths and slices in UTF-16 code units, for rules that count that way. A surrogate pair is never split: it belongs
// to the slice that contains its second half.
int Length16(std::string_view text);
std::string Slice16(std::string_view text, int from, int count);

// Code points. All three functions turn invalid bytes into U+FFFD.
std::u32string Points(std::string_view text);
std::string FromPoints(std::u32string_view points);
std::string Repair(std::string_view text);

// Numbers as text: floats with at most 7 significant digits, doubles with 15, as "0.75", "500" or "1.5E+07".
std::string Of(float value);
std::string Of(double value);
template <std::integral T>
std::string Of(T value) {
  if constexpr (std::same_as<T, bool>)
    return value ? "True" : "False";
  else
    return std::to_string(value);
}
std::string Fixed(double value, int decimals);  // "0.50"; halves go away from zero, judged on 15 digits

// The whole string must be the number, apart from surrounding spaces. Returns nullopt otherwise, or on overflow.
std::optional<int32_t> ToInt(std::string_view text);
std::optional<int64_t> ToInt64(std::string_view text);
std::optional<float> ToFloat(std::string_view text);
std::optional<double> ToDouble(std::string_view text);

std::vector<std::string> Split(std::string_view text, std::string_view anyOfTheseCharacters);  // keeps empty parts
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
// Replaces every occurrence from left to right, without searching the replacement. An empty `what` matches nothing.
std::string Replace(std::string_view text, std::string_view what, std::string_view by);
std::string Trim(std::string_view text);   // Removes Unicode white space from both ends.
std::string Lower(std::string_view text);  // ASCII letters only

}  // namespace engine::Text
