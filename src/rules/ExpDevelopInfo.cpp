#include "rules/ExpDevelopInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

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
      itemList.push_back(std::make_shared<SvExpItemInfo>(item->ID(), item->Num(), row->servant_exp));
  }
}

ExpDevelopInfo ExpDevelopInfo::Clone() const {
  ExpDevelopInfo clone = *this;
  for (auto& item : clone.itemList) {
    if (item) item = std::make_shared<SvExpItemInfo>(*item);
  }
  return clone;
}

std::string ExpDevelopInfo::CanAddExp() const {
  const bool can = LevelFake < LevelLimit || (LevelFake == LevelLimit && ExpFake < ExpLimitFake);
  return can ? GlobalErrorCode::kAllowed : GlobalErrorCode::SERVAN_ADD_EXP_REACH_USER_LV;
}

void ExpDevelopInfo::Describe(engine::TypeInfo<ExpDevelopInfo>& type) {
  type.Constructor<int64_t>();
  METHODS(CanAddExp);
  FIELDS(servantCardID, Level, Exp, LevelFake, ExpFake, ExpLimitFake, LevelLimit, itemList, useItemArgus);
}

void SvExpItemInfo::Describe(engine::TypeInfo<SvExpItemInfo>& type) {
  type.Constructor<int64_t, int, int>();
  FIELDS(ID, Num, Exp);
}

}  // namespace Tolvane::Mirel::Data::Entity
