#include "support/SampleFight.h"

#include "assets/AssetsManager.h"
#include "battle/skills/targets/PushHelper.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerOfflineIO.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "proto/Reading.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"
#include "support/TestCombat.h"

namespace Tolvane {
namespace {

template <class Message>
Message ShippedReply(const std::string& request) {
  return proto::Parse<Message>(ManagerOfflineIO::readData("Tolvane.Mirel.Data.NetIO.Combat." + request, "").value());
}

TestFieldOptions WithShippedTables(TestFieldOptions options) {
  options.shippedTables = true;
  return options;
}

}  // namespace

SampleFight::SampleFight(TestFieldOptions options, int idleStepsBefore) : TestField(WithShippedTables(options)) {
  Steps(idleStepsBefore);
  engine::Random::Shared().Seed(options.seed);

  BattleDataStore& store = BattleDataStore::GetInstance();
  ConstTable::Instance().Store(ShippedReply<combatmod::CombatTable>("GetConstTableLogic"));
  store.StoreRoleCombatInfo(ShippedReply<combatmod::RoleCombatInfoProto>("GetRoleInfoLogic"));
  store.StoreBasket(ShippedReply<combatmod::Basket>("GetMobInfoLogic"));
  BattleDataStore::PoolSizes trees;
  for (const auto& [key, record] : store.monsters) trees.Set(record->PoolKey(), 1);
  store.InitBTTreePool(trees);

  SceneObject::Create("PushHelper")->Add<PushHelper>();
  hero = TestCombat::EnterHero();
  BeginFight();
}

Ref<unit::MonsterEntity> SampleFight::Spawn(int64_t monsterId, Vec3 position) {
  const BattleDataStore& store = BattleDataStore::GetInstance();
  const auto record = store.GetMonsterByID(store.__GetMob__(fmt::format("{}-", monsterId))->uuid, true);
  const std::string path =
      fmt::format("prefab/3d/characters/unit_{}/mob/{}", engine::Text::Split(record->model, "_").back(), record->model);

  // Below an inactive object it does not wake before it has its record.
  const Ref<SceneObject> cradle = SceneObject::Create("cradle");
  cradle->SetActive(false);
  const Ref<SceneObject> model = AssetsManager::LoadResources(path, AssetsManager::AssetsType::Mob);
  const auto monster = engine::Instantiate(model, position, Quat(1, 0, 0, 0), cradle)->Get<unit::MonsterEntity>();
  monster->monsterVO = record;
  monster->groupId = kMonsterGroup;
  monster->prefabName = record->model;
  monster->Owner()->SetParent(nullptr);
  engine::Destroy(cradle);
  return monster;
}

}  // namespace Tolvane
