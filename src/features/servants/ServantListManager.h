// The player's servants, as the servant screens list them.
// Incomplete: only the red star that the phone's reminder watches, and nothing computes it.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

class ServantListManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ServantCore";
  engine::Property<bool> NeedShowRedStar{this, "NeedShowRedStar", false};
};

class ServantListManagerController : public LobbyController<ServantListManagerViewModel> {};

class ServantListManagerViewBase : public engine::View<ServantListManagerViewModel> {};

}  // namespace Tolvane
