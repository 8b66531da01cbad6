// The numbers of the constant table.
#pragma once

#include <cstdint>
#include <string_view>

namespace Tolvane {

//   int limit = Constants::Number("CSC_SERVANT_NUM");
// A missing constant is logged and returns 0.
struct Constants {
  static int Number(std::string_view id);      // value3: amounts, prices, seconds, limits
  static int64_t Id(std::string_view id);      // value2: a row of another table
  static double Percent(std::string_view id);  // value4, which is written in ten-thousandths
};

}  // namespace Tolvane
