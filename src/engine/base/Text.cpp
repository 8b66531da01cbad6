/*
 * Converts between UTF-8 text, UTF-16 counts, code points and numbers, and splits, joins and trims
 * strings. Length16, Slice16 and Points read characters through Walk, which repairs invalid input
 * first. Numbers become text in steps: Digits yields rounded decimal digits and the place of the
 * point, Fixed then shortens them with Round, and Sides lays out what stands around the point.
 * Parsing goes through Trimmed and ToNumber.
 */
#include "engine/base/Text.h"

#include <fmt/core.h>
#include <utf8.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine::Text {
namespace {

// Calls use(point, itsBytes) for each code point.
template <class F>
void Walk(std::string_view text, F use) {
  // Lives as long as the loop, because `text` and the pieces given to `use` point into it after a
  // repair.
  std::string repaired;
  // unchecked::next does not look for the end of the text, so a cut-off sequence must be replaced
  // before the loop.
  if (!utf8::is_valid(text.begin(), text.end())) text = repaired = Repair(text);
  for (const char *at = text.data(), *end = at + text.size(); at != end;) {
    const char* start = at;
    char32_t point = utf8::unchecked::next(at);
    use(point, std::string_view(start, at - start));
  }
}

// Points above 0xFFFF need a surrogate pair in UTF-16, so U+1F600 counts as 2.
int Units16(char32_t point) { return point > 0xFFFF ? 2 : 1; }

}  // namespace

int Length16(std::string_view text) {
  int length = 0;
  Walk(text, [&](char32_t point, std::string_view) { length += Units16(point); });
  return length;
}

std::string Slice16(std::string_view text, int from, int count) {
  std::string slice;
  // A negative `from` becomes 0 without shortening `count`. The sum is made in 64 bits, so a huge
  // `count` cannot overflow.
  int64_t first = std::max(from, 0), end = first + count, at = 0;
  Walk(text, [&](char32_t point, std::string_view bytes) {
    at += Units16(point);
    // `at` is already behind the character, which puts a pair where its second half lies. With
    // "a", U+1F600, "b", the slice (1, 1) is empty, as the pair ends at 3, while (2, 1) holds the
    // pair.
    if (at > first && at <= end) slice += bytes;
  });
  return slice;
}

std::u32string Points(std::string_view text) {
  std::u32string points;
  points.reserve(text.size());
  Walk(text, [&](char32_t point, std::string_view) { points += point; });
  return points;
}

std::string FromPoints(std::u32string_view points) {
  std::string text;
  text.reserve(points.size());
  for (char32_t point : points) {
    // Surrogates and values above 0x10FFFF have no valid UTF-8 form, and the unchecked append
    // would encode them regardless.
    bool broken = point > 0x10FFFF || (point >= 0xD800 && point <= 0xDFFF);
    utf8::unchecked::append(broken ? 0xFFFD : point, std::back_inserter(text));
  }
  return text;
}

std::string Repair(std::string_view text) {
  std::string repaired;
  repaired.reserve(text.size());
  utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(repaired));
  return repaired;
}

namespace {

// A finite number as 0.DIGITS x 10^point, with at least one digit and no zeros at the end.
struct Decimal {
  bool negative = false;
  std::string digits;
  int point = 0;
};

template <class T>
Decimal Digits(T value, int significant) {
  // Fits the longest text asked for here: 15 digits, a point and an exponent such as "e+308" take
  // 21 characters.
  char text[40];
  const char* end =
      std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, significant - 1).ptr;
  const char* exponent = std::find(text, const_cast<char*>(end), 'e') + 1;

  // Negative zero loses its sign, so it prints as "0".
  Decimal number{.negative = std::signbit(value) && value != 0};
  std::copy_if(static_cast<const char*>(text), exponent - 1, std::back_inserter(number.digits),
               [](char c) { return c != '.'; });
  // If all digits are 0, the search gives npos, and npos + 1 wraps to 0; the maximum then keeps a
  // single "0".
  number.digits.resize(std::max<size_t>(number.digits.find_last_not_of('0') + 1, 1));
  // from_chars accepts a minus but no plus, so the plus is skipped.
  std::from_chars(exponent + (*exponent == '+'), end, number.point);
  // Scientific form has one digit before the point, Decimal has none: 1234.5 is printed with e+03
  // and becomes digits "12345" with point 4.
  ++number.point;
  return number;
}

// What stands before and behind the point, without zeros at the end of the latter.
std::pair<std::string, std::string> Sides(const Decimal& number) {
  // Zeros fill the gap between digits and point on either side: "15" with point 4 gives "1500" and
  // no fraction, "5" with point -1 gives "0" and "05".
  size_t point = std::max(number.point, 0);
  std::string whole = number.digits.substr(0, point), fraction(std::max(-number.point, 0), '0');
  if (point < number.digits.size()) fraction += number.digits.substr(point);
  whole.resize(point, '0');
  return {whole.empty() ? "0" : whole, fraction};
}

// Keeps so many digits; a half goes up.
void Round(Decimal& number, int kept) {
  if (kept >= static_cast<int>(number.digits.size())) return;
  // `kept` is 0 or less when the value lies below the last decimal shown. At 0 the first digit
  // still decides: 0.6 without decimals becomes 1. Below 0 nothing can round up.
  bool up = kept >= 0 && number.digits[kept] >= '5';
  number.digits.resize(std::max(kept, 0));
  if (up) {
    while (!number.digits.empty() && number.digits.back() == '9') number.digits.pop_back();
    // Every kept digit was a 9, so the carry needs a new place in front: 9.96 with one decimal
    // keeps "99", which turns into "1" with point 2, shown as "10.0".
    if (number.digits.empty()) {
      number.digits.assign(1, '0');
      ++number.point;
    }
    ++number.digits.back();
  }
  // Resets the sign too, so that -0.04 without decimals gives "0" and not "-0".
  if (number.digits.empty()) number = {};
}

std::string NotFinite(double value) { return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity"; }

template <class T>
std::string General(T value, int significant) {
  if (!std::isfinite(value)) return NotFinite(value);
  Decimal number = Digits(value, significant);
  int exponent = number.point - 1;
  // The exponent form starts where the digits no longer reach the point, or below 0.00001:
  // 15000000 as a float has exponent 7 and gives "1.5E+07", while 0.000001 gives "1E-06".
  bool large = exponent >= significant || exponent < -5;
  // Leaves one digit before the point; `exponent` was taken from the old place beforehand.
  if (large) number.point = 1;

  auto [whole, fraction] = Sides(number);
  std::string text = (number.negative ? "-" : "") + whole;
  if (!fraction.empty()) text += "." + fraction;
  if (large) text += fmt::format("E{}{:02}", exponent < 0 ? '-' : '+', std::abs(exponent));
  return text;
}

}  // namespace

std::string Of(float value) { return General(value, 7); }
std::string Of(double value) { return General(value, 15); }

std::string Fixed(double value, int decimals) {
  if (!std::isfinite(value)) return NotFinite(value);
  decimals = std::clamp(decimals, 0, 99);
  // Cutting to 15 digits first makes halves come out as written: 1.005 may be stored slightly
  // lower, but gives "1005" and so "1.01" with two decimals.
  Decimal number = Digits(value, 15);
  // The digits to keep are those before the point plus the decimals.
  Round(number, number.point + decimals);

  auto [whole, fraction] = Sides(number);
  fraction.resize(decimals, '0');
  return (number.negative ? "-" : "") + whole + (decimals > 0 ? "." : "") + fraction;
}

namespace {

constexpr std::string_view kBlanks[] = {" ",      "\t",     "\n",     "\v",     "\f",     "\r",     "\u0085",
                                        "\u00A0", "\u1680", "\u2000", "\u2001", "\u2002", "\u2003", "\u2004",
                                        "\u2005", "\u2006", "\u2007", "\u2008", "\u2009", "\u200A", "\u2028",
                                        "\u2029", "\u202F", "\u205F", "\u3000"};

std::string_view Trimmed(std::string_view text) {
  // Repeats until a full pass removes nothing, since blanks may come in any order: in "\t x" the
  // space is tried before the tab and goes only in the second pass.
  for (bool cut = true; cut;) {
    cut = false;
    for (std::string_view blank : kBlanks) {
      if (text.starts_with(blank)) {
        text.remove_prefix(blank.size());
        cut = true;
      }
      if (text.ends_with(blank)) {
        text.remove_suffix(blank.size());
        cut = true;
      }
    }
  }
  return text;
}

template <class T>
std::optional<T> ToNumber(std::string_view text) {
  text = Trimmed(text);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    // Without this, "+-5" would be read as -5, because from_chars takes the minus itself.
    if (text.starts_with('-')) return std::nullopt;
  }
  T number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end != text.data() + text.size()) return std::nullopt;
  if constexpr (std::is_floating_point_v<T>) {
    long double wide = 0;
    // from_chars reports the same error for numbers too large and too small. Reading again with a
    // wider type tells them apart: as a float, "1e-50" gives 0 and "1e50" gives nullopt.
    bool tiny = error != std::errc() && std::from_chars(text.data(), end, wide).ec == std::errc() && std::abs(wide) < 1;
    if (tiny) return 0;
    // from_chars also reads "inf" and "nan", which are not accepted here.
    if (!std::isfinite(number)) return std::nullopt;
  }
  // Empty text gets this far, as nothing was left unread, and fails through `error`.
  return error == std::errc() ? std::optional(number) : std::nullopt;
}

}  // namespace

std::optional<int32_t> ToInt(std::string_view text) { return ToNumber<int32_t>(text); }
std::optional<int64_t> ToInt64(std::string_view text) { return ToNumber<int64_t>(text); }
std::optional<float> ToFloat(std::string_view text) { return ToNumber<float>(text); }
std::optional<double> ToDouble(std::string_view text) { return ToNumber<double>(text); }

std::vector<std::string> Split(std::string_view text, std::string_view anyOfTheseCharacters) {
  std::vector<std::string_view> separators;
  Walk(anyOfTheseCharacters, [&](char32_t, std::string_view bytes) { separators.push_back(bytes); });

  std::vector<std::string> parts;
  size_t start = 0, at = 0;
  // The search goes by bytes, so a hit may lie inside a longer character; the lookup below
  // confirms a whole separator.
  while ((at = text.find_first_of(anyOfTheseCharacters, at)) != std::string_view::npos) {
    auto found =
        std::find_if(separators.begin(), separators.end(),
                     [rest = text.substr(at)](std::string_view separator) { return rest.starts_with(separator); });
    if (found == separators.end()) {  // a byte that another character shares
      ++at;
      continue;
    }
    parts.emplace_back(text.substr(start, at - start));
    start = at += found->size();
  }
  // Added even when empty, so the result has at least one part: "" gives one, "a," gives two.
  parts.emplace_back(text.substr(start));
  return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string text;
  for (const std::string& part : parts) {
    // Compares addresses, not contents, so a later part equal to the first still gets its
    // separator.
    if (&part != &parts.front()) text += separator;
    text += part;
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view by) {
  std::string result;
  for (size_t at; !what.empty() && (at = text.find(what)) != text.npos; text.remove_prefix(at + what.size()))
    result.append(text.substr(0, at)).append(by);
  result.append(text);
  return result;
}

std::string Trim(std::string_view text) { return std::string(Trimmed(text)); }

std::string Lower(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) {
    // Bytes of longer UTF-8 characters lie outside this range and stay unchanged.
    if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
  }
  return lower;
}

}  // namespace engine::Text
