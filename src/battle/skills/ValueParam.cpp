/*
 * Produces the number that a behaviour tree node asks for, by switching on the kind of source.
 * Plain and blackboard numbers come straight from the struct, while tree arguments are looked up
 * by `BehaviorUtil`. The other two kinds need the unit: one reads an attribute of a unit that the
 * rule selects, the other an attack interval from the monster's record.
 */
#include "battle/skills/ValueParam.h"

#include "battle/skills/UnitAccess.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

constexpr float kNoValue = -1;

struct Selection {  // trees ask in every step, so the lists keep their capacity
  Target storage;
};

float AttributeOfSelected(Entity& self, const ReleaseTargetParam& rule, int index) {
  const Target& selected =
      SelectorUtil::DoSelectReleaseTarget(self, rule, nullptr, engine::Services::Get<Selection>().storage);
  // A selection without units, a unit that is gone and a unit without properties all end in
  // `kNoValue`.
  Entity* unit = selected.HoldsUnits() ? selected.GetSingleTarget().Get() : nullptr;
  const PropertiesVO* attributes = unit ? unit->GetProperty() : nullptr;
  return attributes ? attributes->GetValue(index) : kNoValue;
}

float AttackInterval(Entity& self, int number) {
  const MonsterVO* record = MonsterRecord(self);
  if (!record) return kNoValue;
  const std::array intervals = {record->first_attack_interval_lower, record->first_attack_interval_upper,
                                record->attack_interval_lower, record->attack_interval_upper};
  // `number` counts from 1: 1 is the lower bound of the first interval, 4 the upper bound of the
  // later ones, and 0 or 5 gives -1.
  return number >= 1 && number <= std::ssize(intervals) ? intervals[number - 1] : kNoValue;
}

}  // namespace

float ValueParam::GetValue() const {
  switch (valueType) {
    case TYPE_VALUE:
      return val;
    case TYPE_BLACKBOARD:
      return blackBoardAtrr1;
    case TYPE_TARGET:
      return entity ? AttributeOfSelected(*entity, pm, valueIndex) : kNoValue;
    case TYPE_TABLE:
      return BehaviorUtil::GetBehaviorTreeArgFloat(entity, tableArgName);
    case TYPE_TARGET_FACTOR_VALUE:
      return entity ? AttackInterval(*entity, engine::RoundEven(val)) : kNoValue;
  }
  return kNoValue;
}

}  // namespace Tolvane
