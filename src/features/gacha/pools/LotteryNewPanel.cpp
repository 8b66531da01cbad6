#include "features/gacha/pools/LotteryNewPanel.h"

#include "config/TypeCsvActivity.h"
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/GameState.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::View::Panel {

std::vector<DrawInfoPtr> LotteryNewPanel::GetDrawInfo() {
  std::vector<DrawInfoPtr> pools;
  const Data::Entity::Activity& activity = CurrentUser().getActivity();
  for (const Data::Entity::DrawActivityData& each : activity.DrawActivityDatas) {
    if (!each.isDrawActivityOpen()) continue;
    if (each.CsvActivityData)
      pools.push_back(std::make_shared<DrawInfo>(each, nullptr));
    else
      UtilLog::LogError("the draw activity {} has no row and is not shown", each.DrawBaseID);
  }
  const auto add = [&pools](LuckDrawTypes kind) { pools.push_back(std::make_shared<DrawInfo>(kind, 0, nullptr)); };
  if (activity.GetDrawActReplaceGoldDraw() <= 0) add(LuckDrawTypes::Gold);
  if (activity.GetDrawActReplaceDiamondDraw() <= 0) add(LuckDrawTypes::Diamond);
  std::ranges::stable_sort(pools, {}, &DrawInfo::sortIndex);

  const auto isForLater = [](const DrawInfoPtr& pool) {
    return pool->luckDrawType != LuckDrawTypes::Gold && pool->luckDrawType != LuckDrawTypes::Diamond;
  };
  if (Guide::GuideLessonExecutor::GetInstance().isRunning()) std::erase_if(pools, isForLater);
  return pools;
}

void LotteryNewPanelData::Describe(engine::TypeInfo<LotteryNewPanelData>& type) {
  type.Constructor<LuckDrawTypes, int>();
  FIELDS(luckDrawType, sortIndex);
}

}  // namespace Tolvane::Mirel::View::Panel
