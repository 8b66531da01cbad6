// The diamond packs that are sold for money.
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "model/GameState.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

constexpr int kDiamondPacks = 7;

const TypeCsvConstant* PackConstant(const char* what, int pack) {
  return GameTables().GetConstant(fmt::format("GOODS_RMB_DIAMOND_{}{}", what, pack));
}

}  // namespace

std::vector<int64_t> UserInfoHelper::GetGOODS_RMB_DIAMOND() {
  std::vector<int64_t> packs;
  for (int i = 1; i <= kDiamondPacks; ++i) {
    if (const TypeCsvConstant* goods = PackConstant("ID", i)) packs.push_back(goods->value2);
  }
  return packs;
}

OrderedMap<int64_t, int64_t> UserInfoHelper::GetGoodToGoodPlus() {
  OrderedMap<int64_t, int64_t> bonuses;
  for (int i = 1; i <= kDiamondPacks; ++i) {
    const TypeCsvConstant* goods = PackConstant("ID", i);
    const TypeCsvConstant* bonus = PackConstant("PLUS", i);
    if (goods && bonus) bonuses.Set(goods->value2, bonus->value3);
  }
  return bonuses;
}

}  // namespace Tolvane::Mirel::Data::Entity
