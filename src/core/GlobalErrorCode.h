// Names the messages that rule checks and screens show. GlobalErrorMsgManager has their texts.
#pragma once

namespace Tolvane {

struct GlobalErrorCode {
#define ERROR_CODE(name, key) static constexpr const char* name = key;
#include "core/GlobalErrorCodes.inc"
#undef ERROR_CODE
  // What a check returns when it allows the action; a refusal is one of the keys above.
  static constexpr const char* kAllowed = "0";
  static constexpr int NET_WORK_ERROR = -100;
};

}  // namespace Tolvane

namespace Tolvane::Mirel {

struct GlobalErrorTips {
  static constexpr const char* CONTACT_US = "如果您收不到验证码，可以在官网联系客服帮忙解决";
};

}  // namespace Tolvane::Mirel
