#include "rules/UserInfoHelper.h"

#include "config/Constants.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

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
