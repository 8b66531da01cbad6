// The battle unit of every monster, summoned ones included.
#pragma once

#include <memory>
#include <optional>

#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/units/Entity.h"
#include "battle/units/ai/AIExt.h"

namespace Tolvane {

class MonsterActionMngr;
struct MonsterVO;

namespace Mirel::Guide::Event {
struct CombatBeginEvent;
struct CombatFinishEvent;
}  // namespace Mirel::Guide::Event

namespace unit {

// The level's monster manager gives it its record and placement while it wakes; one that has no record by its first
// step stays out of the battle. It borrows a behaviour tree when its spawn ends and returns it at death.
class MonsterEntity : public Entity {
 public:
  static void ResetMobSignID();  // the numbers in monsters' names begin at 1 again

  UnitKind Kind() const override { return UnitKind::Monster; }
  PropertiesVO* GetProperty() override;
  int64_t GetID() const override;
  int GetLevel() const override;
  int GetSkillReleaseLevel() const override { return GetLevel(); }
  int entityType() const override;
  MonsterEntityHPUIType entityTypeHPUI() const override;
  bool isNative() const override;
  Ref<Entity> GetFollowTarget() const override;
  bool isrelife() const { return isrelife_; }  // may revive; false from a combat's finish to the next one's begin

  void Awake() override;
  void Start() override;
  void InitTriggers() override;
  void AddSpawnBuffs() override;
  void AddSpawnEvent() override;
  void CallSpawnEnd() override;

  void UpdateTargetSelection() override;
  // Takes the first enemy that its taunt list names, if there is one, and returns it.
  Ref<Entity> checkSelectCurrentTargetFirst();
  // Without a living target, and while it stands or runs: the taunt list, else the nearest enemy.
  void checkSelectCurrentTarget(bool onlyInWarningRange);
  void OnFightOver();

  bool ExecDeath() override;
  void ReturnAITree();
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<MonsterEntity>& type);

  Ref<MonsterActionMngr> actMngr;
  std::shared_ptr<MonsterVO> monsterVO;
  Mirel::Level::MonsterBornInfo bornInfo;
  std::optional<AIExt> aiTree;  // from the end of its spawn until its death
  float warningRange = 9.9f;    // within which it looks for its first target
  float lifeTime = 0;           // of several summons, the one with the least makes room for a new one
  bool isMonserPause = false;

 protected:
  void BindActionMngr() override;

 private:
  void TakeNumberedName();
  void checkTags();
  void InitAIParam();
  void InitSelectTarget();
  void SendInitSelectTarget();
  Ref<Entity> FindNearestEnemy(float range);
  void TakeTarget(Ref<Entity> enemy, int hatred);
  void CombatFinishHandler(const Mirel::Guide::Event::CombatFinishEvent&) { isrelife_ = false; }
  void CombatBeginHandler(const Mirel::Guide::Event::CombatBeginEvent&) { isrelife_ = true; }

  // Storage for searches that run in every step.
  EntityList enemies_;
  mutable std::vector<Ref<MonsterEntity>> monsters_;
  bool isrelife_ = true;
};

}  // namespace unit
}  // namespace Tolvane
