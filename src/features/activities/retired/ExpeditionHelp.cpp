#include "features/activities/retired/ExpeditionHelp.h"

#include "assets/BytesAsset.h"
#include "engine/ui/ScrollView.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

void ExpHelpPanel::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  ScreenTools::SetText(descLabel, descText ? descText->streamReader() : "");
  if (const auto scroll = descLabel->Owner()->GetInParents<engine::ScrollView>()) scroll->ResetPosition();
}

void ExpHelpPanel::Describe(engine::TypeInfo<ExpHelpPanel>& type) { FIELDS(descLabel, descText); }

void ExpeditionController::Describe(engine::TypeInfo<ExpeditionController>& type) { STATICS(CanOpenLevel); }

}  // namespace Tolvane::Mirel::View::Panel
