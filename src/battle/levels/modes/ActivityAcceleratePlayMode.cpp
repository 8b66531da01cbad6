#include "battle/levels/modes/ActivityAcceleratePlayMode.h"

#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/Constants.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::Entity::ActivityPlay;
using Data::Entity::ApAccLevelInfo;
using enum ActionResult;

int64_t TicketID() { return Constants::Id("ACCELERATE_TICKET"); }
int Tickets() { return CurrentUser().GetPackage().GetItemNum(TicketID()); }

ApAccLevelInfo* FindEntry(int64_t level) {
  std::vector<ApAccLevelInfo>& entries = CurrentUser().getActivityPlay().AccelerateInstanceList();
  const auto entry = std::ranges::find(entries, level, &ApAccLevelInfo::ID);
  return entry != entries.end() ? &*entry : nullptr;
}

bool IsSweepUnlocked(int64_t level) {
  const ApAccLevelInfo* entry = FindEntry(level);
  return entry && entry->CanSweep;
}

}  // namespace

ActionResult ActivityAcceleratePlayMode::IsAllow2Fight() const {
  const ActivityPlay& play = CurrentUser().getActivityPlay();
  if (play.BattleCount() >= play.BattleMax()) return battleCountFail;
  return Tickets() < 1 ? ApAccelerateSNoTickets : succButNeedMoreCheck;
}

ActionResult ActivityAcceleratePlayMode::IsAllowShowSweepGameOnce() const {
  if (!IsSweepUnlocked(GetInstanceID())) return notSatisfyCondition;
  if (Tickets() < 1) return ApAccelerateSNoTickets;
  return Tickets() < 2 ? ApAccelerateSweep1Tickets : ApAccelerateSweep2Tickets;
}

ActionResult ActivityAcceleratePlayMode::IsAble2SweepGameOnce() const {
  if (const ActionResult fight = IsAllow2Fight(); fight != succButNeedMoreCheck) return fight;
  return IsSweepUnlocked(GetInstanceID()) ? succ : notSatisfyCondition;
}

// The request is that of the rule modes; these levels have no floor, buff or round of their own.
IPlayMode::Request ActivityAcceleratePlayMode::MakeStartRequest() const {
  return std::make_shared<Data::NetIO::ActivityPlayStartBattle>(std::to_string(GetInstanceID()), "1", "1", "1", "false",
                                                                "0");
}

void ActivityAcceleratePlayMode::HandleFetchBattleResult(bool isWin, int) {
  if (!isWin) return SettleLocally();
  SendSettlement(std::make_shared<Data::NetIO::ActivityPlayAccelerateLevelWin>(std::to_string(GetInstanceID())),
                 {this, &ActivityAcceleratePlayMode::FinishPush});
}

void ActivityAcceleratePlayMode::FinishPush() {
  ActivityPlay& play = CurrentUser().getActivityPlay();
  CurrentUser().GetPackage().ChangeItemCount(TicketID(), -useTicketNum_);
  if (IsSameDay()) play.SetBattleCount(play.BattleCount() + 1);
  ApAccLevelInfo* entry = FindEntry(GetInstanceID());
  if (entry && !entry->CanSweep) entry->CanSweep = mc.questMngr.JudgeIfSwipeUnlocked(true);
}

}  // namespace Tolvane::Mirel::Playmode
