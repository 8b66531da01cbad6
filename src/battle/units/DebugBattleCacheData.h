// The developers' switches that battle code obeys. The tools set them; in a player's run all are off.
// Incomplete: only the switches that the hero and the HUD read.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

struct DebugBattleCacheData {
  static DebugBattleCacheData& Instance() { return engine::Services::Get<DebugBattleCacheData>(); }

  bool isDisableMixedAIProxy = false;   // commands no longer switch the hero's AI proxy on and off
  bool isFastER = false;                // servant power fills quickly in the debug play mode
  bool isShowRuntimeDebugView = false;  // the older health bars name their monsters
  bool isInitalFullER = false;          // the older skill panel refills the power after each cast
  bool isAllowHideUI = false;           // its Escape key hides the HUD
};

}  // namespace Tolvane
