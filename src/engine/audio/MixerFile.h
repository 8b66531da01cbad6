// What a mixer asset says: the loudness of its groups, and the snapshots that change some of them.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

template <class T>
class TypeInfo;

struct MixerLevels {
  struct Level {
    std::string group;
    float value = 1;
  };
  std::vector<Level> list;
  int Find(std::string_view group) const;  // -1 when unknown
  bool Read(const nlohmann::ordered_json& json);
};

struct MixerFile {
  struct Snapshots {
    struct Snapshot {
      std::string name;
      MixerLevels levels;  // only what differs
    };
    std::vector<Snapshot> list;
    bool Read(const nlohmann::ordered_json& json);
  };

  MixerLevels groups;
  Snapshots snapshots;
  const MixerLevels* FindSnapshot(std::string_view name) const;
  static void Describe(TypeInfo<MixerFile>& type);
};

}  // namespace engine
