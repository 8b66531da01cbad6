#include <random>

#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorController.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/ai/BehaviourTree.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/SampleFight.h"
#include "support/TestCombat.h"

namespace Tolvane {
namespace {

constexpr int64_t kTimeStop = 41;
constexpr int64_t kFirstSpell = 901, kLastSpell = 908;

// A hero and a foe that only stands there, and all that spells, pushes and scripts can do to her.
class ObedienceTest : public testing::Test {
 protected:
  ObedienceTest() {
    TestCombat::StoreRows(R"(
      BuffInfos { ID: 41 BuffType: 16 MaxStack: 1 AddCondition: 65535 MaxDuration: 400 }
      SpellInfos { ID: 901 SpellType: 3 DriveByAnimation: 1 ChannelPrefabStart: "skill_01" }
      SpellInfos { ID: 902 SpellType: 3 ChannelTime: 500 ChannelPrefabStart: "skill_02" }
      SpellInfos { ID: 903 SpellType: 3 ChargeTime: 300 }
      SpellInfos { ID: 904 SpellType: 3 ChargeTime: 300 ChargePrefabStart: "charge_loop_01" ChannelTime: 200 }
      SpellInfos { ID: 905 SpellType: 2 DriveByAnimation: 1 ChannelPrefabStart: "skill_03" }
      SpellInfos { ID: 906 SpellType: 2 ChannelTime: 500 ChannelPrefabStart: "skill_02" }
      SpellInfos { ID: 907 SpellType: 2 ChargeTime: 300 }
      SpellInfos { ID: 908 SpellType: 2 ChargeTime: 300 ChargePrefabStart: "charge_loop_01" DriveByAnimation: 1
                   ChannelPrefabStart: "charge_end_01" })");
    for (int64_t id = kFirstSpell; id <= kLastSpell; ++id) {
      SkillProperty& spell = SkillTPLManager::GetInstance().GetSkillTPL(id)->property;
      spell.targetTypeNominal = SelectorUtil::TYPE_TARGET_SELF;
      spell.targetType = spell.targetType1 = SkillProperty::RELEASE_TARGET_TYPE_UNIT;
      spell.distanceType = Skill::DISTANCE_CHECK_NULL;
      spell.SpellCanCastType = 3;  // also by a hero who is held
    }
    EXPECT_TRUE(fight_.StepUntil([&] { return foe_->isSpawnEnd(); }));
    foe_->aiTree->Stop();
    foe_->execAITreeBreak(false);
    foe_->GetProperty()->BHP.SetBasicValue(1e6f);
    foe_->SetHP(1000000);
    foe_->hitDelegate += [this](const HitEvent&) { ++hits_; };
  }

  int Draw(int count) { return static_cast<int>(random_() % count); }
  template <class T, size_t kCount>
  T OneOf(const std::array<T, kCount>& all) {
    return all[Draw(kCount)];
  }

  void Hold(CLStateOOC condition) {
    hero_.stateMngr.stateMngrOOC.addState(condition);
    fight_.Steps(Draw(10));
    hero_.stateMngr.stateMngrOOC.subState(condition);
  }

  void Push() {
    const int type = OneOf(std::array{VectorPack::STACK_TYPE_NAGETIVE, VectorPack::STACK_TYPE_POSITIVE});
    const float seconds = 0.1f * static_cast<float>(1 + Draw(6));
    const auto push = PackUtil::CreateVectorPack(&hero_, seconds, {1, 0, 0}, 1, 1, type, nullptr, true);
    push->performance = OneOf(std::array{"", "stun", "attacked", "skill_01"});
    push->isStun = Draw(2) == 0;
  }

  void Carry() {
    const Ref<SceneObject> hand = SceneObject::Create("hand", foe_->Owner());
    hand->SetLocalPosition({0, 2, 0});
    hero_.ExecBeCatchBegin(hand);
    fight_.Steps(Draw(20));
    if (Draw(2) == 0) Cast();
    fight_.Steps(Draw(20));
    hero_.ExecBeCatchEnd();
    engine::Destroy(hand);
  }

  void Cast() { hero_.ReleaseSkill(kFirstSpell + Draw(kLastSpell - kFirstSpell + 1)); }

  void Play() {
    const std::array animations{"stun", "attacked", "skill_01", "AttackStandStart0", "run", "fly_end", "dash"};
    hero_.animatorController->ReplayAnima(OneOf(animations), true);
  }

  void Run(int steps) {
    for (int step = 0; step < steps; ++step) {
      hero_.OnSlidingStart({-1, 0, 0});
      fight_.Steps(1);
    }
    hero_.OnSlidingFinish();
  }

  std::mt19937 random_{1};
  SampleFight fight_;
  HeroEntity& hero_ = *fight_.hero;
  Ref<unit::MonsterEntity> foe_ = fight_.Spawn(SampleFight::kSlime, {0, 0, 2});
  int hits_ = 0;
};

TEST_F(ObedienceTest, WhateverHasHitHerTheHeroRunsAndStrikesAgain) {
  BuildPowerAndSharp& gauges = hero_.GetBuildPowerAndSharp();
  const std::pair<const char*, std::function<void()>> mishaps[] = {
      {"stun", [&] { Hold(CLStateOOC::stun); }},
      {"root", [&] { Hold(CLStateOOC::imprisoned); }},
      {"time stop", [&] { BuffUtil::AddBuff(kTimeStop, &hero_, foe_, nullptr, 1); }},
      {"knock-up", [&] { hero_.ExecKnockIntoAir(Vec3(0), 1); }},
      {"push", [&] { Push(); }},
      {"carrying", [&] { Carry(); }},
      {"spell", [&] { Cast(); }},
      {"animation", [&] { Play(); }},
      {"tap", [&] { hero_.OnTapUnit(foe_); }},
      {"run", [&] { Run(Draw(10)); }},
      {"skill", [&] { gauges.ReleaseSkill(1001 + Draw(3)); }},
      {"weapon", [&] { gauges.ChangeWeapon(1001 + Draw(3)); }},
  };
  for (int round = 0; round < 25; ++round) {
    std::string story;
    for (int left = Draw(4); left >= 0; --left) {
      const auto& [name, happen] = mishaps[Draw(static_cast<int>(std::size(mishaps)))];
      story += fmt::format("{} in state {}, ", name, static_cast<int>(hero_.stateMngr.GetCurrLogicState()));
      happen();
      fight_.Steps(Draw(20));
    }
    SCOPED_TRACE(story);
    fight_.Steps(120);
    const Vec3 place = hero_.feetPosition();
    ASSERT_NEAR(place.y, 0, 0.05f);
    Run(20);
    ASSERT_GT(FlatDistance(place, hero_.feetPosition()), 0.5f);

    hero_.Owner()->SetPosition(Vec3(0));
    foe_->Owner()->SetPosition({0, 0, 2});
    hero_.OnTapUnit(foe_);
    hits_ = 0;
    ASSERT_TRUE(fight_.StepUntil([&] { return hits_ > 1; }));
  }
}

}  // namespace
}  // namespace Tolvane
