// What shapes the hero's way through a level: air walls, zone triggers and portals.
#pragma once

#include <limits>

#include "battle/levels/model/InstanceSettingData.h"

namespace Tolvane {
class MapData;
}
namespace Tolvane::Mirel::Level::Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
}  // namespace Tolvane::Mirel::Level::Event

namespace Tolvane::Mirel::Level::Trigger {

// Fences a zone while its fight runs. The children are its visible parts; the one named "block" stops bodies. It reads
// its zone from its object's name, "Wall_area_zone".
class AirWall : public engine::Component {
 public:
  void TurnOnWall();                              // visible and blocking
  void TurnOffVisibleWall();                      // invisible but blocking
  void TurnOffWall(bool sIsSettingLoop = false);  // open, with its opening effect
  void OnDestory();                               // leaves the event bus

  bool canByPass = false;  // open until the fight starts
  int areaIdx = 0, zoneIdx = 0;
  bool isWallTurnOn = false;

  void Awake() override;
  void Start() override;
  void OnDestroy() override { OnDestory(); }
  static void Describe(engine::TypeInfo<AirWall>& type);

 private:
  void OnPlayerEnterZone(const Event::PlayerEnterZoneEvent& e);
  void OnMonsterInZoneClear(const Event::MonsterInZoneClearEvent& e);

  std::string myName_;  // of its template, after which the opening effect is named
};

enum class ColliderTriggerType { Zone, Device };

// The volume whose entry by the hero starts a zone's fight. It reads its zone from its name, "Trigger_area_zone".
class ColliderTrigger : public engine::Component {
 public:
  void OnDestory();  // leaves the event bus

  bool isAutoHide = true;  // a Zone trigger deactivates itself once its zone is entered
  ColliderTriggerType ctType = ColliderTriggerType::Zone;
  int areaIdx = 0, zoneIdx = 0;
  bool allowSkillPenetration = false;  // unused

  // The first entry may swing the camera to a monster.
  bool TriggerCameraFocusOnFirstMob = false;
  float TriggerCameraFocusOnFirstMobDuration = 0;
  Model::MonsterInfo CameraFocusMonster;

  void Awake() override;
  void Start() override;
  void OnTriggerEnter(Ref<engine::Collider> other) override;
  void OnTriggerStay(Ref<engine::Collider> other) override;
  void OnDestroy() override { OnDestory(); }
  static void Describe(engine::TypeInfo<ColliderTrigger>& type);

 private:
  void FocusCamera();
  void OnPlayerEnterZone(const Event::PlayerEnterZoneEvent& e);

  bool isEntryDue_ = false;
};

// The portal of a map piece. It only notes when the hero is inside: changing maps is not supported.
class Protal : public engine::Component {
 public:
  static constexpr float kOutside = std::numeric_limits<float>::max();

  void DoWipeMessage(int i);

  Ref<MapData> nextMap;
  float EnterTime = kOutside;

  void OnTriggerEnter(Ref<engine::Collider> other) override;
  void OnTriggerStay(Ref<engine::Collider> other) override;
  void OnTriggerExit(Ref<engine::Collider> other) override;
  static void Describe(engine::TypeInfo<Protal>& type);
};

}  // namespace Tolvane::Mirel::Level::Trigger
