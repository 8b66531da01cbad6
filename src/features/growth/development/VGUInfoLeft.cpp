#include "features/growth/development/VGUInfoLeft.h"

#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/equipment/RankTips.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// The rank

void VGUInfoLeft::OnEnable() {
  HubPanel::OnEnable();
  UpdatePanelDelay();
}

void VGUInfoLeft::UpdatePanel() {
  HubPanel::UpdatePanel();
  if (!VGUMain::current) return;
  const SingleServantViewModel& servant = VGUMain::current->servantDevelopMainInfoView->Model();
  servantId = servant.ServantCardID;
  star = servant.Star;
  rank = servant.Rank;
  const auto& property = servant.ServantPropertyComputedProperty.Get();
  svcs = property ? property->SVCS : 0;
  SetText(fightingValue, Grouped(svcs));
  SetSpriteName(rankIcon, UITool::GetRankIcon(rank));
  FitSprite(rankNameIcon, UITool::GetRankNameIcon(rank));
  SetText(rankLevelLabel, "(" + UITool::GetNumText(rank) + StaticText("阶)"));
  SetTint(rankLevelLabel, UITool::GetRankLevelTextColor(rank));
  for (int i = 0; i < std::ssize(starImageList); ++i) starImageList[i]->SetImage(i < star ? 0 : 1);
}

void VGUInfoLeft::OnPress(bool isPress) {
  if (!isPress) return;
  if (const auto tips = TipsPanel::GetInstance()) tips->OpenPanel(std::make_shared<RankTipsData>(rank), Owner());
}

void VGUInfoLeft::Describe(engine::TypeInfo<VGUInfoLeft>& type) {
  OPTIONALS(rankIcon, rankNameIcon, fightingValue, rankLevelLabel);
  FIELDS(starImageList);
}

// The level

void VGUInfoLeftCommon::OnEnable() {
  HubPanel::OnEnable();
  UpdatePanelDelay();
}

void VGUInfoLeftCommon::UpdatePanel() {
  HubPanel::UpdatePanel();
  if (!VGUMain::current) return;
  const SingleServantViewModel& servant = VGUMain::current->servantDevelopMainInfoView->Model();
  exp = servant.Exp;
  expLimit = servant.ExpLimit;
  level = servant.Lv;
  SetText(expLabel, Grouped(exp));
  SetText(expLimitLabel, Grouped(expLimit));
  SetText(levelLabel, std::to_string(level));
  SetFill(expBar, expLimit > 0 ? static_cast<float>(exp) / static_cast<float>(expLimit) : 1);
}

void VGUInfoLeftCommon::Describe(engine::TypeInfo<VGUInfoLeftCommon>& type) {
  OPTIONALS(expLabel, expLimitLabel, levelLabel, expBar);
}

}  // namespace Tolvane::Mirel::View::Panel
