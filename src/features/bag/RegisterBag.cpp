#include "engine/types/TypeRegistry.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/PackageManagerView.h"
#include "features/bag/PackagePanelController.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterBag(engine::TypeRegistry& types) {
  MainSceneManager::Provide<PackageManagerController>();
  MainSceneManager::Provide<PackageItemController>();
  types.Add<PackageItemView>();
  types.Add<PackageManagerView>();
  types.Add<Mirel::View::Panel::ChangePanel>();
  types.Add<Mirel::View::Panel::PackagePanelController>();
}

}  // namespace Tolvane
