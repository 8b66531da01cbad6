#include "battle/results/SUT_Item.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

void SUT_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto mission = DataAs<SUT_ItemData>();
  if (!mission) return;
  const std::string mark = mission->isClear ? ScreenTools::StaticText("[完成]") : "      ";
  desc->SetText(ScreenTools::Tinted(mark, Kit::kGold) + mission->desc);
}

void SUT_Item::Describe(engine::TypeInfo<SUT_Item>& type) { FIELDS(desc); }

}  // namespace Tolvane::Mirel::View::Panel
