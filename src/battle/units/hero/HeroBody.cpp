// The hero in the scene: its body, the weapon in its hands, that weapon's lights, and its jumps.
#include "assets/AssetsManager.h"
#include "battle/fx/AniEvent.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/Builder.h"
#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/MngrSharder.h"
#include "battle/fx/ParticleSucider.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/ServantVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvEffect.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

const std::string kBodyFolder = "characters/1_b/";
constexpr const char* kContainerName = "player_container";
constexpr const char* kBodyName = "__root__";
constexpr const char* kDefaultController = "animations/PlayerExSS";
constexpr const char* kChangedBodyController = "animations/PlayerEx";
const Vec3 kOffStage{-10000, 0, -10000};

constexpr float kWeaponFlashSeconds = 0.6f;
constexpr int kPooledWeaponEffects = 2;

constexpr std::string_view kJumpAnimation = "jump_down";
constexpr std::string_view kLandingAnimation = "jump_down_end";
constexpr int64_t kLandingEffect = 9810000519;
constexpr float kApexAboveMiddle = 2;
constexpr float kApexAboveEnds = 1;

Ref<SceneObject> CreateContainer() {
  const Ref<SceneObject> source = AssetsManager::LoadResources(kBodyFolder + kContainerName, AssetsType::UnCare);
  if (!source) {
    UtilLog::LogError("角色容器加载异常");
    return {};
  }
  const Ref<SceneObject> container = engine::Instantiate(source, kOffStage, Quat(1, 0, 0, 0));
  container->SetName(kContainerName);
  return container;
}

void SetBindPoints(const SceneObject& body, EffectsBander& binder) {
  const std::string spine = "Bip001/Bip001 Pelvis/Bip001 Spine/";
  const std::string neck = spine + "Bip001 Spine1/Bip001 Neck/";
  const auto hand = [&](char side) {
    return fmt::format("{0}Bip001 {1} Clavicle/Bip001 {1} UpperArm/Bip001 {1} Forearm/Bip001 {1} Hand/", neck, side);
  };
  binder.BindPoints.resize(std::max<size_t>(binder.BindPoints.size(), EffectsBander::ID_CHEST + 1));
  binder.BindPoints[EffectsBander::ID_HEAD] = body.FindChild(neck + "Bip001 Head/");
  binder.BindPoints[EffectsBander::ID_LEFT_HAND] = body.FindChild(hand('L'));
  binder.BindPoints[EffectsBander::ID_RIGHT_HAND] = body.FindChild(hand('R'));
  binder.BindPoints[EffectsBander::ID_CHEST] = body.FindChild(spine);
}

void AddBody(const Ref<SceneObject>& container, const std::string& path) {
  const Ref<EffectsBander> binder = container->GetOrAdd<EffectsBander>();
  const Ref<SceneObject> body = AssetsManager::LoadAndInstantiate(path, AssetsType::Mob);
  if (!body) return;
  body->SetName(kBodyName);
  body->SetParent(container);
  body->SetLocalPosition({0, body->LocalPosition().y, 0});
  SetBindPoints(*body, *binder);
}

void SetController(SceneObject& hero, const std::string& path) {
  const Ref<engine::Animator> animator = hero.GetOrAdd<engine::Animator>();
  animator->SetController(AssetsManager::LoadResources<engine::AnimatorController>(path, AssetsType::Mob));
  animator->Rebind();
}

void AddPhysics(SceneObject& container) {
  using engine::Body;
  const Ref<Body> body = container.GetOrAdd<Body>();
  body->mass = 10;
  body->drag = 200;
  body->useGravity = false;
  body->isKinematic = false;
  body->constraints = Body::FreezeY | Body::FreezeTurnX | Body::FreezeTurnY | Body::FreezeTurnZ;

  const Ref<engine::CapsuleCollider> capsule = container.GetOrAdd<engine::CapsuleCollider>();
  capsule->SetTrigger(false);
  capsule->SetCenter({0, 0.7f, 0});
  capsule->SetRadius(0.5f);
  capsule->SetHeight(1.4f);
}

// Returns null if the pool cannot make one.
Ref<EffectBase> BorrowEffect(const std::string& poolName, const std::string& path) {
  std::shared_ptr<SimpleObjectPool> pool = PoolCollection::GetPool(poolName);
  if (!pool) {
    pool = SimpleObjectPool::NewBTPool<EffectBase>(poolName, path, kPooledWeaponEffects);
    PoolCollection::AddPool(poolName, pool);
  }
  return pool->Borrow<EffectBase>();
}

}  // namespace

// --- Body

void HeroEntity::CreateBodyHero(const std::string& newResPath, bool isGirl, const std::string& controllerName) {
  if (instance) return UtilLog::LogError(" 创建新角色时 发现已有角色");
  Ref<SceneObject> container = engine::Find(fmt::format("/{}", kContainerName));
  if (!container) container = CreateContainer();
  if (!container || instance) return;  // a template may bring its own hero

  AddBody(container, newResPath);
  SetController(*container, controllerName.empty() ? kDefaultController : controllerName);
  container->GetOrAdd<AniEventListener>();
  container->GetOrAdd<AniEvent>();
  container->GetOrAdd<AnimatorController>();
  container->GetOrAdd<HeroPathSeeker>();
  AddPhysics(*container);
  container->GetOrAdd<HeroActionMngr>();
  container->GetOrAdd<HeroEntity>()->isGirlBattleModel = isGirl;
}

void HeroEntity::CreateBodyByFightFashion(const std::string& controllerName) {
  CreateBodyHero(kBodyFolder + BattleDataStore::GetInstance().hero->fashionPrefab, true, controllerName);
}

void HeroEntity::ChangeBody(const std::string& newResPath) {
  const Ref<SceneObject> model = AssetsManager::LoadAndInstantiate(newResPath, AssetsType::Mob);
  if (!model) return;
  // The old parts go at once: the animator must not find them again by their names.
  for (const Ref<SceneObject>& child : Owner()->Children()) engine::DestroyNow(child);
  for (const Ref<SceneObject>& child : model->Children()) child->SetParent(Owner(), false);
  SetController(*Owner(), kChangedBodyController);
  engine::Destroy(model);
}

// --- Weapon models

Ref<Builder> HeroEntity::InstantiateBuild(const ServantVO& servant) {
  const std::string path = servant.builderPrefabURL();
  const Ref<SceneObject> model = AssetsManager::LoadAndInstantiate(path, AssetsType::Mob);
  if (!model) {
    UtilLog::LogError("武器资源加载失败, hero load build url={}", path);
    return {};
  }
  const Ref<Builder> build = model->Get<Builder>();
  if (!build) {
    UtilLog::LogError("武器资源加载失败, 没有Builder");
    engine::Destroy(model);
  }
  return build;
}

bool HeroEntity::BindBuild(Builder& build, const ServantVO& servant) {
  build.controller = servant.controller;
  return build.Init(Owner(), static_cast<WeaponType>(servant.weaponType())) == Builder::kAttached;
}

void HeroEntity::PreloadBuildAndAnimations(const ServantVO& servant) {
  const Ref<Builder> build = InstantiateBuild(servant);
  if (const auto lights = AssetsManager::LoadAndInstantiate(servant.builderPrefabURL() + "_eff", AssetsType::Effect))
    engine::DestroyNow(lights);
  if (build && BindBuild(*build, servant)) ExecStandByAndGuard();
}

Ref<SceneObject> HeroEntity::LoadBuild(std::shared_ptr<const ServantVO> servant, LoadKind kind) {
  if (!stateMngr.IsAllow2TakePlayerCMDNow() && !stateMngr.IsInMove()) {
    loadBulidNext_ = {std::move(servant), kind};
    return {};
  }
  loadBulidNext_.reset();
  const Ref<Builder> build = InstantiateBuild(*servant);
  if (!build) return {};  // the weapon in hand stays, with its attack values

  const Ref<SceneObject> model = build->Owner();
  currWeaponType_ = static_cast<WeaponType>(servant->weaponType());
  const auto previous = CurrentServant();
  if (kind == kSwapWeapon && previous) GetBuildPowerAndSharp().TakeOffWeapon(*previous);
  const bool isAttached = BindBuild(*build, *servant);
  if (const auto skeleton = Owner()->FindChild("__root__/Bip001"))
    MngrSharder::playFlashWhite(skeleton, kWeaponFlashSeconds);
  if (isAttached) {
    CallInteruptCurrentSkill();
    activeSkill = nullptr;
    ExecStandByAndGuard();
  }
  if (kind == kSwapWeapon) GetBuildPowerAndSharp().LasyWithWeapon(*servant);
  return model;
}

void HeroEntity::ChangeNormalSpeed(float rate) {
  if (animatorController) animatorController->SetSpeedStandard(rate);
}

// --- The weapon's lights

Ref<SceneObject> HeroEntity::CreateBuildEff(std::string& poolname) {
  poolname = fmt::format("__weapon_eff_{}", currWpServantCardID);
  if (const Ref<SceneObject> present = Owner()->FindChild(poolname)) return present;
  const auto servant = CurrentServant();
  const Ref<EffectBase> effect =
      servant ? BorrowEffect(poolname, servant->builderPrefabURL() + "_eff") : Ref<EffectBase>();
  if (!effect) return {};

  const Ref<SceneObject> lights = effect->Owner();
  lights->SetParent(Owner());
  lights->SetLocalPosition(Vec3(0));
  lights->SetLocalEulerAngles(Vec3(0));
  lights->SetName(poolname);
  lights->GetOrAdd<MngrSharderLock>();
  return lights;
}

void HeroEntity::ChangeEffParent(const std::string& poolname) {
  const Ref<SceneObject> lights = poolname.empty() ? Ref<SceneObject>() : Owner()->FindChild(poolname);
  if (!lights) return;
  lights->GetOrAdd<MngrSharderLock>();
  if (std::ranges::none_of(lights->Children(), [](const Ref<SceneObject>& light) { return light->ActiveSelf(); }))
    return;
  lights->SetParent({});
  lights->SetPosition(Owner()->Position());
  lights->GetOrAdd<ParticleSucider>()->SetReturn(poolname, lights->Get<EffectBase>());
}

// --- Sharpness locks

void HeroEntity::ExecWeaponSharpLock(int64_t weaponID, float seconds) { sharpLocks_[weaponID] = {seconds, seconds}; }

void HeroEntity::ExecWeaponSharpUnLock(int64_t weaponID) { sharpLocks_.erase(weaponID); }

float HeroEntity::getWeaponSharpLockTime(int64_t weaponID, float elapsed) {
  const auto lock = sharpLocks_.find(weaponID);
  if (lock == sharpLocks_.end()) return 0;
  lock->second.left -= elapsed;
  return std::max(lock->second.left, 0.0f);
}

float HeroEntity::getWeaponSharpLockTimeTotal(int64_t weaponID) const {
  const auto lock = sharpLocks_.find(weaponID);
  return lock == sharpLocks_.end() ? 0 : lock->second.total;
}

// --- Jumps

void HeroEntity::ExecJump2Point(Vec3 target, Delegate<void()> finished, float seconds) {
  const Vec3 start = feetPosition();
  Vec3 apex = (start + target) * 0.5f;
  apex.y = std::max({apex.y + kApexAboveMiddle, start.y + kApexAboveEnds, target.y + kApexAboveEnds});
  execJumpPointData_ = {.startPosition = start,
                        .targetPosition = target,
                        .bezierData = GMathBezier::getBezier({start, apex, target}, 0),
                        .timeTotal = seconds,
                        .finishedHD = std::move(finished)};
  HoldInJump();
  Mirel::Level::Battle2DUIManager::GetInstance().HideUI();
  actMngr->Replay(kJumpAnimation);
  Mirel::GlobalVariable::Instance().floor_height = target.y;
}

// A walk, a cast or a blow that throws her would replace the jump's animations, and with them its end.
void HeroEntity::HoldInJump() {
  if (stateMngr.Is(CLState::NotInBattle)) return;
  StopAllAndEnter(CLState::NotInBattle);
  actMngr->ResetDefaultState4Player();
}

void HeroEntity::UpdateExecJumpPoint() {
  if (!execJumpPointData_ || isDead()) return;
  HoldInJump();
  ExecJumpPointData& jump = *execJumpPointData_;
  jump.time += engine::Time::Delta();
  if (jump.time >= jump.timeTotal) return Land();

  actMngr->Play(kJumpAnimation);
  Owner()->SetPosition(GMathBezier::getBezier(jump.bezierData, jump.time / jump.timeTotal).result);
  // The model faces backwards, so looking back at the start shows it flying forwards.
  const Vec3 back = jump.startPosition - jump.targetPosition;
  Owner()->SetRotation(engine::LookRotation({back.x, 0, back.z}));
}

// Holds the hero on the landing point until the landing animation's "jump_end".
void HeroEntity::Land() {
  Owner()->SetPosition(execJumpPointData_->targetPosition);
  if (!animatorController) return ExecJump2PointEnd();
  if (animatorController->animLabel() == kLandingAnimation) return;
  animatorController->PlayAnima(kLandingAnimation);
  if (const TypeCsvEffect* dust = GameTables().GetEffect(kLandingEffect, "1"))
    EffectCreater::CreateAtTargetPosition(dust->effect_name, feetPosition());
}

void HeroEntity::ExecJump2PointEnd() {
  if (!execJumpPointData_ || execJumpPointData_->time < execJumpPointData_->timeTotal) return;
  const Delegate<void()> finished = std::move(execJumpPointData_->finishedHD);
  execJumpPointData_.reset();
  finished();
  if (IsJump2Point()) return;  // the callback has begun the next jump
  // A boss shot does that itself.
  if (!CameraControllBoss::IsShotRunning()) Mirel::Level::Battle2DUIManager::GetInstance().ShowUI();
  ExecStandStill();
  stateMngr.stateMngrOOC.animDone();  // a stun goes on
  ExecSummonBlockChange();
}

}  // namespace Tolvane
