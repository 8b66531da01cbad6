// Checks what players type about themselves.
#pragma once

#include <string_view>

namespace Tolvane::Mirel::Data::Entity {

struct AcountInfoHelper {
  static bool CheckRealName(std::string_view realname);  // only Chinese characters and letters
  static bool CheckIDCard18(std::string_view idNumber);  // an identity number of 18 characters
};

}  // namespace Tolvane::Mirel::Data::Entity
