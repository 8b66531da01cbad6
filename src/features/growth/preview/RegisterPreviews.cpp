#include "engine/types/TypeRegistry.h"
#include "features/growth/preview/ServantArchivePanel.h"
#include "features/growth/preview/ServantPreviewMain.h"
#include "features/growth/preview/SvPreWeaponPanel.h"

namespace Tolvane {

void RegisterPreviews(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<SAP_WeaponSpell>();
  types.Add<ServantArchivePanel>();
  types.Add<ServantPreviewMain>();
  types.Add<ServantShowPanel>();
  types.Add<SvPreWeaponPanel>();
  types.Add<WPP_Compound>();
  types.Add<WPP_Skill>();
}

}  // namespace Tolvane
