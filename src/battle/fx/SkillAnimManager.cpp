#include "battle/fx/SkillAnimManager.h"

#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct CutIn {
  bool isPlayingAnim = false;
  std::string mob_serial;
};
CutIn& State() { return engine::Services::Get<CutIn>(); }

}  // namespace

bool SkillAnimManager::IsPlaying() { return State().isPlayingAnim; }
const std::string& SkillAnimManager::CurrentMobSerial() { return State().mob_serial; }

void SkillAnimManager::SwitchToCallSkillCamera(const std::string& servantPrefabName) {
  auto parts = engine::Text::Split(servantPrefabName, "_");
  State() = {true, parts.size() > 1 ? parts[1] : ""};
}

void SkillAnimManager::SwitchBackMainCamera(bool) { State().isPlayingAnim = false; }

}  // namespace Tolvane
