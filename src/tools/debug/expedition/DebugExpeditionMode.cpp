#include "tools/debug/expedition/DebugExpeditionMode.h"

#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/units/DebugBattleCacheData.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "net/requests/DebugRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "tools/debug/battle/DebugModeTools.h"
#include "tools/debug/expedition/DebugCore.h"

namespace Tolvane::Mirel::Playmode {

using namespace Data::NetIO;

void DebugExpeditionMode::Init() {
  modeType = ModeType::debugExpedition;
  isCheckPreState = false;
}

void DebugExpeditionMode::Renew(int64_t) {
  state = PlayModeState::Empty;
  selectedSvCardIDArr = {};
  selectedSvWeaponIDArr = {};
  Init();
  CacheLoad();
}

// Requests

void DebugExpeditionMode::AddRefreshMsg(std::vector<Request>& steps) {
  const auto expedition = std::make_shared<GetCSCInfo>(false);
  expedition->useForDebug += [](const cscmod::CscInstance& state) {
    if (const Ref<DebugCore> window = DebugCore::GetInstance()) window->SetCscInstance(state);
  };
  steps.insert(steps.end(),
               {std::make_shared<RoleGetRoleInfoLogic>(), expedition, std::make_shared<GetServantListLogic>()});
}

void DebugExpeditionMode::SendAndRefresh(const Request& request, Function handler) {
  std::vector<Request> steps{request};
  AddRefreshMsg(steps);
  DebugModeTools::Send(steps, std::move(handler));
}

void DebugExpeditionMode::StartDebugGameFromLogin(Function finishHandler) {
  const auto roleSteps = [] {
    std::vector<Request> steps{std::make_shared<RoleLoginLogic>(), std::make_shared<GetUserGuildInfo>()};
    AddRefreshMsg(steps);
    return steps;
  };
  DebugModeTools::Login(accDR, roleSteps, std::move(finishHandler));
}

void DebugExpeditionMode::UpdatePlayerAndServant(const LevelDesign::SimulatedPlayer& sim, Function finishHandler) {
  SendAndRefresh(std::make_shared<ServantUpdate4Debug>(sim), std::move(finishHandler));
}

void DebugExpeditionMode::UpdateExpeditionNodeInfo(const std::string& info, Function handler) {
  SendAndRefresh(std::make_shared<CSCDebug>(info), std::move(handler));
}

void DebugExpeditionMode::ResetCore(Function finishHandler) {
  SendAndRefresh(std::make_shared<ResetCSC>(), std::move(finishHandler));
}

void DebugExpeditionMode::GoChest(Function handler) {
  constexpr int kWon = 1;
  const auto hp = static_cast<float>(CurrentUser().GetExpedition().Hp());
  const auto commit = std::make_shared<CSCCommit>(hp, "", kWon, std::span<const int64_t>(), std::span<const float>());
  DebugModeTools::Send({commit, std::make_shared<GetCscLoot>()}, std::move(handler));
}

// The battle

void DebugExpeditionMode::GoBattle() {
  SetInstanceID(engine::Text::ToInt64(DebugBattleCacheData::Instance().currentLevel).value_or(0));
  const auto start = std::make_shared<StartBattleLogic>(std::to_string(GetInstanceID()), "");
  start->OnSuccessfulDelegate += {this, &DebugExpeditionMode::OnLoadInBegin};
  ProtocolManager::GetInstance().SendNormalMassage(start);
}

void DebugExpeditionMode::ParseInstanceSettingData(const std::string& jsonStr) {
  ExpeditionMode::ParseInstanceSettingData(DebugModeTools::LevelText(instTableData, jsonStr));
}

void DebugExpeditionMode::SetServantAndWeapon(int i, int64_t sid, int64_t weapon) {
  if (sid == 0) return;
  selectedSvCardIDArr.at(i) = sid;
  selectedSvWeaponIDArr.at(i) = weapon;
}

void DebugExpeditionMode::SelectWeaponByCache(int slotIdx, int64_t svCardID, int64_t) {
  int64_t& slot = selectedSvWeaponIDArr.at(slotIdx);
  if (svCardID == 0) {
    slot = 0;
    return;
  }
  if (const auto last = mc.latestCard2weaponDict.find(svCardID); last != mc.latestCard2weaponDict.end()) {
    slot = last->second;
    return;
  }
  auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(svCardID);
  if (!servant || servant->ServantWeapons().Count() == 0) {
    UtilLog::Log("该角色没有武器 {} cardID:{}", slotIdx, svCardID);
    slot = 0;
    return;
  }
  for (const auto& weapon : servant->ServantWeapons()) {
    if (!weapon->IsUnLock()) continue;
    slot = weapon->WeaponCardID();
    return;
  }
}

}  // namespace Tolvane::Mirel::Playmode
