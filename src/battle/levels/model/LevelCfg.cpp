#include "battle/levels/model/LevelCfg.h"

namespace Tolvane::Mirel {
namespace Level::Config {

std::optional<std::string> LevelCfg::generateLevelID(int mainLevelIdx, int subLevelIdx) {
  if (mainLevelIdx < 0 || subLevelIdx < 0) return std::nullopt;
  return fmt::format("{:02}{:02}", mainLevelIdx, subLevelIdx);
}

std::string LevelCfg::getLevelJsonFileName(int mainLevelIdx, int subLevelIdx) {
  return LevelJsonPrefix + generateLevelID(mainLevelIdx, subLevelIdx).value_or("") + ".json";
}

std::string LevelCfg::getLevelU3DScene(int mainLevelIdx, int subLevelIdx) {
  return LevelU3DScenePrefix + generateLevelID(mainLevelIdx, subLevelIdx).value_or("");
}

}  // namespace Level::Config

std::string NameUtil::CombineDefaultWallName(int areaIdx, int zoneIdx) {
  return fmt::format("Wall_{}_{}", areaIdx, zoneIdx);
}

std::string NameUtil::CombineDefaultTriggerName(int areaIdx, int zoneIdx) {
  return fmt::format("Trigger_{}_{}", areaIdx, zoneIdx);
}

int NameUtil::CombineDefaultGroupID(int areaIdx, int zoneIdx, int) {
  constexpr int kFirstGroup = 110;
  return kFirstGroup + areaIdx * 100 + zoneIdx * 10;
}

std::string NameUtil::GetOPName(const SceneObject& origGO) {
  std::string name = origGO.Name().substr(0, origGO.Name().find('('));
  name.erase(name.find_last_not_of(" \t\r\n") + 1);
  return name;
}

}  // namespace Tolvane::Mirel
