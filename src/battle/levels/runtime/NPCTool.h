// The level's NPCs: spawns each when its moment comes and tracks whether it is alive.
#pragma once

#include "battle/levels/model/InstanceSettingData.h"

namespace Tolvane::unit {
class MonsterEntity;
}

namespace Tolvane::Mirel::Level {

class ZoneState;

class NPCTool {
 public:
  static constexpr int NPC_STATUS_NOT_SPAWNED = 0;
  static constexpr int NPC_STATUS_INACTIVE = 1;  // spawned ahead; its zone has not been entered yet
  static constexpr int NPC_STATUS_INBATTLE = 2;
  static constexpr int NPC_STATUS_DEAD = 3;
  static constexpr int NPC_SPAWN_ONLOAD = 0, NPC_SPAWN_ONENTERZONE = 1, NPC_SPAWN_BEFORE_ENTERZONE = 2;

  struct NPCStatus {
    Ref<unit::MonsterEntity> Unit() const;  // null unless it is on the field

    int npc_spawn_mode = NPC_SPAWN_ONLOAD;
    int npc_status = NPC_STATUS_NOT_SPAWNED;
    int npc_zoneIdx = 0;  // in whichever area
    Model::MonsterInfo mInfo;
    Ref<SceneObject> npc_go;
  };

  static NPCTool& GetInstance();

  void InitNPCInfo(const std::vector<Model::NPCInfo>& info);
  void CheckAndLoadNPC(const ZoneState* zone);  // entered or cleared; null at the start of the battle
  bool isNPC(const unit::MonsterEntity& m) const;
  void OnMonsterPerished(const unit::MonsterEntity& mon);

  // The expedition's saved state: one {"status", "hp"} for each NPC.
  void SaveNPCInfo(nlohmann::ordered_json& array) const;
  static void WriteNPCItem(nlohmann::ordered_json& array, int status, float hp);
  void RestoreNPCInfo(const nlohmann::ordered_json& saved);

  std::vector<NPCStatus> npc_status;  // in the order of the level's NPC layer

 private:
  void Spawn(size_t index, int status);
};

}  // namespace Tolvane::Mirel::Level
