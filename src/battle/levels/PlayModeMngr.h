// Knows what kind of battle is being prepared or fought.
#pragma once

#include "battle/levels/IPlayMode.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Playmode {

class PlayModeMngr {
 public:
  static PlayModeMngr& GetInstance() { return engine::Services::Get<PlayModeMngr>(); }
  static PlayModeMngr& GetExistedInstance() { return GetInstance(); }

  IPlayMode* GetCurrPlayMode() const { return currPlayMode.get(); }  // null outside battles
  static bool IsPlayModeInCoreCombat() { return GetInstance().currPlayMode && GetInstance().isInCoreCombat; }

  std::shared_ptr<IPlayMode> currPlayMode;
  bool isInCoreCombat = false;
};

}  // namespace Tolvane::Mirel::Playmode
