#include "rules/AcountInfoHelper.h"

#include <chrono>

#include "engine/base/Text.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

bool IsDigit(char character) { return '0' <= character && character <= '9'; }

int NumberIn(std::string_view digits) {
  int number = 0;
  for (char digit : digits) number = number * 10 + (digit - '0');
  return number;
}

bool IsRegion(int code) {
  constexpr int kRegions[] = {11, 12, 13, 14, 15, 21, 22, 23, 31, 32, 33, 34, 35, 36, 37, 41, 42, 43,
                              44, 45, 46, 50, 51, 52, 53, 54, 61, 62, 63, 64, 65, 71, 81, 82, 91};
  return std::ranges::binary_search(kRegions, code);
}

bool IsDate(int yyyymmdd) {
  const std::chrono::year_month_day date{std::chrono::year(yyyymmdd / 10'000), std::chrono::month(yyyymmdd / 100 % 100),
                                         std::chrono::day(yyyymmdd % 100)};
  return yyyymmdd >= 10'000 && date.ok();
}

char CheckCharacter(std::string_view first17) {
  constexpr int kWeights[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
  int sum = 0;
  for (size_t i = 0; i < first17.size(); ++i) sum += (first17[i] - '0') * kWeights[i];
  return "10X98765432"[sum % 11];
}

}  // namespace

bool AcountInfoHelper::CheckRealName(std::string_view realname) {
  const std::u32string points = engine::Text::Points(realname);
  return !points.empty() && std::ranges::all_of(points, [](char32_t point) {
    const char32_t lower = point | 0x20;
    return (U'a' <= lower && lower <= U'z') || (U'\u4e00' <= point && point <= U'\u9fa5');
  });
}

// The national standard GB 11643-1999: region, birthday, serial number and a check character.
bool AcountInfoHelper::CheckIDCard18(std::string_view idNumber) {
  if (idNumber.size() != 18 || !std::ranges::all_of(idNumber.substr(0, 17), IsDigit)) return false;
  const char last = idNumber[17] == 'x' ? 'X' : idNumber[17];
  return IsRegion(NumberIn(idNumber.substr(0, 2))) && IsDate(NumberIn(idNumber.substr(6, 8))) &&
         last == CheckCharacter(idNumber.substr(0, 17));
}

}  // namespace Tolvane::Mirel::Data::Entity
