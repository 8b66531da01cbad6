// A unit that a skill puts into the battle: it stands, clings to a target or travels as bullets.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "battle/buffs/bullets/Bullet.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/Skill.h"
#include "battle/units/Entity.h"

namespace Tolvane {

struct AgentVO;

// It casts one skill when it appears, one when a bullet hits and one when its time is up. Its creator fills the fields
// below, sets its master and target, and places it, all before its first step:
//
//   agent->RotateTo(agent->PositionAt(setpos), faceto);
class AgentEntity : public Entity, public IBulletLogicDelegate, public ISkillEndCallBack {
 public:
  using Agents = std::vector<Ref<AgentEntity>>;

  // Motion ids with a meaning of their own. All but STAY and STAY3 also name a bullet template.
  static constexpr std::string_view MOVEMENT_TYPE_STAY = "MOVEMENT_TYPE_STAY";      // stands until its time is up
  static constexpr std::string_view MOVEMENT_TYPE_STAY2 = "MOVEMENT_TYPE_STAY2";    // dies when its time is up
  static constexpr std::string_view MOVEMENT_TYPE_STAY3 = "MOVEMENT_TYPE_STAY3";    // clings until its target is gone
  static constexpr std::string_view MOVEMENT_TYPE_LINER3 = "MOVEMENT_TYPE_LINER3";  // flies on without a target

  // The started agents of one id that still exist, oldest first. A creator takes out those that it displaces.
  static Agents& dic(int64_t agentId);
  static bool IsHerosAgent(const Entity& unit);  // its master is the hero, or belongs to the hero in turn

  AgentEntity();

  UnitKind Kind() const override { return UnitKind::Agent; }
  PropertiesVO* GetProperty() override { return &property; }
  void SetProperty(PropertiesVO attributes) { property = std::move(attributes); }
  int64_t GetID() const override;
  int GetLevel() const override;
  int entityType() const override { return kEntityType; }
  std::string GetRotateBone() const override;
  std::string deathAnim() const override;
  bool isNative() const override { return false; }
  bool isSpawn() const override { return false; }
  bool IsServant() const;  // stands beside its master like a body; any other agent is where its bullet is
  Vec3 feetPosition() const override;
  Vec3 centerPosition() const override;

  // `setpos` overrides the record's offset: a reference kind other than 0, then x, y and z in centimetres, of which
  // whole metres count. Returns the position that the facing rule starts from.
  Vec3 PositionAt(std::span<const int> setpos = {});
  // `faceto` overrides the record's facing: a direction kind other than 0, then an angle in degrees.
  void RotateTo(Vec3 position, std::span<const int> faceto = {});

  void Start() override;
  void CallSpawnEnd() override;
  void AddSpawnBuffs() override;
  void Update() override;

  Ref<SceneObject> Shooter() const override { return Owner(); }
  bool BulletsOutliveTarget() const override;
  void OnHit(const Ref<Bullet>& bullet) override;
  void OnComplete() override { ExecDeath(); }
  void CallBack(Ref<Entity> caster) override;  // the hit skill has ended
  bool isSkillCasting() const { return hitSkill_ && !hitSkill_->isDestroy(); }

  // For the mover components, which no agent uses yet.
  virtual void OnHitTarget() {}
  virtual void OnHitBlock() {}
  bool IsHitComplete() const { return false; }

  void ExecBreakSkill() override;
  void SafeExecBreakSkill() override;
  void HideView() override;
  bool ExecDeath() override;
  void OnDestroy() override;

  std::shared_ptr<const AgentVO> agentVO;  // never null
  std::shared_ptr<Skill> sourceSkill;      // the cast that made it; may have ended
  PropertiesVO property;                   // a copy of its master's
  int level = 0;
  float lifeTime = 0;       // seconds left
  Vec3 motionDirection{0};  // written by the mover components
  std::shared_ptr<Emit> emit;
  Ref<Bullet> hitBullet;  // the one that started the latest hit skill

 private:
  static constexpr int kEntityType = 5;

  void Spwan();
  void Launch();
  void CreateMotion();
  bool Fire();
  bool DiesWhenTimeIsUp() const;
  void CheckDeath();
  void EndBulletLives();
  void ClingToTarget();
  void RequestTarget(Entity& from);
  void DestroyBullets();

  std::shared_ptr<Skill> hitSkill_;
  std::vector<std::string> hitGroupIds_;  // of the bullets whose hits have been answered
  bool hasSpawnBuffs_ = false;
  bool isLaunched_ = false;
  bool isStay3_ = false;
  bool isTimeUp_ = false;
  bool isViewHidden_ = false;
};

}  // namespace Tolvane
