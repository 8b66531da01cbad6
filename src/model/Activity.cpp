#include "model/Activity.h"

namespace Tolvane::Mirel::Data::Entity {

void Activity::setContent(const Activity& act) {
  DrawActivityDatas = act.DrawActivityDatas;
  SpFree10GoldDrawActivityDatas = act.SpFree10GoldDrawActivityDatas;
  ActIds = act.ActIds;
}

}  // namespace Tolvane::Mirel::Data::Entity
