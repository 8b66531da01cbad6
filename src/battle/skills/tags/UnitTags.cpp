// The tags that read units into variables, or change them directly instead of through packs.
#include <ranges>

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/HeroVO.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

EntityList WithoutMissing(EntityList units) {
  std::erase_if(units, [](const Ref<Entity>& unit) { return !unit; });
  return units;
}

// The first unit of a code up to kCurrent, which is null when that unit is gone. None when there is nobody to ask: for
// another code, and for the summons of a caster that has none.
std::optional<Ref<Entity>> FirstUnit(const Skill& skill, int code) {
  if (code >= UnitCode::kCaster && code <= UnitCode::kEffectTarget) return PhaseUtil::FindTarget(skill, code);
  if (code == UnitCode::kCurrent) return skill.currentEffectTarget;
  if (code != UnitCode::kSummons) return std::nullopt;
  EntityList summons = EntityPool::GetInstance().GetItemSummon(skill.entity);
  return summons.empty() ? std::nullopt : std::optional(summons.front());
}

// Null for a number outside the array.
auto* At(auto& array, int64_t index) { return index >= 0 && index < std::ssize(array) ? &array[index] : nullptr; }

int* HeroSlot(int serial) { return HeroEntity::instance ? At(HeroEntity::instance->factorArr, serial) : nullptr; }

// --- Queries

// Stores what it finds in "Variable". When it finds nothing, the variable keeps its value.
class QueryPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const final {
    std::optional<ScriptValue> answer = Ask(skill, run);
    if (!answer) return;
    if (Logger::IsRecording())
      Logger::Debug(Logger::kSkill, this, "<" + phaseName + ">", AskedUnit(skill, run), AskedItem(run), *answer);
    variable_.Set(run, std::move(*answer));
  }
  virtual std::optional<ScriptValue> Ask(const Skill& skill, const ScriptRun& run) const = 0;
  // For the trace
  virtual Ref<Entity> AskedUnit(const Skill&, const ScriptRun&) const { return nullptr; }
  virtual int AskedItem(const ScriptRun&) const { return 0; }

  VariableParam variable_{this, "Variable"};
};

class GetTargetAttrPhase : public QueryPhase {
  std::optional<ScriptValue> Ask(const Skill& skill, const ScriptRun& run) const override {
    Ref<Entity> unit = FindUnit(skill, run);
    const PropertiesVO* attributes = unit ? unit->GetProperty() : nullptr;
    if (!attributes) return std::nullopt;
    int index = index_.GetInt(run);
    bool withAdditions = containAddValue_.GetInt(run) != 0;
    return withAdditions ? attributes->GetValueByAll(index, typeTag_.GetInt(run)) : attributes->GetValue(index);
  }

  Ref<Entity> AskedUnit(const Skill& skill, const ScriptRun& run) const override { return FindUnit(skill, run); }
  int AskedItem(const ScriptRun& run) const override { return index_.GetInt(run); }

  Ref<Entity> FindUnit(const Skill& skill, const ScriptRun& run) const {
    int code = targetType_.GetInt(run);
    if (code != UnitCode::kListed) return FirstUnit(skill, code).value_or(nullptr);
    EntityList listed = UnitCode::Units(run, code, list_.GetObject(run));
    return listed.empty() ? nullptr : listed.front();
  }

  Param targetType_{this, "TargetType"}, list_{this, "Target"}, index_{this, "AttributeType"};
  Param typeTag_{this, "TypeTag"}, containAddValue_{this, "ContainAddValue"};
};

class GetPlayerAttrPhase : public QueryPhase {
  std::optional<ScriptValue> Ask(const Skill&, const ScriptRun& run) const override {
    const int* attribute = At(BattleDataStore::GetInstance().GetHeroVO()->playerAttr, int64_t{type_.GetInt(run)} - 1);
    if (!attribute) return std::nullopt;
    return static_cast<float>(*attribute);
  }

  Param type_{this, "AttributeType"};
};

class GetBuffLayerPhase : public QueryPhase {
  std::optional<ScriptValue> Ask(const Skill& skill, const ScriptRun& run) const override {
    int code = targetType_.GetInt(run);
    if (code == UnitCode::kListed) return 0.0f;
    std::optional<Ref<Entity>> unit = FirstUnit(skill, code);
    if (!unit) return std::nullopt;
    auto buff = *unit ? BuffUtil::GetBuff(buffID_.GetLong(run), **unit) : nullptr;
    return static_cast<float>(buff ? buff->layerCount() : 0);
  }

  Param targetType_{this, "TargetType"}, buffID_{this, "BuffID"};
};

class GetTargetControlStatePhase : public QueryPhase {
  enum StateType { kStunned = 1, kSilenced, kImprisoned, kDead };

  std::optional<ScriptValue> Ask(const Skill& skill, const ScriptRun& run) const override {
    int code = targetType_.GetInt(run);
    if (code == UnitCode::kListed) UtilLog::LogError("Not support this type");
    std::optional<Ref<Entity>> unit = code <= UnitCode::kSummons ? FirstUnit(skill, code) : std::nullopt;
    if (!unit) return std::nullopt;
    return int32_t{*unit && IsInState(**unit, stateType_.GetInt(run))};
  }

  static bool IsInState(const Entity& unit, int type) {
    return (type == kStunned && unit.stateMngr.IsStuned()) || (type == kSilenced && unit.stateMngr.IsSilenced()) ||
           (type == kImprisoned && unit.stateMngr.IsImprisoned()) || (type == kDead && unit.isDead());
  }

  Param targetType_{this, "TargetType"}, stateType_{this, "StateType"};
};

class GetRealTimeInfoPhase : public QueryPhase {
  std::optional<ScriptValue> Ask(const Skill&, const ScriptRun& run) const override {
    const int* slot = HeroSlot(serial_.GetInt(run));
    if (!slot) return std::nullopt;
    return static_cast<float>(*slot);
  }
  Ref<Entity> AskedUnit(const Skill&, const ScriptRun&) const override { return HeroEntity::instance; }
  int AskedItem(const ScriptRun& run) const override { return serial_.GetInt(run); }

  Param serial_{this, "Serial"};
};

class GetSettingPlayAnimationPhase : public QueryPhase {
  std::optional<ScriptValue> Ask(const Skill&, const ScriptRun&) const override {
    return int32_t{MngrData::instance().IsSkillAnimShow()};
  }
};

// --- Changes

class SetTargetAttrPhase : public SkillPhase {
  void Apply(Skill&, ScriptRun& run) const override {
    int code = targetType_.GetInt(run);
    int index = index_.GetInt(run);
    int typeTag = typeTag_.GetInt(run);
    float value = value_.GetFloat(run);
    if (code == UnitCode::kCurrent || !std::isfinite(value)) return;

    bool skipsDead = code == UnitCode::kReleaseTarget || code == UnitCode::kEffectTarget;
    const EntityList units = UnitCode::Units(run, code, run.fields.GetVaiable(list_.Variable()));
    for (const Ref<Entity>& unit : units | std::views::reverse) {
      PropertiesVO* attributes = unit->GetProperty();
      if (attributes && !(skipsDead && unit->isDead())) attributes->SetValue(index, value, typeTag);
    }
    Logger::Debug(Logger::kSkill, this, "<SetTargetAttr>", index, value, units);
  }

  Param targetType_{this, "TargetType"}, index_{this, "AttributeType"};
  Param value_{this, "AttributeValue"}, typeTag_{this, "TypeTag"};
  VariableParam list_{this, "Target"};
};

class SetRealTimeInfoPhase : public SkillPhase {
  void Apply(Skill&, ScriptRun& run) const override {
    if (int* slot = HeroSlot(serial_.GetInt(run))) *slot = value_.GetInt(run);
  }

  Param serial_{this, "Serial"}, value_{this, "Value"};
};

// Adds to the power of the hero's servants.
class ModifyEnegyPhase : public SkillPhase {
  void Apply(Skill&, ScriptRun& run) const override {
    float value = value_.GetFloat(run);
    if (!HeroEntity::instance || !std::isfinite(value)) return;
    HeroEntity::instance->GetBuildPowerAndSharp().ModifyServantPower(type_.GetInt(run), value, servantID_.GetLong(run));
    Logger::Debug(Logger::kSkill, this, "<ModifyEnegy>", value);
  }

  Param type_{this, "TargetServantType"}, value_{this, "ModifyValue"}, servantID_{this, "ServantID"};
};

class ModifySharpnessPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    if (!skill.currentEffectTarget || !skill.currentEffectTarget->IsHero() || !HeroEntity::instance) return;
    int value = value_.GetInt(run);
    HeroEntity::instance->GetBuildPowerAndSharp().ModifyWeaponSharp(type_.GetInt(run), value, weaponID_.GetLong(run),
                                                                    amendType_.GetInt(run));
    Logger::Debug(Logger::kSkill, this, "<ModifySharpness>", value);
  }

  Param type_{this, "TargetWeaponType"}, value_{this, "ModifyValue"};
  Param weaponID_{this, "WeaponID"}, amendType_{this, "AmendType"};
};

class ModifyMassPhase : public SkillPhase {
  static constexpr int MASS_NORMAL = 1;

  void Apply(Skill& skill, ScriptRun& run) const override {
    int massType = massType_.GetInt(run);
    for (const Ref<Entity>& unit : UnitCode::Targets(skill, targetType_.GetInt(run))) {
      if (unit->actionMngr)
        unit->actionMngr->SetMassState(massType == MASS_NORMAL ? MassState::Stand : MassState::Skill);
    }
    Logger::Debug(Logger::kSkill, this, "<ModifyMass>", massType);
  }

  Param targetType_{this, "TargetType"}, massType_{this, "MassType"};
};

class CanDiePhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun&) const override {
    skill.entity->SetCanNotDieFlag(false);
    Logger::Debug(Logger::kSkill, this, "<CanDie>");
  }
};

class CanNotDiePhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun&) const override {
    skill.entity->SetCanNotDieFlag(true);
    Logger::Debug(Logger::kSkill, this, "<CanNotDie>");
  }
};

// Kills the units of the effect target outright.
class SentenceToDeathPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun&) const override {
    for (const Ref<Entity>& unit : skill.effectTarget.GetEntities()) {
      if (unit) unit->ExecDeath();  // an earlier one may have taken it along
    }
    Logger::Debug(Logger::kSkill, this, "<SentenceToDeath>");
  }
};

}  // namespace

EntityList UnitCode::Targets(const Skill& skill, int code) {
  return WithoutMissing(PhaseUtil::GetEntityListByType(skill, code));
}

EntityList UnitCode::Units(const ScriptRun& run, int code, const ScriptValue& list) {
  if (code == kSummons) return WithoutMissing(EntityPool::GetInstance().GetItemSummon(run.skill->entity));
  if (code == kCurrent) return WithoutMissing({run.skill->currentEffectTarget});
  if (code != kListed) return Targets(*run.skill, code);
  return list.As<EntityList>() ? WithoutMissing(*list.As<EntityList>()) : EntityList();
}

void AddUnitTags(TagTable& tags) {
  tags.Add<GetTargetAttrPhase>("GetTargetAttr");
  tags.Add<GetPlayerAttrPhase>("GetPlayerAttr");
  tags.Add<GetBuffLayerPhase>("GetBuffLayer");
  tags.Add<GetTargetControlStatePhase>("GetTargetControlState");
  tags.Add<GetRealTimeInfoPhase>("GetRealTimeInfo");
  tags.Add<GetSettingPlayAnimationPhase>("GetSettingPlayAnimation");
  tags.Add<SetTargetAttrPhase>("SetTargetAttr");
  tags.Add<SetRealTimeInfoPhase>("SetRealTimeInfo");
  tags.Add<ModifyEnegyPhase>("ModifyEnegy");
  tags.Add<ModifySharpnessPhase>("ModifySharpness");
  tags.Add<ModifyMassPhase>("ModifyMass");
  tags.Add<CanDiePhase>("CanDie");
  tags.Add<CanNotDiePhase>("CanNotDie");
  tags.Add<SentenceToDeathPhase>("SentenceToDeath");
}

}  // namespace Tolvane
