#include "battle/levels/PlayModeMngr.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace Mirel::Playmode {

Ref<PlayModeMngr> PlayModeMngr::_instance;

PlayModeMngr& PlayModeMngr::GetInstance() {
  if (!_instance) SceneObject::Create("LevelManager")->Add<PlayModeMngr>();
  return *_instance;
}

Ref<PlayModeMngr> PlayModeMngr::GetExistedInstance() {
  if (!_instance) UtilLog::LogError("不该出现的错误的调用顺序");
  return _instance;
}

Ref<PlayModeMngr> PlayModeMngr::TryGetExistedInstance() { return _instance; }

bool PlayModeMngr::IsPlayModeInCoreCombat() {
  return _instance && _instance->currPlayMode && _instance->currPlayMode->GetState() >= PlayModeState::TryStart;
}

IPlayMode* PlayModeMngr::GetCurrPlayMode() const {
  if (!currPlayMode) UtilLog::LogError("playmode 的调用可能 发生在错误的时机");
  return currPlayMode.get();
}

std::string IPlayMode::GetSelectedSvCardIDArrCompactStr() const {
  std::vector<std::string> ids;
  for (int64_t id : GetSelectedSvCardIDArr()) {
    if (id != 0) ids.push_back(std::to_string(id));
  }
  return engine::Text::Join(ids, "|");
}

void PlayModeMngr::Awake() {
  _instance = this;
  Owner()->KeepAcrossScenes();
}

}  // namespace Mirel::Playmode

void RegisterBattleLevels(engine::TypeRegistry& types) { types.Add<Mirel::Playmode::PlayModeMngr>(); }

}  // namespace Tolvane
