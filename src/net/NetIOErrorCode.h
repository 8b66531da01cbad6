// What servers answer when they refuse something.
#pragma once

#include <string>

namespace Tolvane::Mirel::Data::NetIO {

struct NetIOErrorCode {
#define RESULT_CODE(name, code) static constexpr const char* name = code;
#include "net/NetIOErrorCodes.inc"
#undef RESULT_CODE
};

struct NetIOErrorTip {
  static constexpr const char* UNKNOW_ERROR = "未知异常";
};

struct NetIOConstant {
  static std::string ACOUNT_KEY();  // what requests to the account server are signed with
};

}  // namespace Tolvane::Mirel::Data::NetIO
