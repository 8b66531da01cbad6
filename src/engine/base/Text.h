// Texts cut, formed and read alike everywhere. Texts are UTF-8; numbers in them never follow the locale.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::Text {

// Characters as UTF-16 counts them, for rules that limit or cut by such characters. A pair is never cut: it belongs to
// the slice that its second half is in.
int Length16(std::string_view text);
std::string Slice16(std::string_view text, int from, int count);

// Code points. Broken bytes become U+FFFD in all three.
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

// The whole text must be the number; blanks around it are allowed. What does not fit is none.
std::optional<int32_t> ToInt(std::string_view text);
std::optional<int64_t> ToInt64(std::string_view text);
std::optional<float> ToFloat(std::string_view text);
std::optional<double> ToDouble(std::string_view text);

std::vector<std::string> Split(std::string_view text, std::string_view anyOfTheseCharacters);  // keeps empty parts
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
// Every occurrence, from the left; what was put in is not searched again. An empty text occurs nowhere.
std::string Replace(std::string_view text, std::string_view what, std::string_view by);
std::string Trim(std::string_view text);   // blanks and line breaks of every script
std::string Lower(std::string_view text);  // ASCII letters only

}  // namespace engine::Text
