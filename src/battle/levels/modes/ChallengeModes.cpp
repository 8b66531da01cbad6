#include "battle/levels/modes/ChallengeModes.h"

#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvFashion.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::Playmode {

using namespace Data::NetIO;

void BasicChallengeMode::InitChallenge(ModeType kind) {
  modeType = kind;
  RefreshData();
}

std::optional<ChallengeData> BasicChallengeMode::GetRestrictedServants() const {
  if (IsSelectCardRestricted()) return ChallengeData::Of(GetRestrictID());
  UtilLog::LogError("{}挑战玩法中， 关卡为配置 受限ID", modeType == ModeType::activityChallenge ? "运营活动的" : "");
  return std::nullopt;
}

const TypeCsvFashion* BasicChallengeMode::Fashion() const {
  const TypeCsvChallenge* row = challengeData ? GameTables().GetChallenge(challengeData->restrictedID) : nullptr;
  return row ? NeededRow(&ManagerCsv::GetFashion, row->fashion_id) : nullptr;
}

int BasicChallengeMode::GetFashionSnForChallengeMode() const {
  const TypeCsvFashion* outfit = Fashion();
  return outfit ? outfit->serial : 0;
}

std::string BasicChallengeMode::GetFashionPrefabNameForChallengeMode() const {
  const TypeCsvFashion* outfit = Fashion();
  return outfit ? outfit->prefab : "";
}

// Challenges of the chapter map

ActionResult ChallengeMode::IsAllow2Fight() const {
  return challengeData ? NormalMode::IsAllow2Fight() : ActionResult::undefinedException;
}

ActionResult ChallengeMode::IsAble2BeginGame() const {
  if (state != PlayModeState::SelectCard) return ActionResult::playmodeStateCondFail;
  return challengeData ? ActionResult::succ : ActionResult::undefinedException;
}

// The reward is known from the table, so it does not wait for the reply.
void ChallengeMode::HandleFetchBattleResult(bool isWin, int) {
  UtilLog::Log("Push daily battle progress");
  if (!isWin || !challengeData) return SettleLocally();
  SendSettlement(std::make_shared<PushChallengeProgress>());
  CurrentPlayer().SetChallengeBit(challengeData->restrictedID - 1);
  mc.battleResult.AddRMBForChallenge(challengeData->diamond);
}

// Nor does an empty reply take it back.
void ChallengeMode::ParseBattleResult(const levelmod::BattleResult* result) {
  if (result) NormalMode::ParseBattleResult(result);
}

void ChallengeMode::HandleSettlementAnimation() {
  mc.uiMngr.AddSettlementUI(View::Panel::SettlementAnimTypes::SkipSvHead);
}

// Challenges of an activity

template <class EntryRequest>
IPlayMode::Request ActivityChallengeMode::Make() const {
  return std::make_shared<EntryRequest>(std::to_string(baseID), std::to_string(serial));
}

void ActivityChallengeMode::OnTryStartBegin() { SendStart(Make<ActivityStoryStartBattle>()); }
void ActivityChallengeMode::OnCombatRestart() { SendRestart(Make<ActivityStoryStartBattle>()); }

void ActivityChallengeMode::HandleFetchBattleResult(bool isWin, int) {
  UtilLog::Log("Push daily battle progress");
  SendSettlement(isWin ? Make<ActivityStoryWin>() : Make<ActivityStoryLose>());
}

}  // namespace Tolvane::Mirel::Playmode
