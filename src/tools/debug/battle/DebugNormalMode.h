// The play modes with which developers fight any level, without the lobby and its screens.
#pragma once

#include "battle/levels/BasicPlayMode.h"
#include "tools/debug/battle/AccountConfig.h"

namespace Tolvane::LevelDesign {
struct SimulatedPlayer;
}

namespace Tolvane::Mirel::Playmode {

// With the account that is signed in. A restart costs nothing, the end is not reported, and the way back ends in the
// developer scene, which decides what comes next.
class DebugLocalMode : public BasicPlayMode {
 public:
  void Renew(int64_t) override;  // keeps the level
  void SetInstanceID(int64_t instID) { SetInstance(instID); }
  void ParseInstanceSettingData(const std::string& jsonStr) override;
  void OnCombatRestart() override;
  void OnLoadOutEnd() override { state = PlayModeState::Empty; }

 protected:
  void Init() override { InitDebug(ModeType::debugLocal); }
  void InitDebug(ModeType kind);
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
};

// The mode of the scene "DebugForBattle": signs a test account in, and gives it a simulated team before the battle.
class DebugNormalMode : public DebugLocalMode {
 public:
  void BindAccInfo(std::optional<LevelDesign::AccountDataRow> acc) { accDR = std::move(acc); }
  void StartDebugGameFromLogin(Function finishHandler);  // does nothing without an account
  void UpdateAndThenLoadin(const LevelDesign::SimulatedPlayer& cfgSimulator);

  std::optional<LevelDesign::AccountDataRow> accDR;

 protected:
  void Init() override { InitDebug(ModeType::debugNormal); }
};

}  // namespace Tolvane::Mirel::Playmode
