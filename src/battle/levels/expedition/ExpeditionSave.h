// The document in which the server keeps an expedition battle that was lost and given up.
#pragma once

#include "battle/levels/runtime/ISavedLevel.h"

namespace Tolvane::Mirel::Playmode {

struct MngrCollection;

//   {"hero": {"hp": 0, "currentArea": 0, "currentZone": 1, "currentWave": 0},
//    "questInfo": {the triggers of the judge and of the wave},
//    "monsters_current_wave": [{"AZWS": "0_1_0_M_2", "hp": 120, "exId": ""}], and three more such lists,
//    "npc_current": [{"status": 2, "hp": 320}],
//    "GroupState": {"110": "killed_inBattle_total"},
//    "zoneDefeatedNumInArea": [1]}
//
// A monster is saved as its placement in the level file, so it comes back there and not where it stood.
class ExpeditionSave final : public Level::ISavedLevel {
 public:
  using Json = nlohmann::ordered_json;
  using LevelData = Level::Model::InstanceSettingData;

  static constexpr const char* JSONKEY_MONSTERS_CURRWAVE = "monsters_current_wave";
  static constexpr const char* JSONKEY_MONSTERS_OLDWAVE = "monsters_old_wave";
  static constexpr const char* JSONKEY_MONSTERS_DIED = "monsters_current_wave_died";  // written, but never read
  static constexpr const char* JSONKEY_MONSTERS_NOTSPAWNED = "monsters_current_wave_notspawned";
  static constexpr const char* JSONKEY_NPC_CURRENT = "npc_current";

  // Returns the document of the running battle, or an empty text when no zone has fought yet.
  static std::string Write(const MngrCollection& battle, float heroHp);

  // Reading takes two steps. Parse throws when the text is no such document. Fit returns null when the level lacks the
  // interrupted wave, and leaves out single entries that do not fit; it logs both.
  static Json Parse(std::string_view text);
  static std::shared_ptr<const ExpeditionSave> Fit(std::shared_ptr<const Json> document, const LevelData& level);

  int InterruptedAreaId() const override { return interrupted_.AreaId; }
  int InterruptedZoneId() const override { return interrupted_.ZoneId; }
  int InterruptedWaveId() const override { return interrupted_.WaveId; }
  const Monsters& MonsterInCurrentWave() const override { return inCurrentWave_; }
  const Monsters& MonsterInOldWave() const override { return inOldWave_; }
  const Monsters& MonsterNotSpawned() const override { return notSpawned_; }
  const Json& SavedQuestInfo() const override;
  const Json& SavedNPCs() const override;
  void PatchMonsterGroupState(OrderedMap<int, Level::GroupState>& groups) const override;
  void PatchQuestManagerZoneDefeatedNumInArea(std::vector<int>& counts) const override;

 private:
  std::shared_ptr<const Json> document_;
  Level::MonsterPlace interrupted_;  // down to the wave
  Monsters inCurrentWave_, inOldWave_, notSpawned_;
};

}  // namespace Tolvane::Mirel::Playmode
