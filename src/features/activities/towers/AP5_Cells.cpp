#include "features/activities/towers/AP5_Cells.h"

#include "features/activities/RuleScreens.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/items/LotteryLoot.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void AP5_LevelStateIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  levelStateIconData = DataAs<AP5_LevelStateIconData>();
  if (!levelStateIconData) return;
  const AP5_LevelStateIconData& floor = *levelStateIconData;
  Show(extraAwardIcon, floor.hasExtraAward);
  SetSpriteName(lastIcon, "Empty");
  FitSprite(icon, floor.isCurrentProgress ? CURRENT : floor.isClear ? CLEAR : GENERAL);
  Show(line, !floor.isLast);
  SetTint(line, floor.isClear ? Kit::kGold : Kit::kInk);
}

void AP5_LevelStateIcon::Describe(engine::TypeInfo<AP5_LevelStateIcon>& type) {
  FIELDS(icon, line, extraAwardIcon);
  OPTIONALS(lastIcon);
}

void AP5_Key::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AP5_KeyData>();
  if (!data) return;
  constexpr float kScale = 0.3f;
  SetText(numLabel, Grouped(data->num));
  SetTint(numLabel, data->num > 0 ? Kit::kCream : Kit::kRose);
  RuleScreens::ShowItem(lotteryLoot, icon, data->id, kScale);
}

void AP5_Key::Describe(engine::TypeInfo<AP5_Key>& type) { FIELDS(icon, numLabel); }

void AP5_ClearAward::OnPress(bool isPress) {
  const auto tips = isPress && id != 0 ? TipsPanel::GetInstance() : nullptr;
  if (tips) tips->OpenPanel(std::make_shared<GeneralTipsData>(RuleScreens::BuffText(id)), Owner());
}

// The choice

void AP5_SelectAwardBuff::Awake() {
  UIPanelSingle::Awake();
  buttonEx = Owner()->Get<ButtonEx>();
  OnClick(buttonEx, {this, [this] { OnClickEvent(this); }});
  SetText(Activity5Buff1, StaticText("Activity5Buff1"));
}

void AP5_SelectAwardBuff::SetSelectState(bool isSelect) {
  constexpr float kSmall = 0.7f;
  Show(select, isSelect);
  if (Owner()->ChildCount() > 0) Scale(Owner()->Child(0), isSelect ? 1 : kSmall);
}

void AP5_SelectAwardBuff::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  RuleScreens::ShowBuffIcon(icon, id);
}

void AP5_SelectAwardBuff::Describe(engine::TypeInfo<AP5_SelectAwardBuff>& type) {
  FIELDS(icon, select);
  OPTIONALS(Activity5Buff1);
}

}  // namespace Tolvane::Mirel::View::Panel
