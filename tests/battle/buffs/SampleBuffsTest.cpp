// The shipped buffs and triggers, with their scripts, on the sample monsters.
#include "battle/skills/StateVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "config/ManagerOfflineIO.h"
#include "proto/basket.pb.h"
#include "support/TestBattle.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class SampleBuffs : public TestDuel {
 protected:
  SampleBuffs() : TestDuel({.shippedTables = true}) {
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
    combatmod::Basket basket;
    basket.ParseFromString(ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.Combat.GetMobInfoLogic", "").value());
    BattleDataStore::GetInstance().StoreBasket(basket);
  }
  ~SampleBuffs() override { EXPECT_EQ(log.Count("script") + log.Count("Effect"), 0) << log.All(); }

  Ref<Entity> Monster(const char* key, Vec3 position) {
    return field.AddMonster(position, TestField::kMonsterGroup,
                            BattleDataStore::GetInstance().GetMonsterByID(key, true));
  }
  static void Hit(Ref<Entity> from, Ref<Entity> to, int amount) {
    PackUtil::CreateDamagePack(from, to, {}, {.type = kPhysical, .damageTag = kAllEvents, .damage = amount});
  }
  static float Lost(Ref<Entity> unit) { return unit->GetProperty()->BHP.GetValue() - unit->GetProperty()->HP; }

  engine::TestLog log;
};

TEST_F(SampleBuffs, TheBatsSecondBitePoisons) {
  const Ref<Entity> bat = Monster("5002-1-1", {3, 0, 0});
  for (const float lost : {1, 2 + 4 * 3}) {
    Hit(bat, attacker, 1);
    field.Steps(200);
    EXPECT_EQ(Lost(attacker), lost);
  }
  EXPECT_TRUE(attacker->buffs.empty());
}

TEST_F(SampleBuffs, TheWardenRalliesTenSecondsAfterItsFirstWound) {
  const Ref<Entity> warden = Monster("5003-3-1", {20, 0, 0});
  const Ref<Entity> near = Monster("5001-1-1", {20, 0, 4}), far = Monster("5001-1-1", {20, 0, 9});
  EXPECT_EQ(near->GetProperty()->APAV.GetValue(), 2);
  EXPECT_TRUE(warden->GetState().isStunImmue && warden->GetState().isPassiveShiftImmue);

  field.Steps(100);
  Hit(attacker, warden, 1);
  field.Steps(295);
  EXPECT_EQ(warden->buffs.size(), 1u);
  field.Steps(10);
  Hit(attacker, warden, 200);
  field.Steps(3);
  EXPECT_EQ((std::array{Lost(warden), Lost(near), Lost(far)}), (std::array{1.f, 100.f, 0.f}));
}

}  // namespace
}  // namespace Tolvane
