#include "features/lobby/HaveNewView.h"

#include "features/lobby/MainScenePanel.h"

namespace Tolvane {

void HaveNewView::Bind(MailManagerViewModel& vm) { Watch(vm.HaveNew, {this, &HaveNewView::HaveNewChanged}); }

void HaveNewView::HaveNewChanged(bool value) {
  if (const auto& screen = Mirel::View::Panel::MainScenePanel::current) screen->SetMailBtn(value);
}

}  // namespace Tolvane
