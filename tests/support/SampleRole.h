// The servants of the sample content by name, and what the player has.
#pragma once

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane {

// The player owns Ember and Lumi, and can call Fern.
constexpr int64_t kEmber = 1001, kLumi = 1002, kToven = 1003, kFern = 1004;
constexpr int64_t kEmbersShard = 3001, kLumisShard = 3011, kFernsShard = 3013;
constexpr int64_t kFavQuest = 8031;  // asks for Ember's favour

inline Mirel::Data::Entity::Package& Bag() { return CurrentUser().GetPackage(); }
inline Mirel::Data::Entity::ObservableSingleServant& Servant(int64_t id) {
  return *CurrentUser().GetServantInfo().GetObservableServantsByID(id);
}

}  // namespace Tolvane
