// The tags that put new units on the field.
#include <glm/geometric.hpp>

#include "assets/AssetsManager.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/Logger.h"
#include "battle/skills/Skill.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/skills/script/ScriptAssets.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/CreateMobPhase.h"
#include "battle/skills/tags/SkillTags.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvRoleSummon.h"
#include "core/UtilLog.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using Mirel::Level::MonsterManager;
using unit::MonsterEntity;

struct SummonCounts {
  OrderedMap<std::string, int> byID;
  bool isGetAll = false;
};
SummonCounts& Counts() { return engine::Services::Get<SummonCounts>(); }

void MakeRoom(int64_t monsterID, int camp, int limit) {
  EntityPool& pool = EntityPool::GetInstance();
  if (pool.GetMonsterCount(monsterID) < limit) return;
  Ref<MonsterEntity> weakest = pool.GetMinLifeTimeMonster(monsterID, camp);
  if (!weakest) return;
  if (PropertiesVO* attributes = weakest->GetProperty()) attributes->HP = 0;
  weakest->ExecDeath();
}

// A monster takes this placement while it wakes, like one that the level spawns.
void AnnouncePlacement(const MonsterVO& row, const std::string& path, Vec3 position, const Entity& master) {
  auto& pending = MonsterManager::MonsterInjectInfo::Instance();
  pending = {};
  if (auto zone = Mirel::Level::BattleFieldManager::GetInstance().GetZoneInBattle()) {
    pending.currZoneStateToBeInjected = zone;
    pending.currAZWInfoToBeInjected = MonsterManager::GetAZWInfo(*zone);
  }
  pending.currMonsterToBeInjected = {
      .opName = path.substr(path.rfind('/') + 1),
      .statID = BattleDataStore::GetMobUUID(row.ID, row.monsterType, row.level),
      .groupID = master.groupId,
      .appearType = row.monsterType,
      .PRS = {position.x, position.z, 0, 1},
  };
  if (!master.IsMonster() || !row.isNative) return;
  const auto& born = static_cast<const MonsterEntity&>(master).bornInfo;
  pending.isCurrMonsterNeedExtraRecord = true;
  pending.currMonsterMasterInfoToBeJinjected = {born.waveIdx, born.seqIndex, master.entityType()};
  pending.currMonsterSequenceIndexToBeInjected = born.seqIndex;
}

Vec3 GetUnBlockedPosition(Vec3 position, const MonsterVO& row, const Entity& unit, const Entity& master) {
  constexpr int kAlongTheLine = 1, kAround = 2;  // values of ajustType
  constexpr int kTurnStep = 30;
  if (row.ajustType != kAlongTheLine && row.ajustType != kAround) return position;
  auto findPlace = row.ajustType == kAround ? Utils::GetEmptyPlaceByRound : Utils::GetEmptyPlaceByLinear;
  Vec3 origin = master.feetPosition();
  return findPlace(origin, position - origin, glm::distance(position, origin), kTurnStep, unit.radius);
}

Ref<MonsterEntity> Call(const std::shared_ptr<MonsterVO>& row, Ref<Entity> master, Vec3 position) {
  std::string path = AssetsUtils::GetMobPrefabURL(row->model);
  AnnouncePlacement(*row, path, position, *master);
  Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(path, AssetsManager::AssetsType::Mob);
  Ref<MonsterEntity> monster = object ? object->GetOrAdd<MonsterEntity>() : nullptr;
  MonsterManager::MonsterInjectInfo::clear();  // the next monster must not find it when this one did not load
  if (!monster) return nullptr;

  monster->groupId = master->groupId;
  monster->SetMaster(master);
  monster->monsterVO = row;
  EffectConfParser::FullFillEffectsBanderProperties(row->model, monster);
  object->SetPosition(GetUnBlockedPosition(position, *row, *monster, *master));
  monster->PutOnFloor();  // the position may be the middle of a body
  if (monster->animatorController) monster->animatorController->PlayAnima(AnimatorState::S_APPEAR);
  return monster;
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
  list.insert(list.end(), more.begin(), more.end());
}

class CreateAgentPhase : public SkillPhase {
  void Apply(Skill& skill, ScriptRun& run) const override {
    const std::array ids{agentID_.GetLong(run)};
    const AgentOrder order{
        .maxNum = maxNum_.GetInt(run),
        .layer = layerType_.GetInt(run),
        .flashTimeMs = flashTime_.GetInt(run),
        .pos = {posType_.GetInt(run), posX_.GetInt(run), posY_.GetInt(run), posZ_.GetInt(run)},
        .faceto = {faceTo_.GetInt(run), angle_.GetInt(run)},
    };
    PackUtil::CreateAgent(ids, skill, order);
  }

  Param maxNum_{this, "AgentMaxNum"}, agentID_{this, "AgentID"};
  Param layerType_{this, "LayerType"}, flashTime_{this, "Flashofwhite"};
  Param posType_{this, "PosType"}, posX_{this, "PosX"}, posY_{this, "PosY"}, posZ_{this, "PosZ"};
  Param faceTo_{this, "FaceTo"}, angle_{this, "Angle"};
};

}  // namespace

void CreateMobPhase::OnInit(const ScriptNode& node) {
  SkillPhase::OnInit(node);
  if (!prefab_.IsLiteral()) return;
  BattleDataStore::GetInstance().creater->CollectURL(prefab_.Text());
  ScriptAssets::WarmUpMob(prefab_.Text());
}

void CreateMobPhase::Apply(Skill& skill, ScriptRun& run) const {
  int64_t monsterID = mobID_.GetLong(run);
  int type = skill.entity->IsMonster() ? skill.entity->entityType() : mobType_.GetInt(run);
  CreateMob(BattleDataStore::GetMobUUID(monsterID, type, skill.property.level), monsterID,
            skill.currentEffectTargetPoint, skill.entity, layerType_.GetInt(run), maxNum_.GetInt(run));
}

Ref<Entity> CreateMobPhase::CreateMob(const std::string& key, int64_t monsterID, Vec3 position, Ref<Entity> caster,
                                      int layer, int limit) {
  std::shared_ptr<MonsterVO> row = BattleDataStore::GetInstance().GetMonsterByID(key, true);
  if (!row) return nullptr;
  Ref<Entity> master = FindRealMaster(caster);
  if (!master) {
    UtilLog::LogError("召唤时 master，已死透");
    return nullptr;
  }
  MakeRoom(monsterID, caster->camp(), limit);
  Ref<MonsterEntity> monster = Call(row, master, position);
  if (!monster) return nullptr;

  Append(row->summonBuffList, master->GetSummonBuffIdList());
  Append(row->summonBuffListLayer, master->GetSummonBuffLayerList());
  EntityPool::setLayer(caster->Owner(), monster->Owner(), layer);
  EntityPool::GetInstance().AddEntity(monster);
  Logger::Debug(Logger::kSkill, nullptr, "<CreateMob>", key);
  return monster;
}

Ref<Entity> CreateMobPhase::FindRealMaster(Ref<Entity> unit) {
  auto hadMaster = [](const Entity& servant) { return servant.Master().Id() != 0; };  // even one that is gone
  while (unit && !unit->IsHero() && !unit->IsMonster() && hadMaster(*unit)) unit = unit->Master();
  return unit;
}

const OrderedMap<std::string, int>& CreateMobPhase::createMobDic() { return Counts().byID; }

void CreateMobPhase::StatAllMobCount() {
  if (std::exchange(Counts().isGetAll, true)) return;
  for (const TypeCsvRoleSummon* row : GameTables().GetSpellOtherAll()) StatMobCount(std::to_string(row->ID), row->num);
}

void CreateMobPhase::StatMobCount(const std::string& id, int count) {
  constexpr int kDefaultCount = 2;
  Counts().byID[id] += count == 0 ? kDefaultCount : count;
}

void CreateMobPhase::ClearMobCount() { Counts() = {}; }

void AddSpawnTags(TagTable& tags) {
  tags.Add<CreateMobPhase>("CreateMob");
  tags.Add<CreateAgentPhase>("CreateAgent");
}

}  // namespace Tolvane
