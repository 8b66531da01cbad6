#include "rules/UserInfoHelper.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GMath.h"
#include "engine/types/TypeInfo.h"
#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::AddExp(int exp) {
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  int64_t total = player.Exp() + exp;
  int level = player.Level();
  int64_t stamina = 0;
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  while (row && total >= row->levelup_exp && level < PlayerMaxLevel()) {
    total -= row->levelup_exp;
    stamina += row->levelup_stamina;
    row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, ++level);
  }
  if (row && level >= PlayerMaxLevel()) total = std::min<int64_t>(total, row->levelup_exp);

  player.SetLevel(level);
  player.SetExp(total);
  player.SetStamina(GMath::Sum(player.Stamina(), stamina));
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
  type.Static("PlayerMaxLevel", &Rules::PlayerMaxLevel).Static("ACTIVE_CURRENCY_MAX", &Rules::ACTIVE_CURRENCY_MAX);
  type.Static("DRAW_COST_SINGLE_GOLD", &Rules::DRAW_COST_SINGLE_GOLD);
  type.Static("DRAW_COST_MULTI_GOLD_TEN", &Rules::DRAW_COST_MULTI_GOLD_TEN);
  type.Static("DRAW_COST_SINGLE_DIAMOND", &Rules::DRAW_COST_SINGLE_DIAMOND);
  type.Static("DRAW_COST_MULTI_DIAMOND", &Rules::DRAW_COST_MULTI_DIAMOND);
  type.Static("DRAW_COST_MULTI_SPECIAL", &Rules::DRAW_COST_MULTI_SPECIAL);
  type.Static("DRAW_COOLDOWN_GOLD", &Rules::DRAW_COOLDOWN_GOLD);
  DescribeLoot(type);
  DescribeGrants(type);
  DescribeItems(type);
  DescribeDraws(type);
  DescribeLevels(type);
}

}  // namespace Tolvane::Mirel::Data::Entity
