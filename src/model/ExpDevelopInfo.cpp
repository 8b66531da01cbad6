#include "model/ExpDevelopInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/ObservablePlayer.h"
#include "model/ObservableSingleServant.h"
#include "model/Package.h"
#include "model/ServantCore.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {

ExpDevelopInfo::ExpDevelopInfo(int64_t servantCardID) : servantCardID(servantCardID) {
  const UserInfo& info = UserInfo::GetInstance();
  const ObservableSingleServant* servant = info.GetServantInfo().GetObservableServantsByID(servantCardID);
  if (!servant) {
    UtilLog::LogError("there is no servant {}", servantCardID);
    return;
  }
  LevelFake = Level = servant->Level();
  ExpFake = Exp = servant->Exp();
  const TypeCsvServantLevelInfo* row = NeededRow(&ManagerCsv::GetServantLevelInfo, Level);
  ExpLimitFake = row ? row->levelup_exp : 0;
  LevelLimit = info.GetPlayer().Level();

  for (const Package::ItemPtr& item : info.GetPackage().ObservableItems()) {
    const TypeCsvItem* row = ManagerCsv::GetInstance().GetItem(item->ID());
    if (!row)
      UtilLog::LogError("ID数据为空:{}", item->ID());
    else if (row->servant_exp > 0)
      itemList.push_back({item->ID(), item->Num(), row->servant_exp});
  }
}

std::string ExpDevelopInfo::CanAddExp() const {
  const bool can = LevelFake < LevelLimit || (LevelFake == LevelLimit && ExpFake < ExpLimitFake);
  return can ? "0" : GlobalErrorCode::SERVAN_ADD_EXP_REACH_USER_LV;
}

}  // namespace Tolvane::Mirel::Data::Entity
