#include "tools/debug/battle/DebugNormalMode.h"

#include "net/requests/DebugRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "tools/debug/battle/DebugModeTools.h"

namespace Tolvane::Mirel::Playmode {

using namespace Data::NetIO;

void DebugLocalMode::Renew(int64_t) {
  state = PlayModeState::Empty;
  selectedSvCardIDArr = {};
  selectedSvWeaponIDArr = {};
  Init();
}

// Its battles start from states that the base does not expect.
void DebugLocalMode::InitDebug(ModeType kind) {
  isCheckPreState = false;
  InitAs(kind);
}

void DebugLocalMode::ParseInstanceSettingData(const std::string& jsonStr) {
  BasicPlayMode::ParseInstanceSettingData(DebugModeTools::LevelText(instTableData, jsonStr));
}

void DebugLocalMode::OnCombatRestart() {
  ExpectState({PlayModeState::CoreCombat, PlayModeState::PostCombatLose});
  RestartProcess();
}

void DebugLocalMode::HandleFetchBattleResult(bool, int) { SettleLocally(); }

void DebugNormalMode::StartDebugGameFromLogin(Function finishHandler) {
  if (!accDR) return;
  const auto roleSteps = []() -> DebugModeTools::Steps {
    return {std::make_shared<RoleLoginLogic>(), std::make_shared<RoleGetRoleInfoLogic>(),
            std::make_shared<GetServantListLogic>()};
  };
  DebugModeTools::Login(*accDR, roleSteps, std::move(finishHandler));
}

void DebugNormalMode::UpdateAndThenLoadin(const LevelDesign::SimulatedPlayer& cfgSimulator) {
  DebugModeTools::Send({std::make_shared<ServantUpdate4Debug>(cfgSimulator), std::make_shared<GetServantListLogic>()},
                       {this, &DebugNormalMode::OnLoadInBegin});
}

}  // namespace Tolvane::Mirel::Playmode
