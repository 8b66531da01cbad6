#include "battle/fx/SkillAnimManager.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

struct CutIn {
  bool isPlayingAnim = false;
  std::string mob_serial;
  const TypeCsvServant* currentServant = nullptr;
};
CutIn& State() { return engine::Services::Get<CutIn>(); }

}  // namespace

bool SkillAnimManager::IsPlaying() { return State().isPlayingAnim; }
const std::string& SkillAnimManager::CurrentMobSerial() { return State().mob_serial; }

void SkillAnimManager::SwitchToCallSkillCamera(const std::string& servantPrefabName) {
  auto parts = engine::Text::Split(servantPrefabName, "_");
  State().isPlayingAnim = true;
  State().mob_serial = parts.size() > 1 ? parts[1] : "";
}

void SkillAnimManager::SwitchBackMainCamera(bool) { State().isPlayingAnim = false; }

const TypeCsvServant* SkillAnimManager::FindOutServantFromPrefabName(const std::string& servantPrefabName) {
  auto parts = engine::Text::Split(servantPrefabName, "_");
  std::optional<int> serial = parts.size() > 1 ? engine::Text::ToInt(parts[1]) : std::nullopt;
  if (!serial) {
    UtilLog::LogError("播放英灵播片声音错误：{}", servantPrefabName);
    return State().currentServant = nullptr;
  }
  for (const TypeCsvServant* servant : GameTables().GetServantDictionary()) {
    const TypeCsvServantClient* client = GameTables().GetServantClient(servant->client_id);
    if (client && client->serial == *serial) return State().currentServant = servant;
  }
  return State().currentServant;
}

}  // namespace Tolvane
