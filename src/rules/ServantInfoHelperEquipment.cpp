// Equipment, and what it is composed of.
#include "config/NeededRow.h"
#include "config/TypeCsvServantEquip.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/Package.h"
#include "model/UserInfo.h"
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
                 ? "0"
                 : GlobalErrorCode::COMPOSE_EQUIP_NEED_NOT_ENOUGH;
    }
    ways.push_back(id);
    for (int i = 1; i <= 5; ++i) {
      const int64_t part = piece->compound_equip(i);
      if (part == 0 || Take(part, 1, bag.GetObservableSingleEquipByID(part))) continue;
      if (!composeParts) return GlobalErrorCode::COMPOSE_EQUIP_NEED_NOT_ENOUGH;
      if (std::string why = Check(part); why != "0") return why;
    }
    ways.pop_back();
    return "0";
  }

  bool Take(int64_t id, int num, const Package::ItemPtr& held) {
    int& count = used[id];
    count += num;
    return held && held->Num() >= count;
  }
};

}  // namespace

std::string ServantInfoHelper::CheckCanCompose(int64_t ID, OrderedMap<int64_t, int>& ConsumeItemAndNum,
                                               bool isRecursionMode) {
  return Composition{ConsumeItemAndNum, isRecursionMode}.Check(ID);
}

void ServantInfoHelper::DescribeEquipment(engine::TypeInfo<ServantInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
