#include "model/servants/ExpDevelopInfo.h"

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
  using Self = ExpDevelopInfo;
  type.Constructor<int64_t>().Method("CanAddExp", &Self::CanAddExp).Field("servantCardID", &Self::servantCardID);
  type.Field("Level", &Self::Level).Field("Exp", &Self::Exp).Field("LevelFake", &Self::LevelFake);
  type.Field("ExpFake", &Self::ExpFake).Field("ExpLimitFake", &Self::ExpLimitFake);
  type.Field("LevelLimit", &Self::LevelLimit).Field("itemList", &Self::itemList);
  type.Field("useItemArgus", &Self::useItemArgus);
}

void SvExpItemInfo::Describe(engine::TypeInfo<SvExpItemInfo>& type) {
  using Self = SvExpItemInfo;
  type.Constructor<int64_t, int, int>().Field("ID", &Self::ID).Field("Num", &Self::Num).Field("Exp", &Self::Exp);
}

}  // namespace Tolvane::Mirel::Data::Entity
