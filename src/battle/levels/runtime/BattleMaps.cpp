#include "battle/levels/runtime/BattleMaps.h"

#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/content/RawAsset.h"
#include "engine/paths/Paths.h"
#include "engine/physics/Collider.h"

namespace Tolvane {

// KeepOut

void KeepOut::Awake() {
  animator_ = Owner()->Get<engine::Animator>();
  SetClosed(closeWhileAwake);
  if (!closed_) SetMoving(false);
}

void KeepOut::SetClosed(bool closed) {
  if (std::exchange(closed_, closed) != closed) SetMoving(true);
  if (auto collider = Owner()->Get<engine::Collider>()) collider->SetEnabled(closed);
}

void KeepOut::SetMoving(bool moving) {
  if (animator_) animator_->SetSpeed(moving ? 1 : 0);
}

void KeepOut::StopClosed() {
  if (closed_) SetMoving(false);
}

void KeepOut::StopOpen() {
  if (!closed_) SetMoving(false);
}

void KeepOut::Describe(engine::TypeInfo<KeepOut>& type) {
  FIELDS(closeWhileAwake);
  METHODS(StopClosed, StopOpen);
}

// MapData

void MapData::init() {
  Owner()->SetActive(true);
  if (closeWhenAwake)
    closeDoor();
  else
    openDoor();
}

void MapData::closeDoor() {
  if (door) door->Close();
  if (protal) protal->SetActive(false);
}

void MapData::openDoor() {
  if (door) door->Open();
  if (protal) protal->SetActive(true);
}

void MapData::Describe(engine::TypeInfo<MapData>& type) {
  OPTIONALS(door, protal, astarTextData);
  FIELDS(brithPoint, closeWhenAwake, width, height);
}

}  // namespace Tolvane

namespace Tolvane::Mirel::Level {

// MapManager

void MapManager::Awake() {
  instance = this;
  ground = engine::FindByTag("MapGround");
  if (!ground) UtilLog::LogError(" MapGround 没有配置正确");
}

void MapManager::OnLoadIn() {
  LoadFirstChildAsInitMap();
  ActiveCurrMapAStart();
}

void MapManager::LoadFirstChildAsInitMap() {
  const Ref<SceneObject> first = Owner()->Child(0);
  if (!first) return UtilLog::LogError(" 当前的地图中，MapFolder下缺少map文件 ");
  const Ref<MapData> piece = first->Get<MapData>();
  if (!piece) return UtilLog::LogError(" 当前的MapFolder内的首个地图，没有配置MapData");

  for (const Ref<SceneObject>& child : Owner()->Children()) child->SetActive(child == first);
  currMapData = piece;
  piece->init();
}

void MapManager::ActiveCurrMapAStart() {
  if (!currMapData || !currMapData->astarTextData || currMapData->astarTextData->bytes.empty()) return;
  engine::Paths::Load(currMapData->astarTextData->bytes);
}

Vec3 MapManager::globalToLocal(Vec3 pos) const { return Owner()->Parent() ? Owner()->Parent()->ToLocal(pos) : pos; }
Vec3 MapManager::localToGlobal(Vec3 pos) const { return Owner()->Parent() ? Owner()->Parent()->ToWorld(pos) : pos; }

// Battle3DMapManager

Battle3DMapManager& Battle3DMapManager::GetInstance() { return engine::Services::Get<Battle3DMapManager>(); }

void Battle3DMapManager::OnLoadIn() {
  if (MapManager::instance) MapManager::instance->OnLoadIn();
}

}  // namespace Tolvane::Mirel::Level
