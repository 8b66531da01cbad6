// A battle of the expedition.
// Incomplete: runs no battle.
#pragma once

#include "battle/levels/IPlayMode.h"

namespace cscmod {
class CscCombatInfo;
}

namespace Tolvane::Mirel::Playmode {

// It goes on from a battle that the player has lost and given up, when the server has kept one.
class ExpeditionMode : public IPlayMode {
 public:
  // What hero and servants have left of the levels before
  struct ExpeditionInfoStruct {
    int InBattleHP = 0;           // the hero's
    std::array<int, 4> Energy{};  // the servants', in their order and without gaps

    void UpdateForBattle(const cscmod::CscCombatInfo& reply, const Selection& servants);
  };
  ExpeditionInfoStruct ExpeditionInfo;

  bool UseLevelState = false;       // there is a battle to go on from
  bool isLevelStateLoaded = false;  // and it could be read
  virtual void SetLevelState(const std::string& jsonText) = 0;

  virtual void ClearCache() = 0;  // forgets whom the player chose last
};

}  // namespace Tolvane::Mirel::Playmode
