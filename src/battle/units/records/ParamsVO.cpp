#include "battle/units/records/ParamsVO.h"

#include "engine/base/Text.h"

namespace Tolvane {

constexpr std::string_view kArgumentPrefix = "Argument";

Value ParamsVO::At(int number) const {
  if (!Has(number)) return {};
  if (number == 0) return paramDic->text;
  if (number <= EffectArguments::kLastLong) return Long(number);
  return Int(number);
}

std::optional<int> ParamsVO::NumberOf(std::string_view name) {
  if (!name.starts_with(kArgumentPrefix)) return std::nullopt;
  const std::optional<int> number = engine::Text::ToInt(name.substr(kArgumentPrefix.size()));
  if (!number || *number < 0 || *number > EffectArguments::kLast) return std::nullopt;
  return number;
}

std::string ParamsVO::ToString() const {
  std::string text = scriptName;
  for (int number = 0; Has(number); ++number)
    text += fmt::format("{}{}: {}, ", kArgumentPrefix, number, At(number).Text());
  return text;
}

}  // namespace Tolvane
