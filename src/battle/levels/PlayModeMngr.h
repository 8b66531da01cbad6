// Knows what kind of battle is being prepared or fought. What goes on over many frames of a battle runs on it.
#pragma once

#include "battle/levels/IPlayMode.h"

namespace Tolvane::Mirel::Playmode {

class PlayModeMngr : public engine::Component {
 public:
  static PlayModeMngr& GetInstance();             // made on first use, and kept across scenes
  static Ref<PlayModeMngr> GetExistedInstance();  // none is a fault of the caller, and logged
  static Ref<PlayModeMngr> TryGetExistedInstance();
  static IPlayMode* CurrentMode() { return _instance ? _instance->currPlayMode.get() : nullptr; }
  static bool IsPlayModeInCoreCombat();  // from the start of a battle to its result

  IPlayMode* GetCurrPlayMode() const;  // null is a fault of the caller, and logged
  IPlayMode* TryGetCurrPlayMode() const { return currPlayMode.get(); }

  std::shared_ptr<IPlayMode> currPlayMode;

  void Awake() override;

 private:
  static Ref<PlayModeMngr> _instance;
};

}  // namespace Tolvane::Mirel::Playmode
