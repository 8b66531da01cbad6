// Tasks that test or change the states, buffs, attributes and targets of units.

#include <cmath>

#include "battle/buffs/BuffEntity.h"
#include "battle/skills/Skill.h"
#include "battle/skills/StateVO.h"
#include "battle/units/SpawnBuffs.h"
#include "battle/units/ai/UnitTask.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// --- conditions

// Only the control state is asked of the selected unit; all else of the tree's own unit, provided the rule selects
// units.
class CompareNonValueNode : public UnitCondition {
 public:
  enum CheckType {
    CHECK_TYPE_CONTROLL_STATUS = 1,
    CHECK_TYPE_OTHER_STATUS,
    CHECK_TYPE_BUFF_BY_ID,
    CHECK_TYPE_BUFF_BY_TYPE,  // always false
    CHECK_TYPE_SKILL_CASTIRNG,
  };

  bool OnCheck() override {
    const Target* selected = target.SelectUnits(entity);
    if (!selected) return false;
    switch (checkStautsType) {
      case CHECK_TYPE_CONTROLL_STATUS:
        return CheckControlState(selected->GetSingleTarget());
      case CHECK_TYPE_OTHER_STATUS:
        return (entity->GetState().Count(otherStatus) > 0) == otherStatusExist;
      case CHECK_TYPE_BUFF_BY_ID:
        return BuffUtil::GetBuff(engine::Text::ToInt64(buffID).value_or(0), *entity) != nullptr;
      case CHECK_TYPE_SKILL_CASTIRNG:
        return IsChargingOrChannelling();
      default:
        return false;
    }
  }

  static void Describe(engine::TypeInfo<CompareNonValueNode>& type) {
    FIELDS(target, checkStautsType, buffID, controllStatus, controllStatusExist, otherStatus, otherStatusExist);
  }

  TargetRule target;
  int checkStautsType = 0;
  CLStateOOC controllStatus = CLStateOOC::stun;                // any but stun, imprisoned and silence counts as absent
  int otherStatus = 0;                                         // the tag of a counter of StateVO
  bool controllStatusExist = false, otherStatusExist = false;  // whether it asks for the state or for its absence
  std::string buffID;

 private:
  bool CheckControlState(const Ref<Entity>& unit) const {
    if (!unit) return false;
    const bool isPresent =
        controllStatus <= CLStateOOC::silence && unit->stateMngr.stateMngrOOC.isHasOOC(controllStatus);
    return isPresent == controllStatusExist;
  }

  bool IsChargingOrChannelling() const {
    const Skill* skill = entity->activeSkill.get();
    return skill && (skill->stage == Skill::STAGE_CHARGE || skill->stage == Skill::STAGE_CHANNEL);
  }
};

// Whether the unit has the buff that a tree argument names, or has exactly so many layers of it.
class CheckBuffNode : public UnitCondition {
 public:
  std::string OnInit() override {
    UnitCondition::OnInit();
    if (!entity) return "agent is null !!!";
    if (BuffIDStr.empty()) return "buff id is null !!";
    buffId_ = BehaviorUtil::GetBehaviorTreeArg(entity, BuffIDStr);
    return {};
  }

  bool OnCheck() override {
    if (!entity) return false;
    const BuffUtil::Buff buff = BuffUtil::GetBuff(buffId_, *entity);
    if (BuffLayerStr.empty()) return buff != nullptr;
    UtilLog::LogError("buffID: {}", buffId_);
    if (buff) UtilLog::LogError("bufflayer: {}", buff->layerCount());
    return std::to_string(buff ? buff->layerCount() : 0) == BuffLayerStr;
  }

  static void Describe(engine::TypeInfo<CheckBuffNode>& type) { FIELDS(BuffIDStr, BuffLayerStr); }

  std::string BuffIDStr;
  std::string BuffLayerStr;  // empty for any number of layers

 private:
  int64_t buffId_ = 0;
};

// Compares the command that the selected unit is carrying out.
class CompareBehaviorStatus : public UnitCondition {
 public:
  bool OnCheck() override {
    const Ref<Entity> unit = target.SelectUnit(entity);
    return unit && (AITreePool::instance().Item(unit->Owner())->type() == type) == isSame;
  }

  static void Describe(engine::TypeInfo<CompareBehaviorStatus>& type) {
    FIELDS(target);
    type.Field("commandType", &CompareBehaviorStatus::type);
    FIELDS(isSame);
  }

  TargetRule target;
  AITreeType type = AITreeType::Null;  // "commandType" in files, where "type" names the task
  bool isSame = false;
};

// --- actions; each fails when its rule selects no unit

class BuffOprNode : public InstantAction {
 public:
  enum Operation { add = 1, remove };

  static void Describe(engine::TypeInfo<BuffOprNode>& type) { FIELDS(opration, target, buffID); }

  int opration = add;
  TargetRule target;
  std::string buffID;

 private:
  bool Run() override {
    const Ref<Entity> unit = target.SelectUnit(entity);
    const std::optional<int64_t> id = engine::Text::ToInt64(buffID);
    if (!unit || !id) return false;
    if (opration == add) BuffUtil::AddBuff(*id, unit, entity, SpawnBuffs::SnapshotOf(*entity, unit->GetLevel()), 1);
    if (opration == remove) BuffUtil::RemoveBuff(*id, *unit);
    return true;
  }
};

class ModifyPropertyNode : public InstantAction {
 public:
  enum Operation { assignment = 1, increase, reduce };

  static void Describe(engine::TypeInfo<ModifyPropertyNode>& type) { FIELDS(opration, target, valueIndex, attrValue); }

  int opration = assignment;
  TargetRule target;
  int valueIndex = 0;  // of the attribute
  float attrValue = 0;

 private:
  bool Run() override {
    const Ref<Entity> unit = target.SelectUnit(entity);
    PropertiesVO* attributes = unit ? unit->GetProperty() : nullptr;
    if (!attributes) return false;
    const float value = Changed(attributes->GetValue(valueIndex));
    if (std::isfinite(value)) attributes->SetValue(valueIndex, value);
    return true;
  }

  float Changed(float value) const {
    if (opration == increase) return value + attrValue;
    if (opration == reduce) return value - attrValue;
    return opration == assignment ? attrValue : value;
  }
};

// Turns the unit's hatred on one of the selected units.
class RandomSelectEntityNode : public InstantAction {
 public:
  static void Describe(engine::TypeInfo<RandomSelectEntityNode>& type) { FIELDS(target, hatred); }

  TargetRule target;
  int hatred = 0;

 private:
  bool Run() override {
    const Target* selected = target.SelectUnits(entity);
    if (!selected || selected->entities.empty()) return false;
    const int count = static_cast<int>(selected->entities.size());
    entity->ExecHatredChange(selected->entities[engine::Random::Shared().Int(0, count)], hatred);
    return true;
  }
};

void RegisterUnitNodes(engine::TypeRegistry& types) {
  types.Add<CompareNonValueNode>();
  types.Add<CheckBuffNode>();
  types.Add<CompareBehaviorStatus>();
  types.Add<BuffOprNode>();
  types.Add<ModifyPropertyNode>();
  types.Add<RandomSelectEntityNode>();
}

}  // namespace Tolvane
