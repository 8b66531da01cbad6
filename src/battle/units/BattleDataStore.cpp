#include "battle/units/BattleDataStore.h"

#include "engine/core/Services.h"
#include "proto/Reading.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"

namespace Tolvane {

BattleDataStore& BattleDataStore::GetInstance() { return engine::Services::Get<BattleDataStore>(); }

BattleDataStore::BattleDataStore()
    : basket_(std::make_unique<combatmod::Basket>()), role_(std::make_unique<combatmod::RoleCombatInfoProto>()) {}
BattleDataStore::~BattleDataStore() = default;

void BattleDataStore::StoreBasket(const combatmod::Basket& basket) { basket_->MergeFrom(basket); }

void BattleDataStore::StoreRoleCombatInfo(const combatmod::RoleCombatInfoProto& info) {
  *role_ = info;
  heroProperty.BHP.SetBasicValue(static_cast<float>(proto::At(info.commonattr(), 0)));
  StoreBasket(info.unit());
}

}  // namespace Tolvane
