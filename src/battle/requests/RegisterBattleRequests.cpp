#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  using namespace Combat;
  types.Add<StartBattleLogic>();
  types.Add<ReBattleLogic>();
  types.Add<GetMobJsonLogic>();
  types.Add<GetConstTableLogic>();
  types.Add<GetRoleInfoLogic>();
  types.Add<GetRestrictedRoleInfoLogic>();
  types.Add<GetMobInfoLogic>();
  types.Add<GetSingleMobInfoLogic>();

  types.Add<PushStoryLineProgress>();
  types.Add<PushDailyProgress>();
  types.Add<PushActivityProgressLine>();
  types.Add<PushWeaponDailyProgress>();
  types.Add<PushGuideStoryProgress>();
  types.Add<PushChallengeProgress>();
  types.Add<ChooseMaterials>();

  // The activity play
  types.Add<ActivityPlayStartBattle>();
  types.Add<GetActivityPlayRoleInfo>();
  types.Add<GetActivityPlayMobs>();
  types.Add<ActivityPlayWin>();
  types.Add<ActivityPlayAccelerateLevelWin>();
  types.Add<GetRank>();
  types.Add<ActivityStoryStartBattle>();
  types.Add<ActivityStoryWin>();
  types.Add<ActivityStoryLose>();

  // The expedition
  types.Add<GetCSCInfo>();
  types.Add<ResetCSC>();
  types.Add<GetCSCRank>();
  types.Add<CSCSvGroup>();
  types.Add<CSCEmployMercenary>();
  types.Add<GetCSCInstanceJson>();
  types.Add<GetCSCRoleInfo>();
  types.Add<GetCSCMob>();
  types.Add<CSCNormalCommit>();
  types.Add<CscBonusCommit>();
  types.Add<CSCDebug>();
  types.Add<CSCCommit>();
  types.Add<GetCscLoot>();
}

}  // namespace Tolvane
