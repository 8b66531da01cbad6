#include "model/guild/MercenaryServant.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(MercenaryServantTest, ShowsAServantWithOneWeaponAsTheServerTellsIt) {
  engine::World world;
  svmod::ServantInstanceProto servant;
  servant.set_servantcardid(1001), servant.set_roleid(7), servant.set_equips(37), servant.set_curimage(2);
  for (int level : {5, 6, 7}) servant.add_spelllv(level);
  svmod::WeaponInstance weapon;
  weapon.set_weaponcardid(2001), weapon.set_skins(3), weapon.set_curskin(2);

  const MercenaryServant mercenary(servant, weapon);
  EXPECT_EQ(mercenary.ServantCardID, 1001);
  EXPECT_EQ(mercenary.RID, 7);
  EXPECT_EQ(mercenary.Equips, 37);
  EXPECT_EQ(mercenary.CurrentFashion, 2);
  EXPECT_EQ(mercenary.SpellActiveLevel, 5);
  EXPECT_EQ(mercenary.SpellPassiveLevel1, 7);
  EXPECT_EQ(mercenary.EmployCount, 0);
  EXPECT_EQ(mercenary.ServantWeapons->WeaponCardID(), 2001);
  EXPECT_EQ(mercenary.ServantWeapons->ServantCardID(), 0);
  EXPECT_TRUE(mercenary.ServantWeapons->IsUnLock());
  EXPECT_EQ(mercenary.ServantWeapons->WpCurSkin(), 2);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
