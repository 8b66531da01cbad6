// A battle of the activity play that costs tickets instead of stamina. Only a win uses them up.
#pragma once

#include "battle/levels/modes/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

class ActivityAcceleratePlayMode : public NormalMode {
 public:
  int GetTicketUseNum() const { return useTicketNum_; }  // 1 or 2, as the team screen has set it
  void SetTicketUseNum(int num) { useTicketNum_ = num; }

  ActionResult IsAllow2Fight() const override;
  ActionResult IsAllowShowSweepGameOnce() const override;  // never `succ`: it says how many tickets a sweep may use
  ActionResult IsAble2SweepGameOnce() const override;
  ActionResult IsAllowShowSweepGameMultiTime() const override { return ActionResult::notSweepLevel; }
  ActionResult IsAble2SweepGameMultiTime() const override { return ActionResult::notSweepLevel; }

  void OnTryStartBegin() override { SendStart(MakeStartRequest()); }
  void OnCombatRestart() override { SendRestart(MakeStartRequest()); }
  void ParseBattleResult(const levelmod::BattleResult*) override { SettleLocally(); }

 protected:
  void Init() override { InitAs(ModeType::activityAccelerate); }
  void ChargeEntryStamina() override {}
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;

 private:
  Request MakeStartRequest() const;
  void FinishPush();

  int useTicketNum_ = 0;
};

}  // namespace Tolvane::Mirel::Playmode
