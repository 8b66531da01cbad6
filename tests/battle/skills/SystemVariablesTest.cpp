#include "battle/skills/SkillField.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/MonsterVO.h"

namespace Tolvane {
namespace {

ParamsVO Arguments(int64_t base) {
  auto arguments = std::make_shared<EffectArguments>();
  for (int number = 1; number <= EffectArguments::kLast; ++number) arguments->numbers[number] = base + number;
  return {.paramDic = arguments};
}

using Cases = std::initializer_list<std::pair<const char*, ScriptValue>>;

// Compares the types too: a 64-bit id must never pass through a float.
void ExpectValues(const Skill& cast, Cases cases) {
  for (const auto& [name, expected] : cases) {
    ScriptValue value = cast.systemProperty.GetVariableValue(name);
    if (expected.As<float>() && value.As<float>()) {
      EXPECT_NEAR(value.ToFloat(), expected.ToFloat(), 0.01) << name;
    } else {
      EXPECT_TRUE(value == expected) << name << " is " << value.ToString();
    }
  }
}

TEST(SystemVariables, ArgumentsOfTheSkillAndOfItsLinks) {
  SkillField field;
  field.Define("", {.id = 20, .level = 4, .param = Arguments(200)});
  auto cast = field.Run("", {.level = 3, .param = Arguments(100), .hitEffects = 9810000002, .linkSkill = {99, 20}});
  cast->triggeredBuffLayer = 6;
  ExpectValues(*cast, {{"@ARGUMENT2", int64_t{102}},
                       {"@ARGUMENT4", 104},
                       {"@ARGUMENT30", 130},
                       {"@SKILL_LEVEL", 3},
                       {"@SKILL_BUFF_LAYER", 6},
                       {"@HIT_EFFECTS", int64_t{9810000002}},
                       {"@LINK2_SKILL_LEVEL", 4},
                       {"@LINK2_ARGUMENT3", int64_t{203}},
                       {"@LINK2_ARGUMENT12", 212},
                       {"@LINK1_ARGUMENT1", int64_t{0}},
                       {"@LINK3_SKILL_LEVEL", 0}});
  for (const char* unknown : {"@ARGUMENT0", "@ARGUMENT04", "@ARGUMENT31", "@ARGUMENT4x", "@ARGUMENT", "@LINK2",
                              "@LINK11_SKILL_LEVEL", "@LINK2_ARGUMENT31", "@skill_level", "@"})
    ExpectValues(*cast, {{unknown, 0}});
}

TEST(SystemVariables, ValuesOfTheCausingEvent) {
  SkillField field;
  const EventValueParam values{.physicDamage = 1,
                               .magicDamage = 2,
                               .solidDamage = 3,
                               .heal = 4,
                               .overheal = 13,
                               .overhealtype = 14,
                               .weaponSharpChangeValue = 5,
                               .weaponType = 6,
                               .physicDamageOrigin = 7,
                               .magicDamageOrigin = 8,
                               .solidDamageOrigin = 9,
                               .buffAllOrigin = 10,
                               .buffPassedTime = 11,
                               .buffLayer = 12};
  SkillTPL& tpl = field.Define("");
  auto caused = tpl.CreateSkillInstance(field.caster, field.target, &values);
  auto plain = tpl.CreateSkillInstance(field.caster);
  for (int number = 1; number <= 14; ++number) {
    std::string name = "@EVENT_ARGUMENT" + std::to_string(number);
    EXPECT_EQ(caused->systemProperty.GetVariableValue(name).ToInt(), number);
    EXPECT_EQ(plain->systemProperty.GetVariableValue(name).ToInt(), 0);
  }
}

TEST(SystemVariables, TargetsDistancesAndAngles) {
  SkillField field;
  auto boss = field.AddMonster({-2, 0, 1});  // 3 m to the caster's left
  boss->monsterVO->monsterType = MonsterVO::MONSTER_TYPE_BOSS;
  field.caster->currentTarget = boss;
  auto cast = field.Define(OnRelease("<RangeSelect RangeType='99'/><EffectList/>"))
                  .CreateSkillInstance(field.caster, field.target);
  ExpectValues(*cast, {{"@SELF_TYPE", 0},
                       {"@RELEASETARGET_TYPE", 3},
                       {"@RELEASE_TARGET_ALIVE", 1},
                       {"@EFFECT_TARGET_ALIVE", 1},
                       {"@EFFECTTARGET_RADIUS", 0.5f},
                       {"@SKILL_TARGET_DISTANCE_SELF_RELEASETARGET", 300.0f},
                       {"@SKILL_TARGET_DISTANCE_RELEASETARGET_EFFECTTARGET", 300.0f},
                       {"@SKILL_TARGET_DISTANCE_EVENTTARGET_EFFECTTARGET", 200.0f},
                       {"@ANGLE_RELEASETARGET_SELF", 90.0f},
                       {"@ANGLE_RELEASETARGET_SELF_360", -90.0f},
                       {"@WEAPON_SHARPNESS", 0.0f},  // there is no hero
                       {"@WEAPON_ID", 0}});
  boss->ExecDeath();
  ExpectValues(*cast, {{"@RELEASE_TARGET_ALIVE", 0}, {"@ANGLE_RELEASETARGET_SELF", 0.0f}});

  cast->releaseTarget = {.type = Target::TYPE_POINT, .points = {{4, 0, 1}}};
  ExpectValues(*cast, {{"@DISTANCE_RELEASETARGET_BLOCK", 999}});
  field.AddWall({10, 0, 1}, {2, 2});
  ExpectValues(*cast, {{"@DISTANCE_RELEASETARGET_BLOCK", 5.0f}});
}

TEST(SystemVariables, AnEffectPointReadsTheHitsOfThePreviousOne) {
  SkillField field;
  field.AddMonster({3, 0, 3});
  field.AddMonster({5, 0, 3});
  SkillTPL& tpl = field.Define(On("EffectPoint", Mark("@SKILL_EFFECT_POINT_TARGET_COUNT_HIT") + R"(
    <RangeList><RangeSelect RangeType='2'/></RangeList>
    <Condition Type='==' Value1='@SKILL_EFFECT_POINT_COUNT_RUN' Value2='1'>
      <EffectList><CreateDamagePack DamageType='4' Damage='1' IsHit='1'/></EffectList>
    </Condition>)",
                                  "RepeatNum='3'"));
  auto cast = tpl.CreateSkillInstance(field.caster);
  EXPECT_EQ(Marks(*cast), "020");
  EXPECT_EQ(cast->systemProperty.dic[1].hits, 2);
}

}  // namespace
}  // namespace Tolvane
