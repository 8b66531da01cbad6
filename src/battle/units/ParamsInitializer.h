// Sets a unit's mover up from the tuning values of GlobalVariable, when the unit starts.
#pragma once

namespace Tolvane {

class ActionMngr;
class HeroActionMngr;

struct ParamsInitializer {
  static void InitCommonUnitMoverParams(ActionMngr& mover);
  static void InitHeroMoverParmas(HeroActionMngr& mover);
  static void InitMonsterMoverParmas(ActionMngr& mover);
};

}  // namespace Tolvane
