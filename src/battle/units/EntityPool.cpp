#include "battle/units/EntityPool.h"

#include <algorithm>
#include <ranges>

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/Skill.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/core/Services.h"
#include "engine/scene/Layers.h"

namespace Tolvane {
namespace {

using unit::MonsterEntity;

constexpr int kLayerCount = 32;

int CampOf(const Ref<Entity>& entity) { return entity ? entity->camp() : EntityPool::CAMP_0; }

bool IsOnSide(const Entity& entity, CampSelection side) {
  if (side == CampSelection::Hero) return entity.camp() == EntityPool::CAMP_0;
  if (side == CampSelection::Monster) return entity.camp() == EntityPool::CAMP_1;
  return side == CampSelection::All;
}

bool IsLiving(const MonsterEntity& monster, int64_t monsterId) {
  return !monster.isDead() && monster.monsterVO && monster.monsterVO->ID == monsterId;
}

void StopAI(MonsterEntity& monster) {
  if (monster.aiTree) monster.aiTree->Stop();
}

void DestroyUnit(Entity& entity) {
  BuffUtil::RemoveAllBuffs(entity);
  Skill::RemoveSkills(entity);
  if (auto* monster = dynamic_cast<MonsterEntity*>(&entity)) {
    StopAI(*monster);
    monster->ReturnAITree();
  }
  if (entity.IsAgent()) entity.ExecDeath();
  engine::Destroy(entity.Owner());
}

// Keeps the selectable units whose cell in the entity's row of the camp table is `wanted`, and reverses them.
EntityList& KeepRelated(const Ref<Entity>& entity, EntityList& list, CampRelationship wanted) {
  std::erase_if(list, [&](const Ref<Entity>& each) {
    return !EntityPool::IsCanSelected(each) ||
           EntityPool::GetInstance().Relation(CampOf(entity), each->camp()) != wanted;
  });
  std::ranges::reverse(list);
  return list;
}

}  // namespace

EntityPool& EntityPool::GetInstance() { return engine::Services::Get<EntityPool>(); }

// Both views are live: nothing that walks them may add or remove units.
auto EntityPool::NewestFirst() const {
  return sourceList_ | std::views::reverse | std::views::filter([](const Ref<Entity>& each) { return bool(each); });
}

auto EntityPool::Monsters() const {
  return NewestFirst() | std::views::filter([](const Ref<Entity>& each) { return each->IsMonster(); }) |
         std::views::transform([](const Ref<Entity>& each) { return static_cast<MonsterEntity*>(each.Get()); });
}

// --- Camps

void EntityPool::CreateTable() {
  campTable_.clear();
  for (const auto& row : ConstTable::Instance().campList)
    campTable_.push_back({row.Base, row.Target, static_cast<CampRelationship>(row.Relationship)});
}

CampRelationship EntityPool::Relation(int camp, int other) const {
  for (const CampCell& cell : campTable_ | std::views::reverse) {  // a later row for the same pair wins
    if (cell.camp == camp && cell.other == other) return cell.relationship;
  }
  return CampRelationship::Friendly;
}

bool EntityPool::isFriendly(Ref<Entity> self, Ref<Entity> other) const {
  return Relation(CampOf(self), CampOf(other)) != CampRelationship::Enemy;
}

bool EntityPool::IsEnemy(Ref<Entity> entity) const {
  return HeroEntity::instance && !isFriendly(entity, HeroEntity::instance);
}

// --- Coming and going

Ref<Entity> EntityPool::AddEntity(Ref<Entity> entity) {
  if (entity && std::ranges::count(sourceList_, entity) == 0) sourceList_.push_back(entity);
  return entity;
}

void EntityPool::RemoveEntity(Ref<Entity> entity) { std::erase(sourceList_, entity); }

void EntityPool::RemoveAllEntities() {
  sourceList_.clear();
  AddEntity(HeroEntity::instance);
}

void EntityPool::RemoveAllEntitiesByDestory() {
  const EntityList all = GetAllEntities();
  for (const Ref<Entity>& entity : all | std::views::reverse) {
    if (entity && !entity->IsHero() && (!entity->isDead() || entity->WillRevive())) DestroyUnit(*entity);
  }
  RemoveAllEntities();
}

// The hero's family is "A0", "A1" ..., the monsters' "B0", "B1" ...
void EntityPool::setLayer(Ref<SceneObject> master, Ref<SceneObject> view, int offset) {
  if (!master || !view) return;
  const std::string& name = engine::LayerName(master->Layer());
  if (name.empty() || name.size() > 2) return;
  const int first = engine::LayerNumber(std::string{name.front(), '0'});
  if (first >= 0 && offset >= -first && offset < kLayerCount - first) view->SetLayer(first + offset, true);
}

// --- Units

bool EntityPool::IsCanSelected(Ref<Entity> entity) { return entity && !entity->cannotChoose(); }

Ref<Entity> EntityPool::GetEntity(int64_t id) const {
  for (const Ref<Entity>& entity : NewestFirst()) {
    if (IsCanSelected(entity) && entity->GetID() == id) return entity;
  }
  return nullptr;
}

EntityList& EntityPool::GetAllEntities(EntityList& out) const {
  out = sourceList_;
  std::erase(out, nullptr);
  return out;
}

EntityList EntityPool::GetAllEntities() const {
  EntityList all;
  GetAllEntities(all);
  return all;
}

EntityList EntityPool::GetItemSummon(Ref<Entity> master) const {
  EntityList summons;
  if (master.Id() == 0) return summons;  // a master that has just been removed still has summons
  for (const Ref<Entity>& entity : NewestFirst()) {
    if (entity->Master() == master) summons.push_back(entity);
  }
  return summons;
}

// Reads the candidate's row of the camp table, where CampSelector reads the asking unit's.
EntityList& EntityPool::GetEnemyEntities(Ref<Entity> entity, EntityList& out) const {
  out.clear();
  const int camp = CampOf(entity);
  for (const Ref<Entity>& each : NewestFirst()) {
    if (Relation(each->camp(), camp) == CampRelationship::Enemy && IsCanSelected(each)) out.push_back(each);
  }
  return out;
}

EntityList& EntityPool::GetSelectedAll(CampSelection side, EntityList& out) const {
  out.clear();
  for (MonsterEntity* monster : Monsters()) {
    if (IsOnSide(*monster, side) && !monster->cannotChoose()) out.push_back(monster);
  }
  return out;
}

// --- Monsters

MonsterList& EntityPool::GetAllMonsterEntity(MonsterList& out) const {
  out.clear();
  std::ranges::copy(Monsters(), std::back_inserter(out));
  return out;
}

MonsterList EntityPool::GetAllMonsterEntity() const {
  MonsterList monsters;
  GetAllMonsterEntity(monsters);
  return monsters;
}

bool EntityPool::IsHostile(const Entity& monster) const {
  return Relation(CampOf(HeroEntity::instance), monster.camp()) == CampRelationship::Enemy;
}

MonsterList& EntityPool::GetAllEnemies(MonsterList& out) const {
  std::erase_if(GetAllMonsterEntity(out), [this](const auto& monster) { return !IsHostile(*monster); });
  return out;
}

MonsterList EntityPool::GetAllEnemies() const {
  MonsterList enemies;
  GetAllEnemies(enemies);
  return enemies;
}

int EntityPool::GetMonsterCount(int64_t monsterId) const {
  return static_cast<int>(
      std::ranges::count_if(Monsters(), [&](const MonsterEntity* monster) { return IsLiving(*monster, monsterId); }));
}

// Of equals the oldest.
Ref<MonsterEntity> EntityPool::GetMinLifeTimeMonster(int64_t monsterId, int camp) const {
  MonsterEntity* least = nullptr;
  for (MonsterEntity* monster : Monsters()) {
    if (!IsLiving(*monster, monsterId) || monster->camp() != camp) continue;
    if (!least || monster->lifeTime <= least->lifeTime) least = monster;
  }
  return least;
}

bool EntityPool::isNoMonsterInFight() const {
  return std::ranges::none_of(Monsters(), [this](const MonsterEntity* monster) {
    const bool fightsOn = !monster->isDead() || monster->WillRevive();
    return fightsOn && IsHostile(*monster) && !monster->isDecoration && monster->isNative();
  });
}

int EntityPool::GetMonsterNumInFight() const {
  return static_cast<int>(std::ranges::count_if(
      Monsters(), [](const MonsterEntity* monster) { return !monster->isDecoration && !monster->isDead(); }));
}

bool EntityPool::isAllow2AddNewMonster() const {
  return std::ranges::count_if(Monsters(), [this](const MonsterEntity* monster) { return IsHostile(*monster); }) <
         maxLim;
}

void EntityPool::PauseAllEntityAllBuffs() {
  for (const Ref<Entity>& entity : NewestFirst()) BuffUtil::PauseAllBuffs(*entity);
}

void EntityPool::StopAllEntityAIs() {
  for (const auto& monster : GetAllMonsterEntity()) {
    if (monster) StopAI(*monster);
  }
}

// --- CampSelector

CampSelection CampSelector::GetCampTypeByRelation(Ref<Entity> entity, RelationJudgement relation) {
  const Ref<Entity> leader = entity && entity->IsAgent() ? entity->Master() : entity;
  const bool asksForFriends = relation == RelationJudgement::Friendly;
  if (!asksForFriends && relation != RelationJudgement::Enemy) return CampSelection::All;
  if (!leader || !(leader->IsHero() || leader->IsMonster())) return CampSelection::All;
  return leader->IsHero() == asksForFriends ? CampSelection::Hero : CampSelection::Monster;
}

EntityList& CampSelector::SelectCampEntities(CampSelection side, EntityList& out) {
  EntityPool::GetInstance().GetSelectedAll(side, out);
  if (!HeroEntity::instance) return out;
  if (side == CampSelection::Hero) out.insert(out.begin(), HeroEntity::instance);
  if (side == CampSelection::All) out.push_back(HeroEntity::instance);
  return out;
}

EntityList& CampSelector::SelectCampEntities(EntityList& list, RelationJudgement relation, Ref<Entity> entity) {
  if (relation == RelationJudgement::Enemy) return GetAgainstEntities(entity, list);
  if (relation == RelationJudgement::Friendly) return GetFriendlyEntities(entity, list);
  if (relation != RelationJudgement::All) list.clear();
  return list;
}

EntityList& CampSelector::GetAgainstEntities(Ref<Entity> entity, EntityList& list) {
  return KeepRelated(entity, list, CampRelationship::Enemy);
}

EntityList& CampSelector::GetFriendlyEntities(Ref<Entity> entity, EntityList& list) {
  return KeepRelated(entity, list, CampRelationship::Friendly);
}

bool CampSelector::isFriendly(Ref<Entity> self, Ref<Entity> other) {
  return EntityPool::GetInstance().isFriendly(self, other);
}

}  // namespace Tolvane
