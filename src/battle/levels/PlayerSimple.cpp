#include "battle/levels/PlayerSimple.h"

#include "battle/levels/PlayModeMngr.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvVip.h"
#include "core/GMath.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/BattleResult.h"
#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Data::Entity {

PlayerSimple::PlayerSimple() {
  UserInfo& info = UserInfo::GetInstance();
  const ObservablePlayer& player = info.GetPlayer();
  PlayerLevelBefore = player.Level();
  PlayerExpBefore = player.Exp();
  PlayerGoldBefore = player.Gold();
  PlayerGuildCurrencyBefore = player.GuildCurrency();
  PlayerCSCBefore = player.CscCurrency();
  PlayerRedBefore = player.ActiveCurrencyRed();
  PlayerYellowBefore = player.ActiveCurrencyYellow();
  PlayerGreenBefore = player.ActiveCurrencyGreen();
  PlayerBlueBefore = player.ActiveCurrencyBlue();
  PlayerVitBefore = player.Stamina();
  const auto* level = ManagerCsv::GetInstance().GetCharacterLevelInfo(player.Level());
  PlayerVitLimitBefore = level ? level->stamina_cap : 0;
  PlayerMaxLevel = Constants::Number("CHARACTER_MAX_LEVEL");
  VipLevelBefore = player.Vip();
  VipExpBefore = player.VipExp();
  VipPointBefore = player.VipPoint();
  SetWeaponTimeBefore = info.GetProgress().ObservableSetWeaoponTime();
}

namespace {

// Experience for a won battle: as much as its level says, and twice that when no more material is to be had today.
int64_t VictoryExp(int materialWins) {
  using Playmode::ModeType;
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode();
  const TypeCsvInstance* level = mode ? ManagerCsv::GetInstance().GetInstance(mode->GetInstanceID()) : nullptr;
  if (!level) return 0;
  const int64_t exp = level->instance_stamina_victory;
  switch (mode->GetModeType()) {
    case ModeType::activity:
    case ModeType::activityAccelerate:
      return 0;
    case ModeType::weaponDaily:
      return materialWins < Constants::Number("WEAPON_PIECE_LOOT_NUM") ? exp : 2 * exp;
    default:
      return exp;
  }
}

}  // namespace

void PlayerSimple::Update(const BattleResult& battleResult) {
  const LootList& loot = battleResult.lootList;
  PlayerGoldCurrent = GMath::Sum(PlayerGoldBefore, loot.GoldInc);
  PlayerGuildCurrencyCurrent = GMath::Sum(PlayerGuildCurrencyBefore, loot.LootGuildInc);
  PlayerCSCCurrent = GMath::Sum(PlayerCSCBefore, loot.CscInc);
  PlayerRedCurrent = GMath::Sum(PlayerRedBefore, loot.RedInc);
  PlayerYellowCurrent = GMath::Sum(PlayerYellowBefore, loot.YellowInc);
  PlayerGreenCurrent = GMath::Sum(PlayerGreenBefore, loot.GreenInc);
  PlayerBlueCurrent = GMath::Sum(PlayerBlueBefore, loot.BlueInc);
  PlayerVitCurrent = battleResult.RoleStamina;
  PlayerVitLimitCurrent = Constants::Number("STAMINA_CAP_INSIDE");
  PlayerRMBAdd = loot.RmbInc;

  ManagerCsv& tables = ManagerCsv::GetInstance();
  VipPointCurrent = GMath::Sum(VipPointBefore, loot.VipPoint);
  VipLevelCurrent = VipLevelBefore;
  VipExpCurrent = GMath::Sum(VipExpBefore, loot.VipExp);
  for (const auto* row = tables.GetVip(VipLevelCurrent); row && row->exp > 0 && VipExpCurrent >= row->exp;
       row = tables.GetVip(VipLevelCurrent)) {
    VipExpCurrent -= row->exp;
    ++VipLevelCurrent;
  }

  PlayerLevelCurrent = PlayerLevelBefore;
  PlayerExpCurrent = GMath::Sum(PlayerExpBefore, battleResult.Pass ? VictoryExp(SetWeaponTimeBefore) : 0);
  for (;;) {
    const auto* row = tables.GetCharacterLevelInfo(PlayerLevelCurrent);
    if (!row || PlayerExpCurrent < row->levelup_exp) return;
    if (PlayerLevelCurrent >= PlayerMaxLevel) {
      PlayerExpCurrent = row->levelup_exp;
      return;
    }
    PlayerExpCurrent = GMath::Difference(PlayerExpCurrent, row->levelup_exp);
    ++PlayerLevelCurrent;
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
