#include "battle/skills/UnitAccess.h"

#include "battle/skills/PropertiesVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"

namespace Tolvane {
namespace {

unit::MonsterEntity* AsMonster(Entity& unit) {
  return unit.IsMonster() ? dynamic_cast<unit::MonsterEntity*>(&unit) : nullptr;
}

}  // namespace

float AttributeOf(const Ref<Entity>& unit, int index) {
  const PropertiesVO* attributes = Reach(unit) ? unit->GetProperty() : nullptr;
  return attributes ? attributes->GetValue(index) : 0;
}

float MaxHP(Entity& unit) {
  const PropertiesVO* attributes = unit.GetProperty();
  return attributes ? attributes->BHP.GetValue() : 0;
}

int HeroCamp() { return HeroEntity::instance ? HeroEntity::instance->camp() : 0; }

MonsterVO* MonsterRecord(Entity& unit) {
  unit::MonsterEntity* monster = AsMonster(unit);
  return monster ? monster->monsterVO.get() : nullptr;
}

void SendTreeEvent(Entity& unit, std::string_view name) {
  unit::MonsterEntity* monster = AsMonster(unit);
  if (monster && monster->aiTree) monster->aiTree->SendEvent(name);
}

void PlayMonsterVoice(Entity& unit, std::string_view occasion) {
  if (const MonsterVO* record = MonsterRecord(unit)) BattleDataStore::PlaySound(*record, occasion);
}

}  // namespace Tolvane
