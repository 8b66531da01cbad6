#include "ui/items/RewardRoom.h"

#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "rules/ItemContents.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

void TakeIfItFits(const std::vector<DrawResultData>& reward, Function take) {
  using namespace ScreenTools;
  std::vector<ItemContent> contents;
  for (const DrawResultData& each : reward)
    contents.push_back({each.LootType, each.LootID, GMath::Sum(0, each.Value), each.Num});
  if (TimesThatFit(contents) > 0) return take();
  Ask(StaticText(GlobalErrorCode::INFO_TITLE), StaticText("RewardTooMuch"), std::move(take));
}

}  // namespace Tolvane
