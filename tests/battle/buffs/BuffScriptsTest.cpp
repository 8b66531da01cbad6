// The functions and tags of buff scripts.
#include "battle/buffs/BuffShaderHistory.h"
#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/MngrSharderData.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/pools/SharedObjectPool.h"
#include "battle/skills/Skill.h"
#include "battle/skills/script/ScriptFile.h"
#include "battle/units/MngrData.h"
#include "engine/render/MeshRenderer.h"
#include "support/TestBattle.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class BuffScripts : public TestDuel {
 protected:
  BuffScripts() : TestDuel({.tables = {{"Effect", "ID,effect_name\n5,effects/buff"}}}) {}

  // Defines buff 1 with these functions.
  static void Script(const std::string& functions, const std::string& fields = "") {
    BuffTagParser::File().LoadText(R"(<Buffs><BuffEffect TempletID="t">)" + functions + "</BuffEffect></Buffs>");
    Define(1, 99, {}, R"(BuffTempletId: "t" )" + fields);
  }
  static std::string At(const std::string& point, const std::string& tags, const std::string& attributes = "") {
    return fmt::format(R"(<F PointType="{}" {}>{}</F>)", point, attributes, tags);
  }
  // Appends a digit to the variable "trail".
  static std::string Mark(int digit) {
    return fmt::format(R"(<Declare ID="trail" Value="0"/><SetValue Name="trail" Value="{{$trail*10+{}}}"/>)", digit);
  }
  static float Variable(const BuffUtil::Buff& buff, const char* name) {
    return buff->fileds->GetVaiable(name).ToFloat();
  }
  int EffectsOn(Ref<Fighter> unit) {
    field.Steps(1);
    return static_cast<int>(unit->Owner()->GetAllInChildren<EffectBase>().size());
  }
};

TEST_F(BuffScripts, EachMomentRunsItsFunctionWithTheBuffsOwnVariables) {
  Script(At("OnAddPoint", Mark(1)) + At("OnAddLayerPoint", Mark(2)) + At("OnTickPoint", Mark(3)) +
             At("OnSubLayerPoint", Mark(4)) + At("OnInterruptPoint", Mark(5)) + At("OnEndPoint", Mark(6)),
         "StackType: 2 MaxDuration: 200 PeriodicTime: 150");
  const auto ending = Add(1, attacker), interrupted = Add(1, defender);
  Add(1, defender);
  interrupted->SubLayer(2);
  field.Steps(10);
  EXPECT_EQ(Variable(ending, "trail"), 1236);
  EXPECT_EQ(Variable(interrupted, "trail"), 12245);
}

TEST_F(BuffScripts, AllMatchingEventFunctionsRunEvenForTheEventThatInterrupts) {
  const std::string onDamage = R"(EventType="12" EventArgu1="3")";
  Script(At("OnEventPoint", Mark(1), onDamage) + At("OnEventPoint", Mark(2), R"(EventType="12" EventArgu1="1")") +
             At("OnEventPoint",
                Mark(3) + R"(<SetTargetAttr TargetType="3" AttributeType="4" AttributeValue="$trail"/>)", onDamage),
         "InterruptType: 256 InterruptedByDamage: 2");
  Start(1, defender);
  for (int i = 0; i < 3; ++i) Strike(1);
  EXPECT_EQ(attacker->property.BPDEF.GetValue(), 1313);
}

TEST_F(BuffScripts, FaultsCostOnlyTheirTagOrFunction) {
  UtilLog::SetLogOpen(true);
  engine::TestLog log;
  Script("<F>" + Mark(9) + "</F>" + At("OnEventPoint", Mark(9), R"(EventType="x")") +
         At("OnAddPoint",
            "<Nonsense>" + Mark(9) + "</Nonsense>" + Mark(1) + R"(<Declare ID="a" Value="@LEVEL"/>)" + Mark(9)) +
         At("OnAddPoint", Mark(9)) + At("OnAddLayerPoint", R"(<AddEffect EffectName="404"/>)" + Mark(2)));
  EXPECT_EQ(Variable(Start(1, defender), "trail"), 12);
  EXPECT_EQ(log.Count("Nonsense"), 1) << log.All();
  EXPECT_GE(log.Count("EffectName Not Found :404"), 1);
}

TEST_F(BuffScripts, TagsReadAndWriteUnits) {
  const Ref<Fighter> summon = AddFighter({5, 0, 0}, TestField::kMonsterGroup);
  summon->SetMaster(defender);
  summon->property.BPATK.SetBasicValue(33);
  Script(At("OnAddPoint", R"(
      <Declare ID="layers" Value="0"/><Declare ID="attack" Value="0"/>
      <GetLayer Variable="layers"/><GetLayer Variable="undeclared"/>
      <GetTarget Variable="$summons" TargetType="4"/>
      <Condition Type="==" Value1="$layers" Value2="3">
        <SetTargetAttr TargetType="99" Target="$summons" AttributeType="4" AttributeValue="{$attack*$layers}" TypeTag="8">
          <GetTargetAttr Variable="attack" TargetType="4" AttributeType="2"/>
        </SetTargetAttr>
      </Condition>
      <SetTargetAttr TargetType="4" AttributeType="2" AttributeValue="1"/>
      <SetTargetAttr TargetType="3" AttributeType="2" AttributeValue="1"/>
      <CanNotDie/>)") +
         At("OnInterruptPoint", "<CanDie/>"));
  const auto buff = Add(1, defender, 3);
  EXPECT_EQ(summon->property.GetInteralValue(4, 8), 99);
  EXPECT_EQ(summon->property.BPATK.GetValue(), 33);
  EXPECT_EQ(Variable(buff, "undeclared"), 0);
  EXPECT_TRUE(defender->_cannotDie);
  buff->OnInterupt();
  EXPECT_FALSE(defender->_cannotDie);
}

TEST_F(BuffScripts, InterruptSpellStopsOnlyTheNamedSkill) {
  Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
  TestCombat::StoreRows(
      "SpellInfos { ID: 701 SpellType: 2 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 ChannelTime: 900 }");
  Script(At("OnAddPoint", R"(<InterruptSpell TargetType="2" InterruptType="2" SpellID="702"/>)") +
         At("OnInterruptPoint", R"(<InterruptSpell TargetType="2" InterruptType="2" SpellID="701"/>)"));
  const std::shared_ptr<Skill> cast = Ref<Entity>(defender)->ReleaseSkill(701);
  const auto buff = Start(1, defender);
  EXPECT_FALSE(cast->isDestroy());
  buff->OnInterupt();
  EXPECT_TRUE(cast->isDestroy());
}

TEST_F(BuffScripts, NumberedEffectsAreSwitchedOnOneByOne) {
  const Ref<SceneObject> orbs = SceneObject::Create("orbs", defender->Owner());
  for (const char* name : {"orb1", "orb2", "orb3"}) SceneObject::Create(name, orbs)->SetActive(false);
  Script(At("OnAddLayerPoint",
            R"(<ActiveEffect TargetType="2" EffectName="orbs" SubEffectName="orb" StartNum="1" MaxNum="2"/>)") +
             At("OnSubLayerPoint", R"(<RemoveEffect TargetType="2" EffectName="orbs/orb1"/>)"),
         "StackType: 2");
  const auto lit = [&] {
    return std::array{orbs->Child(0)->ActiveSelf(), orbs->Child(1)->ActiveSelf(), orbs->Child(2)->ActiveSelf()};
  };
  const auto buff = Add(1, defender);
  EXPECT_EQ(lit(), (std::array{true, false, false}));
  Add(1, defender);
  Add(1, defender);
  buff->SubLayer(1);
  EXPECT_EQ(lit(), (std::array{false, true, false}));
}

TEST_F(BuffScripts, EffectsEndWithTheBuffUnlessUnlinked) {
  Script(
      At("OnAddPoint", R"(<AddEffect EffectName="5" AddMode="1" TargetType="2" IsLookAtTarget="1" EffectDirection="6"/>
                             <AddEffect EffectName="5" AddMode="1" TargetType="2" UnLinkToCaller="1"/>
                             <AddEffect EffectName="5" AddMode="1" TargetType="3"/>)"),
      "BuffPrefabLoop: 5 BuffPrefabEnd: 5");
  const auto buff = Add(1, defender);
  EXPECT_EQ(EffectsOn(defender), 3);
  buff->OnEnd();
  EXPECT_EQ(EffectsOn(defender), 2);
}

TEST_F(BuffScripts, EveryReplacedShaderIsGivenBack) {
  const Ref<SceneObject> model = SceneObject::Create("model", defender->Owner());
  const Ref<SceneObject> skin = SceneObject::Create("skin", model), prop = SceneObject::Create("prop", model);
  prop->Add<engine::MeshRenderer>();
  Script(At("OnAddLayerPoint", R"(<ReplaceShader ShaderPath="model" ReplaceShaderPath="ice"/>)"), "StackType: 2");
  const auto frozen = [](Ref<SceneObject> part) { return MngrSharderData::instance().Item(part)->Shows("ice"); };
  Add(1, defender);
  const auto buff = Add(1, defender);
  EXPECT_TRUE(frozen(skin) && !frozen(prop));
  buff->OnDestory();
  EXPECT_FALSE(frozen(skin));
}

TEST_F(BuffScripts, TheShaderHistoryUnlocksFlashesWithItsLastEntry) {
  BuffShaderHistory& history = *defender->buffShaderHistory;
  history.SaveHistory(defender->Owner(), "plain", "ice");
  history.SaveHistory(defender->Owner(), "ice", "stone");
  defender->speeds().lockFlash = true;
  history.RestoreHistory(defender->Owner(), "ice");
  EXPECT_TRUE(defender->speeds().lockFlash);
  history.RestoreHistory(defender->Owner(), "stone");
  EXPECT_FALSE(defender->speeds().lockFlash);
}

}  // namespace
}  // namespace Tolvane
