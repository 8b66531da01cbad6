#include "model/progress/CurrentBattle.h"

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Playmode {

std::shared_ptr<IPlayMode>& CurrentBattle::Mode() {
  struct Current {
    std::shared_ptr<IPlayMode> mode;
  };
  return engine::Services::Get<Current>().mode;
}

bool CurrentBattle::IsPlayModeInCoreCombat() {
  const IPlayMode* mode = CurrentMode();
  return mode && mode->GetState() >= PlayModeState::TryStart;
}

bool CurrentBattle::IsBattleDecided() {
  const IPlayMode* mode = CurrentMode();
  return mode && IsDecided(mode->GetState());
}

}  // namespace Tolvane::Mirel::Playmode
