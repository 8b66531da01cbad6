#include "features/activities/towers/AP5_Dialogs.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "features/activities/towers/AP5_Cells.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

AGMF_ConfirmPanel::Terms AP5_ResetConfirmPanel::TermsOf(int levelProgress) const {
  const TypeCsvActivityGameData* row =
      levelProgress >= 1 ? NeededRow(&ManagerCsv::GetActivityGameData, levelProgress) : nullptr;
  return {"Activity5ResetBonusPrompt", "ACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA",
          row ? row->rule5_next_loot_modulus : 0};
}

void AP5_UnlockUpperTipsPanel::OpenPanel(const std::vector<std::shared_ptr<AP5_KeyData>>& keyDataList,
                                         Function yesEventCallBack, Function noEventCallBack) {
  keys->Create(keyDataList);
  SetText(confirmButtonLabel, StaticText("Activity5UpFloorOpen3"));
  SetText(cancelButtonLabel, StaticText("Activity5UpFloorOpen4"));
  ConfirmPanel::OpenPanel(StaticText("Activity5UpFloorOpen1"), StaticText("Activity5UpFloorOpen2"),
                          std::move(yesEventCallBack), std::move(noEventCallBack));
}

void AP5_UnlockUpperTipsPanel::Describe(engine::TypeInfo<AP5_UnlockUpperTipsPanel>& type) { FIELDS(keys); }

void AP5_CloseUpperTipsPanel::OpenPanel(Function yesEventCallBack, Function noEventCallBack) {
  SetText(desc2Label, StaticText("Activity5UpFloorGiveUp3"));
  SetText(cancelButtonLabel, StaticText("Activity5UpFloorGiveUp5"));
  SetText(confirmButtonLabel, StaticText("Activity5UpFloorGiveUp4"));
  ConfirmPanel::OpenPanel(StaticText("Activity5UpFloorGiveUp1"), StaticText("Activity5UpFloorGiveUp2"),
                          std::move(yesEventCallBack), std::move(noEventCallBack));
}

void AP5_CloseUpperTipsPanel::Describe(engine::TypeInfo<AP5_CloseUpperTipsPanel>& type) { FIELDS(desc2Label); }

}  // namespace Tolvane::Mirel::View::Panel
