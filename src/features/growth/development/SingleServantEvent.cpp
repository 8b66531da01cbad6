#include "features/growth/development/SingleServantEvent.h"

#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"
#include "features/growth/servant/SingleServantViewModel.h"

namespace Tolvane::Mirel::View::Panel {

void SingleServantEvent::Bind(SingleServantViewModel& servants, CurrentServantWeaponInfoViewModel& weapons) {
  servantViewModel = &servants;
  weaponViewModel = &weapons;
  servantInfo->Bind(servants, weapons);
  TryInvoke();
}

void SingleServantEvent::Rebind() {
  if (servantViewModel && weaponViewModel) Bind(*servantViewModel, *weaponViewModel);
}

void ServantPreviewEvent::Bind(int64_t svID) {
  servantInfo->Bind(svID);
  TryInvoke();
}

void ServantArchiveEvent::Bind(int64_t svID) {
  servantInfo->Bind(svID);
  TryInvoke();
}

}  // namespace Tolvane::Mirel::View::Panel
