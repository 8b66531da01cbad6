// The runtime form of a level's enemy layer: lays out areas and zones and knows which zone is fighting.
#pragma once

#include "battle/levels/runtime/ZoneState.h"

namespace Tolvane::Mirel::Level {

class ISavedLevel;
namespace Event {
struct PlayerEnterAreaEvent;
struct PlayerSwapAreaEvent;
}  // namespace Event
namespace Model {
struct InstanceSettingData;
struct InteractiveObjInfo;
struct ItemInfo;
}  // namespace Model

class BattleFieldManager : public engine::Object {
 public:
  using LevelPtr = std::shared_ptr<Model::InstanceSettingData>;
  using Zones = std::vector<std::unique_ptr<ZoneState>>;
  static constexpr const char* AreaNamePrefix = "Area_";
  static constexpr const char* ItemNodeName = "ItemLayer";

  static BattleFieldManager& GetInstance();
  BattleFieldManager();

  // Lays the level out under the parent. With `isUsingSavedData` it begins at the interrupted zone of the saved state.
  void OnLoadIn(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode, bool isUsingSavedData);
  void OnRestart(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode, bool isUsingSavedData);
  void OnRestart();  // resets the zones that are laid out
  void Clear();      // drops the zones; their scene objects go with the parent

  void LoadAreaAndZoneIntoField(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode);
  void LeveSL_LoadAreaAndZoneIntoField(const LevelPtr& LevelInfo, Ref<SceneObject> tf_parentNode);
  static void LoadInteractiveObjects(const std::vector<Model::InteractiveObjInfo>& interactiveObjInfo,
                                     Ref<SceneObject> parent);
  static void LoadItemIntoField(const std::vector<Model::ItemInfo>& items, Ref<SceneObject> transform);

  Ref<ZoneState> GetZoneInBattle() const { return currZoneStateInBattle_; }  // or the one that fought last; may be null
  void SetZoneInBattle(Ref<ZoneState> zs);
  const std::vector<Zones>& GetZonePool() const { return zsPool_; }  // by area; empty for one that is not laid out
  Ref<ZoneState> FindZone(int areaIdx, int zoneIdx) const;
  Ref<ZoneState> FindUnfinishedZone() const;  // whose fight has begun
  // Where the way leads from there: the first zone from that one on with a fight left, else one that was passed by.
  Ref<ZoneState> FindNextZone(int areaIdx, int zoneIdx) const;
  bool IsClear() const;  // no zone has a fight left
  static bool isInBattle() { return ZoneState::isAnyZoneInFight(); }

  void AddListener();
  void RmListener();
  void OnMonsterKill(const MonsterBornInfo& mbInfo);

  int currAreaIdx = 0;
  std::vector<bool> areaArrivedList;

 private:
  void LayOut(const LevelPtr& level, Ref<SceneObject> parent, const ISavedLevel* saved);
  void OnPlayerEnterArea(const Event::PlayerEnterAreaEvent& e);
  void OnPlayerSwapArea(const Event::PlayerSwapAreaEvent&) {}

  Ref<ZoneState> currZoneStateInBattle_;
  std::vector<Zones> zsPool_;
};

}  // namespace Tolvane::Mirel::Level
