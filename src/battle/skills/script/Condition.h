// One comparison of two numbers, as scripts and behaviour trees write it.
#pragma once

#include <string>
#include <string_view>

namespace Tolvane {

struct Condition {
  static constexpr std::string_view TYPE_EQUALS = "==";
  static constexpr std::string_view TYPE_MORE_THAN = ">", TYPE_MORE_AND_EQUALS_THAN = ">=";
  static constexpr std::string_view TYPE_LESS_THAN = "<", TYPE_LESS_AND_EQUALS_THAN = "<=";
  static constexpr std::string_view TYPE_NOR = "<>";  // only asks whether value1 is not 0

  using Test = bool (*)(float value1, float value2);
  static Test TestOf(std::string_view type);  // for callers that compare often; an unknown type never holds

  bool CheckValid() const { return TestOf(type)(value1, value2); }
  std::string ToString() const;

  std::string_view type;
  float value1 = 0, value2 = 0;
};

}  // namespace Tolvane
