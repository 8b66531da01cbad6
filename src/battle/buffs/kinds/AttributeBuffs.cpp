#include "battle/buffs/kinds/AttributeBuffs.h"

#include "battle/skills/Skill.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/NumericParam.h"
#include "battle/skills/targets/Target.h"
#include "battle/units/MngrData.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/records/MonsterVO.h"

namespace Tolvane {
namespace {

constexpr int kDodgeRateIndex = 15;

// Amounts for these attributes are written in ten-thousandths.
bool IsRateAttribute(int index) {
  return (index >= 14 && index <= 28) || index == 35 || (index >= 37 && index <= 41) || (index >= 44 && index <= 47);
}

// The value that `PropertiesVO::SetValue` writes for this index and tag. Current HP has no tags.
float Written(Entity& unit, int index, int tag) {
  const PropertiesVO* attributes = unit.GetProperty();
  if (!attributes) return 0;
  return index == PropertiesVO::kIndexHP ? attributes->HP : attributes->GetInteralValue(index, tag);
}

void AddTo(Entity& unit, int index, int tag, float amount) {
  if (amount != 0 && unit.GetProperty()) unit.GetProperty()->SetValue(index, Written(unit, index, tag) + amount, tag);
}

}  // namespace

void BuffAttribute::OnStart() {
  type_ = IntArgument(4);
  changes_ = {ReadChange(5), ReadChange(13), ReadChange(21)};
  BuffEntity::OnStart();
}

BuffAttribute::Change BuffAttribute::ReadChange(int first) const {
  const int index = IntArgument(first);
  const float unit = IsRateAttribute(index) ? kRateUnit : 1;
  return {.OAttrIndex = index,
          .tag = IntArgument(first + 7),
          .OBAttrIndex = IntArgument(first + 1),
          .AttrMP = RateArgument(first + 2),
          .AttrMV = LeveledArgument(first + 3) / unit,
          .MAttrMV = LeveledArgument(first + 5) / unit};
}

void BuffAttribute::AfterInit(int before, int after) {
  if (before == after) return;
  const float from = static_cast<float>(before), by = static_cast<float>(after) - from;
  for (Change& change : changes_) {
    if (change.OAttrIndex == 0) continue;
    const float amount = FiniteOrZero(type_ == TYPE_ADD ? DoAddMethod(change, by) : DoMutiplyMethod(change, from, by));
    AddTo(*entity, change.OAttrIndex, change.tag, amount);
    change.added += amount;
  }
}

// The bound applies to the amount of one layer, so that losing a layer takes away what gaining it gave.
float BuffAttribute::DoAddMethod(const Change& change, float layersAdded) const {
  float perLayer = AttributeOf(entity, change.OBAttrIndex) * change.AttrMP + change.AttrMV;
  if (change.MAttrMV < 0) perLayer = std::max(perLayer, change.MAttrMV);
  if (change.MAttrMV > 0) perLayer = std::min(perLayer, change.MAttrMV);
  return layersAdded * perLayer;
}

float BuffAttribute::DoMutiplyMethod(const Change& change, float before, float layersAdded) const {
  const float value = Written(*entity, change.OAttrIndex, change.tag);
  if (value == before * change.AttrMV) return layersAdded * change.AttrMV;  // nothing but this buff is in it
  const double chance = 1 - std::pow(1.0 - change.AttrMV, layersAdded);     // that one of the new layers succeeds
  return static_cast<float>(change.OAttrIndex == kDodgeRateIndex ? (1 - value) * chance : chance);
}

void BuffAttribute::GiveBack() {
  for (const Change& change : changes_) AddTo(*entity, change.OAttrIndex, change.tag, -change.added);
}

void BuffAbsorbProperty::OnStart() {
  BuffEntity::OnStart();
  const ReleaseTargetParam rule{IntArgument(4), IntArgument(5), IntArgument(6),
                                IntArgument(7), IntArgument(8), LongArgument(1)};
  const Target chosen = SelectorUtil::DoSelectReleaseTarget(*entity, rule);
  for (const Ref<Entity>& unit : chosen.entities)
    if (unit && unit->GetProperty()) val += AmountFrom(*unit->GetProperty());
  indexSelf_ = IntArgument(12);
  conditionSelf_ = IntArgument(13);
  AddTo(*entity, indexSelf_, conditionSelf_, val);
}

float BuffAbsorbProperty::AmountFrom(const PropertiesVO& attributes) const {
  const int index = IntArgument(9);
  const bool isCOntainsAddon = IntArgument(10) == 1;
  const float value = isCOntainsAddon ? attributes.GetInteralValue(index, IntArgument(11)) : attributes.GetValue(index);
  return FiniteOrZero(std::min(value * RateArgument(14) + LeveledArgument(15), LeveledArgument(17)));
}

void BuffAbsorbProperty::GiveBack() { AddTo(*entity, indexSelf_, conditionSelf_, -val); }

// The speed changes only after the functions that run at the start.
void BuffSpeedChange::OnStart() {
  BuffEntity::OnStart();
  rate_ = RateArgument(4);
  AfterInit(0, layerCount());
}

void BuffSpeedChange::AfterInit(int, int after) { Apply(isPerLayer_ ? rate_ * static_cast<float>(after) : rate_); }

void BuffSpeedChange::Apply(float amount) {
  if (amount != applied_) AddToSpeed(amount - std::exchange(applied_, amount));
}

void BuffSpeedChangeMove::OnStart() {
  isPerLayer_ = IntArgument(5) == 0;
  BuffSpeedChange::OnStart();
}

void BuffSpeedChangeMove::AddToSpeed(float amount) {
  MngrDataValue& speeds = entity->speeds();
  speeds.SetSpeedMove(speeds.speedMove() + amount);
}

void BuffSpeedChangeAttack::AddToSpeed(float amount) {
  MngrDataValue& speeds = entity->speeds();
  speeds.SetSpeedAnim(speeds.speedAnim() + amount);
}

void BuffSpeedPause::OnStart() {
  BuffEntity::OnStart();
  entity->speeds().SetSpeedPause(true);
}

// A stun or a cast that has ended meanwhile could not set the unit free.
void BuffSpeedPause::GiveBack() {
  entity->speeds().SetSpeedPause(false);
  entity->stateMngr.stateMngrOOC.CatchUp();
  const auto holds = [](const std::shared_ptr<Skill>& cast) { return cast->HoldsCaster(); };
  const bool isHeld = std::ranges::any_of(entity->skills, holds) || std::ranges::any_of(entity->skillCache, holds);
  if (!isHeld) entity->SafeExecBreakSkill();
}

void BuffModifyAtkInterval::OnStart() {
  BuffEntity::OnStart();
  MonsterVO* monster = MonsterRecord(*entity);
  if (!monster) return;
  const float rate = RateArgument(4);
  const float flat = FloatArgument(5) / 1000 + FloatArgument(6) * static_cast<float>(property->level);
  for (float* interval : {&monster->first_attack_interval_lower, &monster->first_attack_interval_upper,
                          &monster->attack_interval_lower, &monster->attack_interval_upper})
    *interval += flat + *interval * rate;
}

}  // namespace Tolvane
