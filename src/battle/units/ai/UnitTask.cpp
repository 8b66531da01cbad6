#include "battle/units/ai/UnitTask.h"

#include "battle/units/SelectorUtil.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

ReleaseTargetParam TargetRule::Param() const {
  using engine::RoundEven;
  const auto at = [this](size_t i) { return i < arguments.size() ? arguments[i] : 0; };
  return {type, RoundEven(at(0)), RoundEven(at(1)), RoundEven(at(2)), RoundEven(at(3)), engine::RoundEven64(at(4))};
}

const Target* TargetRule::SelectUnits(const Ref<Entity>& self) {
  if (!self) return nullptr;
  SelectorUtil::DoSelectReleaseTarget(*self, Param(), nullptr, selected_);
  return selected_.type == Target::TYPE_POINT ? nullptr : &selected_;
}

Ref<Entity> TargetRule::SelectUnit(const Ref<Entity>& self) {
  const Target* target = SelectUnits(self);
  return target ? target->GetSingleTarget() : nullptr;
}

void TargetRule::Describe(engine::TypeInfo<TargetRule>& type) { FIELDS(type, arguments); }

float Operand::GetValue(const Ref<Entity>& unit, engine::Blackboard& board) const {
  const ValueParam param{.valueType = valueType,
                         .val = val,
                         .blackBoardAtrr1 = blackBoardAtrr.Get(board),
                         .pm = target.Param(),
                         .valueIndex = valueIndex,
                         .tableArgName = tableArgName,
                         .entity = unit};
  return param.GetValue();
}

void Operand::Describe(engine::TypeInfo<Operand>& type) {
  FIELDS(valueType, val, blackBoardAtrr, tableArgName, target, valueIndex);
}

}  // namespace Tolvane
