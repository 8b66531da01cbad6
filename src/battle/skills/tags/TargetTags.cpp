// The tags that choose what a cast acts on, and the loop over what they have chosen.
#include <glm/geometric.hpp>

#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/PhaseUtil.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/records/AgentVO.h"

namespace Tolvane {
namespace {

// Starts a new effect target, which its "RangeSelect" children fill.
class RangeListPhase : public SkillComposePhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    skill.effectTarget.Clear();
    RunSubPhaseList(run);
    skill.systemProperty.InvokeGetCurrentDistance();
    Logger::Debug(Logger::kSkill, this, "<RangeList>", skill.effectTarget);
  }
};

// Adds the units of one shape to the effect target.
class RangeSelectPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    auto rounded = [&](const Param& argument) { return engine::RoundEven(argument.GetFloat(run)); };
    const int type = rangeType_.GetInt(run);
    const int args[] = {rounded(arg1_), rounded(arg2_), rounded(arg3_), rounded(arg4_)};
    SelectorUtil::DoSelectRangeEntity(skill, type, args[0], args[1], args[2], args[3]);
    const Target& chosen = skill.effectTarget;
    Logger::Debug(Logger::kSkill, this, "<RangeSelect>", type, args[0], args[1], args[2], args[3], chosen.HoldsUnits(),
                  chosen.HoldsUnits() ? chosen.entities.size() : chosen.points.size(), chosen.entities);
  }

  Param rangeType_{this, "RangeType"};
  Param arg1_{this, "RangeArgu1"}, arg2_{this, "RangeArgu2"}, arg3_{this, "RangeArgu3"}, arg4_{this, "RangeArgu4"};
};

// Runs its children, then narrows the effect target by camp, position or chance.
class TargetSelectPhase : public SkillComposePhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    RunSubPhaseList(run);
    const int type = type_.GetInt(run);
    const int args[] = {arg1_.GetInt(run), arg2_.GetInt(run), arg3_.GetInt(run), arg4_.GetInt(run), arg5_.GetInt(run)};
    SelectorUtil::DoSelectRangeTargetsSecondery(*skill.entity, skill.releaseTarget, skill.effectTarget, type, args[0],
                                                args[1], args[2], args[3], args[4]);
    skill.systemProperty.InvokeGetCurrentDistance();
    const EntityList& chosen = skill.effectTarget.entities;
    Logger::Debug(Logger::kSkill, this, "<TargetSelect>", type, args[0], args[1], args[2], args[3], args[4],
                  chosen.size(), chosen);
  }

  Param type_{this, "TargetType"};
  Param arg1_{this, "TargetArgu1"}, arg2_{this, "TargetArgu2"}, arg3_{this, "TargetArgu3"};
  Param arg4_{this, "TargetArgu4"}, arg5_{this, "TargetArgu5"};
};

// Runs its children once for each unit or point of the effect target, the last one first.
class EffectListPhase : public SkillComposePhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    Logger::Debug(Logger::kSkill, this, "<EffectList>");
    if (skill.effectTarget.HoldsUnits()) {
      FromLastToFirst(skill.effectTarget.entities, [&](Ref<Entity> unit) { RunForUnit(unit, skill, run); });
    } else {
      FromLastToFirst(skill.effectTarget.points, [&](Vec3 point) {
        skill.currentEffectTargetPoint = point;
        RunAt(point, skill, run);
      });
    }
  }

  // The children may select anew, and so shorten the list under the walk.
  static void FromLastToFirst(const auto& list, auto visit) {
    for (size_t i = list.size(); i-- > 0;) {
      if (i < list.size()) visit(list[i]);
    }
  }

  void RunForUnit(Ref<Entity> unit, Skill& skill, ScriptRun& run) const {
    if (!unit) return;
    skill.currentEffectTarget = unit;
    RunAt(unit->feetPosition(), skill, run);
    skill.systemProperty.Calulate();
  }

  void RunAt(Vec3 position, Skill& skill, ScriptRun& run) const {
    skill.systemProperty.releaseTargetDistance = glm::distance(position, skill.releaseTarget.GetTargetFeetPosition());
    skill.systemProperty.eventTargetDistance = glm::distance(position, skill.eventTarget.GetTargetFeetPosition());
    RunSubPhaseList(run);
  }
};

class ReleaseRulePhase : public SkillPhase {
 protected:
  ReleaseTargetParam Rule(const ScriptRun& run) const {
    return {type_.GetInt(run), arg1_.GetInt(run), arg2_.GetInt(run),
            arg3_.GetInt(run), arg4_.GetInt(run), arg5_.GetLong(run)};
  }

 private:
  Param type_{this, "ReleaseTargetType"};
  Param arg1_{this, "ReleaseTargetArgu1"}, arg2_{this, "ReleaseTargetArgu2"}, arg3_{this, "ReleaseTargetArgu3"};
  Param arg4_{this, "ReleaseTargetArgu4"}, arg5_{this, "ReleaseTargetArgu5"};
};

// Aims the cast anew.
class ReleaseTargetSelectPhase : public ReleaseRulePhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    skill.releaseTarget = SelectorUtil::DoSelectReleaseTarget(*skill.entity, Rule(run), &skill.eventTarget);
    Logger::Debug(Logger::kSkill, this, "<ReleaseTargetSelect>", skill.releaseTarget);
  }
};

// Gives the current effect unit another unit to fight.
class ModifyCurrentTargetPhase : public ReleaseRulePhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    Target selection = SelectorUtil::DoSelectReleaseTarget(*skill.entity, Rule(run));
    Ref<Entity> unit = skill.currentEffectTarget;
    Ref<Entity> target = selection.GetSingleTarget();
    if (!target || !unit || unit == target || KeepsItsTarget(*unit)) return;
    unit->currentTarget = target;
    Logger::Debug(Logger::kSkill, this, "<ModifyCurrentTarget>", "currentTarget::", unit->currentTarget);
  }

  static bool KeepsItsTarget(const Entity& unit) {
    if (!unit.IsAgent()) return false;
    const auto& record = static_cast<const AgentEntity&>(unit).agentVO;
    return record && !record->isCanChangeCurrentTarget;
  }
};

// Stores a list of units in a variable.
class GetTargetPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    int type = targetType_.GetInt(run);
    EntityList units;
    if (type >= UnitCode::kCaster && type <= UnitCode::kEffectTarget) units = {PhaseUtil::FindTarget(skill, type)};
    if (type == UnitCode::kSummons) units = Summons(skill.entity, summonID_.GetLong(run));
    Logger::Debug(Logger::kSkill, this, "<GetTarget>", units);
    variable_.Set(run, std::move(units));
  }

  static EntityList Summons(Ref<Entity> caster, int64_t id) {
    Ref<Entity> master = caster->IsAgent() ? caster->Master() : caster;
    EntityList summons = master ? EntityPool::GetInstance().GetItemSummon(master) : EntityList();
    std::erase_if(summons, [id](const Ref<Entity>& summon) { return !summon || summon->GetID() != id; });
    return summons;
  }

  VariableParam variable_{this, "Variable"};
  Param targetType_{this, "TargetType"}, summonID_{this, "SummonID"};
};

}  // namespace

void AddTargetTags(TagTable& tags) {
  tags.Add<RangeListPhase>("RangeList");
  tags.Add<RangeSelectPhase>("RangeSelect");
  tags.Add<TargetSelectPhase>("TargetSelect");
  tags.Add<EffectListPhase>("EffectList");
  tags.Add<ReleaseTargetSelectPhase>("ReleaseTargetSelect");
  tags.Add<ModifyCurrentTargetPhase>("ModifyCurrentTarget");
  tags.Add<GetTargetPhase>("GetTarget");
}

}  // namespace Tolvane
