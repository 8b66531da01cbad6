// Level files for tests, put together from pieces of JSON. They play in the sample garden, with the sample slime.
#pragma once

#include <fmt/format.h>

#include "engine/base/Text.h"

namespace Tolvane::TestLevel {

inline std::string Monster(const std::string& name, const std::string& more = "") {
  return fmt::format(R"({{"name": "{}", "opName": "mob_slime", "statID": "5001-1-1", "groupID": 110,
                          "PRS": [-10, 2, 90, 1]{}}})",
                     name, more.empty() ? "" : ", " + more);
}

// The "monsters" key of a wave or sub-wave, from names separated by blanks.
inline std::string Monsters(std::string_view names) {
  std::vector<std::string> placements;
  for (const std::string& name : engine::Text::Split(names, " ")) placements.push_back(Monster(name));
  return fmt::format(R"("monsters": [{}])", engine::Text::Join(placements, ","));
}

inline std::string Wave(std::string_view names, const std::string& more = "") {
  return fmt::format("{{{}{}}}", Monsters(names), more.empty() ? "" : ", " + more);
}

inline std::string When(const char* key, const char* type, const char* param = "") {
  return fmt::format(R"("{}": [{{"type": "{}", "param": "{}"}}])", key, type, param);
}
inline std::string Next(const char* type, const char* param = "") { return When("NextWaveTriggers", type, param); }
inline std::string Entry(const char* type, const char* param = "") { return When("EntryTriggers", type, param); }
inline std::string SubWaves(const std::string& subWaves) { return R"("SubWaves": [)" + subWaves + "]"; }

inline constexpr const char* kClearAllZones = R"(
  "Triggers": [{"type": "AllZoneClear"}, {"type": "HeroPerish"}],
  "WinJudgement": [0, -1, -1, -1, -1, -1, -1, -1, -1], "LoseJudgement": [1, -1, -1, -1, -1, -1, -1, -1, -1])";

// Zone 0 has these waves. Zone 1 has one monster, "Last".
inline std::string Of(const std::string& waves, const std::string& more = "",
                      const std::string& quest = kClearAllZones) {
  return fmt::format(R"({{
    "QuestInfo": {{{}}}, "MapInfo": {{"sceneName": "level_garden"}},
    "EnemyLayer": {{"areas": [{{"zones": [
      {{"entryPR": [-18.5, 0, 0, 90], "triggers": [{{"opName": "ColliderTrigger", "PRS": [-15, 0, 90, 1]}}],
        "waves": [{}]}},
      {{"entryPR": [8.5, 0, 0, 90], "triggers": [{{"opName": "ColliderTrigger", "PRS": [11, 0, 90, 1]}}],
        "waves": [{}]}}]}}]}}{}}})",
                     quest, waves, Wave("Last"), more.empty() ? "" : ", " + more);
}

}  // namespace Tolvane::TestLevel
