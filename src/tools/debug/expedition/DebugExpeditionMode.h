// The play mode of the scene "DebugForCore", which drives the expedition of a test account.
#pragma once

#include "battle/levels/expedition/ExpeditionMode.h"
#include "tools/debug/battle/AccountConfig.h"

namespace Tolvane::LevelDesign {
struct SimulatedPlayer;
}

namespace Tolvane::Mirel::Playmode {

// Its battles are those of the ordinary expedition. Each of its other operations ends by fetching what the server then
// holds, so that the handler finds the player's records up to date.
class DebugExpeditionMode : public ExpeditionMode {
 public:
  void Renew(int64_t) override;  // keeps the level

  void BindAccInfo(LevelDesign::AccountDataRow acc) { accDR = std::move(acc); }
  void StartDebugGameFromLogin(Function finishHandler);
  void UpdatePlayerAndServant(const LevelDesign::SimulatedPlayer& sim, Function finishHandler);
  void UpdateExpeditionNodeInfo(const std::string& info, Function handler);  // a cscmod.CscInstance in Base64
  void ResetCore(Function finishHandler);
  void GoChest(Function handler);  // opens the chest where the player stands

  void SetServantAndWeapon(int i, int64_t sid, int64_t weapon);  // a servant of 0 changes nothing
  void GoBattle();                                               // in the level DebugBattleCacheData::currentLevel
  void ParseInstanceSettingData(const std::string& jsonStr) override;
  void OnLoadOutEnd() override { state = PlayModeState::Empty; }

  LevelDesign::AccountDataRow accDR;

 protected:
  void Init() override;
  void SelectWeaponByCache(int slotIdx, int64_t svCardID, int64_t rid) override;

 private:
  static void AddRefreshMsg(std::vector<Request>& steps);
  static void SendAndRefresh(const Request& request, Function handler);
};

}  // namespace Tolvane::Mirel::Playmode
