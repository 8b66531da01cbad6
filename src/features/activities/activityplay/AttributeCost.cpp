#include "features/activities/activityplay/AttributeCost.h"

#include "config/Constants.h"
#include "model/GameDataHelper.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using Mirel::View::Panel::UITool;

int64_t AttributeCost::PointPrice() { return std::max(Constants::Number("ACTIVITY_GAMES_ATTR_POINT_PRICE"), 1); }

AttributeCost AttributeCost::Of(int64_t total, int64_t ownedPoints) {
  const int64_t price = PointPrice();
  const int64_t points = std::clamp<int64_t>(total / price, 0, std::max<int64_t>(ownedPoints, 0));
  return {total, points, total - points * price};
}

int64_t AttributeCost::PriceOfLevels(int attribute, int64_t from, int64_t to) {
  const int64_t last =
      std::min<int64_t>(to, Mirel::Data::Entity::GameDataHelper::GetInstance().GetActivityAttrLevelMax());
  int64_t price = 0;
  for (int64_t level = from + 1; level <= last; ++level)
    price += UITool::GetActivityGameDataInfo(level, attribute).price;
  return price;
}

}  // namespace Tolvane
