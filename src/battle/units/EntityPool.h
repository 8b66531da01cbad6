// The units of the present battle, and who fights whom.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane {

class Entity;
namespace unit {
class MonsterEntity;
}

using EntityList = std::vector<Ref<Entity>>;
using MonsterList = std::vector<Ref<unit::MonsterEntity>>;

// A unit's camp is its group number / 100. These three are other things, although all travel as numbers:
enum class CampRelationship { Friendly = 0, Enemy = 1 };            // a cell of the camp table
enum class RelationJudgement { All = 1, Enemy = 2, Friendly = 3 };  // whom a skill asks for, seen from its caster
enum class CampSelection { Hero = 1, Monster = 2, All = 3 };  // a side of the field: camp 0, camp 1, or every camp

// Lists are copies, with the unit that was added last first, unless said otherwise. Those that are asked for in every
// step are filled into the caller's storage, which they replace and return.
class EntityPool {
 public:
  static constexpr int CAMP_0 = 0;  // the hero's
  static constexpr int CAMP_1 = 1;  // the monsters'
  static constexpr int CAMP_2 = 2;
  static constexpr int TOTAL_CAMP_COUNT = 3;

  static EntityPool& GetInstance();

  // --- Camps. A missing unit counts as camp 0.

  void CreateTable();                                    // from the camp rows of ConstTable
  CampRelationship Relation(int camp, int other) const;  // friendly unless a row says otherwise
  bool isFriendly(Ref<Entity> self, Ref<Entity> other) const;
  bool IsEnemy(Ref<Entity> entity) const;  // of the hero; false without one

  // --- Coming and going

  Ref<Entity> AddEntity(Ref<Entity> entity);
  void RemoveEntity(Ref<Entity> entity);
  void RemoveAllEntities();                                                          // but the hero
  void RemoveAllEntitiesByDestory();                                                 // also destroys the living ones
  static void setLayer(Ref<SceneObject> master, Ref<SceneObject> view, int offset);  // in the master's family of layers

  // --- Units

  static bool IsCanSelected(Ref<Entity> entity);
  Ref<Entity> GetEntity(int64_t id) const;            // the newest selectable one
  EntityList& GetAllEntities(EntityList& out) const;  // in the order they were added
  EntityList GetAllEntities() const;
  EntityList GetItemSummon(Ref<Entity> master) const;
  EntityList& GetEnemyEntities(Ref<Entity> entity, EntityList& out) const;  // selectable units that are hostile to it
  EntityList& GetSelectedAll(CampSelection side, EntityList& out) const;    // selectable monsters
  template <class T>
  std::vector<Ref<T>> GetItemAll() const;

  // --- Monsters

  MonsterList& GetAllMonsterEntity(MonsterList& out) const;
  MonsterList GetAllMonsterEntity() const;
  MonsterList& GetAllEnemies(MonsterList& out) const;  // of the hero, dead or alive
  MonsterList GetAllEnemies() const;
  int GetMonsterCount(int64_t monsterId) const;  // the living ones
  Ref<unit::MonsterEntity> GetMinLifeTimeMonster(int64_t monsterId, int camp) const;
  bool isNoMonsterInFight() const;
  int GetMonsterNumInFight() const;
  bool isAllow2AddNewMonster() const;

  // --- When the battle is decided

  void PauseAllEntityAllBuffs();
  void StopAllEntityAIs();

  int maxLim = 40;  // hostile monsters at once

 private:
  struct CampCell {
    int camp;
    int other;
    CampRelationship relationship;
  };

  auto NewestFirst() const;
  auto Monsters() const;
  bool IsHostile(const Entity& monster) const;

  EntityList sourceList_;
  std::vector<CampCell> campTable_;  // only the cells that rows name: a handful
};

template <class T>
std::vector<Ref<T>> EntityPool::GetItemAll() const {
  std::vector<Ref<T>> found;
  for (auto entity = sourceList_.rbegin(); entity != sourceList_.rend(); ++entity) {
    if (Ref<T> ofKind = entity->template As<T>()) found.push_back(ofKind);
  }
  return found;
}

// Turns the relation that a skill asks for into units.
struct CampSelector {
  static CampSelection GetCampTypeByRelation(Ref<Entity> entity, RelationJudgement relation);  // by the unit's kind

  // The selectable monsters of that side, with the hero where he belongs to it. Replaces and returns `out`.
  static EntityList& SelectCampEntities(CampSelection side, EntityList& out);

  // These filter `list` in place and return it. All but RelationJudgement::All keep only selectable units, in reverse.
  static EntityList& SelectCampEntities(EntityList& list, RelationJudgement relation, Ref<Entity> entity);
  static EntityList& GetAgainstEntities(Ref<Entity> entity, EntityList& list);
  static EntityList& GetFriendlyEntities(Ref<Entity> entity, EntityList& list);

  static bool IsCanSelected(Ref<Entity> entity) { return EntityPool::IsCanSelected(entity); }
  static bool isFriendly(Ref<Entity> self, Ref<Entity> other);
};

}  // namespace Tolvane
