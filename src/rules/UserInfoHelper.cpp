#include "rules/UserInfoHelper.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

// From the tables

namespace {

TypeCsvConstant Constant(std::string_view id) {
  const TypeCsvConstant* row = ManagerCsv::GetInstance().GetConstant(id);
  return row ? *row : TypeCsvConstant();
}

}  // namespace

#define AMOUNT(name) \
  int UserInfoHelper::name() { return Constant(#name).value3; }
AMOUNT(DRAW_TIMES_GOLD)
AMOUNT(DRAW_TIMES_DIAMOND)
AMOUNT(DRAW_COST_SINGLE_GOLD)
AMOUNT(DRAW_COST_MULTI_GOLD_TEN)
AMOUNT(DRAW_COST_SINGLE_DIAMOND)
AMOUNT(DRAW_COST_MULTI_DIAMOND)
AMOUNT(DRAW_COOLDOWN_GOLD)
AMOUNT(ACTIVE_CURRENCY_MAX)
#undef AMOUNT
int UserInfoHelper::PlayerMaxLevel() { return Constant("CHARACTER_MAX_LEVEL").value3; }
int64_t UserInfoHelper::DRAW_COST_MULTI_SPECIAL() { return Constant("DRAW_COST_MULTI_SPECIAL").value2; }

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
