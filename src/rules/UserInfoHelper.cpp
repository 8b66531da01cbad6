#include "rules/UserInfoHelper.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "config/TypeCsvVip.h"
#include "core/GMath.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"

namespace Tolvane::Mirel::Data::Entity {

// Levels

UserInfoHelper::Growth UserInfoHelper::GrowthBy(int exp) {
  const ObservablePlayer& player = CurrentUser().GetPlayer();
  const int top = PlayerMaxLevel();
  int level = player.Level();
  int64_t total = GMath::Sum(player.Exp(), exp), stamina = 0;
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  while (row && total >= row->levelup_exp && level < top) {
    total = GMath::Difference(total, row->levelup_exp);
    stamina += row->levelup_stamina;  // of the level that he leaves
    row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, ++level);
  }
  if (row && level == top) total = std::min<int64_t>(total, row->levelup_exp);
  return {level, total, stamina};
}

void UserInfoHelper::AddExp(int exp) {
  ObservablePlayer& player = CurrentUser().GetPlayer();
  const auto [level, total, stamina] = GrowthBy(exp);
  player.Reach(level, total);
  player.SetStamina(GMath::Sum(player.Stamina(), stamina));
}

void UserInfoHelper::AddVipExp(int exp) {
  ObservablePlayer& player = CurrentUser().GetPlayer();
  int level = player.Vip();
  int total = GMath::Sum(player.VipExp(), exp);
  const TypeCsvVip* row = GameTables().GetVip(level);
  for (; row && row->exp != 0 && total >= row->exp; row = GameTables().GetVip(++level))
    total = GMath::Difference(total, row->exp);
  player.SetVip(level);
  player.SetVipExp(total);
}

int64_t UserInfoHelper::GetTotalVipExp() {
  const ObservablePlayer& player = CurrentUser().GetPlayer();
  const int levels = std::min(player.Vip(), Constants::Number("CHARACTER_MAX_VIP_LEVEL"));
  int64_t total = player.VipExp();
  for (int level = 0; level < levels; ++level) {
    if (const TypeCsvVip* row = GameTables().GetVip(level)) total += row->exp;
  }
  return total;
}

// Look-ups

int UserInfoHelper::GetItemNum(int64_t itemID) { return CurrentUser().GetPackage().GetItemNum(itemID); }
int UserInfoHelper::GetGiftCouponNum() { return GetItemNum(Constants::Id("RMB_DRAW_ITEM")); }

int64_t UserInfoHelper::GetShopSetTimeLeft(int64_t id) {
  const ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(id);
  return set ? set->TimeLeft : 0;
}

// The eight digits that a weapon's id begins with and the level in three are the id of the level's row.
int UserInfoHelper::GetWepaonSpellLevel(int64_t weaponId, int weaponLevel) {
  const std::string id = fmt::format("{:.8}{:03}", std::to_string(weaponId), weaponLevel);
  const auto* row = GameTables().GetServantWeaponAttr(engine::Text::ToInt64(id).value_or(0));
  return row ? row->weapon_spell_level : -1;
}

int UserInfoHelper::GetWepaonSpellLevel(int64_t weaponId) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weaponId);
  const auto* servant = row ? CurrentUser().GetServantInfo().GetObservableServantsByID(row->servant_id) : nullptr;
  return servant ? GetWepaonSpellLevel(weaponId, servant->WeaponLevel()) : -1;
}

// From the tables

#define AMOUNT(name) \
  int UserInfoHelper::name() { return Constants::Number(#name); }
AMOUNT(DRAW_TIMES_GOLD)
AMOUNT(DRAW_TIMES_DIAMOND)
AMOUNT(DRAW_COST_SINGLE_GOLD)
AMOUNT(DRAW_COST_MULTI_GOLD_TEN)
AMOUNT(DRAW_COST_SINGLE_DIAMOND)
AMOUNT(DRAW_COST_MULTI_DIAMOND)
AMOUNT(DRAW_COOLDOWN_GOLD)
AMOUNT(ACTIVE_CURRENCY_MAX)
#undef AMOUNT
int UserInfoHelper::PlayerMaxLevel() { return Constants::Number("CHARACTER_MAX_LEVEL"); }
int64_t UserInfoHelper::DRAW_COST_MULTI_SPECIAL() { return Constants::Id("DRAW_COST_MULTI_SPECIAL"); }

void UserInfoHelper::Describe(engine::TypeInfo<UserInfoHelper>& type) {
  using Rules = UserInfoHelper;
  STATICS(AddExp, AddVipExp, GetTotalVipExp, GetItemNum, GetGiftCouponNum, GetShopSetTimeLeft);
  type.Static<int, int64_t, int>("GetWepaonSpellLevel", &Rules::GetWepaonSpellLevel);
  type.Static<int, int64_t>("GetWepaonSpellLevel", &Rules::GetWepaonSpellLevel);
  STATICS(consumePriceCost, ShipGoods, GetGOODS_RMB_DIAMOND, GetGoodToGoodPlus);

#define CONSTANT(name) type.Property(#name, &Rules::name, nullptr);
  CONSTANT(PlayerMaxLevel)
  CONSTANT(ACTIVE_CURRENCY_MAX)
  CONSTANT(DRAW_COST_SINGLE_GOLD)
  CONSTANT(DRAW_COST_MULTI_GOLD_TEN)
  CONSTANT(DRAW_COST_SINGLE_DIAMOND)
  CONSTANT(DRAW_COST_MULTI_DIAMOND)
  CONSTANT(DRAW_COST_MULTI_SPECIAL)
  CONSTANT(DRAW_COOLDOWN_GOLD)
#undef CONSTANT
  DescribeLoot(type);
  DescribeGrants(type);
  DescribeItems(type);
  DescribeDraws(type);
  DescribeLevels(type);
}

}  // namespace Tolvane::Mirel::Data::Entity
