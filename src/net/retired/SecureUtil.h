// Parameters of an older kind of request. Nothing sends these any more.
#pragma once

#include <map>
#include <string>

#include "core/GlobalVariable.h"

namespace Tolvane {

struct SecureUtil {
  static std::string GetHashID(const std::string&, const std::string&) { return "00000000"; }
  static std::map<std::string, std::string> GetBasicParam(const std::string&) {
    return {{"token", Mirel::GlobalVariable::Instance().token}};
  }
};

}  // namespace Tolvane
