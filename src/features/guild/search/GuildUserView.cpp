#include "features/guild/search/GuildUserView.h"

#include "features/guild/GuildMainPanelContro.h"

namespace Tolvane {

using Mirel::View::Panel::GuildMainPanelContro;

void GuildUserView::Bind(GuildUserManagerViewModel& vm) {
  Executed(vm.FinishSynchronize, {this, &GuildUserView::ShowState});
  AddBinding(vm.State.OnPublish({this, &GuildUserView::ShowState}));  // not for its value at the beginning
}

void GuildUserView::ShowState() {
  if (GuildMainPanelContro::current && GuildMainPanelContro::current->IsOpen()) GuildMainPanelContro::current->Init();
}

}  // namespace Tolvane
