#include "engine/audio/MixerFile.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/types/ReadScope.h"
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
  if (!json.is_object()) return false;
  for (const auto& [group, value] : json.items()) {
    ReadScope::Step step(group);
    if (value.is_number())
      list.push_back({group, value.get<float>()});
    else
      fields::Misfit(value);
  }
  return true;  // faults inside are told already
}

bool MixerFile::Snapshots::Read(const Json& json) {
  if (!json.is_object()) return false;
  for (const auto& [name, levels] : json.items()) {
    ReadScope::Step step(name);
    if (!list.emplace_back(Snapshot{name}).levels.Read(levels)) fields::Misfit(levels);
  }
  return true;
}

void MixerFile::Describe(TypeInfo<MixerFile>& type) { FIELDS(groups, snapshots); }

}  // namespace engine
