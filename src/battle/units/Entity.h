// A battle unit as skills, buffs, triggers and behaviour trees see it.
#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/units/AITreeData.h"
#include "battle/units/CharacterBase.h"

namespace Tolvane {

class BuffEntity;
class BuffGroup;
class BuffShaderHistory;
class ISkillEndCallBack;
class PackCombiner;
class TriggerManager;
struct AnegyStateEvent;
struct AttackEvent;
struct BaseEvent;
struct BattleAreaEvent;
struct BattleStateEvent;
struct BuffEvent;
struct BuffSourcePropDTO;
struct DamageEvent;
struct DamageEvent2;
struct EventValueParam;
struct HealEvent;
struct HitEvent;
struct PowerEvent;
struct SkillEvent;
struct WeaponSharpChangeEvent;
struct WeaponSharpEvent;

using EntityList = std::vector<Ref<Entity>>;

// Its step runs its buffs, triggers, casts and AI command; what they create waits in the caches and first runs in the
// next step. Its late step, after all units have acted, resolves the packs that reached it.
class Entity : public CharacterBase {
 public:
  enum class MonsterEntityHPUIType { COMMON = 1, ELITE, BOSS, BOSS_S };
  using AITreeData = Tolvane::AITreeData;
  using Shields = OrderedMap<Ref<BuffEntity>, float>;  // with what each still absorbs

  // Slots of `factorArr`.
  static constexpr int FACTOR_DEATH_IMMUE = 1;  // the hit points that it revives with
  static constexpr int FACTOR_WEAPON_VALUE = 2;
  static constexpr int FACTOR_114_BUFF = 3;
  static constexpr int FACTOR_SAVE_WEAPON = 4;
  static constexpr int FACTOR_ATTACT_TIME = 5;

  static bool& forUnitTest();  // while set, no unit wakes, steps or can be chosen

  Entity();
  ~Entity() override;

  // --- What it is

  virtual int64_t GetID() const { return std::numeric_limits<int64_t>::max(); }
  virtual int GetLevel() const { return 0; }
  virtual int GetSkillReleaseLevel() const { return 0; }
  virtual int entityType() const { return 0; }  // 1 to 3: common, elite and boss monsters; 5: agents
  virtual MonsterEntityHPUIType entityTypeHPUI() const { return MonsterEntityHPUIType::COMMON; }
  virtual std::string GetRotateBone() const { return {}; }
  virtual Ref<Entity> GetFollowTarget() const { return {}; }
  bool IsTeammate(Ref<Entity> other) const { return other && other->camp() == camp(); }
  bool IsEquals(Ref<Entity> other);  // both are monsters, and share one set of attributes
  std::string ToString() const;

  // --- Summons

  Ref<Entity> Master() const { return master_; }  // null for the hero and for units that the level places
  void SetMaster(Ref<Entity> master) { master_ = master; }
  virtual bool isNative() const { return true; }  // a summon that is not native dies with its master
  virtual std::vector<int64_t> GetSummonBuffIdList() const { return {}; }
  virtual std::vector<int> GetSummonBuffLayerList() const { return {}; }
  virtual void ExecSummonBlockChange();  // pulls summons that stand behind a wall to this side

  // --- Life

  void Awake() override;
  void Start() override;
  void Update() override;
  void LateUpdate() override;
  void Pause() override;
  void Resume() override;

  void CallSpawn() override;
  virtual void InitTriggers();  // a fresh trigger manager; overrides add their triggers to it
  virtual void AddSpawnBuffs() {}
  virtual void AddSpawnEvent() {}

  virtual void SetHP(int64_t value, bool showHit = false);  // within its limits; 0 kills
  float GetHPRate();
  void PlayBeaten();          // the reaction to a hit
  bool ExecDeath() override;  // returns whether it died now
  void CallDeadEnd() override;
  virtual void HideView() {}
  void Remove() override;

  // --- Casts

  // Returns null for an unknown id, and for a common or active skill that ended inside this call. Nothing is checked
  // here: neither cool-down, silence nor logic state.
  virtual std::shared_ptr<Skill> ReleaseSkill(int64_t skillId, CLState castState = CLState::CastingSkill,
                                              Ref<Entity> eventEntity = {}, const EventValueParam* valueParam = nullptr,
                                              Ref<ISkillEndCallBack> callback = {},
                                              std::shared_ptr<const BuffSourcePropDTO> buffSourceVO = {});
  void ReleaseCommonSpell(int number);  // of the spells that all units have, by its place in the combat table
  void RemoveSkill(const Skill* skill);
  void ClearActiveSkill();  // destroys all its running casts
  void CallCast() override;
  void CallActionEnd() override;
  void ExecBreakSkill() override;
  void ExecDashAttack() override;

  // --- Events, buffs and shields

  virtual void RunDelegate(const BaseEvent& event);  // where all the hooks below lead
  virtual void RunOnHitCallback(const DamageEvent& event) {}
  TriggerManager* GetTriggerManager() const { return triggerManager.get(); }  // null before it has spawned
  bool ContainsBuff(int64_t buffId) const;                                    // not counting this step's new ones

  const Shields* GetShieldBuffDic() const { return shields_.empty() ? nullptr : &shields_; }
  void PushOrModifyShieldBuff(Ref<BuffEntity> buff, float absorbs) { shields_.Set(buff, absorbs); }
  void PopShieldBuff(Ref<BuffEntity> buff) { shields_.Erase(buff); }

  // --- AI commands. A new one replaces the old silently; it runs for as long as the command slot expects its kind.

  void execAITree(AITreeType type, Ref<Entity> target, int pointType, float distance);
  void execAITree(AITreeType type, Vec3 position);
  void execAITree(AITreeType type);
  void execAITreePath(std::vector<Vec3> wayPoints);
  bool isAITree(AITreeType type) const { return command_ && command_->type == type; }
  void execAITreeBreak(bool reportSuccess);
  virtual void UpdateAITree();

  // --- Walls: colliders whose name begins with "block"

  void AppendVector3(Vec3 velocity);  // one step of a shift, sliding along walls
  Vec3 rayModfiny(Vec3 from, Vec3 velocity, bool& isModified) const;
  Vec3 rayModfinyH(Vec3 from, Vec3 side, Vec3 sideAhead, bool& isModified) const;
  bool isRayDash() const;  // nothing stands between it and its current target

  Signal<const SkillEvent&> skillDelegate;
  Signal<const BuffEvent&> buffDelegate;
  Signal<const BattleStateEvent&> battleStateDelegate;
  Signal<const BattleAreaEvent&> battleAreaDelegate;
  Signal<const PowerEvent&> powerDelegate;
  Signal<const AnegyStateEvent&> anegyDelegate;
  Signal<const AttackEvent&> attackDelegate;
  Signal<const HitEvent&> hitDelegate;
  Signal<const DamageEvent&> damageDelegate;
  Signal<const DamageEvent2&> damage2Delegate;
  Signal<const HealEvent&> healthDelegate;
  Signal<const WeaponSharpEvent&> weaponSharpDelegate;
  Signal<const WeaponSharpChangeEvent&> weaponSharChangepDelegate;

  std::array<int, 10> factorArr{};  // for skill scripts and buffs, by slot
  std::vector<std::shared_ptr<Skill>> skills;
  std::vector<std::shared_ptr<Skill>> skillCache;
  std::vector<std::shared_ptr<BuffEntity>> buffs;
  std::vector<std::shared_ptr<BuffEntity>> buffCache;
  const std::unique_ptr<BuffGroup> buffGroup;
  const std::unique_ptr<BuffShaderHistory> buffShaderHistory;
  const std::unique_ptr<PackCombiner> packCombiner;
  std::shared_ptr<TriggerManager> triggerManager;

 protected:
  void BindActionMngr() override;
  virtual void InitDelegates();

 private:
  void UpdateSkills();
  void OnWeaponTaken();
  void FallDead();
  void AnnounceDeath();
  void KillSummons();
  void CarryOutCommand();
  void MoveTo(Vec3 point);
  void StopMoving();
  float ProbeRadius() const;
  Vec3 FollowWallBeside(Vec3 next, Vec3 velocity, bool& isModified) const;
  void PullToThisSide(Entity& summon);

  Ref<Entity> master_;
  std::optional<AITreeData> command_;
  Shields shields_;
  std::vector<std::shared_ptr<Skill>> stepping_;  // the casts of the running step; kept for its capacity
};

// Keeps a unit's lists but never acts.
class EntityDouble : public Entity {
 public:
  static Ref<EntityDouble> CreateDouble(const std::string& monsterTemplate);  // null when that does not load
  void DestorySelf() { engine::Destroy(Ref(this)); }

  void Start() override {}
  void Update() override {}
};

}  // namespace Tolvane
