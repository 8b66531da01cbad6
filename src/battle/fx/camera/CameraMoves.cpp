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
  _ID = sID;
  _targetPosition = sPosition;
  Mirel::Level::Battle2DUIManager::GetInstance().HideUI();
}

void CameraControllBoss::EndMoveToTarget(const std::string& sID, float sTime) {
  if (_type == CameraControllBossType::AnimBegin && _ID == sID) Glide(CameraControllBossType::AnimStop, sTime);
}

void CameraControllBoss::Glide(CameraControllBossType phase, float seconds) {
  if (const Ref<CameraControlSuper> rig = CameraControlSuper::instance()) _beginPosition = rig->targetPosition();
  _type = phase;
  _time = 0;
  _timeTotal = seconds > 0 ? seconds : kDefaultSeconds;
}

void CameraControllBoss::Update() {
  _time += engine::Time::Delta();
  if (_type != CameraControllBossType::AnimStop || _time < _timeTotal) return;
  _type = CameraControllBossType::End;
  Mirel::Level::Battle2DUIManager::GetInstance().ShowUI();
}

Vec3 CameraControllBoss::Between(Vec3 atMonster, Vec3 atHero) const {
  if (_type == CameraControllBossType::End) return atHero;
  return engine::Lerp(_beginPosition, _type == CameraControllBossType::AnimBegin ? atMonster : atHero,
                      _time / _timeTotal);
}

Vec3 CameraControllBoss::Position() const {
  return HeroEntity::instance ? Between(_targetPosition, HeroEntity::instance->feetPosition()) : _targetPosition;
}

Vec3 CameraControllBoss::PositionCenter() const {
  const Vec3 center = _targetPosition + Vec3(0, CameraControlSuper::kCenterHeight, 0);
  return HeroEntity::instance ? Between(center, HeroEntity::instance->centerPosition()) : center;
}

// The moves of a level

void CameraControllMapChange::CreateByID(const std::string& sID) {
  CreateByCSV(sID.empty() ? nullptr : GameTables().GetCameraControlMap(sID));
}

void CameraControllMapChange::CreateByCSV(const TypeCsvCameraControlMap* sCsv) {
  _runObject = nullptr;
  _runObjectPre = nullptr;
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
  if (!rig || !IsHeroCollider(other) || _runObjectPre == this || std::exchange(ignoresNextEntry_, false)) return;
  if (cameraRotation == Vec3(0)) {
    cameraRotation = rig->levelOffset;
    time = 1;
  }
  _timeRun = 0;
  _runOffsetTrigger = rig->offset;
  _runObject = this;
  _runObjectPre = this;
}

// The offset swings around the target while its length changes linearly.
void CameraControllMapChange::Update() {
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  if (_runObject != this || !rig || CameraControllBoss::IsShotRunning() || PausePool::DemiPaused()) return;
  _timeRun += engine::Time::Delta();
  if (_timeRun >= time) {
    rig->offset = cameraRotation;
    _runObject = nullptr;
    return;
  }
  const float share = _timeRun / time;
  const Quat heading =
      BlendRotation(engine::LookRotation(_runOffsetTrigger), engine::LookRotation(cameraRotation), share);
  const float length = std::lerp(glm::length(_runOffsetTrigger), glm::length(cameraRotation), share);
  rig->offset = heading * Vec3(0, 0, length);
  rig->resetRotation();
}

void CameraControllMapChange::Describe(engine::TypeInfo<CameraControllMapChange>& type) {
  FIELDS(cameraRotation, time, isTriggerUncareOnce);
}

}  // namespace Tolvane
