// The events of a running level. They travel on the default bus, synchronously:
//
//   EventEngine::NewListener<PlayerEnterZoneEvent>({this, &AirWall::OnPlayerEnterZone});
//   EventEngine::FireEvent(PlayerEnterZoneEvent(areaIdx, zoneIdx));
//
// The bus is cleared before a level's scene is loaded, but not at a restart: a listener that a restart destroys must
// remove itself.
#pragma once

#include "core/EventEngine.h"

namespace Tolvane {
class CharacterBase;
}

namespace Tolvane::Mirel::Level::Event {

enum class LevelEventName {
  PlayerExitBattleFieldFromArea,
  PlayerEnterArea,
  PlayerSwapArea,
  PlayerEnterInitialArea,
  PlayerEnterZone,
  MonsterBorn,
  UnitPerished,
  HeroPerished,  // no event carries this or the next: both are UnitPerished
  MonsterPerished,
  MonsterInZoneClear,
  QuestAccomplished,
  QuestFailed
};

enum class LevelEventID { MapInit, AreaBegin, AreaEnd, WaveBegin, WaveEnd, UnitSpawn, UnitDie };

class LevelEventBase : public Framework::Event::EventBase {
 public:
  LevelEventName getEventName() const { return evtName; }
  LevelEventName evtName;

 protected:
  explicit LevelEventBase(LevelEventName tag) : evtName(tag) {}
};

class AreaBasedEvent : public LevelEventBase {
 public:
  int GetAreaIdx() const { return currAreaIdx; }
  int currAreaIdx;

 protected:
  AreaBasedEvent(LevelEventName tag, int area) : LevelEventBase(tag), currAreaIdx(area) {}
};

class ZoneBasedEvent : public LevelEventBase {
 public:
  int GetAreaIdx() const { return areaIdx; }
  int GetZoneIdx() const { return zoneIdx; }
  bool IsAbout(int area, int zone) const { return areaIdx == area && zoneIdx == zone; }
  int areaIdx, zoneIdx;

 protected:
  ZoneBasedEvent(LevelEventName tag, int area, int zone) : LevelEventBase(tag), areaIdx(area), zoneIdx(zone) {}
};

class UnitBasedEvent : public LevelEventBase {
 public:
  Ref<CharacterBase> GetUnit() const { return unitCB; }
  Ref<CharacterBase> unitCB;

 protected:
  UnitBasedEvent(LevelEventName tag, Ref<CharacterBase> unit) : LevelEventBase(tag), unitCB(unit) {}
};

class TriggerBasedEvent : public LevelEventBase {
 public:
  int GetSrcTriggerID() const { return srcTriggerID; }
  int srcTriggerID;

 protected:
  TriggerBasedEvent(LevelEventName tag, int triggerID) : LevelEventBase(tag), srcTriggerID(triggerID) {}
};

// The battle is being restarted or disposed.
struct PlayerExitBattleFieldFromAreaEvent : AreaBasedEvent {
  explicit PlayerExitBattleFieldFromAreaEvent(int area)
      : AreaBasedEvent(LevelEventName::PlayerExitBattleFieldFromArea, area) {}
};

struct PlayerEnterAreaEvent : AreaBasedEvent {
  explicit PlayerEnterAreaEvent(int area) : AreaBasedEvent(LevelEventName::PlayerEnterArea, area) {}
};

struct PlayerSwapAreaEvent : LevelEventBase {
  PlayerSwapAreaEvent(int from, int to)
      : LevelEventBase(LevelEventName::PlayerSwapArea), areaFromIdx(from), areaToIdx(to) {}
  int areaFromIdx, areaToIdx;
};

// Area 0 is reached for the first time in this run.
struct PlayerEnterInitialAreaEvent : LevelEventBase {
  PlayerEnterInitialAreaEvent() : LevelEventBase(LevelEventName::PlayerEnterInitialArea) {}
};

struct PlayerEnterZoneEvent : ZoneBasedEvent {
  PlayerEnterZoneEvent(int area, int zone) : ZoneBasedEvent(LevelEventName::PlayerEnterZone, area, zone) {}
};

struct MonsterBornEvent : UnitBasedEvent {
  explicit MonsterBornEvent(Ref<CharacterBase> monster) : UnitBasedEvent(LevelEventName::MonsterBorn, monster) {}
};

struct UnitPerishedEvent : UnitBasedEvent {
  explicit UnitPerishedEvent(Ref<CharacterBase> unit) : UnitBasedEvent(LevelEventName::UnitPerished, unit) {}
};

struct MonsterInZoneClearEvent : ZoneBasedEvent {
  MonsterInZoneClearEvent(int area, int zone, bool combatOver)
      : ZoneBasedEvent(LevelEventName::MonsterInZoneClear, area, zone), isCombatOver(combatOver) {}
  bool isCombatOver;  // clearing this zone has ended the battle
};

struct QuestAccomplishedEvent : LevelEventBase {
  QuestAccomplishedEvent() : LevelEventBase(LevelEventName::QuestAccomplished) {}
};

struct QuestFailedEvent : LevelEventBase {
  explicit QuestFailedEvent(int row) : LevelEventBase(LevelEventName::QuestFailed), reason(row) {}
  int GetReason() const { return reason; }
  int reason;  // the row of the lose table that held
};

}  // namespace Tolvane::Mirel::Level::Event
