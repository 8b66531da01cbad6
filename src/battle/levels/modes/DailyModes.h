// The modes of levels that are played again and again.
#pragma once

#include "battle/levels/modes/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

class DailyMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::daily); }
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
};

class ActivityProgressLineMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::activityProgressLine); }
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
};

// A level that drops weapon material. The player may pay gold to name the weapon, and after a win pay diamonds to draw
// further material. A refused request gives its price back.
class WeaponDailyMode : public NormalMode {
 public:
  ActionResult IsAble2SelectCard() const override;
  void OnTryStartBegin() override;
  static int SetWeaponTime();  // today's wins of material

  // The draws. Despite their names, both checks return true when the next draw is NOT possible.
  int GetCurrentWeaponMaterailNeedDiamond() const;
  bool IsEnoughDiamondGetWeaponMaterail() const;
  bool IsEnoughTimeGetWeaponMaterail() const { return ChooseMateriaTime >= kMaxDraws; }
  void GetchooseMaterial(Function successAction, Function failAction = {});  // does nothing when it is not possible

  int ChooseMateriaTime = 1;  // the draws of this battle so far; the first comes with the settlement

 protected:
  void Init() override;
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;

 private:
  static constexpr int kMaxDraws = 5;
};

}  // namespace Tolvane::Mirel::Playmode
