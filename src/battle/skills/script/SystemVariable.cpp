/*
 * Resolves an "@" name once, when the script is built, so that a read at run time does no text
 * work. The constructor tries the numbered argument and link forms first and then the table of
 * fixed names, which gives a reader function. A name found in neither keeps the zero defaults and
 * therefore reads as 0. Read takes the state of the cast from the scope and either calls the
 * reader or fetches the argument or level from the cast's own or a linked skill.
 */
#include "battle/skills/script/SystemVariable.h"

#include <charconv>
#include <glm/geometric.hpp>

#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ServantVO.h"

namespace Tolvane {
namespace {

using System = SkillSystemProperty;
using Reader = ScriptValue (*)(const System&);

// The field is a template argument, so each instance is a plain function whose address fits the
// reader table. Counter and Distance work the same way.
template <auto field>
ScriptValue EventValue(const System& system) {
  return system.skill.valueParam.*field;
}

template <auto field>
ScriptValue Counter(const System& system) {
  return system.*field;
}

template <auto field>
ScriptValue Distance(const System& system) {
  return system.*field * kScriptUnitsPerMetre;
}

// The cast covers both branches, so the 0 given without a hero has the same type as a real value.
template <class Result, auto getter>
ScriptValue Sharpness(const System&) {
  return static_cast<Result>(HeroEntity::instance ? (HeroEntity::instance->GetBuildPowerAndSharp().*getter)() : 0);
}

// Of the servant whose weapon the hero holds.
template <auto member>
ScriptValue Weapon(const System&) {
  // Without a hero or a current servant the result is 0. std::invoke lets the template take a data
  // member or a getter alike.
  auto servant = HeroEntity::instance ? HeroEntity::instance->CurrentServant() : nullptr;
  return servant ? ScriptValue(std::invoke(member, *servant)) : ScriptValue(0);
}

// An id that reads as 0 becomes a plain integer 0, whatever type the record holds it in. Other ids
// pass through unchanged.
ScriptValue WeaponID(const System& system) {
  ScriptValue id = Weapon<&ServantVO::weaponID>(system);
  return id.ToLong() == 0 ? ScriptValue(0) : id;
}

ScriptValue MonsterTypeOf(Ref<Entity> unit) { return unit && unit->IsMonster() ? unit->entityType() : 0; }

// From the caster's feet to the target's, neither normalized nor flattened, so a difference in
// height stays in it.
Vec3 ToReleaseTarget(const Skill& skill) {
  return skill.releaseTarget.GetTargetFeetPosition() - skill.entity->feetPosition();
}

// The stored distance is returned even when the release target is empty; that only changes what is
// logged.
ScriptValue SelfTargetDistance(const System& system) {
  ScriptValue distance = Distance<&System::selfTargetDistance>(system);
  if (system.skill.releaseTarget.IsEmpty()) {
    Logger::Error(Logger::kSkill, &system, "[Skill: SYS_distance_ERROR]");
  } else {
    Logger::Error(Logger::kSkill, &system, "[Skill: SYS_distance]", distance);
  }
  return distance;
}

// In metres, unlike the other distances.
ScriptValue BlockDistance(const System& system) {
  constexpr float kProbeLength = 100;
  constexpr int kNoBlock = 999;
  const Skill& skill = system.skill;
  Vec3 from = skill.entity->feetPosition();
  // The probe starts at the caster and runs on through the target, but the result is measured from
  // the target. On a straight level line with the target at 5 m, a hit at 12 m gives 7 and a hit
  // at 3 m gives 2, since the distance has no sign.
  std::optional<Vec3> block =
      Utils::HitBlockPoint(from, from + engine::Normalize(ToReleaseTarget(skill)) * kProbeLength);
  if (!block) return kNoBlock;
  return glm::distance(*block, skill.releaseTarget.GetTargetFeetPosition());
}

ScriptValue AngleToTargetsFacing(const System& system) {
  Vec3 facing = system.skill.releaseTarget.GetTargetRotate();
  // The angle is smallest when the caster stands behind the target and largest when the target
  // faces the caster. A target without a facing gives 0, the same as standing right behind it.
  return Utils::IsVectorEmpty(facing) ? 0.0f : engine::Angle(ToReleaseTarget(system.skill), facing);
}

ScriptValue SignedAngleToTarget(const System& system) {
  Vec3 facing = system.skill.entity->fixedForward();
  Vec3 toTarget = ToReleaseTarget(system.skill);
  float angle = engine::Angle(facing, toTarget);
  // The sign comes from the vertical part of the cross product. Facing (0,0,1) with the target
  // towards (1,0,0) gives y = 1 and a positive angle; a target towards (-1,0,0) gives y = -1 and a
  // negative one. Straight ahead or behind, y is 0 and the angle stays positive.
  return glm::cross(facing, toTarget).y < 0 ? -angle : angle;
}

// Despite its name, of the release target.
ScriptValue TargetRadius(const System& system) {
  constexpr float kDefaultRadius = 0.5f;
  return system.skill.releaseTarget.GetCapsuleRadius().value_or(kDefaultRadius);
}

// Searched in order and by exact, case-sensitive name, but only while a script is being built. The
// lambdas capture nothing, which is what lets them convert to reader pointers.
constexpr std::pair<std::string_view, Reader> kReaders[] = {
    {"@EVENT_ARGUMENT1", EventValue<&EventValueParam::physicDamage>},
    {"@EVENT_ARGUMENT2", EventValue<&EventValueParam::magicDamage>},
    {"@EVENT_ARGUMENT3", EventValue<&EventValueParam::solidDamage>},
    {"@EVENT_ARGUMENT4", EventValue<&EventValueParam::heal>},
    {"@EVENT_ARGUMENT5", EventValue<&EventValueParam::weaponSharpChangeValue>},
    {"@EVENT_ARGUMENT6", EventValue<&EventValueParam::weaponType>},
    {"@EVENT_ARGUMENT7", EventValue<&EventValueParam::physicDamageOrigin>},
    {"@EVENT_ARGUMENT8", EventValue<&EventValueParam::magicDamageOrigin>},
    {"@EVENT_ARGUMENT9", EventValue<&EventValueParam::solidDamageOrigin>},
    {"@EVENT_ARGUMENT10", EventValue<&EventValueParam::buffAllOrigin>},
    {"@EVENT_ARGUMENT11", EventValue<&EventValueParam::buffPassedTime>},
    {"@EVENT_ARGUMENT12", EventValue<&EventValueParam::buffLayer>},
    {"@EVENT_ARGUMENT13", EventValue<&EventValueParam::overheal>},
    {"@EVENT_ARGUMENT14", EventValue<&EventValueParam::overhealtype>},

    {"@HIT_EFFECTS", [](const System& s) -> ScriptValue { return s.skill.property.hitEffects; }},
    {"@SKILL_LEVEL", [](const System& s) -> ScriptValue { return s.skill.property.level; }},
    {"@SKILL_BUFF_LAYER", [](const System& s) -> ScriptValue { return s.skill.triggeredBuffLayer; }},

    {"@SKILL_EFFECT_POINT_COUNT_RUN", Counter<&System::effectPointIndex>},
    {"@SKILL_EFFECT_POINT_COUNT_LIST", Counter<&System::effectPointLoopIndex>},
    {"@SKILL_PERFORMANCE_POINT_RUN", Counter<&System::performancePointIndex>},
    {"@SKILL_PERFORMANCE_POINT_LIST", Counter<&System::performancePointLoopIndex>},
    {"@SKILL_EFFECT_POINT_TARGET_COUNT_HIT", Counter<&System::lastHitCount>},
    {"@SKILL_EFFECT_POINT_TARGET_COUNT_DODGE", Counter<&System::lastDodgeCount>},
    {"@SKILL_EFFECT_POINT_TARGET_COUNT_CRIT", Counter<&System::lastCritCount>},

    {"@SELF_TYPE", [](const System& s) { return MonsterTypeOf(s.skill.entity); }},
    {"@RELEASETARGET_TYPE", [](const System& s) { return MonsterTypeOf(s.skill.releaseTarget.GetSingleTarget()); }},
    {"@RELEASE_TARGET_ALIVE", [](const System& s) -> ScriptValue { return s.skill.releaseTarget.GetCount(); }},
    {"@EFFECT_TARGET_ALIVE", [](const System& s) -> ScriptValue { return s.skill.effectTarget.GetCount(); }},
    {"@EFFECTTARGET_RADIUS", TargetRadius},

    {"@SKILL_TARGET_DISTANCE_EVENTTARGET_EFFECTTARGET", Distance<&System::eventTargetDistance>},
    {"@SKILL_TARGET_DISTANCE_RELEASETARGET_EFFECTTARGET", Distance<&System::releaseTargetDistance>},
    {"@SKILL_TARGET_DISTANCE_SELF_RELEASETARGET", SelfTargetDistance},
    {"@DISTANCE_RELEASETARGET_BLOCK", BlockDistance},
    {"@ANGLE_RELEASETARGET_SELF", AngleToTargetsFacing},
    {"@ANGLE_RELEASETARGET_SELF_360", SignedAngleToTarget},

    {"@WEAPON_SHARPNESS", Sharpness<float, &BuildPowerAndSharp::GetCurrentWeaponSharp>},
    {"@WEAPON_SHARPNESS_MAX", Sharpness<int32_t, &BuildPowerAndSharp::GetCurrentWeaponSharpMax>},
    {"@WEAPON_SHARPNESS_CUT_IN", Sharpness<float, &BuildPowerAndSharp::GetCurrentWeaponEnterSharp>},
    {"@WEAPON_ATTACK_SPEED", Weapon<&ServantVO::weaponAttackSpeed>},
    {"@WEAPON_ATTACK_TYPE", Weapon<&ServantVO::weaponType>},
    {"@WEAPON_ID", WeaponID},
};

// Consumes `prefix` and a number from 1 to `max` without leading zeros. Returns 0, consuming nothing, otherwise.
int TakeNumbered(std::string_view& text, std::string_view prefix, int max) {
  // A leading zero is refused here because the parser below would accept "07" as 7.
  if (!text.starts_with(prefix) || text.substr(prefix.size()).starts_with('0')) return 0;
  int number = 0;
  const char* end = std::from_chars(text.data() + prefix.size(), text.data() + text.size(), number).ptr;
  // This also covers a missing number and one too large for an int, since from_chars leaves the 0
  // in place for both.
  if (number < 1 || number > max) return 0;
  // The text is cut only on success, so the caller can go on with the same view.
  // "@LINK2_ARGUMENT7" loses six characters and leaves "_ARGUMENT7".
  text.remove_prefix(end - text.data());
  return number;
}

}  // namespace

SystemVariable::SystemVariable(std::string_view name) {
  if (ResolveArgumentOrLink(name)) return;
  auto found = std::ranges::find(kReaders, name, &std::pair<std::string_view, Reader>::first);
  if (found != std::end(kReaders)) reader_ = found->second;
}

// "@ARGUMENT7", "@LINK2_ARGUMENT7" or "@LINK2_SKILL_LEVEL".
bool SystemVariable::ResolveArgumentOrLink(std::string_view name) {
  int link = TakeNumbered(name, "@LINK", std::tuple_size_v<decltype(SkillProperty::linkSkill)>);
  int argument = TakeNumbered(name, link ? "_ARGUMENT" : "@ARGUMENT", EffectArguments::kLast);
  // After an argument nothing may follow, so "@ARGUMENT7x" is refused. Without an argument only a
  // link followed by exactly "_SKILL_LEVEL" passes; a plain "@SKILL_LEVEL" has no link and is left
  // to the table.
  if (argument ? !name.empty() : !link || name != "_SKILL_LEVEL") return false;
  link_ = static_cast<int8_t>(link);
  argument_ = static_cast<int8_t>(argument);
  return true;
}

ScriptValue SystemVariable::Read(const NameSpace& scope) const {
  if (!scope.systemProperty) throw ScriptError("\"@\" names exist only in skill scripts");
  return Read(*scope.systemProperty);
}

ScriptValue SystemVariable::Read(const SkillSystemProperty& system) const {
  if (reader_) return reader_(system);
  const SkillProperty* property = &system.skill.property;
  if (link_) {
    // Links are numbered from 1 and the slots from 0, so "@LINK2" asks for slot 1. The lookup is
    // made at each read because the linked skill depends on the cast. A link to no known skill
    // leaves a null property, which reads as 0 below.
    const SkillTPL* linked = SkillTPLManager::GetInstance().GetSkillTPL(property->GetLinkSpell(link_ - 1));
    property = linked ? &linked->property : nullptr;
  }
  // An unknown name has neither link nor argument and ends here with 0.
  if (!argument_) return link_ && property ? property->level : 0;
  int64_t value = property ? property->param.Long(argument_) : 0;
  if (argument_ <= EffectArguments::kLastLong) return value;
  // Arguments after the last long one keep only their low 32 bits: 4294967301 reads as 5.
  return static_cast<int32_t>(value);
}

}  // namespace Tolvane
