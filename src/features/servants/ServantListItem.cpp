#include "features/servants/ServantListItem.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "features/servants/ServantListManager.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

ServantListItemInfo::ServantListItemInfo(int64_t servantID) {
  const TypeCsvServantClient* row = ScreenTools::ServantClientOf(servantID);
  if (!row) return;
  Name_ = GameTables().GetName(row->nickname);
  Icon_ = row->wide_icon;
  Head_ = row->head;
}

ServantListManagerViewModel* ServantListItemViewModel::ParentServantListManager() const {
  return Parent<ServantListManagerViewModel>();
}

std::array<ServantListItemViewModel::Weapon, 4> ServantListItemViewModel::Weapons() {
  return {{{Weapon1ID, Weapon1Unlock, Wp1CanCompose, CanPromoteWp1, Wp1PromoteLv},
           {Weapon2ID, Weapon2Unlock, Wp2CanCompose, CanPromoteWp2, Wp2PromoteLv},
           {Weapon3ID, Weapon3Unlock, Wp3CanCompose, CanPromoteWp3, Wp3PromoteLv},
           {Weapon4ID, Weapon4Unlock, Wp4CanCompose, CanPromoteWp4, Wp4PromoteLv}}};
}

}  // namespace Tolvane
