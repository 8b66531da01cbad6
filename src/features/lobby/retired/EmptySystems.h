// Classes without behaviour, which older templates and scripts may still name.
#pragma once

#include <string>

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

// The smallest view-model family. The lobby does not register it.
class NewExternalElementGraphViewModelBase : public engine::ViewModel {};
class NewExternalElementGraphViewModel : public NewExternalElementGraphViewModelBase {};
using NewExternalElementGraphControllerBase = LobbyController<NewExternalElementGraphViewModel>;
class NewExternalElementGraphController : public NewExternalElementGraphControllerBase {};
using NewExternalElementGraphViewBase = engine::View<NewExternalElementGraphViewModel>;

class UserPackageManagerViewModel : public engine::ViewModel {};

class PresentMail : public engine::Component {};

class DevelopMainController : public Mirel::View::Panel::UIPanelSingle {};

namespace Mirel::Data::Entity::SubClass {

struct GuildSimpleInfo {
  std::string name;
  int count = 0;
  std::string slogan;
};

}  // namespace Mirel::Data::Entity::SubClass
}  // namespace Tolvane
