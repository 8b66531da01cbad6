#include "battle/levels/runtime/BattleFieldManager.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/LevelObjects.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/units/AssetsUtils.h"

namespace Tolvane::Mirel::Level {

using Framework::Event::EventEngine;

const ISavedLevel* ISavedLevel::Current() {
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  return mode ? mode->GetSavedLevel() : nullptr;
}

BattleFieldManager& BattleFieldManager::GetInstance() { return engine::Services::Get<BattleFieldManager>(); }

// Zones leave the bus when they are destroyed, so it has to be the older service.
BattleFieldManager::BattleFieldManager() { EventEngine::GetInstance(); }

// Layout

void BattleFieldManager::OnLoadIn(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode, bool isUsingSavedData) {
  if (isUsingSavedData)
    LeveSL_LoadAreaAndZoneIntoField(LevelInfo, tf_parentNode);
  else
    LoadAreaAndZoneIntoField(LevelInfo, tf_parentNode);
  LoadInteractiveObjects(LevelInfo->InteractiveObjLayer, tf_parentNode);
}

void BattleFieldManager::OnRestart(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode, bool isUsingSavedData) {
  OnLoadIn(LevelInfo, tf_parentNode, isUsingSavedData);
}

void BattleFieldManager::OnRestart() {
  currAreaIdx = 0;
  currZoneStateInBattle_ = nullptr;
  areaArrivedList.assign(areaArrivedList.size(), false);
  for (const Zones& area : zsPool_) {
    for (const auto& zone : area) zone->Reset();
  }
}

void BattleFieldManager::Clear() {
  currAreaIdx = 0;
  currZoneStateInBattle_ = nullptr;
  areaArrivedList.clear();
  zsPool_.clear();
  ZoneState::isAnyZoneInFight() = false;
}

void BattleFieldManager::LoadAreaAndZoneIntoField(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode) {
  LayOut(LevelInfo, tf_parentNode, nullptr);
}

void BattleFieldManager::LeveSL_LoadAreaAndZoneIntoField(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode) {
  const ISavedLevel* saved = ISavedLevel::Current();
  if (!saved) UtilLog::LogError(" 恢复数据时 并未是在expedition玩法");
  LayOut(LevelInfo, tf_parentNode, saved);
}

void BattleFieldManager::LayOut(const LevelPtr& level, Ref<SceneObject> parent, const ISavedLevel* saved) {
  Clear();
  std::vector<Model::Area>& areas = level->EnemyLayer.areas;
  areaArrivedList.resize(areas.size());
  zsPool_.resize(areas.size());

  const std::pair first = saved ? std::pair(saved->InterruptedAreaId(), saved->InterruptedZoneId()) : std::pair(0, 0);
  currAreaIdx = first.first;
  for (int a = std::max(first.first, 0); a < std::ssize(areas); ++a) {
    Ref<SceneObject> areaNode = SceneObject::Create(AreaNamePrefix + std::to_string(a), parent);
    for (int z = 0; z < std::ssize(areas[a].zones); ++z) {
      std::shared_ptr<Model::Zone> info(level, &areas[a].zones[z]);
      ZoneState& zone = *zsPool_[a].emplace_back(std::make_unique<ZoneState>(a, z, std::move(info), areaNode));
      const std::pair here(a, z);
      if (here >= first) zone.Open(saved && here == first ? saved->InterruptedWaveId() : 0);
    }
  }
}

void BattleFieldManager::LoadInteractiveObjects(const std::vector<Model::InteractiveObjInfo>& interactiveObjInfo,
                                                Ref<SceneObject> parent) {
  Ref<SceneObject> layer = SceneObject::Create("InteractiveObjectsLayer", parent);
  for (const Model::InteractiveObjInfo& info : interactiveObjInfo)
    InteractiveObject::GenerateObjectFromJson(layer, info);
}

void BattleFieldManager::LoadItemIntoField(const std::vector<Model::ItemInfo>& items, Ref<SceneObject> transform) {
  Ref<SceneObject> layer = SceneObject::Create(ItemNodeName, transform);
  for (const Model::ItemInfo& item : items) {
    Ref<SceneObject> object =
        CreateLevelObject(&AssetsUtils::GetDynItemPrefabURL, item.opName, layer, AssetsManager::AssetsType::Mob);
    if (object) Model::Placement(item.PRS, 0).ApplyTo(*object);
  }
}

void BattleFieldManager::SetZoneInBattle(Ref<ZoneState> zs) {
  currZoneStateInBattle_ = zs;
  if (zs) currAreaIdx = zs->GetAreaIdx();
}

Ref<ZoneState> BattleFieldManager::FindZone(int areaIdx, int zoneIdx) const {
  if (areaIdx < 0 || areaIdx >= std::ssize(zsPool_)) return nullptr;
  const Zones& zones = zsPool_[areaIdx];
  return zoneIdx >= 0 && zoneIdx < std::ssize(zones) ? zones[zoneIdx].get() : nullptr;
}

Ref<ZoneState> BattleFieldManager::FindUnfinishedZone() const {
  for (const Zones& area : zsPool_) {
    const auto zone = std::ranges::find_if(area, [](const auto& each) { return each->IsInBattler(); });
    if (zone != area.end()) return zone->get();
  }
  return nullptr;
}

Ref<ZoneState> BattleFieldManager::FindNextZone(int areaIdx, int zoneIdx) const {
  Ref<ZoneState> passedBy;
  for (const Zones& area : zsPool_) {
    for (const auto& zone : area) {
      if (zone->IsClear()) continue;
      if (std::pair(zone->GetAreaIdx(), zone->GetZoneIdx()) >= std::pair(areaIdx, zoneIdx)) return zone.get();
      if (!passedBy) passedBy = zone.get();
    }
  }
  return passedBy;
}

bool BattleFieldManager::IsClear() const { return !zsPool_.empty() && !FindNextZone(0, 0); }

// Events

void BattleFieldManager::AddListener() {
  EventEngine::NewListener<Event::PlayerEnterAreaEvent>({this, &BattleFieldManager::OnPlayerEnterArea});
  EventEngine::NewListener<Event::PlayerSwapAreaEvent>({this, &BattleFieldManager::OnPlayerSwapArea});
}

void BattleFieldManager::RmListener() {
  EventEngine::RmListener<Event::PlayerEnterAreaEvent>({this, &BattleFieldManager::OnPlayerEnterArea});
  EventEngine::RmListener<Event::PlayerSwapAreaEvent>({this, &BattleFieldManager::OnPlayerSwapArea});
}

void BattleFieldManager::OnPlayerEnterArea(const Event::PlayerEnterAreaEvent& e) {
  // A level without areas still starts, so that the player can quit it.
  if (areaArrivedList.empty()) areaArrivedList.push_back(false);
  const int area = e.GetAreaIdx();
  if (area < 0 || area >= std::ssize(areaArrivedList) || areaArrivedList[area]) return;
  areaArrivedList[area] = true;
  if (area != 0) return;
  ZoneState::isAnyZoneInFight() = false;
  EventEngine::FireEvent(Event::PlayerEnterInitialAreaEvent());
}

void BattleFieldManager::OnMonsterKill(const MonsterBornInfo& mbInfo) {
  if (mbInfo.areaIdx == -1 && mbInfo.zoneIdx == -1) {
    UtilLog::Log(" 我方的怪物死亡 不需要计入 zone");
    return;
  }
  if (Ref<ZoneState> zone = FindZone(mbInfo.areaIdx, mbInfo.zoneIdx)) zone->OnMosterKill(mbInfo);
}

}  // namespace Tolvane::Mirel::Level
