#include "battle/levels/modes/DailyModes.h"

#include "battle/requests/CombatRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvDiamond.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "net/ProtocolManager.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::NetIO;

template <class Report, class... Details>
IPlayMode::Request MakeReport(bool isWin, int winStarNum, Details... details) {
  UtilLog::Log("Push daily battle progress");
  return std::make_shared<Report>(isWin, winStarNum, Data::Entity::ServantInfoHelper::GetCombatscore(), details...);
}

int64_t TargetWeapon() { return CurrentUser().GetProgress().TargetWeapon; }

int64_t GoldForTarget(int64_t weaponID) {
  enum Rarity { N = 1, R, SR, SSR, UR };
  const TypeCsvServantWeapon* weapon = weaponID != 0 ? NeededRow(&ManagerCsv::GetServantWeapon, weaponID) : nullptr;
  const int rarity = weapon ? weapon->weapon_rare : 0;
  if (rarity == R) return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_R");
  if (rarity == SR) return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_SR");
  if (rarity == SSR) return Constants::Id("WEAPON_PIECE_APPOINT_GOLD_SSR");
  if (rarity == N || rarity == UR) UtilLog::LogError("rare {} is not exist", rarity == N ? "N" : "UR");
  return 0;
}

}  // namespace

void DailyMode::HandleFetchBattleResult(bool isWin, int winStarNum) {
  SendSettlement(MakeReport<PushDailyProgress>(isWin, winStarNum));
}

void ActivityProgressLineMode::HandleFetchBattleResult(bool isWin, int winStarNum) {
  SendSettlement(MakeReport<PushActivityProgressLine>(isWin, winStarNum));
}

// Weapon material

void WeaponDailyMode::Init() {
  InitAs(ModeType::weaponDaily);
  ChooseMateriaTime = 1;
}

int WeaponDailyMode::SetWeaponTime() { return CurrentUser().GetProgress().ObservableSetWeaoponTime(); }

ActionResult WeaponDailyMode::IsAble2SelectCard() const {
  const bool isQuotaUsedUp = SetWeaponTime() >= Constants::Number("WEAPON_PIECE_LOOT_NUM");
  return CheckEntry(CurrentPlayer().Stamina(), isQuotaUsedUp ? 2 : 1);
}

void WeaponDailyMode::OnTryStartBegin() {
  const std::string target = TargetWeapon() != 0 ? std::to_string(TargetWeapon()) : "";
  SendStart(std::make_shared<StartBattleLogic>(std::to_string(GetInstanceID()), target));
}

void WeaponDailyMode::HandleFetchBattleResult(bool isWin, int winStarNum) {
  const Request report = MakeReport<PushWeaponDailyProgress>(isWin, winStarNum, std::to_string(TargetWeapon()));
  if (isWin) {
    const int64_t paid = std::min(GoldForTarget(TargetWeapon()), CurrentPlayer().Gold());
    CurrentPlayer().SetGold(CurrentPlayer().Gold() - paid);
    WhenRefused(report, [paid] { CurrentPlayer().SetGold(GMath::Sum(CurrentPlayer().Gold(), paid)); });
  }
  SendSettlement(report);
}

int WeaponDailyMode::GetCurrentWeaponMaterailNeedDiamond() const {
  const TypeCsvDiamond* prices = NeededRow(&ManagerCsv::GetDiamond, ChooseMateriaTime + 1);
  return prices ? prices->weapon_piece_num_diamond : 0;
}

bool WeaponDailyMode::IsEnoughDiamondGetWeaponMaterail() const {
  return CurrentPlayer().TotalDiamond() < GetCurrentWeaponMaterailNeedDiamond();
}

void WeaponDailyMode::GetchooseMaterial(Function successAction, Function failAction) {
  if (IsEnoughTimeGetWeaponMaterail() || IsEnoughDiamondGetWeaponMaterail()) return;
  const int64_t price = GetCurrentWeaponMaterailNeedDiamond();
  const int64_t unpaid = std::min(CurrentPlayer().Diamond(), price);  // those that were paid for are spent last
  CurrentPlayer().ConsumeDiamond(price);
  ++ChooseMateriaTime;

  const auto draw = std::make_shared<ChooseMaterials>();
  if (successAction) draw->OnSuccessfulDelegate += std::move(successAction);
  const auto giveBack = [this, price, unpaid] {
    Data::Entity::ObservablePlayer& player = CurrentPlayer();
    player.SetDiamond(GMath::Sum(player.Diamond(), unpaid));
    player.SetRealRmb(GMath::Sum(player.RealRmb(), price - unpaid));
    ChooseMateriaTime = std::max(ChooseMateriaTime - 1, 1);
  };
  WhenRefused(draw, {this, giveBack});
  draw->OnTimeOutDelegate += [failAction](engine::HttpState) { failAction(); };
  WhenRefused(draw, std::move(failAction));
  ProtocolManager::GetInstance().SendNormalMassage(draw);
}

}  // namespace Tolvane::Mirel::Playmode
