#include "features/guild/GuildMainPanelContro.h"

#include "features/guild/GuildJoinedPanel.h"
#include "features/guild/GuildStateControl.h"
#include "features/guild/search/GuildUserView.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void GuildMainPanelContro::Awake() {
  UIAnimationPanelBase::Awake();
  current = this;
  OnClick(helpBtn, [] {
    if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("GuildHelp");
  });
}

void GuildMainPanelContro::OpenPanel(UIDataPtr mData) {
  UIAnimationPanelBase::OpenPanel(std::move(mData));
  Hide(requestPanel);
  Hide(joinedPanel);
  view->ExecuteSynchronize();  // ends in Init
}

void GuildMainPanelContro::Reopen() {
  if (current && current->IsOpen()) current->OpenPanel(nullptr);
}

void GuildMainPanelContro::Init() {
  const bool isInGuild = state() == GuildStateEnum::InGuild;
  (isInGuild ? joinedPanel : requestPanel)->OpenPanel(nullptr);
  (isInGuild ? requestPanel : joinedPanel)->ClosePanel({});
}

void GuildMainPanelContro::Return() {
  if (GuildStateControl::current) GuildStateControl::current->ClosePanel({});
  joinedPanel->ClosePanel({});
  requestPanel->ClosePanel({});
  UIFrame::UISceneManager::getInstance().BackPreScene();
}

GuildStateEnum GuildMainPanelContro::state() const { return view->Model().State; }

void GuildMainPanelContro::Update() {
  SetText(gold, Grouped(CurrentPlayer().Gold()));
  SetText(diamonds, Grouped(CurrentPlayer().TotalDiamond()));
}

void GuildMainPanelContro::Describe(engine::TypeInfo<GuildMainPanelContro>& type) {
  FIELDS(requestPanel, joinedPanel, view, helpBtn, gold, diamonds);
}

}  // namespace Tolvane::Mirel::View::Panel
