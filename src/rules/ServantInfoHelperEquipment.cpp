// Equipment, and what it is composed of.
#include "config/NeededRow.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantRankInfo.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/bag/UseItemArgus.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Counts all that a composition takes, so that nothing in the bag is used twice.
struct Composition {
  OrderedMap<int64_t, int>& used;
  bool composeParts;          // those that the bag lacks
  std::vector<int64_t> ways;  // the pieces that are being made, each a part of the one before

  std::string Check(int64_t id) {
    const TypeCsvServantEquip* piece = NeededRow(&ManagerCsv::GetServantEquip, id);
    if (!piece) return GlobalErrorCode::COMPOSE_EQUIP_ID_WRONG;
    if (std::ranges::count(ways, id) > 0) {
      UtilLog::LogError("equipment {} is a part of itself", id);
      return GlobalErrorCode::COMPOSE_EQUIP_ID_WRONG;
    }
    const bool hasParts = piece->compound_equip1 || piece->compound_equip2 || piece->compound_equip3 ||
                          piece->compound_equip4 || piece->compound_equip5;
    if (piece->compound_item == 0 && !hasParts) return GlobalErrorCode::COMPOSE_EQUIP_ID_WRONG;
    const Package& bag = UserInfo::GetInstance().GetPackage();
    const auto held = bag.GetObservableSingleEquipByID(id);
    if (held && held->Num() >= held->Max()) return GlobalErrorCode::COMPOSE_EQUIP_OVER_MAX;

    if (piece->compound_item != 0) {
      return Take(piece->compound_item, piece->compound_item_num, bag.GetObservableSingleItemByID(piece->compound_item))
                 ? GlobalErrorCode::kAllowed
                 : GlobalErrorCode::COMPOSE_EQUIP_NEED_NOT_ENOUGH;
    }
    ways.push_back(id);
    for (int i = 1; i <= 5; ++i) {
      const int64_t part = piece->compound_equip(i);
      if (part == 0 || Take(part, 1, bag.GetObservableSingleEquipByID(part))) continue;
      if (!composeParts) return GlobalErrorCode::COMPOSE_EQUIP_NEED_NOT_ENOUGH;
      if (std::string why = Check(part); why != GlobalErrorCode::kAllowed) return why;
    }
    ways.pop_back();
    return GlobalErrorCode::kAllowed;
  }

  bool Take(int64_t id, int num, const Package::ItemPtr& held) {
    int& count = used[id];
    count = GMath::Sum(count, num);
    return held && held->Num() >= count;
  }
};

}  // namespace

std::string ServantInfoHelper::CheckCanCompose(int64_t ID, OrderedMap<int64_t, int>& ConsumeItemAndNum,
                                               bool isRecursionMode) {
  return Composition{ConsumeItemAndNum, isRecursionMode}.Check(ID);
}

// The slots of a servant. What belongs there changes with its rank.

int64_t ServantInfoHelper::GetEquipID(int64_t servantID, int equipIndex) {
  const ObservableSingleServant* servant =
      UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(servantID);
  const TypeCsvServantRankInfo* rank = servant ? servant->GetRankTD() : nullptr;
  return rank ? rank->equipment(equipIndex) : 0;
}

std::optional<QuerySVEquipInfo> ServantInfoHelper::QuerySvEquipIndexInfo(int64_t svID, int index) {
  const UserInfo& info = UserInfo::GetInstance();
  const ObservableSingleServant* servant = info.GetServantInfo().GetObservableServantsByID(svID);
  if (index < 1 || index > 6 || !servant || !servant->GetRankTD()) return std::nullopt;
  const int64_t piece = GetEquipID(svID, index);
  OrderedMap<int64_t, int> used;
  return QuerySVEquipInfo{.SvID = svID,
                          .EquipID = piece,
                          .Index = index,
                          .CanCompose = CheckCanCompose(piece, used, true) == GlobalErrorCode::kAllowed,
                          .IsEquiped = servant->GetEquip(index - 1) != 0,
                          .CanEquip = info.GetPackage().GetObservableSingleEquipByID(piece) != nullptr};
}

int ServantInfoHelper::GetServantEquipOrItemCurrentNum(int64_t id) {
  const Package& bag = UserInfo::GetInstance().GetPackage();
  const auto piece = bag.GetObservableSingleEquipByID(id);
  return piece ? piece->Num() : bag.GetItemNum(id);
}

void QuerySVEquipInfo::Describe(engine::TypeInfo<QuerySVEquipInfo>& type) {
  FIELDS(SvID, EquipID, Index, CanCompose, IsEquiped, CanEquip);
}

namespace {

// A script that wants to know what it takes hands over a list for that.
std::string ComposeForScripts(int64_t piece, std::shared_ptr<UseItemArgus> list, bool isRecursionMode) {
  if (!list) list = std::make_shared<UseItemArgus>();
  OrderedMap<int64_t, int> used;
  for (const auto& [id, num] : std::exchange(list->Arugs, {})) used[id] = GMath::Sum(used[id], num);
  std::string answer = ServantInfoHelper::CheckCanCompose(piece, used, isRecursionMode);
  for (const auto& [id, num] : used) list->Add(id, num);
  return answer;
}

std::shared_ptr<QuerySVEquipInfo> SlotForScripts(int64_t servant, int index) {
  const auto slot = ServantInfoHelper::QuerySvEquipIndexInfo(servant, index);
  return slot ? std::make_shared<QuerySVEquipInfo>(*slot) : nullptr;
}

}  // namespace

void ServantInfoHelper::DescribeEquipment(engine::TypeInfo<ServantInfoHelper>& type) {
  type.Static("CheckCanCompose", &ComposeForScripts);
  STATICS(GetEquipID);
  type.Static("QuerySvEquipIndexInfo", &SlotForScripts);
  STATICS(GetServantEquipOrItemCurrentNum);
}

}  // namespace Tolvane::Mirel::Data::Entity
