// How the hero chooses whom to fight.
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/units/EntityPool.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"

namespace Tolvane {
namespace {

using Ranking = HeroEntity::ICompareEntity;

constexpr float kRankingCone = Ranking::_angleMul * 180;  // degrees to either side
constexpr float kInRoundCone = 0.3f * 180;

// Where a unit stands as the hero sees it.
struct Bearing {
  explicit Bearing(const Entity& unit) {
    const Vec3 way = unit.feetPosition() - HeroEntity::instance->feetPosition();
    distance = glm::length(way);
    angle = engine::Angle(HeroEntity::instance->fixedForward(), way);
  }
  bool IsNear() const { return distance <= Ranking::_r1; }
  bool IsAhead(float cone = kRankingCone) const { return distance <= Ranking::_r2 && angle <= cone; }

  float distance;
  float angle;
};

int SmallerFirst(float x, float y) { return (x > y) - (x < y); }

}  // namespace

// --- Ranking

int Ranking::Compare(const Entity& x, const Entity& y) {
  const Bearing a(x), b(y);
  if (a.IsNear() && b.IsNear() && !(a.IsAhead() && b.IsAhead())) return SmallerFirst(a.angle, b.angle);
  if (!a.IsNear() && !b.IsNear() && a.IsAhead() != b.IsAhead()) return a.IsAhead() ? -1 : 1;
  return SmallerFirst(a.distance, b.distance);
}

bool Ranking::isInRound(const Entity& unit) {
  if (unit.cannotChoose()) return false;
  const Bearing bearing(unit);
  return bearing.IsNear() || bearing.IsAhead(kInRoundCone);
}

Ref<Entity> HeroEntity::Search(float maxSearchDist) {
  EntityPool::GetInstance().GetEnemyEntities(this, enemies_);
  if (enemies_.empty()) return {};
  const Ref<Entity> best = std::ranges::min(
      enemies_, [](const Ref<Entity>& x, const Ref<Entity>& y) { return Ranking::Compare(*x, *y) < 0; });
  return maxSearchDist >= MAX_SEARCH_DIST || Ranking::isInRound(*best) ? best : Ref<Entity>();
}

// --- The choice of each step

void HeroEntity::UpdateTargetSelection() {
  if (isDead() || !isTargetValid()) {
    currentTarget = {};
    SetTargetLocked(false);
  }
  if (isTargetLocked_) searchAndAttackTime_ = MAX_SEARCH_TIME;
  if (isDead() || stateMngr.Is(CLState::QuestWin_Player)) return;
  // A servant's skill ends without an event that would do it.
  if (HasDuePreCMD() && !MustCacheCommands()) AdvExecTryCachedPreCMD();
  if (!Mirel::Level::BattleFieldManager::isInBattle()) return;

  if (stateMngr.IsInSkillTime()) {
    if (isEnableAIProxy_ && !currentTarget) ReplaceLostTarget();
  } else if (!isTargetLocked_ && searchAndAttackTime_ > 0) {
    SearchInWindow();
  } else if (!isTargetLocked_) {
    SearchNearby();
  }
  TellMoverAboutTarget();
}

Ref<Entity> HeroEntity::TakeHatredTargetOrSearch() {
  const Ref<Entity> hated = std::exchange(_hatredTarget, {});
  return hated ? hated : Search(MAX_SEARCH_DIST);
}

void HeroEntity::ReplaceLostTarget() {
  currentTarget = TakeHatredTargetOrSearch();
  if (currentTarget) SetTargetLocked(true);
}

void HeroEntity::SearchInWindow() {
  if (const Ref<Entity> enemy = Search(MAX_SEARCH_DIST)) currentTarget = enemy;
  searchAndAttackTime_ -= engine::Time::Delta();
  if (searchAndAttackTime_ <= 0 || !currentTarget) return;
  AdvExecStartMoveAndAtkUnit(currentTarget);
  SetTargetLocked(true);
}

void HeroEntity::SearchNearby() {
  currentTarget = Search(NORMAL_SEARCH_DIST);
  if (!currentTarget && isEnableAutoMixedAIProxy_) SetEnableAIProxy(false);
}

void HeroEntity::TellMoverAboutTarget() {
  actMngr->sqrDist = ActionMngr::kNoTarget;
  if (currentTarget) {
    const Vec3 way = currentTarget->feetPosition() - feetPosition();
    actMngr->sqrDist = glm::dot(way, way);
    // A new goal costs a path search. The mover repeats that by itself, and has no use for it during a run.
    if (stateMngr.Is(CLState::RunToDir_Hero)) actMngr->target = currentTarget->Owner();
    if (actMngr->target != currentTarget->Owner()) actMngr->setTarget(currentTarget->Owner());
  }
  actMngr->UpdateReachedRange();
}

// --- Lock and proxy

void HeroEntity::SetTargetLocked(bool locked) {
  isTargetLocked_ = locked;
  actMngr->setTarget(locked && currentTarget ? currentTarget->Owner() : Ref<SceneObject>());
}

void HeroEntity::SetEnableAIProxy(bool enable) {
  isEnableAIProxy_ = enable;
  if (!enable) searchAndAttackTime_ = -1;
}

void HeroEntity::ClearTarget() {
  Entity::ClearTarget();
  currentTarget = {};
  SetTargetLocked(false);
}

void HeroEntity::ExecHatredChange(Ref<Entity> target, int hatred) {
  const bool isTaunt = hatred >= ConstTable::Instance().TARGET_SELECT_POWER_TAUNT;
  if (isTaunt && stateMngr.IsAllow2TakePlayerCMDNow()) Entity::ExecHatredChange(target, hatred);
}

}  // namespace Tolvane
