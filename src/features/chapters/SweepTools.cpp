#include "features/chapters/SweepTools.h"

#include "model/progress/ActionResult.h"
#include "net/NetworkAlertUI.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::SweepTools {

using Mirel::Data::Entity::ProgressInfoHelper;
using Mirel::Playmode::ActionResult;
using ScreenTools::StaticText;

int MostSweeps(int64_t level) { return ProgressInfoHelper::SetSweepState(level, kAsManyAsPossible, false).count; }
std::string SweepCaption(int count) { return StaticText("Mop") + std::to_string(count) + StaticText("MopCount"); }

// The levels of a trial share their entries. Once they are used up on another level, the rules' own text is empty.
void TellWhyNot(ActionResult result) {
  const bool isUsedUp = result == ActionResult::enterLimitEqualZero || result == ActionResult::enterLimitCountNotEnough;
  NetworkAlertUI::TryShowWarningTipBox(
      ProgressInfoHelper::GetTipsText(isUsedUp ? ActionResult::battleCountFail : result));
}

}  // namespace Tolvane::SweepTools
