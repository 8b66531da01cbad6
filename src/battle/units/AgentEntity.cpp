#include "battle/units/AgentEntity.h"

#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/Emit.h"
#include "battle/fx/AnimatorController.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/SpawnBuffs.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/AgentVO.h"
#include "engine/core/LogOnce.h"
#include "engine/core/Services.h"
#include "engine/render/Renderer.h"

namespace Tolvane {
namespace {

constexpr float kServantHeight = 1.5f, kServantRadius = 0.5f;
constexpr float kCentimetres = 100;

struct StartedAgents {
  std::unordered_map<int64_t, AgentEntity::Agents> byId;
};

std::shared_ptr<const AgentVO> EmptyRecord() {
  static const auto empty = std::make_shared<const AgentVO>();
  return empty;
}

}  // namespace

AgentEntity::AgentEntity() : agentVO(EmptyRecord()) {}

AgentEntity::Agents& AgentEntity::dic(int64_t agentId) {
  Agents& agents = engine::Services::Get<StartedAgents>().byId[agentId];
  std::erase(agents, nullptr);
  return agents;
}

bool AgentEntity::IsHerosAgent(const Entity& unit) {
  for (Ref<Entity> master = unit.Master(); master; master = master->Master()) {
    if (master->IsHero()) return true;
  }
  return false;
}

// --- what it is

int64_t AgentEntity::GetID() const { return agentVO->ID; }
int AgentEntity::GetLevel() const { return sourceSkill ? sourceSkill->property.level : level; }
std::string AgentEntity::GetRotateBone() const { return agentVO->turnBone; }
std::string AgentEntity::deathAnim() const { return agentVO->deadAction; }
bool AgentEntity::IsServant() const { return agentVO->spawn_type == 0; }
bool AgentEntity::BulletsOutliveTarget() const { return agentVO->motionId == MOVEMENT_TYPE_LINER3; }

bool AgentEntity::DiesWhenTimeIsUp() const {
  const std::string& motion = agentVO->motionId;
  return motion.empty() || motion == MOVEMENT_TYPE_STAY || motion == MOVEMENT_TYPE_STAY2;
}

Vec3 AgentEntity::feetPosition() const {
  if (IsServant()) return Entity::feetPosition();
  const Ref<Bullet> bullet = hitBullet || !emit ? hitBullet : emit->GetSingleBullet();
  return bullet && bullet->GetSourceObj() ? bullet->GetPosition() : Entity::feetPosition();
}

// An agent without a collider has no height.
Vec3 AgentEntity::centerPosition() const { return feetPosition() + Vec3(0, std::max(height, 0.0f) * HEART_HEIGHT, 0); }

// --- coming into the battle

void AgentEntity::Start() {
  canSkipSpawn = true;
  Entity::Start();
  ExecAbleSelect(agentVO->be_selected != 0);
  ExecAbleFollower(agentVO->isFollowMaster, agentVO->followDistance);
  if (IsServant()) {
    height = kServantHeight * Owner()->LocalScale().y;
    radius = kServantRadius;
  }
  if (!isDead()) Spwan();
}

void AgentEntity::Spwan() {
  dic(GetID()).push_back(this);
  EntityPool::GetInstance().AddEntity(this);
  if (animatorController && animator() && !agentVO->spawnAction.empty())
    return animatorController->ReplayAnima(agentVO->spawnAction, true);  // its "spawn_end" leads to CallSpawnEnd
  AddSpawnBuffs();
  Launch();
}

// A hit also ends a unit's spawn, and must not launch an agent a second time.
void AgentEntity::CallSpawnEnd() {
  if (isDead()) return;
  if (!isLaunched_) CallSpawn();
  Entity::CallSpawnEnd();
  Launch();
}

void AgentEntity::AddSpawnBuffs() {
  if (std::exchange(hasSpawnBuffs_, true)) return;  // a spawn animation may ask for them with two of its events
  if (agentVO->buff_id1 != 0 || agentVO->buff_id2 != 0) {
    PackUtil::CreateBuffPack({agentVO->buff_id1, agentVO->buff_id2}, {agentVO->buff_level1, agentVO->buff_level2},
                             GetLevel(), this, this, SpawnBuffs::SnapshotOf(*this, GetLevel()), GetLevel(), true);
  }
  if (HeroEntity::instance && IsHerosAgent(*this)) SpawnBuffs::Inherit(*this, *HeroEntity::instance);
}

void AgentEntity::Launch() {
  if (std::exchange(isLaunched_, true)) return;
  ReleaseSkill(agentVO->spellCastSpawnID);
  if (Alive() && !isDead()) CreateMotion();
}

void AgentEntity::CreateMotion() {
  const std::string& motion = agentVO->motionId;
  isStay3_ = motion == MOVEMENT_TYPE_STAY3;
  if (isStay3_ || motion.empty() || motion == MOVEMENT_TYPE_STAY) return;
  if (Fire() || DiesWhenTimeIsUp()) return;
  engine::LogOnce("agent {} has no bullet of the motion \"{}\" and ends at once", GetID(), motion);
  ExecDeath();
}

bool AgentEntity::Fire() {
  emit = BulletFactory::GetEmit(BulletFactory::PoolId(agentVO->motionId, agentVO->prefab));
  if (!emit) return false;
  emit->Init({.speed = static_cast<float>(agentVO->speed) / kCentimetres,
              .radius = agentVO->hit_distance,
              .hitCount = agentVO->destroy_by_hit_num});
  emit->SetSource(*Owner());
  emit->FireTo(currentTarget ? currentTarget->Owner() : nullptr, this);
  return !emit->GetBullets().empty();
}

// --- each step

void AgentEntity::Update() {
  if (stateMngr.IsPaused()) return;
  if ((isDead() || !isLaunched_) && !(animatorController && animatorController->HasEventsLeft())) {
    // Its actions may be any, also such that report neither the end of a spawn nor that of a life.
    if (isDead()) return Remove();
    CallSpawnEnd();
  }
  CheckDeath();
  if (emit) emit->Update();
  if (!Alive()) return;
  Entity::Update();
  if (isStay3_ && Alive() && !isDead()) ClingToTarget();
}

void AgentEntity::CheckDeath() {
  lifeTime -= engine::Time::Delta();
  if (isDead()) return;
  if (isViewHidden_ && !_cannotDie) {  // a script that held its end back lets go
    ExecDeath();
  } else if (lifeTime > 0) {
    return;
  } else if (DiesWhenTimeIsUp()) {
    if (std::exchange(isTimeUp_, true)) return;
    ReleaseSkill(agentVO->spellCastDeadID);
    ExecDeath();
  } else if (emit && !std::exchange(isTimeUp_, true)) {
    EndBulletLives();
  }
}

void AgentEntity::EndBulletLives() {
  for (const auto& bullet : Emit::Bullets(emit->GetBullets())) {  // a copy: the skill may kill the agent
    bullet->statusLifeEnd = true;
    if (bullet->isActive()) ReleaseSkill(agentVO->spellCastDeadID);
  }
}

void AgentEntity::ClingToTarget() {
  if (currentTarget && !currentTarget->isDead())
    Owner()->SetPosition(currentTarget->centerPosition());
  else
    ExecDeath();
}

// --- hits

void AgentEntity::OnHit(const Ref<Bullet>& bullet) {
  if (isSkillCasting() || std::ranges::count(hitGroupIds_, bullet->groupID) > 0) return;
  const std::string group = bullet->groupID;  // the skill may end the bullet
  hitBullet = bullet;
  hitSkill_ = ReleaseSkill(agentVO->spellCastHitID, CLState::CastingSkill, nullptr, nullptr, this);
  if (hitSkill_ && !group.empty()) hitGroupIds_.push_back(group);  // after a refused one the next of the fan hits
}

void AgentEntity::CallBack(Ref<Entity> caster) {
  hitSkill_ = nullptr;
  if (agentVO->target_type != 0 && caster) RequestTarget(*caster);
}

void AgentEntity::RequestTarget(Entity& from) {
  const AgentVO& record = *agentVO;
  const ReleaseTargetParam rule{record.target_type,  record.target_argu1, record.target_argu2,
                                record.target_argu3, record.target_argu4, record.target_argu5};
  currentTarget = SelectorUtil::DoSelectReleaseTarget(from, rule).GetSingleTarget();
  if (!emit) return;
  for (const auto& bullet : emit->GetBullets()) {
    if (currentTarget)
      bullet->SetTargetVector(currentTarget->Owner());
    else
      bullet->statusTargetLost = true;
  }
}

// --- leaving the battle

void AgentEntity::ExecBreakSkill() {
  if (!Alive()) return;
  for (const std::shared_ptr<Skill>& skill : std::vector(skills)) {  // a copy: an interrupted cast leaves the list
    if (skill->property.SpellType == SkillProperty::TYPE_COMMON) skill->OnInteruptPoint();
  }
}

void AgentEntity::SafeExecBreakSkill() {
  if (!IsServant() && lifeTime > 0) Entity::SafeExecBreakSkill();
}

void AgentEntity::HideView() {
  if (!Alive() || std::exchange(isViewHidden_, true)) return;
  if (const auto renderer = Owner()->Get<engine::Renderer>()) renderer->SetEnabled(false);
  for (const Ref<SceneObject>& child : Owner()->Children()) child->SetActive(false);
}

bool AgentEntity::ExecDeath() {
  if (!Entity::ExecDeath()) return false;
  DestroyBullets();
  return true;
}

void AgentEntity::OnDestroy() {
  DestroyBullets();
  Entity::OnDestroy();
}

void AgentEntity::DestroyBullets() {
  if (const std::shared_ptr<Emit> dropped = std::exchange(emit, nullptr)) dropped->DestroyAll();
}

}  // namespace Tolvane
