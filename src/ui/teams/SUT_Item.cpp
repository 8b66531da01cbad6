#include "ui/teams/SUT_Item.h"

#include "config/ManagerCsv.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"

namespace Tolvane::Mirel::View::Panel {

void SUT_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto mission = DataAs<SUT_ItemData>();
  if (!mission) return;
  const std::string mark = mission->isClear ? GameTables().GetNameStatic("[完成]") : "      ";
  desc->SetText("[EBAB12]" + mark + "[-]" + mission->desc);
}

void SUT_Item::Describe(engine::TypeInfo<SUT_Item>& type) { FIELDS(desc); }

}  // namespace Tolvane::Mirel::View::Panel
