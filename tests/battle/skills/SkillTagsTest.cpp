#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillField.h"
#include "battle/skills/tags/CreateMobPhase.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/HeroVO.h"
#include "core/GuideEvents.h"
#include "support/TestCombat.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

// Runs these tags with the cast's target as the current effect unit.
std::string AtTarget(std::string_view tags) {
  return fmt::format("<RangeList><RangeSelect RangeType='1'/></RangeList><EffectList>{}</EffectList>", tags);
}

// --- Targets

TEST(TargetTags, SelectionsAddUpAndAreNarrowed) {
  SkillField field;
  Ref<Entity> a = field.AddMonster({1, 0, 3.505f}), b = field.AddMonster({1, 0, -1}),
              ally = field.AddMonster({3, 0, 1}, 0);
  field.Steps(1);
  auto around = [](const char* radius) {
    return fmt::format("<RangeSelect RangeType='4' RangeArgu1='{}' RangeArgu2='360'/>", radius);
  };
  auto select = [&](const char* attributes) {
    return fmt::format("<TargetSelect {}>{}</TargetSelect>", attributes, around("900"));
  };
  const std::pair<std::string, EntityList> cases[] = {
      {around("250.5"), {ally, b}},
      {around("251.5"), {ally, b, a}},
      {around("210") + around("900"), {ally, b, a}},
      {around("900") + "<RangeList><RangeSelect RangeType='99'/></RangeList>", {field.caster}},
      {select("TargetArgu4='2'"), {a, b}},
      {select("TargetArgu4='3'"), {ally}},
      {select("TargetArgu4='0'"), {}},
      {select("TargetType='3' TargetArgu1='1' TargetArgu4='2'"), {a}},
      {select("TargetType='3' TargetArgu1='1' TargetArgu4='1'"), {ally}},
      {select("TargetType='3' TargetArgu1='4' TargetArgu4='1'"), {}},
      {"<ReleaseTargetSelect ReleaseTargetType='2'/><RangeSelect RangeType='1'/>", {field.caster}},
  };
  for (const auto& [tags, units] : cases) EXPECT_EQ(field.Run(tags)->effectTarget.entities, units) << tags;
}

TEST(TargetTags, AnEffectListWalksBackwardsAndSurvivesANewSelection) {
  SkillField field;
  for (float hp : {1, 2, 3}) field.AddMonster({2 * hp, 0, 9})->GetProperty()->HP = hp;
  field.Steps(1);
  auto walk = [&](const char* more) {
    return Marks(
        *field.Run("<Declare ID='hp'/><RangeSelect RangeType='2'/><EffectList>"
                   "<GetTargetAttr Variable='$hp' TargetType='5' AttributeType='99'/>" +
                   Mark("$hp") + more + "</EffectList>"));
  };
  EXPECT_EQ(walk(""), "123") << "the newest unit is listed first";
  EXPECT_EQ(walk("<RangeList/>"), "1");

  field.Run(AtTarget("<ModifyCurrentTarget ReleaseTargetType='101'/>"));
  EXPECT_FALSE(field.target->currentTarget);
  field.Run(AtTarget("<ModifyCurrentTarget ReleaseTargetType='2'/>"));
  EXPECT_EQ(field.target->currentTarget, field.caster);
  field.Run(AtTarget("<ModifyCurrentTarget ReleaseTargetType='1'/>"));
  EXPECT_EQ(field.target->currentTarget, field.caster) << "nobody fights himself";
}

// --- Packs

// The caster has 100 of either attack and its target no defence, so a percentage of 10000 deals 100.
class PackTags : public testing::Test {
 protected:
  PackTags() {
    TestCombat::Store();
    for (const Ref<TestUnit>& unit : {field.caster, field.target})
      BattleDataStore::SetCharacterConst(unit->property, 1);
    field.caster->property.BPATK.SetBasicValue(100);
    field.caster->property.BMATK.SetBasicValue(100);
  }
  void Throw(const std::string& tags) {
    field.Run(AtTarget(tags), {.level = 1});
    field.Steps(2);
  }

  SkillField field;
};

TEST_F(PackTags, TheAmountsOfADamagePack) {
  std::array<float, 3> dealt;
  field.target->hitDelegate += [&](const HitEvent& hit) {
    dealt = {hit.valueParam.physicDamage, hit.valueParam.magicDamage, hit.valueParam.solidDamage};
  };
  const std::pair<const char*, std::array<float, 3>> cases[] = {
      {"SPPDmgP='10000' SPMDmgP='{10000/2}'", {100, 50, 0}},
      {"SPPDmgP='10000' DamageModulus='2'", {200, 0, 0}},
      {"SPPDmgP='10000' SPPAV='20' SPPAP='5000'", {170, 0, 0}},
      {"Damage='100' ExtraDamage='5' StandardDamage='10'", {100, 100, 0}},
      {"SPPDmgP='10000' Damage='0.3' ExtraDamage='50'", {100, 0, 0}},
      {"SPPDmgP='10000' ExtraDamage='50'", {150, 0, 0}},
      {"SPPDmgP='10000' ExtraSPPDmgP='2000' ExtraSPMDmgP='1000' ExtraSPMAV='100'", {120, 20, 0}},
      {"SPPDmgP='300' MinDamage='10'", {10, 0, 0}},
      {"SPPDmgP='30000' SPMDmgP='100' StandardDamage='200' MinDamage='20'", {200, 20, 0}},
      {"SPPDmgP='10000' SPMDmgP='{1/0}' ExtraDamage='{0/0}'", {100, 0, 0}},
  };
  for (const auto& [attributes, expected] : cases) {
    field.target->property.HP = TestField::kHP;
    dealt = {};
    Throw(fmt::format("<CreateDamagePack DamageType='3' DamageTag='32' IsHit='1' IsNotCritical='1' {}/>", attributes));
    EXPECT_THAT(dealt, testing::Pointwise(testing::FloatNear(0.01f), expected)) << attributes;
  }
}

TEST_F(PackTags, HealsBuffsDispelsShiftsAndTaunts) {
  TestCombat::StoreRows("BuffInfos { ID: 7 BuffType: 3 StackType: 2 MaxStack: 9 InterruptType: 64 }");
  field.target->property.HP = 100;
  Throw("<CreateHealPack Heal='40' IsHit='2'/>");
  EXPECT_EQ(field.target->property.HP, 140);

  Throw("<CreateBuffPack BuffID2='7' BuffLayer2='3' IsHit='1'/>");
  auto layers = [&] {
    return Marks(
        *field.Run("<Declare ID='n' Value='9'/><GetBuffLayer Variable='$n' TargetType='2' BuffID='7'/>" + Mark("$n")));
  };
  EXPECT_EQ(layers(), "3");
  Throw("<CreateDispelPack BuffID1='7' LayerNum='2' Force='1' IsHit='1'/>");
  EXPECT_EQ(layers(), "1");

  Throw("<CreateShiftPack Faceto='2' Angle='90' Speed='300' MaxTime='500' StackType='2' IsHit='1'/>");
  field.Steps(30);
  EXPECT_NEAR(field.target->feetPosition().x, 2.5, 0.15);
  EXPECT_NEAR(field.target->feetPosition().z, 3, 0.01);

  Ref<Entity> monster = field.caster->currentTarget = field.AddMonster({9, 0, 9});
  Throw("<CreateTauntPack Target='1' IsHit='1'/>");
  EXPECT_TRUE(monster->currentTarget == field.caster || monster->_hatredTarget == field.caster);
}

// --- Summons

TEST(SpawnTags, SummonsJoinTheCastersSideUpToTheirLimit) {
  SkillField field({.shippedTables = true});
  TestCombat::Store();
  field.caster->groupId = 7;
  auto summon = [&](int id) {
    field.Run(fmt::format("<RangeSelect RangeType='1'/><EffectList><CreateMob MobID='{}' MobType='1' MobMaxNum='2'/>"
                          "</EffectList>",
                          id),
              {.level = 1, .targetTypeNominal = SelectorUtil::TYPE_TARGET_POINT_SELF_DIRECTION, .targetArg1 = 500});
    field.Steps(1);
    return EntityPool::GetInstance().GetMonsterCount(9001);
  };
  EXPECT_EQ(summon(404), 0);
  EXPECT_EQ(summon(9001), 1);
  Ref<Entity> first = EntityPool::GetInstance().GetItemSummon(field.caster).at(0);
  EXPECT_EQ(first->groupId, 7);
  EXPECT_THAT(first->feetPosition(), IsAt(Vec3(1, 0, 6)));
  EXPECT_EQ(summon(9001), 2);
  EXPECT_EQ(summon(9001), 2);

  // A unit that is neither hero nor monster summons for its master, and not at all once that is gone.
  field.caster->SetMaster(field.target);
  EXPECT_EQ(CreateMobPhase::CreateMob(TestCombat::kDummy, 9001, {5, 0, 5}, field.caster, 0, 9)->Master(), field.target);
  engine::DestroyNow(field.target->Owner());
  EXPECT_FALSE(CreateMobPhase::CreateMob(TestCombat::kDummy, 9001, {5, 0, 5}, field.caster, 0, 9));
}

TEST(SpawnTags, TheSummonTableIsAddedUpOnce) {
  SkillField field({.tables = {{"RoleSummon", "ID,num\n5001,3\n5002,0"}}});
  CreateMobPhase::StatAllMobCount();
  CreateMobPhase::StatAllMobCount();
  CreateMobPhase::StatMobCount("5001", 0);
  EXPECT_EQ(*CreateMobPhase::createMobDic().Find("5001"), 5);
  EXPECT_EQ(*CreateMobPhase::createMobDic().Find("5002"), 2);
  CreateMobPhase::ClearMobCount();
  EXPECT_TRUE(CreateMobPhase::createMobDic().empty());
}

// --- Effects

TEST(EffectTags, EffectsAppearWhereTheyAreToldAndEndWithTheirOwner) {
  SkillField field({.tables = {{"Effect", "ID,effect_name\n1,effects/buff"}}});
  auto effects = [] { return engine::FindAll<EffectBase>(); };
  engine::TestLog log;
  field.Run("<AddEffect EffectName='2' AddMode='2' CenterType='1'/><AddEffect EffectName='1' AddMode='1'/>");
  EXPECT_EQ(log.Count("Unfind Effect.csv = 2"), 1);
  EXPECT_TRUE(effects().empty());

  const std::string add = "<AddEffect EffectName='1' AddMode='2' CenterType='2' Radius='2' Direction='4' Angle='90' ";
  auto cast = field.Run(add + "/>" + add + "UnLinkToCaller='1'/>", {.channelStart = "attack"});
  ASSERT_EQ(effects().size(), 2u);
  EXPECT_THAT(effects()[0]->Owner()->Position(), IsAt(Vec3(3, 0, 3)));
  cast->DestroyControl();
  field.Steps(1);
  EXPECT_EQ(effects().size(), 1u);

  const std::string onTarget = "<AddEffect EffectName='1' AddMode='1' TargetType='2'/>";
  field.Run(onTarget + onTarget + "<RemoveEffect TargetType='2' EffectName='effects/buff'/>");
  field.Steps(1);
  EXPECT_EQ(effects().size(), 2u);
}

TEST(EffectTags, NumberedLightsComeOnOneByOne) {
  SkillField field;
  Ref<SceneObject> lights = SceneObject::Create("lights", field.caster->Owner());
  for (const char* name : {"n1", "n2", "n3"}) SceneObject::Create(name, lights)->SetActive(false);
  auto after = [&](const char* tag) {
    field.Run(tag);
    std::string on;
    for (const auto& light : lights->Children()) on += light->ActiveSelf() ? '1' : '0';
    return on;
  };
  const char* next =
      "<ActiveEffect TargetType='1' ActiveType='1' EffectName='lights' SubEffectName='n' StartNum='1' MaxNum='2'/>";
  EXPECT_THAT((std::array{after(next), after(next), after(next)}), ElementsAre("100", "110", "110"));
  EXPECT_EQ(after("<ActiveEffect TargetType='1' ActiveType='2' EffectName='lights/n3'/>"), "111");
  EXPECT_EQ(after("<InactiveEffect TargetType='1' Name='lights/n1'/>"), "011");
}

// --- Presentation

TEST(PresentationTags, ActionsAndPlacements) {
  SkillField field;
  EXPECT_FALSE(field.Run("<PlayAction TargetType='4' ActionName='skill_01'/>")->hasAnimation);
  EXPECT_TRUE(field.Run(AtTarget("<PlayAction TargetType='3' ActionName='skill_02'/>"))->hasAnimation);
  EXPECT_EQ(field.target->animatorController->animLabel(), "skill_02");

  field.Run(
      "<AppointPosition TargetType='2' CenterType='1' Radius='250' Direction='1' Angle='90'/>"
      "<AppointPosition TargetType='2' CenterType='1' Radius='{1/0}' Direction='1'/>"
      "<AppointOrientation TargetType='1' Direction='4'/>");
  EXPECT_THAT(field.target->feetPosition(), IsAt(Vec3(3.5f, 0, 1)));
  EXPECT_THAT(field.caster->fixedForward(), IsAt(Vec3(1, 0, 0)));

  SceneObject::Create("hand", field.caster->Owner());
  field.Run("<BindToBone SourceType='2' TargetType='1' BoneName='foot'/>");
  EXPECT_FALSE(field.target->stateMngr.IsBeCatch());
  field.Run("<BindToBone SourceType='2' TargetType='1' BoneName='hand'/>");
  EXPECT_TRUE(field.target->stateMngr.IsBeCatch());
  SceneObject::Create("hand", field.target->Owner());
  field.Run("<BindToBone SourceType='1' TargetType='2' BoneName='hand'/>");
  field.Run("<BindToBone SourceType='2' TargetType='2' BoneName='hand'/>");
  EXPECT_FALSE(field.caster->stateMngr.IsBeCatch()) << "nobody is carried by whom he carries";
  field.Run("<UnBindFromBone SourceType='2' TargetType='1'/>");
  EXPECT_FALSE(field.target->stateMngr.IsBeCatch());

  field.Run("<Dash/>", {.distanceMax = 1.5f});
  EXPECT_EQ(field.caster->dashTarget, field.target);
  EXPECT_EQ(field.caster->dashDisWeaponStop, 1.5f);
}

TEST(PresentationTags, ACastThatBreaksOffSetsDownWhomItCarries) {
  SkillField field;
  SceneObject::Create("hand", field.caster->Owner());
  const auto cast = field.Run("<BindToBone SourceType='2' TargetType='1' BoneName='hand'/>", {.channelTime = 9});
  field.Steps(3);
  EXPECT_TRUE(field.target->stateMngr.IsBeCatch());
  cast->OnInteruptPoint();
  EXPECT_FALSE(field.target->stateMngr.IsBeCatch());

  field.Define(On("EffectPoint",
                  "<InterruptSpell TargetType='1' InterruptType='1'/>"
                  "<BindToBone SourceType='2' TargetType='1' BoneName='hand'/>",
                  "RepeatNum='1' Delay='90'"),
               {.SpellType = SkillProperty::TYPE_ACTIVE, .channelTime = 9});
  field.caster->ReleaseSkill(1);
  field.Steps(9);
  EXPECT_FALSE(field.target->stateMngr.IsBeCatch()) << "it is over already";
}

TEST(PresentationTags, ADashThatNoAnimationLeadsOnEndsWithItsCast) {
  SkillField field;
  field.Run("<Dash/>");
  field.Steps(3);
  EXPECT_TRUE(field.caster->isFree());
  field.Define(
      On("EffectPoint", "<InterruptSpell TargetType='1' InterruptType='1'/><Dash/>", "RepeatNum='1' Delay='90'"),
      {.SpellType = SkillProperty::TYPE_ACTIVE, .channelTime = 9});
  field.caster->ReleaseSkill(1);
  field.Steps(9);
  EXPECT_FALSE(field.caster->activeSkill);
  EXPECT_TRUE(field.caster->isFree());
}

TEST(PresentationTags, WhoIsPutWhereABodyHasItsMiddleStandsOnTheFloor) {
  SkillField field({.shippedTables = true});
  TestCombat::Store();
  field.Run(
      "<AppointPosition TargetType='1' CenterType='2' Radius='200' Direction='1'/><RangeSelect RangeType='1'/>"
      "<EffectList><CreateMob MobID='9001' MobType='1' MobMaxNum='1'/></EffectList>",
      {.level = 1, .targetTypeNominal = SelectorUtil::TYPE_TARGET_POINT_CURRENT});
  EXPECT_THAT(field.caster->feetPosition(), IsAt(Vec3(1, 0, 5)));
  EXPECT_THAT(EntityPool::GetInstance().GetItemSummon(field.caster).at(0)->feetPosition(), IsAt(Vec3(1, 0, 3)));
}

TEST(PresentationTags, NobodyIsPutBehindAWallOrBesideTheDead) {
  SkillField field;
  field.AddWall({1, 0, 7}, {4, 1}, "block");
  const char* const blink = "<AppointPosition TargetType='1' CenterType='2' Radius='400' Direction='1'/>";
  field.Run(blink);
  const Vec3 atTheWall(1, 0, 6.5f - field.caster->radius);
  EXPECT_THAT(field.caster->feetPosition(), IsAt(atTheWall));
  field.target->SetHP(0);
  field.Run(blink, {.targetArg1 = 1});
  EXPECT_THAT(field.caster->feetPosition(), IsAt(atTheWall));
}

// Their death animation ends with the event that removes them.
TEST(PresentationTags, AnActionDoesNotRaiseTheDead) {
  SkillField field;
  field.target->SetHP(0);
  field.Run("<PlayAction TargetType='2' ActionName='attacked'/>", {.targetArg1 = 1});
  EXPECT_TRUE(field.StepUntil([&] { return !field.target; }, 30));
}

TEST(PresentationTags, SoundsVoicesCutInsAndSignals) {
  SkillField field({.shippedTables = true});
  engine::TestLog log;
  field.Run(
      "<Declare ID='s'/><LinkString Variable='$s' String1='99' String2='0'/><PlaySound SoundName='$s'/>"
      "<PlayCV ServantId='x'/><PlayCV Type='3'/><PlayCV Type='5'/><Shock Time='45'/>");
  EXPECT_EQ(log.Count("1001 miss sound"), 2) << "once when the script is built, once when it runs";
  EXPECT_EQ(log.Count("播放英灵播片声音错误"), 1);
  EXPECT_EQ(log.Count("can not shock camera"), 1);

  log.Clear();
  for (bool shows : {false, true}) {
    MngrData::instance().SetIsSkillAnimShow(shows);
    field.Run("<PlaySpecialAnimation AnimationName='mob_77'/>");
    EXPECT_EQ(SkillAnimManager::IsPlaying(), shows);
    EXPECT_GT(log.Count("mob_77"), 0) << "its model is missing";
    log.Clear();
  }
  SkillAnimManager::Abort();

  int calls = 0;
  using Mirel::Guide::Event::CombatUnitCallEvent;
  Framework::Event::EventEngine::NewListener_UIGuide<CombatUnitCallEvent>([&](const CombatUnitCallEvent&) { ++calls; });
  field.Run("<GetNext/>");
  EXPECT_EQ(calls, 1);
}

TEST(PresentationTags, AShockShakesTheCameraForItsFrames) {
  SkillField field;
  Ref<SceneObject> rig = SceneObject::Create("camera");
  rig->Add<CameraControlSuper>()->targetFollower = field.caster->Owner();
  field.Steps(60);
  const Vec3 rest = rig->Position();
  field.Run("<Shock Time='15' Period='2' MaxSwing='1'/>");
  EXPECT_TRUE(field.StepUntil([&] { return glm::distance(rig->Position(), rest) > 0.05f; }, 5));
  field.Steps(20);
  EXPECT_THAT(rig->Position(), IsAt(rest));
}

// --- Units

TEST(UnitTags, QueriesStoreTheirAnswerOrLeaveTheVariable) {
  SkillField field;
  field.AddHero({9, 0, 9})->factorArr[2] = 12;
  BattleDataStore::GetInstance().GetHeroVO()->playerAttr = {21, 22, 23, 24, 25};
  field.target->property.SetValue(2, 100);
  field.target->property.SetValue(2, 30, 4);
  field.target->stateMngr.stateMngrOOC.addState(CLStateOOC::silence);
  const std::pair<const char*, const char*> cases[] = {
      {"GetTargetAttr TargetType='2' AttributeType='2' TypeTag='4'", "100"},
      {"GetTargetAttr TargetType='2' AttributeType='2' TypeTag='4' ContainAddValue='1'", "130"},
      {"GetTargetAttr TargetType='99' Target='$list' AttributeType='2'", "100"},
      {"GetTargetAttr TargetType='99' Target='$v' AttributeType='2'", "-1"},
      {"GetTargetAttr TargetType='3' AttributeType='2'", "-1"},
      {"GetTargetAttr TargetType='4' AttributeType='2'", "-1"},
      {"GetBuffLayer TargetType='3'", "0"},
      {"GetBuffLayer TargetType='4'", "-1"},
      {"GetBuffLayer TargetType='99'", "0"},
      {"GetTargetControlState TargetType='2' StateType='2'", "1"},
      {"GetTargetControlState TargetType='2' StateType='1'", "0"},
      {"GetTargetControlState TargetType='5' StateType='2'", "-1"},
      {"GetPlayerAttr AttributeType='5'", "25"},
      {"GetPlayerAttr AttributeType='0'", "-1"},
      {"GetRealTimeInfo Serial='2'", "12"},
      {"GetRealTimeInfo Serial='10'", "-1"},
  };
  for (const auto& [tag, value] : cases) {
    auto cast =
        field.Run(fmt::format("<Declare ID='v' Value='-1'/><Declare ID='list'/>"
                              "<GetTarget Variable='$list' TargetType='2'/><{} Variable='$v'/>",
                              tag));
    EXPECT_EQ(cast->fileds.GetVaiable("v").ToString(), value) << tag;
  }
}

TEST(UnitTags, SummonsAreFoundAndChangedById) {
  SkillField field;
  Ref<Entity> slime = field.AddMonster({5, 0, 5}, 0);
  slime->SetMaster(field.caster);
  auto setAttack = [&](int summonID, const char* value, const char* list = "$list") {
    field.Run(
        fmt::format("<Declare ID='list'/><GetTarget Variable='$list' TargetType='4' SummonID='{}'/>"
                    "<SetTargetAttr TargetType='99' Target='{}' AttributeType='2' AttributeValue='{}'/>",
                    summonID, list, value));
    return slime->GetProperty()->BPATK.GetValue();
  };
  EXPECT_THAT((std::array{setAttack(1, "5"), setAttack(5001, "6"), setAttack(5001, "{0/0}")}), ElementsAre(0, 6, 6));
  EXPECT_EQ(setAttack(5001, "7", "list"), 7) << "the name alone will do";
}

TEST(UnitTags, DeathAndInterrupts) {
  SkillField field;
  field.Run("<CanNotDie/>");
  EXPECT_TRUE(field.caster->_cannotDie);
  field.Run("<CanDie/>");
  EXPECT_FALSE(field.caster->_cannotDie);

  field.Define("", {.id = 5, .SpellType = SkillProperty::TYPE_ACTIVE, .targetTypeNominal = 2, .channelTime = 9});
  field.Run("<CastSpell TargetType='2' SpellID='5'/><InterruptSpell TargetType='2' InterruptType='2' SpellID='6'/>");
  EXPECT_TRUE(field.target->activeSkill);
  field.Run("<InterruptSpell TargetType='2' InterruptType='2' SpellID='5'/>");
  EXPECT_FALSE(field.target->activeSkill);

  field.Run("<RangeSelect RangeType='1'/><SentenceToDeath/>");
  EXPECT_TRUE(field.target->isDead());
}

TEST(UnitTags, TheHerosGauges) {
  SkillField field({.shippedTables = true});
  TestCombat::Store();
  Ref<HeroEntity> hero = TestCombat::EnterHero({5, 0, 5});
  BuildPowerAndSharp& gauges = hero->GetBuildPowerAndSharp();
  const float power = gauges.GetServantPower(1002);
  const std::string blunt = AtTarget("<ModifySharpness TargetWeaponType='1' AmendType='1' ModifyValue='40'/>");
  field.Run(blunt + "<ModifyEnegy TargetServantType='4' ServantID='1002' ModifyValue='25'/>");
  EXPECT_EQ(gauges.GetServantPower(1002), power + 25);
  EXPECT_GT(gauges.GetCurrentWeaponSharp(), 40) << "the current effect unit was not the hero";

  field.caster->currentTarget = hero;
  auto cast = field.Run(blunt + Mark("@WEAPON_SHARPNESS") + Mark("/") + Mark("@WEAPON_SHARPNESS_MAX") + Mark("/") +
                        Mark("@WEAPON_ID") + Mark("/") + Mark("@WEAPON_ATTACK_TYPE"));
  EXPECT_EQ(Marks(*cast), "40/100/2001/1");
}

}  // namespace
}  // namespace Tolvane
