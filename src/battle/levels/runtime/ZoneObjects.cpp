#include "battle/levels/runtime/ZoneObjects.h"

#include "battle/fx/EffectBase.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/hero/HeroCollider.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/render/ParticleSystem.h"

namespace Tolvane::Mirel::Level::Trigger {
namespace {

using Event::MonsterInZoneClearEvent;
using Event::PlayerEnterZoneEvent;
using Framework::Event::EventEngine;
namespace Text = engine::Text;

// From a name such as "Wall_0_2". Area 0 and zone 0 for any other, which is logged under `kind`.
std::pair<int, int> AreaAndZoneOf(const SceneObject& object, const char* kind) {
  const std::vector<std::string> parts = Text::Split(object.Name(), "_");
  if (parts.size() == 3) {
    const std::optional<int> area = Text::ToInt(parts[1]), zone = Text::ToInt(parts[2]);
    if (area && zone) return {*area, *zone};
  }
  UtilLog::LogError("{} goName 不包含 areaIdx和zoneIdx", kind);
  return {0, 0};
}

// While the level loads, the hero stands wherever it was created; in a jump it may pass over the zone.
bool HasHeroArrived() {
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  const bool isLoading = mode && mode->GetState() == Playmode::PlayModeState::LoadIn;
  return !isLoading && !(HeroEntity::instance && HeroEntity::instance->IsJump2Point());
}

}  // namespace

// AirWall

void AirWall::Awake() {
  EventEngine::NewListener<PlayerEnterZoneEvent>({this, &AirWall::OnPlayerEnterZone});
  EventEngine::NewListener<MonsterInZoneClearEvent>({this, &AirWall::OnMonsterInZoneClear});
  myName_ = Text::Replace(Text::Replace(Owner()->Name(), "(Clone)", ""), " ", "");
}

void AirWall::Start() {
  if (canByPass)
    TurnOffWall();
  else
    TurnOffVisibleWall();
  std::tie(areaIdx, zoneIdx) = AreaAndZoneOf(*Owner(), "SPZone");
}

void AirWall::OnDestory() {
  EventEngine::RmListener<PlayerEnterZoneEvent>({this, &AirWall::OnPlayerEnterZone});
  EventEngine::RmListener<MonsterInZoneClearEvent>({this, &AirWall::OnMonsterInZoneClear});
}

void AirWall::TurnOnWall() {
  isWallTurnOn = true;
  for (const Ref<SceneObject>& part : Owner()->Children()) {
    if (auto particles = part->Get<engine::ParticleSystem>()) particles->SetLooping(true);
    part->SetActive(true);
  }
}

void AirWall::TurnOffVisibleWall() {
  isWallTurnOn = false;
  for (const Ref<SceneObject>& part : Owner()->Children()) part->SetActive(part->Name() == "block");
}

void AirWall::TurnOffWall(bool) {
  isWallTurnOn = false;
  for (const Ref<SceneObject>& part : Owner()->Children()) part->SetActive(false);
  const std::string opening = AssetsUtils::GetDBlockPrefabURL(myName_ + "_after");
  if (const Ref<EffectBase> effect = EffectCreater::CreateAtTargetPosition(opening, Owner()->Position()))
    effect->Owner()->SetRotation(Owner()->Rotation());
}

void AirWall::OnPlayerEnterZone(const PlayerEnterZoneEvent& e) {
  if (e.IsAbout(areaIdx, zoneIdx) && !isWallTurnOn) TurnOnWall();
}

void AirWall::OnMonsterInZoneClear(const MonsterInZoneClearEvent& e) {
  if (e.IsAbout(areaIdx, zoneIdx) && isWallTurnOn) TurnOffWall();
}

void AirWall::Describe(engine::TypeInfo<AirWall>& type) { FIELDS(canByPass); }

// ColliderTrigger

void ColliderTrigger::Awake() {
  if (ctType == ColliderTriggerType::Zone)
    EventEngine::NewListener<PlayerEnterZoneEvent>({this, &ColliderTrigger::OnPlayerEnterZone});
}

void ColliderTrigger::Start() { std::tie(areaIdx, zoneIdx) = AreaAndZoneOf(*Owner(), "ColliderTrigger"); }

void ColliderTrigger::OnDestory() {
  if (ctType != ColliderTriggerType::Zone) return;
  EventEngine::RmListener<PlayerEnterZoneEvent>({this, &ColliderTrigger::OnPlayerEnterZone});
  UtilLog::Log(" kill myself collider trigger");
}

void ColliderTrigger::OnTriggerEnter(Ref<engine::Collider> other) {
  if (!IsHeroCollider(other)) return;
  isEntryDue_ = !HasHeroArrived();
  if (isEntryDue_) return;
  FocusCamera();
  EventEngine::FireEvent(PlayerEnterZoneEvent(areaIdx, zoneIdx));
  if (HeroEntity::instance) HeroEntity::instance->ExecSummonBlockChange();
}

// An entry during the load-in or a jump counts once that is over, if the hero is still inside.
void ColliderTrigger::OnTriggerStay(Ref<engine::Collider> other) {
  if (isEntryDue_) OnTriggerEnter(other);
}

// The shot lasts until its monster has made its entrance, so it must be one that can come.
void ColliderTrigger::FocusCamera() {
  const Ref<CameraControllBoss> shot = CameraControllBoss::instance();
  if (!std::exchange(TriggerCameraFocusOnFirstMob, false) || !shot) return;
  if (!MonsterManager::GetInstance().CanSpawn(CameraFocusMonster)) return;
  const Vec3 point = Model::Placement(CameraFocusMonster.PRS, 0).position;
  shot->StartMoveToTarget(CameraFocusMonster.name, point, TriggerCameraFocusOnFirstMobDuration);
}

void ColliderTrigger::OnPlayerEnterZone(const PlayerEnterZoneEvent& e) {
  if (e.IsAbout(areaIdx, zoneIdx) && isAutoHide) Owner()->SetActive(false);
}

void ColliderTrigger::Describe(engine::TypeInfo<ColliderTrigger>& type) {
  FIELDS(isAutoHide, ctType, allowSkillPenetration, TriggerCameraFocusOnFirstMob, TriggerCameraFocusOnFirstMobDuration);
}

// Protal

void Protal::OnTriggerEnter(Ref<engine::Collider> other) {
  if (IsHeroCollider(other)) EnterTime = static_cast<float>(engine::Time::Now());
}

void Protal::OnTriggerStay(Ref<engine::Collider> other) {
  if (IsHeroCollider(other) && nextMap) UtilLog::Log("暂不支持 切换地图");
}

void Protal::OnTriggerExit(Ref<engine::Collider> other) {
  if (IsHeroCollider(other)) EnterTime = kOutside;
}

void Protal::DoWipeMessage(int i) {
  constexpr int kChangeMap = 2;
  if (i == kChangeMap) UtilLog::Log("目前这个 功能已经被 禁用");
}

void Protal::Describe(engine::TypeInfo<Protal>& type) {
  OPTIONALS(nextMap);
  METHODS(DoWipeMessage);
}

}  // namespace Tolvane::Mirel::Level::Trigger
