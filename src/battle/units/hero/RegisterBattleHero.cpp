#include "battle/fx/Builder.h"
#include "battle/fx/MngrSharder.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/HitBox.h"
#include "battle/units/input/InputReciver.h"
#include "battle/units/input/ManagerAutoCombat.h"
#include "battle/units/records/DesignerRecords.h"
#include "engine/types/TypeRegistry.h"
#include "ui/widgets/LabelTips.h"

namespace Tolvane {

void RegisterBattleHero(engine::TypeRegistry& types) {
  types.Add<HeroEntity>();
  types.Add<HeroActionMngr>();
  types.Add<HeroPathSeeker>();
  types.Add<Builder>();
  types.Add<MngrSharderLock>();
  types.Add<HitBox>();
  types.Add<InputReciver>();
  types.Add<InputReciverMkII>();
  types.Add<ManagerAutoCombat>();
  types.Add<Battle>();
  types.Add<MobSndRes>();
  types.Add<LabelTips>();
}

}  // namespace Tolvane
