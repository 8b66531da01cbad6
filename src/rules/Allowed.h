// Whether a check's answer allows the action; otherwise the answer is the key of the refusal's text.
#pragma once

#include <string_view>

#include "core/GlobalErrorCode.h"

namespace Tolvane {

inline bool IsAllowed(std::string_view answer) { return answer == GlobalErrorCode::kAllowed; }

}  // namespace Tolvane
