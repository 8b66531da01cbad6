// Shifts, taunts and dispels.
#include "battle/skills/packs/ControlPacks.h"

#include "battle/skills/StateVO.h"
#include "engine/physics/Collider.h"
#include "support/TestDuel.h"

namespace Tolvane {
namespace {

constexpr int kOwn = VectorPack::STACK_TYPE_POSITIVE, kForced = VectorPack::STACK_TYPE_NAGETIVE;

class Shifts : public TestDuel {
 protected:
  std::shared_ptr<VectorPack> Push(float seconds, float speed, int stackType) {
    return PackUtil::CreateVectorPack(defender, seconds, {5, 0, 0}, speed, 1, stackType, nullptr, false);
  }
  float SpeedInNextStep() {
    const float before = defender->feetPosition().x;
    field.Steps(1);
    return std::round((defender->feetPosition().x - before) * 30);
  }
  bool IsHeld() const { return defender->stateMngr.stateMngrOOC.isOOC(); }
};

TEST_F(Shifts, OfOneTypeAddUpAndEndOneByOne) {
  Push(0.05f, 3, kForced);
  Push(0.12f, 4, kForced);
  for (const float speed : {7, 4, 4, 0}) EXPECT_EQ(SpeedInNextStep(), speed);
}

TEST_F(Shifts, OfTheOtherTypeEndTheRunningOnesCleanly) {
  TestField::BeginFight();
  const auto dash = Push(5, 3, kOwn);
  dash->isStun = dash->isRemoveCollider = true;
  field.Steps(2);
  EXPECT_TRUE(IsHeld());
  EXPECT_FALSE(defender->collider()->Enabled());

  Push(5, 4, kForced);
  EXPECT_EQ(SpeedInNextStep(), 4);
  EXPECT_FALSE(IsHeld());
  EXPECT_TRUE(defender->collider()->Enabled());
}

TEST_F(Shifts, KeepTheColliderBeforeAnyFight) {
  Push(5, 3, kOwn)->isRemoveCollider = true;
  field.Steps(2);
  EXPECT_TRUE(defender->collider()->Enabled());
}

TEST_F(Shifts, MeetImmunities) {
  StateVO& state = defender->GetState();
  state.isNotStunPassiveShiftImmue = 1;
  Push(5, 3, kForced);
  EXPECT_EQ(SpeedInNextStep(), 0);
  Push(5, 3, kForced)->isStun = true;
  EXPECT_EQ(SpeedInNextStep(), 3);

  state.isPassiveShiftImmue = 1;
  EXPECT_EQ(Push(5, 3, kForced), nullptr);
  EXPECT_EQ(SpeedInNextStep(), 0);
  EXPECT_FALSE(IsHeld());
  Push(5, 2, kOwn);
  EXPECT_EQ(SpeedInNextStep(), 2);
}

TEST_F(Shifts, ThatMissOrAreNoNumbersMoveNothing) {
  Push(5, 3, kOwn)->param.isHit = false;
  Push(5, std::numeric_limits<float>::infinity(), kOwn);
  EXPECT_EQ(SpeedInNextStep(), 0);
}

using Taunts = TestDuel;

TEST_F(Taunts, OutweighTheHatredOfABlow) {
  const Ref<Fighter> taunter = AddFighter({5, 0, 0}, TestField::kHeroGroup);
  Strike(1, kPhysical, 64);
  EXPECT_EQ(defender->currentTarget, attacker);
  PackUtil::CreateTauntPack(defender, taunter, 1, false);
  Strike(1, kPhysical, 64);
  Strike(1, kPhysical, 64);
  EXPECT_EQ(defender->currentTarget, taunter);
}

using Dispels = TestDuel;

TEST_F(Dispels, TakeLayersOfTheNamedBuffs) {
  Define(1, 99, {}, "InterruptType: 64");
  Define(2, 99, {}, "InterruptType: 64");
  Define(3, 99);
  const struct {
    const char* what;
    DispelOrder order;
    std::array<int, 3> layersLeft;
    const char* events;
  } cases[] = {
      {"some layers", {{1, 0, 2}, {1, 1, 1}}, {1, 1, 2}, ""},
      {"no limit", {{1, 2, 3}, {2, 2, 2}}, {0, 0, 2}, "Buff1:3 Buff2:3 "},
      {"a limit", {{1, 2}, {2, 2}, 1}, {0, 2, 2}, "Buff1:3 "},
      {"by force, silently", {{3, 77}, {2, 2}, 0, true, true}, {2, 2, 0}, ""},
  };
  for (const auto& each : cases) {
    BuffUtil::RemoveAllBuffs(*defender);
    const std::array buffs = {Add(1, defender, 2), Add(2, defender, 2), Add(3, defender, 2)};
    defender->events = "";
    PackUtil::CreateDispelPack(each.order, attacker, defender, 1, true);
    field.Steps(1);
    for (size_t i = 0; i < buffs.size(); ++i) {
      EXPECT_EQ(buffs[i]->layerCount(), each.layersLeft[i]) << each.what;
      EXPECT_EQ(buffs[i]->isDestroy, each.layersLeft[i] == 0) << each.what;
    }
    EXPECT_EQ(defender->events, each.events) << each.what;
  }
}

}  // namespace
}  // namespace Tolvane
