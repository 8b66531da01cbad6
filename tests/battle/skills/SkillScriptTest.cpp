#include "battle/skills/LoggerModual.h"
#include "battle/skills/SkillField.h"
#include "battle/skills/script/TagParser.h"

namespace Tolvane {
namespace {

using testing::HasSubstr;

size_t CountOf(const SkillTPL& tpl, SkillPoint point) { return tpl.effectTPL().FunctionsOf(point).size(); }

TEST(SkillScript, AFileBecomesFunctionsByPoint) {
  SkillField field;
  Dorn00TagParser::File().LoadText(R"(<Spells><!-- <SpellEffect TempletID="a"/> --><Group>
    <SpellEffect TempletID='a"]'/>
    <SpellEffect TempletID="a">
      <FuncDef PointType="OnEffectPoint" Delay="1"/> <FuncDef PointType="OnPerformancePoint2"/>
      <FuncDef PointType="OnEffectPoint" Delay="2"/> <FuncDef PointType="OnEndPoint"/> <FuncDef PointType="Other"/>
    </SpellEffect></Group>
    <SpellEffect TempletID="a"><FuncDef PointType="OnStartPoint"/></SpellEffect></Spells>)");
  engine::TestLog log;
  SkillTPL tpl({.effectTemplateID = "a"});

  auto effects = tpl.effectTPL().FunctionsOf(SkillPoint::Effect);
  ASSERT_EQ(effects.size(), 2u);
  EXPECT_EQ(effects[1]->GetParam("Delay"), "2");
  EXPECT_EQ(CountOf(tpl, SkillPoint::Performance), 0u);
  EXPECT_EQ(CountOf(tpl, SkillPoint::Performance2), 1u);
  EXPECT_EQ(CountOf(tpl, SkillPoint::End), 1u);
  EXPECT_EQ(CountOf(tpl, SkillPoint::Start), 0u) << "the first script of an id counts";
  EXPECT_TRUE(Dorn00TagParser::File().Find("a\"]"));

  SkillTPL blank({.effectTemplateID = " "});
  EXPECT_EQ(log.All(), "");
  SkillTPL unknown({.effectTemplateID = "b"});
  EXPECT_EQ(log.Count("No such skill config : b"), 1);
}

TEST(SkillScript, AMissingOrBrokenFileCostsOneErrorAndItsScripts) {
  SkillField field;
  engine::TestLog log;
  ScriptFile missing("Config/xmlConf/skill/None.xml", "SpellEffect");
  EXPECT_FALSE(missing.Find("a"));
  EXPECT_FALSE(missing.Find("b"));
  EXPECT_EQ(log.Count("None.xml is missing or broken"), 1);

  Dorn00TagParser::File().LoadText("<SpellEffect TempletID='a'><FuncDef");
  auto tpl = std::make_shared<SkillTPL>(SkillProperty{.effectTemplateID = "a", .targetTypeNominal = 1});
  EXPECT_EQ(tpl->CreateSkillInstance(field.caster)->stage, Skill::STAGE_CHANNEL);
}

TEST(SkillScript, AllFiftySevenTagsExistAndBearAnEmptyElement) {
  SkillField field;
  engine::TestLog log;
  const std::string tags =
      "Declare SetValue Condition Math.Max Math.Min Math.Random AddEffect ActiveEffect RemoveEffect InactiveEffect "
      "PlayAction PlaySound BindToBone UnBindFromBone ModifyMass PlaySpecialAnimation PlayCV RangeList EffectList "
      "RangeSelect TargetSelect CreateDamagePack CreateHealPack CreateBuffPack CreateDispelPack CreateShiftPack "
      "CreateTauntPack CreateMob CreateAgent AdjustProcess AppointPosition AppointOrientation ReleaseTargetSelect Dash "
      "CanDie CanNotDie GetTargetAttr SetTargetAttr GetTarget GetNext InterruptSpell LinkString Shock GetBuffLayer "
      "ModifySharpness SentenceToDeath CastSpell ModifyCurrentTarget ModifyEnegy GetTargetControlState "
      "GetSettingPlayAnimation GetRealTimeInfo SetRealTimeInfo AppointController NextWave GetPlayerAttr OpenTimer";
  for (const std::string& tag : engine::Text::Split(tags, " ")) {
    const char* needed = tag == "PlaySpecialAnimation" ? "AnimationName='mob_1'" : "";
    field.Run(fmt::format("<{0} {1}/><RangeSelect RangeType='99'/><EffectList><{0} {1}/></EffectList>", tag, needed));
  }
  field.Steps(3);
  EXPECT_EQ(log.Count("script 1"), 0) << log.All();
}

TEST(SkillScript, BrokenElementsAreLeftOutAndNamed) {
  SkillField field;
  engine::TestLog log;
  std::string deep;
  for (int i = 0; i < 500; ++i) deep = "<Condition Type='=='>" + deep + "</Condition>";
  SkillTPL& tpl = field.Define(OnRelease(Mark("a") + "<declare>" + Mark("x") + "</declare><CanDie>" + Mark("y") +
                                         "</CanDie> stray text <PlaySpecialAnimation/>" + deep + Mark("b")) +
                               OnRelease(Mark("z")) + "<FuncDef/><Dash/>");
  EXPECT_EQ(Marks(*tpl.CreateSkillInstance(field.caster)), "ab");
  for (const char* line : {"script 1: <declare> is left out", "<LinkString> is left out: CanDie takes no children",
                           "<PlaySpecialAnimation> is left out", "nested too deeply", "has a function already",
                           "has no \"PointType\"", "<Dash> is left out"})
    EXPECT_EQ(log.Count(line), 1) << line << "\n" << log.All();
}

TEST(SkillScript, AValueThatCannotBeReadCostsTheRestOfItsFunctionOnly) {
  SkillField field;
  engine::TestLog log;
  SkillTPL& tpl = field.Define(
      On("StartPoint", Mark("a") + "<Condition Type='=='><Declare ID='x' Value='{(1+2}'/></Condition>" + Mark("x")) +
          OnRelease(Mark("b")) + On("EffectPoint", Mark("y"), "RepeatNum='many'") +
          On("EffectPoint", Mark("z"), "RepeatNum='1' Delay='{0/0}'") +
          On("EffectPoint", Mark("never"), "RepeatNum='2000000000' Delay='{1/0}'") +
          On("EffectPoint", Mark("c"), "RepeatNum='1' Delay='100'") + On("EndPoint", Mark("d")),
      {.channelTime = 0.2f});
  for (int cast = 0; cast < 2; ++cast) EXPECT_EQ(field.Play(tpl.CreateSkillInstance(field.caster)), "0:ab 3:c 7:d.");
  EXPECT_EQ(log.Count("script 1, OnStartPoint: {(1+2}: Brackets count error, please check !!!"), 1) << log.All();
}

TEST(SkillScript, GenericTags) {
  SkillField field;
  const std::pair<const char*, const char*> cases[] = {
      {"<Declare ID='v' Value='5'/>", "1"},
      {"<SetValue Name='v' Value='{$v+$k}'/>", "10"},
      {"<SetValue Name='$v' Value='2'/>", "1"},
      {"<Math.Max Variable='v' Value1='{2*3}' Value2='$k'/>", "9"},
      {"<Math.Min Variable='v' Value1='{2*3}' Value2='$k'/>", "6"},
      {"<Condition Type='&gt;' Value1='$k' Value2='8'><SetValue Name='v' Value='2'/></Condition>", "2"},
      {"<Condition Type='&gt;' Value1='$k' Value2='9'><SetValue Name='v' Value='2'/></Condition>", "1"},
      {"<LinkString Variable='$v' String1='a' String2='$k' String3=''/>", "a9"},
      {"<Condition Type='=='><AdjustProcess AdjustType='2'/><SetValue Name='v'/></Condition><SetValue Name='v'/>", "1"},
  };
  for (const auto& [tags, value] : cases) {
    auto cast = field.Run(std::string("<Declare ID='v' Value='1'/><Declare ID='k' Value='9'/>") + tags);
    EXPECT_EQ(cast->fileds.GetVaiable("v").ToString(), value) << tags;
  }
  float drawn = field.Run("<Declare ID='v'/><Math.Random Variable='v' LowerValue='1' UpperValue='3'/>")
                    ->fileds.GetVaiable("v")
                    .ToFloat();
  EXPECT_TRUE(drawn > 1 && drawn < 3 && drawn != 2) << drawn;
}

// The caster makes its target cast the same skill, which returns early, from the middle of the same function.
TEST(SkillScript, ANestedCastOfTheSameSkillLeavesTheOuterRunAlone) {
  SkillField field;
  Ref<TestUnit> third = field.AddUnit({5, 0, 5});
  field.target->currentTarget = third;
  field.caster->property.BPATK.SetBasicValue(7);
  field.target->property.BPATK.SetBasicValue(8);
  SkillTPL& tpl = field.Define(OnRelease(R"(
    <Declare ID='mine'/> <GetTargetAttr Variable='$mine' TargetType='1' AttributeType='2'/>
    <RangeList><RangeSelect RangeType='1'/></RangeList>
    <EffectList>
      <Condition Type='==' Value1='$mine' Value2='7'><CastSpell TargetType='5' SpellID='1'/></Condition>
      <SetTargetAttr TargetType='3' AttributeType='3' AttributeValue='$mine'/>
      <Condition Type='==' Value1='$mine' Value2='8'><AdjustProcess AdjustType='2'/></Condition>
    </EffectList>
    <SetTargetAttr TargetType='1' AttributeType='4' AttributeValue='$mine'/>)"));
  tpl.CreateSkillInstance(field.caster);

  EXPECT_EQ(third->property.BMATK.GetValue(), 8);
  EXPECT_EQ(field.target->property.BMATK.GetValue(), 7);
  EXPECT_EQ(field.target->property.BPDEF.GetValue(), 0);
  EXPECT_EQ(field.caster->property.BPDEF.GetValue(), 7);
}

TEST(SkillScript, SkillsThatSetEachOtherOffStopThirtyTwoCastsDeep) {
  SkillField field;
  engine::TestLog log;
  SkillTPL& twice = field.Define(
      OnRelease("<CastSpell TargetType='1' SpellID='77'/><CastSpell TargetType='1' SpellID='77'/>"), {.id = 77});
  twice.CreateSkillInstance(field.caster);
  EXPECT_EQ(field.caster->skillCache.size(), 32u);
  EXPECT_EQ(log.Count("skill 77"), 1);

  auto again = field.Run(Mark("r") + "<AdjustProcess AdjustType='4' AdjustArgu1='2'/>");
  EXPECT_EQ(Marks(*again), std::string(32, 'r'));
}

TEST(BattleTrace, IsSilentUntilSomebodyRecordsIt) {
  SkillField field;
  engine::TestLog log;
  LoggerInitializer::Init();
  const LoggerModual* buffs = LoggerConfig::GetInstance().GetModual(" BUFF");
  LoggerInitializer::Init();
  EXPECT_EQ(LoggerConfig::GetInstance().GetModual(" BUFF"), buffs);
  EXPECT_EQ(LoggerConfig::GetInstance().GetModual("BUFF"), nullptr);
  Logger::Fatal(Logger::kSkill, nullptr, "<Dash>", 1);
  EXPECT_EQ(log.All(), "");

  std::string lines;
  Logger::SetRecorder([&](const std::string& line) { lines += line; });
  field.Run("<CanDie/>");
  Logger::Debug(Logger::kBuff, nullptr, "[Buff:OnStart]", 5401, field.caster, 2);
  Logger::Info(Logger::kNumeric, nullptr, "[Numeric:DamageParam]", 0.5f, 0, 1);
  Logger::SetRecorder(nullptr);
  EXPECT_THAT(lines, HasSubstr("<CanDie>\n"));
  EXPECT_THAT(lines, HasSubstr("[Buff:OnStart][buffid:5401, Entity:unit, layer:2]\n"));
  EXPECT_THAT(lines, HasSubstr("[FMR:0.5, FDR:0, FPCR:1, FMCR:]\n"));
}

}  // namespace
}  // namespace Tolvane
