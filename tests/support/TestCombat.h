// Small combat messages with round numbers, and the hero that they describe. They fit the shipped tables and models.
#pragma once

#include <cstdint>
#include <string>

namespace combatmod {
class Basket;
class CombatTable;
class RoleCombatInfoProto;
}  // namespace combatmod

namespace Tolvane {

class HeroEntity;

//   engine::World world;
//   TestCombat::Store();
//   TestCombat::StoreRows("SpellInfos { ID: 1 SpellType: 2 }");  // what the test is about
//   Ref<HeroEntity> hero = TestCombat::EnterHero({0, 0, 0});
struct TestCombat {
  // The servants, by card id, and their weapons: a two-handed one, a pair and a one-handed one.
  static constexpr int64_t kServants[] = {1001, 1002, 1003};
  static constexpr int64_t kWeapons[] = {2001, 2201, 2301};
  // Their skills. None has a script, so none does damage.
  static constexpr int64_t kBlow = 901, kSkill = 902;
  // A monster with 100 hit points, without skills. Its tree runs only once its pool is made (InitBTTreePool).
  static constexpr const char* kDummy = "9001-1-1";

  static combatmod::CombatTable Table();  // camps 0 and 1 are enemies; all moduli of type 1 are 1
  // 1000 hit points and 100 of either attack; it always hits, and never critically. The weapons add 10, 20 and 30 to
  // the physical attack and 1, 2 and 3 to the magical one. See the source for the gauges.
  static combatmod::RoleCombatInfoProto Role();
  static combatmod::Basket Monsters();

  static void Store();                               // all three
  static void StoreRows(const std::string& basket);  // further rows, in text form

  // Builds the hero from the stored role and lets it enter its first area, facing +z, with the first servant's weapon.
  static Ref<HeroEntity> EnterHero(Vec3 position = Vec3(0));
};

}  // namespace Tolvane
