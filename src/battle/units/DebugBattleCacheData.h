// The developers' switches that battle code obeys. The tools set them; in a player's run all are off.
#pragma once

#include <string>

#include "engine/core/Services.h"

namespace Tolvane {

// They hold until the program ends. Whether levels come from local files is in PlayModeDebugHooks.
struct DebugBattleCacheData {
  static DebugBattleCacheData& Instance() { return engine::Services::Get<DebugBattleCacheData>(); }

  bool isDisableMixedAIProxy = false;   // commands no longer switch the hero's AI proxy on and off
  bool isFastER = false;                // servant power fills quickly in the debug play mode
  bool isShowRuntimeDebugView = false;  // the older health bars name their monsters
  bool isInitalFullER = false;          // the older skill panel refills the power after each cast
  bool isAllowHideUI = false;           // its Escape key hides the HUD

  std::string currentLevel;  // the id of the level that the debug mode of the expedition fights next

  // Kept for the tools; nothing obeys them
  bool isConnRemote = false, isAllowOneHitKill = false, isAllowDynamicEnemy = false;
  bool isDebugForBattle = false, isDebugBTreeFromLocalCsv = false;
  int initalFullEnergyNum = 1;
  std::string currentLevelSet;
};

}  // namespace Tolvane
