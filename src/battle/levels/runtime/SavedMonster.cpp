#include "battle/levels/runtime/SavedMonster.h"

#include "battle/skills/PropertiesVO.h"
#include "battle/units/MonsterEntity.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Level {
namespace {

template <class T>
const T* ElementAt(const std::vector<T>& list, int index) {
  return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

}  // namespace

std::optional<MonsterPlace> MonsterPlace::Parse(std::string_view text) {
  std::vector<int> indexes;
  for (const std::string& part : engine::Text::Split(text, "_")) {
    const std::optional<int> index = part == "M" ? kMainList : engine::Text::ToInt(part);
    if (!index) return std::nullopt;
    indexes.push_back(*index);
  }
  if (indexes.size() != 5) return std::nullopt;
  return MonsterPlace{indexes[0], indexes[1], indexes[2], indexes[3], indexes[4]};
}

std::string MonsterPlace::Text() const {
  const std::string list = SubWaveId == kMainList ? "M" : std::to_string(SubWaveId);
  return fmt::format("{}_{}_{}_{}_{}", AreaId, ZoneId, WaveId, list, SeqId);
}

const Model::Wave* MonsterPlace::FindWave(const Model::InstanceSettingData& level) const {
  const Model::Zone* zone = level.FindZone(AreaId, ZoneId);
  return zone ? ElementAt(zone->waves, WaveId) : nullptr;
}

const Model::MonsterInfo* MonsterPlace::FindPlacement(const Model::InstanceSettingData& level) const {
  const Model::Wave* wave = FindWave(level);
  if (!wave) return nullptr;
  if (SubWaveId == kMainList) return ElementAt(wave->monsters, SeqId);
  const Model::SubWave* subWave = ElementAt(wave->SubWaves, SubWaveId);
  return subWave ? ElementAt(subWave->monsters, SeqId) : nullptr;
}

float HpToSave(unit::MonsterEntity& monster) {
  const auto afterRevival = static_cast<float>(monster.factorArr[Entity::FACTOR_DEATH_IMMUE]);
  return std::max(monster.isDead() ? afterRevival : monster.GetProperty()->HP, 1.0f);
}

}  // namespace Tolvane::Mirel::Level
