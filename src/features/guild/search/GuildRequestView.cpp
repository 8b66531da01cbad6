#include "features/guild/search/GuildRequestView.h"

#include "features/guild/GuildMainPanelContro.h"
#include "features/guild/GuildWindow.h"
#include "features/guild/search/GuildRequestPanel.h"

namespace Tolvane {

using Mirel::View::Panel::GuildMainPanelContro;
using Mirel::View::Panel::GuildRequestPanel;

void GuildRequestView::Bind(GuildUserManagerViewModel& vm) {
  using Self = GuildRequestView;
  Executed(vm.FinishCreate, {this, &Self::FinishCreateExecuted});
  Executed(vm.FinishSearch, {this, &Self::FinishSearchExecuted});
  Executed(vm.FinishRequest, {this, &Self::FinishRequestExecuted});
  Executed(vm.FinishCancel, {this, &Self::FinishCancelExecuted});
}

void GuildRequestView::FinishCreateExecuted() {
  if (Model().GuildOpResult == 0) GuildMainPanelContro::Reopen();
}

void GuildRequestView::FinishSearchExecuted() {
  GuildRequestPanel& screen = *GuildRequestPanel::current;
  Model().GuildOpResult == 0 ? screen.ReFreshSeekList() : screen.KeepPage();
}

void GuildRequestView::FinishRequestExecuted() {
  if (Model().GuildOpResult != 0) return;
  GuildRequestPanel& screen = *GuildRequestPanel::current;
  screen.ReFreshSeekList();
  if (screen.requestView->IsOpen()) screen.ReFreshRequestList();
}

void GuildRequestView::FinishCancelExecuted() {
  if (Model().GuildOpResult == 0) GuildRequestPanel::current->ReFreshRequestList();
}

}  // namespace Tolvane
