#include "battle/units/MonsterEntity.h"

#include <ranges>

#include "audio/AudioManager.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/ParamsInitializer.h"
#include "battle/units/SpawnBuffs.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/ai/BehaviourTree.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane::unit {
namespace {

using Framework::Event::EventEngine;
using Mirel::Guide::Event::CombatBeginEvent;
using Mirel::Guide::Event::CombatFinishEvent;
using Mirel::Level::Battle2DUIManager;
using Mirel::Level::MonsterBornInfo;
using Mirel::Level::MonsterManager;

constexpr float kDefaultHeight = 1.5f;
constexpr float kAnyDistance = std::numeric_limits<float>::infinity();
constexpr int64_t kLevelWithoutArrows = 3150001001;
constexpr std::string_view kCorpseLayer = "B1";

struct SignNumbers {
  int next = 1;
};

float SquaredDistance(const Entity& a, const Entity& b) {
  const Vec3 apart = a.Owner()->Position() - b.Owner()->Position();
  return glm::dot(apart, apart);
}

bool ShowsOffScreenArrows() {
  const Mirel::Playmode::IPlayMode* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  return mode && mode->GetInstanceID() != kLevelWithoutArrows;
}

void EndCameraShot(const Mirel::Level::MonsterBornInfo& monster) {
  if (const Ref<CameraControllBoss> camera = CameraControllBoss::instance())
    camera->EndMoveToTarget(monster.givenName, CameraControllBoss::kDefaultSeconds);
}

}  // namespace

// --- what it is

PropertiesVO* MonsterEntity::GetProperty() { return monsterVO ? &monsterVO->property : nullptr; }
int64_t MonsterEntity::GetID() const { return monsterVO ? monsterVO->ID : 0; }
int MonsterEntity::GetLevel() const { return monsterVO ? monsterVO->level : 0; }
int MonsterEntity::entityType() const { return monsterVO ? monsterVO->monsterType : 0; }
bool MonsterEntity::isNative() const { return monsterVO && monsterVO->isNative; }

Entity::MonsterEntityHPUIType MonsterEntity::entityTypeHPUI() const {
  using enum MonsterEntityHPUIType;
  if (bornInfo.tag_hpBarStyle == MonsterBornInfo::MOB_HPBAR_STYLE_BOSS) return BOSS_S;
  if (bornInfo.tag_hpBarStyle == MonsterBornInfo::MOB_HPBAR_STYLE_NORMAL) return BOSS;
  if (bornInfo.tag_hpBarStyle != MonsterBornInfo::MOB_HPBAR_STYLE_DEFAULT) return COMMON;
  if (entityType() == MonsterVO::MONSTER_TYPE_ELITE) return ELITE;
  return entityType() == MonsterVO::MONSTER_TYPE_BOSS ? BOSS : COMMON;
}

Ref<Entity> MonsterEntity::GetFollowTarget() const {
  const std::string& name = bornInfo.ai_follow_target;
  if (name.empty()) return nullptr;
  if (name == "player") return HeroEntity::instance;
  for (const Ref<MonsterEntity>& monster : EntityPool::GetInstance().GetAllMonsterEntity(monsters_)) {
    if (monster->bornInfo.givenName == name || monster->Owner()->Name() == name) return monster;
  }
  return nullptr;
}

// --- coming into the battle

void MonsterEntity::ResetMobSignID() { engine::Services::Get<SignNumbers>() = {}; }

void MonsterEntity::Awake() {
  if (!Owner()->Get<engine::CapsuleCollider>()) Owner()->Add<engine::CapsuleCollider>()->SetHeight(kDefaultHeight);
  TakeNumberedName();
  MonsterManager::InjectMonsterPosAndVO(*this);

  Entity::Awake();
  EventEngine::NewListener_UIGuide<CombatFinishEvent>({this, &MonsterEntity::CombatFinishHandler});
  EventEngine::NewListener_UIGuide<CombatBeginEvent>({this, &MonsterEntity::CombatBeginHandler});
  if (!monsterVO) return;  // a copy that only warms its template up

  checkTags();
  EventEngine::FireEvent(Mirel::Level::Event::MonsterBornEvent(this));
}

// "mob_405(Clone)" becomes "405 #7".
void MonsterEntity::TakeNumberedName() {
  const std::string model = Owner()->Name().substr(0, Owner()->Name().find('('));
  const std::vector<std::string> pieces = engine::Text::Split(model, "_");
  const int number = engine::Services::Get<SignNumbers>().next++;
  Owner()->SetName(fmt::format("{} #{}", pieces.size() > 1 ? pieces[1] : model, number));
}

void MonsterEntity::BindActionMngr() { MonsterActionMngr::BindMonster(Owner()->Get<MonsterActionMngr>(), this); }

void MonsterEntity::checkTags() {
  const Ref<CameraControllBoss> camera = CameraControllBoss::instance();
  if (bornInfo.tag_triggerCameraAnimation && camera)
    camera->StartMoveToTarget(bornInfo.givenName, Owner()->Position(), bornInfo.tag_triggerCameraAnimationDuration);

  if (!bornInfo.tag_triggerBossWarningUI) return;
  Battle2DUIManager::GetInstance().BossEnter(GetID(), {});
  Mirel::Core::Manager::Audio::AudioManager::ChangeFightBGM();
}

void MonsterEntity::Start() {
  if (!monsterVO) return;
  if (ShowsOffScreenArrows()) Battle2DUIManager::GetInstance().PointAt(this);
  ExecAbleSelect(monsterVO->beSelected);
  ExecAbleFollower(monsterVO->isFollowMaster, monsterVO->followDistance);
  Entity::Start();
  EntityPool::GetInstance().AddEntity(this);
  if (actMngr) ParamsInitializer::InitMonsterMoverParmas(*actMngr);
}

void MonsterEntity::InitTriggers() {
  Entity::InitTriggers();
  if (!monsterVO) return;
  for (const std::vector<int64_t>* ids : {&monsterVO->triggers, &monsterVO->spawnTriggers}) {
    for (const int64_t id : *ids | std::views::reverse) {
      if (const auto trigger = BattleDataStore::GetInstance().GetTrigger(id)) triggerManager->AddTrigger(*trigger);
    }
  }
}

void MonsterEntity::AddSpawnBuffs() {
  if (!monsterVO) return;
  for (const std::vector<int64_t>* ids : {&monsterVO->buffIds, &monsterVO->spawnBuffs}) {
    for (const int64_t id : *ids)
      BuffUtil::AddBuffWithAttached(id, this, this, SpawnBuffs::SnapshotOf(*this, GetLevel()), 1);
  }
  if (Master()) SpawnBuffs::Inherit(*this, *Master());
}

void MonsterEntity::AddSpawnEvent() {
  // The event names the side as scripts count it: 1 for the hero's, 2 for the monsters'.
  if (camp() <= EntityPool::CAMP_1) EventEngine::FireEvent(GlobalSpawnEvent(this, camp() + 1));
  if (monsterVO) BattleDataStore::PlaySound(*monsterVO, "spawn");
}

// A hit can end the spawn before the animation does, so this may come twice.
void MonsterEntity::CallSpawnEnd() {
  Entity::CallSpawnEnd();
  if (!monsterVO || isDead() || aiTree) return;
  InitAIParam();
  EndCameraShot(bornInfo);
  InitSelectTarget();
  Battle2DUIManager::GetInstance().ShowWidgets(this);
}

void MonsterEntity::InitAIParam() {
  const BehaviorTreeArgument* arguments = BehaviorUtil::GetTreeArgu(monsterVO->behaviorTreeID);
  const std::string name = arguments ? arguments->name : "";
  const std::shared_ptr<SimpleObjectPool> pool = PoolCollection::GetPool(monsterVO->PoolKey());

  aiTree = AIExt{.bt = pool ? pool->BorrowBT<BehaviourTree>() : nullptr,
                 .path = "behavior/ext/" + name,
                 .bb_path = "Config/behavior/" + name + ".json"};
  if (!aiTree->bt) UtilLog::LogError("is snull{}---{}", Owner()->Name(), aiTree->path);
  aiTree->StartBehaviorTree(Owner());
}

// --- choosing a target

void MonsterEntity::InitSelectTarget() {
  if (MonsterManager::GetInstance().isGroupInBattle(groupId)) {
    if (Master())
      TakeTarget(Master()->currentTarget, ConstTable::Instance().TARGET_SELECT_POWER_NEAREST);
    else
      checkSelectCurrentTarget(true);
  }
  if (currentTarget) {
    const Vec3 towardsTarget = Flat(currentTarget->Owner()->Position() - Owner()->Position());
    if (towardsTarget != Vec3(0)) Owner()->SetForward(needReverse() ? -towardsTarget : towardsTarget);
  }
  SendInitSelectTarget();
}

// The newest monster may be waiting for this one to come off its taunt list.
void MonsterEntity::SendInitSelectTarget() {
  const MonsterList monsters = EntityPool::GetInstance().GetAllMonsterEntity();
  if (monsters.empty() || monsters.front() == this || monsters.front()->cannotChoose()) return;
  monsters.front()->checkSelectCurrentTargetFirst();
}

void MonsterEntity::UpdateTargetSelection() {
  if (stateMngr.IsPaused() || !Mirel::Level::BattleFieldManager::isInBattle()) return;
  checkSelectCurrentTarget(false);
  if (!actionMngr) return;
  actionMngr->sqrDist = currentTarget ? SquaredDistance(*this, *currentTarget) : ActionMngr::kNoTarget;
  actionMngr->UpdateReachedRange();
}

void MonsterEntity::checkSelectCurrentTarget(bool onlyInWarningRange) {
  if (currentTarget && !currentTarget->isDead()) return;
  // It stands still after a dash.
  if (!stateMngr.Is(CLState::StandByAndGuard, CLState::StandStill, CLState::Run2Target)) return;
  if (checkSelectCurrentTargetFirst()) return;
  if (const Ref<Entity> nearest = FindNearestEnemy(onlyInWarningRange ? warningRange : kAnyDistance))
    TakeTarget(nearest, ConstTable::Instance().TARGET_SELECT_POWER_NEAREST);
}

Ref<Entity> MonsterEntity::checkSelectCurrentTargetFirst() {
  const std::vector<std::string>* names = MonsterBornInfo::GetAITauntList(*this);
  if (!names) return nullptr;
  EntityPool::GetInstance().GetEnemyEntities(this, enemies_);
  for (const std::string& name : *names) {
    const auto named = std::ranges::find_if(enemies_, [&](const Ref<Entity>& enemy) {
      return enemy->IsMonster() && static_cast<const MonsterEntity&>(*enemy).bornInfo.givenName == name;
    });
    if (name.empty() || named == enemies_.end()) continue;
    const Ref<Entity> enemy = *named;
    TakeTarget(enemy, ConstTable::Instance().TARGET_SELECT_POWER_PRIORITY);
    return enemy;
  }
  return nullptr;
}

// An agent cannot become a target, so one that stands nearest must not hide the enemies behind it.
Ref<Entity> MonsterEntity::FindNearestEnemy(float range) {
  Ref<Entity> nearest;
  float least = range * range;
  for (const Ref<Entity>& enemy : EntityPool::GetInstance().GetEnemyEntities(this, enemies_)) {
    const float distance = SquaredDistance(*this, *enemy);
    if (enemy->IsAgent() || distance >= least) continue;
    nearest = enemy;
    least = distance;
  }
  return nearest;
}

void MonsterEntity::TakeTarget(Ref<Entity> enemy, int hatred) {
  MonsterManager::GetInstance().NotifyGroupToBattle(groupId);
  ExecHatredChange(enemy, hatred);
}

// --- leaving the battle

void MonsterEntity::OnFightOver() {
  if (isDead()) return;
  ClearTarget();
  ExecFightOver();
}

bool MonsterEntity::ExecDeath() {
  if (!Entity::ExecDeath()) return false;
  EndCameraShot(bornInfo);  // of one that died during its entrance
  BattleData::Stat(BattleData::Instance().entityIDs, fmt::format("{}={}", GetID(), entityType()));
  ReturnAITree();
  if (monsterVO) BattleDataStore::PlaySound(*monsterVO, "dead");
  if (const int layer = engine::LayerNumber(kCorpseLayer); layer >= 0) Owner()->SetLayer(layer, true);
  return true;
}

void MonsterEntity::ReturnAITree() {
  if (!aiTree) return;
  AIExt handle = *std::exchange(aiTree, std::nullopt);
  // Monsters that survive a battle outlive its pools.
  if (const auto pool = handle.bt ? PoolCollection::FindPool(monsterVO->PoolKey()) : nullptr) pool->Return(handle.bt);
  execAITreeBreak(false);
  handle.UnSetBehaviourTree();
}

void MonsterEntity::OnDestroy() {
  EventEngine::RmListener_UIGuide<CombatFinishEvent>({this, &MonsterEntity::CombatFinishHandler});
  EventEngine::RmListener_UIGuide<CombatBeginEvent>({this, &MonsterEntity::CombatBeginHandler});
  ReturnAITree();  // one that is destroyed alive
  Entity::OnDestroy();
}

void MonsterEntity::Describe(engine::TypeInfo<MonsterEntity>& type) { FIELDS(warningRange); }

}  // namespace Tolvane::unit
