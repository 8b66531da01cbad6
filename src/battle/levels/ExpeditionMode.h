// A battle of the expedition.
// Incomplete: it has no node, requests, commit or saved state of its own.
#pragma once

#include "battle/levels/BasicPlayMode.h"

namespace cscmod {
class CscCombatInfo;
}

namespace Tolvane::Mirel::Playmode {

// It goes on from a battle that the player has lost and given up, when the server has kept one.
class ExpeditionMode : public BasicPlayMode {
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
  virtual void SetLevelState(const std::string& jsonText) {}

  virtual void ClearCache() {}  // forgets whom the player chose last

 protected:
  void Init() override { InitAs(ModeType::expediton); }
};

}  // namespace Tolvane::Mirel::Playmode
