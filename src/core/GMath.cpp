#include "core/GMath.h"

#include "engine/base/Text.h"

namespace Tolvane {

int GMath::RoundToInt(float f) {
  double whole = std::trunc(double(f));
  return engine::Truncate(f - whole >= 0.5 ? whole + 1 : whole);
}

float GMath::toFloat(const Value& val) { return engine::Text::ToFloat(val.Text()).value_or(0); }
int GMath::toInt(const Value& val) { return engine::Truncate(engine::Text::ToDouble(val.Text()).value_or(0)); }

std::vector<int> GMath::stringToIntArray(const std::vector<std::string>& val) {
  std::vector<int> numbers;
  for (const std::string& each : val) numbers.push_back(toInt(each));
  return numbers;
}

}  // namespace Tolvane
