#include "tools/debug/server/DeveloperMenu.h"

#include "engine/core/Services.h"
#include "ui/widgets/UIMenu.h"

namespace Tolvane {
namespace {

struct Tools {
  std::vector<std::pair<std::string, Function>> list;
};
Tools& AllTools() { return engine::Services::Get<Tools>(); }

}  // namespace

void DeveloperMenu::AddTool(std::string name, Function open) {
  AllTools().list.emplace_back(std::move(name), std::move(open));
}

void DeveloperMenu::Open() {
  GUtilUISuper::close<UIMenu>();
  const Ref<UIMenu> menu = GUtilUISuper::show<UIMenu>("UIMenu");
  if (!menu) return;
  for (const auto& [name, open] : AllTools().list)
    menu->AddButton(name, [open](const GUtilListenerEvent&) { open(); }, {});
  menu->Owner()->SetPosition(Owner()->Position());
}

void DeveloperMenu::Describe(engine::TypeInfo<DeveloperMenu>& type) { METHODS(Open); }

}  // namespace Tolvane
