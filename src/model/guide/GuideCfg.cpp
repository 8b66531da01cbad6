#include "model/guide/GuideCfg.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Guide::Config {
namespace {

std::string OfBattle(const char* file, int battleNO) {
  return engine::Text::Replace(file, "0", std::to_string(battleNO));
}

}  // namespace

std::vector<std::string> GuideCfg::GetBattleInfoFileArr(int battleNO) {
  std::vector<std::string> files;
  for (const char* file : BattleInfoFileArr) files.push_back(OfBattle(file, battleNO));
  return files;
}

std::string GuideCfg::GetBattleLootFile(int battleNO) {
  UtilLog::Log("GetBattleLootFile NO: {} str:{}", battleNO, battleNO);
  return OfBattle(BattleLootFile, battleNO);
}

}  // namespace Tolvane::Mirel::Guide::Config
