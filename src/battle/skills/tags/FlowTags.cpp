// The tags that start, end and steer casts, or signal to the level and the tutorial.
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/CastNesting.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/units/Entity.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

class CastSkillPhase : public SkillPhase {
  void Apply(Skill&, ScriptRun& run) const override {
    int64_t spellID = spellID_.GetLong(run);
    for (const Ref<Entity>& unit : UnitCode::Units(run, targetType_.GetInt(run), list_.GetObject(run))) {
      if (unit) unit->ReleaseSkill(spellID);  // an earlier cast may have removed it
    }
    Logger::Debug(Logger::kSkill, this, "<CastSpell>", spellID);
  }

  Param targetType_{this, "TargetType"}, list_{this, "Target"}, spellID_{this, "SpellID"};
};

class InteruptSkillPhase : public SkillPhase {
  static constexpr int kAnySkill = 1, kNamedSkill = 2;

  void Apply(Skill& skill, ScriptRun& run) const override {
    int type = interruptType_.GetInt(run);
    for (const Ref<Entity>& unit : UnitCode::Targets(skill, targetType_.GetInt(run))) {
      Skill* active = unit && !unit->isDead() ? unit->activeSkill.get() : nullptr;
      if (!active) continue;
      if (type == kAnySkill) {
        active->OnInteruptPoint();
      } else if (type == kNamedSkill && active->property.id == spellID_.GetLong(run)) {
        active->OnInteruptPoint(performance_.GetString(run));
      }
    }
  }

  Param targetType_{this, "TargetType"}, interruptType_{this, "InterruptType"};
  Param spellID_{this, "SpellID"}, performance_{this, "InterruptPerformance"};
};

// Whatever else it does, it is the last tag of its function to run.
class AdjustProcessPhase : public SkillPhase {
  static constexpr int ADJUST_TYPE_INTERUUPT = 1, ADJUST_TYPE_GOTO = 3, ADJUST_TYPE_INVOKE = 4;  // 2 only returns
  static constexpr int POINT_TYPE_START = 1, POINT_TYPE_RELEASE = 2, POINT_TYPE_END = 3;
  static constexpr int kEffectTimeline = 1;

  void Apply(Skill& skill, ScriptRun& run) const override {
    int type = type_.GetInt(run);
    int point = point_.GetInt(run);
    int timeline = timeline_.GetInt(run);
    run.funcField.needReturn = true;
    if (type == ADJUST_TYPE_INTERUUPT) skill.OnInteruptPoint();
    if (type == ADJUST_TYPE_GOTO) skill.timeLine.GoToPoint(point, timeline == kEffectTimeline);
    if (type == ADJUST_TYPE_INVOKE) RunPoint(skill, point);
    Logger::Debug(Logger::kSkill, this, "<AdjustProcess>", type, point, timeline);
  }

  static void RunPoint(Skill& skill, int point) {
    CastNesting nesting(skill.property.id);  // the point may lead straight back to this tag
    if (!nesting.IsAllowed()) return;
    if (point == POINT_TYPE_START) skill.OnStartPoint();
    if (point == POINT_TYPE_RELEASE) skill.OnReleasePoint();
    if (point == POINT_TYPE_END) skill.OnEndPoint();
  }

  Param type_{this, "AdjustType"}, point_{this, "AdjustArgu1"}, timeline_{this, "AdjustArgu2"};
};

// Timer 0 measures the hero's common attack; see Skill::attackCD.
class OpenTimerPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    if (serial_.GetInt(run) != 0) return;
    skill.isTimeCDStart = true;
    skill.attackCD = 0;
  }

  Param serial_{this, "Serial"};
};

// Scripts put sound ids together with it, from the prefix 99 and an argument.
class LinkStringPhase : public SkillPhase {
  void OnInit(const ScriptNode& node) override {
    SkillPhase::OnInit(node);
    if (first_.Text() == "99" && second_.Text() == "0")
      UtilLog::LogError("{} miss sound :{}", node.TemplateID(), node.ToString());
  }

  void Apply(Skill&, ScriptRun& run) const override {
    variable_.Set(run, first_.GetString(run) + second_.GetString(run) + third_.GetString(run));
  }

  VariableParam variable_{this, "Variable"};
  Param first_{this, "String1"}, second_{this, "String2"}, third_{this, "String3"};
};

// A boss calls the next group of its own wave.
class NextWavePhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun&) const override {
    auto zone = Mirel::Level::BattleFieldManager::GetInstance().GetZoneInBattle();
    if (zone && skill.entity->IsMonster()) zone->SpawnBossSkillWave(skill.entity, 0);
  }
};

// Lets a lesson that waits for this skill go on.
class GetNextPhase : public SkillPhase {
  void Apply(Skill&, ScriptRun&) const override {
    Framework::Event::EventEngine::FireEvent_UIGuide(Mirel::Guide::Event::CombatUnitCallEvent());
  }
};

}  // namespace

void AddFlowTags(TagTable& tags) {
  tags.Add<CastSkillPhase>("CastSpell");
  tags.Add<InteruptSkillPhase>("InterruptSpell");
  tags.Add<AdjustProcessPhase>("AdjustProcess");
  tags.Add<OpenTimerPhase>("OpenTimer");
  tags.Add<LinkStringPhase>("LinkString");
  tags.Add<NextWavePhase>("NextWave");
  tags.Add<GetNextPhase>("GetNext");
}

}  // namespace Tolvane
