#include "engine/audio/MixerFile.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/types/TypeRegistry.h"

namespace engine {

using Json = nlohmann::ordered_json;

int MixerLevels::Find(std::string_view group) const {
  auto found = std::ranges::find(list, group, &Level::group);
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

const MixerLevels* MixerFile::FindSnapshot(std::string_view name) const {
  auto found = std::ranges::find(snapshots.list, name, &Snapshots::Snapshot::name);
  return found == snapshots.list.end() ? nullptr : &found->levels;
}

bool MixerLevels::Read(const Json& json) {
  if (!json.is_object()) return fields::Misfit(json);
  bool fits = true;
  for (const auto& [group, value] : json.items()) {
    if (value.is_number()) list.push_back({group, value.get<float>()});
    else fits = fields::Misfit(value);
  }
  return fits;
}

bool MixerFile::Snapshots::Read(const Json& json) {
  if (!json.is_object()) return fields::Misfit(json);
  bool fits = true;
  for (const auto& [name, levels] : json.items()) fits &= list.emplace_back(Snapshot{name}).levels.Read(levels);
  return fits;
}

void MixerFile::Describe(TypeInfo<MixerFile>& type) {
  type.Field("groups", &MixerFile::groups).Field("snapshots", &MixerFile::snapshots);
}

}  // namespace engine
