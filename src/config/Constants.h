// The numbers of the constant table.
#pragma once

#include <cstdint>
#include <string_view>

namespace Tolvane {

//   int limit = Constants::Number("CSC_SERVANT_NUM");
// One that is missing reads 0, and the log names it.
struct Constants {
  static int Number(std::string_view id);  // value3: amounts, prices, seconds, limits
  static int64_t Id(std::string_view id);  // value2: a row of another table
};

}  // namespace Tolvane
