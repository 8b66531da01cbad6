#include <gmock/gmock.h>

#include "battle/fx/AniEvent.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/fx/ParticleSucider.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/units/Entity.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/MngrData.h"
#include "engine/app/World.h"
#include "engine/render/ParticleSystem.h"
#include "support/TestContent.h"
#include "support/TestField.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

// The unit stands at (10, 0, 0), is 2 m tall and twice its model's size. Its model faces backwards.
class EffectTest : public testing::Test {
 protected:
  EffectTest() {
    content_.Write("resources/plain.template.json", R"({"name": "plain"})");
    content_.Write("resources/listed.template.json",
                   R"({"name": "listed", "components": [{"type": "ParticleSystem"}]})");
    // Emission ends after 1 s, the last particle dies after 1.5 s.
    content_.Write("resources/puff.template.json", R"({"name": "puff",
      "components": [{"type": "ParticleSystem", "duration": 1, "startLifetime": 0.25}, {"type": "ParticleSucider"}],
      "children": [
        {"name": "late", "components": [{"type": "ParticleSystem", "startDelay": 0.25, "duration": 0.25, "startLifetime": 1}]},
        {"name": "idle", "components": [{"type": "ParticleSystem", "emissionOn": false, "duration": 9}]}]})");
    content_.Write("assetbundle/Config/xmlConf/effects.xml", R"(<config><effects>
      <e url="listed" bind="true" bindPoint="3"/> <e url="listed" bind="FALSE" bindPoint="-2"/>
      <e url="puff" bind="perhaps" bindPoint="x"/></effects></config>)");
    content_.Write("assetbundle/Config/xmlConf/effectsBander.xml", R"(<config>
      <effectBander targetModel="wolf">
        <e keyframe="eff_attack" trigger="eff_hit" ref="1"/> <e keyframe="eff_3" ref="2"/> <e keyframe="eff_12" ref="2"/>
        <e keyframe="eff_-1" ref="2"/> <e keyframe="eff_dash" ref="7"/> <e keyframe="eff_dead" ref="x"/>
      </effectBander>
      <effectBander targetModel="wolf"><e keyframe="eff_spawn" ref="1"/></effectBander></config>)");
    EXPECT_EQ(content_.Pack(), "");
    world_.emplace(engine::WorldOptions{.data = content_.Data()});
    log_.emplace();
    UseTables({{"Effect", "ID,effect_name\n1,plain\n2,listed"}});
    SceneObject::Create("main")->SetTag("MainLayer");
    SceneObject::Create("effects")->SetTag("EffectLayer");

    const Ref<SceneObject> figure = SceneObject::Create("wolf");
    figure->SetPosition({10, 0, 0});
    figure->SetLocalScale(Vec3(2));
    bander_ = figure->Add<EffectsBander>();
    unit_ = figure->Add<EntityDouble>();
    unit_->height = 2;
    hand_ = SceneObject::Create("hand", figure);
    hand_->SetLocalPosition({0, 0.5f, 1});
    bander_->BindPoints[EffectsBander::ID_RIGHT_HAND] = hand_;
  }

  Ref<EffectBase> AtUnit(const std::string& url, const EffectCreater::Masters& masters = {}) {
    return EffectCreater::CreateAtTargetEntity(url, unit_, masters);
  }

  int StepsUntilGone(const Ref<EffectBase>& effect) {
    int steps = 0;
    for (; effect && steps < 300; ++steps) world_->Steps(1);
    return steps;
  }

  engine::TestContent content_;
  std::optional<engine::World> world_;
  std::optional<engine::TestLog> log_;
  Ref<Entity> unit_;
  Ref<EffectsBander> bander_;
  Ref<SceneObject> hand_;
};

TEST_F(EffectTest, EveryBindPoint) {
  using enum EffectsBander::BindPointId;
  const Ref<SceneObject> root = unit_->Owner(), mouth = SceneObject::Create("effect_point", hand_);
  const struct {
    int id;
    bool bind;
    Ref<SceneObject> parent;
    Vec3 position;  // with an offset of 1 m along z, which is mirrored at the root
  } cases[] = {
      {ID_HEADTOP, true, root, {10, 2.1f, -1}},
      {ID_UPPER_FEET, true, Hierarchy::effectLayer(), {1, 2, 3}},
      {ID_UPPER_CENTER, false, Hierarchy::effectLayer(), {1, 2, 3}},
      {ID_FEET, true, root, {10, 0, -1}},
      {ID_UPPERBODYCENTER, true, root, {10, 1.32f, -1}},
      {ID_RIGHT_HAND, true, hand_, {10, 1, 3}},
      {ID_RIGHT_HAND, false, Hierarchy::mainLayer(), {10, 1, 3}},
      {ID_EFFECT_POINT, true, mouth, {10, 1, 3}},
      {ID_WEAPON, true, root, {10, 1.32f, -1}},
      {99, true, root, {10, 1.32f, -1}},
      {-99, true, root, {10, 1.32f, -1}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.id);
    const Ref<EffectBase> effect = SceneObject::Create("effect")->Add<EffectBase>();
    effect->Owner()->SetPosition({1, 2, 3});
    effect->bindPoint = each.id;
    effect->bind = each.bind;
    effect->offset = {0, 0, 1};
    effect->Bind(bander_, unit_);
    EXPECT_EQ(effect->Owner()->Parent(), each.parent);
    EXPECT_THAT(effect->Owner()->Position(), IsAt(each.position, 1e-3f));
  }
}

TEST_F(EffectTest, SubEffectsAreBoundAndEndWithTheirEffect) {
  const Ref<EffectBase> effect = SceneObject::Create("effect")->Add<EffectBase>();
  const Ref<EffectBase> spark = SceneObject::Create("spark", effect->Owner())->Add<EffectBase>();
  spark->bindPoint = EffectsBander::ID_RIGHT_HAND;
  spark->isMulScale = true;
  effect->subEffects = {spark, nullptr, effect};
  effect->Bind(bander_, unit_);
  EXPECT_EQ(spark->Owner()->Parent(), hand_);
  EXPECT_THAT(spark->Owner()->WorldScale(), IsAt(Vec3(1), 1e-3f));

  effect->SetAlwaysLookAt({1, 0, 0});
  unit_->Owner()->SetEulerAngles({0, 40, 0});
  world_->Steps(1);
  EXPECT_THAT(effect->Owner()->Forward(), IsAt(Vec3(1, 0, 0), 1e-3f));
  effect->Sucide();
  EXPECT_FALSE(effect || spark);
}

TEST_F(EffectTest, OnlyAnEffectWithASourceTellsTheUnitItsKeyFrames) {
  AniEventListener::Get(unit_->Owner());
  for (const Ref<CharacterBase>& source : {Ref<CharacterBase>(unit_), Ref<CharacterBase>()}) {
    const Ref<EffectBase> effect = SceneObject::Create("effect")->Add<EffectBase>();
    const auto relay = effect->Owner()->Add<AniEvent>();
    effect->Bind(bander_, source);
    EXPECT_EQ(bool{relay->listener}, bool{source});
  }
}

TEST_F(EffectTest, AnEffectEndsOnceWithTheFirstOfItsMasters) {
  for (int first = 0; first < 3; ++first) {
    EffectMaster masters[3];  // a unit's, a cast and a buff
    const Ref<EffectBase> shared = AtUnit("plain", {&masters[0], &masters[1], &masters[2], &masters[1], nullptr});
    const Ref<EffectBase> other = AtUnit("plain", {&masters[(first + 1) % 3]});
    EXPECT_THAT(shared->GetMasters(), testing::SizeIs(3));
    SharedObjectPool::GetInstance().RemoveSharedObjectMaster(&masters[first]);
    EXPECT_FALSE(shared);
    EXPECT_TRUE(other);
    world_->Steps(1);
    for (EffectMaster& master : masters) SharedObjectPool::GetInstance().RemoveSharedObjectMaster(&master);
    EXPECT_FALSE(other);
  }
}

TEST_F(EffectTest, NoEffectOutlastsItsUnitOrTheBattle) {
  const Ref<EffectBase> leftBehind = AtUnit("listed", {unit_->effectMaster.get()});
  std::vector<Ref<EffectBase>> free;
  for (int i = 0; i < 100; ++i) free.push_back(EffectCreater::CreateAtTargetPosition("plain", {}));
  unit_->Remove();
  EXPECT_FALSE(leftBehind);
  EXPECT_EQ(std::ranges::count(free, nullptr), 0);
  SharedObjectPool::GetInstance().ClearAll();
  EXPECT_THAT(engine::FindAll<EffectBase>(), testing::IsEmpty());
}

TEST_F(EffectTest, AMasterFindsAndRemovesItsNewestLiveEffect) {
  EffectMaster master, other;
  const Ref<EffectBase> oldest = AtUnit("plain", {&master}), middle = AtUnit("plain", {&master});
  const Ref<EffectBase> newest = AtUnit("plain", {&master, &other}), stranger = AtUnit("plain");
  other.ClearAll();
  EXPECT_EQ(master.GetEffectByURL("plain"), middle);
  master.Remove(stranger);
  master.RemoveEffectByURL("listed");
  master.RemoveEffectByURL("plain");
  EXPECT_TRUE(oldest && stranger && !middle && !newest);
}

TEST_F(EffectTest, TemplatesWithoutAComponentAreBoundAsTheFileSays) {
  const Ref<EffectBase> listed = AtUnit("listed"), malformed = AtUnit("puff");
  EXPECT_TRUE(!listed->bind && listed->bindPoint == EffectsBander::ID_FEET) << "the last entry wins";
  EXPECT_TRUE(malformed->bind && malformed->bindPoint == EffectsBander::ID_UPPERBODYCENTER);
  EXPECT_FALSE(AtUnit("") || AtUnit("missing") || EffectCreater::CreateAtTargetPosition("missing", {}));
  EXPECT_EQ(log_->Count("AssetManager Load Null Asset >> missing"), 2);
}

TEST_F(EffectTest, KeyFramesPlayWhatTheFileNamesForTheModel) {
  EffectConfParser::FullFillEffectsBanderProperties("\"] | //*[@a=\"", unit_);
  EffectConfParser::FullFillEffectsBanderProperties("wolf", unit_);
  EXPECT_EQ(bander_->effect_hit, "plain");
  for (const char* silent : {"eff_spawn", "eff_dash", "eff_dead", "eff_2", "eff_12", "eff_-1", "eff_x", "eff_", "3"})
    bander_->OnEffEvent(silent);
  EXPECT_THAT(engine::FindAll<EffectBase>(), testing::IsEmpty());

  bander_->OnEffEvent("eff_attack");
  bander_->OnEffEvent("eff_3");
  EXPECT_TRUE(unit_->effectMaster->GetEffectByURL("plain"));
  ASSERT_TRUE(bander_->extra_effets_content[3]);
  EXPECT_EQ(bander_->extra_effets_content[3]->url, "listed");
}

TEST_F(EffectTest, AWeaponHandsOverItsFilledPointsAndItsEffects) {
  const Ref<EffectsBander> weapon = SceneObject::Create("weapon")->Add<EffectsBander>();
  weapon->BindPoints[EffectsBander::ID_WEAPON] = weapon->Owner();
  weapon->effect_attack = weapon->effect_skill = "the weapon's";
  bander_->effect_skill = "own";
  weapon->NTR(*bander_);
  EXPECT_EQ(bander_->GetBindPoint(EffectsBander::ID_WEAPON).node, weapon->Owner());
  EXPECT_EQ(bander_->GetBindPoint(EffectsBander::ID_RIGHT_HAND).node, hand_);
  EXPECT_EQ(bander_->effect_attack, "the weapon's");
  EXPECT_EQ(bander_->effect_skill, "own");
}

TEST_F(EffectTest, WarmingUpLeavesNothingBehind) {
  EffectConfParser::PreLoad("wolf");
  EXPECT_EQ(log_->Count("Unfind Effect.csv = 7"), 1);

  ObjectInstanceCreater creater;
  for (const char* url : {"plain", "plain", "", "missing"}) creater.CollectURL(url);
  EXPECT_EQ(creater.GetCount(), 2);
  creater.CreateAll();
  EXPECT_TRUE(creater.CreateInstance("plain") && creater.CreateInstance("listed"));
  EXPECT_EQ(log_->Count("Do not found URL : listed"), 1);
  creater.DestoryAll();
  EXPECT_FALSE(engine::Find("plain") || engine::Find("listed"));
}

TEST_F(EffectTest, AnEffectLivesAtItsUnitsSpeedAndRestsInAPause) {
  EXPECT_NEAR(StepsUntilGone(AtUnit("puff")), 45, 1);
  MngrData::instance().Item(unit_->Owner())->SetSpeedAnim(0.5f);
  EXPECT_NEAR(StepsUntilGone(AtUnit("puff")), 90, 2);

  const Ref<EffectBase> free = EffectCreater::CreateAtTargetPosition("puff", {});
  const Ref<EffectBase> besideUnit = AtUnit("listed");
  const Ref<engine::ParticleSystem> particles = free->Owner()->Get<engine::ParticleSystem>();
  world_->Steps(15);
  PausePool::PauseButton();
  world_->Steps(100);
  EXPECT_EQ(particles->Speed(), 0);
  EXPECT_EQ(besideUnit->Owner()->Get<engine::ParticleSystem>()->Speed(), 0);
  PausePool::ResumeButton();
  world_->Steps(10);
  EXPECT_TRUE(particles->IsPlaying());
  world_->Steps(10);
  EXPECT_FALSE(particles->IsPlaying()) << "its emission is over";
  EXPECT_NEAR(StepsUntilGone(free), 10, 1);
}

TEST_F(EffectTest, APooledEffectGoesBackToItsPoolIfThatIsStillThere) {
  const auto pool = SimpleObjectPool::NewBTPool<EffectBase>("trail", "puff", 1);
  PoolCollection::AddPool("trail", pool);
  const Ref<EffectBase> effect = pool->BorrowBT<EffectBase>();
  const Ref<ParticleSucider> timer = effect->Owner()->Get<ParticleSucider>();
  timer->SetReturn("trail", effect);
  world_->Steps(60);
  ASSERT_EQ(pool->BorrowBT<EffectBase>(), effect);

  timer->Resettime();
  PoolCollection::ClearPool();
  EXPECT_LT(StepsUntilGone(effect), 60);
}

TEST_F(EffectTest, HelpersHideUnloopAndDelayParticles) {
  const Ref<SceneObject> lamp = SceneObject::Create("lamp"), fire = SceneObject::Create("fire");
  lamp->Add<ParticleLightOff>()->sucideTime = 0.5f;
  const Ref<engine::ParticleSystem> flames = fire->Add<engine::ParticleSystem>();
  const Ref<ParticleUnlooper> unlooper = fire->Add<ParticleUnlooper>();
  fire->Add<Assets::Test::Delay>();
  world_->Steps(25);
  EXPECT_TRUE(lamp && !lamp->ActiveSelf());
  EXPECT_FALSE(flames->IsPlaying());

  lamp->SetActive(true);
  unlooper->loop = false;
  world_->Steps(10);
  EXPECT_TRUE(lamp->ActiveSelf()) << "it shines anew";
  EXPECT_TRUE(flames->IsPlaying() && !flames->Looping());
}

}  // namespace
}  // namespace Tolvane
