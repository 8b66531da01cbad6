#include "battle/levels/SingleServantSimple.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantStarInfo.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {

SingleServantSimple::SingleServantSimple() { UtilLog::Log("非正常初始化"); }

SingleServantSimple::SingleServantSimple(int64_t uniqueID) {
  const ObservableSingleServant* sv = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(uniqueID);
  if (!sv) {
    UtilLog::Log("a battle had servant {}, whom the player does not have", uniqueID);
    return;
  }
  ID = uniqueID;
  ServantID = sv->ServantCardID();
  ServantLevelBefore = sv->Level();
  ServantExpBefore = sv->Exp();
  TakeRows(sv->Rank(), sv->Star());
}

SingleServantSimple::SingleServantSimple(const MercenaryServant& sv)
    : ID(sv.ServantCardID), ServantID(sv.ServantCardID), ServantLevelBefore(sv.Level), IsMercenary(true), Rid(sv.RID) {
  TakeRows(sv.Rank, sv.Star);
}

void SingleServantSimple::TakeRows(int rank, int star) {
  ManagerCsv& tables = ManagerCsv::GetInstance();
  const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, ServantID);
  if (!row) return;
  if (const auto* ranks = tables.GetServantRankInfo(GMath::IdOfLevel(row->rank_info, rank, 100)))
    ServantRank = ranks->rank;
  if (const auto* stars = tables.GetServantStarInfo(GMath::IdOfLevel(row->star_info, star, 100)))
    ServantStar = stars->star;
  if (const auto* client = tables.GetServantClient(row->client_id)) {
    ServantWideIcon = client->wide_icon;
    ServantName = tables.GetName(client->name);
  }
}

void SingleServantSimple::Update(int64_t exp, int levelLimit) {
  ServantLevelCurrent = ServantLevelBefore;
  ServantExpCurrent = GMath::Sum(ServantExpBefore, exp);
  const std::string id = std::to_string(ServantID);
  for (;;) {
    const int64_t bar = GameDataHelper::GetLevelLimit(id, ServantLevelCurrent);
    if (bar <= 0 || ServantExpCurrent < bar) return;  // no bar: the last level
    if (ServantLevelCurrent >= levelLimit) {
      ServantExpCurrent = bar;
      return;
    }
    ServantExpCurrent -= bar;
    ++ServantLevelCurrent;
  }
}

}  // namespace Tolvane::Mirel::Data::Entity
