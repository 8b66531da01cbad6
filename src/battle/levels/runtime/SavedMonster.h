// A monster of an interrupted battle, and how it names its placement in the level file.
#pragma once

#include "battle/levels/model/InstanceSettingData.h"

namespace Tolvane::unit {
class MonsterEntity;
}

namespace Tolvane::Mirel::Level {

// The indexes of a placement. As text they are "area_zone_wave_subWave_seq", with "M" for the wave's own list.
struct MonsterPlace {
  static constexpr int kMainList = -1;

  static std::optional<MonsterPlace> Parse(std::string_view text);
  std::string Text() const;

  // Both return null when the level has none.
  const Model::Wave* FindWave(const Model::InstanceSettingData& level) const;
  const Model::MonsterInfo* FindPlacement(const Model::InstanceSettingData& level) const;

  bool IsInWaveOf(const MonsterPlace& other) const {
    return AreaId == other.AreaId && ZoneId == other.ZoneId && WaveId == other.WaveId;
  }
  bool operator==(const MonsterPlace&) const = default;

  int AreaId = 0, ZoneId = 0, WaveId = 0, SubWaveId = kMainList, SeqId = 0;
};

struct SavedMonster {
  bool IsSummon() const { return !extData.empty(); }

  MonsterPlace place;       // of a summon: its master's
  Model::MonsterInfo info;  // what to spawn
  float hp = 0;
  std::string extData;  // the `summonData` of a summon's birth record
};

// The hit points with which a monster that fights on is saved: at least 1, since 0 means that it is dead.
float HpToSave(unit::MonsterEntity& monster);

}  // namespace Tolvane::Mirel::Level
