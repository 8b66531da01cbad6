#include "support/TestCombat.h"

#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"
#include "support/TestMessage.h"

namespace Tolvane {

combatmod::CombatTable TestCombat::Table() {
  return MessageOf<combatmod::CombatTable>(R"(
    Camp { Base: 0 Target: 1 Relationship: 1 }
    Camp { Base: 1 Target: 0 Relationship: 1 }
    characterLevelInfoProto { AttrLevelConst: [1000, 1000, 1000, 1000, 1000, 1000, 1000, 1000] }
    combatConstTypeInfo {
      ModulusType: 1 PhysicalDamageModulus: 1 MagicalDamageModulus: 1
      PhysicalDefenseModulus: 1 MagicalDefenseModulus: 1 HealModulus: 1
    })");
}

combatmod::RoleCombatInfoProto TestCombat::Role() {
  auto role = MessageOf<combatmod::RoleCombatInfoProto>(R"(
    RoleLv: 1
    FashionSerial: 1
    CommonAttr: [1000, 100, 100, 0, 0, 1, 0, 0, 0, 0, 0, 1.5, 1.5]
    CombatConst { Char: [1, 350, 3] WpMDL: [1, 1, 1] DmgPkgMDL: [1, 1, 1, 1, 1, 1] TSP: [100, 80, 50, 10] }
    Unit {
      SpellInfos {
        ID: 901 Level: 1 SpellType: 1 TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1 FacetoTarget: 1
        DistanceType: 2 MaxDistanceCast: 170 MaxDistance: 250 DriveByAnimation: 1 ChannelPrefabStart: "AttackStandStart0"
      }
      SpellInfos {
        ID: 902 Level: 1 SpellType: 2 TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1
        DistanceType: 1 ChannelTime: 500 ChannelPrefabStart: "skill_03"
      }
    })");
  // Power: 10 a second, 5 more while regenerating, 20 a hit, 3 for each percent of health lost.
  const auto servant = MessageOf<combatmod::ServantCombatInfo>(R"(
    CurSkin: 1 SvCtrl: "animations/PlayerExSS" RoleNormalAtkIDs: 901 ActiveSpellID: 902 SpaNeedCurTarget: true
    EnergyCombo: [100000, 50000, 200000, 30000]
    WeaponSharpInfo {
      SharpMax: 100 SharpRecovery: 4 SharpReduceSecond: 1 SharpReduceAttack: 2 SharpReduceHit: 3 SharpConsumeIn: 5
    })");
  for (int i = 0; i < std::ssize(kServants); ++i) {
    combatmod::ServantCombatInfo& added = *role.add_svcombatinfo();
    added = servant;
    added.set_svcardid(kServants[i]);
    added.set_svweaponcardid(kWeapons[i]);
    added.set_weaponpatk(10 * (i + 1));
    added.set_weaponmatk(i + 1);
  }
  return role;
}

combatmod::Basket TestCombat::Monsters() {
  return MessageOf<combatmod::Basket>(R"(
    BehaviorTreeArgumentInfos { ID: 9201 Name: "melee" }
    MobTypeInfos { ID: 9101 BehaviorTreeId: 9201 }
    MobInfos {
      ID: 9001 Level: 1 CurType: 1 MobTypeInfoNormal: 9101 Model: "mob_slime" MobKind: 3 BeSelected: 1 Protogenesis: 1
      Hp: 100 PhysicalAttack: 10 Hit: 10000 CombatConstType: 1
    })");
}

void TestCombat::Store() {
  ConstTable::Instance().Store(Table());
  BattleDataStore::GetInstance().StoreRoleCombatInfo(Role());
  BattleDataStore::GetInstance().StoreBasket(Monsters());
}

void TestCombat::StoreRows(const std::string& basket) {
  BattleDataStore::GetInstance().StoreBasket(MessageOf<combatmod::Basket>(basket));
}

Ref<HeroEntity> TestCombat::EnterHero(Vec3 position) {
  constexpr float kFacingPlusZ = 180;  // its model faces backwards
  HeroEntity::CreateBodyByFightFashion();
  const Ref<HeroEntity> hero = HeroEntity::instance;
  hero->OnLoadIn();
  hero->ResetToPos({position, kFacingPlusZ});
  hero->Init_OnEnterInitalArea();
  hero->SetCurrHP(hero->GetMaxHP());
  return hero;
}

}  // namespace Tolvane
