// A short notice that something has opened.
#pragma once

#include <string>

namespace Tolvane {

struct UnlockNotificationPanelData {
  enum class EffectColor { Yellow, Blue, Purple };

  std::string context;
  EffectColor effectColor = EffectColor::Yellow;
};

}  // namespace Tolvane
