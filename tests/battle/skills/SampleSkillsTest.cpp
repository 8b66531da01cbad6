// The shipped scripts, records and models, together.
#include <gmock/gmock.h>

#include "assets/AssetsManager.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillField.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/skills/targets/PushHelper.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "config/ManagerCsv.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "core/GameApp.h"
#include "engine/base/Random.h"
#include "engine/content/Resources.h"
#include "model/GameState.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"
#include "support/TestBattle.h"
#include "support/TestCombat.h"

namespace Tolvane {
namespace {

using testing::HasSubstr;

constexpr int64_t kBlow = 5321, kShockwave = 5322, kVolley = 5325, kVolleyOfHart = 5328, kBolt = 5701,
                  kBrokenGuard = 5422;
constexpr const char* kSlime = "5001-1-1";

template <class Message>
Message ShippedReply(const std::string& request) {
  // The message type has to be the one the named reply was written with; the caller picks both.
  Message message;
  message.ParseFromString(ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.Combat." + request, "").value());
  return message;
}

// Monsters do not fight until BeginFight.
class ShippedField {
 public:
  // A world can be aged before the battle is set up, and can be made with offscreen drawing; the
  // brawl uses both to show that neither affects the outcome.
  explicit ShippedField(int worldAge = 0, bool draws = false) : world({.offscreen = draws}) {
    world.Steps(worldAge);
    // Seeding comes after the ageing steps, so random numbers drawn during them cannot shift the
    // battle's sequence.
    engine::Random::Shared().Seed(5);
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
    SceneObject::Create("GameApp")->Add<GameApp>();
    SceneObject::Create("push")->Add<PushHelper>();
    SceneObject::Create("MainLayer")->SetTag("MainLayer");
    SceneObject::Create("EffectLayer")->SetTag("EffectLayer");
    engine::Instantiate(engine::Resources::Load<SceneObject>("places/battle_camera"));

    // The stores are filled from the shipped replies before the hero enters at the end.
    BattleDataStore& store = BattleDataStore::GetInstance();
    ConstTable::Instance().Store(ShippedReply<combatmod::CombatTable>("GetConstTableLogic"));
    EntityPool::GetInstance().CreateTable();
    store.StoreRoleCombatInfo(ShippedReply<combatmod::RoleCombatInfoProto>("GetRoleInfoLogic"));
    store.StoreBasket(ShippedReply<combatmod::Basket>("GetMobInfoLogic"));
    store.InitBTTreePool({});
    MngrData::instance().SetIsSkillAnimShow(false);  // the field has no stage for cut-ins
    hero = TestCombat::EnterHero({1, 0, 1});
  }

  static Ref<Entity> AddSlime(Vec3 position) {
    // The spawn data travels through a shared instance and not as an argument, so it must be set
    // before the object is instantiated and anew for each slime.
    Mirel::Level::MonsterManager::MonsterInjectInfo::Instance().currMonsterToBeInjected = {
        .opName = "mob_slime", .statID = kSlime, .groupID = TestField::kMonsterGroup, .appearType = 1};
    auto object =
        AssetsManager::LoadAndInstantiate(AssetsUtils::GetMobPrefabURL("mob_slime"), AssetsManager::AssetsType::Mob);
    object->SetPosition(position);
    return EntityPool::GetInstance().AddEntity(object->Get<Entity>());
  }

  std::shared_ptr<Skill> Cast(int64_t skill, Ref<Entity> target) const {
    // The target is set on the hero first, because ReleaseSkill receives only the skill id.
    hero->currentTarget = target;
    return hero->ReleaseSkill(skill);
  }

  // Tests let this many steps pass after adding slimes before they change hit points or cast.
  static constexpr int kSpawnSteps = 90;
  engine::World world;
  Ref<HeroEntity> hero;
};

float HP(Ref<Entity> unit) { return unit->GetProperty()->HP; }

// Notes the hit points of a unit after all units have acted, and before their late step.
class Witness : public engine::Component {
 public:
  void Update() override { hp = HP(unit); }
  // The high order puts this Update behind those of the units, so hp shows the state between their
  // update and the late pass.
  static void Describe(engine::TypeInfo<Witness>& type) { type.Order(1000); }
  Ref<Entity> unit;
  float hp = 0;
};

TEST(SampleSkills, TheShockwaveHitsTwoMonstersOnItsSteps) {
  // The type is registered before the world adds a Witness, so that its order is known by then.
  engine::TypeRegistry::Instance().Add<Witness>();
  ShippedField battle;
  Ref<Entity> sturdy = battle.AddSlime({1, 0, 5}), frail = battle.AddSlime({3, 0, 5}), far = battle.AddSlime({9, 0, 5});
  battle.world.Steps(ShippedField::kSpawnSteps);
  // The inner assignment sets the current hit points and passes the same number on as the basic
  // value, leaving sturdy enough to live through both waves.
  sturdy->GetProperty()->BHP.SetBasicValue(sturdy->GetProperty()->HP = 100000);
  frail->GetProperty()->HP = 1;
  Ref<Witness> witness = SceneObject::Create("witness")->Add<Witness>();
  witness->unit = sturdy;
  engine::TestLog log;

  auto cast = battle.Cast(kShockwave, sturdy);
  std::string story;
  // Step 1 is the first one after the cast. The bound of 100 turns a cast that never ends into a
  // wrong story instead of a hang.
  for (int step = 1; !cast->isDestroy() && step < 100; ++step) {
    const float before = HP(sturdy);
    battle.world.Steps(1);
    // The witness still sees the old value although the hit falls in this very step, which proves
    // that damage is applied after the updates.
    ASSERT_EQ(witness->hp, before) << "damage lands in the late pass";
    if (HP(sturdy) < before) story += fmt::format("{}:hit ", step);
    // With a single hit point, frail dies from the first wave at step 9 and stays dead.
    EXPECT_EQ(frail->isDead(), step >= 9);
    if (cast->isDestroy()) story += fmt::format("{}:end", step);
  }
  EXPECT_EQ(story, "9:hit 18:hit 28:end");
  EXPECT_TRUE(sturdy->ContainsBuff(kBrokenGuard));
  EXPECT_EQ(sturdy->GetProperty()->DPDV.GetValue(), -10);
  EXPECT_GT(sturdy->feetPosition().z, 5.5f) << "the second wave throws it back";
  // Untouched at x = 9: a slime starts with 500 hit points.
  EXPECT_EQ(HP(far), 500);
  EXPECT_EQ(HP(battle.hero), battle.hero->GetMaxHP());
  EXPECT_EQ(log.Count(), log.Count("ONDestory")) << log.All();  // the dead monster's buff reports its end
}

TEST(SampleSkills, AMonsterThatDiesDropsThePacksStillWaitingForIt) {
  ShippedField battle;
  Ref<Entity> slime = battle.AddSlime({1, 0, 5});
  battle.world.Steps(ShippedField::kSpawnSteps);
  slime->GetProperty()->HP = 1;
  int blows = 0;
  slime->hitDelegate += [&](const HitEvent&) { ++blows; };

  battle.Cast(kShockwave, slime);
  // The first wave lands on step 9, as the story above shows, so the slime is still alive and the
  // next packs are queued one step ahead of its death.
  battle.world.Steps(8);
  // These two wait beside the packs of the first wave.
  PackUtil::CreateDamagePack(battle.hero, slime, {}, {.type = 4, .damageTag = 32, .damage = 5, .isMustHit = true});
  PackUtil::CreateVectorPack(slime, 1, {1, 0, 0}, 6, 1, 2, {}, true);
  // Covers steps 9 to 11. The wave kills the slime, and both added packs must vanish with it: one
  // blow is counted although the extra damage must hit, and the push along x leaves it at 1.
  battle.world.Steps(3);
  EXPECT_TRUE(slime->isDead());
  EXPECT_EQ(blows, 1);
  EXPECT_NEAR(slime->feetPosition().x, 1, 0.01);
}

TEST(SampleSkills, TheBlowTheVolleyAndTheBiteDoDamage) {
  ShippedField battle;
  Ref<Entity> slime = battle.AddSlime({1, 0, 2.8f}), distant = battle.AddSlime({7, 0, 1});
  battle.world.Steps(ShippedField::kSpawnSteps);
  battle.hero->GetProperty()->BHR.SetBasicValue(2);
  for (const Ref<Entity>& unit : {slime, distant}) {
    // Both slimes need to survive, since their losses and the number of bolts are measured
    // afterwards.
    unit->GetProperty()->BHP.SetBasicValue(unit->GetProperty()->HP = 100000);
    unit->GetProperty()->BDR.SetBasicValue(0);
  }
  engine::TestLog log;

  auto blow = battle.Cast(kBlow, slime);
  battle.world.Steps(45);
  EXPECT_TRUE(blow->isDestroy());
  EXPECT_LT(HP(slime), 100000);

  int bolts = 0;
  // The attacker can be null and is tested first. The bool adds 1 only for damage dealt by an
  // agent, so blows by the hero himself are not counted.
  distant->damageDelegate += [&](const DamageEvent& event) { bolts += event.attacker && event.attacker->IsAgent(); };
  ASSERT_TRUE(battle.Cast(kVolley, distant));
  battle.world.Steps(150);
  EXPECT_EQ(bolts, 3);
  // The three bolts must also have left the agent registry, not just have hit.
  EXPECT_TRUE(AgentEntity::dic(kBolt).empty());

  // Monsters stay passive until here, so the hero's loss below comes from the bites.
  TestField::BeginFight();
  battle.world.Steps(300);
  EXPECT_LT(HP(battle.hero), battle.hero->GetMaxHP());
  EXPECT_EQ(log.Count("script "), 0) << log.All();
}

TEST(SampleSkills, TheWhiteHartSendsLumisBoltsWithoutHerCutIn) {
  ShippedField battle;
  Ref<Entity> slime = battle.AddSlime({7, 0, 1});
  battle.world.Steps(ShippedField::kSpawnSteps);
  slime->GetProperty()->BHP.SetBasicValue(slime->GetProperty()->HP = 100000);
  // Undoes what the field's constructor switched off, since cut-ins are the subject here.
  MngrData::instance().SetIsSkillAnimShow(true);
  // The volley without a cut-in goes first, so that no earlier cut-in can be mistaken for its own.
  for (const auto& [skill, hasCutIn] : {std::pair(kVolleyOfHart, false), {kVolley, true}}) {
    ASSERT_TRUE(battle.Cast(skill, slime));
    // Asked before any step, so the cut-in has to start with the cast itself.
    EXPECT_EQ(SkillAnimManager::IsPlaying(), hasCutIn);
    battle.world.Steps(150);
  }
}

// The words stand in the tables, the shares in the battle's records.
TEST(SampleSkills, AWeaponsPageTellsWhatItsAttacksDeal) {
  const engine::World world;
  const auto role = ShippedReply<combatmod::RoleCombatInfoProto>("GetRoleInfoLogic");
  // Follows a skill to its spell record, from there to its argument row, and writes the fourth
  // argument as a percentage: 15000 becomes "150%".
  const auto shareOf = [&unit = role.unit()](int64_t skill) {
    const auto& spells = unit.spellinfos();
    const auto& arguments = unit.effectargumentinfos();
    const auto spell = std::ranges::find(spells, skill, &combatmod::SpellInfo::id);
    const auto row = std::ranges::find(arguments, spell->spelleffectargu(), &combatmod::EffectArgumentInfo::id);
    return fmt::format("{}%", row->argument4() / 100);
  };
  const auto textOf = [](int64_t spell) {
    // The description field is a key into the name table, not the text itself.
    return GameTables().GetName(GameTables().GetSpell(spell)->spell_desc_floor);
  };
  for (const auto& weapon : role.svcombatinfo()) {
    const TypeCsvServantWeapon* page = GameTables().GetServantWeapon(weapon.svweaponcardid());
    EXPECT_THAT(textOf(page->normal_attack1), HasSubstr(shareOf(weapon.rolenormalatkids(0)))) << page->ID;
    // Both weapon spells are compared with the same share, that of the weapon's dash attack.
    for (const int64_t skill : {page->spell_weapon1, page->spell_weapon2})
      EXPECT_THAT(textOf(skill), HasSubstr(shareOf(weapon.roledashatkid()))) << page->ID;
  }
}

// Every number of every step of a brawl with six slimes.
std::vector<std::string> Brawl(int worldAge, int drawEvery) {
  ShippedField battle(worldAge, drawEvery > 0);
  EntityList units{battle.hero};
  // The slimes stand in a zigzag: x grows by 0.3 each time, and z alternates between 4 and 4.2.
  for (int i = 0; i < 6; ++i) units.push_back(battle.AddSlime({0.3f * i, 0, 4 + 0.2f * (i % 2)}));
  TestField::BeginFight();

  std::vector<std::string> steps;
  for (int step = 0; step < 360; ++step) {
    // Each slime is the target for sixty steps; index 0 is the hero, so steps 0 to 59 give unit 1
    // and 300 to 359 give unit 6.
    Ref<Entity> target = units[1 + step / 60];
    // Casts fall on the last step of each sixty: the volley at 59, 179 and 299, the shockwave at
    // 119, 239 and 359. A target that no longer exists is passed over.
    if (step % 60 == 59 && target) battle.Cast(step % 120 == 59 ? kVolley : kShockwave, target);
    // The step length is fixed and drawing is chosen apart from it, so frames can be drawn without
    // changing the simulated time.
    battle.world.Step(1 / 30.0, drawEvery > 0 && step % drawEvery == 0);
    std::string& state = steps.emplace_back();
    for (const Ref<Entity>& unit : units) {
      if (unit) state += fmt::format("{} at {} {}; ", HP(unit), unit->feetPosition().x, unit->feetPosition().z);
    }
  }
  // These two checks make sure that a real fight took place; otherwise equal records would prove
  // little.
  EXPECT_LT(HP(battle.hero), battle.hero->GetMaxHP());
  EXPECT_TRUE(std::ranges::any_of(units, [](Ref<Entity> unit) { return !unit || unit->isDead(); }));
  return steps;
}

TEST(SampleSkills, OneSeedGivesOneBattleWheneverItBeginsAndWhateverIsDrawn) {
  const std::vector<std::string> expected = Brawl(0, 0);
  // The reference run starts at age 0 undrawn. The others vary the age alone, or the age together
  // with drawing every 37th step.
  for (auto [worldAge, drawEvery] : {std::pair(1, 0), {1001, 0}, {2, 37}}) {
    const std::vector<std::string> steps = Brawl(worldAge, drawEvery);
    for (size_t step = 0; step < steps.size(); ++step)
      ASSERT_EQ(steps[step], expected[step]) << worldAge << " " << step;
  }
}

}  // namespace
}  // namespace Tolvane
