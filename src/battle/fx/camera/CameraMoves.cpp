#include "battle/fx/camera/CameraMoves.h"

#include <glm/gtc/quaternion.hpp>

#include "assets/AssetsManager.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/units/hero/HeroCollider.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCameraControlMap.h"
#include "core/PausePool.h"
#include "engine/base/Text.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

float NumberIn(const std::vector<std::string>& fields, size_t index) {
  return engine::Text::ToFloat(fields[index]).value_or(0);
}

Vec3 VectorIn(const std::vector<std::string>& fields, size_t first) {
  return {NumberIn(fields, first), NumberIn(fields, first + 1), NumberIn(fields, first + 2)};
}

// Also after a restart, wherever the last move has left the rig.
void PlaceRig(const TypeCsvCameraControlMap* row) {
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  if (!rig) return;
  if (row && row->initCamera.size() > 2) rig->levelOffset = VectorIn(row->initCamera, 0);
  rig->offset = rig->levelOffset;
  rig->reset();
}

}  // namespace

// The boss shot

void CameraControllBoss::StartMoveToTarget(const std::string& sID, Vec3 sPosition, float sTime) {
  Glide(CameraControllBossType::AnimBegin, sTime);
  id_ = sID;
  targetPosition_ = sPosition;
  Mirel::Level::Battle2DUIManager::GetInstance().HideUI();
}

void CameraControllBoss::EndMoveToTarget(const std::string& sID, float sTime) {
  if (type_ == CameraControllBossType::AnimBegin && id_ == sID) Glide(CameraControllBossType::AnimStop, sTime);
}

void CameraControllBoss::Glide(CameraControllBossType phase, float seconds) {
  if (const Ref<CameraControlSuper> rig = CameraControlSuper::instance()) beginPosition_ = rig->targetPosition();
  type_ = phase;
  time_ = 0;
  timeTotal_ = seconds > 0 ? seconds : kDefaultSeconds;
}

void CameraControllBoss::Update() {
  time_ += engine::Time::Delta();
  if (type_ != CameraControllBossType::AnimStop || time_ < timeTotal_) return;
  type_ = CameraControllBossType::End;
  Mirel::Level::Battle2DUIManager::GetInstance().ShowUI();
}

Vec3 CameraControllBoss::Between(Vec3 atMonster, Vec3 atHero) const {
  if (type_ == CameraControllBossType::End) return atHero;
  return engine::Lerp(beginPosition_, type_ == CameraControllBossType::AnimBegin ? atMonster : atHero,
                      time_ / timeTotal_);
}

Vec3 CameraControllBoss::Position() const {
  return HeroEntity::instance ? Between(targetPosition_, HeroEntity::instance->feetPosition()) : targetPosition_;
}

Vec3 CameraControllBoss::PositionCenter() const {
  const Vec3 center = targetPosition_ + Vec3(0, CameraControlSuper::kCenterHeight, 0);
  return HeroEntity::instance ? Between(center, HeroEntity::instance->centerPosition()) : center;
}

// The moves of a level

void CameraControllMapChange::CreateByID(const std::string& sID) {
  CreateByCSV(sID.empty() ? nullptr : GameTables().GetCameraControlMap(sID));
}

void CameraControllMapChange::CreateByCSV(const TypeCsvCameraControlMap* sCsv) {
  runObject_ = nullptr;
  runObjectPre_ = nullptr;
  for (const auto& move : engine::FindAll<CameraControllMapChange>()) {
    if (move->isOfTable_) engine::Destroy(move->Owner());
  }
  PlaceRig(sCsv);
  if (!sCsv) return;
  for (const std::vector<std::string>& fields : sCsv->data) CreateMove(fields);
}

void CameraControllMapChange::CreateMove(const std::vector<std::string>& fields) {
  enum Field { kPosition = 0, kRotation = 3, kScale = 7, kOffset = 10, kSeconds = 13, kIgnoreFirst, kCount };
  if (fields.size() < kCount) return;
  const Ref<SceneObject> box = AssetsManager::LoadAndInstantiate(kTemplate, AssetsManager::AssetsType::Mob);
  if (!box) return;
  box->SetPosition(VectorIn(fields, kPosition));
  box->SetRotation(glm::normalize(Quat(NumberIn(fields, kRotation + 3), VectorIn(fields, kRotation))));
  box->SetLocalScale(VectorIn(fields, kScale));

  const Ref<CameraControllMapChange> move = box->GetOrAdd<CameraControllMapChange>();
  move->cameraRotation = VectorIn(fields, kOffset);
  move->time = NumberIn(fields, kSeconds);
  move->isTriggerUncareOnce = fields[kIgnoreFirst] == "1";
  move->isOfTable_ = true;
}

void CameraControllMapChange::Start() { ignoresNextEntry_ = isTriggerUncareOnce; }

void CameraControllMapChange::OnTriggerEnter(Ref<engine::Collider> other) {
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  if (!rig || !IsHeroCollider(other) || runObjectPre_ == this || std::exchange(ignoresNextEntry_, false)) return;
  if (cameraRotation == Vec3(0)) {
    cameraRotation = rig->levelOffset;
    time = 1;
  }
  timeRun_ = 0;
  runOffsetTrigger_ = rig->offset;
  runObject_ = this;
  runObjectPre_ = this;
}

// The offset swings around the target while its length changes linearly.
void CameraControllMapChange::Update() {
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  if (runObject_ != this || !rig || CameraControllBoss::IsShotRunning() || PausePool::DemiPaused()) return;
  timeRun_ += engine::Time::Delta();
  if (timeRun_ >= time) {
    rig->offset = cameraRotation;
    runObject_ = nullptr;
    return;
  }
  const float share = timeRun_ / time;
  const Quat heading =
      BlendRotation(engine::LookRotation(runOffsetTrigger_), engine::LookRotation(cameraRotation), share);
  const float length = std::lerp(glm::length(runOffsetTrigger_), glm::length(cameraRotation), share);
  rig->offset = heading * Vec3(0, 0, length);
  rig->resetRotation();
}

void CameraControllMapChange::Describe(engine::TypeInfo<CameraControllMapChange>& type) {
  FIELDS(cameraRotation, time, isTriggerUncareOnce);
}

}  // namespace Tolvane
