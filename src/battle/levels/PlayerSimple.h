// The player before and after a battle.
#pragma once

namespace Tolvane {
struct BattleResult;
}

namespace Tolvane::Mirel::Data::Entity {

struct PlayerSimple {
  PlayerSimple();                                 // as he is now
  void Update(const BattleResult& battleResult);  // what the battle makes of him

  int PlayerLevelBefore = 0, PlayerLevelCurrent = 0;
  int64_t PlayerExpBefore = 0, PlayerExpCurrent = 0;
  int64_t PlayerGoldBefore = 0, PlayerGoldCurrent = 0;
  int64_t PlayerGuildCurrencyBefore = 0, PlayerGuildCurrencyCurrent = 0;
  int PlayerCSCBefore = 0, PlayerCSCCurrent = 0;
  int PlayerRedBefore = 0, PlayerRedCurrent = 0;
  int PlayerYellowBefore = 0, PlayerYellowCurrent = 0;
  int PlayerGreenBefore = 0, PlayerGreenCurrent = 0;
  int PlayerBlueBefore = 0, PlayerBlueCurrent = 0;
  int PlayerVitBefore = 0, PlayerVitCurrent = 0;
  int PlayerVitLimitBefore = 0, PlayerVitLimitCurrent = 0;
  int PlayerMaxLevel = 0;
  int64_t PlayerRMBAdd = 0;  // diamonds
  int VipExpBefore = 0, VipExpCurrent = 0;
  int VipLevelBefore = 0, VipLevelCurrent = 0;
  int VipPointBefore = 0, VipPointCurrent = 0;
  int SetWeaponTimeBefore = 0;  // the day's wins of weapon material
};

}  // namespace Tolvane::Mirel::Data::Entity
